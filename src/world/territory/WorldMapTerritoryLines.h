// Draws the borders of all alliances' land on the ground of the world map: the player's own alliance in
// green, the others in red.
#pragma once

#include <vector>

#include "engine/drawing/MeshRenderer.h"
#include "engine/values/OrderedMap.h"
#include "world/territory/WorldMapATGrid.h"

class WorldMapTerritoryLines : public Component {
  COMPONENT(WorldMapTerritoryLines, Component, red, green)
 public:
  Color red = Color::Rgb(0xFF5A48), green = Color::Rgb(0x5CFF9C);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  struct AllianceLRs {
    std::vector<WorldMapATGrid::Border> borders;
    std::vector<MeshRenderer*> lines;
  };
  void OnTerritoryChanged(const Message& message);
  void OnMyAllianceChanged(const Message& message);
  void OnTerritoryRemove(const Message& message);
  void DrawTerritory(const WorldMapATGrid::TerritoryInfo& info, const Color& color);
  MeshRenderer* GetOneLineRenderer();
  void RemoveOneLineRenderer(int aid);

  OrderedMap<int, AllianceLRs> lines;  // by alliance
  std::vector<MeshRenderer*> cachedLines;
};
