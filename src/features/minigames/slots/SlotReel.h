// One turning reel. It shows the strip around its place, which wraps, so that a reel costs the same after a
// thousand spins as at the first.
#pragma once

#include "engine/widgets/Image.h"

class SlotReel : public Component {
  COMPONENT(SlotReel, Component, cells)
 public:
  void SetStrip(const std::vector<int>& patterns);  // from its beginning
  // Speeds up, runs and slows down until this place of the strip is in the middle.
  void Turn(int64_t stop, Action stopped);
  void Stand();  // at the end of the turn that is under way, without telling

 protected:
  void OnFrame() override;

 private:
  void Show(double place);

  std::vector<Image*> cells;  // one more than are in sight
  std::vector<int> strip;
  int shownFirst = -1;
  double from = 0, to = 0;  // places, in symbols
  float time = 0, total = 0, ramp = 0;
  Action onStopped;
  bool isTurning = false;
};
