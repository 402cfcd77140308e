// A frame's time for pictures that are drawn when they first show: signs, letters, grey copies. What it isn't
// enough for comes up in the next frames, so that a panel full of new things doesn't hold the game up.
//
//   if (!IsMade(name) && !PictureTime::IsLeft()) return;  // not yet
//   PictureTime::Making making;
//   Make(name);
#pragma once

class PictureTime {
 public:
  // For each frame, in seconds. Below 0, as it is at first, there is no end to it.
  static void Limit(float seconds);
  static bool IsLimited();
  // The first picture of a frame always has time, and so has all that another one is made of.
  static bool IsLeft();

  // What is made while it lives counts.
  class Making {
   public:
    Making();
    ~Making();
    Making(const Making&) = delete;

   private:
    double start = 0;
  };
};
