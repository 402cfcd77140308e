// The ranking of an event, and the rewards of its places, under two tabs. Panels of events hold one.
#pragma once

#include <optional>

#include "features/alliance/AllianceFlag.h"
#include "player/widgets/GeneralPhoto.h"
#include "player/widgets/ItemCommon.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

struct RankReward {
  std::string rank;  // "4-10"
  int reward = 0;    // row of ConfReward

  // From a table with `Rank` and `Reward`, or from rows of it.
  template<class Rows>
  static std::vector<RankReward> From(const Rows& rows) {
    std::vector<RankReward> rewards;
    auto take = [&](const auto& row) { rewards.push_back({RangeOf(row.Rank), row.Reward}); };
    for (const auto& row : rows) {
      if constexpr (requires { *row; }) {
        take(*row);
      } else {
        take(row);
      }
    }
    return rewards;
  }
  static std::string RangeOf(std::string_view rank);
};

// Of a player or of an alliance.
struct RankPlace {
  int rank = 0;
  std::string name;
  int64_t score = 0;
  int serverId = 0;         // 0: isn't told
  std::string detail = {};  // a second line
  struct Face {
    int photo;
    std::string url;
    int skin;
  };
  std::optional<Face> face = {};  // of a player
  std::string flag = {};          // of an alliance

  // "My Points: 1,200", as all events tell the player how far he is.
  static std::string Own(const char* what, const std::string& value);
  static std::string OwnPoints(int64_t points);
};

class EventRankItem : public LoopGridItem<RankPlace> {
  COMPONENT(EventRankItem, LoopGridItem<RankPlace>, sprRank, lblRank, picture, generalPhoto, allianceFlag,
            lblServer, lblName, lblDetail, lblPoint)
 protected:
  void Show(const RankPlace& place) override;

 private:
  Image* sprRank = nullptr;
  SceneObject* picture = nullptr;  // holds the next two
  GeneralPhoto* generalPhoto = nullptr;
  AllianceFlag* allianceFlag = nullptr;
  Label *lblRank = nullptr, *lblServer = nullptr, *lblName = nullptr, *lblDetail = nullptr,
        *lblPoint = nullptr;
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
  COMPONENT(EventRankBoard, Component, tabs, pages, playerList, rewardList, nobody, myRank, myPoint)
 public:
  void ShowPlayers(const std::vector<pb::PlayerRankInfo>& places, const std::string& ownRank,
                   int64_t ownPoints);
  // The last two are whole lines.
  void ShowPlaces(std::vector<RankPlace> places, const std::string& ownRank, const std::string& ownPoints);
  void ShowRewards(std::vector<RankReward> all);  // of another ranking: both lists begin anew

 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  BaseSimpleTab* tabs = nullptr;
  std::vector<SceneObject*> pages;
  UILoopGrid *playerList = nullptr, *rewardList = nullptr;
  Label* nobody = nullptr;  // says that there are no players
  Label *myRank = nullptr, *myPoint = nullptr;
  std::vector<RankPlace> players;
  std::vector<RankReward> rewards;
};
