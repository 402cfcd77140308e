#include <cmath>

#include "bench/Ratio.h"
#include "engine/device/Display.h"
#include "engine/drawing/Canvas.h"

namespace {

constexpr int kWidth = 1334, kHeight = 750;

// Twenty pictures the way an interface has them: frames, icons, portraits.
std::vector<std::shared_ptr<Texture>> Pictures() {
  std::vector<std::shared_ptr<Texture>> pictures;
  for (int i = 0; i < 20; ++i) {
    int side = 32 + i * 12;
    std::vector<uint32_t> pixels(static_cast<size_t>(side) * side);
    for (size_t p = 0; p < pixels.size(); ++p) {
      bool isEdge = p % side < 4 || p / side < 4;
      pixels[p] = isEdge ? 0x60202020 : 0xff405060 + static_cast<uint32_t>(i);
    }
    pictures.push_back(Texture::FromPixels(side, side, pixels.data()));
  }
  return pictures;
}

void DrawWidgets(Canvas& canvas, const std::vector<std::shared_ptr<Texture>>& pictures) {
  for (int i = 0; i < 300; ++i) {
    float x = static_cast<float>(i % 20) * 66, y = static_cast<float>(i / 20) * 49;
    canvas.Quad(pictures[i % pictures.size()], {{x, y}, {x, y + 45}, {x + 62, y + 45}, {x + 62, y}},
                {0, 0, 1, 1}, {}, {});
  }
}

// A city of boxes seen from above, each side in its own shade, in no particular order.
struct City {
  std::vector<Vertex> vertices;
  std::vector<int> indices;

  City() {
    for (int i = 0; i < 833; ++i) {
      float x = static_cast<float>(i * 37 % 1300), y = static_cast<float>(i * 91 % 700);
      float width = 24 + static_cast<float>(i % 5) * 8, height = 20 + static_cast<float>(i % 7) * 8;
      float half = width / 2, depth = y;
      Vector2 bottom{x, y}, left{x - half, y + half / 2}, right{x + half, y + half / 2}, up{0, height};
      Side(bottom, left, left + up, bottom + up, Color::Rgb(0x8a6a4a), depth);
      Side(bottom, bottom + up, right + up, right, Color::Rgb(0x6a4a30), depth);
      Side(bottom + up, left + up, Vector2{x, y + half} + up, right + up, Color::Rgb(0xb04a30), depth);
    }
  }

  void Side(Vector2 a, Vector2 b, Vector2 c, Vector2 d, const Color& color, float depth) {
    int first = static_cast<int>(vertices.size());
    for (Vector2 corner : {a, b, c, d}) vertices.push_back({corner, {}, color, depth});
    vertices.back().color = color * Color{0.8f, 0.8f, 0.8f};
    for (int corner : {0, 1, 2, 0, 2, 3}) indices.push_back(first + corner);
  }
};

// One plain colour laid over the whole screen, pixel by pixel: the least that any drawing costs. It computes
// as drawing does, so that a busy machine slows both alike.
void TintScreen(std::vector<uint32_t>& screen) {
  for (uint32_t& pixel : screen) {
    uint32_t even = ((pixel & 0xff00ff) * 200 + 0x102030 * 56) >> 8 & 0xff00ff;
    uint32_t odd = ((pixel >> 8 & 0xff00ff) * 200 + 0x204060) & 0xff00ff00;
    pixel = even | odd;
    benchmark::ClobberMemory();
  }
}

// 300 widgets that take turns among 20 pictures; the figure is the number of draw calls.
RATIO(DrawCallsOf300Widgets, 30) {
  Display::Open({.width = kWidth, .height = kHeight, .title = "", .isHeadless = true});
  auto pictures = Pictures();
  Canvas& canvas = Canvas::Main();
  canvas.Begin(nullptr, {});
  DrawWidgets(canvas, pictures);
  canvas.End();
  return canvas.DrawCalls();
}

// 5,000 shaded triangles under 300 widgets, drawn without a graphics processor.
RATIO(FrameOfACityWithoutGraphicsProcessor, 20) {
  Display::Open({.width = kWidth, .height = kHeight, .title = "", .isHeadless = true});
  auto pictures = Pictures();
  City city;
  Canvas& canvas = Canvas::Main();
  std::vector<uint32_t> screen(kWidth * kHeight);
  return MeasureRatio(
      [&] {
        canvas.Begin(nullptr, {});
        canvas.Solids(nullptr, city.vertices, city.indices);
        DrawWidgets(canvas, pictures);
        canvas.End();
      },
      [&] { TintScreen(screen); });
}

}  // namespace
