// Work that nobody waits for yet, such as the pictures that panels will show: done step by step while frames
// have time left.
//
//   const bool isAdded = SpareTime::Add([] { return DrawNextIcon(); });
//
// A step should take less than half a millisecond. What can't be cut so small belongs on the file worker: the
// step only starts it.
#pragma once

#include <functional>

class SpareTime {
 public:
  // Does a little; false when there is nothing to do for now. It is asked again in later frames.
  using Step = std::function<bool()>;
  static bool Add(Step step);

  // For the program's loop, between two frames. No step begins after so many seconds, nor when the last one
  // of its kind took longer than what is left of them.
  static void Use(float seconds);
  // None for so long: frames have enough to do, as they have after a scene has come up.
  static void Rest(double seconds);
};
