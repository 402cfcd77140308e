// Coordinates in messages as links to the world map.
#pragma once

#include <functional>
#include <optional>

#include "engine/widgets/Label.h"

class Utils {
 public:
  // Every "123:456" becomes a link.
  static std::string WithCoordLinks(const std::string& content);
  static void ConvertCoord(Label* label, const std::string& content) {
    label->SetText(WithCoordLinks(content));
  }
  static std::string CoordLink(const std::string& x, const std::string& y, const std::string& text);
  // Follows the map link or bookmark that the player touched. False when there was none.
  static bool OpenUrl(const Label* label);

  // The main screen looks at that point, in the player's own kingdom unless one is given, and the chat
  // closes.
  static std::function<void(int x, int y, std::optional<int> kingdom)> focusWorldPoint;
};
