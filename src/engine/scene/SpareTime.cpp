#include "engine/scene/SpareTime.h"

#include <chrono>
#include <vector>

#include "engine/values/Log.h"

namespace {
std::vector<SpareTime::Step>& Steps() {
  static auto* steps = new std::vector<SpareTime::Step>;
  return *steps;
}
}  // namespace

bool SpareTime::Add(Step step) {
  Steps().push_back(std::move(step));
  return true;
}

void SpareTime::Use(float seconds) {
  auto start = std::chrono::steady_clock::now();
  auto isOver = [&] {
    return std::chrono::duration<float>(std::chrono::steady_clock::now() - start).count() >= seconds;
  };
  for (size_t i = 0; i < Steps().size(); ++i) {
    bool hasMore = true;
    while (hasMore && !isOver()) {
      hasMore = false;
      Log::Guard("work in spare time", [&] { hasMore = Steps()[i](); });
    }
  }
}
