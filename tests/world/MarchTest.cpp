// Marches on the world map: which are known, and how they move along their lines.
#include "features/alliance/NewAllianceManager.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "standin/GameServer.h"
#include "standin/world/Map.h"
#include "tests/net/FarEnd.h"
#include "tests/player/InAlliance.h"
#include "tests/world/WorldFixture.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"

namespace {

using March = pb::WorldMarchResp;

// Follows marches from the server's messages to the lines on the map, and the player's orders from
// the request to the march's return. MarchTiming and the time formulas are checked as plain
// arithmetic. MarchTest pushes made-up marches, runs the clock and measures with Way() how far the
// troops have come. MarchOrderTest instead plays against a GameServer, whose clock it moves ahead
// so that no journey has to be waited for.
TEST(MarchTimingTest, BlackLandTakesFiveTimesAsLong) {
  struct Case {
    const char* name;
    int start, end;
    float from, to;
    std::vector<Vector3> crossings;
    MarchTiming wanted;
  };
  // The farther crossing comes first on purpose: the result mustn't depend on their order.
  const std::vector<Vector3> both = {{8, 0, 0}, {2, 0, 0}};
  // In "straight across" 4 tiles lie outside and 6 within, which count as 30. So the black land
  // begins after 2/34 of 22 seconds, at 1, and ends after 32/34, at 20. The duration leaves out
  // the slowdown: 3 seconds outside and 19 / 5 within give 6.8, cut to 6. A single crossing is
  // taken for a short strip around the point and not for nothing.
  for (const Case& one : std::vector<Case>{
           {"none on the way", 1000, 1010, 0, 10, {}, {0, 0, 10}},
           {"straight across", 0, 22, 0, 10, both, {1, 20, 6}},
           {"only touched", 0, 20, 0, 10, {{4, 0, 0}}, {5, 11, 15}},
           {"begun on it", 10, 20, 5, 10, both, {10, 18, 3}},
           {"behind already", 20, 22, 8.5f, 10, both, {0, 0, 2}},
           {"no way at all", 5, 9, 3, 3, both, {0, 0, 4}},
       }) {
    const MarchTiming timing =
        MarchTiming::Of(one.start, one.end, {one.from, 0, 0}, {one.to, 0, 0}, one.crossings);
    EXPECT_EQ(timing.blackLandStartTime, one.wanted.blackLandStartTime) << one.name;
    EXPECT_EQ(timing.blackLandEndTime, one.wanted.blackLandEndTime) << one.name;
    EXPECT_EQ(timing.duration, one.wanted.duration) << one.name;
  }
  const MarchTiming across = MarchTiming::Of(0, 22, {}, {10, 0, 0}, both);
  // After 10 of 22 seconds about 15.5 of the 34 parts are done: 2 tiles outside and 2.7 in the
  // black land, or 0.47 of the way.
  EXPECT_NEAR(across.PartAt(0, 10), 0.5, 0.05) << "halfway through the black land";
  EXPECT_EQ(across.PartAt(0, 100), 1);
  // A march without duration counts as arrived, where a division by its zero length would give no
  // usable part.
  EXPECT_EQ(MarchTiming().PartAt(0, 0), 1);
}

class MarchTest : public WorldSceneTest {
 protected:
  MarchTest() {
    Layout::ReadFrom(Folders::Source() + "/src");
    LoadTables({{"ConfParameter", "Id\tValue\nMapBlackLandMarchParam\t50\n"}});
    Start<WorldMapMarch, WorldMapFootManager>();
    focus = TheCamera().GetFocusPoint();
  }

