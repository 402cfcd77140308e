// The ground of the world map: what a frame costs while the player drags over it.
#include "bench/world/EnterWorld.h"
#include "engine/scene/FrameLoop.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMapCamera.h"
#include "world/points/WorldMapPoints.h"

namespace {

// The longest frame, in milliseconds, of a fast drag over all kinds of land, zoomed out. Other programs may
// interrupt any single drag, so the best of several counts.
RATIO(FrameOfADragOverTheWorld, 4) {
  EnterWorld();
  double best = 1;
  for (int round = 0; round < 9; ++round) {
    double longest = 0;
    for (int i = 0; i < 120; ++i) {
      const float way = static_cast<float>(i) * 2.5f;
      WorldMapCamera::Instance->QuickLocate(300 + way, 350 + way * 0.6f);
      longest = std::max(longest, Seconds([] { FrameLoop::Step(0.016f); }));
    }
    best = std::min(best, longest);
  }
  return best * 1000;
}

double MillisecondsOfAFrame() {
  std::vector<double> frames;
  for (int i = 0; i < 200; ++i) frames.push_back(Seconds([] { FrameLoop::Step(0.016f); }));
  std::nth_element(frames.begin(), frames.begin() + 100, frames.end());
  return frames[100] * 1000;
}

// A frame over land without a touch, in milliseconds.
RATIO(FrameOverTheWorldInMilliseconds, 2) {
  EnterWorld();
  return MillisecondsOfAFrame();
}

// As many points as the view holds, with their names and levels: cities, monsters and fields.
void ShowPoints(size_t count) {
  auto& points = WorldMapPoints::instance();
  const std::vector<Vector2Int> grids = WorldMapCamera::Instance->View().Grids(0);
  for (size_t i = 0; i < count; ++i) {
    const Vector2Int grid = grids[i % grids.size()];
    const int place = static_cast<int>(i / grids.size());
    pb::WorldPointMsg point;
    point.mutable_point()->set_x(grid.x * 10 + place % 4 * 2);
    point.mutable_point()->set_y(grid.y * 10 + place / 4 * 3);
    point.mutable_point()->set_k(1);
    constexpr pb::WorldPointMsg::WorldPointType kTypes[] = {
        pb::WorldPointMsg::PLAYER_CITY, pb::WorldPointMsg::MONSTER, pb::WorldPointMsg::RESOURCE};
    point.set_pointtype(kTypes[i % 3]);
    point.set_width(i % 3 == 0 ? 2 : 1);
    point.set_height(point.width());
    point.set_level(7);
    point.set_monsterid(1230001 + static_cast<int>(i % 30));
    point.set_resourceid(1210101 + static_cast<int>(i % 10));
    point.mutable_owner()->set_name("Abigail");
    point.mutable_owner()->set_uid(100 + static_cast<int>(i));
    points.LoadWorldOnePoint(point);
  }
  while (points.ShownCount() < count) FrameLoop::Step(0.02f);
  for (int i = 0; i < 300; ++i) FrameLoop::Step(0.02f);
}

// A frame over 400 points beside one over empty land.
RATIO(FrameOverAFullView, 3) {
  EnterWorld();
  const double empty = MillisecondsOfAFrame();
  ShowPoints(400);
  return MillisecondsOfAFrame() / empty;
}
RATIO(FrameOverAFullViewInMilliseconds, 2) {
  EnterWorld();
  ShowPoints(400);
  return MillisecondsOfAFrame();
}

}  // namespace
