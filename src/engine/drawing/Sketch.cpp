/*
 * Builds shapes as functions that give the distance to an edge for four points at once, and paints
 * them into a picture of float colours. Combining, moving or turning a shape wraps the older
 * function in a new one and works out a box that bounds the result. Strokes turn distance into
 * coverage and lay colour over what is there, so they have to be made from the back to the front.
 * Fill, Shadow and Shade share one loop, Paint; Relief has its own, which judges blocks of pixels
 * first. Colours stay premultiplied until Pixels() turns them into bytes, and the memory of a
 * finished sketch serves the next one on the same thread.
 */
#include "engine/drawing/Sketch.h"

#include <algorithm>
#include <utility>

namespace {

using Floats = Shape::Floats;

Floats Min(Floats a, Floats b) {
  return a < b ? a : b;
}
Floats Max(Floats a, Floats b) {
  return a > b ? a : b;
}
Floats Abs(Floats a) {
  return Max(a, -a);
}
Floats Within01(Floats a) {
  return Min(Max(a, Floats{}), Floats{} + 1);
}
Floats Root(Floats a) {
  return Floats{std::sqrt(a[0]), std::sqrt(a[1]), std::sqrt(a[2]), std::sqrt(a[3])};
}

// A part of an outline, prepared for many points.
struct Side {
  Vector2 start, along;
  float bySquare;  // 1 / its length squared

  Side(Vector2 from, Vector2 to) : start(from), along(to - from) {
    // The lower limit keeps the division finite for a side without length. Its `along` is 0, so
    // the share comes out 0 and the distance is that to the single point.
    bySquare = 1 / std::max(along.x * along.x + along.y * along.y, 1e-9f);
  }
  Floats SquareDistance(Floats x, Floats y) const {
    x -= start.x;
    y -= start.y;
    // How far along the side its nearest point lies, kept to its ends. From (0, 0) to (4, 0), the
    // point (6, 3) gives 24 / 16 = 1.5, hence 1, and a squared distance of 2 * 2 + 3 * 3 = 13.
    const Floats share = Within01((x * along.x + y * along.y) * bySquare);
    x -= share * along.x;
    y -= share * along.y;
    return x * x + y * y;
  }
};

}  // namespace

// Without known bounds the shape counts as endless, so a stroke visits the whole picture. Each
// call runs the function four times, even for a single point.
Shape::Shape(std::function<float(Vector2)> single)
    : Shape(
          [single = std::move(single)](Floats x, Floats y) {
            return Floats{single({x[0], y[0]}), single({x[1], y[1]}), single({x[2], y[2]}),
                          single({x[3], y[3]})};
          },
          Bounds()) {}

Shape::Bounds Shape::Around(const std::vector<Vector2>& points) {
  if (points.empty()) return {};
  Bounds all{points[0], points[0]};
  for (Vector2 p : points) {
    all.low = {std::min(all.low.x, p.x), std::min(all.low.y, p.y)};
    all.high = {std::max(all.high.x, p.x), std::max(all.high.y, p.y)};
  }
  return all;
}

Shape Shape::Circle(Vector2 center, float radius) {
  return Shape(
      [=](Floats x, Floats y) {
        x -= center.x;
        y -= center.y;
        return Root(x * x + y * y) - radius;
      },
      Bounds{center, center}.Grown(radius));
}

Shape Shape::Box(const Rect& area, float cornerRadius) {
  Vector2 center = area.Center();
  // A corner can't be rounder than half the shorter side. An area of 10 by 4 with a radius of 3
  // gets 2, which leaves an inner box of half size (3, 0). A point 6 to the right of the middle
  // then gives 3 + 0 - 2 = 1, as the edge lies at 5.
  float radius = std::min({cornerRadius, area.width / 2, area.height / 2});
  Vector2 half{area.width / 2 - radius, area.height / 2 - radius};
  return Shape(
      [=](Floats x, Floats y) {
        x = Abs(x - center.x) - half.x;
        y = Abs(y - center.y) - half.y;
        const Floats beside = Max(x, Floats{}), above = Max(y, Floats{});
        return Root(beside * beside + above * above) + Min(Max(x, y), Floats{}) - radius;
      },
      Bounds{{area.x, area.y}, {area.Right(), area.Top()}});
}

Shape Shape::Line(std::initializer_list<Vector2> points, float width) {
  std::vector<Side> sides;
  for (const Vector2* point = points.begin(); point + 1 < points.end(); ++point) {
    sides.emplace_back(point[0], point[1]);
  }
  return Shape(
      [sides = std::move(sides), width](Floats x, Floats y) {
        Floats nearest = Floats{} + 1e9f;
        for (const Side& side : sides) nearest = Min(nearest, side.SquareDistance(x, y));
        return Root(nearest) - width / 2;
      },
      Around(points).Grown(width / 2));
}

