// The land of alliances: whose it is, where its borders run, and the rings over the player's own.
#include "features/alliance/NewAllianceManager.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "tests/player/PlayerFixture.h"
#include "world/WorldMap.h"
#include "world/territory/WorldMapAllianceTerritory.h"
#include "world/territory/WorldMapMyLineEfx.h"

namespace {

using Building = WorldMapATGrid::Building;
using Border = WorldMapATGrid::Border;
constexpr int kFort = AllianceBuildId::ALLIANCE_FORT, kFlag = AllianceBuildId::ALLIANCE_FLAG;
constexpr int kMine = 7, kOther = 8;

// The three steps depend on each other: Add only brings the buildings in, ClaimTiles settles who
// owns each tile, and TraceBorders follows the tiles as claimed.
WorldMapATGrid LandOf(const std::vector<Building>& buildings) {
  WorldMapATGrid land;
  for (const Building& building : buildings) land.Add(building);
  land.ClaimTiles();
  land.TraceBorders();
  return land;
}

// A border is a list of corners where the far sides lie one past the last tile. A flag at 100
// holds tiles 94 to 106, so its line runs from 94 to 107; a fort holds 94 to 107 and its line ends
// at 108. The lists are compared exactly, so the starting corner and the direction count as well.
// In the last case the rival flag at 106 would hold 100 to 112 and, being older, takes the shared
// square 100 to 106, which leaves an L with six corners.
TEST(TerritoryTest, BordersFollowTheLand) {
  struct Case {
    const char* what;
    std::vector<Building> buildings;
    std::vector<Border> borders;  // of kMine
  };
  const std::vector<Case> cases = {
      {"a flag", {{100, 100, kFlag, 1, kMine}}, {{{94, 107}, {107, 107}, {107, 94}, {94, 94}}}},
      {"a fort reaches one farther",
       {{100, 100, kFort, 1, kMine}},
       {{{94, 108}, {108, 108}, {108, 94}, {94, 94}}}},
      {"the kingdom ends it", {{3, 1197, kFlag, 1, kMine}}, {{{0, 1200}, {10, 1200}, {10, 1191}, {0, 1191}}}},
      {"two apart have a line each",
       {{100, 100, kFlag, 1, kMine}, {200, 100, kFlag, 1, kMine}},
       {{{94, 107}, {107, 107}, {107, 94}, {94, 94}}, {{194, 107}, {207, 107}, {207, 94}, {194, 94}}}},
      {"the older one keeps its tiles",
       {{100, 100, kFlag, 2, kMine}, {106, 106, kFlag, 1, kOther}},
       {{{94, 107}, {100, 107}, {100, 100}, {107, 100}, {107, 94}, {94, 94}}}},
  };
  for (const Case& wanted : cases) {
    EXPECT_EQ(LandOf(wanted.buildings).allTerritories.at(kMine).borders, wanted.borders) << wanted.what;
  }
}

// Flags 13 apart touch without overlapping: 94 to 106, 107 to 119, 120 to 132. Eight of them
// around an empty middle make one piece of land from 94 to 133 with a hole of a single flag's
// size.
TEST(TerritoryTest, AHoleHasALineOfItsOwn) {
  std::vector<Building> ring;
  for (int x : {100, 113, 126}) {
    for (int y : {100, 113, 126}) {
      if (x != 113 || y != 113) ring.push_back({x, y, kFlag, 1, kMine});
    }
  }
  const WorldMapATGrid land = LandOf(ring);
  const std::vector<Border>& borders = land.allTerritories.at(kMine).borders;
  // This must stop the test on failure, since both entries are read below. The outer line is
  // expected first and the hole's line second.
  ASSERT_EQ(borders.size(), 2u);
  EXPECT_EQ(borders[0], (Border{{94, 133}, {133, 133}, {133, 94}, {94, 94}}));
  EXPECT_EQ(borders[1].size(), 4u);
  // Every line ends where it begins, side by side, whatever the land looks like.
  std::vector<Building> many;
  // The remainders scatter 200 flags over three alliances so that they overlap in irregular ways.
  // For i = 5 the flag stands at (305, 395) and belongs to alliance 3. Using i as the time gives
  // each flag an age of its own, so no tile is disputed by equals.
  for (int i = 0; i < 200; ++i) many.push_back({300 + i * 37 % 180, 300 + i * 53 % 170, kFlag, i, 1 + i % 3});
  size_t corners = 0;
  for (const auto& [id, info] : LandOf(many).allTerritories) {
    for (const Border& border : info.borders) {
      for (size_t i = 0; i < border.size(); ++i) {
        const Vector2Int a = border[i], b = border[(i + 1) % border.size()];
        // The two comparisons must differ, so exactly one coordinate changes from corner to
        // corner. That rejects slanted sides and also a corner that is listed twice. The remainder
        // in the index joins the last corner to the first.
        EXPECT_TRUE((a.x == b.x) != (a.y == b.y));
      }
      corners += border.size();
    }
  }
  // Without this the loops above would also pass if no borders had been traced.
  EXPECT_GT(corners, 100u);
}

// Rings grow from the middle of a building's tile in steps of half a tile. Step 0 is the point
// 100.5 itself, and step 13 lies at 100.5 - 6.5 = 94, where it runs from 94 to 107 and so matches
// the flag's border.
TEST(TerritoryTest, RingsMeetHalfway) {
  using Efx = WorldMapMyLineEfx;
  Efx& efx = Efx::instance();
  efx.Init(LandOf({{100, 100, kFlag, 1, kMine}}), kMine);
  ASSERT_EQ(efx.AllBuildEdges().size(), 1u);
  const auto& alone = efx.AllBuildEdges()[0].allEdges[AllianceBuildEdges::Left];
  ASSERT_EQ(alone.size(), 14u);
  EXPECT_EQ(alone[0], (AllianceBuildEdges::LineEdge{0, true, 100.5f, 100.5f, 100.5f}));
  EXPECT_EQ(alone[13], (AllianceBuildEdges::LineEdge{13, true, 94, 94, 107}));

  // The middles are 20.5 and 24.5, so the rings meet at 22.5. Step 4 to the right reaches just
  // 20.5 + 2 = 22.5 and is still drawn; step 5 would be at 23 and has no line.
  efx.Init(LandOf({{20, 20, kFlag, 1, kMine}, {24, 20, kFlag, 1, kMine}}), kMine);
  ASSERT_EQ(efx.AllBuildEdges().size(), 2u);
  const auto& sides = efx.AllBuildEdges()[0].allEdges;
  EXPECT_TRUE(sides[AllianceBuildEdges::Right][4].hadLine);
  EXPECT_EQ(sides[AllianceBuildEdges::Right][4].across, 22.5f);
  EXPECT_FALSE(sides[AllianceBuildEdges::Right][5].hadLine);
  // From step 5 on the top side would pass 22.5, so its end is held there while its start keeps
  // moving left. Halves are exact in a float, which allows the plain equality.
  for (int step = 5; step <= 13; ++step) {
    const AllianceBuildEdges::LineEdge& top = sides[AllianceBuildEdges::Top][static_cast<size_t>(step)];
    EXPECT_EQ(top.start, 20.5f - static_cast<float>(step) / 2);
    EXPECT_EQ(top.end, 22.5f) << step;
  }
  // This is a plain TEST without a fixture to clean up after it, so the shared object is destroyed
  // here, after the last look at the rings.
  Global::instance().object->DestroyNow();
}

class TerritoryServerTest : public PlayerTest {
 protected:
  TerritoryServerTest() {
    Start<WorldMap, NewAllianceManager, WorldMapAllianceTerritory, WorldMapMyLineEfx>();
    Dispatcher::Add(MsgDef::MSG_WORLD_TERRITORY_CHANGED, this, &TerritoryServerTest::Take);
  }
  void Take(const Message& message) {
    ++told;
    land = MsgDef::MSG_WORLD_TERRITORY_CHANGED.In(message);
  }
  // Lists and removals carry the same message, and the opcode alone decides whether the building
  // comes or goes.
  static void Push(int opcode, const Building& building) {
    pb::WorldPushAllianceBuilds push;
    pb::PushAllianceBuild& build = *push.add_builds();
    build.set_x(building.x);
    build.set_y(building.y);
    build.set_buildid(building.buildId);
    build.set_time(building.time);
    build.set_aid(building.aId);
    Receive(opcode, push);
  }
  // Time passes only through frames here. Land and rings are worked out some frames after a push,
  // so tests wait before they look. The tenths are summed as floats, so the number of frames isn't
  // exact.
  static void Wait(float seconds) {
    for (float time = 0; time < seconds; time += 0.1f) FrameLoop::Step(0.1f);
  }
  static void Join(int alliance) {
    pb::AllianceCreateResp accepted;
    accepted.mutable_info()->set_allianceid(alliance);
    Receive(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED, accepted);
  }
  static WorldMapAllianceTerritory& Territory() { return WorldMapAllianceTerritory::instance(); }

