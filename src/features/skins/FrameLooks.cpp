// The frames that a lord can get: around his portrait, his name and what he says. Named by
// ConfPlayerSkinGroup.
#include "engine/theme/Theme.h"
#include "engine/theme/signs/SignShapes.h"

using namespace sign;

namespace {

// Takes the colours as hex pairs, the upper and the lower one of the relief.
void Piece(Sketch& sketch, const Shape& shape, const SignColor& color, float size = 1) {
  sketch.Relief(shape, Color::Rgb(color.top), Color::Rgb(color.bottom), size);
}

struct Look {
  SignColor rim, stud;
  std::string_view crest;  // a sign
};
constexpr SignColor kSilver{0xf2f6fa, 0x8c9aa8}, kSapphire{0x8fd0ff, 0x1f5fb8}, kRuby{0xff8a78, 0xa81c20},
    kLeaf{0x9ad05a, 0x3a7a30}, kRope{0xe6c48a, 0x9a6a34};
// These values are indexes into kLooks, so both lists must keep the same order.
enum { Silver, Golden, Wreath, Lasso };
constexpr Look kLooks[] = {{kSilver, kSapphire, "blue gem"},
                           {kGold, kRuby, "crown"},
                           {kLeaf, kRed, "rose"},
                           {kRope, kWood, "horseshoe"}};

// Calls `draw` with places along the four sides and the degrees by which each side is turned.
template<class Draw>
void Around(const Rect& area, int perSide, Draw draw) {
  // Places are worked out for one side and turned about the middle by 0, 90, 180 and 270 degrees.
  // The width serves as the height too, so `area` has to be square. `i` starts at 0 again on each
  // side.
  const Vector2 middle = area.Center();
  for (int side = 0; side < 4; ++side) {
    const float degrees = 90 * static_cast<float>(side), angle = degrees * kDegree;
    for (int i = 0; i < perSide; ++i) {
      // Takes the middles of equal parts, which keeps the places off the corners. With a width of
      // 134 and 7 places they run from about -57 to 57, some 19 apart, and i = 3 is the middle.
      const float along = area.width * ((static_cast<float>(i) + 0.5f) / static_cast<float>(perSide) - 0.5f);
      const Vector2 place{along, area.width / 2};
      draw(middle + Vector2{place.x * std::cos(angle) - place.y * std::sin(angle),
                            place.x * std::sin(angle) + place.y * std::cos(angle)},
           degrees, i);
    }
  }
}

Rect Inner(const Rect& area, float by) {
  return {area.x + by, area.y + by, area.width - 2 * by, area.height - 2 * by};
}

Shape Rim(const Rect& area, float radius, float width) {
  const Shape outer = Shape::Box(area, radius);
  // Cutting the shrunken outline out of the full one leaves a ring that lies wholly inside `area`.
  return outer - outer.Grown(-width);
}

// A square around the portrait, whose shape alone tells which one it is.
template<int look>
void Portrait(Sketch& sketch, const Rect& area) {
  const auto& [rim, stud, crest] = kLooks[look];
  const Vector2 middle = area.Center();
  const Rect path = Inner(area, 8);
  // Decided while compiling, so each frame's function contains its own branch alone. Any look that
  // is not named falls to the last one, the rope.
  if constexpr (look == Silver) {
    Piece(sketch, Rim(area, 20, 13), rim, 1.2f);
    sketch.Fill(Shape::Box(Inner(area, 6.5f), 14).Edge(1.6f), Color::Rgb(0x4a5c70, 0.8f));
    for (float x : {path.x + 5, path.Right() - 5}) {
      for (float y : {path.y + 5, path.Top() - 5}) {
        // A square centred on the corner and turned into a diamond, then a smaller one for the
        // stone, then a glint. Later pieces lie on earlier ones.
        Piece(sketch, Shape::Box({x - 12, y - 12, 24, 24}, 5).Turned(45, {x, y}), rim);
        Piece(sketch, Shape::Box({x - 7, y - 7, 14, 14}, 2).Turned(45, {x, y}), stud);
        sketch.Fill(Shape::Circle({x - 2, y + 3}, 2.2f), Color{1, 1, 1, 0.8f});
      }
    }
  } else if constexpr (look == Golden) {
    Piece(sketch, Rim(area, 12, 16), rim, 1.4f);
    Piece(sketch, Rim(Inner(area, 5), 8, 5), {0xfff2b8, 0xe09a28}, 0.8f);
    for (float x : {path.x, path.Right()}) {
      for (float y : {path.y, path.Top()}) Piece(sketch, Shape::Star({x, y}, 8, 17, 10), rim);
      Piece(sketch, Shape::Circle({x, middle.y}, 9), rim);
      Piece(sketch, Shape::Circle({x, middle.y}, 5.5f), stud);
    }
    // The stones come after the stars of the loop above, so that they lie on top of them.
    for (float y : {path.y, path.Top()}) {
      for (float x : {path.x, path.Right()}) Piece(sketch, Shape::Circle({x, y}, 6), stud);
    }
    ThemeIcons::DrawFor(crest, sketch, {middle.x, area.Top() - 5}, 1.1f);
  } else if constexpr (look == Wreath) {
    // Drawn around the origin, so that it can be turned about its own middle before it is moved.
    const Shape leaf = Curve({{-11, 0}, {-4, 6}, {5, 5}, {12, 0}, {5, -5}, {-4, -6}});
    Piece(sketch, Rim(Inner(area, 5), 16, 7), kWood);
    Around(path, 7, [&](Vector2 place, float degrees, int i) {
      const SignColor green = i % 2 ? rim : SignColor{0x6fb04a, 0x255c28};
      // Turn first, then move: the other way round the leaf would swing away from its place. Two
      // leaves lean apart at each place, 32 degrees to either side.
      for (float lean : {32.0f, -32.0f}) Piece(sketch, leaf.Turned(degrees + lean).Moved(place), green, 0.8f);
      // Of the seven places on a side, 1 and 4 get a berry, which makes eight around the frame.
      if (i % 3 == 1) Piece(sketch, Shape::Circle(place, 4.2f), stud, 0.7f);
    });
    for (float x : {path.x + 3, path.Right() - 3}) {
      for (float y : {path.y + 3, path.Top() - 3}) ThemeIcons::DrawFor(crest, sketch, {x, y}, 0.72f);
    }
  } else {
    Piece(sketch, Rim(Inner(area, 1), 18, 13), {0x8a5c30, 0x5a3818});
    // Short slanted strokes over a darker ring look like the twist of a rope. They turn with the
    // side, so the twist runs on around the corners.
    Around(Inner(area, 7.5f), 11, [&](Vector2 place, float degrees, int) {
      Piece(sketch, Shape::Line({{-5, -5}, {5, 5}}, 7.5f).Turned(degrees).Moved(place), rim, 0.7f);
    });
    for (float x : {path.x + 2, path.Right() - 2})
      Piece(sketch, Shape::Circle({x, path.Top() - 2}, 9).Edge(7), rim, 0.9f);
    ThemeIcons::Draw("badge_star", sketch, {middle.x, area.Top() - 6}, 0.95f);
    for (float x : {path.x + 4, path.Right() - 4}) ThemeIcons::DrawFor(crest, sketch, {x, path.y + 4}, 0.85f);
  }
}

// Hollow, since the plate or the bubble is there already. Its middle stretches, so what is special about it
// stands in the corners.
template<int look, int width>
void Plate(Sketch& sketch, const Rect& area) {
  const auto& [rim, stud, crest] = kLooks[look];
  // `width` is the thickness of the rim: 4 for the name, 6 for the bubble.
  Piece(sketch, Rim(area, 11, width), rim);
  for (float x : {area.x + 5, area.Right() - 5}) {
    for (float y : {area.y + 5, area.Top() - 5}) {
      // The discs reach 5 + 6 = 11 in from the edges. Larger ones would come closer to the part
      // that stretches.
      Piece(sketch, Shape::Circle({x, y}, 6), rim, 0.8f);
      Piece(sketch, Shape::Circle({x, y}, 3.2f), stud, 0.6f);
    }
  }
}
template<int look>
void NamePlate(Sketch& sketch, const Rect& area) {
  Plate<look, 4>(sketch, area);
  // Halfway up the right edge, and drawn after the plate so that it covers the rim.
  ThemeIcons::DrawFor(kLooks[look].crest, sketch, {area.Right() - 5, area.Center().y}, 0.55f);
}

template<int look>
void Arrow(Sketch& sketch, const Rect& area) {
  const float middle = area.Center().y;
  // A triangle with its tip on the left. In an area of 26 by 30 that starts at 0, its corners are
  // (2, 15), (26, 28) and (26, 2).
  Piece(sketch, Area({{area.x + 2, middle}, {area.Right(), area.Top() - 2}, {area.Right(), area.y + 2}}),
        kLooks[look].rim);
}
template<int look>
void Crest(Sketch& sketch, const Rect& area) {
  // The scale follows the area's width: 46 / 44 is about 1.05.
  ThemeIcons::DrawFor(kLooks[look].crest, sketch, area.Center(), area.width / 44);
}

constexpr Vector2 kPortrait{150, 150}, kName{96, 44}, kBubble{96, 72}, kArrow{26, 30}, kCrest{46, 46};
// The chat pieces are looked up by a number added to their name, one number for arrow, border and
// deco alike. Another look therefore needs all three under the same number, besides its portrait
// and name plate.
constexpr Theme::Recipe kFrames[] = {
    {"frame_silver", kPortrait, 0, 14, Portrait<Silver>},
    {"frame_gold", kPortrait, 0, 20, Portrait<Golden>},
    {"frame_wreath", kPortrait, 0, 14, Portrait<Wreath>},
    {"frame_lasso", kPortrait, 0, 20, Portrait<Lasso>},
    {"frame_silver_name", kName, 20, 8, NamePlate<Silver>},
    {"frame_gold_name", kName, 20, 8, NamePlate<Golden>},
    {"frame_wreath_name", kName, 20, 8, NamePlate<Wreath>},
    {"frame_lasso_name", kName, 20, 8, NamePlate<Lasso>},
    {"chat_skin_border_1", kBubble, 24, 6, Plate<Silver, 6>},
    {"chat_skin_border_2", kBubble, 24, 6, Plate<Golden, 6>},
    {"chat_skin_border_3", kBubble, 24, 6, Plate<Wreath, 6>},
    {"chat_skin_border_4", kBubble, 24, 6, Plate<Lasso, 6>},
    {"chat_skin_arrow_1", kArrow, 0, 2, Arrow<Silver>},
    {"chat_skin_arrow_2", kArrow, 0, 2, Arrow<Golden>},
    {"chat_skin_arrow_3", kArrow, 0, 2, Arrow<Wreath>},
    {"chat_skin_arrow_4", kArrow, 0, 2, Arrow<Lasso>},
    {"chat_skin_deco_1", kCrest, 0, 0, Crest<Silver>},
    {"chat_skin_deco_2", kCrest, 0, 0, Crest<Golden>},
    {"chat_skin_deco_3", kCrest, 0, 0, Crest<Wreath>},
    {"chat_skin_deco_4", kCrest, 0, 0, Crest<Lasso>},
};
// Registers the frames while the program starts. The table is a constant and so is ready before
// this runs.
const bool kIsAdded = Theme::Add(kFrames);

}  // namespace
