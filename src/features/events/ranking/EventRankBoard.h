// The ranking of an event, and the rewards of its places, under two tabs. Panels of events hold one.
#pragma once

#include "player/widgets/ItemCommon.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

struct RankReward {
  std::string rank;  // "4-10"
  int reward = 0;    // row of ConfReward

  // From the rows of a table with `Rank` and `Reward`.
  template<class Rows>
  static std::vector<RankReward> From(const Rows& rows) {
    std::vector<RankReward> rewards;
    for (const auto* row : rows) rewards.push_back({RangeOf(row->Rank), row->Reward});
    return rewards;
  }
  static std::string RangeOf(std::string_view rank);
};

class EventRankItem : public LoopGridItem<pb::PlayerRankInfo> {
  COMPONENT(EventRankItem, LoopGridItem<pb::PlayerRankInfo>, sprRank, lblRank, lblServer, lblName, lblPoint)
 protected:
  void Show(const pb::PlayerRankInfo& place) override;

 private:
  Image* sprRank = nullptr;
  Label *lblRank = nullptr, *lblServer = nullptr, *lblName = nullptr, *lblPoint = nullptr;
};

class EventRankRewardItem : public LoopGridItem<RankReward> {
  COMPONENT(EventRankRewardItem, LoopGridItem<RankReward>, lblRank, rewards)
 protected:
  void Show(const RankReward& reward) override;

 private:
  Label* lblRank = nullptr;
  UIGrid_SLG* rewards = nullptr;
};

class EventRankBoard : public Component {
  COMPONENT(EventRankBoard, Component, tabs, pages, playerList, rewardList, myRank, myPoint)
 public:
  void ShowPlayers(std::vector<pb::PlayerRankInfo> places, const std::string& ownRank, int64_t ownPoints);
  void ShowRewards(std::vector<RankReward> all);

 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  BaseSimpleTab* tabs = nullptr;
  std::vector<SceneObject*> pages;
  UILoopGrid *playerList = nullptr, *rewardList = nullptr;
  Label *myRank = nullptr, *myPoint = nullptr;
  std::vector<pb::PlayerRankInfo> players;
  std::vector<RankReward> rewards;
};
