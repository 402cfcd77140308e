// What can be done at a tile of the world map: the buttons over it, by what stands there and whose it is.
//
//   for (const PointAction* action : PointActions::At(tile)) ...
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "ui/UIDataInfo.h"
#include "world/GridClickInfo.h"

struct PointAction {
  std::string_view name;  // of the button's object, by which the guide and scripts find it
  std::string_view icon;
  std::string_view caption;  // the text's key
  // False when it can't be done now: the player has been told why, and the buttons stay.
  bool (*press)(const GridClickInfo& tile) = nullptr;
  const UIDataInfo* panel = nullptr;  // where it leads; not offered while the game doesn't have it
};

class PointActions {
 public:
  // In the order in which the buttons stand.
  static std::vector<const PointAction*> At(const GridClickInfo& tile);
  // What a button says here, where that differs from its usual name.
  static std::string CaptionAt(const PointAction& action, const GridClickInfo& tile);
  static std::string_view IconAt(const PointAction& action, const GridClickInfo& tile);

  // Whether the player's rallies can set out: he is in an alliance and has a horn tower.
  static bool CanRally();
};
