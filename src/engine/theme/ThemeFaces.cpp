/*
 * Draws message pictures by number: the first 48 are round faces, each made of one of eight pairs
 * of eyes and one of six mouths, and the rest are signs borrowed from ThemeIcons. Draw reads the
 * number from the name, splits it into an eye row and a mouth row, and hands both drawers a
 * function that brings their coordinates to the place and size asked for. A name stands for a
 * position in the tables, so a row that is added or moved changes what later names show.
 */
#include "engine/theme/ThemeFaces.h"

#include "engine/text/Text.h"
#include "engine/theme/ThemeIcons.h"
#include "engine/values/Concat.h"

namespace {

constexpr Color kInk = Color::Rgb(0x4a2a12), kWhite = Color::Rgb(0xfffaf0), kTongue = Color::Rgb(0xe0604a);

// Faces are drawn in a circle of radius 20 around (0, 0).
Shape Arc(Vector2 center, float radius, bool isUpper, float width = 2.6f) {
  // With y growing upwards, the half that stays is a box above or below the centre. Its 60 by 30
  // units cover the radii of 4 to 8 used here.
  Rect half{center.x - 30, isUpper ? center.y : center.y - 30, 60, 30};
  return Shape::Circle(center, radius).Edge(width) & Shape::Box(half);
}

struct Feature {
  // A plain function pointer keeps the tables constexpr, so the lambdas in them can capture
  // nothing; place and size come in through the second argument.
  void (*draw)(Sketch& sketch, const std::function<Shape(Shape)>& place);
};
using Place = std::function<Shape(Shape)>;

void Both(Sketch& sketch, const Place& place, const Shape& eye, const Color& color) {
  // The eye is given around (0, 0) and moved, not mirrored, so a lopsided shape would lean the
  // same way on both sides.
  sketch.Fill(place(eye.Moved({-7, 5})), color);
  sketch.Fill(place(eye.Moved({7, 5})), color);
}

constexpr Feature kEyes[] = {
    {[](Sketch& s, const Place& p) { Both(s, p, Shape::Circle({}, 2.8f), kInk); }},
    {[](Sketch& s, const Place& p) {
      Both(s, p, Arc({0, -2}, 4, true), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      s.Fill(p(Shape::Circle({-7, 5}, 2.8f)), kInk);
      s.Fill(p(Shape::Line({{3.5f, 5}, {10.5f, 5}}, 2.6f)), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      Both(s, p, Shape::Circle({}, 5), kWhite);
      Both(s, p, Shape::Circle({0, -0.5f}, 2.4f), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      Both(s, p,
           Shape::Circle({-1.9f, 1}, 2.5f) | Shape::Circle({1.9f, 1}, 2.5f) |
               Shape::Polygon({{-4, 0}, {4, 0}, {0, -5}}),
           kTongue);
    }},
    {[](Sketch& s, const Place& p) {
      Both(s, p, Shape::Line({{-3, -3}, {3, 3}}, 2.4f) | Shape::Line({{-3, 3}, {3, -3}}, 2.4f), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      Both(s, p, Shape::Circle({}, 2.8f), kInk);
      s.Fill(p(Shape::Line({{-12, 11}, {-4, 8}}, 2.4f) | Shape::Line({{12, 11}, {4, 8}}, 2.4f)), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      Both(s, p, Arc({0, 2}, 4, false), kInk);
      // The tear belongs to one eye and goes past Both, so its coordinates are those of the whole
      // face.
      s.Fill(p(Shape::Circle({9, -3}, 3) | Shape::Polygon({{6.2f, -2}, {11.8f, -2}, {9, 4}})),
             Color::Rgb(0x6ec2f0));
    }},
};

constexpr Feature kMouths[] = {
    {[](Sketch& s, const Place& p) {
      s.Fill(p(Arc({0, -3}, 8, false)), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      // The box ends at y = -4, which gives the mouth a straight upper edge; the tongue is cut
      // with the same shape to stay inside.
      Shape open = Shape::Circle({0, -3}, 10) & Shape::Box({-12, -20, 24, 16});
      s.Fill(p(open), kInk);
      s.Fill(p(open & Shape::Circle({0, -14}, 6)), kTongue);
    }},
    {[](Sketch& s, const Place& p) {
      s.Fill(p(Shape::Line({{-6, -8}, {6, -8}}, 2.6f)), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      s.Fill(p(Arc({0, -14}, 7, true)), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      s.Fill(p(Shape::Circle({0, -9}, 4)), kInk);
    }},
    {[](Sketch& s, const Place& p) {
      Shape teeth = Shape::Box({-9, -12, 18, 8}, 3);
      s.Fill(p(teeth.Grown(1.6f)), kInk);
      // Three gaps of 1.2 units leave four teeth. The gap boxes are taller than the teeth, so they
      // cut right through.
      s.Fill(p(teeth - Shape::Box({-0.6f, -13, 1.2f, 10}) - Shape::Box({-5.2f, -13, 1.2f, 10}) -
               Shape::Box({4, -13, 1.2f, 10})),
             kWhite);
    }},
};
// 8 * 6 = 48, so "#047" is the last face and "#048" the first sign.
constexpr int kFaces = std::size(kEyes) * std::size(kMouths);

constexpr std::string_view kSigns[] = {"heart", "star", "flame", "sword", "shield", "crown",
                                       "gift",  "coin", "gem",   "skull", "flag",   "bell",
                                       "cup",   "sun",  "moon",  "horse", "castle", "hammer"};
static_assert(kFaces + std::size(kSigns) == ThemeFaces::kCount);

}  // namespace

const std::vector<std::string>& ThemeFaces::Names() {
  static const auto* names = [] {
    auto* all = new std::vector<std::string>;
    // Two prefixes are enough for three digits while kCount is at most 100; Draw takes names of
    // four characters alone.
    for (int i = 0; i < kCount; ++i) all->push_back(Concat(i < 10 ? "#00" : "#0", i));
    return all;
  }();
  return *names;
}

bool ThemeFaces::Draw(std::string_view name, Sketch& sketch, Vector2 center, float radius) {
  if (name.size() != 4 || name[0] != '#') return false;
  int number = Text::Parse<int>(name.substr(1)).value_or(-1);
  if (number < 0 || number >= kCount) return false;
  // "#050" gives kSigns[2], the flame. Signs reach some 20 units to each side, so dividing by 21
  // keeps them just within the radius.
  if (number >= kFaces) return ThemeIcons::Draw(kSigns[number - kFaces], sketch, center, radius / 21);
  Place place = [&](Shape shape) { return shape.Scaled(radius / 20).Moved(center); };
  Shape face = Shape::Circle(center, radius);
  sketch.Fill(face, Color::Rgb(0x8a5a16));
  sketch.Fill(face.Grown(-radius * 0.06f), Color::Rgb(0xffe27a), Color::Rgb(0xf0a83a));
  // Mouths change fastest: 20 / 6 = 3 and 20 % 6 = 2, so "#020" has the wide white eyes and the
  // straight mouth.
  kEyes[number / std::size(kMouths)].draw(sketch, place);
  kMouths[number % std::size(kMouths)].draw(sketch, place);
  return true;
}
