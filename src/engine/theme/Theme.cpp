/*
 * Draws the interface's frames, buttons, bars and icons from shapes and gradients, and gives texts
 * a colour that can be read on them. Paint looks a name up in the sets of recipes, lets the
 * recipe's function draw on a sketch and hands that to the painting together with size, border and
 * overhang; names without a recipe go to the icons, then to the faces. The drawing functions build
 * on a few shared ones, such as Rim, Well and Knob, and lay their layers from the back to the
 * front. GroundOf and Readable work on names and colours alone and draw nothing.
 */
#include "engine/theme/Theme.h"

#include <algorithm>
#include <cmath>
#include <span>

#include "engine/theme/Painting.h"
#include "engine/theme/ThemeFaces.h"
#include "engine/theme/ThemeIcons.h"

namespace {

constexpr Color kBlack{0, 0, 0, 1};

// Scales the three channels and keeps the alpha, so a factor below 1 darkens. Nothing is clamped
// here: a bright colour times more than 1 may pass 1.
Color Lighter(const Color& color, float by) {
  return {color.r * by, color.g * by, color.b * by, color.a};
}

// Moves all four sides inwards. The area must be larger than twice the distance, or width and
// height turn negative.
Rect Inner(const Rect& area, float by) {
  return {area.x + by, area.y + by, area.width - 2 * by, area.height - 2 * by};
}

// A rim of metal: light from above, so that it stands out, or from below, so that it lies deeper.
void Rim(Sketch& sketch, const Rect& area, float radius, float width, const Color& metal,
         bool isRaised = true) {
  // Both shades come from the one metal. Swapping them turns a raised rim into a sunken one, which
  // is how a pressed button differs from a free one.
  Color light = Lighter(metal, 1.25f), dark = Lighter(metal, 0.5f);
  Shape shape = Shape::Box(area, radius);
  // The shape minus itself shrunk by the width leaves a ring, so whatever was painted in the
  // middle before stays as it is.
  sketch.Fill(shape - shape.Grown(-width), isRaised ? light : dark, isRaised ? dark : light, area);
}

void Panel(Sketch& sketch, const Rect& area) {
  Shape outer = Shape::Box(area, 16);
  sketch.Shadow(outer.Moved({0, -4}), 14, {0, 0, 0, 0.5f});
  sketch.Fill(outer, Lighter(Theme::kDeepWood, 0.6f));
  // Each layer's radius shrinks by its distance from the edge, 16, 14.5 at 1.5 and 10.5 at 5.5, so
  // that the corners stay concentric. The rim ends 4.5 inside and the wood begins at 5.5, which
  // leaves one unit of the dark ground as a line between them.
  Rim(sketch, Inner(area, 1.5f), 14.5f, 3, Theme::kBrass);
  Shape wood = Shape::Box(Inner(area, 5.5f), 10.5f);
  sketch.Fill(wood, Color::Rgb(0x6a4a31), Color::Rgb(0x4a3222), area);
  sketch.Shade(wood, 9, {0, 0, 0, 0.3f});
}

void PanelInner(Sketch& sketch, const Rect& area) {
  Shape shape = Shape::Box(area, 10);
  sketch.Fill(shape, Color::Rgb(0xa07c4c, 0.12f), Color::Rgb(0xa07c4c, 0.5f));
  sketch.Fill(shape.Grown(-1.2f), Color::Rgb(0x1c130d, 0.9f), Color::Rgb(0x2a1d14, 0.9f));
  sketch.Shade(shape.Grown(-1.2f), 8, {0, 0, 0, 0.35f});
}

void PanelLight(Sketch& sketch, const Rect& area) {
  Shape shape = Shape::Box(area, 10);
  sketch.Fill(shape, Color::Rgb(0x3a2616));
  sketch.Fill(shape.Grown(-1.8f), Color::Rgb(0xeee1c0), Color::Rgb(0xdccaa0));
  sketch.Shade(shape.Grown(-1.8f), 12, Color::Rgb(0x8a6232, 0.4f));
}

// A hollow in parchment.
void WellLight(Sketch& sketch, const Rect& area) {
  // The whole shape is painted first; the later fills cover all but its edges.
  Shape shape = Shape::Box(area, 9);
  // Its lower edge catches the light. The sides are even, or a low one would look askew.
  sketch.Fill(shape, Color::Rgb(0xb09362), Color::Rgb(0xf6ecd0), {0, area.y, 1, 5});
  // The overlap with a copy moved up by 1.4 lacks the lowest strip, so the light painted there
  // stays visible while the next fill covers the rest with the plain edge colour.
  shape = shape & shape.Moved({0, 1.4f});
  sketch.Fill(shape, Color::Rgb(0xb09362));
  sketch.Fill(shape.Grown(-1.4f), Color::Rgb(0xcdb98d), Color::Rgb(0xd6c49a));
  sketch.Shade(shape.Grown(-1.4f), 7, Color::Rgb(0x7a5428, 0.35f));
}

// Without a frame, for what fills the screen.
void Planks(Sketch& sketch, const Rect& area) {
  sketch.Fill(Shape::Box(area), Color::Rgb(0x3f2c1e), Color::Rgb(0x261a12));
}

void TitleBar(Sketch& sketch, const Rect& area) {
  Shape shape = Shape::Box(area, 9);
  sketch.Shadow(shape.Moved({0, -3}), 7, {0, 0, 0, 0.45f});
  sketch.Fill(shape, Lighter(Theme::kDeepWood, 0.6f));
  Rim(sketch, Inner(area, 1.5f), 7.5f, 2, Theme::kBrass);
  Shape wood = Shape::Box(Inner(area, 4), 5);
  sketch.Fill(wood, Color::Rgb(0x87592f), Color::Rgb(0x543520));
  // A gloss on the upper half. The box reaches to the outer edge, and the cut with the wood keeps
  // it off the rim. The gradient gets the upper half as its area, so that it runs its full course
  // there.
  sketch.Fill(wood & Shape::Box({area.x, area.Center().y, area.width, area.height}),
              Color{1, 0.9f, 0.7f, 0.14f}, Color{1, 0.9f, 0.7f, 0.04f},
              {0, area.Center().y, 1, area.height / 2});
  sketch.Shade(wood, 7, {0, 0, 0, 0.25f});
}

void Button(Sketch& sketch, const Rect& area, const Color& color, bool isPressed) {
  Shape shape = Shape::Box(area, 11);
  // A pressed button lies flat: it casts no shadow, its rim is lit from below, and its face is
  // darker at the top and shaded at the edges.
  if (!isPressed) sketch.Shadow(shape.Moved({0, -3}), 6, {0, 0, 0, 0.55f});
  sketch.Fill(shape, Lighter(color, 0.28f));
  // The brass takes on a third of the button's colour, so the rim differs a little from kind to
  // kind.
  Rim(sketch, Inner(area, 1.5f), 9.5f, 2, Lerp(Theme::kBrass, color, 0.35f), !isPressed);
  Shape face = Shape::Box(Inner(area, 4), 7);
  sketch.Fill(face, Lighter(color, isPressed ? 0.62f : 1), Lighter(color, isPressed ? 0.85f : 0.76f), area);
  if (isPressed) {
    sketch.Shade(face, 9, {0, 0, 0, 0.4f});
    return;
  }
  // The shine ends above the text.
  constexpr float kShine = 5;
  // The strip lies 5 to 10 units below the top edge. That is inside the border of 20 that the
  // button recipes give, so the shine keeps its height when a button is stretched upwards.
  Rect upper{area.x, area.Top() - 5 - kShine, area.width, kShine};
  sketch.Fill(Shape::Box(Inner(area, 5), 6) & Shape::Box(upper), Color{1, 1, 0.85f, 0.6f},
              Color{1, 1, 0.85f, 0}, upper);
}

void Tab(Sketch& sketch, const Rect& area, bool isOn) {
  // Round at the top only: the lower corners lie outside the picture.
  Rect tall{area.x, area.y - 20, area.width, area.height + 20};
  Color face = isOn ? Color::Rgb(0x8a5820) : Color::Rgb(0x4e3828);
  sketch.Fill(Shape::Box(tall, 10), Lighter(Theme::kDeepWood, 0.6f));
  // The rim's lower stretch lies 16.5 to 18.5 units below the area, also outside the picture, so
  // the tab stays open towards what it stands on.
  Rim(sketch, Inner(tall, 1.5f), 8.5f, 2, isOn ? Lighter(Theme::kBrass, 1.2f) : Lighter(Theme::kBrass, 0.5f));
  sketch.Fill(Shape::Box(Inner(tall, 3.5f), 6.5f), face, Lighter(face, 0.75f));
}

// The hollow under toggles, boxes, radios, input fields and tracks. Its rim is dark above and has
// the full colour below, as an edge that lies deeper. Half the height as radius gives it round
// ends.
void Well(Sketch& sketch, const Rect& area, float radius, const Color& rim) {
  Shape shape = Shape::Box(area, radius);
  sketch.Fill(shape, Lighter(rim, 0.45f), rim);
  sketch.Fill(shape.Grown(-1.6f), Color::Rgb(0x33231a), Color::Rgb(0x4d3726));
  sketch.Shade(shape.Grown(-1.6f), 5, {0, 0, 0, 0.45f});
}

// Without a shine: numbers lie on most bars.
void Bar(Sketch& sketch, const Rect& area, const Color& color) {
  // Half of the usual height of 20 is 10, the border in the bar recipes. The round ends therefore
  // keep their form and only the straight part between them stretches.
  Shape shape = Shape::Box(area, area.height / 2);
  sketch.Fill(shape, Lighter(color, 0.45f));
  sketch.Fill(shape.Grown(-1.2f), color, Lighter(color, 0.75f), area);
}

void Knob(Sketch& sketch, Vector2 center, float radius, const Color& face) {
  Shape disc = Shape::Circle(center, radius);
  // Only the vertical extent matters to the gradients, hence a width of 1. Rim and face share it,
  // so the smaller face shows just the middle part of its gradient.
  Rect area{center.x, center.y - radius, 1, 2 * radius};
  sketch.Shadow(disc.Moved({0, -2}), 5, {0, 0, 0, 0.5f});
  sketch.Fill(disc, Theme::kDeepWood);
  sketch.Fill(disc.Grown(-1.5f), Lighter(Theme::kBrass, 1.35f), Lighter(Theme::kBrass, 0.55f), area);
  // Dark above and light below, against the light on the rim, which makes the face look hollowed.
  // At a radius of 20 it measures 14.
  sketch.Fill(disc.Grown(-radius * 0.3f), Lighter(face, 0.7f), Lighter(face, 1.35f), area);
}

void Toggle(Sketch& sketch, const Rect& area, bool isOn) {
  Color color = isOn ? Theme::kConfirm : Color::Rgb(0x3a2f27);
  Well(sketch, area, area.height / 2, Theme::kBrass);
  sketch.Fill(Shape::Box(Inner(area, 3), area.height / 2), Lighter(color, 0.75f), Lighter(color, 1.2f));
  // The knob's centre stays half a height away from the end: in 76 x 38 it lies at 19 when off and
  // at 57 when on, counted from the left side.
  float x = isOn ? area.Right() - area.height / 2 : area.x + area.height / 2;
  Knob(sketch, {x, area.Center().y}, area.height / 2 - 2, isOn ? Theme::kParchment : Theme::kDisabled);
}

void Box(Sketch& sketch, const Rect& area, bool isOn) {
  Well(sketch, area, 7, Theme::kBrass);
  if (isOn) ThemeIcons::Draw("check", sketch, area.Center(), 0.72f);
}

void Radio(Sketch& sketch, const Rect& area, bool isOn) {
  Well(sketch, area, area.width / 2, Theme::kBrass);
  if (isOn) Knob(sketch, area.Center(), area.width * 0.32f, Theme::kConfirm);
}

// A card of parchment, a little lighter than the sheet.
void Row(Sketch& sketch, const Rect& area, bool isSelected) {
  Shape shape = Shape::Box(area, 9);
  sketch.Shadow(shape.Moved({0, -1}), 3, Color::Rgb(0x3a2616, 0.45f));
  sketch.Fill(shape, isSelected ? Color::Rgb(0xe09a22) : Color::Rgb(0xb8975f),
              isSelected ? Color::Rgb(0xb06a0c) : Color::Rgb(0x94733f));
  // The frame is what remains outside the shrunk shape: 3 units for the selected row, 1.3 for the
  // others. Both keep the same outer size, so selecting a row moves nothing.
  sketch.Fill(shape.Grown(isSelected ? -3.0f : -1.3f),
              isSelected ? Color::Rgb(0xfff0be) : Color::Rgb(0xfaf2dc),
              isSelected ? Color::Rgb(0xf7da93) : Color::Rgb(0xeee0bd));
}

// A card that says at a glance whose it is.
template<uint32_t rim, uint32_t top, uint32_t bottom>
void CardOf(Sketch& sketch, const Rect& area) {
  Shape shape = Shape::Box(area, 9);
  sketch.Shadow(shape.Moved({0, -1}), 3, Color::Rgb(0x3a2616, 0.45f));
  sketch.Fill(shape, Color::Rgb(rim));
  sketch.Fill(shape.Grown(-2), Color::Rgb(top), Color::Rgb(bottom));
}

// A tab beside a sheet of parchment: the chosen one is of the same.
void SideTab(Sketch& sketch, const Rect& area, bool isOn) {
  // The chosen tab is the selected row itself, so a change to Row shows here too.
  if (isOn) return Row(sketch, area, true);
  Shape shape = Shape::Box(area, 9);
  sketch.Fill(shape, Color::Rgb(0xa07c4c, 0.9f), Color::Rgb(0x3a2818, 0.9f));
  sketch.Fill(shape.Grown(-1.3f), Color::Rgb(0x74522f), Color::Rgb(0x553a23));
}

// Behind what is won: light that leaves its middle on all sides and reaches farthest along twelve rays.
void Rays(Sketch& sketch, const Rect& area) {
  // The function stands in for a distance. On a ray it is the true one; from five eighths of the
  // way to the middle between two rays it is 2.6 times as much. In a picture 256 wide, a point 49
  // units out between rays is therefore as dim as one 128 out on a ray. In the centre the length
  // is 0, so the angle there has no effect.
  Vector2 middle = area.Center();
  Shape light([middle](Vector2 point) {
    constexpr float kTurn = 6.2831853f / 12;
    Vector2 way = point - middle;
    float turns = std::atan2(way.y, way.x) / kTurn;
    float beside = std::abs(turns - std::round(turns)) * 2;  // 1 halfway to the next ray
    return way.Length() * (1 + 1.6f * std::min(beside * 1.6f, 1.0f));
  });
  sketch.Shadow(light, area.width / 2, {1, 0.85f, 0.45f, 0.85f});
}

void Selection(Sketch& sketch, const Rect& area) {
  Shape shape = Shape::Box(area, 13);
  // Glow and frame are both rings, so that what is selected shows through the middle.
  sketch.Shadow(shape - shape.Grown(-3), 5, Color{1, 0.85f, 0.4f, 0.8f});
  sketch.Fill(shape - shape.Grown(-4), Color::Rgb(0xfff3c0), Color::Rgb(0xf2b53c));
}

// Around the whole screen: an attack is on its way.
void AlarmFrame(Sketch& sketch, const Rect& area) {
  constexpr Color kRed{0.9f, 0.1f, 0.05f, 0.9f};
  // The ring begins 60 units outside, so its outer fading is never seen, and ends 4 inside. From
  // there the red fades inwards over 34, up to 38 units from the edge and so within the border of
  // 44, which doesn't stretch.
  sketch.Shadow(Shape::Box(area, 0).Grown(60) - Shape::Box(area, 0).Grown(-4), 34, kRed);
}

void Tooltip(Sketch& sketch, const Rect& area) {
  Shape shape = Shape::Box(area, 9);
  sketch.Shadow(shape.Moved({0, -2}), 8, {0, 0, 0, 0.5f});
  sketch.Fill(shape, Lighter(Theme::kBrass, 0.8f));
  sketch.Fill(shape.Grown(-1.6f), Color::Rgb(0x2b1f16), Color::Rgb(0x1a120c));
}

// Behind a short text over the scene: dark in its middle and gone at its rim.
void CaptionBack(Sketch& sketch, const Rect& area) {
  sketch.Fill(Shape::Box(area, area.height / 2), Color::Rgb(0x1a120c, 0.72f));
}

void Item(Sketch& sketch, const Rect& area, int quality) {
  // Quality 0 has a brown of its own. Theme::Quality would answer it with the grey of quality 1.
  Color color = quality > 0 ? Theme::Quality(quality) : Color::Rgb(0x6f5a44);
  Shape shape = Shape::Box(area, 10);
  sketch.Fill(shape, Theme::kDeepWood);
  Rim(sketch, Inner(area, 1.5f), 8.5f, 3, Lighter(color, 1.05f));
  Shape face = Shape::Box(Inner(area, 5), 6);
  sketch.Fill(face, Lighter(color, 0.26f), Lighter(color, 0.62f));
  sketch.Shade(face, 10, {0, 0, 0, 0.35f});
}

// Behind a hero's name: the colour of his quality, gone towards the top.
void NameBack(Sketch& sketch, const Rect& area, int quality) {
  Color color = quality > 0 ? Theme::Quality(quality) : Color::Rgb(0x6f5a44);
  // The clear end has the same hue as the other, so no foreign tint appears halfway. All change is
  // vertical, which lets the picture be stretched sideways from 8 units.
  sketch.Fill(Shape::Box(area), color.WithAlpha(0), Lighter(color, 0.6f).WithAlpha(0.95f));
}

void Badge(Sketch& sketch, const Rect& area) {
  Shape shape = Shape::Box(area, area.height / 2);
  sketch.Shadow(shape.Moved({0, -1}), 4, {0, 0, 0, 0.5f});
  sketch.Fill(shape, Color::Rgb(0xfff0dc), Color::Rgb(0xe0b8a0));
  sketch.Fill(shape.Grown(-2.2f), Color::Rgb(0xf2553c), Color::Rgb(0xb31f16));
}

// For a short text on a picture's corner: a size, a level.
void Tag(Sketch& sketch, const Rect& area) {
  // Half the height of 24 equals the recipe's border of 12, so both round ends keep their form and
  // only the 2 units between them stretch for longer texts.
  Shape shape = Shape::Box(area, area.height / 2);
  sketch.Shadow(shape.Moved({0, -1}), 3, {0, 0, 0, 0.5f});
  sketch.Fill(shape, Lighter(Theme::kBrass, 1.25f), Lighter(Theme::kBrass, 0.7f), area);
  sketch.Fill(shape.Grown(-1.8f), Color::Rgb(0x4a3323), Color::Rgb(0x1f150e));
}

void Divider(Sketch& sketch, const Rect& area) {
  // One column per unit, each with its own alpha: at a width of 64 the fade is 0 at x = 0, 1 at 32
  // and 0.5 at 48. Columns count from 0 and not from area.x, so the recipe must keep its overhang
  // at 0.
  for (float x = 0; x < area.width; x += 1) {
    float fade = 1 - std::abs(x / area.width * 2 - 1);
    Shape part = Shape::Box({x, area.y, 1, area.height / 2});
    sketch.Fill(part, kBlack.WithAlpha(fade * 0.5f));
    sketch.Fill(part.Moved({0, area.height / 2}), Theme::kBrass.WithAlpha(fade));
  }
}

void Glow(Sketch& sketch, const Rect& area) {
  // A circle of radius 0 paints nothing itself; only its shadow is seen, fading from the centre to
  // the sides.
  sketch.Shadow(Shape::Circle(area.Center(), 0), area.width / 2, {1, 0.9f, 0.6f, 0.9f});
}

// Under the feet of a figure.
void FootShadow(Sketch& sketch, const Rect& area) {
  sketch.Shadow(Shape::Circle(area.Center(), 0), area.width / 2, {0.16f, 0.11f, 0.08f, 0.75f});
}

void RoundButton(Sketch& sketch, const Rect& area, const Color& color, std::string_view icon) {
  Knob(sketch, area.Center(), area.width / 2, color);
  // The icon grows with the button: 48 units across give it a scale of 0.6.
  ThemeIcons::Draw(icon, sketch, area.Center(), area.width / 80);
}

// Uneven puffs that run into each other: warm white where the sun falls on it, pale blue below.
void Cloud(Sketch& sketch, const Rect& area) {
  struct Puff {
    float x, y, radius;
  };
  // Places are shares of width and height, counted from the lower left; radii are shares of the
  // height alone, so puffs stay round in any area. They run roughly from high to low, because
  // later ones are painted over earlier ones.
  constexpr Puff kPuffs[] = {{0.46f, 0.70f, 0.23f}, {0.65f, 0.63f, 0.18f}, {0.29f, 0.58f, 0.15f},
                             {0.79f, 0.47f, 0.16f}, {0.37f, 0.50f, 0.20f}, {0.57f, 0.48f, 0.22f},
                             {0.19f, 0.42f, 0.14f}, {0.91f, 0.31f, 0.11f}, {0.09f, 0.28f, 0.10f},
                             {0.72f, 0.33f, 0.18f}, {0.27f, 0.32f, 0.17f}, {0.48f, 0.30f, 0.20f},
                             {0.17f, 0.25f, 0.11f}, {0.84f, 0.25f, 0.11f}};
  constexpr Color kSunny = Color::Rgb(0xfffdf6), kShady = Color::Rgb(0xb9d2e8);
  auto center = [&](const Puff& puff) {
    return Vector2{area.x + area.width * puff.x, area.y + area.height * puff.y};
  };
  // The union needs a shape to start from, so the first puff is taken here and the loop begins
  // with the second.
  Shape whole = Shape::Circle(center(kPuffs[0]), area.height * kPuffs[0].radius);
  for (const Puff& puff : std::span(kPuffs).subspan(1)) {
    whole = whole | Shape::Circle(center(puff), area.height * puff.radius);
  }
  sketch.Shadow(whole, 4, Lerp(kSunny, kShady, 0.3f).WithAlpha(0.8f));
  // The outline is filled as one before the puffs are, or the ground would show through their thin
  // lower parts.
  sketch.Fill(whole, kSunny, kShady, {0, area.y + area.height * 0.1f, 1, area.height * 0.7f});
  // Each puff is light above and lost in the next one below. Some discs make its edge soft.
  for (const Puff& puff : kPuffs) {
    const Vector2 middle = center(puff);
    // Four discs, each smaller than the last, add up towards the inside. Where the alpha is 0.38,
    // one disc leaves 62 percent of what lies below it and two leave 38, so the edge comes in
    // steps rather than at once.
    for (float part : {0.98f, 0.88f, 0.78f, 0.68f}) {
      const float radius = area.height * puff.radius * part;
      const Shape disc = Shape::Circle(middle, radius);
      sketch.Fill(disc, kSunny.WithAlpha(0.38f), Lerp(kSunny, kShady, 0.9f).WithAlpha(0.1f),
                  {0, middle.y - radius * 0.7f, 1, radius * 1.5f});
    }
  }
}

// Of a clear day.
void Sky(Sketch& sketch, const Rect& area) {
  sketch.Fill(Shape::Box(area), Color::Rgb(0x5aa6dc), Color::Rgb(0xcfe8f5));
}

using Recipe = Theme::Recipe;

// A family of sprites that differ in one value.
template<auto draw, auto... values>
void With(Sketch& sketch, const Rect& area) {
  // Each set of values makes a plain function of its own. Recipe::draw needs that, since a bare
  // function pointer has no place for values; for the same reason the lambdas in the table capture
  // nothing.
  draw(sketch, area, values...);
}
template<int kind, bool isPressed>
void ButtonOf(Sketch& sketch, const Rect& area) {
  // Dark enough for white letters.
  constexpr uint32_t kFaces[] = {0x4a8022, 0xac6000, 0x76553a, 0xa2402f, 0x6b645c};
  // The kind picks the face: 0 confirm, 1 gold, 2 neutral, 3 danger, 4 disabled, and must stay in
  // that range. These colours are separate from the constants in Theme, so changing kConfirm there
  // doesn't recolour the button.
  Button(sketch, area, Color::Rgb(kFaces[kind]), isPressed);
}
template<uint32_t rgb>
void BarOf(Sketch& sketch, const Rect& area) {
  Bar(sketch, area, Color::Rgb(rgb));
}
template<bool isSelected>
void Field(Sketch& sketch, const Rect& area) {
  Well(sketch, area, 8, isSelected ? Lighter(Theme::kBrass, 1.3f) : Lighter(Theme::kBrass, 0.65f));
}
void Track(Sketch& sketch, const Rect& area) {
  Well(sketch, area, area.height / 2, Lighter(Theme::kBrass, 0.8f));
}

// With a border of 20, a button of 64 x 56 has a middle of 24 x 16 that stretches.
constexpr Vector2 kButton{64, 56}, kBar{48, 20};
// Each row gives name, size, border, overhang and drawing function. A border of 0 lets the whole
// picture stretch. Several names may share a picture, as item_2 and props_green do; a name listed
// twice would give the first row.
constexpr Recipe kRecipes[] = {
    {"panel", {96, 96}, 26, 16, Panel},
    {"panel_inner", {48, 48}, 14, 0, PanelInner},
    {"panel_light", {64, 64}, 18, 0, PanelLight},
    {"well", {48, 48}, 14, 0, WellLight},
    {"planks", {96, 96}, 0, 0, Planks},
    {"title_bar", {64, 56}, 16, 10, TitleBar},
    {"tooltip", {48, 48}, 14, 10, Tooltip},
    {"caption", {28, 22}, 11, 0, CaptionBack},
    {"row", {48, 48}, 12, 4, With<Row, false>},
    {"row_selected", {48, 48}, 12, 4, With<Row, true>},
    {"bg_1_red", {48, 48}, 12, 4, CardOf<0xb0503a, 0xf9e2d0, 0xeec8b0>},
    {"bg_1_blue", {48, 48}, 12, 4, CardOf<0x4a7ba0, 0xe6eee6, 0xc9dade>},
    {"bg_2_red", {48, 48}, 12, 4, CardOf<0xb0503a, 0xf9e2d0, 0xeec8b0>},
    {"bg_2_blue", {48, 48}, 12, 4, CardOf<0x4a7ba0, 0xe6eee6, 0xc9dade>},
    {"log_bg_green", {48, 48}, 12, 4, CardOf<0x6a8f4a, 0xeef0d4, 0xdbe2b8>},
    {"log_bg_gray", {48, 48}, 12, 4, CardOf<0x8a7a64, 0xefe4cb, 0xe0d2b2>},
    {"log_bg_red", {48, 48}, 12, 4, CardOf<0xb0503a, 0xf9e2d0, 0xeec8b0>},
    {"side_on", {48, 48}, 12, 4, With<SideTab, true>},
    {"side_off", {48, 48}, 12, 4, With<SideTab, false>},
    {"item_0", {96, 96}, 18, 0, With<Item, 0>},
    {"item_1", {96, 96}, 18, 0, With<Item, 1>},
    {"item_2", {96, 96}, 18, 0, With<Item, 2>},
    {"item_3", {96, 96}, 18, 0, With<Item, 3>},
    {"item_4", {96, 96}, 18, 0, With<Item, 4>},
    {"item_5", {96, 96}, 18, 0, With<Item, 5>},
    {"item_6", {96, 96}, 18, 0, With<Item, 6>},
    {"props_gray", {96, 96}, 18, 0, With<Item, 0>},
    {"props_green", {96, 96}, 18, 0, With<Item, 2>},
    {"props_blue", {96, 96}, 18, 0, With<Item, 3>},
    {"props_purple", {96, 96}, 18, 0, With<Item, 4>},
    {"props_orange", {96, 96}, 18, 0, With<Item, 5>},
    {"props_red", {96, 96}, 18, 0, With<Item, 6>},
    {"heroic_cl", {48, 48}, 14, 0, PanelInner},
    {"jianbian_gray", {8, 48}, 0, 0, With<NameBack, 0>},
    {"jianbian_green", {8, 48}, 0, 0, With<NameBack, 2>},
    {"jianbian_blue", {8, 48}, 0, 0, With<NameBack, 3>},
    {"jianbian_purple", {8, 48}, 0, 0, With<NameBack, 4>},
    {"jianbian_orange", {8, 48}, 0, 0, With<NameBack, 5>},
    {"button_confirm", kButton, 20, 8, ButtonOf<0, false>},
    {"button_confirm_pressed", kButton, 20, 8, ButtonOf<0, true>},
    {"button_gold", kButton, 20, 8, ButtonOf<1, false>},
    {"button_gold_pressed", kButton, 20, 8, ButtonOf<1, true>},
    {"button_neutral", kButton, 20, 8, ButtonOf<2, false>},
    {"button_neutral_pressed", kButton, 20, 8, ButtonOf<2, true>},
    {"button_danger", kButton, 20, 8, ButtonOf<3, false>},
    {"button_danger_pressed", kButton, 20, 8, ButtonOf<3, true>},
    {"button_disabled", kButton, 20, 8, ButtonOf<4, false>},
    {"button_close",
     {48, 48},
     0,
     6,
     [](Sketch& s, const Rect& a) { RoundButton(s, a, Theme::kDanger, "close"); }},
    {"tab_on", {56, 52}, 16, 0, With<Tab, true>},
    {"tab_off", {56, 52}, 16, 0, With<Tab, false>},
    {"toggle_on", {76, 38}, 0, 4, With<Toggle, true>},
    {"toggle_off", {76, 38}, 0, 4, With<Toggle, false>},
    {"check_on", {36, 36}, 0, 0, With<Box, true>},
    {"check_off", {36, 36}, 0, 0, With<Box, false>},
    {"radio_on", {36, 36}, 0, 0, With<Radio, true>},
    {"radio_off", {36, 36}, 0, 0, With<Radio, false>},
    {"input", {48, 44}, 12, 0, Field<false>},
    {"input_selected", {48, 44}, 12, 0, Field<true>},
    {"slider_track", {48, 16}, 8, 0, Track},
    {"slider_knob", {40, 40}, 0, 6, [](Sketch& s, const Rect& a) { Knob(s, a.Center(), 20, Theme::kGold); }},
    {"bar_back", kBar, 10, 0, Track},
    {"bar_front", kBar, 10, 0, BarOf<0x4b8424>},
    {"bar_front_red", kBar, 10, 0, BarOf<0xb8402c>},
    {"bar_front_yellow", kBar, 10, 0, BarOf<0xa86400>},
    {"bar_front_blue", kBar, 10, 0, BarOf<0x2e74ac>},
    {"bar_5_green", kBar, 10, 0, BarOf<0x4b8424>},
    {"bar_5_red", kBar, 10, 0, BarOf<0xb8402c>},
    {"bar_5_yellow", kBar, 10, 0, BarOf<0xa86400>},
    {"state_bg_green", kBar, 10, 0, BarOf<0x4b8424>},
    {"state_bg_blue", kBar, 10, 0, BarOf<0x2e74ac>},
    {"state_bg_red", kBar, 10, 0, BarOf<0xb8402c>},
    {"scroll_track",
     {12, 40},
     6,
     0,
     [](Sketch& s, const Rect& a) {
       s.Fill(Shape::Box(a, 6), {0, 0, 0, 0.45f});
     }},
    {"scroll_thumb",
     {12, 40},
     6,
     0,
     [](Sketch& s, const Rect& a) {
       s.Fill(Shape::Box(a, 6), Theme::kDeepWood);
       s.Fill(Shape::Box(Inner(a, 1.5f), 5), Lighter(Theme::kBrass, 1.2f), Lighter(Theme::kBrass, 0.7f));
     }},
    {"selection", {64, 64}, 18, 6, Selection},
    {"alarm_frame", {96, 96}, 44, 0, AlarmFrame},
    {"badge", {28, 28}, 13, 4, Badge},
    {"tag", {26, 24}, 12, 3, Tag},
    {"divider", {64, 4}, 0, 0, Divider},
    {"glow", {96, 96}, 0, 0, Glow},
    {"foot_shadow", {96, 96}, 0, 0, FootShadow},
    {"rays", {256, 256}, 0, 0, Rays},
    {"cloud", {150, 96}, 0, 6, Cloud},
    {"sky", {8, 96}, 0, 0, Sky},
    {"solid", {8, 8}, 0, 0, [](Sketch& s, const Rect& a) { s.Fill(Shape::Box(a), Color()); }},
};

constexpr float kIconSide = 44;

std::vector<std::span<const Recipe>>& Recipes() {
  // Made at the first call, so that other files can add recipes while their own statics are being
  // set up, whatever the order. It is never deleted and thus still there for code that runs at
  // exit. The rows of this file come first.
  static auto* recipes = new std::vector<std::span<const Recipe>>{kRecipes};
  return *recipes;
}

void Follow(const Recipe& recipe, float scale, Painting& painting) {
  const float over = recipe.overhang;
  // The sketch has room for the overhang on all sides: the panel's 96 units and twice 16 make 128.
  // The recipe draws in the area shifted by the overhang, and its shadows may run into the margin.
  Sketch sketch(recipe.size.x + 2 * over, recipe.size.y + 2 * over, scale);
  recipe.draw(sketch, {over, over, recipe.size.x, recipe.size.y});
  painting.Take(sketch);
  // The size leaves the overhang out, so that layouts measure the widget and not its shadow.
  painting.sprite.size = recipe.size;
  painting.sprite.border = Border::All(recipe.border);
  painting.sprite.overhang = Border::All(over);
}

}  // namespace

