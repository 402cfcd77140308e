// Searches the kingdom for monsters, fields and bandit camps of a level that the player chooses. The map
// below can still be dragged. What is found is shown by WorldMapSearch, which closes the panel.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BaseBar.h"

// Below the button of a kind: which level, and the order to search.
class MonsterSearchItem : public Component {
  COMPONENT(MonsterSearchItem, Component, bar, slider, desLabel, btnSearch, OnBtnSearch)
 public:
  void Init(int type, int64_t max);
  void Choose(int64_t value) { bar->SetValue(value); }
  SceneObject* SearchButton() const { return btnSearch->object; }

 private:
  void Refresh(int64_t value);
  void OnBtnSearch();
  int64_t Level() const;  // that the slider's value stands for

  BaseBar* bar = nullptr;
  Slider* slider = nullptr;
  Label* desLabel = nullptr;
  Button* btnSearch = nullptr;
  int type = 0;
};

struct MonsterSearch {
  static constexpr UIDataInfo& panel = UIConst::worldMapMonsterSearchPanel;
  static MonsterSearch From(const Args& args) { return {static_cast<int>(args[0].ToInt()), args[1].ToInt()}; }

  int type = 0;  // a finger points at it, 0: at none
  int64_t level = 0;
};

class WorldMapMonsterSearchPanel : public PanelWith<MonsterSearch> {
  COMPONENT(WorldMapMonsterSearchPanel, PanelWith<MonsterSearch>, bg, btnMonster, btnFarm, btnSawmill,
            btnQuarry, btnSilver, btnCamp, btnQuarryStop, btnSilverStop, OnBtnMonsterClick, OnBtnFarmClick,
            OnSawmillClick, OnQuarryClick, OnSilverClick, OnCampClick, OnQuarryStopClick, OnSilverStopClick)
 public:
  // The numbers are the server's.
  enum SerarchType : int { None, Monster, FOOD, WOOD, STONE, ORE, BARBARIAN };
  // That the player may attack.
  static int64_t HighestMonster();

  // Nothing, or a kind that the guide points at; for monsters with their level.
  void Show(const MonsterSearch& search) override;

 protected:
  void OnDestroy() override;

 private:
  void OnBgClick(Collider*);
  void OnBgDrag(Collider*, Vector2 units);
  void OnBgDragEnd(Collider*);
  Toggle* RowOf(int type) const;
  MonsterSearchItem* Open(int type) const;
  void PointAt(int type, int64_t level);

  void OnBtnMonsterClick() { Open(Monster); }
  void OnBtnFarmClick() { Open(FOOD); }
  void OnSawmillClick() { Open(WOOD); }
  void OnQuarryClick() { Open(STONE); }
  void OnSilverClick() { Open(ORE); }
  void OnCampClick() { Open(BARBARIAN); }
  void OnQuarryStopClick();
  void OnSilverStopClick();

  Collider* bg = nullptr;
  Toggle *btnMonster = nullptr, *btnFarm = nullptr, *btnSawmill = nullptr, *btnQuarry = nullptr,
         *btnSilver = nullptr, *btnCamp = nullptr;
  SceneObject *btnQuarryStop = nullptr, *btnSilverStop = nullptr;  // lie over what is still closed
};
