// A value with a minus and a plus button: out of a list, or out of a range in steps of 1.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class UILableWithCtrButton : public Component {
  COMPONENT(UILableWithCtrButton, Component, label, plus, minus)
 public:
  // A looping one goes on from the last value to the first; a looping range begins at 1.
  void Init(std::vector<int> valueRange, int defaultIndex, bool loop, std::function<void()> callback);
  void Init(float min, float max, float defaultValue, bool loop, std::function<void()> callback);
  float Value() const;

 private:
  void Start(bool loop, std::function<void()> callback);
  void OnPlus() { Step(1); }
  void OnMinus() { Step(-1); }
  void Step(int way);
  bool CanStep(int way) const;
  void Show();

  Label* label = nullptr;
  Button *plus = nullptr, *minus = nullptr;
  std::vector<int> valueRange;  // none: the range
  int curIndex = 1;
  float min = 0, max = 0, curValue = 0;
  bool loop = false;
  std::function<void()> onValueChanged;
};
