// The first picture that a player sees: an evening over the mesas, and the game's name as a golden sign.
#include "engine/drawing/Sketch.h"
#include "engine/theme/Theme.h"

namespace {

constexpr Color Rgb(uint32_t rgb, float alpha = 1) {
  return Color::Rgb(rgb, alpha);
}

// Rock with a flat top and steep sides that stands on lower slopes.
Shape Mesa(float left, float width, float foot, float height) {
  // Both axes are parts of the mesa's own size, and the slopes reach beyond `width`: with left 84
  // and width 30 the rock spans 73.5 to 126.
  auto at = [&](float x, float y) { return Vector2{left + width * x, foot + height * y}; };
  return Shape::Polygon({at(-0.35f, 0), at(-0.08f, 0.34f), at(0.02f, 0.4f), at(0.06f, 0.94f), at(0.2f, 1),
                         at(0.55f, 0.97f), at(0.58f, 0.86f), at(0.9f, 0.84f), at(0.95f, 0.4f),
                         at(1.08f, 0.32f), at(1.4f, 0)});
}

// Fills the screen, so it is painted several times as large as it is written.
struct Fine {
  // Evening is laid out on 334 by 188 units and painted on 668 by 376. Shapes, gradient areas and
  // shadow reaches have to grow together, or the colours would slip against the outlines.
  static constexpr float kTimes = 2;
  Sketch& sketch;
  void Fill(const Shape& shape, const Color& top, const Color& bottom, const Rect& area) const {
    sketch.Fill(shape.Scaled(kTimes), top, bottom,
                {area.x * kTimes, area.y * kTimes, area.width * kTimes, area.height * kTimes});
  }
  void Shadow(const Shape& shape, float reach, const Color& color) const {
    sketch.Shadow(shape.Scaled(kTimes), reach * kTimes, color);
  }
};

void Evening(Sketch& fine, const Rect& whole) {
  const Fine sketch{fine};
  const Rect area{0, 0, whole.width / Fine::kTimes, whole.height / Fine::kTimes};
  constexpr struct {
    float height;
    uint32_t color;
  } kSky[] = {{0, 0xffdf9a},     {0.3f, 0xffc677},  {0.46f, 0xf79a5e},
              {0.64f, 0xc9677a}, {0.82f, 0x7a5593}, {1, 0x40407e}};
  // Six colours make five bands, the last entry only ending the one before it. The first band is
  // 0.3 * 188 = 56.4 high.
  for (size_t i = 0; i + 1 < std::size(kSky); ++i) {
    const Rect band{0, area.height * kSky[i].height, area.width,
                    area.height * (kSky[i + 1].height - kSky[i].height)};
    // The box overlaps its neighbours by half a unit so that no seam shows, while the gradient
    // keeps to the true band and meets the next one in the same colour.
    sketch.Fill(Shape::Box({band.x, band.y - 0.5f, band.width, band.height + 1}), Rgb(kSky[i + 1].color),
                Rgb(kSky[i].color), band);
  }
  const float horizon = area.height * 0.3f;
  const Vector2 sun{area.width * 0.71f, horizon + 22};
  // A circle without a radius leaves only its glow.
  sketch.Shadow(Shape::Circle(sun, 0), 130, Rgb(0xffe9a8, 0.75f));
  sketch.Shadow(Shape::Circle(sun, 12), 26, Rgb(0xfff3c8, 0.8f));
  sketch.Fill(Shape::Circle(sun, 13), Rgb(0xfffbe4), Rgb(0xffe9a4), {0, sun.y - 13, 1, 26});
  // Long thin clouds, lit from below.
  constexpr struct {
    float x, y, half, thick;
  } kStreaks[] = {{60, 96, 52, 2.2f},   {104, 101, 40, 1.8f}, {30, 113, 44, 2},     {196, 108, 46, 2},
                  {232, 103, 34, 1.6f}, {262, 117, 40, 2.2f}, {150, 122, 56, 2.4f}, {310, 92, 34, 1.6f}};
  for (const auto& streak : kStreaks) {
    const Vector2 at{streak.x, streak.y};
    const Shape lens =
        Shape::Polygon({at - Vector2{streak.half, 0}, at + Vector2{-streak.half * 0.2f, streak.thick},
                        at + Vector2{streak.half, 0.8f}, at - Vector2{0, streak.thick * 0.6f}});
    sketch.Shadow(lens, 4, Rgb(0xe88a80, 0.45f));
    // Heights grow upwards, so this brighter glow lies a little under the cloud.
    sketch.Shadow(lens.Moved({0, -0.8f}), 1.6f, Rgb(0xffe0b0, 0.6f));
  }
  // One gradient area for both rows of rocks: equal heights get equal light, however tall the
  // single mesa is.
  const Rect rocks{0, horizon - 6, 1, 60};
  for (const auto& [left, width, height] : {std::tuple{-12.0f, 46.0f, 36.0f},
                                            {84.0f, 30.0f, 26.0f},
                                            {176.0f, 24.0f, 22.0f},
                                            {292.0f, 40.0f, 32.0f}}) {
    sketch.Fill(Mesa(left, width, horizon - 4, height), Rgb(0xa9586a), Rgb(0xf0a070), rocks);
  }
  for (const auto& [left, width, height] :
       {std::tuple{34.0f, 40.0f, 44.0f}, {128.0f, 22.0f, 30.0f}, {252.0f, 34.0f, 40.0f}}) {
    const Shape mesa = Mesa(left, width, horizon - 8, height);
    sketch.Fill(mesa, Rgb(0x7c3f58), Rgb(0xd07a5c), rocks);
    for (float layer : {0.52f, 0.66f, 0.73f, 0.88f}) {  // of harder stone
      // Three widths, from one left of the rock, cover its slopes as well. The intersection below
      // then trims the strip to the outline.
      const Rect band{left - width, horizon - 8 + height * layer, width * 3, 0.9f};
      sketch.Fill(mesa & Shape::Box(band), Rgb(0x5a2c48, 0.3f), Rgb(0x5a2c48, 0.3f), band);
    }
  }
  const Rect land{0, 0, area.width, horizon};
  // Painted last, as it has to hide the feet of the mesas, which start 4 and 8 units below the
  // horizon.
  sketch.Fill(Shape::Box(land), Rgb(0xd98a5a), Rgb(0x8a9a4e), {0, horizon * 0.4f, 1, horizon * 0.6f});
}

// Over the town: the haze at the horizon, and dusk that falls on the land before it.
void Dusk(Sketch& sketch, const Rect& area) {
  // At a height of 120 the bands meet at 90 and 48. Colour and opacity agree on both sides of each
  // seam, 0.4 at the upper and 0.24 at the lower, so a change to one band needs the same change in
  // its neighbour.
  const float horizon = area.height * 0.75f;
  sketch.Fill(Shape::Box({0, horizon, area.width, area.height - horizon}), Rgb(0xffa862, 0),
              Rgb(0xffa862, 0.4f), {0, horizon, 1, area.height - horizon});
  const float near = area.height * 0.4f;
  sketch.Fill(Shape::Box({0, near, area.width, horizon - near}), Rgb(0xffa862, 0.4f), Rgb(0xc0603c, 0.24f),
              {0, near, 1, horizon - near});
  sketch.Fill(Shape::Box({0, 0, area.width, near}), Rgb(0xc0603c, 0.24f), Rgb(0x4a1f3c, 0.6f),
              {0, 0, 1, near});
}

// Letters as on the front of a saloon: heavy stems that end in slabs.
struct Letters {
  float x, foot, height;  // of the next letter
  // A slab sticks out by kOut on both sides of its stem and is 13 + 2 * 4.5 = 22 wide. That is why
  // letters start with Stem(5): the slab then begins at 0.5, still right of `x`.
  static constexpr float kStem = 13, kSlab = 7.5f, kOut = 4.5f;

