// The look of the whole interface: dark wood, brass and parchment.
//
// Panels name what something means, not how it looks; README.md beside this file says which frame, button and
// size to take. The frames and icons are sprites, drawn when first used and reached by name (SpriteLibrary):
//
//   on parchment     panel_light the sheet, row a card on it or on wood, row_selected, well a hollow in it
//   of wood          planks, panel, panel_inner a hollow in it, title_bar, tooltip, side_on, side_off
//   qualities        item_0 to item_6; as the game names them props_gray to props_red and, for heroes,
//                    heroic_cl and jianbian_gray to jianbian_orange
//   buttons          button_confirm, button_gold, button_neutral, button_danger, each also with _pressed;
//                    button_disabled, button_close
//   fields           tab_on, tab_off, toggle_on, toggle_off, check_on, check_off, radio_on, radio_off, input,
//                    input_selected, slider_track, slider_knob, scroll_track, scroll_thumb
//   amounts          bar_back, bar_front (also _red, _yellow, _blue)
//   the rest         selection, badge, tag, divider, glow, rays, cloud, sky, solid, the icons of
//                    ThemeIcons.cpp
//                    and what features add
#pragma once

#include <string_view>
#include <vector>

#include "engine/values/Math.h"

class Sketch;
struct Painting;

struct Theme {
  // Texts.
  static constexpr Color kText = Color::Rgb(0xeadfc8);
  static constexpr Color kDimmed = Color::Rgb(0xab9a7f);
  static constexpr Color kTitle = Color::Rgb(0xf6dea0);
  static constexpr Color kOnLight = Color::Rgb(0x3d2b1c);  // the text of parchment
  static constexpr Color kGood = Color::Rgb(0x8fdc5a);
  static constexpr Color kWarning = Color::Rgb(0xf0705a);
  static constexpr Color kLink = Color::Rgb(0x7ec8f0);

  // Surfaces.
  static constexpr Color kWood = Color::Rgb(0x3a2a1e);
  static constexpr Color kDeepWood = Color::Rgb(0x241913);
  static constexpr Color kBrass = Color::Rgb(0xc79f55);
  static constexpr Color kParchment = Color::Rgb(0xe3d3ab);
  static constexpr Color kConfirm = Color::Rgb(0x5c8a34);  // the free way on
  static constexpr Color kGold = Color::Rgb(0xd08a1c);     // spends gold
  static constexpr Color kNeutral = Color::Rgb(0x8a6236);  // back, cancel, details
  static constexpr Color kDanger = Color::Rgb(0xa2402f);   // destroys
  static constexpr Color kDisabled = Color::Rgb(0x6b645c);
  static constexpr Color kShade = {0.04f, 0.02f, 0.01f, 0.62f};  // over all that lies behind a window

  // A colour that layouts name: "text", "dimmed", "title", "good", ... None for an unknown name.
  static const Color* Find(std::string_view name);

  // What a text lies on. Texts name the colours above, which were chosen for wood; on parchment the same
  // names, and any colour that code or markup gives, become dark enough to be read.
  enum class Ground { Unknown, Wood, Parchment };
  static Ground GroundOf(std::string_view sprite);
  static Color Readable(const Color& text, Ground ground);

  // From 1, common, to 6; anything else is as common.
  static Color Quality(int quality);

  // In units.
  static constexpr int kSmallText = 20, kPlainText = 24, kButtonText = 26, kTitleText = 32;
  static constexpr int kSmallestText = 18;  // texts that must shrink stop here

  // A frame: a sprite with corners that keep their size. `draw` gets the area without the overhang.
  struct Recipe {
    std::string_view name;
    Vector2 size;
    float border, overhang;
    void (*draw)(Sketch& sketch, const Rect& area);
  };
  // Features add their own. The rows must last.
  static bool Add(const Recipe* rows, size_t count);
  template<size_t count>
  static bool Add(const Recipe (&rows)[count]) {
    return Add(rows, count);
  }

  // Paints a sprite of the theme at so many pixels a unit; false when there is none of that name. On any
  // thread.
  static bool Paint(std::string_view name, float scale, Painting& painting);
  static const std::vector<std::string_view>& Names();
};
