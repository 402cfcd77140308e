// Where the player's buildings stand. Each covers a rectangle of cells, by the size in its row.
#pragma once

#include <functional>
#include <unordered_map>
#include <vector>

#include "city/CityBuildings.h"
#include "engine/motion/Routine.h"

class CityGrid : public CityBuildings {
 public:
  static constexpr int MapStartPoint = 1;
  static constexpr int MapEndPoint = 61;  // the first cell beyond

  // Whether a cell lies in the part of the city that isn't open yet. Told by the view of the city while there
  // is one; without it no cell is locked.
  inline static std::function<bool(int x, int y)> isInBlack;

  // Whether so much ground is free, apart from what the building of this id covers.
  bool CanPutDown(int x, int y, int gridx, int gridy, int64_t buildingID) const;
  bool CanPutDown(const BaseBuilding* building) const;
  bool CanPutDownMoving(const BaseBuilding& building) const;
  // Looks for free ground around a cell, nearest first, over several frames. Calls back once, with the cell
  // itself when there is none. Who no longer needs the answer stops the routine. Ground that suits is taken
  // before nearer ground that doesn't, unless it is much farther.
  Routine FindPutDown(int x, int y, int gridx, int gridy,
                      std::function<void(int pointId, bool found)> callback,
                      std::function<bool(Cell start)> suits = nullptr);

  void PutDownBuilding(const BaseBuilding& building);
  void PutUpBuilding(const BaseBuilding& building);
  int64_t BuildingAt(Cell cell) const;  // its id; 0: the cell is free
  // Another one whenever cells have been taken or left.
  uint32_t GroundEdition() const { return groundEdition; }

  // The building at a point of the ground, or next to it: 1 takes the cell alone, 2 also those around it. In
  // the locked part only the gate is found.
  BaseBuilding* GetBuildingByPoint(Vector3 point, int wuchai = 2) const;

  // Road pieces of the same type: those in a straight line with this one, without itself; the sides on which
  // one lies next to it.
  enum class NeighourType { Left, Right, Up, Down };
  std::vector<BaseBuilding*> GetWalls(const BaseBuilding& road) const;
  std::vector<NeighourType> GetNeighourWalls(const BaseBuilding& road) const;

 protected:
  void ClearCells() {
    MapPoints.clear();
    ++groundEdition;
  }

 private:
  uint32_t groundEdition = 1;
  std::unordered_map<int64_t, int64_t> MapPoints;  // the ids of buildings by the cells they cover
};
