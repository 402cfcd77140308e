/*
 * Blends layers of color into one array of float pixels, which Save finally rounds to bytes. Sky,
 * Ground and Planks overwrite the whole picture, so one of them has to come first; the other
 * painting methods mix into what is already there, and the order of calls is the order from back
 * to front. What looks random is computed from a place and a seed, so equal calls give equal
 * pictures.
 */
#include "Landscape.h"

#include <SDL_image.h>

#include <algorithm>
#include <cmath>

#include "engine/drawing/Sketch.h"
#include "engine/theme/ThemeIcons.h"

namespace {

// Alpha 0 keeps the pixel and 1 replaces it. It isn't clamped here, so callers keep it in range;
// the pixel's own alpha stays as it was.
void Mix(Color& pixel, const Color& color, float alpha) {
  pixel.r += (color.r - pixel.r) * alpha;
  pixel.g += (color.g - pixel.g) * alpha;
  pixel.b += (color.b - pixel.b) * alpha;
}

// A fixed number for a place, 0 to 1.
float Chance(int x, int seed) {
  // Unsigned numbers wrap around on overflow, which signed ones may not, and take negative places
  // too.
  auto bits = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(seed) * 668265263u;
  bits = (bits ^ (bits >> 13)) * 1274126177u;
  return static_cast<float>((bits ^ (bits >> 16)) & 0xFFFF) / 65535.0f;
}

// Smooth waves, from wide ones to small ones.
float Waves(float x, int seed) {
  // The strengths 0.5, 0.25 and so on add up to 0.97, so the sum stays below 1 and lies around
  // 0.48.
  float sum = 0, strength = 0.5f, step = 3;
  for (int octave = 0; octave < 5; ++octave, strength /= 2, step *= 2.1f) {
    float place = x * step + static_cast<float>(seed);
    int left = static_cast<int>(std::floor(place));
    float t = place - static_cast<float>(left);
    // Flattens the slope at whole places, so that neighboring pieces join without a kink: 0.25
    // becomes 0.16, 0.5 stays.
    t = t * t * (3 - 2 * t);
    sum += strength * (Chance(left, seed + octave) * (1 - t) + Chance(left + 1, seed + octave) * t);
  }
  return sum;
}

// The same over a plane, which repeats itself after `period` along x.
float Patches(Vector2 at, int period, int seed) {
  // Seven strengths, each 0.56 of the one before, add up to about 1.12, so the middle is near 0.56
  // and the sum can pass 1.
  float sum = 0, strength = 0.5f;
  for (int octave = 0, step = 3; octave < 7; ++octave, strength *= 0.56f, step *= 2) {
    const Vector2 place = at * static_cast<float>(step);
    const int left = static_cast<int>(std::floor(place.x)), low = static_cast<int>(std::floor(place.y));
    auto soft = [](float t) { return t * t * (3 - 2 * t); };
    const float x = soft(place.x - static_cast<float>(left)), y = soft(place.y - static_cast<float>(low));
    auto chance = [&](int column, int row) {
      // The remainder closes the row of columns: with period 2 and step 3, column 6 is column 0
      // again. This needs whole steps and an x from 0 up. Rows are 1009 apart so that their
      // numbers don't meet those of the columns.
      return Chance((left + column) % (step * period) + (low + row) * 1009, seed + octave);
    };
    sum += strength * Lerp(Lerp(chance(0, 0), chance(1, 0), x), Lerp(chance(0, 1), chance(1, 1), x), y);
  }
  return sum;
}

}  // namespace

template<class Paint>
void Landscape::ForEach(const Paint& paint) {
  for (int row = 0; row < height; ++row) {
    for (int column = 0; column < width; ++column) {
      // The middle of the pixel, so a place is never quite 0 or 1. Rows count from the top but y
      // goes up, hence the subtraction.
      Vector2 at{(static_cast<float>(column) + 0.5f) / static_cast<float>(width),
                 1 - (static_cast<float>(row) + 0.5f) / static_cast<float>(height)};
      paint(pixels[static_cast<size_t>(row * width + column)], at);
    }
  }
}

void Landscape::Sky(const Color& top, const Color& bottom) {
  ForEach([&](Color& pixel, Vector2 at) { pixel = Lerp(bottom, top, at.y); });
}

void Landscape::Light(Vector2 at, float radius, const Color& color) {
  // Stretches x so that circles stay round; the radius is thus a share of the picture's height.
  float aspect = static_cast<float>(width) / static_cast<float>(height);
  ForEach([&](Color& pixel, Vector2 p) {
    float away = std::hypot((p.x - at.x) * aspect, p.y - at.y) / radius;
    // Halfway to the edge a quarter of the color's alpha is left.
    if (away < 1) Mix(pixel, color, color.a * (1 - away) * (1 - away));
  });
}

void Landscape::Disc(Vector2 at, float radius, const Color& color) {
  float aspect = static_cast<float>(width) / static_cast<float>(height);
  ForEach([&](Color& pixel, Vector2 p) {
    // The distance to the edge in pixels; clamped, it softens the edge over one pixel.
    float inside = (radius - std::hypot((p.x - at.x) * aspect, p.y - at.y)) * static_cast<float>(height);
    Mix(pixel, color, color.a * Clamp01(inside));
  });
}

