/*
 * Declares the panel of daily login rewards and its items, which are filled from the shared login
 * data and send a claimed reward flying to its counter.
 */
#pragma once

#include "engine/widgets/Button.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"

namespace pb {
// Declared only, as the header uses it just by reference; the source file needs the full type.
class SevenLoginInfo;
}

class SevenDayRewadItem : public Component {
  COMPONENT(SevenDayRewadItem, Component, itemCommon, getedReward, curReward, tittleLabel)
 public:
  void InitData(const pb::SevenLoginInfo& info);
  void FlyReward() const;  // to its counter

 private:
  ItemCommon* itemCommon = nullptr;
  SceneObject *getedReward = nullptr, *curReward = nullptr;  // marks the days before, and the current one
  Label* tittleLabel = nullptr;
};

class SevenDayRewadPanel : public BasePanel {
  COMPONENT(SevenDayRewadPanel, BasePanel, rewardItems, curLabel, btnGetReward, GetReward)
 public:
  // The arguments are ignored, since the content comes from the singleton.
  void OnShow(const Args& args) override;
  void ShowGetReward(int day);  // once it is claimed

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void GetReward();

  std::vector<SevenDayRewadItem*> rewardItems;  // by day
  Label* curLabel = nullptr;
  Button* btnGetReward = nullptr;
};
