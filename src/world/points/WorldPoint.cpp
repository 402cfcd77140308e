/*
 * Draws a point as a picture and gives its subclasses the parts they share. Show finds the row for
 * the record's type, the row's look names a model and a size, and Picture turns these into a
 * scaled image. Effects and the shield are made at their first use and from then on only switched
 * on and off, so a point that never needs them never has them.
 */
#include "world/points/WorldPoint.h"

#include <cmath>

#include "engine/drawing/Effects.h"
#include "engine/models/Models.h"
#include "proto/WorldMsg.pb.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(WorldPointBase)

int WorldPointBase::MonsterId() const {
  return pointMsg ? pointMsg->monsterid() : 0;
}

// A missing record, a type without a row and a look without a model all end in an empty picture.
void WorldPointBase::Show() {
  const WorldPointKind* kind = pointMsg ? WorldPointKind::Of(pointMsg->pointtype()) : nullptr;
  Get<MapSprite>()->SetPicture(kind ? kind->look(*pointMsg).Picture(*pointMsg) : nullptr);
}

void WorldPointBase::ShowEffect(Ref<SceneObject>& effect, std::string_view name, bool isShown, float size) {
  // The caller's reference decides: while it is empty, a call to hide does nothing. Name and size
  // count only when the effect is made; later calls ignore them.
  if (!effect) {
    if (!isShown) return;
    effect = Effects::Create(name, object);
    effect->SetLocalScale({size, size, size});
    for (auto* particles : effect->AllInChildren<Particles>(true)) particles->SetSortingOrder(1);
  }
  effect->SetActive(isShown);
}

std::shared_ptr<const pb::WorldMarchResp> MarchOn(const pb::WorldPointMsg& point) {
  return point.marchid() > 0 ? WorldMapMarch::instance().GetMarchResp(point.marchid()) : nullptr;
}

std::shared_ptr<const MapPicture> WorldPointLook::Picture(const pb::WorldPointMsg& point) const {
  if (model.empty()) return nullptr;
  // A negative size is a plain scale: -0.16 draws the model at 0.16 of its own size, whatever room
  // the point takes.
  if (size < 0) return MapPicture::Of(model, -size, degrees);
  const Mesh::Box& bounds = Models::Solid(model)->Bounds();
  const float wanted = size > 0 ? size : static_cast<float>(std::max(point.width(), 1));
  // Fits the longer of the two ground sides to the wanted width. A model with half sides of 2 and
  // 1 and a wish for 1.8 tiles gets 1.8 / 4 = 0.45. The 0.01 prevents a division by zero for a
  // model without extent.
  return MapPicture::Of(model, wanted / (2 * std::max({bounds.half.x, bounds.half.z, 0.01f})), degrees);
}

// ---- the shield

namespace {

// Clear in the middle and bright at its rim, with a gleam where the light falls. One unit wide.
std::shared_ptr<const MapPicture> Bubble() {
  constexpr int kSide = 160;
  constexpr float kMiddle = (kSide - 1) / 2.0f;
  // Computed at the first call and then shared by every shield.
  static const auto picture = [] {
    std::vector<uint32_t> pixels(kSide * kSide);
    auto byte = [](float part) { return static_cast<uint32_t>(Clamp01(part) * 255 + 0.5f); };
    for (int y = 0; y < kSide; ++y) {
      for (int x = 0; x < kSide; ++x) {
        const Vector2 at{(static_cast<float>(x) - kMiddle) / kMiddle,
                         (kMiddle - static_cast<float>(y)) / kMiddle};
        // Opacity falls to 0 over the last 1.5 pixels before the rim, which smooths it and leaves
        // the corners of the square empty.
        const float far = at.Length(), edge = Clamp01((1 - far) * kMiddle / 1.5f);
        const float gleam = Clamp01(1 - (at - Vector2(-0.42f, 0.5f)).Length() / 0.26f);
        // The sixth power keeps the inside clear: about 0.12 at the centre, 0.13 halfway and close
        // to 0.74 near the rim, before the gleam is added.
        const float alpha = edge * (0.12f + 0.62f * std::pow(far, 6.0f) + 0.45f * gleam * gleam);
        const float white = Clamp01(0.25f * far + gleam);
        pixels[static_cast<size_t>(y * kSide + x)] =
            byte(0.42f + 0.58f * white) | byte(0.8f + 0.2f * white) << 8 | 255u << 16 | byte(alpha) << 24;
      }
    }
    return std::make_shared<const MapPicture>(
        MapPicture{Texture::FromPixels(kSide, kSide, pixels.data()), {-0.5f, -0.5f}, {0.5f, 0.5f}});
  }();
  return picture;
}

}  // namespace

void WorldPointShield::Show(SceneObject* point, int now, int endTime, float width, float middle) {
  until = endTime;
  const bool isShown = now < endTime;
  // Width and height are set again at each call, as a new record may bring another level.
  if (!bubble) {
    if (!isShown) return;
    bubble = SceneObject::Create("shield", point)->Add<MapSprite>();
    bubble->SetPicture(Bubble());
  }
  // A little nearer to the viewer than what it covers.
  bubble->object->SetLocalPosition({0.02f, middle, -0.02f});
  bubble->object->SetLocalScale({width, width, width});
  bubble->SetActive(isShown);
}