Shape Shape::Polygon(std::vector<Vector2> points) {
  struct Edge : Side {
    float endY;   // exactly the next one's start
    float slope;  // x over y
  };
  std::vector<Edge> edges;
  for (size_t i = 0, j = points.size() - 1; i < points.size(); j = i++) {
    const Side side(points[j], points[i]);
    edges.push_back({side, points[i].y, side.along.y != 0 ? side.along.x / side.along.y : 0});
  }
  Bounds bounds = Around(points);
  return Shape(
      [edges = std::move(edges)](Floats x, Floats y) {
        Floats nearest = Floats{} + 1e9f;
        pixels::Ints isInside{};
        for (const Edge& edge : edges) {
          nearest = Min(nearest, edge.SquareDistance(x, y));
          // Each side that a ray from the point towards higher x crosses flips the mask, so an odd
          // number means inside, and parts that overlap leave holes. A corner's height must be the
          // same number in both its sides, or a ray through it could count twice or not at all;
          // hence endY instead of start plus along.
          isInside ^=
              ((edge.start.y > y) ^ (edge.endY > y)) & (x - edge.start.x < edge.slope * (y - edge.start.y));
        }
        nearest = Root(nearest);
        return isInside ? -nearest : nearest;
      },
      bounds);
}

Shape Shape::Star(Vector2 center, int rays, float outer, float inner, float degrees) {
  std::vector<Vector2> points;
  for (int i = 0; i < 2 * rays; ++i) {
    float angle = (degrees + 180.0f * static_cast<float>(i) / static_cast<float>(rays)) * kDegree;
    points.push_back(center + Vector2{std::cos(angle), std::sin(angle)} * (i % 2 ? inner : outer));
  }
  return Polygon(std::move(points));
}

Shape Shape::Grown(float by) const {
  return Shape([d = distance, by](Floats x, Floats y) { return d(x, y) - by; }, bounds.Grown(by));
}
Shape Shape::Edge(float width) const {
  return Shape([d = distance, width](Floats x, Floats y) { return Abs(d(x, y)) - width / 2; },
               bounds.Grown(width / 2));
}
Shape Shape::Moved(Vector2 by) const {
  return Shape([d = distance, by](Floats x, Floats y) { return d(x - by.x, y - by.y); },
               {bounds.low + by, bounds.high + by});
}
Shape Shape::Scaled(float factor) const {
  // The distance is measured in the old size, so it is multiplied back to stay in units; strokes
  // rely on that for edges one pixel soft. The factor must be above 0.
  return Shape([d = distance, factor](Floats x, Floats y) { return d(x / factor, y / factor) * factor; },
               {bounds.low * factor, bounds.high * factor});
}
Shape Shape::Turned(float degrees, Vector2 around) const {
  float c = std::cos(degrees * kDegree), s = std::sin(degrees * kDegree);
  std::vector<Vector2> corners;
  for (float x : {bounds.low.x, bounds.high.x}) {
    for (float y : {bounds.low.y, bounds.high.y}) {
      Vector2 from = Vector2{x, y} - around;
      corners.push_back(around + Vector2{from.x * c - from.y * s, from.x * s + from.y * c});
    }
  }
  return Shape(
      [d = distance, c, s, around](Floats x, Floats y) {
        x -= around.x;
        y -= around.y;
        return d(around.x + x * c + y * s, around.y + y * c - x * s);
      },
      Around(corners));
}

Shape operator|(const Shape& a, const Shape& b) {
  return Shape([a, b](Floats x, Floats y) { return Min(a.At(x, y), b.At(x, y)); },
               {{std::min(a.bounds.low.x, b.bounds.low.x), std::min(a.bounds.low.y, b.bounds.low.y)},
                {std::max(a.bounds.high.x, b.bounds.high.x), std::max(a.bounds.high.y, b.bounds.high.y)}});
}
Shape operator&(const Shape& a, const Shape& b) {
  return Shape([a, b](Floats x, Floats y) { return Max(a.At(x, y), b.At(x, y)); },
               {{std::max(a.bounds.low.x, b.bounds.low.x), std::max(a.bounds.low.y, b.bounds.low.y)},
                {std::min(a.bounds.high.x, b.bounds.high.x), std::min(a.bounds.high.y, b.bounds.high.y)}});
}
Shape operator-(const Shape& a, const Shape& b) {
  return Shape([a, b](Floats x, Floats y) { return Max(a.At(x, y), -b.At(x, y)); }, a.bounds);
}