  // Twenty tiles in twenty seconds, through the middle of the screen. The points lie around the
  // focus kept by the constructor, so they stay put when a test moves the camera.
  March Make(int64_t id, int type = March::GATHER_RESOURCE, int state = March::MARCHING) const {
    March march;
    march.set_marchid(id);
    march.set_type(static_cast<March::MarchType>(type));
    march.set_marchstate(static_cast<March::MarchState>(state));
    march.mutable_owner()->set_k(kOwn);
    march.set_starttime(TimeUtils::ServerTime());
    march.set_endtime(march.starttime() + 20);
    march.set_totaltime(20);
    for (auto [point, x] :
         {std::pair(march.mutable_startpoint(), focus.x - 10), {march.mutable_targetpoint(), focus.x + 10}}) {
      point->set_x(x);
      point->set_y(focus.y);
      point->set_width(1);
      point->set_height(1);
    }
    return march;
  }
  static void See(const March& march) { Receive(ProtoDef::PUSH_WORLDMARCHRESP, march); }
  static FootPrint* Line(int64_t id) { return WorldMapFootManager::instance().GetFootPrint(id); }
  // The slack of 0.01 keeps the rounding of the summed floats from adding a frame, so Run(20)
  // makes 200.
  void Run(float seconds) {
    for (float time = 0; time < seconds - 0.01f; time += 0.1f) {
      passed += 0.1;
      SetTime(kNow + static_cast<int>(passed));
      FrameLoop::Step(0.1f);
    }
  }
  // Tiles from the middle of the left end, whichever way the troops walk: it grows on the way out
  // and shrinks on the way back.
  float Way(int64_t id) const { return Line(id)->CurrentPos().x - static_cast<float>(focus.x - 10) - 0.5f; }

  Vector2Int focus;
  double passed = 0;
  // Bound before the constructor's body calls Start(), so it relies on the manager staying the
  // same object.
  WorldMapMarch& marches = WorldMapMarch::instance();
};

TEST_F(MarchTest, EachPartOfTheTimeIsRoundedUp) {
  EXPECT_EQ(WorldMapMarch::CalcMarchTime(0, 0, 0, 100), 1);
  EXPECT_EQ(WorldMapMarch::CalcMarchTime(10, 0, 0, 100), 81);
  // Ten in the third argument adds 162 seconds, twice the 81 that ten in the first takes.
  EXPECT_EQ(WorldMapMarch::CalcMarchTime(10, 0, 10, 100), 243);
  EXPECT_EQ(WorldMapMarch::CalcMarketMarchTime(10, 10, 100), 243);
  EXPECT_EQ(WorldMapMarch::CalcMarchTime(10, 0, 0, 0), 1) << "no speed isn't divided by";
}

TEST_F(MarchTest, AnOwnMarchIsKnownUntilItIsHome) {
  pb::LoginResponseMsg reply;
  reply.set_serverid(kOwn);
  reply.set_gameuid(5);
  *reply.mutable_marchs()->add_marchs() = Make(1);
  // March 1 names no owner; being listed in the login reply is enough to make it the player's. The
  // caravan comes by push and is told by its owner's id instead.
  Login(reply);
  ASSERT_TRUE(marches.GetMarchResp(1));
  March caravan = Make(2, March::ALLIANCE_MARKETER);
  caravan.set_owneruid(5);
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, caravan);
  EXPECT_EQ(marches.GetMyMarchList().size(), 2u);
  EXPECT_EQ(marches.GetMyMarchSplitMarketList().size(), 1u);
  EXPECT_EQ(marches.GetMarchNum(), 1) << "a caravan needs no army";
  EXPECT_TRUE(marches.CheckMarchCount());
  // The player's own marches are kept apart from those the map has loaded, which is why this list
  // is still empty.
  EXPECT_FALSE(marches.GetMarchList().size());
  Receive(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, Make(1, 3, March::ARRIVED_HOME));
  EXPECT_FALSE(marches.IsRallyCaptain(1));
}

TEST_F(MarchTest, WhatTheServerNoLongerListsHasGone) {
  struct Case {
    float x;
    bool isGone;
  };
  pb::WorldMarchLoadResp push;
  *push.add_marchs() = Make(2);
  // The load message lists march 2 alone, so march 1 should go. At x = 10 it stays and at x = 11
  // it goes, which pins the border to the tile.
  for (auto [x, isGone] : {Case{10, false}, {11, true}}) {
    TheCamera().QuickLocatePoint(x, 500, 0);
    FrameLoop::Step(0.02f);
    See(Make(1));
    Receive(ProtoDef::PUSH_MAP_LOAD_WORLDMARCHES, push);
    EXPECT_EQ(Line(1) == nullptr, isGone) << "near the edge the neighbours' marches stay";
    EXPECT_TRUE(Line(2));
  }
  See(Make(2, March::SCOUT, March::ARRIVED_HOME));
  // March 3 was never known; word of its return must not add it.
  See(Make(3, March::SCOUT, March::ARRIVED_HOME));
  EXPECT_TRUE(marches.GetMarchList().empty());
  EXPECT_FALSE(Line(2));
}

