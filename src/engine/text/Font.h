// The pictures of characters.
//
// They are made when a text is first drawn, once for each size in pixels, and lie together on few textures.
// Once there are many, the oldest makes room. How wide characters are says FontFaces.h, which needs no
// display.
#pragma once

#include <memory>

#include "engine/drawing/Canvas.h"

class Font {
 public:
  // In ems. A line is this high, and its baseline lies this far above its lower edge: capitals and ideographs
  // stand in the middle, and accents and descenders stay inside.
  static constexpr float kLineHeight = 1.2f;
  static constexpr float kBaseline = 0.24f;

  // A character's picture, in pixels from the point where it starts on the baseline; y up.
  struct Picture {
    std::shared_ptr<Texture> page;
    float left = 0, bottom = 0, width = 0, height = 0;
    Rect uv;                 // y down, as in Vertex
    bool isColored = false;  // an emoji with colours of its own
  };
  struct Look {
    bool bold = false;
    int size = 24;      // pixels, up to kLargest
    float outline = 0;  // pixels around the character; 0 gives the character itself
  };
  static constexpr int kLargest = 160;

  // The picture that starts at x, which needn't be a whole pixel: small letters have pictures for fractions,
  // so that their spacing is even. `pixel` is where to put the picture. Blanks have no width. The picture is
  // there until the next one is asked for, its page for as long as somebody holds it.
  static const Picture& Place(char32_t sign, const Look& look, float x, float& pixel);
  // Letters of this look will be wanted: they are drawn while frames have time left. Those of looks that have
  // come up are anyway.
  static void DrawAhead(const Look& look);
  // A white spot, for underlines.
  static const Picture& Spot();

  static int PicturesMade();
  // How often a character had no picture yet because the frame's time for new ones was over.
  static int PicturesMissing();
};
