// The page of the newcomers' boss.
#pragma once

#include "features/events/ActivityTemplate.h"
#include "features/events/boss/BossCallView.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

// Gives BossCallView what differs for newcomers: the type to call and the manager that is asked
// for a place.
class NewbieBossCallView : public BossCallView {
  COMPONENT(NewbieBossCallView, BossCallView)
 public:
  void UpdateUI();

 protected:
  void AskForPlace(const BossActivityManager::Place& then) override;
  // The difficulty is fixed at 0, and MoveBossPanel doesn't pass it on for this type.
  std::pair<BossType, int> Called() const override { return {BossType::OfNewcomers, 0}; }
};

class NewbieBossUI : public ActivityTemplate {
  COMPONENT(NewbieBossUI, ActivityTemplate, boss, rewardGrid, rewardGridRight, rewardRedPoint, timeLabel,
            ClickReward)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  // UpdateTime works out the remaining time anew from the event's window, so a skipped call leaves
  // no lasting error.
  void SecUpdate() override { UpdateTime(); }
  void AskAgain() override;

 private:
  void UpdateUI();
  void UpdateTime();
  void ClickReward();

  NewbieBossCallView* boss = nullptr;
  UIGrid_SLG *rewardGrid = nullptr, *rewardGridRight = nullptr;  // for the player and for his alliance
  SceneObject* rewardRedPoint = nullptr;
  Label* timeLabel = nullptr;
};
