// What the player moves over the map to choose a place: his city, a boss, a building of his alliance.
//
// It shows what will stand there, and below it whether each tile is free. A drag that begins on a ghost moves
// it; a tap elsewhere hides it, which it tells by the tag of its colliders. The panel that was opened with
// the ghost reads the place from it and sends the order.
#pragma once

#include "world/GridClickInfo.h"
#include "world/ghosts/WorldCityGrid.h"

namespace pb {
class WorldPointMsg;
}
class WorldPointBase;

class WorldGhost : public Component {
  COMPONENT(WorldGhost, Component, curX, curY, occupy)
 public:
  int curX = -1, curY = -1;  // the chosen tile, the first of those that it will cover
  bool occupy = false;       // something is in the way there

  // `kind`: the boss's type or the building's row; a city is there to be moved when it isn't 0.
  virtual void Show(int worldX, int worldY, int kind);
  virtual void UpdatePosition(float x, float y);
  virtual void Hide() { SetActive(false); }
  bool IsShow() const { return object->IsActive(); }
  // Why it can't stand there: something is in the way, or it is the throne's land; else it is another
  // alliance's.
  bool IsTaken() const;
  bool IsOnBlackLand() const;
  // What the panel that asks for its place is held to.
  virtual SceneObject* Anchor() const { return object; }

 protected:
  // So many tiles wide, and looking like this point.
  void Become(int side, const pb::WorldPointMsg& look);
  // Nobody builds on water or rock, or where something stands.
  virtual bool IsBlocked(const GridClickInfo& tile) const;
  static GridClickInfo TileAt(int x, int y);
  template<class Visit>
  void ForEachCell(Visit visit) const {
    for (int i = 0; i < side * side; ++i) visit(i, curX + i % side, curY + i / side);
  }

  Ref<WorldCityGrid> cityGrid;
  SceneObject* touch = nullptr;  // where a drag takes hold of it

 private:
  void AddCollider(SceneObject* place);

  int side = 1;
  Ref<WorldPointBase> picture;
  SceneObject* body = nullptr;  // where a tap means it
};

// The player's own city. For a move to his alliance it has to stay within its reach.
class WorldCityMoving : public WorldGhost {
  COMPONENT(WorldCityMoving, WorldGhost, IsOccupiedByMove)
 public:
  void Show(int worldX, int worldY, int isMove) override;
  void Hide() override;
  // Shows and tells whether the city can't move there with its alliance.
  bool IsOccupiedByMove();

 protected:
  bool IsBlocked(const GridClickInfo& tile) const override;
};

class WorldBossMoving : public WorldGhost {
  COMPONENT(WorldBossMoving, WorldGhost)
 public:
  void Show(int worldX, int worldY, int bossType) override;
  void Hide() override;

 private:
  Ref<SceneObject> boss;
};

// A building of the alliance, by its row of ConfAllianceBuilding. Forts and flags also show the land that
// they will claim.
class WorldBuildingMoving : public WorldGhost {
  COMPONENT(WorldBuildingMoving, WorldGhost)
 public:
  void Show(int worldX, int worldY, int buildId) override;
  void UpdatePosition(float x, float y) override;

 protected:
  bool IsBlocked(const GridClickInfo& tile) const override;

 private:
  bool IsFort() const;
  bool IsFlag() const;

  int buildId = 0;
  Ref<class WorldMapAllianceMovingLines> movingLines;
};
