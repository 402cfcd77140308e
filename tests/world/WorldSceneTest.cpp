// The world map as it is looked at and touched: its ground, the camera, and taps.
#include "core/settings/GameSetting.h"
#include "engine/input/Input.h"
#include "proto/WorldMsg.pb.h"
#include "startup/SceneLoader.h"
#include "tests/world/WorldFixture.h"
#include "world/WorldMapDef.h"
#include "world/points/WorldMapPoints.h"
#include "world/terrain/WorldMapGridPiece.h"

namespace {

// The finger is still down at the end, so the caller decides when to lift it and let the fling
// begin. A step of (4, 3) taken 10 times ends 40 pixels right and 30 up.
void Drag(Vector2 from, Vector2 step, int steps) {
  Input::FingerDown(0, from);
  FrameLoop::Step(0.02f);
  for (int i = 1; i <= steps; ++i) {
    Input::FingerMove(0, from + step * static_cast<float>(i));
    FrameLoop::Step(0.02f);
  }
}
// A frame runs between touching and lifting, so the input is seen as held once before it is
// released.
void Tap(Vector2 at) {
  Input::FingerDown(0, at);
  FrameLoop::Step(0.02f);
  Input::FingerUp(0, at);
  FrameLoop::Step(0.02f);
}

TEST_F(WorldSceneTest, GroundLiesWhereverTheCameraLooks) {
  struct Case {
    int x, y;
    std::vector<int64_t> blocks;
  };
  // A block's number is its kingdom times 100000000, plus 1000100, plus 10000 for each column and
  // 1 for each row. Blocks are 240 tiles wide, five to a kingdom: tile 600 lies in column 2 and
  // row 2, hence own + 20002.
  const int64_t own = kOwn * 100000000LL + 1000100, right = kRight * 100000000LL + 1000100;
  // The view at (239, 239) straddles four blocks. At x 1198 it shows the last column of the own
  // kingdom and the first of the right one. At x 2 it reaches left of the map, where the kingdom
  // is 0: 1000100 + 40001 = 1040101.
  const std::vector<Case> cases = {
      {600, 600, {own + 20002}},
      {239, 239, {own, own + 1, own + 10000, own + 10001}},
      {1198, 360, {own + 40001, right + 1}},
      {2, 360, {1040101, own + 1}},  // the sea
  };
  for (const Case& wanted : cases) {
    TheCamera().QuickLocatePoint(static_cast<float>(wanted.x), static_cast<float>(wanted.y), 0);
    FrameLoop::Step(0.02f);
    EXPECT_EQ(Terrain().ShownBlocks(), wanted.blocks) << wanted.x << "," << wanted.y;
    // Every corner of the screen sees a block.
    const Vector2 screen = TheCamera().worldCamera->PixelSize();
    for (Vector2 corner : {Vector2(), Vector2(screen.x, 0), Vector2(0, screen.y), screen}) {
      Vector3 place;
      ASSERT_TRUE(TheCamera().worldCamera->ScreenRay(corner).MeetsGround(place));
      const Vector2Int tile = WorldMapUtils::PositionToPoint(place);
      // The count must be exactly 1: with 0 the corner would show a hole, with more the same block
      // would lie there twice.
      EXPECT_EQ(std::ranges::count(Terrain().ShownBlocks(), WorldMapTerrain::GetBlockNo(tile.x, tile.y)), 1);
    }
  }
  EXPECT_EQ(WorldMapTerrain::GetMapIndex(own + 20003), (Vector2Int{2, 3}));
  EXPECT_EQ(WorldMapTerrain::GetMapServerId(own), kOwn);
}

TEST_F(WorldSceneTest, TheViewStaysInOpenKingdoms) {
  // CanDragUnlimited corrects the point in place, so what it leaves is turned into a tile. The
  // map's y is the z of the scene.
  auto at = [](float x, float y) {
    Vector3 point(x, 0, y);
    TheCamera().CanDragUnlimited(point);
    return WorldMapUtils::PositionToPoint(point);
  };
  TheCamera().QuickLocatePoint(1190, 1190, 0);
  FrameLoop::Step(0.02f);
  EXPECT_EQ(at(1195, 1195), (Vector2Int{1195, 1195}));
  EXPECT_EQ(at(1230, 1180), (Vector2Int{1230, 1180})) << "the kingdom to the right is open";
  // The blocked axis falls back to 1190, where the view already is, and not to the edge at 1199.
  // The table's last case shows the same for y while x goes on.
  EXPECT_EQ(at(1180, 1230), (Vector2Int{1180, 1190})) << "the one above isn't, the other axis goes on";
  EXPECT_EQ(at(1230, 1230), (Vector2Int{1230, 1190}));

  const size_t before = OpenedPanel::opened.size();
  TheCamera().QuickLocatePoint(5, 600, kRight);
  FrameLoop::Step(0.02f);
  // The place was given within the right kingdom, which begins one map width further on: 1200 + 5
  // = 1205.
  EXPECT_EQ(TheCamera().GetFocusPoint(), (Vector2Int{1205, 600}));
  EXPECT_EQ(Kingdoms().curFocusId, kRight);
  EXPECT_FALSE(OpenedPanel::Of(UIConst::uiLogPanel).empty()) << "the player is told";
  EXPECT_GT(OpenedPanel::opened.size(), before);
  TheCamera().QuickLocatePoint(5, 600, kAbove);
  EXPECT_EQ(TheCamera().GetFocusPoint(), (Vector2Int{1205, 600})) << "closed kingdoms are ignored";
  TheCamera().QuickLocatePoint(2e9f, -2e9f, 0);
  // With kingdom 0 the place is limited to the player's own map, 0 to 1199 on each axis, even
  // though the view was in the right kingdom before.
  EXPECT_EQ(TheCamera().GetFocusPoint(), (Vector2Int{1199, 0})) << "a link may name any place";
  SceneLoader::instance().sceneParam.serverId = kRight;
  Terrain().MoveCityShow();
  // The city is at x 350 and not at 1550, although the scene's parameter names the right kingdom.
  EXPECT_EQ(TheCamera().GetFocusPoint(), (Vector2Int{350, 400})) << "the city stands in the player's kingdom";
}

TEST_F(WorldSceneTest, ADragMovesTheMapAndAFlingGoesOn) {
  TheCamera().QuickLocatePoint(600, 300, 0);
  const Vector2 middle = TheCamera().worldCamera->PixelSize() / 2;
  // This is the ground point under the finger before the drag. Projecting it again afterwards
  // shows how far the map has followed.
  Vector3 held;
  TheCamera().worldCamera->ScreenRay(middle).MeetsGround(held);
  Drag(middle, {4, 3}, 10);
  const Vector3 moved = TheCamera().worldCamera->WorldToScreen(held);
  // The finger went 10 times 4 pixels. The tolerance of 13 lets the ground lag a little over three
  // such steps behind.
  EXPECT_NEAR(moved.x, middle.x + 40, 13) << "the ground follows the finger";
  EXPECT_NEAR(moved.y, middle.y + 30, 13);
  Input::FingerUp(0, middle + Vector2(40, 30));
  FrameLoop::Step(0.02f);
  // The position is taken one frame after lifting, so whatever is covered in the next five frames
  // comes from the fling alone.
  const Vector3 released = TheCamera().GetFocusPosition();
  for (int i = 0; i < 5; ++i) FrameLoop::Step(0.02f);
  EXPECT_GT((TheCamera().GetFocusPosition() - released).Length(), 0.01f);
  Input::FingerDown(0, middle);
  FrameLoop::Step(0.02f);
  // One frame is allowed for the new touch to be noticed. From then on the focus must stand
  // exactly still, so the positions are compared without a tolerance.
  const Vector3 held2 = TheCamera().GetFocusPosition();
  FrameLoop::Step(0.02f);
  EXPECT_EQ(TheCamera().GetFocusPosition(), held2);
  Input::FingerUp(0, middle);
}

TEST_F(WorldSceneTest, APinchSpringsBack) {
  const Vector2 middle = TheCamera().worldCamera->PixelSize() / 2;
  // Negative steps zoom out and positive ones zoom in. Sixty are far more than the range allows,
  // so the size has to settle at its limits, 18 and 10, within the 40 frames (0.8 seconds) that
  // follow.
  for (float steps : {-60.0f, 60.0f}) {
    Input::Wheel(steps, middle);
    FrameLoop::Step(0.02f);
    for (int i = 0; i < 40; ++i) FrameLoop::Step(0.02f);
    EXPECT_NEAR(TheCamera().worldCamera->orthographicSize, steps < 0 ? 18 : 10, 0.01f);
  }
}

TEST_F(WorldSceneTest, WhatGrowsMakesRoomForPoints) {
  const LandLayout& land = LandLayout::Normal();
  // The search takes the first piece of size 3 whose tile.x is from 60 to 180. The size matters:
  // the tile hidden below, 2 to the right and 1 up, must belong to the piece without being the one
  // it is placed by.
  int number = 0;
  while (land.GetPiece(number).size != 3 || land.GetPiece(number).tile.x < 60 ||
         land.GetPiece(number).tile.x > 180) {
    ++number;
  }
  const LandLayout::Piece& wood = land.GetPiece(number);
  const Vector3 place(wood.place.x, 0, wood.place.y);
  auto stands = [&] {
    int count = 0;
    for (MapSprite* sprite : Terrain().object->AllInChildren<MapSprite>()) {
      // A sprite counts only while it has a picture, so one that is kept without a picture counts
      // as gone.
      count += sprite->Picture() && (sprite->object->Position() - place).Length() < 0.01f;
    }
    return count;
  };
  TheCamera().QuickLocate(place.x, place.z);
  for (int i = 0; i < 30; ++i) FrameLoop::Step(0.02f);
  EXPECT_EQ(stands(), 1);
  // Covering one tile of the piece has to take away all of it, because it is drawn as one sprite.
  Terrain().HideGrid(wood.tile.x + 2, wood.tile.y + 1);
  EXPECT_EQ(stands(), 0);
  // It doesn't come back with the view, only when the point has left.
  for (float away : {100.0f, 0.0f}) {
    TheCamera().QuickLocate(place.x, place.z + away);
    for (int i = 0; i < 30; ++i) FrameLoop::Step(0.02f);
  }
  EXPECT_EQ(stands(), 0);
  // The piece returns when the same tile that was hidden is shown again.
  Terrain().ShowOneGrid(wood.tile.x + 2, wood.tile.y + 1);
  EXPECT_EQ(stands(), 1);
  EXPECT_EQ(Terrain().GetGridInfo(wood.tile.x, wood.tile.y).type, land.TypeAt(wood.tile.x, wood.tile.y));
}

TEST_F(WorldSceneTest, LandRisesBelowPointsOnWater) {
  int y = 0;
  while (LandLayout::Normal().TypeAt(100, y) != ToolWorld::LAKE) ++y;
  auto islets = [] { return Terrain().PiecesRootGo->Child("islet") != nullptr; };
  // The loop stopped at the first lake tile of column 100, so the tile before it isn't lake, and a
  // point there must raise nothing.
  Terrain().HideGrid(100, y - 1);
  EXPECT_FALSE(islets());
  Terrain().HideGrid(100, y);
  EXPECT_TRUE(islets());
  Terrain().ShowOneGrid(100, y);
  // The islet is expected at once when a point comes, but its removal is checked only after a
  // frame has run.
  FrameLoop::Step(0.02f);
  EXPECT_FALSE(islets());
}

TEST_F(WorldSceneTest, ATapAnswersByWhatIsThere) {
  pb::WorldPointMsg point;
  // The point is put under the centre of the view, so a tap in the middle of the screen hits it.
  const Vector2Int focus = TheCamera().GetFocusPoint();
  point.mutable_point()->set_x(focus.x);
  point.mutable_point()->set_y(focus.y);
  point.mutable_point()->set_k(kOwn);
  const Vector2 middle = TheCamera().worldCamera->PixelSize() / 2;
  // Both the open panels and the record are cleared first, so the first entry in the record comes
  // from this tap. Null means that nothing opened within four frames.
  auto opened = [&]() -> const UIDataInfo* {
    UIManager::instance().ClearUI();
    OpenedPanel::opened.clear();
    Tap(middle);
    for (int i = 0; i < 4; ++i) FrameLoop::Step(0.02f);
    return OpenedPanel::opened.empty() ? nullptr : OpenedPanel::opened.front().first;
  };
  struct Case {
    pb::WorldPointMsg::WorldPointType type;
    int resource;
    const UIDataInfo* panel;
  };
  // Each case loads its point onto the same tile and so replaces the one before. The message is
  // reused too, which is why the resource is set even where it is 0.
  for (auto [type, resource, panel] :
       {Case{pb::WorldPointMsg::NONE, 0, &UIConst::worldMapInfoPanel},
        {pb::WorldPointMsg::MONSTER, 0, &UIConst::worldMapMonsterPanel},
        {pb::WorldPointMsg::PLAYER_CITY, 0, &UIConst::worldMapInfoPanel},
        {pb::WorldPointMsg::WONDER_NEAR, 0, nullptr},
        {pb::WorldPointMsg::THRONE, 0, &UIConst::worldMapInfoPanel},
        {pb::WorldPointMsg::RESOURCE, 1, &UIConst::uiLogPanel},  // iron needs a higher castle
        {pb::WorldPointMsg::RESOURCE, 2, &UIConst::worldMapInfoPanel}}) {
    point.set_pointtype(type);
    point.set_resourceid(resource);
    WorldMapPoints::instance().LoadWorldOnePoint(point);
    EXPECT_EQ(opened(), panel) << "point type " << type << ", resource " << resource;
  }
  // The body of a monster hides the ground behind it.
  const int seen = static_cast<int>(TheCamera().worldCamera->PixelSize().y);
  // The taps go above the monster's foot by a share of the screen's height: at 750 pixels, 30
  // still hits the body, while 125 passes over it and reaches the ground behind.
  for (auto [above, panel] : {std::pair<int, UIDataInfo*>(seen / 25, &UIConst::worldMapMonsterPanel),
                              {seen / 6, &UIConst::worldMapInfoPanel}}) {
    point.set_pointtype(pb::WorldPointMsg::MONSTER);
    WorldMapPoints::instance().LoadWorldOnePoint(point);
    UIManager::instance().ClearUI();
    OpenedPanel::opened.clear();
    // Half a tile is added because a tile's coordinates name its corner, and the monster stands in
    // the middle.
    const Vector3 foot(static_cast<float>(focus.x) + 0.5f, 0, static_cast<float>(focus.y) + 0.5f);
    Tap(TheCamera().worldCamera->WorldToScreen(foot) + Vector2(0, static_cast<float>(above)));
    for (int i = 0; i < 4; ++i) FrameLoop::Step(0.02f);
    ASSERT_FALSE(OpenedPanel::opened.empty());
    EXPECT_EQ(OpenedPanel::opened.front().first, panel) << above;
  }
  // So does the roof of a house.
  point.set_pointtype(pb::WorldPointMsg::PLAYER_CITY);
  point.set_width(2);
  WorldMapPoints::instance().LoadWorldOnePoint(point);
  UIManager::instance().ClearUI();
  OpenedPanel::opened.clear();
  // At a width of 2 the middle lies a whole tile from the corner.
  const Vector3 foot(static_cast<float>(focus.x) + 1, 0, static_cast<float>(focus.y) + 1);
  Tap(TheCamera().worldCamera->WorldToScreen(foot) + Vector2(0, static_cast<float>(seen) / 15));
  for (int i = 0; i < 4; ++i) FrameLoop::Step(0.02f);
  ASSERT_FALSE(OpenedPanel::opened.empty());
  // The panel alone would prove nothing, since bare ground opens worldMapInfoPanel as well. Only a
  // tile with a point carries a pointMsg, and an argument of another kind becomes an empty
  // GridClickInfo, which fails here.
  EXPECT_TRUE(OpenedPanel::opened.front().second[0].Or(GridClickInfo()).pointMsg);

  // And its name, which lies over the ground before it.
  UIManager::instance().ClearUI();
  OpenedPanel::opened.clear();
  GridClickInfo city;
  WorldMapPoints::instance().GetPointInfo(focus.x, focus.y, city);
  ASSERT_TRUE(city.showInfo && city.showInfo->label3d);
  const SceneObject* name = city.showInfo->label3d->object->Find("level_name_fixed");
  ASSERT_TRUE(name);
  // The name belongs to the 3D interface, so its position is turned into pixels by that camera and
  // not by the world's.
  Tap(UIManager::instance().Camera_3D().WorldToScreen(name->Position()));
  for (int i = 0; i < 4; ++i) FrameLoop::Step(0.02f);
  ASSERT_FALSE(OpenedPanel::opened.empty());
  EXPECT_TRUE(OpenedPanel::opened.front().second[0].Or(GridClickInfo()).pointMsg);

  // A tap first closes what tells about the last one.
  Tap(middle);
  // No further frames are run, so the panel left by the last tap must be closed within the tap
  // itself.
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::worldMapInfoPanel));
}

