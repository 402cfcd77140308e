// The paths that people have worn into the ground: from the door of each building, the shortest way over free
// ground to the next road. People walk on both.
#pragma once

#include <array>
#include <vector>

#include "city/CityManager.h"

class CityPaths {
 public:
  static constexpr int kSide = 64;  // cells each way, more than the city has

  void Find(const CityBuildings& city);

  bool IsFree(Cell cell) const { return IsInside(cell) && grounds[Index(cell)] == Ground::Free; }
  bool IsTaken(Cell cell) const { return IsInside(cell) && grounds[Index(cell)] == Ground::Taken; }
  bool IsWay(Cell cell) const {
    return IsInside(cell) && (grounds[Index(cell)] == Ground::Path || grounds[Index(cell)] == Ground::Road);
  }
  bool IsWorn(Cell cell) const { return IsInside(cell) && grounds[Index(cell)] == Ground::Path; }

  // The ground of a building that people go to, and where its path begins.
  struct Yard {
    Cell start, size, door;
  };
  const std::vector<Yard>& Yards() const { return yards; }

  static constexpr std::array<Cell, 4> kSteps{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}};

 private:
  enum class Ground : uint8_t { Free, Road, Path, Taken };
  static bool IsInside(Cell cell) { return cell.x >= 1 && cell.y >= 1 && cell.x < 61 && cell.y < 61; }
  static size_t Index(Cell cell) { return static_cast<size_t>(cell.y * kSide + cell.x); }
  void TakeGround(const CityBuildings& city);
  void Measure();
  void Wear(Yard& yard);

  std::array<Ground, kSide * kSide> grounds{};
  std::array<uint16_t, kSide * kSide> away{};  // steps to the next road
  std::vector<Yard> yards;
};
