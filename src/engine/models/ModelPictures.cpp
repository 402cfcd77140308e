#include <map>

#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"

namespace {

// Drawn so many times as large and then mixed down, which smooths the edges.
constexpr int kFiner = 2;
// Towns are seen as on the map; people in the face, below the brims of their hats.
constexpr Vector3 kFromAbove{30, 45, 0}, kFace{9, 30, 0};

std::shared_ptr<Texture> Draw(std::string_view name, int pixels) {
  auto texture = Texture::Target(pixels, pixels);
  // Neither stands in the scene, so no other camera sees them.
  SceneObject* lens = SceneObject::CreateTemplate("lens");
  SceneObject* solid = SceneObject::CreateTemplate("solid");
  auto* camera = lens->Add<Camera>();
  auto* renderer = solid->Add<MeshRenderer>();
  camera->target = texture;
  renderer->SetMesh(Models::Solid(name));
  lens->SetLocalEuler(Models::KindOf(name) == Models::Kind::Figure ? kFace : kFromAbove);
  // Framed by its points: the box around them is much larger when seen across a corner.
  const Matrix& view = lens->World();
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  for (Vector3 point : renderer->GetMesh()->vertices) {
    Vector3 seen{point.Dot(view.x), point.Dot(view.y), point.Dot(view.z)};
    low = {std::min(low.x, seen.x), std::min(low.y, seen.y), std::min(low.z, seen.z)};
    high = {std::max(high.x, seen.x), std::max(high.y, seen.y), std::max(high.z, seen.z)};
  }
  camera->orthographicSize = 0.52f * std::max({high.x - low.x, high.y - low.y, 0.01f});
  Vector3 middle = (low + high) * 0.5f;
  lens->SetLocalPosition(view.x * middle.x + view.y * middle.y + view.z * (low.z - 1));

  Canvas& canvas = Canvas::Main();
  canvas.Begin(texture, {0, 0, 0, 0});
  Painter painter(canvas, *camera);
  renderer->Draw(painter);
  canvas.End();
  lens->DestroyNow();
  solid->DestroyNow();
  return texture;
}

}  // namespace

const std::shared_ptr<Texture>& Models::Picture(std::string_view name, int pixels) {
  static auto* pictures = new std::map<std::pair<std::string, int>, std::shared_ptr<Texture>>;
  std::shared_ptr<Texture>& picture = (*pictures)[{std::string(name), pixels}];
  if (picture) return picture;
  std::shared_ptr<Texture> fine = Draw(name, pixels * kFiner);
  std::shared_ptr<Texture> small = Texture::Target(pixels, pixels);
  auto side = static_cast<float>(pixels);
  Canvas& canvas = Canvas::Main();
  canvas.Begin(small, {0, 0, 0, 0});
  canvas.Quad(fine, {{0, 0}, {0, side}, {side, side}, {side, 0}}, {0, 0, 1, 1}, {}, {});
  canvas.End();
  return picture = Texture::FromPixels(pixels, pixels, small->Pixels().data());
}
