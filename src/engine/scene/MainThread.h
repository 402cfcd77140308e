// Hands work over to the main thread. Workers and sockets post a function; the frame loop runs what was
// posted at the start of the next frame, in the order of posting. What is posted by such a function waits
// for the frame after it. One that throws is logged, and the rest run.
#pragma once

#include <functional>

class MainThread {
 public:
  // From any thread.
  static void Post(std::function<void()> function);

  // For the frame loop, and for tests without one.
  static void RunPosted();
};
