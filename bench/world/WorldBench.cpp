// The ground of the world map: what a frame costs while the player drags over it.
#include "bench/world/EnterWorld.h"
#include "engine/scene/FrameLoop.h"
#include "world/WorldMapCamera.h"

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

}  // namespace
