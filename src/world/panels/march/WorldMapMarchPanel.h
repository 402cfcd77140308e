// Prepares a march: how many troops of each kind go, and which heroes lead them. It shows how many fit in,
// how strong they are, what they can carry and how long they are on their way.
//
// The same panel edits one of the player's three formations.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"
#include "world/panels/errands/MarchWay.h"
#include "world/panels/march/MarchForce.h"
#include "world/panels/march/MarchGoal.h"

// The troops of one kind, and how many of them go.
class WorldMapSoldierItem : public Component {
  COMPONENT(WorldMapSoldierItem, Component, soldierHead, heroName, levelLabel, baseBar)
 public:
  void Init(const ConfArmy::Item& army, int64_t free, std::function<void(int64_t)> choose);
  void Select(int64_t num) { baseBar->SetValue(num); }

 private:
  Image* soldierHead = nullptr;
  Label *heroName = nullptr, *levelLabel = nullptr;
  BaseBar* baseBar = nullptr;
};

// One of the three formations. They open as the castle grows.
class FormationItem2 : public Component {
  COMPONENT(FormationItem2, Component, myLock, selected)
 public:
  void Init(bool locked);
  bool GetIsLock() const { return isLock; }
  void Select(bool isSelected) { selected->SetActive(isSelected); }

 private:
  SceneObject *myLock = nullptr, *selected = nullptr;
  bool isLock = true;
};

class WorldMapMarchPanel : public PanelWith<MarchGoal> {
  COMPONENT(WorldMapMarchPanel, PanelWith<MarchGoal>, title1, soldierScroll, soldierTemplate, soldierGrid,
            heroTable, noSoldier, targetRow, targetName, foeRow, foePower, targetLine, troopsLabel,
            powerLabel, targetTypeLabel, troopLoadLabel, timeLabel, timeNode, topLabel, buttomLabel, BtnMarch,
            BtnSave, formations, BtnMarchClick, BtnTopClick, BtnButtomClick, SelHero, OnClickFormationBtn)
 public:
  void Show(const MarchGoal& chosen) override;

  static bool IsFormationOpen(int formation);

 protected:
  void OnCreate() override;

 private:
  enum CurrentSelectSate { None, AverageSelect, QuickSelect, Clear };

  void ShowTarget();
  void ListTroops();
  void OnArmyChanged();
  void OnHeroesChanged();
  void Choose(CurrentSelectSate way);
  void ShowChoice();
  void RefreshUI();
  void ShowTime();
  bool ComesTooLate() const;  // the rally will have set out by then
  void SetWay(const MarchWay& measured);
  void UpdateFormation(int formation);
  void HighlightFormation(int formation);

  void BtnTopClick();
  void BtnButtomClick();
  void BtnMarchClick();
  void SelHero(const std::string& place);                  // "1" to "4": the kind of troops
  void OnClickFormationBtn(const std::string& formation);  // "1" to "3"

  BaseTitle* title1 = nullptr;
  SceneObject* soldierScroll = nullptr;
  WorldMapSoldierItem* soldierTemplate = nullptr;
  SceneObject* soldierGrid = nullptr;
  std::vector<WorldMapHeroItem*> heroTable;
  SceneObject* noSoldier = nullptr;
  SceneObject *targetRow = nullptr, *foeRow = nullptr, *targetLine = nullptr;
  Label *targetName = nullptr, *foePower = nullptr;
  Label *troopsLabel = nullptr, *powerLabel = nullptr, *targetTypeLabel = nullptr, *troopLoadLabel = nullptr,
        *timeLabel = nullptr;
  SceneObject* timeNode = nullptr;
  Button *topLabel = nullptr, *buttomLabel = nullptr;  // choose the troops
  Button *BtnMarch = nullptr, *BtnSave = nullptr;
  std::vector<FormationItem2*> formations;

  MarchGoal goal;
  MarchForce force;
  std::vector<Ref<WorldMapSoldierItem>> rows;  // of the force's
  CurrentSelectSate curState = None;
  bool isFormation = false;
  int currentFormation = -1;
  bool isShowing = false;  // the choice on the rows, which then needn't tell of it
  MarchWay way;
  int seconds = 0;  // of the way there
};
