#include "engine/drawing/Sketch.h"

Shape::Shape(Distance distance) : Shape(std::move(distance), Bounds()) {}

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
  return Shape([=](Vector2 p) { return (p - center).Length() - radius; },
               Bounds{center, center}.Grown(radius));
}

Shape Shape::Box(const Rect& area, float cornerRadius) {
  Vector2 center = area.Center();
  float radius = std::min({cornerRadius, area.width / 2, area.height / 2});
  Vector2 half{area.width / 2 - radius, area.height / 2 - radius};
  return Shape(
      [=](Vector2 p) {
        float x = std::abs(p.x - center.x) - half.x, y = std::abs(p.y - center.y) - half.y;
        return Vector2{std::max(x, 0.0f), std::max(y, 0.0f)}.Length() + std::min(std::max(x, y), 0.0f) -
               radius;
      },
      Bounds{{area.x, area.y}, {area.Right(), area.Top()}});
}

namespace {
float SquareDistance(Vector2 p, Vector2 a, Vector2 b) {
  Vector2 along = b - a, to = p - a;
  float square = along.x * along.x + along.y * along.y;
  float t = square > 0 ? Clamp01((to.x * along.x + to.y * along.y) / square) : 0;
  Vector2 left = to - along * t;
  return left.x * left.x + left.y * left.y;
}
}  // namespace

Shape Shape::Line(std::initializer_list<Vector2> points, float width) {
  return Shape(
      [corners = std::vector<Vector2>(points), width](Vector2 p) {
        float nearest = 1e9f;
        for (size_t i = 1; i < corners.size(); ++i) {
          nearest = std::min(nearest, SquareDistance(p, corners[i - 1], corners[i]));
        }
        return std::sqrt(nearest) - width / 2;
      },
      Around(points).Grown(width / 2));
}

