// A sprite whose pixels were painted, but aren't where pictures are drawn from yet: any thread can paint,
// only the game's own can finish it.
#pragma once

#include <vector>

#include "engine/drawing/Sketch.h"
#include "engine/theme/Sprites.h"

struct Painting {
  Sprite sprite;  // without a texture
  int columns = 0, rows = 0;
  std::vector<uint32_t> pixels;

  void Take(Sketch& sketch) {
    columns = sketch.Columns();
    rows = sketch.Rows();
    pixels = sketch.Pixels();
  }
  std::shared_ptr<const Sprite> Finish() {
    sprite.texture = Texture::FromPixels(columns, rows, pixels.data());
    return std::make_shared<Sprite>(std::move(sprite));
  }
};
