// Work that nobody waits for yet, such as the pictures that panels will show: done step by step while frames
// have time left.
//
//   const bool isAdded = SpareTime::Add([] { return DrawNextIcon(); });
#pragma once

#include <functional>

class SpareTime {
 public:
  // Does a little; false when there is nothing to do for now. It is asked again in later frames.
  using Step = std::function<bool()>;
  static bool Add(Step step);

  // For the program's loop, between two frames. No step begins after so many seconds.
  static void Use(float seconds);
};
