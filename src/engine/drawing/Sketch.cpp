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
float DistanceToLine(Vector2 p, Vector2 a, Vector2 b) {
  Vector2 along = b - a, to = p - a;
  float square = along.x * along.x + along.y * along.y;
  float t = square > 0 ? Clamp01((to.x * along.x + to.y * along.y) / square) : 0;
  return (to - along * t).Length();
}
}  // namespace

Shape Shape::Line(std::initializer_list<Vector2> points, float width) {
  return Shape(
      [corners = std::vector<Vector2>(points), width](Vector2 p) {
        float nearest = 1e9f;
        for (size_t i = 1; i < corners.size(); ++i) {
          nearest = std::min(nearest, DistanceToLine(p, corners[i - 1], corners[i]));
        }
        return nearest - width / 2;
      },
      Around(points).Grown(width / 2));
}

Shape Shape::Polygon(std::vector<Vector2> points) {
  Bounds bounds = Around(points);
  return Shape(
      [corners = std::move(points)](Vector2 p) {
        float nearest = 1e9f;
        bool isInside = false;
        for (size_t i = 0, j = corners.size() - 1; i < corners.size(); j = i++) {
          Vector2 a = corners[j], b = corners[i];
          nearest = std::min(nearest, DistanceToLine(p, a, b));
          if ((a.y > p.y) != (b.y > p.y) && p.x < a.x + (b.x - a.x) * (p.y - a.y) / (b.y - a.y))
            isInside = !isInside;
        }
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
  return Shape([d = distance, c, s, around](Vector2 p) {
    Vector2 from = p - around;
    return d(around + Vector2{from.x * c + from.y * s, from.y * c - from.x * s});
  });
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