  Shape Box(float left, float low, float width, float high) const {
    return Shape::Box({x + left, foot + low, width, high}, 1.2f);
  }
  // With a thorn on either side of its middle.
  Shape Stem(float left) const {
    const float middle = foot + height / 2, from = x + left, to = from + kStem;
    return Box(left, 0, kStem, height) | Slab(left, 0) | Slab(left, height - kSlab) |
           Shape::Polygon({{from - 3.5f, middle},
                           {from + 3, middle + 7},
                           {to - 3, middle + 7},
                           {to + 3.5f, middle},
                           {to - 3, middle - 7},
                           {from + 3, middle - 7}});
  }
  Shape Slab(float left, float low) const { return Box(left - kOut, low, kStem + 2 * kOut, kSlab); }
  Shape Beam(Vector2 from, Vector2 to, float width = kStem) const {
    // The ends are level and `width` is measured along them, so a slanting beam looks thinner than
    // an upright one of the same width.
    const float half = width / 2;
    return Shape::Polygon({{x + from.x - half, foot + from.y},
                           {x + to.x - half, foot + to.y},
                           {x + to.x + half, foot + to.y},
                           {x + from.x + half, foot + from.y}});
  }
  // The right half of a ring, from `low` to `high`.
  Shape Bowl(float left, float low, float high, float width) const {
    // Builds a whole ring around `left`, twice `width` across, and cuts away its left half at the
    // end. The hollow leaves a stem's thickness at the side and a little more than a slab's above
    // and below.
    const float tall = high - low;
    const Shape outer =
        Shape::Box({x + left - width, foot + low, 2 * width, tall}, std::min(tall / 2, width) * 0.8f);
    const Shape inner = Shape::Box(
        {x + left - width + kStem, foot + low + kSlab + 1, 2 * (width - kStem), tall - 2 * kSlab - 2},
        std::min(tall / 2 - kSlab, width - kStem) * 0.7f);
    return (outer - inner) & Box(left, low, width + 2, tall);
  }
  // Its shape, and how wide it is.
  std::pair<Shape, float> Draw(char letter) const {
    const float h = height;
    switch (letter) {
      case 'M':
        return {Stem(5) | Stem(49) | Beam({13, h - 1}, {33, h * 0.3f}, 14) |
                    Beam({53, h - 1}, {33, h * 0.3f}, 14),
                67};
      case 'A':
        return {Beam({10, 0}, {28, h}, 12) | Beam({46, 0}, {30, h}, 15) | Box(15, h * 0.27f, 26, kSlab) |
                    Slab(3.5f, 0) | Slab(39.5f, 0) | Box(19, h - kSlab, 20, kSlab),
                57};
      case 'R':
        return {Stem(5) | Bowl(16, h * 0.42f, h, 29) | Beam({43, 0}, {27, h * 0.48f}, 14) | Slab(37, 0), 56};
      case 'C': {
        const Shape outer = Shape::Box({x + 2, foot, 44, h}, 20),
                    inner = Shape::Box(
                        {x + 2 + kStem, foot + kSlab + 1, 44 - 2 * kStem + 2, h - 2 * kSlab - 2}, 10);
        // Opens the ring on its right between 0.36 and 0.64 of the height, then sets a heavy end
        // above and below the gap.
        return {((outer - inner) - Box(30, h * 0.36f, 20, h * 0.28f)) | Box(35, h * 0.64f, 11, h * 0.3f) |
                    Box(35, h * 0.1f, 11, h * 0.26f),
                50};
      }
      case 'H':
        return {Stem(5) | Stem(37) | Box(10, h / 2 - kSlab / 2, 34, kSlab), 55};
      case 'L':
        return {Stem(5) | Box(5, 0, 39, kSlab) | Box(35, 0, 9, h * 0.34f), 48};
      case 'N':
        return {Stem(5) | Stem(41) | Beam({12, h - 1}, {46, 1}, 16), 59};
      default:
        // The letter D, and also whatever has no case of its own: a new name needs its letters
        // added above.
        return {Stem(5) | Bowl(14, 0, h, 36), 54};
    }
  }
};

// Letters of gold on a board. They are highest at both ends.
void Sign(Sketch& sketch, const Rect& area) {
  constexpr std::string_view kName = "MARCHLAND";
  constexpr float kBase = 62, kRise = 16, kSide = 26;
  const Rect board{area.x, area.y, area.width, area.height};
  const Shape plank = Shape::Box(board, 12);
  sketch.Shadow(plank.Moved({0, -5}), 14, {0, 0, 0, 0.55f});
  sketch.Fill(plank, Rgb(0x2a170d));
  // Each smaller plank covers the middle of the last, which leaves rims: dark for 2 units, gold
  // for 3.5, dark for 1.5, then the wood.
  sketch.Fill(plank.Grown(-2), Rgb(0xf3cf7e), Rgb(0x8a5a1e), board);
  sketch.Fill(plank.Grown(-5.5f), Rgb(0x2a170d));
  sketch.Fill(plank.Grown(-7), Rgb(0x7a4526), Rgb(0x4c2816), board);
  for (float y : {0.36f, 0.66f}) {  // its boards
    sketch.Fill(Shape::Box({board.x + 8, board.y + board.height * y, board.width - 16, 1.6f}),
                Rgb(0x2a170d, 0.55f));
    sketch.Fill(Shape::Box({board.x + 8, board.y + board.height * y - 1.6f, board.width - 16, 1.4f}),
                Rgb(0xc98a56, 0.3f));
  }
  sketch.Shade(plank.Grown(-7), 16, {0.08f, 0.03f, 0, 0.5f});
  float x = area.x + kSide;
  for (size_t i = 0; i < kName.size(); ++i) {
    // 0 at the fifth of nine letters and 1 at both ends. Squared, it gives heights of 78, 71, 66,
    // 63 and 62 towards the middle; the 4 has to follow the length of the name.
    const float aside = std::abs(static_cast<float>(i) - 4) / 4;
    const Letters letters{x, area.y + 22, kBase + kRise * aside * aside};
    const auto [shape, width] = letters.Draw(kName[i]);
    sketch.Shadow(shape.Moved({0, -3}), 6, {0, 0, 0, 0.6f});
    sketch.Relief(shape, Rgb(0xffe58a), Rgb(0xd98a1c), 1.1f);
    // The nine widths add up to 503 and the gaps between them to 16, so the letters end at 26 +
    // 519 = 545 of the sign's 576. Nothing here shrinks a longer name.
    x += width + 2;
  }
}

constexpr Theme::Recipe kPictures[] = {
    {"start_evening", {334 * Fine::kTimes, 188 * Fine::kTimes}, 0, 0, Evening},
    {"start_dusk", {8, 120}, 0, 0, Dusk},
    {"start_sign", {576, 122}, 0, 16, Sign},
};
// The variable exists for its initialiser, which registers the pictures during static
// initialisation. The table is constexpr and so is ready by then.
const bool kAreAdded = Theme::Add(kPictures);

}  // namespace
