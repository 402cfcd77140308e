// The hall of fame as a player sees it.
#include "data/RewardIds.h"
#include "features/rankings/RankPanel.h"

#include "core/MsgDef.h"
#include "player/UserResource.h"
#include "tests/city/CityOnScreen.h"

namespace {

class RankPanelTest : public CityOnScreenTest {
 protected:
  RankPanelTest() {
    UIManager::Open(RankingsToShow{});
    // The cards must all be there before a test begins, or its requests would mix with the opening
    // of the panel.
    EXPECT_TRUE(Shows([&] { return Cards().size() == 7; }));
  }
  static RankPanel& Panel() { return *UIManager::instance().Get<RankPanel>(UIConst::RankPanel); }
  static std::vector<RankPanelPanel1Item*> Cards() {
    return Panel().object->AllInChildren<RankPanelPanel1Item>();
  }
};

TEST_F(RankPanelTest, ALeaderIsPraisedOnceADay) {
  server.WithPlayer([](Player& player) { DayCounts::Set(player, 4, 0); });  // a new day
  ASSERT_TRUE(Shows([] { return RankManager::CanGiveLike(pb::RankListReq::POWER); }));
  // Read before the praise is sent, so the gift can be told by the food having grown.
  const int64_t food = UserResource::instance().GetResourceByType(RewardIds::FOOD);
  RankManager::instance().RankGiveLikeRequest(pb::RankListReq::POWER);
  ASSERT_TRUE(Shows([] { return !RankManager::CanGiveLike(pb::RankListReq::POWER); }));
  // The praise counts for one list; the others can still be given theirs.
  EXPECT_TRUE(RankManager::CanGiveLike(pb::RankListReq::KILL));
  EXPECT_TRUE(Shows([&] { return UserResource::instance().GetResourceByType(RewardIds::FOOD) > food; }));
}

TEST_F(RankPanelTest, AListIsKeptForAMoment) {
  int asked = 0;
  // A list that is still kept reaches the callback within Find, so isThere is already true in the
  // next line and nothing is counted. Otherwise the callback comes later, with the server's
  // answer. The counting therefore has to stand before the wait.
  auto ask = [&](pb::RankListReq::RankType type) {
    bool isThere = false;
    RankManager::instance().Find(type, {&Panel(), [&](const RankManager::List& list) {
                                          isThere = list->type() == type && list->ranks_size() > 5;
                                        }});
    asked += !isThere;
    EXPECT_TRUE(Shows([&] { return isThere; }));
  };
  ask(pb::RankListReq::POWER);
  ask(pb::RankListReq::POWER);
  EXPECT_EQ(asked, 1);
  ask(pb::RankListReq::ALLIANCE_POWER);
  MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE.Send(0);
  ask(pb::RankListReq::ALLIANCE_POWER);
  ask(pb::RankListReq::POWER);
  // Power was fetched once and the alliances twice, before and after the change. The last look at
  // power finds the kept list.
  EXPECT_EQ(asked, 3) << "another alliance changes the lists of alliances alone";
}

}  // namespace
