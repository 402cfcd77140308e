// The rings that run outwards from each building of the player's own alliance, step by step as far as its
// share of the land reaches.
//
// The land is shared out in half tiles: each belongs to the building whose ring gets there first. Where two
// arrive together, both rings end halfway.
#pragma once

#include <array>
#include <vector>

#include "core/Singleton.h"
#include "world/territory/WorldMapATGrid.h"

// The rings of one building.
struct AllianceBuildEdges {
  enum Side { Left, Top, Right, Bottom };
  // The part of one side of a ring that is there. `across` is where the side stands: on x for the left and
  // right ones, on y for the others.
  struct LineEdge {
    int index = 0;  // the step: the ring is so many tiles wide
    bool hadLine = false;
    float across = 0, start = 0, end = 0;
    bool operator==(const LineEdge&) const = default;
  };
  Vector2 center;
  std::array<std::vector<LineEdge>, 4> allEdges;  // by side, an entry for each step from 0 on
  bool operator==(const AllianceBuildEdges&) const = default;
};

class WorldMapMyLineEfx : public BaseGameSingleton<WorldMapMyLineEfx> {
  COMPONENT(WorldMapMyLineEfx, BaseGameSingleton<WorldMapMyLineEfx>)
 public:
  using Rings = std::vector<AllianceBuildEdges>;

  // Works the rings out anew. "MSG_WT_MOVINGLINE_CHANGED" tells when they are others than before.
  void Init(const WorldMapATGrid& land, int myAlliance);
  const Rings& AllBuildEdges() const { return allBuildEdges; }

 protected:
  void OnStart() override;
  void ClearData() override {}  // the land does it, when it changes

 private:
  void OnMyAllianceChanged(const Message&) { Clear(); }
  void OnRemoveAllianceTerritory(const Message& message);
  void OnEnterWorld(const Message& message);
  void Clear();
  void Tell();

  Rings allBuildEdges;
};
