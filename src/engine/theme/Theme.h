// The look of the whole interface: dark wood, brass and parchment.
//
// Colours say what something means, so panels name the meaning and not the colour. The frames and icons are
// sprites, drawn when first used and reached by name (SpriteLibrary):
//
//   panel, panel_inner, panel_light, title_bar, tooltip, row, row_selected, selection, solid
//   item_0 to item_6 by quality; as the game names them props_gray to props_red and, for heroes, heroic_cl
//   and jianbian_gray to jianbian_orange button_confirm, button_cancel, button_neutral, each also with
//   _pressed; button_disabled tab_on, tab_off, toggle_on, toggle_off, check_on, check_off, radio_on,
//   radio_off, input, input_selected slider_track, slider_knob, bar_back, bar_front (also _red, _yellow,
//   _blue), scroll_track, scroll_thumb badge, tag, divider, glow, cloud, and the icons of ThemeIcons.cpp: close,
//   lock, check, plus, arrow_left, ...
#pragma once

#include <string_view>
#include <vector>

#include "engine/values/Math.h"

struct Sprite;

struct Theme {
  // Texts.
  static constexpr Color kText = Color::Rgb(0xeadfc8);
  static constexpr Color kDimmed = Color::Rgb(0xab9a7f);
  static constexpr Color kTitle = Color::Rgb(0xf6dea0);
  static constexpr Color kOnLight = Color::Rgb(0x3d2b1c);  // on parchment
  static constexpr Color kGood = Color::Rgb(0x8fdc5a);
  static constexpr Color kWarning = Color::Rgb(0xf0705a);
  static constexpr Color kLink = Color::Rgb(0x7ec8f0);

  // Surfaces.
  static constexpr Color kWood = Color::Rgb(0x3a2a1e);
  static constexpr Color kDeepWood = Color::Rgb(0x241913);
  static constexpr Color kBrass = Color::Rgb(0xc79f55);
  static constexpr Color kParchment = Color::Rgb(0xe3d3ab);
  static constexpr Color kConfirm = Color::Rgb(0x5c8a34);
  static constexpr Color kCancel = Color::Rgb(0xa2402f);
  static constexpr Color kNeutral = Color::Rgb(0x8a6236);
  static constexpr Color kDisabled = Color::Rgb(0x6b645c);
  static constexpr Color kShade = {0.04f, 0.02f, 0.01f, 0.62f};  // over all that lies behind a window

  // A colour that layouts name: "text", "dimmed", "title", "good", ... None for an unknown name.
  static const Color* Find(std::string_view name);

  // From 1, common, to 6; anything else is as common.
  static Color Quality(int quality);

  // In units.
  static constexpr int kSmallText = 18, kPlainText = 22, kButtonText = 24, kTitleText = 30;
  static constexpr float kGap = 8, kPadding = 16, kTapTarget = 44;

  // Draws a sprite of the theme at so many pixels a unit; false when there is none of that name.
  static bool Draw(std::string_view name, float scale, Sprite& sprite);
  static const std::vector<std::string_view>& Names();
};
