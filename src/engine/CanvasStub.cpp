// Stands in for the screen until the renderer is there: draws nothing.
#include "engine/Canvas.h"

// Pictures are kept, so that what draws into them can be looked at.
struct StubTexture : Texture {
  // The pixels start at zero, so a new picture is fully clear until something is written to it.
  StubTexture(int width, int height) : width(width), height(height), pixels(size_t(width) * height) {}
  int Width() const override { return width; }
  int Height() const override { return height; }
  void Update(int x, int y, int w, int h, const uint32_t* from) override {
    // Source rows follow each other without gaps, while rows of the picture lie width apart. In a
    // picture 10 wide, a 2 by 2 block at x 3, y 1 lands at indexes 13 and 23. Nothing is clipped,
    // so the rectangle must lie inside the picture.
    for (int row = 0; row < h; ++row) std::copy_n(from + size_t(row) * w, w, &pixels[size_t(y + row) * width + x]);
  }
  std::vector<uint32_t> Pixels() const override { return pixels; }
  int width, height;
  std::vector<uint32_t> pixels;
};
std::shared_ptr<Texture> Texture::FromPixels(int width, int height, const uint32_t* pixels) {
  auto texture = std::make_shared<StubTexture>(width, height);
  // Reads width times height pixels, so the caller's array must hold at least that many.
  texture->Update(0, 0, width, height, pixels);
  return texture;
}

struct StubCanvas : Canvas {
  int Width() const override { return 1334; }
  int Height() const override { return 750; }
  void Begin(const std::shared_ptr<Texture>&, Color) override {}
  void End() override {}
  void Triangles(const std::shared_ptr<Texture>&, std::span<const Vertex>, std::span<const int>) override {}
  void Quad(const std::shared_ptr<Texture>&, const Vector2 (&)[4], const Rect&, const Color&,
            const Color&) override {}
  void PushClip(const Rect&) override {}
  void PopClip() override {}
  int DrawCalls() const override { return 0; }
  std::vector<uint32_t> Capture() const override { return {}; }
  bool SavePicture(const std::string&) override { return false; }
};
Canvas& Canvas::Main() {
  // Built at the first call, so it is ready even for code that runs before main.
  static StubCanvas c;
  return c;
}