const Color* Theme::Find(std::string_view name) {
  // Static, because callers get a pointer into this table; it stays valid for as long as the
  // program runs.
  static constexpr std::pair<std::string_view, Color> kNamed[] = {
      {"text", kText},   {"dimmed", kDimmed},     {"title", kTitle},         {"onLight", kOnLight},
      {"good", kGood},   {"warning", kWarning},   {"link", kLink},           {"wood", kWood},
      {"brass", kBrass}, {"deepWood", kDeepWood}, {"parchment", kParchment}, {"confirm", kConfirm},
      {"gold", kGold},   {"neutral", kNeutral},   {"danger", kDanger},       {"disabled", kDisabled},
      {"shade", kShade}, {"white", {1, 1, 1, 1}}};
  for (const auto& [known, color] : kNamed) {
    if (known == name) return &color;
  }
  return nullptr;
}

Theme::Ground Theme::GroundOf(std::string_view sprite) {
  // Whole names, and tested before the prefixes below: "panel_light" also begins with "panel" and
  // would otherwise count as wood.
  for (std::string_view light : {"panel_light", "row", "row_selected", "side_on", "well"}) {
    if (sprite == light) return Ground::Parchment;
  }
  if (sprite.starts_with("bg_") || sprite.starts_with("log_bg_")) return Ground::Parchment;
  for (std::string_view dark : {"panel", "planks", "title_bar", "tooltip", "side_off", "input", "bar_",
                                "badge", "tab_", "button_", "item_", "props_", "heroic_", "jianbian_"}) {
    if (sprite.starts_with(dark)) return Ground::Wood;
  }
  // Readable returns a text on unknown ground unchanged.
  return Ground::Unknown;
}

