/*
 * Spends what is left of a frame on queued work. Add puts steps into one list for the whole
 * program, Use runs them in the order of adding while each is expected to fit into the time left,
 * and Rest sets a time before which Use returns at once.
 */
#include "engine/scene/SpareTime.h"

#include <algorithm>
#include <chrono>
#include <utility>
#include <vector>

#include "engine/scene/Time.h"
#include "engine/values/Log.h"

namespace {

struct Work {
  SpareTime::Step step;
  float expected = 0;  // seconds, as the last ones took
};
std::vector<Work>& All() {
  static auto* all = new std::vector<Work>;
  return *all;
}

double restsUntil = 0;

}  // namespace

bool SpareTime::Add(Step step) {
  All().push_back({std::move(step)});
  return true;
}

void SpareTime::Rest(double seconds) {
  restsUntil = Time::UnscaledNow() + seconds;
}

void SpareTime::Use(float seconds) {
  if (seconds <= 0 || Time::UnscaledNow() < restsUntil) return;
  // Steps that took long still get their turn, only not in each frame.
  constexpr float kForgotten = 0.9f;
  const auto start = std::chrono::steady_clock::now();
  auto used = [&] { return std::chrono::duration<float>(std::chrono::steady_clock::now() - start).count(); };
  float now = used();
  for (size_t i = 0; i < All().size(); ++i) {
    bool hasMore = true;
    while (hasMore && All()[i].expected < seconds - now) {
      hasMore = false;
      Log::Guard("work in spare time", [&] { hasMore = All()[i].step(); });
      const float before = std::exchange(now, used());
      if (hasMore) All()[i].expected = std::max(now - before, All()[i].expected * kForgotten);
    }
    // A work first in the list whose step took 4 ms gets no turn in a budget of 2 ms, but seven
    // frames at 0.9 bring it to 1.9 ms, and then it runs.
    if (hasMore) All()[i].expected *= kForgotten;
  }
}