namespace {

// Fresh memory costs more than the strokes of a small picture, so that of the last one serves the next.
struct Used {
  std::vector<Color> paint;
  std::vector<uint32_t> pixels;
};
// One per thread, so sketches on several threads don't share memory. A second sketch alive on the
// same thread finds the vectors empty and allocates its own.
thread_local Used used;

}  // namespace

// Even a picture of no size gets one pixel. `scale` has to stay declared before `columns` and
// `rows`, whose initial values read it.
Sketch::Sketch(float width, float height, float pixelsPerUnit)
    : width(width),
      height(height),
      scale(pixelsPerUnit),
      columns(std::max(static_cast<int>(std::lround(width * scale)), 1)),
      rows(std::max(static_cast<int>(std::lround(height * scale)), 1)),
      paint(std::move(used.paint)),
      pixels(std::move(used.pixels)) {
  paint.assign(static_cast<size_t>(columns) * rows, Color{0, 0, 0, 0});
}

Sketch::~Sketch() {
  constexpr size_t kMost = 512 * 512;
  if (paint.size() <= kMost) used = {std::move(paint), std::move(pixels)};
}

// The middles of four pixels side by side.
Shape::Floats Sketch::ColumnsAt(int column) const {
  return (static_cast<float>(column) + Floats{0.5f, 1.5f, 2.5f, 3.5f}) / scale;
}

void Sketch::Over(Color& below, const Color& color, float alpha) {
  // The colour's own alpha is dropped here, so a caller has to include it in `alpha` if it is to
  // count: Paint does, Relief doesn't.
  if (alpha > 0) below = color.WithAlpha(1) * alpha + below * (1 - alpha);
}

template<class Cover>
void Sketch::Paint(const Cover& cover, const Color& top, const Color& bottom, Rect area, const Shape& shape,
                   float reach) {
  if (area.height <= 0) area = {0, 0, width, height};
  auto within = [&](float value, int most) {
    return static_cast<int>(std::clamp(value, 0.0f, static_cast<float>(most)));
  };
  // Two pixels more than the reach: half a pixel of the soft edge lies outside the shape, and the
  // conversion to whole pixels below cuts fractions off.
  const Shape::Bounds b = shape.bounds.Grown(reach + 2 / scale);
  int first = within(b.low.x * scale, columns), last = within(b.high.x * scale, columns);
  // Rows count down while y goes up, so the upper bound gives the first row. With a height of 10
  // and 2 pixels a unit, a shape from y = 3 to 7 takes rows 6 to 13, before the margin.
  int upper = within((height - b.high.y) * scale, rows), lower = within((height - b.low.y) * scale, rows);
  for (int row = upper; row < lower; ++row) {
    float y = height - (static_cast<float>(row) + 0.5f) / scale;
    Color color = Lerp(bottom, top, Clamp01((y - area.y) / area.height));
    for (int column = first; column < last; column += 4) {
      const Floats alphas = cover(ColumnsAt(column), Floats{} + y) * color.a;
      for (int i = 0; i < std::min(last - column, 4); ++i) {
        Over(paint[static_cast<size_t>(row) * columns + column + i], color, alphas[i]);
      }
    }
  }
}

void Sketch::Fill(const Shape& shape, const Color& top, const Color& bottom, const Rect& area) {
  // The distance in pixels becomes coverage: 0.5 when the edge runs through the pixel's middle, 1
  // from half a pixel inside, 0 from half a pixel outside.
  auto cover = [&](Floats x, Floats y) { return Within01(0.5f - shape.At(x, y) * scale); };
  Paint(cover, top, bottom, area, shape, 0);
}

void Sketch::Shadow(const Shape& shape, float reach, const Color& color) {
  auto cover = [&](Floats x, Floats y) {
    // Full strength also covers the whole inside, so a shadow has to be drawn before its shape.
    // Half way to `reach` the square leaves 0.25.
    const Floats left = Within01(1 - shape.At(x, y) / reach);
    return left * left;
  };
  Paint(cover, color, color, {}, shape, reach);
}

void Sketch::Shade(const Shape& shape, float reach, const Color& color) {
  auto cover = [&](Floats x, Floats y) {
    const Floats distance = shape.At(x, y), left = Within01(1 + distance / reach);
    return left * left * Within01(0.5f - distance * scale);
  };
  Paint(cover, color, color, {}, shape, 0);
}

