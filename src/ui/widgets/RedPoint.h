// A red badge with a number, or with none; it hides itself at 0.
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
