// A flat mark on the ground, one unit wide and to be scaled: a tile, a frame around it, or the lines of the
// city's whole grid.
#pragma once

#include "engine/MeshRenderer.h"

class GroundMark : public MeshRenderer {
  COMPONENT(GroundMark, MeshRenderer, shape)
 public:
  enum class Shape { Tile, Frame, Grid };

 protected:
  void OnCreate() override;

 private:
  Shape shape = Shape::Tile;
};
std::span<const std::string_view> EnumNames(GroundMark::Shape);
