// The camp's panel: pick a kind of troops and how many, and train them, with time or at once for gold. A
// second page tells what they are worth, and dismisses them.
#pragma once

#include "city/BaseBuilding.h"
#include "data/tables/PlayerTables.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ScrollView.h"
#include "player/UserQueueMsg.h"
#include "player/widgets/CostResItem.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"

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

class TrainingArmyPanel : public BasePanel {
  COMPONENT(TrainingArmyPanel, BasePanel, title, armyBigIcon, ownedNum, armyScroll, armyGrid, armyPrefab,
            tweenTr, trainPanel, armyName, des1, trainGa, resTable, resPrefab, baseBar, label_trainImGold,
            label_trainTime, notrain, training, training_des, training_slider, training_slider_label,
            training_btn_speed, training_gold, detailPanel, armyName2, des2, attTable, attPrefab, delGa,
            del_baseBar, BtnPanel1InfoClick, BtnPanel2InfoClick, Training, TrainingImmediately,
            BtnCancelClick, BtnSpeedUpClick, BtnSpeedUpGoldClick, DelArmys, GoBuilding)
 public:
  // The camp; a kind of troops and a number to begin with, or 0.
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  enum class Page { None, Train, Detail };

  void ShowArmys(int wantedId);
  void ShowArmyInfo_Select(TrainingArmyItem* item);
  void RefreshSelectArmy();
  void RefreshQueue();
  void ShowPage(Page page);
  void RefreshPage();
  void RefreshTrainPanel();
  void ShowForm();
  void OnAmount(int64_t count);
  void RefreshDetailPanel();

  void Refresh();
  void OnTrained(const Message& message);

  void BtnPanel1InfoClick() { ShowPage(Page::Detail); }
  void BtnPanel2InfoClick() { ShowPage(Page::Train); }
  void Training();
  void TrainingImmediately();
  void BtnCancelClick();
  void BtnSpeedUpClick();
  void BtnSpeedUpGoldClick();
  void DelArmys();
  void GoBuilding();

  bool IsWorking() const;
  int64_t FreeCount() const;  // of the selected kind, at home
  sintint CostOfOne() const;

  BaseTitle* title = nullptr;
  Image* armyBigIcon = nullptr;
  Label* ownedNum = nullptr;
  ScrollView* armyScroll = nullptr;
  Grid* armyGrid = nullptr;
  TrainingArmyItem* armyPrefab = nullptr;
  SceneObject* tweenTr = nullptr;  // what slides in on opening

  SceneObject* trainPanel = nullptr;
  Label *armyName = nullptr, *des1 = nullptr;
  SceneObject* trainGa = nullptr;  // the form
  Grid* resTable = nullptr;
  CostResItem* resPrefab = nullptr;
  BaseBar* baseBar = nullptr;
  Label *label_trainImGold = nullptr, *label_trainTime = nullptr;
  SceneObject* notrain = nullptr;   // what the camp lacks for this kind
  SceneObject* training = nullptr;  // what it is training now
  Label* training_des = nullptr;
  ProgressBar* training_slider = nullptr;
  Label* training_slider_label = nullptr;
  Button* training_btn_speed = nullptr;
  Label* training_gold = nullptr;

  SceneObject* detailPanel = nullptr;
  Label *armyName2 = nullptr, *des2 = nullptr;
  Grid* attTable = nullptr;
  TrainingAttItem* attPrefab = nullptr;
  SceneObject* delGa = nullptr;
  BaseBar* del_baseBar = nullptr;

  Ref<BaseBuilding> building;
  Ref<TrainingArmyItem> selectArmy;
  Ref<UserQueueMsg> queue;
  Page showPanel = Page::None;
  int64_t trainNum = 0;         // wanted by whoever opened the panel; used once
  int64_t curArmyNum = 0;       // on the slider
  int64_t trainImCostGold = 0;  // -1: can't be had for gold
  bool imTraining = false;      // the last request was to train at once
};
