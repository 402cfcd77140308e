// The page of the battle pass: its levels with their rewards, its tasks, and what it sells.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/events/ActivityTemplate.h"
#include "features/events/pass/BattlePassManager.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// A track's reward of a level. A tap claims it, or tells what it is.
class BattlePassTrackItem : public Component {
  COMPONENT(BattlePassTrackItem, Component, icon, get, effect, mask, Claim)
 public:
  void Init(const BattleBassRewardVO& newLevel, PassTrack newTrack);

 private:
  void Claim();
  ItemCommon* icon = nullptr;
  SceneObject *get = nullptr, *mask = nullptr;
  SceneObject* effect = nullptr;  // the frame of what can be claimed, which takes the tap
  PassTrack track = PassTrack::Silver;
  int level = 0;
};

class BattlePassRewardItem : public LoopGridItem<BattleBassRewardVO> {
  COMPONENT(BattlePassRewardItem, LoopGridItem<BattleBassRewardVO>, lblTitle, itemList)
 protected:
  void Show(const BattleBassRewardVO& level) override;

 private:
  Label* lblTitle = nullptr;
  std::vector<BattlePassTrackItem*> itemList;
};

class BattlePassEventItem : public LoopGridItem<BattlePassEventVO> {
  COMPONENT(BattlePassEventItem, LoopGridItem<BattlePassEventVO>, icoEvent, lblTitle, lblRewardCount, btnGet,
            btnGoto, btnGeted, OnClickGet, OnClickGoto)
 public:
  static int64_t KeyOf(const BattlePassEventVO& task) { return task.item->Id; }

 protected:
  void Show(const BattlePassEventVO& task) override;

 private:
  void OnClickGet();
  void OnClickGoto();
  Image* icoEvent = nullptr;
  Label *lblTitle = nullptr, *lblRewardCount = nullptr;
  SceneObject *btnGet = nullptr, *btnGoto = nullptr, *btnGeted = nullptr;
};

class BattlePassUI : public ActivityTemplate {
  COMPONENT(BattlePassUI, ActivityTemplate, lblLevel, lblExp, sliderExp, tabs, pages, rewards, tasks,
            btnMedal, btnAdd, lblAdd, btnAll, btnAddExpLabel, OnClickBuyLevel, ClickMedal,
            OnClickOpenChestPage, ClickReward, OnClickExpInfo)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void OnStart() override;
  void SecUpdate() override { UpdateTime(); }

 private:
  void ShowUI();
  void ShowTab(int newTab);
  void UpdateTime();
  void OnClickBuyLevel();
  void ClickMedal();
  void OnClickOpenChestPage();
  void ClickReward();
  void OnClickExpInfo();
  int Price() const;  // of the next level

  Label *lblLevel = nullptr, *lblExp = nullptr, *lblAdd = nullptr;
  Label* btnAddExpLabel = nullptr;  // how much is missing
  ProgressBar* sliderExp = nullptr;
  BaseSimpleTab* tabs = nullptr;
  std::vector<SceneObject*> pages;  // rewards, tasks
  UILoopGrid *rewards = nullptr, *tasks = nullptr;
  SceneObject* btnMedal = nullptr;
  Button *btnAdd = nullptr, *btnAll = nullptr;
  int currentTab = 0;
  std::vector<BattleBassRewardVO> shownLevels;
  std::vector<BattlePassEventVO> shownTasks;
  int shownRound = 0;  // the start of the one in which the list has gone to what can be claimed
};

class BattlePassUpgrade : public BasePanel {
  COMPONENT(BattlePassUpgrade, BasePanel, popup, lblDesc, lblPrice, OnUpgrade)
 public:
  void OnShow(const Args& args) override;

 private:
  void OnUpgrade();
  BasePopup* popup = nullptr;
  Label *lblDesc = nullptr, *lblPrice = nullptr;
  PassTrack track = PassTrack::Gold;
};

// How much more experience the tracks bring.
class BattlePassExpBuffDescUI : public BasePanel {
  COMPONENT(BattlePassExpBuffDescUI, BasePanel, gold, diamond)
 public:
  void OnShow(const Args&) override;

 private:
  Label *gold = nullptr, *diamond = nullptr;
};
