/*
 * Draws a model once with a tilted camera of its own and keeps the result as a flat picture, so
 * that a sprite on the map costs two triangles. Of looks among the finished pictures first, then
 * asks for a packed one and hands over Make for drawing what is missing. Make measures the model
 * and its shadow along the camera's axes, and Draw uses the corners found there to lay the picture
 * around an object's foot. MapSprite passes its object, tint and flip on to that.
 */
#include "world/terrain/MapPicture.h"

#include <cmath>
#include <map>
#include <string>
#include <tuple>

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/ReadTarget.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/models/Models.h"

REGISTER_COMPONENT(MapSprite)

namespace {

constexpr float kPixelsPerUnit = 64;
constexpr int kLargest = 640;
// Drawn so many times as large and then mixed down, which smooths the edges.
constexpr int kFiner = 2;
// The tilt of the map's camera, and the side from which the city is seen too.
constexpr Vector3 kLens{36, 45, 0};

PackedPicture Make(std::string_view model, float scale, float degrees, float lean) {
  // They stand in no scene, so no other camera sees them.
  SceneObject* lens = SceneObject::CreateTemplate("lens");
  SceneObject* solid = SceneObject::CreateTemplate("solid");
  SceneObject* ground = SceneObject::CreateTemplate("shadow");
  auto* camera = lens->Add<Camera>();
  auto* renderer = solid->Add<MeshRenderer>();
  auto* shadow = ground->Add<ShadowRenderer>();
  renderer->SetMesh(Models::Solid(model));
  solid->SetLocalScale({scale, scale, scale});
  solid->SetLocalEuler({lean, degrees, 0});
  const Mesh::Box& bounds = renderer->GetMesh()->Bounds();
  // What is flat casts none.
  const bool isFlat = bounds.half.y < 0.25f * std::max(bounds.half.x, bounds.half.z);
  // ShadowOf takes no angle, so a model that is turned gets the round shadow instead, as a figure
  // does.
  const bool isCast = !isFlat && degrees == 0 && Models::KindOf(model) != Models::Kind::Figure;
  if (isCast) {  // to the right, as in the city
    const Models::Shadow& cast = Models::ShadowOf(model);
    shadow->picture = cast.picture;
    shadow->size = cast.size * scale;
    shadow->offset = cast.offset * scale;
    shadow->alpha = 0.34f;
  } else {
    // Halves of 2, 0.4 and 1 count as flat, since 0.4 is below a quarter of 2, and the shadow gets
    // size 0. Halves of 1 all round at scale 1 give a shadow of 2.5 by 2.5.
    shadow->size = Vector2{bounds.half.x, bounds.half.z} * (isFlat ? 0 : 2.5f * scale);
  }
  ground->SetLocalEuler({0, degrees, 0});
  if (!isCast) ground->SetLocalPosition(solid->ToWorld({bounds.center.x, 0, bounds.center.z}));
  lens->SetLocalEuler(kLens);

  // Measuring needs only the directions of the lens, so it has to be turned before this and can be
  // moved afterwards. The model stands at the origin, so the corners come out relative to its
  // foot, as Draw expects them.
  const Matrix& view = lens->World();
  PackedPicture picture{nullptr, {1e9f, 1e9f}, {-1e9f, -1e9f}};
  float nearest = 1e9f;
  auto include = [&](Vector3 point) {
    picture.low = {std::min(picture.low.x, point.Dot(view.x)), std::min(picture.low.y, point.Dot(view.y))};
    picture.high = {std::max(picture.high.x, point.Dot(view.x)), std::max(picture.high.y, point.Dot(view.y))};
    nearest = std::min(nearest, point.Dot(view.z));
  };
  for (Vector3 point : renderer->GetMesh()->vertices) include(solid->ToWorld(point));
  constexpr int kAround = 16;
  // The cast shadow is neither turned nor moved, so its corners need no ToWorld.
  for (int side = 0; isCast && side < 4; ++side)
    include({shadow->offset.x + shadow->size.x * (side % 2 ? 0.5f : -0.5f), 0,
             shadow->offset.y + shadow->size.y * (side / 2 ? 0.5f : -0.5f)});
  for (int i = 0; !isCast && i < kAround; ++i) {  // the shadow fades before its edge, and lies a little aside
    const float angle = static_cast<float>(i) / kAround * 2 * kPi;
    // A shadow 2.5 wide is taken to reach from 2.5 * (0.05 - 0.44) = -0.975 to 2.5 * (0.05 + 0.44)
    // = 1.225.
    include(ground->ToWorld({shadow->size.x * (0.05f + 0.44f * std::cos(angle)), 0,
                             shadow->size.y * (0.03f + 0.44f * std::sin(angle))}));
  }

  const Vector2 extent = picture.high - picture.low;
  // Large models get fewer pixels a unit, so that neither side passes kLargest: 20 by 8 units come
  // to 32 a unit and 640 x 256 pixels, while 4 by 3 units keep 64 and come to 256 x 192.
  const float pixelsPerUnit = std::min(kPixelsPerUnit, kLargest / std::max(extent.x, extent.y));
  const int width = std::max(1, static_cast<int>(std::ceil(extent.x * pixelsPerUnit)));
  const int height = std::max(1, static_cast<int>(std::ceil(extent.y * pixelsPerUnit)));
  // The size was rounded up to whole pixels, so the corner follows it, or the picture would be
  // squeezed: 1.01 units at 64 need 65 pixels, which cover 1.0156 units.
  picture.high = picture.low + Vector2(static_cast<float>(width), static_cast<float>(height)) / pixelsPerUnit;
  auto fine = ReadTarget(width * kFiner, height * kFiner), small = ReadTarget(width, height);
  camera->target = fine;
  camera->orthographicSize = static_cast<float>(height) / pixelsPerUnit / 2;
  const Vector2 middle = (picture.low + picture.high) / 2;
  // The camera looks at the middle of the picture from one unit before the nearest point, so that
  // nothing lies behind it.
  lens->SetLocalPosition(view.x * middle.x + view.y * middle.y + view.z * (nearest - 1));

  Canvas& canvas = Canvas::Main();
  canvas.Begin(fine, {0, 0, 0, 0});
  Painter painter(canvas, *camera);
  // The shadow comes first, so that the model covers it.
  shadow->Draw(painter);
  renderer->Draw(painter);
  canvas.End();
  const auto right = static_cast<float>(width), top = static_cast<float>(height);
  canvas.Begin(small, {0, 0, 0, 0});
  canvas.Quad(fine, {{0, 0}, {0, top}, {right, top}, {right, 0}}, {0, 0, 1, 1}, {}, {});
  canvas.End();
  // On a page that it shares with others.
  picture.texture = Texture::FromPixels(width, height, small->Pixels().data());
  for (SceneObject* object : {lens, solid, ground}) object->DestroyNow();
  return picture;
}

using Key = std::tuple<std::string, float, float, float>;
// Not freed at the end of the program. References into a std::map survive later insertions, so Of
// can hold its entry while the picture is being made.
std::map<Key, std::shared_ptr<const MapPicture>>& Pictures() {
  static auto* pictures = new std::map<Key, std::shared_ptr<const MapPicture>>;
  return *pictures;
}

// Rounded: processors differ in a number's last digit.
std::string PackedName(std::string_view model, float scale, float degrees, float lean) {
  // Scale counts in ten-thousandths, the angles in whole degrees: "tree_1" at 0.5, turned by 90,
  // is "map tree_1 5000 90 0".
  return Concat("map ", model, ' ', std::lround(scale * 10000), ' ', std::lround(degrees), ' ',
                std::lround(lean));
}

}  // namespace

