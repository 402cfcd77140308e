#include <map>

#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"

namespace {

// Drawn so many times as large and then mixed down, which smooths the edges.
constexpr int kFiner = 2;

std::shared_ptr<Texture> Draw(std::string_view name, int pixels) {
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
  auto reach = [&](Vector3 axis) {
    return std::abs(axis.x) * half.x + std::abs(axis.y) * half.y + std::abs(axis.z) * half.z;
  };
  const Matrix& view = lens->World();
  camera->orthographicSize = 1.04f * std::max(std::max(reach(view.x), reach(view.y)), 0.01f);
  lens->SetLocalPosition(bounds.center - view.z * (reach(view.z) + 1));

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