namespace {
// Relative luminance, from 0 for black to 1 for white, with a plain power of 2.2 in place of the
// exact sRGB curve.
float Luminance(const Color& color) {
  return 0.2126f * std::pow(color.r, 2.2f) + 0.7152f * std::pow(color.g, 2.2f) +
         0.0722f * std::pow(color.b, 2.2f);
}
}  // namespace

// Both limits keep a contrast of 4.5 with the darkest parchment and the lightest wood that texts stand on.
Color Theme::Readable(const Color& text, Ground ground) {
  // Contrast is (lighter + 0.05) / (darker + 0.05). At 4.5, a text of 0.088 suits parchment from
  // about 0.571 upwards, and one of 0.31 suits wood up to 0.03.
  constexpr float kDarkEnough = 0.088f, kLightEnough = 0.31f;
  if (ground == Ground::Unknown) return text;
  float light = Luminance(text);
  if (ground == Ground::Wood) {
    // Colours of full strength glare there.
    constexpr std::pair<uint32_t, uint32_t> kSoft[] = {
        {0xffeb04, 0xffdc5e}, {0xffff00, 0xffdc5e}, {0x00ff00, 0x8ee266}, {0xff0000, 0xff8672}};
    for (const auto& [strong, soft] : kSoft) {
      // Built with the text's own alpha, so that a half faded yellow is recognised too. This comes
      // before the limit, which yellow and green would pass unchanged.
      if (Color::Rgb(strong, text.a) == text) return Color::Rgb(soft, text.a);
    }
    if (light >= kLightEnough) return text;
    // The share of white that lifts the luminance to the limit; the power turns it into a share of
    // the channel values. Black needs 0.31, which becomes 0.587 and lands on the limit, while a
    // grey of 0.5 ends higher, at about 0.44. The text is darker than the limit here, so the
    // divisor can't be 0.
    float white = (kLightEnough - light) / (1 - light);
    return Lerp(text, Color(), std::pow(white, 1 / 2.2f)).WithAlpha(text.a);
  }
  // Text that is dark already, such as kOnLight, keeps its colour.
  if (light <= kDarkEnough) return text;
  constexpr std::pair<Color, uint32_t> kInks[] = {{kText, 0x3d2b1c}, {kDimmed, 0x674b31},  {kTitle, 0x7a3b12},
                                                  {kGood, 0x2f5e17}, {kWarning, 0xa02212}, {kLink, 0x1a5580}};
  for (const auto& [known, ink] : kInks) {
    // The theme's own text colours have chosen inks, so they don't go through the general rules
    // below.
    if (known.WithAlpha(text.a) == text) return Color::Rgb(ink, text.a);
  }
  float most = std::max({text.r, text.g, text.b}), least = std::min({text.r, text.g, text.b});
  // The spread is measured against the brightest channel: 0xc0b090 has 48 of 192, a quarter, and
  // becomes brown ink, while 0xff9900 has all of 255 and keeps its hue.
  if (most - least < 0.4f * most) return kOnLight.WithAlpha(text.a);  // greys and beiges
  // Scaling all channels alike keeps the hue, and the root makes the luminance land on the limit:
  // pure red, at 0.2126, is multiplied by about 0.67. The factor stays below 1, as only lighter
  // texts come this far.
  return (text * std::pow(kDarkEnough / light, 1 / 2.2f)).WithAlpha(text.a);
}

