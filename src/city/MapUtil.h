// Cells of the home city, and the number under which a building's place is kept. Usable cells run from 1 to
// 60 on each axis; x runs along the x axis of the scene and y along its z axis.
#pragma once

#include <cstdint>

#include "engine/values/Math.h"

struct Cell {
  int x = 0, y = 0;
  constexpr Cell operator+(Cell o) const { return {x + o.x, y + o.y}; }
  constexpr Cell operator-(Cell o) const { return {x - o.x, y - o.y}; }
  constexpr bool operator==(const Cell&) const = default;
};

class MapUtil {
 public:
  // 0 stands for no place.
  static constexpr int GetPointId(int x, int y) {
    return static_cast<int>((static_cast<uint32_t>(x + kOffset) << 16) | static_cast<uint32_t>(y + kOffset));
  }
  static constexpr int GetPointId(Cell cell) { return GetPointId(cell.x, cell.y); }
  static constexpr Cell GetPointByPointId(int id) { return {(id >> 16) - kOffset, (id & 0xFFFF) - kOffset}; }

  // The cell at a point of the ground.
  static Cell CellAt(Vector3 point);

 private:
  static constexpr int kOffset = 60;
};
