// What the mailbox shows on its buttons.
#include "engine/theme/signs/SignShapes.h"

namespace {

using namespace sign;

const ThemeIcons::Sign kSigns[] = {
    {"trash", " trash ",
     [](SignBrush& b) {
       // The body narrows from 26 at y 8 to 20 at y -18. The lid starts at y 9, which leaves a gap
       // of 1 between them.
       b.Piece(Area({{-13, 8}, {13, 8}, {10, -18}, {-10, -18}}), kPale);
       b.Piece(Box(-16, 9, 32, 5, 2) | Box(-5, 13, 10, 5, 2), kPale);
       // Each bar is 2 wide, so x - 1 centres it on -5, 0 or 5.
       for (float x : {-5.0f, 0.0f, 5.0f}) b.Paint(Box(x - 1, -13, 2, 17), 0x7a5632);
     }},
    {"share", " share forward ",
     [](SignBrush& b) {
       b.Piece(Path({{-11, 0}, {10, 12}}, 4) | Path({{-11, 0}, {10, -12}}, 4) | Dot(-12, 0, 6.5f) |
                   Dot(12, 12, 6.5f) | Dot(12, -12, 6.5f),
               kPale);
     }},
    {"unstarred", " unstarred ",
     [](SignBrush& b) {
       // Cutting a smaller star out of a larger one with the same centre leaves the outline.
       b.Piece(Shape::Star({0, -1}, 5, 19, 8.5f) - Shape::Star({0, -1}, 5, 12, 5), kPale);
     }},
    // On banners.
    {"", " zhandou ", [](SignBrush& b) { b.Sign("sword", {}, 1); }},
    {"", " daguai ", [](SignBrush& b) { b.Sign("wolf", {}, 1); }},
    {"", " manzuyingdi ", [](SignBrush& b) { b.Sign("tent", {}, 1); }},
    {"", " huijia ", [](SignBrush& b) { b.Sign("house", {}, 1); }},
};
// The constant exists for its initializer, which adds the signs without anybody calling it.
const bool kAreAdded = ThemeIcons::Add(kSigns);

}  // namespace
