// The camp's panel: pick a kind of troops and how many, and train them, with time or at once for gold. A
// second page tells what they are worth, and dismisses them; a third upgrades them.
#pragma once

#include "city/BaseBuilding.h"
#include "city/panels/TroopForm.h"
#include "city/panels/UpdateArmyPanel.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"
#include "ui/PanelWith.h"

// A kind of troops in the list.
class TrainingArmyItem : public Component {
  COMPONENT(TrainingArmyItem, Component, armyName, armyLv, armyIcon, select, noselect, locked, ClickSel)
 public:
  void InitArmy(const ConfArmy::Item& army, const BaseBuilding& camp,
                std::function<void(TrainingArmyItem*)> tapped);
  void Select(bool isSel) { select->SetActive(isSel); }
  void ClickSel();
  const ConfArmy::Item* Item = nullptr;

 private:
  Label *armyName = nullptr, *armyLv = nullptr;
  Image* armyIcon = nullptr;
  SceneObject *select = nullptr, *noselect = nullptr, *locked = nullptr;
  std::function<void(TrainingArmyItem*)> onTapped;
};

// One of their values, with what the player's buffs add.
class TrainingAttItem : public Component {
  COMPONENT(TrainingAttItem, Component, attName, attAddvalue, icon)
 public:
  void Init(const std::string& name, const std::string& value, int64_t bonus, const std::string& iconName);

 private:
  Label *attName = nullptr, *attAddvalue = nullptr;
  Image* icon = nullptr;
};

struct ArmyTraining {
  static constexpr UIDataInfo& panel = UIConst::trainingArmyPanel;
  Ref<BaseBuilding> camp = {};
  int armyId = 0;     // to begin with; 0: the best that the camp can train
  int64_t count = 0;  // of them; 0: as many as can be
};

class TrainingArmyPanel : public PanelWith<ArmyTraining> {
  COMPONENT(TrainingArmyPanel, PanelWith<ArmyTraining>, armyBigIcon, ownedNum, btnUpdate, armyScroll,
            armyGrid, armyPrefab, tweenTr, trainPanel, armyName, des1, valueTable, trainGa, notrain, training,
            detailPanel, armyName2, des2, attTable, attPrefab, delGa, del_baseBar, UpdateArmyGa,
            BtnPanel1InfoClick, BtnPanel2InfoClick, BtnUpdateClick, DelArmys, GoBuilding)
 public:
  // The camp; a kind of troops and a number to begin with, or 0.
  void Show(const ArmyTraining& wanted) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  enum class Page { None, Train, Detail, Upgrade };

  void ShowArmys(int wantedId);
  void ShowArmyInfo_Select(TrainingArmyItem* item);
  void RefreshQueue();
  void ShowPage(Page page);
  SceneObject* ObjectOf(Page page) const;
  void RefreshPage();
  void RefreshTrainPanel();
  void ShowForm();
  void ShowValues(Grid& table);
  void RefreshDetailPanel();

  void Refresh();
  void OnTrained(const Message& message);

  void BtnPanel1InfoClick() { ShowPage(Page::Detail); }
  void BtnPanel2InfoClick() { ShowPage(Page::Train); }
  void BtnUpdateClick();
  void DelArmys();
  void GoBuilding();

  bool IsWorking() const;
  bool IsUpgrading() const;   // troops, and not the camp
  bool CanUpgrade() const;    // the selected kind
  int64_t FreeCount() const;  // of the selected kind, at home

  Image* armyBigIcon = nullptr;
  Label* ownedNum = nullptr;
  SceneObject* btnUpdate = nullptr;
  ScrollView* armyScroll = nullptr;
  Grid* armyGrid = nullptr;
  TrainingArmyItem* armyPrefab = nullptr;
  SceneObject* tweenTr = nullptr;  // what slides in on opening

  SceneObject* trainPanel = nullptr;
  Label *armyName = nullptr, *des1 = nullptr;
  TroopForm* trainGa = nullptr;
  SceneObject* notrain = nullptr;     // what the camp lacks for this kind
  TroopProgress* training = nullptr;  // what it works on now

  SceneObject* detailPanel = nullptr;
  Label *armyName2 = nullptr, *des2 = nullptr;
  Grid *valueTable = nullptr, *attTable = nullptr;  // on the first and the second page
  TrainingAttItem* attPrefab = nullptr;
  SceneObject* delGa = nullptr;
  BaseBar* del_baseBar = nullptr;

  UpdateArmyPanel* UpdateArmyGa = nullptr;

  Ref<BaseBuilding> building;
  Ref<TrainingArmyItem> selectArmy;
  Ref<UserQueueMsg> queue;
  Page showPanel = Page::None;
  int64_t trainNum = 0;     // wanted by whoever opened the panel; used once
  bool imTraining = false;  // the last request was to train at once
  bool isWorkShown = false;
};
