// The game's own time, which advances by whole frames. Tests set it through FrameLoop::Step.
#pragma once

class Time {
 public:
  static double Now() { return now; }     // scaled seconds since the start
  static float Frame() { return frame; }  // scaled length of this frame
  static double UnscaledNow() { return unscaledNow; }
  static float UnscaledFrame() { return unscaledFrame; }
  static int FrameNumber() { return frameNumber; }
  static constexpr float kFixedStep = 0.02f;  // of the fixed hook

  static float Scale() { return scale; }
  static void SetScale(float value) { scale = value; }

 private:
  friend class FrameLoop;
  inline static double now = 0, unscaledNow = 0;
  inline static float frame = 0, unscaledFrame = 0, scale = 1;
  inline static int frameNumber = 0;
};
