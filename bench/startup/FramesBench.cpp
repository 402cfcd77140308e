// The longest frames of a first play: the start, the city, the world map and quick drags over it.
#include <sys/mman.h>

#include "bench/StartedGame.h"
#include "bench/TimedRenderer.h"
#include "engine/drawing/PictureTime.h"
#include "engine/input/InputDevice.h"
#include "engine/input/InputScript.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SpareTime.h"

namespace {

struct Errand {
  const char* name;
  const char* script;
};
// A scene comes up in the first ones: 8 milliseconds each at most, and 4 in the others.
constexpr Errand kErrands[] = {
    {"Login", "until MainPanel"},
    {"City", "wait 3"},
    {"CityAtRest", "wait 8"},
    {"Map", "clear MainPanel/BtnWorld\ntap BtnWorld\nwait 3"},
    {"MapAtRest", "wait 4"},
    {"Drags",
     "clear MainPanel/BtnCity\ndrag MainPanel/SafeArea 500 100\ndrag MainPanel/SafeArea 500 -100\n"
     "drag MainPanel/SafeArea -500 200\ndrag MainPanel/SafeArea -500 200\nwait 2"},
    {"CityAgain", "tap BtnCity\nwait 3"},
    {"MapAgain", "tap BtnWorld\nwait 3"},
};

// Until the script is over.
double LongestOf(const Errand& errand) {
  constexpr float kFrame = 1.0f / 60, kSpare = 0.002f;
  InputScript script;
  script.Start(errand.script, errand.name);
  double longest = 0;
  while (!script.IsOver()) {
    const double own = TimedRenderer::Own([&] {
      InputDevice::Deliver(InputDevice::Poll());
      FrameLoop::Step(kFrame);
    });
    longest = std::max(longest, own);
    SpareTime::Use(kSpare);
  }
  return longest;
}

double* longest = nullptr;  // of each errand; the processes share it

double Play() {
  const StartedGame game("marchland-frames-bench", std::make_unique<TimedRenderer>());
  PictureTime::Limit(0.001f);
  for (size_t i = 0; i < std::size(kErrands); ++i) longest[i] = LongestOf(kErrands[i]);
  return 0;
}

void LongestFramesOfAFirstPlay(benchmark::State& state) {
  const size_t size = sizeof(double) * std::size(kErrands);
  longest =
      static_cast<double*>(mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
  for (auto _ : state) {
    if (InOwnProcess(Play) < 0) state.SkipWithError("it ended early");
  }
  for (size_t i = 0; i < std::size(kErrands); ++i) state.counters[kErrands[i].name] = longest[i];
  munmap(longest, size);
}
BENCHMARK(LongestFramesOfAFirstPlay)->Iterations(1);

}  // namespace