Shape Shape::Polygon(std::vector<Vector2> points) {
  struct Side {
    Vector2 start, along;
    float endY;      // exactly the next one's start
    float bySquare;  // 1 / its length squared
  };
  std::vector<Side> sides;
  for (size_t i = 0, j = points.size() - 1; i < points.size(); j = i++) {
    Vector2 along = points[i] - points[j];
    float square = along.x * along.x + along.y * along.y;
    sides.push_back({points[j], along, points[i].y, 1 / std::max(square, 1e-9f)});
  }
  Bounds bounds = Around(points);
  return Shape(
      [sides = std::move(sides)](Vector2 p) {
        float nearest = 1e9f;
        bool isInside = false;
        for (const auto& [start, along, endY, bySquare] : sides) {
          Vector2 to = p - start;
          Vector2 left = to - along * Clamp01((to.x * along.x + to.y * along.y) * bySquare);
          nearest = std::min(nearest, left.x * left.x + left.y * left.y);
          if ((start.y > p.y) != (endY > p.y) && to.x < along.x * to.y / along.y) isInside = !isInside;
        }
        nearest = std::sqrt(nearest);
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
  return Shape([d = distance, by](Vector2 p) { return d(p) - by; }, bounds.Grown(by));
}
Shape Shape::Edge(float width) const {
  return Shape([d = distance, width](Vector2 p) { return std::abs(d(p)) - width / 2; },
               bounds.Grown(width / 2));
}
Shape Shape::Moved(Vector2 by) const {
  return Shape([d = distance, by](Vector2 p) { return d(p - by); }, {bounds.low + by, bounds.high + by});
}
Shape Shape::Scaled(float factor) const {
  return Shape([d = distance, factor](Vector2 p) { return d(p / factor) * factor; },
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
      [d = distance, c, s, around](Vector2 p) {
        Vector2 from = p - around;
        return d(around + Vector2{from.x * c + from.y * s, from.y * c - from.x * s});
      },
      Around(corners));
}

Shape operator|(const Shape& a, const Shape& b) {
  return Shape([a, b](Vector2 p) { return std::min(a.At(p), b.At(p)); },
               {{std::min(a.bounds.low.x, b.bounds.low.x), std::min(a.bounds.low.y, b.bounds.low.y)},
                {std::max(a.bounds.high.x, b.bounds.high.x), std::max(a.bounds.high.y, b.bounds.high.y)}});
}
Shape operator&(const Shape& a, const Shape& b) {
  return Shape([a, b](Vector2 p) { return std::max(a.At(p), b.At(p)); },
               {{std::max(a.bounds.low.x, b.bounds.low.x), std::max(a.bounds.low.y, b.bounds.low.y)},
                {std::min(a.bounds.high.x, b.bounds.high.x), std::min(a.bounds.high.y, b.bounds.high.y)}});
}
Shape operator-(const Shape& a, const Shape& b) {
  return Shape([a, b](Vector2 p) { return std::max(a.At(p), -b.At(p)); }, a.bounds);
}

Sketch::Sketch(float width, float height, float pixelsPerUnit)
    : width(width),
      height(height),
      scale(pixelsPerUnit),
      columns(std::max(static_cast<int>(std::lround(width * scale)), 1)),
      rows(std::max(static_cast<int>(std::lround(height * scale)), 1)),
      paint(static_cast<size_t>(columns) * rows, Color{0, 0, 0, 0}) {}

template<class Cover>
void Sketch::Paint(const Cover& cover, const Color& top, const Color& bottom, Rect area, const Shape& shape,
                   float reach) {
  if (area.height <= 0) area = {0, 0, width, height};
  auto within = [&](float value, int most) {
    return static_cast<int>(std::clamp(value, 0.0f, static_cast<float>(most)));
  };
  const Shape::Bounds b = shape.bounds.Grown(reach + 2 / scale);
  int first = within(b.low.x * scale, columns), last = within(b.high.x * scale, columns);
  int upper = within((height - b.high.y) * scale, rows), lower = within((height - b.low.y) * scale, rows);
  for (int row = upper; row < lower; ++row) {
    float y = height - (static_cast<float>(row) + 0.5f) / scale;
    Color color = Lerp(bottom, top, Clamp01((y - area.y) / area.height));
    for (int column = first; column < last; ++column) {
      float alpha = cover(Vector2{(static_cast<float>(column) + 0.5f) / scale, y}) * color.a;
      if (alpha <= 0) continue;
      Color& below = paint[static_cast<size_t>(row) * columns + column];
      below = color.WithAlpha(1) * alpha + below * (1 - alpha);
    }
  }
}

void Sketch::Fill(const Shape& shape, const Color& top, const Color& bottom, const Rect& area) {
  Paint([&](Vector2 p) { return Clamp01(0.5f - shape.At(p) * scale); }, top, bottom, area, shape, 0);
}

void Sketch::Shadow(const Shape& shape, float reach, const Color& color) {
  auto cover = [&](Vector2 p) {
    float left = Clamp01(1 - shape.At(p) / reach);
    return left * left;
  };
  Paint(cover, color, color, {}, shape, reach);
}

void Sketch::Shade(const Shape& shape, float reach, const Color& color) {
  auto cover = [&](Vector2 p) {
    float distance = shape.At(p), left = Clamp01(1 + distance / reach);
    return left * left * Clamp01(0.5f - distance * scale);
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
  auto place = [&](int column, int row) {
    return Vector2{(static_cast<float>(column) + 0.5f) / scale,
                   height - (static_cast<float>(row) + 0.5f) / scale};
  };
  auto over = [](Color& below, const Color& color, float alpha) {
    if (alpha > 0) below = color.WithAlpha(1) * alpha + below * (1 - alpha);
  };
  auto face = [&](Vector2 p) { return Lerp(bottom, top, Clamp01((p.y - low) / std::max(high - low, 1.0f))); };
  auto pixel = [&](Vector2 p, Color& below) {
    float distance = shape.At(p), inside = Clamp01(0.5f - distance * scale);
    if (inside < 1) {
      float shadow = Clamp01(1 - distance / reach);
      over(below, kRim, shadow * shadow * kShadow);
      over(below, kRim, Clamp01(0.5f - (distance - rim) * scale));
    }
    if (inside <= 0) return;
    float depth = Clamp01(1 + distance / bevel), facing = (shape.At(p + toLight * step) - distance) / step;
    float strength = facing * depth * depth * (facing > 0 ? kLight : -kShade);
    over(below, Lerp(face(p), facing > 0 ? kGlint : kGloom, Clamp01(strength)), inside);
  };
  // Most of a picture lies far outside a piece or deep inside, which the middle of a block tells for all of
  // it.
  const float halfBlock = 0.75f * kBlock / scale;
  for (int top = 0; top < rows; top += kBlock) {
    for (int left = 0; left < columns; left += kBlock) {
      Vector2 middle = place(left + kBlock / 2, top + kBlock / 2);
      float more = reach + halfBlock;
      if (middle.x < b.low.x - more || middle.x > b.high.x + more || middle.y < b.low.y - more ||
          middle.y > b.high.y + more) {
        continue;
      }
      float distance = shape.At(middle);
      if (distance > more) continue;
      bool isDeep = distance < -bevel - halfBlock;
      for (int row = top; row < std::min(top + kBlock, rows); ++row) {
        for (int column = left; column < std::min(left + kBlock, columns); ++column) {
          Color& below = paint[static_cast<size_t>(row) * columns + column];
          if (isDeep) {
            below = face(place(column, row)).WithAlpha(1);
          } else {
            pixel(place(column, row), below);
          }
        }
      }
    }
  }
}

const std::vector<uint32_t>& Sketch::Pixels() {
  pixels.clear();
  for (const Color& color : paint) {
    float alpha = Clamp01(color.a);
    auto channel = [&](float value) {
      return static_cast<uint32_t>(Clamp01(alpha > 0 ? value / alpha : 0) * 255 + 0.5f);
    };
    pixels.push_back(static_cast<uint32_t>(alpha * 255 + 0.5f) << 24 | channel(color.b) << 16 |
                     channel(color.g) << 8 | channel(color.r));
  }
  return pixels;
}

std::shared_ptr<Texture> Sketch::Finish() {
  return Texture::FromPixels(columns, rows, Pixels().data());
}
