// Pictures that the game would draw for itself, drawn when it was built and packed onto sheets. The code that
// draws them stays their only source: the packing runs it and keeps what it hears of.
//
//   PackedPicture picture = PackedPictures::Of("tree_1 1 0", [] { return DrawTree(); });
#pragma once

#include <functional>
#include <memory>
#include <string_view>

#include "engine/drawing/Canvas.h"

struct PackedPicture {
  std::shared_ptr<Texture> texture;
  Vector2 low, high;  // where it belongs; what they mean is its maker's
};

class PackedPictures {
 public:
  using Make = std::function<PackedPicture()>;
  // From its sheet, or drawn now when there is none.
  static PackedPicture Of(std::string_view name, const Make& draw);
  static bool Has(std::string_view name);
  // More are being loaded: who can wait does so, instead of drawing.
  inline static bool isComing = false;

  // What lies on a sheet: a line for each picture with its name, a tab, its left and upper edge, width and
  // height in pixels, and `low` and `high`, all parted by blanks.
  static void Add(const std::shared_ptr<Texture>& sheet, std::string_view list);

  // For the packing: hears of each picture that is drawn from now on, but not of those that it is made of.
  using Taker = std::function<void(std::string_view name, const PackedPicture& picture)>;
  static void TellOfDrawn(Taker taker);
};
