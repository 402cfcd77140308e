// What a report says of a rally: who is there, how many soldiers, and whether the player can still join.
#include "features/alliance/rally/RallyDetailPanel.h"

#include "proto/Report.pb.h"
#include "tests/city/CityOnScreen.h"

namespace {

using March = pb::WorldMarchResp;

// Derives the other values from the march's id: 7 belongs to uid 1007 and ends at 93, while 9 ends
// at 91. A higher id thus arrives sooner. The leader has team 0, and the others carry the id of
// his march as their team.
void Add(pb::ScoutReprot& report, int64_t march, int64_t team, March::MarchState state, int soldiers) {
  pb::ScoutReprotPlayerInfo& player = *report.add_playerinfos();
  player.mutable_userprofile()->set_uid(1000 + march);
  player.mutable_armyinfo()->set_totalnum(soldiers);
  player.mutable_march()->set_marchid(march);
  player.mutable_march()->set_teamid(team);
  player.mutable_march()->set_owneruid(1000 + march);
  player.mutable_march()->set_marchstate(state);
  player.mutable_march()->set_endtime(static_cast<int32_t>(100 - march));
}

TEST(RallyTest, ThePlayerCanJoinWhileThereIsRoom) {
  pb::ScoutReprot report;
  Add(report, 7, 0, March::RALLY_ASSEMBLED, 500);
  Add(report, 8, 7, March::RALLY_ASSEMBLING, 300);
  Add(report, 9, 7, March::MARCHING, 200);  // isn't there yet
  report.add_playerinfos();                 // nobody
  GridClickInfo tile;
  auto point = std::make_shared<pb::WorldPointMsg>();
  // The tile shares this point, so a later change of its limit reaches the next RallyState without
  // a new tile.
  tile.pointMsg = point;

  point->set_rallymaxtroop(3);
  const RallyState open(report, 7, tile);
  ASSERT_TRUE(open.leader);
  EXPECT_EQ(open.leader->marchid(), 7);
  EXPECT_EQ(open.members, 3);
  // Just the 300 of the one who has arrived: the leader's 500 are counted apart, and the 200 are
  // still marching. The march on its way does take a place, so there are 3 members.
  EXPECT_EQ(open.soldiers, 300);
  EXPECT_EQ(open.ledByLeader, 500);
  // Three marches and a last row for joining, which carries the leader's march. The entry without
  // a player gets no row. With room for 2, the last row is gone and 3 remain.
  ASSERT_EQ(open.rows.size(), 4u);
  EXPECT_EQ(open.rows.front().data->march().marchid(), 9);  // whose way ends first
  EXPECT_TRUE(open.rows.back().isAdd);
  EXPECT_EQ(open.rows.back().marchId, 7);

  point->set_rallymaxtroop(2);
  EXPECT_EQ(RallyState(report, 7, tile).rows.size(), 3u);
  // No march in the report has the id 5, so there is no leader, and callers must check for one
  // before they use it.
  EXPECT_FALSE(RallyState(report, 5, tile).leader);
}

// Its report was still under way, and comes before the new answer about its place.
TEST_F(CityOnScreenTest, ARallyIsLookedAtTwiceInARow) {
  // The server's own answers to both requests are lost, three of each, so that what arrives, and
  // when, is decided by the calls to Receive below.
  for (int opcode : std::initializer_list<int>{ProtoDef::RALLY_POINT_REQ, ProtoDef::WORLD_SCOUT_RALLY}) {
    for (int i = 0; i < 3; ++i) server.SpoilNext(opcode, {.lost = true});
  }
  pb::ScoutReprot report;
  Add(report, 7, 0, March::RALLY_ASSEMBLED, 500);
  UIManager::Open(Rally{7});
  FrameLoop::Step(0.1f);
  Receive(ProtoDef::RALLY_POINT_REQ, pb::WorldPointMsg());
  FrameLoop::Step(0.1f);
  // Opened a second time when the place is known but the report isn't. The report asked for by the
  // first look comes next, and the panel must open with it.
  UIManager::Open(Rally{7});
  Receive(ProtoDef::WORLD_SCOUT_RALLY, report);
  FrameLoop::Step(0.1f);
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::rallyDetailPanel));
}

}  // namespace