Color Theme::Quality(int quality) {
  constexpr uint32_t kColors[] = {0xb9b2a4, 0x6fae45, 0x4a90cf, 0x9a5fd0, 0xe39a34, 0xd8483a};
  // Qualities 1 to 6 take entries 0 to 5; anything else, such as 0 or 7, takes the first.
  return Color::Rgb(kColors[quality >= 1 && quality <= 6 ? quality - 1 : 0]);
}

bool Theme::Add(const Recipe* rows, size_t count) {
  // Only a view of the rows is kept, not a copy. Sets belong in before painting starts on another
  // thread, as the list has no lock. The result lets a static variable's initialiser make this
  // call.
  Recipes().emplace_back(rows, count);
  return true;
}

bool Theme::Paint(std::string_view name, float scale, Painting& painting) {
  // Set before the search, so the name is there even when the answer is false.
  painting.sprite.name = name;
  // The first set that knows the name wins, and this file's own is first: an added set can bring
  // new names but can't replace these.
  for (std::span<const Recipe> rows : Recipes()) {
    auto known = std::ranges::find(rows, name, &Recipe::name);
    if (known == rows.end()) continue;
    Follow(*known, scale, painting);
    return true;
  }
  Sketch sketch(kIconSide, kIconSide, scale);
  Vector2 center{kIconSide / 2, kIconSide / 2};
  // The faces are asked only when no icon has the name. Both draw around the same centre of a
  // square of 44 units.
  if (!ThemeIcons::Draw(name, sketch, center, 0.95f) && !ThemeFaces::Draw(name, sketch, center, 20)) {
    return false;
  }
  painting.Take(sketch);
  painting.sprite.size = {kIconSide, kIconSide};
  return true;
}

const std::vector<std::string_view>& Theme::Names() {
  // Collected once, at the first call, so sets added later are missing from it. A name found in
  // two sets appears twice, and names that only ThemeFaces knows are not listed although Paint may
  // draw them.
  static const auto* names = [] {
    auto* all = new std::vector<std::string_view>;
    for (std::span<const Recipe> rows : Recipes()) {
      for (const Recipe& recipe : rows) all->push_back(recipe.name);
    }
    for (std::string_view icon : ThemeIcons::Names()) all->push_back(icon);
    return all;
  }();
  return *names;
}
