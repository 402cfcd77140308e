// The pictures of one kind of soldier, each without the clear margins around the figure: to draw those would
// cost more than the figure itself.
//
// The sheets that most armies need are loaded while frames have time left, before the first army is seen.
#pragma once

#include <array>
#include <memory>

#include "engine/drawing/Canvas.h"
#include "engine/models/FigureSheet.h"

class SoldierSheet {
 public:
  struct Picture {
    Rect uv;     // on the sheet, from the upper left corner
    Rect place;  // around the feet, in the figure's units
  };
  // The same one for each user of a texture.
  static std::shared_ptr<const SoldierSheet> Of(const std::shared_ptr<Texture>& texture);

  const std::shared_ptr<Texture> texture;
  // The one to draw figures with that are so many pixels a unit large.
  const std::shared_ptr<Texture>& For(float unit) const {
    return unit > FigureSheet::kPixelsPerUnit / 2 ? texture : half;
  }
  const Picture& At(int direction, int step) const {
    return pictures[static_cast<size_t>(direction * FigureSheet::kSteps + step)];
  }

 private:
  explicit SoldierSheet(std::shared_ptr<Texture> texture);
  std::shared_ptr<Texture> half;  // the same, half as large: small figures don't shimmer
  std::array<Picture, FigureSheet::kDirections * FigureSheet::kSteps> pictures;
};
