// The three cards of the companions' game. The rose wins.
#include "engine/drawing/Sketch.h"
#include "engine/theme/Theme.h"
#include "engine/theme/ThemeIcons.h"

namespace {

constexpr float kCorner = 12;

// The corner radius shrinks with the inset, so that nested outlines stay parallel. An inset of 9
// leaves a radius of 3; 13 would give -1 and is held at 2.
Shape Inner(const Rect& area, float by) {
  return Shape::Box({area.x + by, area.y + by, area.width - 2 * by, area.height - 2 * by},
                    std::max(kCorner - by, 2.0f));
}

void Sheet(Sketch& sketch, const Rect& area, uint32_t top, uint32_t bottom) {
  const Shape sheet = Shape::Box(area, kCorner);
  sketch.Shadow(sheet.Moved({0, -3}), 6, {0, 0, 0, 0.5f});
  sketch.Fill(sheet, Color::Rgb(0x6e4a24));
  // Painted 1.5 smaller over the brown shape, which leaves a brown rim of that width.
  sketch.Fill(sheet.Grown(-1.5f), Color::Rgb(top), Color::Rgb(bottom));
}

// These values index kFaces, so both must keep the same order.
enum Face { Clover, Rose, Horseshoe };
constexpr struct {
  const char* sign;
  uint32_t top, bottom, line;
} kFaces[] = {{"clover_leaf", 0xf7f7e2, 0xd8e6bf, 0x5c8a34},
              {"rose", 0xfff3e6, 0xf9d2c6, 0xb93a48},
              {"horseshoe", 0xf2f4f4, 0xcbd9e4, 0x4d7396}};

template<Face face>
void Front(Sketch& sketch, const Rect& area) {
  const auto& [sign, top, bottom, line] = kFaces[face];
  Sheet(sketch, area, top, bottom);
  sketch.Fill(Inner(area, 9).Edge(2), Color::Rgb(line));
  sketch.Fill(Inner(area, 13).Edge(1), Color::Rgb(line, 0.6f));
  const Vector2 middle = area.Center();
  sketch.Shadow(Shape::Circle(middle, 24), 22, Color::Rgb(line, 0.3f));
  ThemeIcons::Draw(sign, sketch, middle, 1.75f);
  // The factor's two signs put the small copies in opposite corners, at (34, -55) and (-34, 55)
  // from the middle of a 120 by 166 card.
  for (float side : {-1.0f, 1.0f})
    ThemeIcons::Draw(sign, sketch,
                     middle + Vector2(-side * (area.width / 2 - 26), side * (area.height / 2 - 28)), 0.46f);
}

void Back(Sketch& sketch, const Rect& area) {
  Sheet(sketch, area, 0xf6ead0, 0xe2cda0);
  const Shape field = Inner(area, 8);
  sketch.Fill(field, Color::Rgb(0xa83a4a), Color::Rgb(0x6c1e34));
  const Vector2 middle = area.Center();
  for (float degrees : {35.0f, -35.0f}) {
    // The lines reach well past the card, whose corners lie about 102 from its middle, so the
    // lattice still covers them after turning; the intersection with the field trims the rest.
    for (float x = -130; x <= 130; x += 16)
      sketch.Fill(field & Shape::Line({{x, -140}, {x, 140}}, 1.6f).Turned(degrees).Moved(middle),
                  Color::Rgb(0xf0c878, 0.55f));
  }
  sketch.Fill(Inner(area, 12).Edge(1.6f), Color::Rgb(0xf0c878));
  sketch.Relief(Shape::Circle(middle, 25), Color::Rgb(0xffe9b0), Color::Rgb(0xc88a2c));
  sketch.Fill(Shape::Circle(middle, 20.5f), Color::Rgb(0x8a2c3e), Color::Rgb(0x5c182c));
  ThemeIcons::Draw("crown", sketch, middle, 0.75f);
}

constexpr Vector2 kCard{120, 166};
// GirlPokerGame asks for these sprites by name, building "girl_card_" plus a number from 1 to 3,
// so a renamed entry must be changed there too.
constexpr Theme::Recipe kCards[] = {
    {"girl_card_1", kCard, 0, 8, Front<Clover>},
    {"girl_card_2", kCard, 0, 8, Front<Rose>},
    {"girl_card_3", kCard, 0, 8, Front<Horseshoe>},
    {"cardback", kCard, 0, 8, Back},
};
// The constant exists for its initialiser, which registers the recipes during static
// initialisation.
const bool kAreAdded = Theme::Add(kCards);

}  // namespace
