#include "city/view/CityPaths.h"

#include <algorithm>

namespace {

constexpr uint16_t kUnreached = 0xFFFF;
// The street from the gate to the castle, which the land itself has.
constexpr int kStreetLeft = 30, kStreetRight = 31, kStreetEnd = 27;

}  // namespace

void CityPaths::Find(const CityBuildings& city) {
  TakeGround(city);
  Measure();
  // Who lives nearest goes first: the others join his path.
  std::stable_sort(yards.begin(), yards.end(),
                   [&](const Yard& a, const Yard& b) { return away[Index(a.door)] < away[Index(b.door)]; });
  for (Yard& yard : yards) Wear(yard);
}

void CityPaths::TakeGround(const CityBuildings& city) {
  grounds.fill(Ground::Free);
  yards.clear();
  for (int y = 1; y < kStreetEnd; ++y)
    for (int x = kStreetLeft; x <= kStreetRight; ++x) grounds[Index({x, y})] = Ground::Road;
  for (const auto& [id, building] : city.MyAllBuildings()) {
    const auto* row = building->BuildData();
    if (!row || building->pos <= 0 || building->Moving) continue;
    const Cell start = building->StartPos();
    if (!IsInside(start)) continue;
    for (int x = 0; x < row->GridX; ++x) {
      for (int y = 0; y < row->GridY; ++y) {
        const Cell cell = start + Cell{x, y};
        if (IsInside(cell)) grounds[Index(cell)] = building->IsRoad() ? Ground::Road : Ground::Taken;
      }
    }
    if (row->Recovery == 0 && !building->IsRoad() && !building->IsType(BuildingType::GATE))
      yards.push_back({start, {row->GridX, row->GridY}, {}});
  }
}

// From all roads at once over free ground.
void CityPaths::Measure() {
  away.fill(kUnreached);
  std::vector<Cell> cells;
  for (int y = 1; y < 61; ++y) {
    for (int x = 1; x < 61; ++x) {
      if (grounds[Index({x, y})] != Ground::Road) continue;
      away[Index({x, y})] = 0;
      cells.push_back({x, y});
    }
  }
  for (size_t next = 0; next < cells.size(); ++next) {
    for (Cell step : kSteps) {
      const Cell cell = cells[next] + step;
      if (!IsInside(cell) || away[Index(cell)] != kUnreached || grounds[Index(cell)] == Ground::Taken)
        continue;
      away[Index(cell)] = static_cast<uint16_t>(away[Index(cells[next])] + 1);
      cells.push_back(cell);
    }
  }
  // Doors are in front, where the player looks at them; at the side when something stands there.
  for (Yard& yard : yards) {
    const Cell doors[] = {yard.start + Cell{yard.size.x / 2, -1}, yard.start + Cell{-1, yard.size.y / 2},
                          yard.start + Cell{yard.size.x, yard.size.y / 2},
                          yard.start + Cell{yard.size.x / 2, yard.size.y}};
    yard.door = doors[0];
    for (Cell door : doors) {
      if (!IsInside(door) || away[Index(door)] == kUnreached) continue;
      yard.door = door;
      break;
    }
  }
}

void CityPaths::Wear(Yard& yard) {
  constexpr int kLongest = 24;  // a house in the wilderness has none
  if (!IsInside(yard.door) || away[Index(yard.door)] > kLongest) return;
  Cell at = yard.door, ahead{0, -1};
  while (grounds[Index(at)] == Ground::Free) {
    grounds[Index(at)] = Ground::Path;
    // Straight on as long as that leads nearer.
    Cell best = ahead;
    if (!IsInside(at + ahead) || away[Index(at + ahead)] >= away[Index(at)]) {
      for (Cell step : kSteps) {
        if (IsInside(at + step) && away[Index(at + step)] < away[Index(at)]) best = step;
      }
    }
    ahead = best;
    at = at + ahead;
  }
}