std::shared_ptr<const MapPicture> MapPicture::Of(std::string_view model, float scale, float degrees,
                                                 float lean) {
  auto& picture = Pictures()[{std::string(model), scale, degrees, lean}];
  if (!picture) {
    picture = std::make_shared<const MapPicture>(PackedPictures::Of(
        PackedName(model, scale, degrees, lean), [&] { return Make(model, scale, degrees, lean); }));
  }
  return picture;
}

std::shared_ptr<const MapPicture> MapPicture::Known(std::string_view model, float scale, float degrees,
                                                    float lean) {
  // Uses find, since operator[] would leave an empty entry for each picture that was only asked
  // about.
  auto found = Pictures().find({std::string(model), scale, degrees, lean});
  if (found != Pictures().end()) return found->second;
  const bool isPacked = PackedPictures::Has(PackedName(model, scale, degrees, lean));
  return isPacked ? Of(model, scale, degrees, lean) : nullptr;
}

void MapPicture::Draw(Painter& painter, const SceneObject& object, const Color& color, bool flipX) const {
  if (color.a <= 0) return;
  const Matrix& world = object.World();
  const Vector2 foot = painter.ToPixels(world.origin), screen = painter.camera.PixelSize();
  const float scale = painter.PixelsPerUnit() * world.y.Length();
  Vector2 from = foot + low * scale, to = foot + high * scale;
  // Mirrored around the foot, not around the picture's middle: corners at -1 and 3 become -3 and
  // 1, so the model still stands on its place. The texture's sides are swapped below to match.
  if (flipX) {
    from.x = foot.x - high.x * scale;
    to.x = foot.x - low.x * scale;
  }
  if (to.x < 0 || to.y < 0 || from.x > screen.x || from.y > screen.y) return;
  const float left = flipX ? 1 : 0;
  const Vertex vertices[4] = {{from, {left, 1}, color},
                              {{from.x, to.y}, {left, 0}, color},
                              {to, {1 - left, 0}, color},
                              {{to.x, from.y}, {1 - left, 1}, color}};
  constexpr int kTriangles[] = {0, 1, 2, 0, 2, 3};
  painter.canvas.Triangles(texture, vertices, kTriangles);
}

void MapSprite::Draw(Painter& painter) {
  // A sprite without a picture draws nothing, which is how WorldMapGridPiece puts its spare ones
  // out of sight.
  if (picture) picture->Draw(painter, *object, color, flipX);
}