void Sketch::Relief(const Shape& shape, const Color& top, const Color& bottom, float size) {
  constexpr Color kRim = Color::Rgb(0x1f130c), kGlint{1, 0.98f, 0.86f, 1}, kGloom{0.12f, 0.05f, 0.03f, 1};
  constexpr float kLight = 0.62f, kShade = 0.42f, kShadow = 0.4f;
  constexpr int kBlock = 8;
  const Vector2 toLight{-0.45f, 0.89f};
  const float rim = 1.7f * size, reach = 5 * size, bevel = 4.2f * size, step = 0.8f * size;
  const Shape::Bounds& b = shape.bounds;
  const float low = std::max(b.low.y, 0.0f), high = std::min(b.high.y, height);
  auto lineAt = [&](int row) { return height - (static_cast<float>(row) + 0.5f) / scale; };
  auto faceAt = [&](float y) { return Lerp(bottom, top, Clamp01((y - low) / std::max(high - low, 1.0f))); };
  // Four pixels side by side, or fewer.
  auto put = [&](int column, int row, int count) {
    const Floats x = ColumnsAt(column), y = Floats{} + lineAt(row);
    const Floats distances = shape.At(x, y), insides = Within01(0.5f - distances * scale);
    const Floats shadows = Within01(1 - distances / reach), rims = Within01(0.5f - (distances - rim) * scale);
    Floats strengths{};
    if (insides[0] + insides[1] + insides[2] + insides[3] > 0) {
      const Floats depths = Within01(1 + distances / bevel);
      // How much the distance grows on a short step towards the light, about -1 to 1: positive
      // where the nearest edge faces it. The squared depths let this fade from the edge to nothing
      // at `bevel` inside.
      const Floats facing = (shape.At(x + toLight.x * step, y + toLight.y * step) - distances) / step;
      strengths = facing * depths * depths;
    }
    const Color face = faceAt(y[0]);
    for (int i = 0; i < count; ++i) {
      Color& below = paint[static_cast<size_t>(row) * columns + column + i];
      if (insides[i] < 1) {
        Over(below, kRim, shadows[i] * shadows[i] * kShadow);
        Over(below, kRim, rims[i]);
      }
      if (insides[i] <= 0) continue;
      const bool isLit = strengths[i] > 0;
      const float strength = Clamp01(strengths[i] * (isLit ? kLight : -kShade));
      Over(below, Lerp(face, isLit ? kGlint : kGloom, strength), insides[i]);
    }
  };
  // Most of a picture lies far outside a piece or deep inside, which the middle of a block tells for all of
  // it.
  const float halfBlock = 0.75f * kBlock / scale, more = reach + halfBlock;
  for (int upper = 0; upper < rows; upper += kBlock) {
    const float y = lineAt(upper + kBlock / 2);
    if (y < b.low.y - more || y > b.high.y + more) continue;
    for (int left = 0; left < columns; left += kBlock) {
      const float x = (static_cast<float>(left + kBlock / 2) + 0.5f) / scale;
      if (x < b.low.x - more || x > b.high.x + more) continue;
      // halfBlock is six pixels, more than the 4 * 1.41 = 5.7 from the pixel that stands for the
      // middle to the farthest one of the block. This presumes distances that change by at most
      // one per unit; with steeper ones a shape could lose blocks or get them filled flat.
      const float distance = shape.At({x, y});
      if (distance > more) continue;
      const bool isDeep = distance < -bevel - halfBlock;
      const int right = std::min(left + kBlock, columns);
      for (int row = upper; row < std::min(upper + kBlock, rows); ++row) {
        if (isDeep) {
          std::fill_n(&paint[static_cast<size_t>(row) * columns + left], right - left,
                      faceAt(lineAt(row)).WithAlpha(1));
          continue;
        }
        for (int column = left; column < right; column += 4) put(column, row, std::min(right - column, 4));
      }
    }
  }
}

const std::vector<uint32_t>& Sketch::Pixels() {
  pixels.resize(paint.size());
  std::ranges::transform(paint, pixels.begin(), [](const Color& color) {
    float alpha = Clamp01(color.a);
    auto channel = [&](float value) {
      // Undoes the premultiplying: red 0.25 at alpha 0.5 becomes 0.5 and then 128. A clear pixel
      // has no colour to regain and would divide by 0.
      return static_cast<uint32_t>(Clamp01(alpha > 0 ? value / alpha : 0) * 255 + 0.5f);
    };
    return static_cast<uint32_t>(alpha * 255 + 0.5f) << 24 | channel(color.b) << 16 | channel(color.g) << 8 |
           channel(color.r);
  });
  return pixels;
}

std::shared_ptr<Texture> Sketch::Finish() {
  return Texture::FromPixels(columns, rows, Pixels().data());
}