  int told = 0;
  // Points at the grid named by the latest message and doesn't own it. It is null until the first
  // message, hence the assertion before its first use.
  const WorldMapATGrid* land = nullptr;
};

TEST_F(TerritoryServerTest, LandFollowsTheServer) {
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {100, 100, kFort, 1, kOther});
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {5000, -3, kFort, 1, kOther});  // is left out
  Wait(2);
  EXPECT_EQ(told, 1);
  ASSERT_TRUE(land);
  // (107, 94) is the last tile of the fort's reach and (108, 94) the first beyond it; an owner of
  // 0 means nobody.
  EXPECT_EQ(land->OwnerOf(107, 94), kOther);
  EXPECT_EQ(land->OwnerOf(108, 94), 0);

  Push(ProtoDef::PUSH_REMOVE_ALLIANCE_BUILD, {100, 100, kFort, 1, kOther});
  Wait(2);
  EXPECT_EQ(land->OwnerOf(100, 100), 0);
  // The alliance's entry goes with its last building instead of staying behind empty.
  EXPECT_TRUE(land->allTerritories.empty());

  // A new scene draws it without working it out again.
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {300, 300, kFlag, 1, kOther});
  Wait(2);
  // Taken after the wait, so that the message caused by the push above is already counted.
  const int before = told;
  MsgDef::MSG_POSTLOAD_SCENE.Send("WorldMap");
  Wait(2);
  EXPECT_EQ(told, before + 1);

  // What was lost while the player was away isn't in the list after his next login.
  Login({});
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {400, 400, kFlag, 1, kOther});
  Wait(2);
  EXPECT_EQ(land->OwnerOf(300, 300), 0);
  EXPECT_EQ(land->OwnerOf(400, 400), kOther);
}

