// Points and rectangles on a grid.
#pragma once

struct Vector2Int {
  int x = 0, y = 0;
  constexpr bool operator==(const Vector2Int&) const = default;
};

struct RectPoint {
  Vector2Int min, max;
  bool Compare(const RectPoint& rc) const { return min == rc.min && max == rc.max; }
};
