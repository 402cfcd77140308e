// The rankings of the kingdom and of all kingdoms: their lists, and the praise that each leader can be given
// once a day.
#pragma once

#include <map>
#include <memory>
#include <span>

#include "core/Singleton.h"
#include "net/Granted.h"
#include "proto/WorldMsg.pb.h"

class RankManager : public BaseGameSingleton<RankManager> {
  COMPONENT(RankManager, BaseGameSingleton<RankManager>)
 public:
  using RankType = pb::RankListReq::RankType;
  using List = std::shared_ptr<const pb::RankListResp>;
  enum class View : int { LOCAL = 1, GLOBAL };
  static constexpr int RANK_COUNT = 14;
  static constexpr double RANK_DATA_VALID_TIME = 60;  // seconds

  // Asks the server, unless it has answered a moment ago. The list goes to who asked, while that exists.
  void Find(RankType type, Granted<List> then);
  void RankGiveLikeRequest(RankType type);

  static std::span<const RankType> GetFirstPageType(View view);  // as their cards stand
  static bool IsAllianceRank(RankType type);
  static bool IsShowGlobal(RankType type);  // rows also tell their kingdom
  static bool IsShow2Tab(RankType type);    // two columns; otherwise three
  static bool CanGiveLike(RankType type);   // today
  static bool CanGiveLikeTotal();           // to any leader

  static std::string GetRankTitle(RankType type);
  // The heads of the columns.
  static std::string GetPanel2Tab2(RankType type);
  static std::string GetPanel2Tab3(RankType type);
  static std::string GetPanel2Tab4(RankType type);
  static std::string GetPanel2Title(RankType type);

 protected:
  void OnStart() override;
  void ClearData() override { rankData.clear(); }

 private:
  void OnAllianceChanged(const Message& message);
  struct Kept {
    List list;
    double until;
  };
  std::map<RankType, Kept> rankData;
};
