// The pictures of one kind of soldier, each without the clear margins around the figure: to draw those would
// cost more than the figure itself.
//
// The sheets that most armies need are loaded while frames have time left, before the first army is seen.
#pragma once

#include <array>
#include <functional>
#include <memory>
#include <string>

#include "engine/drawing/Canvas.h"
#include "engine/models/FigureSheet.h"

class SoldierSheet {
 public:
  struct Picture {
    Rect uv;     // on the sheet, from the upper left corner
    Rect place;  // around the feet, in the figure's units
  };
  // The sheet of a kind of soldier by its name, the same one for each user; none for an unknown name. It is
  // read and measured beside the game, which may take some frames. Each load wants an UnloadAsset of the
  // name.
  using Handler = std::function<void(const std::shared_ptr<const SoldierSheet>& sheet)>;
  static void Load(const std::string& name, Handler handler);

  const std::shared_ptr<Texture> texture;
  // The one to draw figures with that are so many pixels a unit large.
  const std::shared_ptr<Texture>& For(float unit) const {
    return unit > FigureSheet::kPixelsPerUnit / 2 ? texture : half;
  }
  const Picture& At(int direction, int step) const {
    return pictures[static_cast<size_t>(direction * FigureSheet::kSteps + step)];
  }

 private:
  struct Measured;
  static Measured Measure(const Texture& texture);
  static void Of(const std::shared_ptr<Texture>& texture, Handler handler);
  static void Keep(const Texture* texture, const Measured& measured);
  SoldierSheet(std::shared_ptr<Texture> texture, const Measured& measured);
  std::shared_ptr<Texture> half;  // the same, half as large: small figures don't shimmer
  using Pictures = std::array<Picture, FigureSheet::kDirections * FigureSheet::kSteps>;
  Pictures pictures;
};
