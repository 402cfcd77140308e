// Waves over the land of the player's own alliance: every few seconds a line runs outwards from each of its
// buildings, along the rings of WorldMapMyLineEfx.
#pragma once

#include <vector>

#include "engine/drawing/Renderable.h"
#include "world/territory/WorldMapMyLineEfx.h"

class WorldMapTerritoryMovingLines : public Renderable {
  COMPONENT(WorldMapTerritoryMovingLines, Renderable, color)
 public:
  Color color = Color::Rgb(0xA8FFB4);

  // Where one side of a ring is, so many steps after its start; false when it isn't there any more.
  static bool SideAt(const std::vector<AllianceBuildEdges::LineEdge>& edges, float steps,
                     AllianceBuildEdges::LineEdge& line);

  void Draw(Painter& painter) override;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  void OnTerritoryChanged(const Message& message);
  void OnTerritoryRemove(const Message&);

  const WorldMapMyLineEfx::Rings* allBuildEdge = nullptr;  // none: no waves
  std::vector<double> waves;                               // when they started, the oldest first
  double startEffectTime = -1e9;
};