TEST_F(MarchTest, ManyMarchesAtOnceGetTheirLinesOverSomeFrames) {
  constexpr int kMany = 30;
  pb::WorldMarchLoadResp near;
  for (int id = 1; id <= kMany; ++id) *near.add_marchs() = Make(id);
  Receive(ProtoDef::PUSH_MAP_LOAD_WORLDMARCHES, near);
  EXPECT_TRUE(Line(1));
  EXPECT_FALSE(Line(kMany));
  // March 30 is still queued for its line. Coming home has to take it out of the queue as well, or
  // a later frame would draw a line for a march that is over.
  See(Make(kMany, March::GATHER_RESOURCE, March::ARRIVED_HOME));  // before its turn has come
  Run(1);
  EXPECT_TRUE(Line(kMany - 1));
  EXPECT_FALSE(Line(kMany));
}

TEST_F(MarchTest, MarchesThatCantBeRightAreKeptWithoutALine) {
  // Asks two things: the march must be known in any case, and the answer tells whether it also got
  // a line.
  auto isShown = [&](March march) {
    See(march);
    EXPECT_TRUE(marches.GetMarchResp(march.marchid()));
    return Line(march.marchid()) != nullptr;
  };
  EXPECT_TRUE(isShown(Make(1)));
  EXPECT_FALSE(isShown(Make(2, 77))) << "an unknown type";
  March march = Make(3);
  march.clear_startpoint();
  EXPECT_FALSE(isShown(march));
  march = Make(4);
  // Start and end at the same second leave no time to walk in.
  march.set_endtime(march.starttime());
  EXPECT_FALSE(isShown(march));
  march = Make(5);
  march.mutable_targetpoint()->set_x(2'000'000'000);
  EXPECT_FALSE(isShown(march));
  march = Make(6);
  // Crossings out of range or not a number don't cost the march its line, unlike a bad target. The
  // second run afterwards makes the troops walk with them.
  for (double x : {1e300, -1e300, std::nan("")}) march.add_intersectpoints()->set_x(x);
  EXPECT_TRUE(isShown(march));
  Run(1);
}

TEST_F(MarchTest, TroopsFindTheirCityWhenItHasMoved) {
  March march = Make(1, March::GATHER_RESOURCE, March::RETURNING);
  See(march);
  Run(5);
  const int now = TimeUtils::ServerTime();
  // The cast drops the fraction of the tile, which is why the check below allows a difference of
  // one.
  march.mutable_startpoint()->set_x(static_cast<int>(Line(1)->CurrentPos().x));
  march.mutable_targetpoint()->set_y(focus.y - 10);
  march.set_totaltime(march.endtime() - now);
  march.set_starttime(now);
  const float way = Way(1);
  See(march);
  EXPECT_NEAR(Way(1), way, 1) << "it stands where it stood";
  EXPECT_FLOAT_EQ(Line(1)->End().z, static_cast<float>(focus.y - 10) + 0.5f);
  Run(10);
  // Five of twenty seconds are gone, so ten of the remaining fifteen cover about 6.7 of the 10
  // tiles down; more than 3 is asked for.
  EXPECT_LT(Line(1)->CurrentPos().z, static_cast<float>(focus.y - 3));
}

TEST_F(MarchTest, TheTroopsGoOnFromWhereTheyStand) {
  March march = Make(1);
  See(march);
  Run(10);
  const float half = Way(1);
  // The walk is reckoned to last 21.5 seconds rather than 20, which puts the troops at 9.3 tiles.
  EXPECT_NEAR(half, 10 * 20 / 21.5, 0.5);

  march.set_endtime(march.endtime() - 5);  // half of the rest is saved
  march.mutable_speeduppointmsg()->set_time(TimeUtils::ServerTime());
  See(march);
  FrameLoop::Step(0.1f);
  EXPECT_NEAR(Way(1), half, 0.5);
  // Almost 11 tiles are left for 5 seconds, so the speed doubles to about 2 from where they stand,
  // without a jump.
  EXPECT_NEAR(Line(1)->Speed(), 2, 0.2);
  Run(2);
  const float turn = Way(1);
  EXPECT_GT(turn, half + 2);

  // Called back, it returns along the same line.
  March back = Make(1, March::GATHER_RESOURCE, March::RETURNING);
  // The way home starts at the old target, yet the troops are in between. The point set below
  // tells where they turned, so they don't begin at the far end.
  std::swap(*back.mutable_startpoint(), *back.mutable_targetpoint());
  back.mutable_speeduppointmsg()->set_x(Line(1)->CurrentPos().x);
  back.mutable_speeduppointmsg()->set_y(Line(1)->CurrentPos().z);
  back.mutable_speeduppointmsg()->set_time(TimeUtils::ServerTime());
  See(back);
  EXPECT_NEAR(Way(1), turn, 0.5);
  Run(5);
  EXPECT_LT(Way(1), turn - 2);
  // Together 23 seconds on a way of 20, so the line has to go by its own clock.
  Run(18);
  EXPECT_FALSE(Line(1)) << "its time is over, though the server says nothing";
}

TEST_F(MarchTest, TheTroopsKeepToTheServersClockWhileTheAppIsAway) {
  See(Make(1));
  Run(2);
  // The server's clock jumps by ten seconds while the frames add 0.2, so adding up frame times
  // would leave the troops near 2 instead of 12.
  passed += 10;
  Run(0.2f);
  EXPECT_NEAR(Way(1), 12, 1);
  passed -= 8;
  Run(0.2f);
  EXPECT_NEAR(Way(1), 4, 1.5) << "it was set back";
}

TEST_F(MarchTest, WhoReturnsFromAFightWaitsUntilItHasBeenSeen) {
  See(Make(1, March::ATTACK_MONSTER));
  const int x = focus.x + 10, y = focus.y;
  // The first question covers armies still on their way to fight on the tile, the second just a
  // fight that is going on.
  EXPECT_TRUE(WorldMapFootManager::instance().HasAttackingFootPrint(x, y));
  EXPECT_FALSE(WorldMapFootManager::instance().HasAttackingNow(x, y));
  Run(20);
  March back = Make(1, March::ATTACK_MONSTER, March::RETURNING);
  std::swap(*back.mutable_startpoint(), *back.mutable_targetpoint());
  See(back);
  ASSERT_TRUE(Line(1));
  EXPECT_TRUE(WorldMapFootManager::instance().HasAttackingNow(x, y));
  EXPECT_FALSE(Line(1)->object->IsActive());
  Run(4);
  EXPECT_FALSE(Line(1)->object->IsActive());
  Run(8);
  ASSERT_TRUE(Line(1)->object->IsActive());
  EXPECT_FALSE(WorldMapFootManager::instance().HasAttackingNow(x, y));
  // Twelve of its twenty seconds have run since it turned at 20, which leaves it near 8; starting
  // when it appears would put it near 20.
  EXPECT_NEAR(Way(1), 8, 2) << "the march went on while it was hidden";
  Run(4);
  EXPECT_NEAR(Way(1), 4, 2);
}

TEST_F(MarchTest, ColoursTellFriendsFromFoes) {
  pb::LoginResponseMsg reply;
  reply.set_serverid(kOwn);
  reply.set_gameuid(5);
  Login(reply);
  BeInAlliance(9);
  struct Case {
    int type, owner, alliance, kingdom, victim;
    Color color;
  };
  const Color green{0, 1, 0}, red{1, 0, 0}, white{1, 1, 1}, yellow{1, 0.92156863f, 0.015686275f};
  int64_t id = 0;
  // The player is 5, in alliance 9. A scout aimed at him is red in his own kingdom but white from
  // another one, and a stranger's monster hunt stays white although he is named as its victim.
  for (auto [type, owner, alliance, kingdom, victim, color] :
       {Case{March::BATTLE, 5, 0, kOwn, 6, green},
        {March::BATTLE, 6, 9, kOwn, 7, green},
        {March::SCOUT, 6, 0, kOwn, 5, red},
        {March::ATTACK_MONSTER, 6, 0, kOwn, 5, white},
        {March::SCOUT, 6, 0, kRight, 5, white},
        {March::ALLIANCE_MARKETER, 5, 0, kOwn, 5, yellow}}) {
    March march = Make(++id, type);
    march.set_owneruid(owner);
    march.set_allianceid(alliance);
    march.mutable_owner()->set_k(kingdom);
    march.mutable_targetpointinfo()->mutable_owner()->set_uid(victim);
    See(march);
    EXPECT_EQ(Line(id)->footprint->startColor, color) << "march " << id;
  }
}

TEST_F(MarchTest, TheCameraFindsAMarchThatItDoesntShowYet) {
  March far = Make(1);
  for (pb::MarchPoint* point : {far.mutable_startpoint(), far.mutable_targetpoint()}) point->set_y(900);
  // The march isn't on the map yet: the camera goes there at once, while the panel has to wait
  // until the march is pushed and has troops to stand over.
  MsgDef::MSG_WATCH_TOWER_MARCH.Send(far);
  EXPECT_EQ(TheCamera().GetFocusPoint().y, 900);
  Run(0.5f);
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::worldMapArmyPanel));
  See(far);
  Run(0.5f);
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::worldMapArmyPanel));
}

