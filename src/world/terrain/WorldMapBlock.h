// A block of the world map's ground: 240 x 240 tiles around the object's place.
#pragma once

#include "engine/drawing/Renderable.h"
#include "world/terrain/LandLayout.h"

class WorldMapBlock : public Component {
  COMPONENT(WorldMapBlock, Component)
 public:
  void Show(const LandLayout& layout);
  // Block (x, y) of the plane of all kingdoms; (0, 0) is the first of the player's own.
  void UpdatePosition(Vector2Int block);

 protected:
  void OnCreate() override;
};

// One layer of its paint. The layers of all blocks lie above the lower ones of all others.
class LandPaint : public Renderable {
  COMPONENT(LandPaint, Renderable)
 public:
  const LandLayout* layout = nullptr;
  int layer = 0;

  void Draw(Painter& painter) override;
};
