// The pictures of the duel's screen: the zones of the bar with its mark, and the sight with its ring.
#include "engine/drawing/Sketch.h"
#include "engine/theme/Theme.h"
#include "engine/theme/signs/SignShapes.h"

namespace {

template<uint32_t colour>
void Zone(Sketch& s, const Rect& a) {
  const Color color = Color::Rgb(colour);
  const Shape zone = Shape::Box(a, 3);
  s.Fill(zone, Lerp(color, Color(), 0.35f), Lerp(color, {0, 0, 0}, 0.2f));
  s.Fill(zone.Edge(2), Color::Rgb(0x2a1a10, 0.6f));
}

// A brass hand that reaches over the bar on both sides.
void Mark(Sketch& s, const Rect& a) {
  const float middle = a.Center().x;
  const Shape line = Shape::Box({middle - 2.5f, a.y + 12, 5, a.height - 24}, 2);
  auto tip = [&](float from, float to) {
    return Shape::Polygon({{middle - 13, from}, {middle + 13, from}, {middle, to}});
  };
  const Shape mark = line | tip(a.Top() - 2, a.Top() - 22) | tip(a.y + 2, a.y + 22);
  s.Relief(mark, Color::Rgb(0xfff0c0), Color::Rgb(0xd08a1c));
}

void Sight(Sketch& s, const Rect& a) {
  const Vector2 middle = a.Center();
  const float radius = a.width / 2 - 16;
  Shape sight = Shape::Circle(middle, radius - 12).Edge(3) | Shape::Circle(middle, 3.5f);
  for (const Vector2 way : {Vector2{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
    sight = sight | Shape::Line({middle + way * 12, middle + way * (radius - 5)}, 3);
  }
  s.Shadow(sight, 5, {0, 0, 0, 0.6f});
  s.Fill(sight, Color::Rgb(0xffe9b0));
}

// What is left of the time; notches let it be seen turning.
void Ring(Sketch& s, const Rect& a) {
  const Vector2 middle = a.Center();
  const float radius = a.width / 2 - 12;
  Shape ring = Shape::Circle(middle, radius).Edge(9);
  for (int i = 0; i < 12; ++i) {
    const float angle = static_cast<float>(i) * 30 * kDegree;
    const Vector2 way{std::cos(angle), std::sin(angle)};
    ring = ring - Shape::Line({middle + way * (radius - 7), middle + way * (radius + 7)}, 3);
  }
  s.Shadow(ring, 5, {0, 0, 0, 0.6f});
  s.Fill(ring, Color::Rgb(0xff7a4a), Color::Rgb(0xd8321e));
}

constexpr Theme::Recipe kPictures[] = {{"duel_zone_good", {24, 44}, 4, 0, Zone<0xd89a28>},
                                       {"duel_zone_perfect", {24, 44}, 4, 0, Zone<0x5fae34>},
                                       {"duel_mark", {30, 92}, 0, 0, Mark},
                                       {"duel_sight", {190, 190}, 0, 0, Sight},
                                       {"duel_ring", {190, 190}, 0, 0, Ring}};
const bool kAreAdded = Theme::Add(kPictures);

// Over the heads of the monsters in the city.
void Revolvers(SignBrush& b) {
  b.Sign("revolver", {-1, -1}, 1.05f);
}
void Wanted(SignBrush& b) {
  b.Sign("skull", {0, 6}, 0.8f);
  b.Sign("revolver", {0, -10}, 0.75f);
}
constexpr ThemeIcons::Sign kSigns[] = {{"boss1", " boss1 ", Wanted}, {"boss2", " boss2 ", Revolvers}};
const bool kSignsAreAdded = ThemeIcons::Add(kSigns);

}  // namespace
