/*
 * Paints small white pictures from formulas, with the shape in the opacity alone. Each is made at
 * the first request and shared from then on. Paint clamps what a formula returns, so formulas may
 * run past 0 and 1 to get flat middles and sharp edges.
 */
#include "engine/drawing/SceneRenderers.h"

namespace {

// White, as opaque as the function says for a point from -1 to 1; so many times, one below the other.
template<class Opacity>
std::shared_ptr<Texture> Paint(int size, Opacity opacity, int times = 1) {
  std::vector<uint32_t> pixels;
  for (int row = 0; row < size * times; ++row) {
    for (int column = 0; column < size; ++column) {
      // Pixel centres are sampled: of 32 columns the first lies at -0.96875, and y is turned so
      // that 1 is at the top.
      float x = (static_cast<float>(column) + 0.5f) / static_cast<float>(size) * 2 - 1;
      float y = 1 - (static_cast<float>(row % size) + 0.5f) / static_cast<float>(size) * 2;
      pixels.push_back(0x00FFFFFFu | static_cast<uint32_t>(Clamp01(opacity(x, y)) * 255 + 0.5f) << 24);
    }
  }
  return Texture::FromPixels(size, size * times, pixels.data());
}

}  // namespace

const std::shared_ptr<Texture>& ScenePictures::Dot() {
  static const auto picture = Paint(32, [](float x, float y) {
    float inside = Clamp01(1 - std::hypot(x, y));
    return inside * inside * (3 - 2 * inside);
  });
  return picture;
}

const std::shared_ptr<Texture>& ScenePictures::Spark() {
  static const auto picture = Paint(32, [](float x, float y) {
    float rays = 0.07f / (std::abs(x * y) * 6 + 0.05f);
    return std::min(rays, 1.0f) * Clamp01(1.05f - std::hypot(x, y)) * 1.3f;
  });
  return picture;
}

const std::shared_ptr<Texture>& ScenePictures::Ring() {
  // Full at a radius of 0.82, and gone at 0.66 and 0.98.
  static const auto picture =
      Paint(64, [](float x, float y) { return 1 - std::abs(std::hypot(x, y) - 0.82f) / 0.16f; });
  return picture;
}

const std::shared_ptr<Texture>& ScenePictures::Petal() {
  static const auto picture = Paint(32, [](float x, float y) {
    const float wide = x / (0.62f + 0.26f * y), notch = 0.16f * Clamp01(1 - std::abs(x) * 4);
    // The factor 9 leaves a soft edge about a ninth wide; the notch cuts into the upper end only.
    return (0.94f - std::hypot(wide, y) - notch * Clamp01(y)) * 9;
  });
  return picture;
}

const std::shared_ptr<Texture>& ScenePictures::Chevron() {
  static const auto picture = Paint(
      32,
      [](float x, float y) {
        float along = -y + std::abs(x) * 0.8f;  // v runs down the picture
        return (0.28f - std::abs(along - 0.35f)) * 12 * Clamp01((0.92f - std::abs(x)) * 12);
      },
      4);
  return picture;
}
