// A flat mark on the ground, one unit wide and to be scaled: a tile, a frame around it, or the lines of the
// city's whole grid.
#pragma once

#include "engine/drawing/MeshRenderer.h"

class GroundMark : public MeshRenderer {
  COMPONENT(GroundMark, MeshRenderer, shape)
 public:
  enum class Shape { Tile, Frame, Grid };
  // For a frame that is stretched over so many cells: its lines keep their width.
  void Fit(Vector2 cells);

 protected:
  void OnCreate() override;

 private:
  Shape shape = Shape::Tile;
};
std::span<const std::string_view> EnumNames(GroundMark::Shape);
