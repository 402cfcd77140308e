// Stands in for the screen until the renderer is there: draws nothing.
#include "engine/Canvas.h"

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
  static StubCanvas c;
  return c;
}
