// A sprite whose pixels were painted, but aren't where pictures are drawn from yet: any thread can paint,
// only the game's own can finish it.
#pragma once

#include <memory>

#include "engine/drawing/PictureFile.h"
#include "engine/drawing/Sketch.h"
#include "engine/theme/Sprites.h"

struct Painting {
  Sprite sprite;  // without a texture
  std::unique_ptr<const PictureFile> picture;

  void Take(Sketch& sketch) {
    picture = std::make_unique<PictureFile>(sketch.Columns(), sketch.Rows(), sketch.Pixels().data());
  }
  std::shared_ptr<const Sprite> Finish() {
    sprite.texture = picture->ToTexture();
    return std::make_shared<Sprite>(std::move(sprite));
  }
};
