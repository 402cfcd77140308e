// An alliance's flag, drawn from the text in which it travels: badge, pattern, main colour and stripe colour,
// such as "3|7|0|9".
#pragma once

#include <string>

#include "engine/widgets/Image.h"

class AllianceFlag : public Widget {
  COMPONENT(AllianceFlag, Widget, isLarge, background, stripe, badge, effectNode)
 public:
  bool isLarge = false;  // drawn finer, for more than 150 units
  int BadgeId = 0, PatternId = 0, MainColorId = 0, StripeColorId = 0;

  void SetBadge(int id, bool showEffect = false);  // the effect: it sparkles
  void SetPattern(int id);
  void SetMainColor(int id);
  void SetStripeColor(int id);

  std::string GetData() const;
  // A text that isn't one leaves the flag as it is.
  void SetData(const std::string& flagData, bool showEffect = false);

  // By id, as they show on the flag.
  static Color MainColor(int id);
  static Color StripeColor(int id);

 private:
  std::string Picture(std::string_view name) const;

  Image *background = nullptr, *stripe = nullptr, *badge = nullptr;
  SceneObject* effectNode = nullptr;
};
