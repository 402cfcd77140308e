/*
 * Keeps a map from cells to building ids and answers from it what stands where, which ground is
 * free and how road pieces connect. Putting a building down or up changes the map over the
 * rectangle that its row gives, and raises the ground edition. A cell missing from the map is
 * free, so no ground has to be filled in beforehand. The search for free ground and the lookup by
 * point both go outward from a middle cell in square rings.
 */
#include "city/CityGrid.h"

namespace {

// x takes the upper 32 bits and y the lower. Without the unsigned cast a negative y would fill the
// upper half with ones and wipe out x: {1, -1} gives 0x1FFFFFFFF and not -1.
int64_t Key(Cell cell) {
  return (int64_t{cell.x} << 32) | static_cast<uint32_t>(cell.y);
}

template<class Visit>
void EachCell(const BaseBuilding& building, Visit visit) {
  auto* row = building.BuildData();
  // A building without a row covers nothing, so putting it down or up leaves the map as it is.
  if (!row) return;
  const Cell start = building.StartPos();
  for (int x = 0; x < row->GridX; ++x) {
    for (int y = 0; y < row->GridY; ++y) visit(start + Cell{x, y});
  }
}

// Visits the cells at this distance from the middle until one of them satisfies: first the column to the
// right, then the one to the left, the row above and the row below.
template<class Visit>
bool Ring(Cell middle, int distance, Visit isIt) {
  for (int side : {distance, -distance}) {
    for (int y = -distance; y <= distance; ++y) {
      if (isIt(middle + Cell{side, y})) return true;
    }
  }
  // The columns have the corners already, so the rows leave them out: 6 cells and then 2 at
  // distance 1, 10 and then 6 at distance 2.
  for (int side : {distance, -distance}) {
    for (int x = -distance + 1; x < distance; ++x) {
      if (isIt(middle + Cell{x, side})) return true;
    }
  }
  return false;
}

bool IsBlack(Cell cell) {
  return CityGrid::isInBlack && CityGrid::isInBlack(cell.x, cell.y);
}

}  // namespace

int64_t CityGrid::BuildingAt(Cell cell) const {
  auto found = MapPoints.find(Key(cell));
  return found == MapPoints.end() ? 0 : found->second;
}

void CityGrid::PutDownBuilding(const BaseBuilding& building) {
  ++groundEdition;
  EachCell(building, [&](Cell cell) { MapPoints[Key(cell)] = building.id; });
}

void CityGrid::PutUpBuilding(const BaseBuilding& building) {
  ++groundEdition;
  EachCell(building, [&](Cell cell) {
    auto found = MapPoints.find(Key(cell));
    // Only cells that still hold this id are freed; one that another building has taken since
    // stays with that building.
    if (found != MapPoints.end() && found->second == building.id) MapPoints.erase(found);
  });
}

bool CityGrid::CanPutDown(int x, int y, int gridx, int gridy, int64_t buildingID) const {
  // A building may reach up to the border: 3 cells wide at x = 58 it covers 58 to 60, and 58 + 3 =
  // 61 passes; at 59 it is refused.
  if (x < MapStartPoint || y < MapStartPoint || x + gridx > MapEndPoint || y + gridy > MapEndPoint) {
    return false;
  }
  for (int i = 0; i < gridx; ++i) {
    for (int j = 0; j < gridy; ++j) {
      const Cell cell{x + i, y + j};
      const int64_t other = BuildingAt(cell);
      if ((other > 0 && other != buildingID) || IsBlack(cell)) return false;
    }
  }
  return true;
}

bool CityGrid::CanPutDown(const BaseBuilding* building) const {
  auto* row = building ? building->BuildData() : nullptr;
  if (!row) return false;
  const Cell start = building->StartPos();
  return CanPutDown(start.x, start.y, row->GridX, row->GridY, building->id);
}

// Tests the place it is being moved to; passing its own id lets it overlap the ground it covers
// now.
bool CityGrid::CanPutDownMoving(const BaseBuilding& building) const {
  auto* row = building.BuildData();
  const Cell start = building.MovingPos();
  return row && CanPutDown(start.x, start.y, row->GridX, row->GridY, building.id);
}

