// The requests of the world map and the events in which the server's answers arrive.
#include "world/WorldMap.h"

#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "startup/Game.h"
#include "tests/net/FarEnd.h"
#include "tests/player/PlayerFixture.h"

namespace {

class WorldMapTest : public PlayerTest {
 protected:
  // Each test starts from a running WorldMap and Login, so the pushes below have listeners before
  // the first one arrives.
  WorldMapTest() { Start<WorldMap, ::Login>(); }
  // The raw numbers are cast to the enums unchecked, so a table of cases can list types and states
  // as plain integers.
  static pb::WorldMarchResp March(int64_t id, int type, int state) {
    pb::WorldMarchResp march;
    march.set_marchid(id);
    march.set_type(static_cast<pb::WorldMarchResp::MarchType>(type));
    march.set_marchstate(static_cast<pb::WorldMarchResp::MarchState>(state));
    return march;
  }
  WorldMap& world = WorldMap::instance();
};

TEST_F(WorldMapTest, OnlyARallyThatSetsOffIsToldToTheChat) {
  Hear({MsgDef::MSG_RALLY_START, MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH});
  const std::vector<std::string> both{"MSG_RALLY_START", "MSG_SERVER_PUSH_CHANGE_MARCH"}, one{both[1]};
  struct Case {
    int type, state;
    bool isStart;
  };
  // The push event is expected each time. Types 12 and 8 in state 8 also raise MSG_RALLY_START
  // ahead of it; type 12 in state 7 and type 2 in state 8 don't.
  for (auto [type, state, isStart] : {Case{12, 8, true}, {8, 8, true}, {12, 7, false}, {2, 8, false}}) {
    Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, March(1, type, state));
    EXPECT_EQ(Heard(), isStart ? both : one) << type << " in state " << state;
  }
}

TEST_F(WorldMapTest, TheServerMovesTheCity) {
  pb::PointMsg place;
  place.set_x(12);
  place.set_y(34);
  Receive(ProtoDef::PUSH_NEW_CITY_POINT, place);
  EXPECT_EQ(PlayerInfo::City().x, 12);
  // Only y is set here, so x reads as 0 and the city is told to go to (0, 56).
  pb::WorldMapTeleportResp move;
  move.mutable_curpoint()->set_y(56);
  Hear({MsgDef::MSG_CITY_MOVE});
  Receive(ProtoDef::PUSH_CITY_MOVE, move);
  EXPECT_EQ(PlayerInfo::City().y, 56);
  // A coordinate far outside the map has to end as 0 rather than be stored as it came.
  move.mutable_curpoint()->set_x(std::numeric_limits<int>::min());
  Receive(ProtoDef::PUSH_CITY_MOVE, move);
  EXPECT_EQ(PlayerInfo::City().x, 0) << "no kingdom reaches so far";
  // Two moves were received since Hear, but the second names the place where the city already
  // stands once its x has become 0, so one event is expected for both.
  EXPECT_EQ(Heard().size(), 1u);
}

TEST_F(WorldMapTest, LandOfAlliancesIsReplacedAsAWhole) {
  pb::AllianceRangePointsResp ranges;
  ranges.add_points()->set_range(7);
  ranges.add_points()->set_range(6);
  Receive(ProtoDef::PUSH_ALLIANCE_RANGE_POINTS, ranges);
  // This has to stop the test on failure, because the next line indexes the second entry.
  ASSERT_EQ(world.allianceBuildingPoints.size(), 2u);
  EXPECT_EQ(world.allianceBuildingPoints[1].range(), 6);
  Receive(ProtoDef::PUSH_ALLIANCE_RANGE_POINTS, pb::AllianceRangePointsResp());
  EXPECT_TRUE(world.allianceBuildingPoints.empty());
}

TEST_F(WorldMapTest, OrdersTravelUnderTheirOpcodes) {
  FarEnd server({ProtoDef::LOGINREQ, ProtoDef::WORLDMAP_MARCH, ProtoDef::C2S_MONSTER_BUILDING_DESTROY,
                 ProtoDef::RALLY_MARCH_REQ});
  GameSocketClient::instance().connectLogin = true;
  GameSocketClient::instance().Connect("127.0.0.1", server.Port(), "account", 1);
  // Orders are given only after the login has been seen at the other end of the connection.
  ASSERT_TRUE(StepUntil([&] { return server.Seen(ProtoDef::LOGINREQ) == 1; }));

  auto order = [&](pb::WorldMarchReq::MarchType type) {
    pb::WorldMarchReq request;
    request.set_marchtype(type);
    world.SendReqMarch(request);
  };
  // The march type picks the opcode: BATTLE is counted under WORLDMAP_MARCH, DESTORY_MONSTER under
  // C2S_MONSTER_BUILDING_DESTROY, once each.
  order(pb::WorldMarchReq::BATTLE);
  order(pb::WorldMarchReq::DESTORY_MONSTER);
  world.SendExcuteCityMove();  // no place has been proposed
  // Each answer reaches whoever asked, though both are asked for at once.
  Hear({MsgDef::MSG_RALLY_CAMP_MARCH, MsgDef::MSG_WATCH_TOWER_MARCH});
  world.SendRallyMarchReq(5, 3);
  world.SendRallyMarchReq(6, 1);
  std::vector<std::string> told;
  ASSERT_TRUE(StepUntil([&] {
    // The answers may come in different steps, so the events are gathered until there are two.
    // Their order must be that of the requests.
    for (std::string& event : Heard()) told.push_back(event);
    return told.size() == 2;
  }));
  EXPECT_EQ(told, (std::vector<std::string>{"MSG_RALLY_CAMP_MARCH", "MSG_WATCH_TOWER_MARCH"}));
  EXPECT_EQ(server.Seen(ProtoDef::WORLDMAP_MARCH), 1);
  EXPECT_EQ(server.Seen(ProtoDef::C2S_MONSTER_BUILDING_DESTROY), 1);
  EXPECT_EQ(server.Seen(ProtoDef::ITEM_CITY_MOVE_EXCUTE), 0);
}

}  // namespace
