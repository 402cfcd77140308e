#include "engine/drawing/Blur.h"

#include <vector>

namespace {

// Drawn smaller, each pixel is the mean of four; drawn larger, it runs smoothly into its neighbours.
std::shared_ptr<Texture> Drawn(const std::shared_ptr<Texture>& source, int width, int height) {
  std::shared_ptr<Texture> target = Texture::Target(width, height);
  float right = static_cast<float>(width), top = static_cast<float>(height);
  const Vector2 corners[4] = {{0, 0}, {0, top}, {right, top}, {right, 0}};
  Canvas::Main().Begin(target, {0, 0, 0, 1});
  Canvas::Main().Quad(source, corners, {0, 0, 1, 1}, Color(), Color());
  Canvas::Main().End();
  return target;
}

// Halves it so often, and goes back up to what it was after `kept` of the steps.
std::shared_ptr<Texture> Soften(std::shared_ptr<Texture> picture, int steps, size_t kept) {
  std::vector<std::pair<int, int>> sizes;
  for (int step = 0; step < steps; ++step) {
    sizes.emplace_back(picture->Width(), picture->Height());
    picture = Drawn(picture, (picture->Width() + 1) / 2, (picture->Height() + 1) / 2);
  }
  while (sizes.size() > kept) {
    picture = Drawn(picture, sizes.back().first, sizes.back().second);
    sizes.pop_back();
  }
  return picture;
}

}  // namespace

// A quarter of the source is enough; the last step to its full size is that of whoever draws it.
std::shared_ptr<Texture> Blur(const std::shared_ptr<Texture>& source, int strength) {
  return source ? Soften(source, strength, 2) : nullptr;
}

// The first halving comes with the copy, which would be the largest picture of all.
std::shared_ptr<Texture> BlurredScreen(int strength) {
  return Soften(Canvas::Main().CaptureTexture(2), strength - 1, 1);
}