// The player's orders, against the stand-in's game server.
class MarchOrderTest : public PlayerTest {
 protected:
  MarchOrderTest() {
    Start<WorldMap, WorldMapMarch, WorldMapFootManager>();
    PlayOn(server);
  }

  // The only march is in this state; or there is none, for ARRIVED_HOME.
  static bool Reaches(int state) {
    // Looks again after each step until the state is there, because the answers come from the
    // server over several frames.
    return StepUntil([&] {
      const WorldMapMarch::Record march = First();
      return state == March::ARRIVED_HOME ? !march : march && march->marchstate() == state;
    });
  }
  static WorldMapMarch::Record First() {
    const auto& own = WorldMapMarch::instance().GetMyMarchList();
    return own.empty() ? nullptr : own.begin()->second;
  }

  GameServer server;
};

TEST_F(MarchOrderTest, AMarchGoesOutAndComesHome) {
  // The order needs the player's troops and city, so the login has to be through first. The
  // leading :: is needed because the fixture's own Login() hides the class.
  ASSERT_TRUE(StepUntil([] { return ::Login::instance().UserID() != 0; }));
  pb::WorldMarchReq order;
  order.set_marchtype(pb::WorldMarchReq::ENCAMPMENT);
  // Reads the player's state on the server itself, to order troops that exist. The place starts 12
  // tiles beside the city and moves on until the tile is free.
  server.WithPlayer([&](Player& player) {
    order.add_army()->set_armyid(player.state.armylist().armylist(0).armyid());
    order.mutable_army(0)->set_armynum(10);
    pb::PointMsg& place = *order.mutable_targetpoint();
    place.set_x(player.state.x() + 12);
    place.set_y(player.state.y());
    while (WorldMapRules::At(player, 1, place.x(), place.y())) place.set_x(place.x() + 1);
  });
  WorldMap& world = WorldMap::instance();
  world.SendReqMarch(order);
  ASSERT_TRUE(Reaches(March::MARCHING));
  EXPECT_EQ(First()->totalarmy(), 10);

  const int before = First()->endtime();
  pb::EffectCostReq item;
  item.set_itemid(1040007);
  item.set_amount(1);
  world.SendWorldMarchSpeedup(item, First()->marchid(), false);
  ASSERT_TRUE(StepUntil([&] { return First()->endtime() < before; }));
  // Moves the server's clock to the arrival; the end is read afresh because the speed-up has just
  // changed it.
  server.Advance(First()->endtime() - server.Now());
  ASSERT_TRUE(Reaches(March::ENCAMPING));

  world.SendMarchCallbackReq(item, First()->marchid(), false);
  ASSERT_TRUE(Reaches(March::RETURNING));
  // The way back has its own end time, so First() is asked again instead of reusing the earlier
  // one.
  server.Advance(First()->endtime() - server.Now());
  EXPECT_TRUE(Reaches(March::ARRIVED_HOME));
}

}  // namespace
