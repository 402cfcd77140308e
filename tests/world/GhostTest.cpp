// Ghosts that look for a place on the world map, its bookmarks, and what a search does there.
#include "features/alliance/NewAllianceManager.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "tests/world/WorldFixture.h"
#include "world/WorldMapDef.h"
#include "world/bookmarks/Collect.h"
#include "world/bookmarks/WorldMapScout.h"
#include "world/bookmarks/WorldMapSearch.h"
#include "world/points/WorldMapPoints.h"
#include "world/territory/WorldMapAllianceTerritory.h"

namespace {

// These tests place movable ghosts of cities and alliance buildings on the world map and check
// when their ground counts as occupied, then feed in search results, bookmarks and scouts. Most of
// the server's part is played by Receive, which hands a message straight to the game; monsters go
// directly into the point store. The ghost tests start from FreePlace, so that lakes and mountains
// can't be the cause of an occupied tile. Order matters there: the same ghost is judged before and
// after a message changes the land around it.
class GhostTest : public WorldSceneTest {
 protected:
  // Plain land of two by two tiles at least.
  static Vector2Int FreePlace() {
    const Vector2Int focus = TheCamera().GetFocusPoint();
    for (int x = focus.x + 3; x < focus.x + 9; ++x) {
      for (int y = focus.y + 3; y < focus.y + 9; ++y) {
        bool isFree = true;
        for (int i = 0; i < 9; ++i) {
          // Nine tiles are looked at, i % 3 giving the column and i / 3 the row. That is one more
          // each way than a city needs, so the monster put at x + 2 stands on plain land too.
          const int type = Terrain().GetGridInfo(x + i % 3, y + i / 3).type;
          isFree &= type != ToolWorld::LAKE && type != ToolWorld::MOUNTAIN;
        }
        if (isFree) return {x, y};
      }
    }
    // The failure is noted but the test goes on, so a usable point is still returned.
    ADD_FAILURE() << "no free land around " << focus.x << "," << focus.y;
    return focus;
  }
  static void PutMonster(int x, int y) {
    pb::WorldPointMsg monster;
    monster.set_pointtype(pb::WorldPointMsg::MONSTER);
    // The id is derived from the same x and y that go into the point below; the two must agree.
    monster.set_pointid(WorldMapUtils::PointToId(x, y));
    monster.mutable_point()->set_x(x);
    monster.mutable_point()->set_y(y);
    monster.mutable_point()->set_k(kOwn);
    monster.set_width(1);
    monster.set_height(1);
    WorldMapPoints::instance().LoadWorldOnePoint(monster);
  }
};

TEST_F(GhostTest, ACityFindsItsPlace) {
  const Vector2Int place = FreePlace();
  // A city covers x and x + 1, so at its first place it just misses this monster.
  PutMonster(place.x + 2, place.y);
  Terrain().ShowMovingCity(place.x, place.y, false);
  WorldGhost& city = *Terrain().cityMoving;
  ASSERT_TRUE(city.IsShow());
  EXPECT_FALSE(city.occupy);
  // Fractions are cut off: x + 1.7 becomes x + 1 and y + 0.2 stays y. The city now covers x + 1
  // and x + 2, where the monster is.
  city.UpdatePosition(static_cast<float>(place.x) + 1.7f, static_cast<float>(place.y) + 0.2f);
  EXPECT_EQ(city.curX, place.x + 1);
  EXPECT_TRUE(city.occupy) << "a monster stands on its second tile";
  // A finger takes hold of it.
  const Vector3 middle(static_cast<float>(city.curX) + 1, 0, static_cast<float>(city.curY) + 1);
  Camera& camera = *TheCamera().worldCamera;
  const Vector3 at = camera.WorldToScreen(middle);
  EXPECT_TRUE(Physics::Raycast(camera.ScreenRay({at.x, at.y}), LayerMask(LayerWorldPoint)));
  Terrain().HideGhostsBut("");
  EXPECT_FALSE(city.IsShow());

  // With its alliance it stays near the alliance's buildings.
  auto* moving = dynamic_cast<WorldCityMoving*>(&city);
  Terrain().ShowMovingCity(place.x, place.y, true);
  // No alliance range has been received yet, so nowhere is near enough.
  EXPECT_TRUE(moving->IsOccupiedByMove());
  pb::AllianceRangePointsResp ranges;
  pb::AllianceBuildingPointResp& flag = *ranges.add_points();
  flag.set_x(place.x + 7);
  flag.set_y(place.y);
  // With range 6 around x + 7 the land begins at x + 1, which leaves out the city's first column.
  // Moved to x + 6 it begins at x and holds both.
  flag.set_range(6);
  Receive(ProtoDef::PUSH_ALLIANCE_RANGE_POINTS, ranges);
  EXPECT_TRUE(moving->IsOccupiedByMove()) << "half of it lies outside";
  ranges.mutable_points(0)->set_x(place.x + 6);
  Receive(ProtoDef::PUSH_ALLIANCE_RANGE_POINTS, ranges);
  EXPECT_FALSE(moving->IsOccupiedByMove());
}

TEST_F(GhostTest, AllianceBuildingsMindTheLand) {
  const Vector2Int place = FreePlace();
  NewAllianceManager::instance();
  WorldMapAllianceTerritory::instance();
  FrameLoop::Step(0);
  Terrain().ShowMovingAllianceBuild(place.x, place.y, AllianceBuildId::ALLIANCE_FORT);
  ASSERT_TRUE(Terrain().fortMoving->IsShow());
  EXPECT_FALSE(Terrain().fortMoving->occupy) << "forts begin new land";
  Terrain().ShowMovingAllianceBuild(place.x, place.y, AllianceBuildId::ALLIANCE_FLAG);
  EXPECT_TRUE(Terrain().flagMoving->occupy) << "flags only widen it";

  pb::WorldPushAllianceBuilds push;
  pb::PushAllianceBuild& fort = *push.add_builds();
  fort.set_x(place.x);
  fort.set_y(place.y);
  fort.set_buildid(AllianceBuildId::ALLIANCE_FORT);
  // This must be the id that the player joins below. The fort alone doesn't make the land his; the
  // flag fits once he belongs to alliance 5.
  fort.set_aid(5);
  Receive(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, push);
  pb::AllianceCreateResp accepted;
  accepted.mutable_info()->set_allianceid(5);
  Receive(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED, accepted);
  for (int i = 0; i < 20; ++i) FrameLoop::Step(0.1f);
  Terrain().ShowMovingAllianceBuild(place.x, place.y, AllianceBuildId::ALLIANCE_FLAG);
  EXPECT_FALSE(Terrain().flagMoving->occupy);
  // The borders are on the ground now.
  int lines = 0;
  for (MeshRenderer* line : Terrain().object->AllInChildren<MeshRenderer>())
    lines += line->Name() == "border";
  EXPECT_EQ(lines, 1);
}

TEST_F(GhostTest, ASearchShowsWhatItFound) {
  pb::WorldSearchResp found;
  // Nothing is set, so the result is 0, which is told in the log panel instead of moving the view.
  Receive(ProtoDef::WORLD_MONSTER_SEARCH, found);
  EXPECT_FALSE(OpenedPanel::Of(UIConst::uiLogPanel).empty());
  found.set_result(1);
  found.set_type(1);
  found.set_x(600);
  found.set_y(300);
  Receive(ProtoDef::WORLD_MONSTER_SEARCH, found);
  for (int i = 0; i < 30; ++i) FrameLoop::Step(0.02f);
  EXPECT_EQ(TheCamera().GetFocusPoint(), (Vector2Int{600, 300}));
  // The marker stands in the middle of tile 600, hence the half.
  EXPECT_EQ(TheCamera().worldTargetPosByMonster->object->LocalPosition().x, 600.5f);
}

TEST_F(GhostTest, BookmarksAndScoutsFollowTheServer) {
  Start<Collect, WorldMapScout>();
  pb::PBPointCollect point;
  point.set_title("home");
  Receive(ProtoDef::COLLECT_ADD, point);
  ASSERT_EQ(Collect::instance().GetCollectList().size(), 1u);
  pb::WorldCollectListResp list;
  // The list replaces what was known: with "home" added before, merging would give three or
  // another order.
  for (const char* title : {"gold", "home"}) list.add_points()->set_title(title);
  Receive(ProtoDef::COLLECT_REP, list);
  ASSERT_EQ(Collect::instance().GetCollectList().size(), 2u);
  EXPECT_EQ(Collect::instance().GetCollectList()[0].title(), "gold");

  pb::WorldScoutStateListResp scouts;
  scouts.add_scouts()->set_targetuid(11);
  scouts.add_alliancescouts()->set_buildid(1220100);
  Receive(ProtoDef::PUSH_SCOUT_LIST, scouts);
  // Target 12 takes the place of 11, while the emptied alliance list must leave the building known
  // from the push.
  scouts.mutable_scouts(0)->set_targetuid(12);
  scouts.clear_alliancescouts();
  Receive(ProtoDef::SCOUT_LIST, scouts);
  const WorldMapScout& known = WorldMapScout::instance();
  EXPECT_FALSE(known.scoutDic.contains(11));
  EXPECT_TRUE(known.scoutDic.contains(12));
  EXPECT_TRUE(known.allianceBuildDic.contains(1220100)) << "that answer tells of players alone";
}

}  // namespace
