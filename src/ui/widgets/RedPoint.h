// A red badge with a number, which hides itself at 0. One that gets no number is a small dot.
#pragma once

#include "engine/widgets/Label.h"

class RedPoint : public Component {
  COMPONENT(RedPoint, Component, lblNumber)
 public:
  void SetNumber(int number);
  bool IsOptional(std::string_view) const override { return true; }

 private:
  Label* lblNumber = nullptr;
};