void Landscape::Ridge(int seed, float level, float roughness, bool isFlat, const Color& top,
                      const Color& bottom) {
  std::vector<float> heights(static_cast<size_t>(width));
  for (int x = 0; x < width; ++x) {
    float wave = Waves(static_cast<float>(x) / static_cast<float>(width), seed);
    // Below 0.42 the ground is low, from about 0.53 on it is a plateau, with a steep wall between.
    // A quarter of the wave keeps both uneven: 0.4 becomes 0.1, and 0.6 becomes 0.75.
    if (isFlat) wave = Clamp01((wave - 0.42f) * 9) * 0.6f + wave * 0.25f;
    heights[static_cast<size_t>(x)] = level + (wave - 0.5f) * roughness;
  }
  ForEach([&](Color& pixel, Vector2 at) {
    // This place is the column plus a half, so cutting it off gives the column back.
    float ridge = heights[static_cast<size_t>(at.x * static_cast<float>(width))];
    float inside = Clamp01((ridge - at.y) * static_cast<float>(height));
    if (inside > 0) Mix(pixel, Lerp(bottom, top, Clamp01(at.y / std::max(ridge, 0.01f))), inside);
  });
}

void Landscape::Ground(int place, int places, const Color& sand, const Color& grass) {
  ForEach([&](Color& pixel, Vector2 at) {
    // Moves on by one whole picture for each place, so the next picture begins where this one
    // ends.
    const Vector2 point{at.x + static_cast<float>(place), at.y};
    // Green starts at 0.52 and is full at 0.77. The seeds lie further apart than the seven
    // octaves, so grass and shade don't follow each other.
    const float green = Clamp01((Patches(point, places, 5) - 0.52f) * 4), shade = Patches(point, places, 90);
    pixel = Lerp(sand, grass, green * 0.8f);
    Mix(pixel, {0.2f, 0.13f, 0.08f, 1}, Clamp01(0.85f - shade) * 0.5f);
  });
}

void Landscape::Planks(const Color& wood, int count) {
  ForEach([&](Color& pixel, Vector2 at) {
    float place = at.y * static_cast<float>(count);
    int plank = static_cast<int>(place);
    // 0 in the middle of a plank and 1 at its seams. Above 0.94 it's a dark gap: with 9 planks on
    // 360 rows, about 2.4 rows at each joint.
    float edge = std::abs(place - static_cast<float>(plank) - 0.5f) * 2;
    float grain = Waves(at.x * 2, plank * 7) * 0.16f + Waves(at.x * 0.7f + place * 3, plank) * 0.12f;
    float shade = 0.62f + Chance(plank, 5) * 0.16f + grain - (edge > 0.94f ? 0.35f : 0);
    pixel = {wood.r * shade, wood.g * shade, wood.b * shade, 1};
  });
}

void Landscape::Sign(std::string_view icon, Vector2 at, float size, float alpha) {
  const float side = std::round(size * static_cast<float>(height));
  Sketch sketch(side, side, 1);
  // When nothing was drawn, the picture stays as it is.
  if (!ThemeIcons::Draw(icon, sketch, {side / 2, side / 2}, side / 46)) return;
  const std::vector<uint32_t>& sign = sketch.Pixels();
  const int count = static_cast<int>(side);
  int left = static_cast<int>(at.x * static_cast<float>(width) - side / 2);
  int top = static_cast<int>((1 - at.y) * static_cast<float>(height) - side / 2);
  for (int y = 0; y < count; ++y) {
    for (int x = 0; x < count; ++x) {
      if (left + x < 0 || left + x >= width || top + y < 0 || top + y >= height) continue;
      uint32_t source = sign[static_cast<size_t>(y * count + x)];
      // Red is in the lowest byte and alpha in the highest. That alpha scales the strength of the
      // mix instead: 128 at 0.14 gives about 0.07.
      Color color{static_cast<float>(source & 255) / 255, static_cast<float>(source >> 8 & 255) / 255,
                  static_cast<float>(source >> 16 & 255) / 255, 1};
      Mix(pixels[static_cast<size_t>((top + y) * width + left + x)], color,
          alpha * static_cast<float>(source >> 24) / 255);
    }
  }
}

void Landscape::Vignette(float strength) {
  ForEach([&](Color& pixel, Vector2 at) {
    // Nearly 1 in the corners. The aspect is left out on purpose of shape: the shadow is an oval
    // that follows the picture's sides.
    float away = std::hypot(at.x - 0.5f, at.y - 0.5f) * 1.4f;
    Mix(pixel, {0.05f, 0.03f, 0.02f, 1}, Clamp01(away * away * strength));
  });
}

bool Landscape::Save(const std::string& file) const {
  std::vector<uint8_t> bytes;
  bytes.reserve(pixels.size() * 3);
  for (const Color& pixel : pixels) {
    for (float part : {pixel.r, pixel.g, pixel.b}) {
      bytes.push_back(static_cast<uint8_t>(std::lround(Clamp01(part) * 255)));
    }
  }
  // The surface borrows these bytes without copying, so they must live until it is freed. Rows
  // follow each other without padding, hence a pitch of three bytes a pixel.
  SDL_Surface* surface =
      SDL_CreateRGBSurfaceWithFormatFrom(bytes.data(), width, height, 24, width * 3, SDL_PIXELFORMAT_RGB24);
  bool isSaved = surface && IMG_SaveJPG(surface, file.c_str(), 88) == 0;
  SDL_FreeSurface(surface);
  return isSaved;
}
