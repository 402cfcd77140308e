// Keeps the land of the alliances as the server tells of their buildings.
//
// A change is worked off over the next frames, at most one each 1.3 seconds. Then
// "MSG_WORLD_TERRITORY_CHANGED" carries the land, as a `const WorldMapATGrid*`. It comes again whenever a
// scene has been loaded, so that a new map can draw its borders.
#pragma once

#include "core/Singleton.h"
#include "world/territory/WorldMapATGrid.h"

class WorldMapAllianceTerritory : public BaseGameSingleton<WorldMapAllianceTerritory> {
  COMPONENT(WorldMapAllianceTerritory, BaseGameSingleton<WorldMapAllianceTerritory>)
 public:
  // Whether the player's alliance may put a building there, as far as the land goes.
  bool IsPosConstructValid(int x, int y, int buildId) const;
  const WorldMapATGrid& Land() const { return atGrid; }

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnRecvAllianceList(const Message& message);
  void OnRecvRemoveAlliance(const Message& message);
  void OnMyAllianceChanged(const Message& message);
  void OnEnterWorld(const Message&);
  void OnRelogin(const Message&);
  void StartProcessing();
  Routine ProcessAllTerritoryBorder();

  WorldMapATGrid atGrid;
  bool needProcess = false;
  bool wasListed = false;  // the server has told of buildings before
  RoutineHandle job;
};