// The two flags reach 94 to 106 and 104 to 116, and the older one gets the shared columns 104 to
// 106; that makes (105, 100) foreign ground. On free land a fort may be placed but a flag may not,
// while (600, 600) is refused even to a fort. The last building is refused on the very tile where
// both others are allowed.
TEST_F(TerritoryServerTest, BuildingsNeedTheRightLand) {
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {100, 100, kFlag, 2, kMine});
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {110, 100, kFlag, 1, kOther});
  Join(kMine);
  Wait(2);
  struct Case {
    int x, y, building;
    bool isAllowed;
  };
  for (auto [x, y, building, isAllowed] : {Case{100, 100, kFlag, true},
                                           {100, 100, kFort, true},
                                           {105, 100, kFlag, false},  // claimed by both, the other is older
                                           {300, 300, kFort, true},
                                           {300, 300, kFlag, false},
                                           {600, 600, kFort, false},
                                           {100, 100, 1221000, false}}) {
    EXPECT_EQ(Territory().IsPosConstructValid(x, y, building), isAllowed) << x << "," << y << " " << building;
  }
}

TEST_F(TerritoryServerTest, RingsComeAndGoWithTheAlliance) {
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {100, 100, kFlag, 1, kMine});
  Wait(2);
  // Hearing starts only after the first land is settled, so what is recorded comes from joining
  // and later pushes.
  Hear({MsgDef::MSG_WT_MOVINGLINE_CHANGED, MsgDef::MSG_WT_MOVINGLINE_REMOVE});
  Join(kMine);
  Wait(2);
  // Heard hands over what has been gathered and empties it, which is why the later check can
  // expect nothing at all.
  EXPECT_EQ(Heard().back(), MsgDef::MSG_WT_MOVINGLINE_CHANGED);
  EXPECT_EQ(WorldMapMyLineEfx::instance().AllBuildEdges().size(), 1u);

  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {500, 500, kFlag, 1, kOther});
  Wait(2);
  EXPECT_TRUE(Heard().empty()) << "somebody else's land changes nothing";
  Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, {113, 100, kFlag, 1, kMine});
  // Looked at before any frame has passed: a new building of the player's own clears the rings at
  // once, and they return for both buildings after the wait.
  EXPECT_TRUE(WorldMapMyLineEfx::instance().AllBuildEdges().empty());
  Wait(2);
  EXPECT_EQ(WorldMapMyLineEfx::instance().AllBuildEdges().size(), 2u);
  Receive(ProtoDef::PUSH_ALLIANCE_BE_KICKED, pb::EmptyResp());
  Wait(2);
  // The alliance's buildings are still on the map; losing membership alone is enough to clear the
  // rings.
  EXPECT_TRUE(WorldMapMyLineEfx::instance().AllBuildEdges().empty());
}

}  // namespace