Routine CityGrid::FindPutDown(int x, int y, int gridx, int gridy,
                              std::function<void(int pointId, bool found)> callback,
                              std::function<bool(Cell start)> suits) {
  constexpr int kFarthest = 59, kMuchFarther = 12;
  constexpr int kRingsAFrame = 5;
  const Cell middle{x, y};
  Cell place = middle;
  std::optional<Cell> nearest;
  auto isRight = [&](Cell cell) {
    if (!CanPutDown(cell.x, cell.y, gridx, gridy, 0)) return false;
    if (!nearest) nearest = cell;
    place = cell;
    return !suits || suits(cell);
  };
  bool found = isRight(middle);
  // With free ground at the middle itself, only 12 rings are searched for ground that suits
  // better. Otherwise it may take 59, the distance from cell 1 to cell 60.
  int last = nearest ? kMuchFarther : kFarthest;
  for (int distance = 1; !found && distance <= last; ++distance) {
    const bool isFirst = !nearest;
    found = Ring(middle, distance, isRight);
    // The first free cell shortens the search: met at distance 3 it lets the rings go on to 15,
    // met at 50 only to 59.
    if (isFirst && nearest) last = std::min(distance + kMuchFarther, kFarthest);
    if (!found && distance % kRingsAFrame == 0) co_await EndOfFrame();
  }
  // place has followed every free cell tried, so without one that suits it is set back to the
  // nearest.
  if (!found) place = nearest.value_or(middle);
  callback(MapUtil::GetPointId(place), nearest.has_value());
}

BaseBuilding* CityGrid::GetBuildingByPoint(Vector3 point, int wuchai) const {
  const Cell middle = MapUtil::CellAt(point);
  BaseBuilding* found = nullptr;
  auto isBuilt = [&](Cell cell) { return (found = Building(BuildingAt(cell))) != nullptr; };
  if (!isBuilt(middle)) {
    for (int distance = 1; distance < wuchai && !Ring(middle, distance, isBuilt);) ++distance;
  }
  // The cell that was pointed at decides, not the one where the building was found.
  return found && IsBlack(middle) && !found->IsType(BuildingType::GATE) ? nullptr : found;
}

// ---- roads

std::vector<BaseBuilding*> CityGrid::GetWalls(const BaseBuilding& road) const {
  if (!road.IsRoad()) return {};
  const int type = road.BuildData()->BuildingType;
  auto run = [&](Cell step) {
    std::vector<BaseBuilding*> pieces;
    for (Cell direction : {step, Cell() - step}) {
      // Starts one step away, which leaves out the road itself, and ends at the first gap or other
      // type. On a tie the line along x is returned.
      for (Cell cell = road.StartPos() + direction;; cell = cell + direction) {
        BaseBuilding* piece = Building(BuildingAt(cell));
        if (!piece || !piece->IsType(type)) break;
        pieces.push_back(piece);
      }
    }
    return pieces;
  };
  std::vector<BaseBuilding*> along = run({1, 0}), across = run({0, 1});
  return along.size() >= across.size() ? along : across;
}

std::vector<CityGrid::NeighourType> CityGrid::GetNeighourWalls(const BaseBuilding& road) const {
  struct Side {
    Cell step;
    NeighourType type;
  };
  // Up and down run along x, right and left along y.
  constexpr Side kSides[] = {{{1, 0}, NeighourType::Up},
                             {{-1, 0}, NeighourType::Down},
                             {{0, 1}, NeighourType::Right},
                             {{0, -1}, NeighourType::Left}};
  std::vector<NeighourType> sides;
  if (!road.IsRoad()) return sides;
  for (const Side& side : kSides) {
    BaseBuilding* piece = Building(BuildingAt(road.StartPos() + side.step));
    if (piece && piece->IsType(road.BuildData()->BuildingType)) sides.push_back(side.type);
  }
  return sides;
}
