// The page of the called bosses: the player's own and his alliance's under two tabs, what the chosen one
// gives, and the ways to the rewards.
#pragma once

#include "features/events/ActivityTemplate.h"
#include "features/events/boss/BossCallView.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

class BossPersonalPanel : public BossCallView {
  COMPONENT(BossPersonalPanel, BossCallView)
 public:
  void UpdateUI();

 protected:
  void AskForPlace(const BossActivityManager::Place& then) override;
  std::pair<BossType, int> Called() const override { return {BossType::Personal, 0}; }
};

class BossAlliancePanel : public BossCallView {
  COMPONENT(BossAlliancePanel, BossCallView, scoreTimeRecordLabel, difficultLabel, callTipLabel, assignBtn,
            difficulty, rewardTimeLabel, ClickAssign, ClickLeftArrow, ClickRightArrow)
 public:
  void UpdateUI();
  void UpdateRewardTime();
  int currentHard = 1;                  // shown, and called: as the alliance did last, until he chooses
  std::function<void()> onHardChanged;  // by the player

 protected:
  bool MayCall() const override;
  void AskForPlace(const BossActivityManager::Place& then) override;
  std::pair<BossType, int> Called() const override { return {BossType::OfAlliance, currentHard}; }

 private:
  void ClickAssign();
  void ClickLeftArrow() { Turn(-1); }
  void ClickRightArrow() { Turn(1); }
  void Turn(int step);
  void ShowHard(int newHard);

  int defaultHard = 0;  // as it was told last
  Label *scoreTimeRecordLabel = nullptr, *difficultLabel = nullptr, *callTipLabel = nullptr,
        *rewardTimeLabel = nullptr;
  SceneObject *assignBtn = nullptr, *difficulty = nullptr;  // the latter with its arrows
};

class BossClickItem : public Component {
  COMPONENT(BossClickItem, Component, bossImage, selectBg, OnClick)
 public:
  void Init(std::string_view model, Action click);
  void SetSelected(bool isSelected);
  void OnClick() const { clickItemHandler(); }

 private:
  Image* bossImage = nullptr;
  SceneObject* selectBg = nullptr;
  Action clickItemHandler;
};

class BossPanel : public ActivityTemplate {
  COMPONENT(BossPanel, ActivityTemplate, personalItem, allianceItem, personalPanel, alliancePanel, rewardGrid,
            rewardRedPoint, ClickRequestBossUIInfo, ClickReward, ClickRank)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;
  void AskAgain() override { BossActivityManager::instance().RequestBossActivityInfo(); }

 private:
  void Choose(bool alliances);
  void UpdateUI();
  void UpdateRedPoint();
  void UpdateRewards();
  void ClickRequestBossUIInfo();  // what has become of the bosses
  void ClickReward();
  void ClickRank();

  BossClickItem *personalItem = nullptr, *allianceItem = nullptr;
  BossPersonalPanel* personalPanel = nullptr;
  BossAlliancePanel* alliancePanel = nullptr;
  UIGrid_SLG* rewardGrid = nullptr;
  SceneObject* rewardRedPoint = nullptr;
  int rewardedFor = 0;  // the boss whose rewards are shown
  bool isAlliances = false;
  bool isOver = false;  // the hunt: its last day is for the chests
};
