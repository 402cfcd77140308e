// An alliance's flag, drawn from the text in which it travels: badge, pattern, main colour and stripe colour,
// such as "3|7|0|9".
#pragma once

#include <string>

#include "engine/widgets/Image.h"

class AllianceFlag : public Widget {
  COMPONENT(AllianceFlag, Widget, background, stripe, badge)
 public:
  int BadgeId = 0, PatternId = 0, MainColorId = 0, StripeColorId = 0;

  void SetBadge(int id);
  void SetPattern(int id);
  void SetMainColor(int id);
  void SetStripeColor(int id);

  std::string GetData() const;
  // A text that isn't one leaves the flag as it is.
  void SetData(const std::string& flagData);

 private:
  Image *background = nullptr, *stripe = nullptr, *badge = nullptr;
};