TEST_F(WorldSceneTest, TheButtonsOverATileGoWhenAWindowOpens) {
  UIManager& ui = UIManager::instance();
  // Returns whether the info panel outlives the opening of another one. It is opened anew for each
  // call, so a call doesn't depend on what the last one closed.
  auto stayUnder = [&](UIDataInfo& other) {
    ui.OpenUI(UIConst::worldMapInfoPanel);
    for (int i = 0; i < 4; ++i) FrameLoop::Step(0.02f);
    EXPECT_TRUE(ui.Opening(UIConst::worldMapInfoPanel));
    ui.OpenUI(other);
    for (int i = 0; i < 4; ++i) FrameLoop::Step(0.02f);
    return ui.Opening(UIConst::worldMapInfoPanel);
  };
  EXPECT_TRUE(stayUnder(UIConst::uiLogPanel));          // a toast
  EXPECT_TRUE(stayUnder(UIConst::UIRecieveWaitPanel));  // an answer is late
  EXPECT_TRUE(stayUnder(UIConst::BattleMessagePanel));  // an army has struck
  EXPECT_FALSE(stayUnder(UIConst::bagPanel));
}

TEST_F(WorldSceneTest, PointsStandWhereTheServerPutsThem) {
  const Vector2Int focus = TheCamera().GetFocusPoint();
  auto& points = WorldMapPoints::instance();
  auto at = [&](int x, int y) {
    GridClickInfo info;
    points.GetPointInfo(x, y, info);
    return info;
  };
  pb::WorldPointMsg city;
  city.set_pointtype(pb::WorldPointMsg::PLAYER_CITY);
  // The id is x * 1200 + y, the same rule as WorldMapUtils::PointToId.
  city.set_pointid(focus.x * 1200 + focus.y);
  city.mutable_point()->set_x(focus.x);
  city.mutable_point()->set_y(focus.y);
  city.mutable_point()->set_k(kOwn);
  city.set_width(2);
  city.set_height(2);
  points.LoadWorldOnePoint(city);
  for (int i = 0; i < 5; ++i) FrameLoop::Step(0.02f);
  ASSERT_TRUE(at(focus.x + 1, focus.y + 1).pointMsg) << "it covers four tiles";
  // A width of 2 covers x and x + 1, so x + 2 is the first free tile.
  EXPECT_FALSE(at(focus.x + 2, focus.y).pointMsg);
  EXPECT_TRUE(at(focus.x, focus.y).showInfo);

  // Tiles run from 0 to 1199, so -1 and 1200 are the nearest places outside. The last case has a
  // valid place but a width far beyond the map.
  for (auto [x, width] : {std::pair(-1, 1), {1200, 1}, {5, 1000000}}) {
    pb::WorldPointMsg wrong = city;
    wrong.mutable_point()->set_x(x);
    wrong.set_width(width);
    points.LoadWorldOnePoint(wrong);  // is left out, with a line in the log
  }
  // A point of type NONE clears the place: the city has to vanish from all its tiles, along with
  // what was shown for it.
  city.set_pointtype(pb::WorldPointMsg::NONE);
  points.LoadWorldOnePoint(city);
  EXPECT_FALSE(at(focus.x + 1, focus.y + 1).pointMsg);
  EXPECT_FALSE(at(focus.x, focus.y).showInfo);
}

TEST_F(WorldSceneTest, KingdomsMeetAtALine) {
  const int64_t own = kOwn * 100000000LL + 1000100, right = kRight * 100000000LL + 1000100,
                above = kAbove * 100000000LL + 1000100;
  using Rim = WorldRim::RimInfo;
  // The first two numbers of a rim give its direction: {1, 0} for the border to the right, {0, 1}
  // for the one above.
  EXPECT_EQ(WorldRim::Needed({own, right}, own), (std::vector<Rim>{{1, 0, false}}));
  EXPECT_EQ(WorldRim::Needed({own, above}, own), (std::vector<Rim>{{0, 1, true}}));
  EXPECT_EQ(WorldRim::Needed({own, 1000100}, own), std::vector<Rim>()) << "the sea has no border";
  // The open kingdom's border goes on past the corner.
  const int64_t across = kAcross * 100000000LL + 1000100;
  EXPECT_EQ(WorldRim::Needed({own, right, above, across}, own),
            (std::vector<Rim>{{1, 0, false}, {0, 1, true}, {1, 1, true}}));
}

}  // namespace
