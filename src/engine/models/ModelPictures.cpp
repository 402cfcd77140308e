/*
 * Renders solids into small textures: square pictures, busts and cast shadows. Each is drawn by a
 * temporary orthographic camera at kFiner times its final size, mixed down, read back and kept in
 * a map for the rest of the run. Pictures and shadows go through PackedPictures, which gets the
 * drawing as a callback, while busts are drawn directly. Everything is drawn on the one main
 * Canvas, so a pass is ended before the next target begins.
 */
#include <map>

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/PackedPictures.h"
#include "engine/drawing/ReadTarget.h"
#include "engine/models/Bust.h"
#include "engine/models/Models.h"

namespace {

// Drawn so many times as large and then mixed down, which smooths the edges.
constexpr int kFiner = 2;
// Towns are seen as on the map; people in the face, below the brims of their hats.
constexpr Vector3 kFromAbove{30, 45, 0}, kFace{9, 30, 0};

// What is lower than `from`, as a part of its height, falls out of the picture.
std::shared_ptr<Texture> Draw(std::string_view name, int pixels, Vector3 side, float from = 0) {
  auto texture = ReadTarget(pixels, pixels);
  // Neither stands in the scene, so no other camera sees them.
  SceneObject* lens = SceneObject::CreateTemplate("lens");
  SceneObject* solid = SceneObject::CreateTemplate("solid");
  auto* camera = lens->Add<Camera>();
  auto* renderer = solid->Add<MeshRenderer>();
  camera->target = texture;
  renderer->SetMesh(Models::Solid(name));
  lens->SetLocalEuler(side);
  // Framed by its points: the box around them is much larger when seen across a corner.
  const Matrix& view = lens->World();
  // Low starts above and high below any likely point, so the first one counted sets both.
  Vector3 low{1e9f, 1e9f, 1e9f}, high = -low;
  const Mesh::Box& bounds = renderer->GetMesh()->Bounds();
  // `from` 0 gives the bottom of the box and 1 its top: a box from y 0 to 2 with 0.48 is cut at 1
  // + 1 * -0.04 = 0.96.
  const float foot = bounds.center.y + bounds.half.y * (2 * from - 1);
  for (Vector3 point : renderer->GetMesh()->vertices) {
    // Lower points only stop counting for the frame; the mesh is still drawn whole.
    if (from > 0 && point.y < foot) continue;
    // The lens has only been turned so far, so its axes alone tell where the camera sees a point.
    Vector3 seen{point.Dot(view.x), point.Dot(view.y), point.Dot(view.z)};
    low = {std::min(low.x, seen.x), std::min(low.y, seen.y), std::min(low.z, seen.z)};
    high = {std::max(high.x, seen.x), std::max(high.y, seen.y), std::max(high.z, seen.z)};
  }
  // Half of the height that is seen: an extent of 2 gives 1.04, so 2.08 units are seen and the
  // edges keep a little room. The 0.01 keeps the size above zero.
  camera->orthographicSize = 0.52f * std::max({high.x - low.x, high.y - low.y, 0.01f});
  Vector3 middle = (low + high) * 0.5f;
  // Centred on the frame and one unit in front of the nearest counted point, so that none of those
  // lies behind the camera.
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

namespace {

// Stretches the whole fine picture over the smaller target, so at twice the size each pixel covers
// two by two fine ones. The result is made from the pixels read back and does not need the target
// any more.
std::shared_ptr<Texture> Smooth(const std::shared_ptr<Texture>& fine, int pixels) {
  std::shared_ptr<Texture> small = ReadTarget(pixels, pixels);
  auto side = static_cast<float>(pixels);
  Canvas& canvas = Canvas::Main();
  canvas.Begin(small, {0, 0, 0, 0});
  canvas.Quad(fine, {{0, 0}, {0, side}, {side, side}, {side, 0}}, {0, 0, 1, 1}, {}, {});
  canvas.End();
  return Texture::FromPixels(pixels, pixels, small->Pixels().data());
}

using Pictures = std::map<std::pair<std::string, int>, std::shared_ptr<Texture>>;

}  // namespace

const std::shared_ptr<Texture>& Models::Picture(std::string_view name, int pixels) {
  static auto* pictures = new Pictures;
  // Empty at the first call for this name and size. A map does not move its entries, so the
  // returned reference stays good while others are added.
  std::shared_ptr<Texture>& picture = (*pictures)[{std::string(name), pixels}];
  const Vector3 side = KindOf(name) == Kind::Figure ? kFace : kFromAbove;
  if (!picture) {
    auto draw = [&] { return PackedPicture{Smooth(Draw(name, pixels * kFiner, side), pixels), {}, {}}; };
    picture = PackedPictures::Of(Concat("model ", name, ' ', pixels), draw).texture;
  }
  return picture;
}

const std::shared_ptr<Texture>& BustOf(std::string_view model, int pixels, float degrees) {
  constexpr float kWaist = 0.48f, kDown = 5;
  static auto* pictures = new Pictures;
  std::shared_ptr<Texture>& picture = (*pictures)[{std::string(model), pixels}];
  if (!picture) picture = Smooth(Draw(model, pixels * kFiner, {kDown, degrees, 0}, kWaist), pixels);
  return picture;
}

namespace {

// As low and high of the picture: its size and offset.
PackedPicture CastShadow(std::string_view name) {
  // How far the shadow of a point falls for each unit of its height: to the right, as the city is seen.
  constexpr float kAlongX = 0.8f, kAlongZ = -0.22f;
  constexpr float kPixelsPerUnit = 24, kMargin = 0.15f;
  constexpr int kLargest = 256;
  const Mesh& solid = *Models::Solid(name);
  auto flat = std::make_shared<Mesh>();
  Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (Vector3 point : solid.vertices) {
    // Flattens the solid along the light: a point 2 units above the origin lands at x 1.6, z
    // -0.44. The points keep their order, so the triangles of the solid can be taken over by the
    // same indices.
    flat->vertices.push_back({point.x + kAlongX * point.y, 0, point.z + kAlongZ * point.y});
    low = {std::min(low.x, flat->vertices.back().x), std::min(low.y, flat->vertices.back().z)};
    high = {std::max(high.x, flat->vertices.back().x), std::max(high.y, flat->vertices.back().z)};
  }
  for (size_t i = 0; i + 2 < solid.triangles.size(); i += 3) {
    constexpr float kYard = 0.08f;  // what lies on the ground casts none
    const int* corners = &solid.triangles[i];
    const float top =
        std::max({solid.vertices[corners[0]].y, solid.vertices[corners[1]].y, solid.vertices[corners[2]].y});
    // The highest corner decides, so a wall that starts on the ground still casts its shadow.
    if (top > kYard) flat->triangles.insert(flat->triangles.end(), corners, corners + 3);
  }
  flat->colors.assign(flat->vertices.size(), {0, 0, 0, 1});
  flat->ShapeChanged();

  Models::Shadow shadow{nullptr, high - low + Vector2(kMargin, kMargin) * 2, (high + low) / 2};
  // A shadow 8 units long gets the full 24 pixels per unit, 192 in all; one of 16 units is held to
  // 256 pixels, or 16 per unit.
  const float scale = std::min(kPixelsPerUnit, kLargest / std::max(shadow.size.x, shadow.size.y));
  const int width = std::max(1, static_cast<int>(shadow.size.x * scale)),
            height = std::max(1, static_cast<int>(shadow.size.y * scale));
  SceneObject* lens = SceneObject::CreateTemplate("lens");
  SceneObject* cast = SceneObject::CreateTemplate("shadow");
  auto* camera = lens->Add<Camera>();
  auto* renderer = cast->Add<MeshRenderer>();
  renderer->SetMesh(flat);
  camera->target = ReadTarget(width * kFiner, height * kFiner);
  camera->orthographicSize = shadow.size.y / 2;
  lens->SetLocalEuler({90, 0, 0});
  // Straight above the middle of the flat mesh, looking down; the second part of the offset is
  // along z.
  lens->SetLocalPosition({shadow.offset.x, 10, shadow.offset.y});
  Canvas& canvas = Canvas::Main();
  canvas.Begin(camera->target, {0, 0, 0, 0});
  Painter painter(canvas, *camera);
  renderer->Draw(painter);
  canvas.End();
  auto small = ReadTarget(width, height);
  const auto right = static_cast<float>(width), top = static_cast<float>(height);
  canvas.Begin(small, {0, 0, 0, 0});
  canvas.Quad(camera->target, {{0, 0}, {0, top}, {right, top}, {right, 0}}, {0, 0, 1, 1}, {}, {});
  canvas.End();
  std::vector<uint32_t> pixels = small->Pixels();
  // Only the low 24 bits turn white. The top byte, how much is covered, stays: 0x80000000 becomes
  // 0x80FFFFFF.
  for (uint32_t& pixel : pixels) pixel |= 0xFFFFFF;  // its renderer tints it
  shadow.picture = Texture::FromPixels(width, height, pixels.data());
  lens->DestroyNow();
  cast->DestroyNow();
  return {shadow.picture, shadow.size, shadow.offset};
}

}  // namespace

const Models::Shadow& Models::ShadowOf(std::string_view name) {
  static auto* shadows = new std::map<std::string, Shadow, std::less<>>;
  // Looked up by the view itself; a string for the key is made only when a new shadow is added.
  if (auto found = shadows->find(name); found != shadows->end()) return found->second;
  PackedPicture cast = PackedPictures::Of(Concat("shadow ", name), [&] { return CastShadow(name); });
  return shadows->emplace(name, Shadow{std::move(cast.texture), cast.low, cast.high}).first->second;
}
