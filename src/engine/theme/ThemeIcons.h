// The signs of the interface and pictures of things: arrows, locks, hats, chests, resources.
//
// Each is a row that says by which words it is found and draws itself around (0, 0), some 20 units to each
// side. "equip_hat_leather_2" or "equipHat2" show a hat: the last word that has a sign decides. Features add
// their own:
//
//   const ThemeIcons::Sign kSigns[] = {
//       {"anvil", " anvil forge ", [](SignBrush& b) { b.Piece(sign::Box(-12, -4, 24, 12), sign::kSteel); }}};
//   const bool kIsAdded = ThemeIcons::Add(kSigns);
//
// What follows the thing can say what happens to it, which shows small in the corner: "buff_food_up",
// "item_wall_repair" (kMarks in ThemeIcons.cpp lists these words).
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Sketch.h"

// A colour that runs from the top to the bottom.
struct SignColor {
  uint32_t top, bottom;
};

class SignBrush {
 public:
  SignBrush(Sketch& sketch, Vector2 center, float scale, std::string_view name);

  // The last number in the sprite's name, such as a size or a rank; -1 for none.
  int number = -1;
  bool Has(std::string_view word) const;  // whether the name has it, in small letters
  // The colour or material that the name tells: a "silver_chest" is grey.
  SignColor Material(const SignColor& otherwise) const;

  // A solid piece with rim, light and shadow, on what was drawn before.
  void Piece(const Shape& shape, const SignColor& color) const;
  // Flat, for what is painted or cut into a piece.
  void Paint(const Shape& shape, uint32_t rgb, float alpha = 1) const;
  // Another sign on it, by its name or by words such as "black hat".
  void Sign(std::string_view sign, Vector2 at, float size) const;
  // One to five at the lower edge, for things that differ in rank alone.
  void Stars(int count) const;

 private:
  Sketch& sketch;
  Vector2 center;
  float scale;
  std::vector<std::string> words;
};

struct ThemeIcons {
  struct Sign {
    std::string_view name;   // a sprite of its own
    std::string_view words;  // what it shows, each between spaces; a word belongs to one sign
    void (*draw)(SignBrush& brush);
  };
  // The rows must last.
  static bool Add(const Sign* rows, size_t count);
  template<size_t count>
  static bool Add(const Sign (&rows)[count]) {
    return Add(rows, count);
  }

  // A sign by its own name. The scale of 1 makes it about 40 units wide.
  static bool Draw(std::string_view sign, Sketch& sketch, Vector2 center, float scale);
  // The sign that fits a sprite's name: "icon_res_food" gives food.
  static bool DrawFor(std::string_view sprite, Sketch& sketch, Vector2 center, float scale);
  static std::string_view NameFor(std::string_view sprite);  // empty: none fits
  static std::vector<std::string_view> Names();
};
