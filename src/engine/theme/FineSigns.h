// Signs that are shown several times as large as they are drawn: the same picture in more pixels.
#pragma once

#include <memory>
#include <string_view>

struct Sprite;

struct FineSigns {
  static constexpr float kSoft = 1.5f;  // what is drawn that many times as large begins to look soft
  // None for frames, large pictures and those that aren't drawn by the theme; also while the frame has no
  // time.
  static std::shared_ptr<const Sprite> FindInTime(std::string_view name, const Sprite& usual, float times);
};
