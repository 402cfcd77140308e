/*
 * Draws a sprite behind a caption's printed text, or behind a whole row, with the widget's own
 * opacity.
 */
#include "ui/widgets/Plates.h"

#include "engine/widgets/Image.h"

REGISTER_COMPONENT(Caption)
REGISTER_COMPONENT(Plate)

void Caption::Draw(Painter& painter) {
  constexpr float kRoomBeside = 6, kRoomAbove = 1;
  const Vector2 printed = PrintedSize();
  if (printed.x > 0) {
    const Rect box = LocalRect();
    const Vector2 size = printed + Vector2{2 * kRoomBeside, 2 * kRoomAbove};
    const Vector2 align = Lines().Style().align, free = Vector2{box.width, box.height} - printed;
    // In a box 92 wide, text 60 wide with align 0.5 leaves 32 free, so the plate starts at 16 - 6
    // = 10 and is 72 wide.
    const Vector2 low{box.x + free.x * align.x - kRoomBeside, box.y + free.y * align.y - kRoomAbove};
    DrawSprite(painter, *object, {low.x, low.y, size.x, size.y}, "caption", Color{1, 1, 1, DrawnAlpha()});
  }
  Label::Draw(painter);
}

void Plate::Draw(Painter& painter) {
  DrawSprite(painter, *object, LocalRect(), sprite, Color{1, 1, 1, DrawnAlpha()});
}
