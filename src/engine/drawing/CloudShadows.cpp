/*
 * Lays one grid of see-through vertices over the whole view, darkened where cloud noise is thick
 * on the ground behind them and towards the corners. Draw finds the ground under three corners of
 * the view, measures it in cloud sizes less the drift of the wind, and asks two Clouds, one coarse
 * and one fine, at each vertex. Nothing is drawn when one of those corners misses the ground.
 */
#include "engine/drawing/CloudShadows.h"

#include <cmath>

#include "engine/scene/Time.h"

REGISTER_COMPONENT(CloudShadows)

namespace {

// The same for a place at every frame, 0 to 1.
float Chance(int x, int y) {
  // Unsigned, so that negative places and products that grow too large simply wrap.
  auto bits = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
  bits = (bits ^ (bits >> 13)) * 1274126177u;
  return static_cast<float>((bits ^ (bits >> 16)) & 0xFFFF) / 65535.0f;
}

float Soft(float t) {
  t = Clamp01(t);
  return t * t * (3 - 2 * t);
}

// How thick the clouds are at a place: 0 to 1, with its waves about one unit apart. The next place mostly
// lies between the same chances.
class Clouds {
 public:
  float At(Vector2 at) {
    const float left = std::floor(at.x), low = std::floor(at.y);
    // NAN differs from everything, itself included, so the first call looks up its chances; later
    // ones do so only on leaving the cell.
    if (left != x || low != y) Find(left, low);
    const float right = Soft(at.x - left);
    return Lerp(Lerp(chances[0], chances[1], right), Lerp(chances[2], chances[3], right), Soft(at.y - low));
  }

 private:
  void Find(float left, float low) {
    x = left;
    y = low;
    for (int i = 0; i < 4; ++i) chances[i] = Chance(static_cast<int>(x) + i % 2, static_cast<int>(y) + i / 2);
  }

  float x = NAN, y = NAN;
  float chances[4] = {};
};

}  // namespace

void CloudShadows::Draw(Painter& painter) {
  constexpr int kColumns = 26, kRows = 15;
  constexpr Vector2 kWind{0.055f, 0.021f};  // clouds a second
  constexpr Color kShade{0.04f, 0.08f, 0.17f};
  const Camera& camera = painter.camera;
  const Vector2 screen = camera.PixelSize();
  Vector3 corner, right, up;
  if (!camera.ScreenRay({}).MeetsGround(corner) || !camera.ScreenRay({screen.x, 0}).MeetsGround(right) ||
      !camera.ScreenRay({0, screen.y}).MeetsGround(up)) {
    return;
  }
  // Both edges are taken from the undivided corner, so that one is divided last.
  right = (right - corner) / size;
  up = (up - corner) / size;
  corner = corner / size;
  // Seen from far above they would be many and small.
  constexpr float kMost = 6;
  const float dark = strength * sun * Clamp01((kMost - up.Length()) / 2);
  const Vector2 drift = kWind * static_cast<float>(std::fmod(Time::Now(), 36000.0));

  static std::vector<Vertex> vertices;  // kept for their memory; drawing doesn't nest
  static std::vector<int> triangles;
  vertices.clear();
  Clouds large, small;
  for (int row = 0; row <= kRows; ++row) {
    for (int column = 0; column <= kColumns; ++column) {
      const Vector2 at{static_cast<float>(column) / kColumns, static_cast<float>(row) / kRows};
      float alpha = 0;
      if (dark > 0) {
        const Vector3 ground = corner + right * at.x + up * at.y;
        const Vector2 place = Vector2{ground.x, ground.z} - drift;
        // A mix of 0.46 or less is clear and 0.71 or more fully dark; 0.585 gives 0.125 * 4 = 0.5
        // and so half of `dark`.
        alpha = dark * Soft((large.At(place) * 0.7f + small.At(place * 2.3f) * 0.3f - 0.46f) * 4);
      }
      const Vector2 aside = (at - Vector2{0.5f, 0.5f}) * 2;
      const float edge = rim * Soft((aside.Length() - 0.75f) * 1.5f);
      // Shadow and rim cover like two panes, one behind the other: 0.22 and 0.22 give 1 - 0.78 *
      // 0.78 = 0.39.
      vertices.push_back(
          {{at.x * screen.x, at.y * screen.y}, {0.5f, 0.5f}, kShade.WithAlpha(1 - (1 - alpha) * (1 - edge))});
    }
  }
  // The grid's size is fixed, so its indices are built once and only the vertices change.
  if (triangles.empty()) {
    for (int row = 0; row < kRows; ++row) {
      for (int column = 0; column < kColumns; ++column) {
        const int low = row * (kColumns + 1) + column, high = low + kColumns + 1;
        triangles.insert(triangles.end(), {low, high, high + 1, low, high + 1, low + 1});
      }
    }
  }
  painter.canvas.Triangles(Texture::White(), vertices, triangles);
}
