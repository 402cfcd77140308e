#include "engine/Blur.h"

namespace {

void DrawShifted(const std::shared_ptr<Texture>& target, const std::shared_ptr<Texture>& source, Vector2 by,
                 float alpha) {
  float width = static_cast<float>(target->Width()), height = static_cast<float>(target->Height());
  const Vector2 corners[4] = {by, by + Vector2{0, height}, by + Vector2{width, height},
                              by + Vector2{width, 0}};
  Canvas::Main().Quad(source, corners, {0, 0, 1, 1}, {1, 1, 1, alpha}, {1, 1, 1, alpha});
}

void DrawWhole(const std::shared_ptr<Texture>& target, const std::shared_ptr<Texture>& source) {
  Canvas::Main().Begin(target, {0, 0, 0, 0});
  DrawShifted(target, source, {}, 1);
  Canvas::Main().End();
}

}  // namespace

std::shared_ptr<Texture> Blur(const std::shared_ptr<Texture>& source, int strength) {
  if (!source) return nullptr;
  // Halved twice: each step mixes four pixels into one.
  std::shared_ptr<Texture> half = Texture::Target((source->Width() + 1) / 2, (source->Height() + 1) / 2);
  DrawWhole(half, source);
  std::shared_ptr<Texture> from = Texture::Target((half->Width() + 1) / 2, (half->Height() + 1) / 2);
  std::shared_ptr<Texture> to = Texture::Target(from->Width(), from->Height());
  DrawWhole(from, half);
  // From the widest pass to the narrowest, which smooths what the others left.
  for (int pass = strength; pass > 0; --pass) {
    auto reach = static_cast<float>(pass);
    Canvas::Main().Begin(to, {0, 0, 0, 0});
    DrawShifted(to, from, {}, 1);
    // Four copies around the middle, each as strong in the end as the others.
    DrawShifted(to, from, {reach, reach}, 1.0f / 2);
    DrawShifted(to, from, {-reach, reach}, 1.0f / 3);
    DrawShifted(to, from, {-reach, -reach}, 1.0f / 4);
    DrawShifted(to, from, {reach, -reach}, 1.0f / 5);
    Canvas::Main().End();
    std::swap(from, to);
  }
  return from;
}
