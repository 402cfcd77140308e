// The bubbles of the chat.
#include "engine/drawing/Sketch.h"
#include "engine/theme/Theme.h"

namespace {

// The colours are template arguments, so each look is a plain function that the constexpr table
// can hold.
template<uint32_t rim, uint32_t top, uint32_t bottom>
void Bubble(Sketch& sketch, const Rect& area) {
  const Shape shape = Shape::Box(area, 13);
  sketch.Shadow(shape.Moved({0, -2}), 4, {0, 0, 0, 0.45f});
  sketch.Fill(shape, Color::Rgb(rim));
  // The smaller shape leaves 1.6 of the first fill visible as the rim.
  sketch.Fill(shape.Grown(-1.6f), Color::Rgb(top), Color::Rgb(bottom));
}

// Points to the left.
template<uint32_t rim, uint32_t fill>
void Tail(Sketch& sketch, const Rect& area) {
  // With in at 1.6 the tip moves 2.24 to the right and the other corners 1.6 inwards. The right
  // edge stays, so no rim is left where the tail meets the bubble.
  auto arrow = [&](float in) {
    return Shape::Polygon({{area.x + in * 1.4f, area.Center().y},
                           {area.Right(), area.Top() - in},
                           {area.Right(), area.y + in}});
  };
  sketch.Fill(arrow(0), Color::Rgb(rim));
  sketch.Fill(arrow(1.6f), Color::Rgb(fill));
}

constexpr Vector2 kBubble{56, 56}, kTail{14, 18};
constexpr Theme::Recipe kLooks[] = {
    {"bg_chat_other", kBubble, 20, 5, Bubble<0xa98a58, 0xf8efd8, 0xeee0bf>},
    {"bg_chat_own", kBubble, 20, 5, Bubble<0x6f8f4a, 0xe9f2cf, 0xd3e3ad>},
    {"bg_chat_sign", kBubble, 20, 5, Bubble<0xb37a2c, 0xfdeec6, 0xf3d693>},
    {"chat_tail_other", kTail, 0, 0, Tail<0xa98a58, 0xf2e6ca>},
    {"chat_tail_own", kTail, 0, 0, Tail<0x6f8f4a, 0xdceabd>},
    {"chat_tail_sign", kTail, 0, 0, Tail<0xb37a2c, 0xf8e2ad>},
};
// Initialising this constant adds the looks, so no other code has to call for it.
const bool kIsAdded = Theme::Add(kLooks);

}  // namespace
