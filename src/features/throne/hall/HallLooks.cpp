// The cards of offices, good and bad, and of the king's chests.
#include "engine/drawing/Sketch.h"
#include "engine/theme/Theme.h"

namespace {

// With the colours as template arguments, each card is a plain function that fits the constant
// table below.
template<uint32_t rim, uint32_t top, uint32_t bottom>
void Card(Sketch& sketch, const Rect& area) {
  const Shape shape = Shape::Box(area, 9);
  sketch.Shadow(shape.Moved({0, -1}), 3, Color::Rgb(0x3a2616, 0.45f));
  sketch.Fill(shape, Color::Rgb(rim));
  // Drawn last and 2 smaller on each side, so the rim's colour stays visible around it.
  sketch.Fill(shape.Grown(-2), Color::Rgb(top), Color::Rgb(bottom));
}

constexpr Vector2 kSize{48, 48};
// The allocation panel builds the mission_panel names from GetBoxRank, 1 to 3, so they must match.
constexpr Theme::Recipe kCards[] = {
    {"official_good", kSize, 12, 4, Card<0x6f8f4a, 0xf2f4da, 0xdde6b8>},
    {"official_bad", kSize, 12, 4, Card<0xa8553f, 0xf8e6d6, 0xefcbb4>},
    {"mission_panel1", kSize, 12, 4, Card<0x8d62ad, 0xf3e8f6, 0xdfcbe8>},
    {"mission_panel2", kSize, 12, 4, Card<0x4f7fa8, 0xe8f1f6, 0xc9dcea>},
    {"mission_panel3", kSize, 12, 4, Card<0x6f8f4a, 0xf2f4da, 0xdde6b8>},
};
// Initializing this constant is what adds the cards.
const bool kAreAdded = Theme::Add(kCards);

}  // namespace
