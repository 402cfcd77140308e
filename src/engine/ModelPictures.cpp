/*
 * Renders models into square pictures and keeps them by name and size. At the first request Draw
 * renders the model three times too large with a camera and an object made just for that, and Mean
 * then reduces each block of 3 by 3 pixels to one. Later requests get the stored texture.
 */
#include <map>

#include "engine/MeshRenderer.h"
#include "engine/Models.h"

namespace {

// Drawn so many times as large and then mixed down, which smooths the edges.
constexpr int kFiner = 3;

std::vector<uint32_t> Draw(std::string_view name, int pixels) {
  auto texture = Texture::Target(pixels, pixels);
  // Neither stands in the scene, so no other camera sees them.
  SceneObject* lens = SceneObject::CreateTemplate("lens");
  SceneObject* solid = SceneObject::CreateTemplate("solid");
  auto* camera = lens->Add<Camera>();
  auto* renderer = solid->Add<MeshRenderer>();
  camera->target = texture;
  renderer->SetMesh(Models::Solid(name));
  lens->SetLocalEuler({30, 45, 0});
  const Mesh::Box& bounds = renderer->GetMesh()->Bounds();
  Vector3 half = bounds.half;
  // How far the bounding box extends from its centre along an axis. Half sizes of 1, 2 and 1 along
  // the axis (0.6, 0.8, 0) give 0.6 + 1.6 = 2.2.
  auto reach = [&](Vector3 axis) {
    return std::abs(axis.x) * half.x + std::abs(axis.y) * half.y + std::abs(axis.z) * half.z;
  };
  const Matrix& view = lens->World();
  // The larger extent fits with a margin of 4 percent, and the lower bound keeps the view from
  // shrinking to nothing for an empty mesh.
  camera->orthographicSize = 1.04f * std::max(std::max(reach(view.x), reach(view.y)), 0.01f);
  // Steps back along the view until the nearest side of the box is one unit away. The rotation
  // must be set before, as the axes come from it.
  lens->SetLocalPosition(bounds.center - view.z * (reach(view.z) + 1));

  Canvas& canvas = Canvas::Main();
  canvas.Begin(texture, {0, 0, 0, 0});
  Painter painter(canvas, *camera);
  renderer->Draw(painter);
  canvas.End();
  lens->DestroyNow();
  solid->DestroyNow();
  return texture->Pixels();
}

// The mean of a block of pixels; clear ones lend no colour.
uint32_t Mean(const std::vector<uint32_t>& fine, int width, int column, int row) {
  // The largest sum is 9 * 255 * 255 = 585225, so 32 bits are enough.
  uint32_t sums[3] = {}, alpha = 0;
  for (int y = 0; y < kFiner; ++y) {
    for (int x = 0; x < kFiner; ++x) {
      uint32_t pixel = fine[static_cast<size_t>(row * kFiner + y) * width + column * kFiner + x];
      uint32_t weight = pixel >> 24;
      alpha += weight;
      for (int i = 0; i < 3; ++i) sums[i] += (pixel >> (8 * i) & 255) * weight;
    }
  }
  if (alpha == 0) return 0;
  // The alpha is divided by all nine pixels, the colours by the summed alpha. One opaque red pixel
  // among eight clear ones gives full red with alpha 255 / 9 = 28.
  uint32_t mean = alpha / (kFiner * kFiner) << 24;
  for (int i = 0; i < 3; ++i) mean |= sums[i] / alpha << (8 * i);
  return mean;
}

}  // namespace

const std::shared_ptr<Texture>& Models::Picture(std::string_view name, int pixels) {
  static auto* pictures = new std::map<std::pair<std::string, int>, std::shared_ptr<Texture>>;
  // References into a map survive later insertions, and the map is never deleted, so the returned
  // reference stays valid.
  std::shared_ptr<Texture>& picture = (*pictures)[{std::string(name), pixels}];
  if (picture) return picture;
  std::vector<uint32_t> fine = Draw(name, pixels * kFiner), mixed;
  for (int row = 0; row < pixels; ++row) {
    for (int column = 0; column < pixels; ++column) mixed.push_back(Mean(fine, pixels * kFiner, column, row));
  }
  return picture = Texture::FromPixels(pixels, pixels, mixed.data());
}
