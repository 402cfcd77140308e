// Runs the game frame by frame. Each frame goes through the stages below in their order; everything runs on
// the main thread. Before the first stage comes what other threads have posted, and HTTP requests move on.
//
// What is added to a stage during its walk first runs in the next frame; removals never break the walk.
#pragma once

#include <functional>

class FrameLoop {
 public:
  enum class Stage {
    Input,
    Packets,
    Messages,  // the dispatcher's update
    Timers,    // and repeating calls
    FixedSteps,
    Starts,
    Frames,
    Tweens,  // and due routines
    LateFrames,
    Destroys,  // deferred ones
    Drawing,
    EndOfFrame,
  };

  // Runs exactly one frame that lasts so many seconds.
  static void Step(float seconds);

  // Adds a function to a stage, behind the stage's own work and what was added before. The number is for
  // Remove.
  static int Add(Stage stage, std::function<void()> step);
  static void Remove(int number);

  // Reach every component's OnFocus and OnQuit.
  static void SendFocus(bool hasFocus);
  static void SendQuit();

  // Ends the program's loop after this frame.
  static void Quit() { quitting = true; }
  static bool IsQuitting() { return quitting; }

 private:
  inline static bool quitting = false;
};
