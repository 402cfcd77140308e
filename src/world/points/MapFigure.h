// A figure on the world map: its model, seen from the side to which its object is turned. It leans and fades
// as the object does, so that an Animator above it moves it like a solid.
#pragma once

#include "engine/drawing/SceneRenderers.h"
#include "world/terrain/MapPicture.h"

class MapFigure : public SpriteRenderer {
  COMPONENT(MapFigure, SpriteRenderer)
 public:
  void SetModel(std::string name, float scale);

  void Draw(Painter& painter) override;

 private:
  void FindPicture();

  std::string model;
  float scale = 1;
  std::shared_ptr<const MapPicture> picture;
  uint32_t seenPlacement = 0;
  int turned = 0, leaning = 0;  // of the picture, in degrees
  bool isStale = true;
};
