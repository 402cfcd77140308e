/*
 * Lays a widget over its target and does so again in each late frame, so that it keeps up when
 * target or camera moves. Place projects the target's four corners with the camera of its layer,
 * and turns the box around them on the screen into a size and a position for the interface camera.
 * The finger's swing runs apart from this as an endless tween.
 */
#include "features/tutorial/GuidePointer.h"

#include "city/view/BaseUIBuilding.h"
#include "engine/motion/Tween.h"
#include "engine/theme/signs/SignShapes.h"
#include "engine/widgets/Collider.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GuidePointer)

namespace {

using namespace sign;
constexpr int kLeast = 90;     // units; small things are hard to hit
constexpr float kFinger = 80;  // below the target

const ThemeIcons::Sign kSigns[] = {
    {"finger", " finger ", [](SignBrush& b) {
       b.Piece(Box(-11, -19, 22, 8, 2), kBlue);
       b.Piece(Box(-10, -12, 20, 17, 6) | Box(-9, -4, 7, 23, 3.5f) | Path({{9, -4}, {14, 2}}, 6), kBone);
       for (float x : {-1.5f, 3.5f}) b.Paint(Box(x, -2, 1.2f, 6), 0x8a6a48);
     }}};
const bool kAreAdded = ThemeIcons::Add(kSigns);

// Where a tap reaches it. A building is tapped on its ground.
std::array<Vector3, 4> CornersOf(const SceneObject& object) {
  if (auto* view = object.Get<BaseUIBuilding>()) {
    // The origin is the middle of the ground: 3 by 2 cells reach from -1.5 to 1.5 and from -1 to
    // 1. Without a row the corners fall together, and Place uses its least size.
    auto* row = view->BaseData() ? view->BaseData()->BuildData() : nullptr;
    const float x = row ? static_cast<float>(row->GridX) / 2 : 0,
                z = row ? static_cast<float>(row->GridY) / 2 : 0;
    return {{{-x, 0, -z}, {-x, 0, z}, {x, 0, z}, {x, 0, -z}}};
  }
  Rect area;
  if (auto* collider = object.Get<Collider>()) {
    area = collider->Area();
  } else if (auto* widget = object.Get<Widget>()) {
    area = widget->LocalRect();
  }
  const float right = area.x + area.width, top = area.y + area.height;
  return {{{area.x, area.y, 0}, {area.x, top, 0}, {right, top, 0}, {right, area.y, 0}}};
}

}  // namespace

void GuidePointer::OnStart() {
  constexpr float kWay = 16, kSeconds = 0.45f;
  // Each round ends where it began, so the endless loop does not jump.
  const float from = finger->object->LocalPosition().y;
  Sequence()
      .Append(Tween::MoveLocalAxis(finger->object, Tween::Y, from - kWay, kSeconds))
      .Append(Tween::MoveLocalAxis(finger->object, Tween::Y, from, kSeconds))
      .Loops(-1)
      .Play();
}

void GuidePointer::Follow(SceneObject* newTarget) {
  target = newTarget;
  Place();
}

Vector3 GuidePointer::FingerPlace() const {
  constexpr float kAway = 26;
  // At a height of 90 the finger rests 45 + 26 = 71 units below the middle, or above it when
  // effect_pos is mirrored.
  const float away = static_cast<float>(Get<Widget>()->Height()) / 2 + kAway;
  return object->LocalPosition() - Vector3{0, effect_pos->LocalScale().y * away, 0};
}

// As large on the screen as what it points at.
void GuidePointer::Place() {
  Camera* from = Holds() ? Camera::OfLayer(target->Layer()) : nullptr;
  // Without an active target or a camera the pointer stays where it was.
  if (!from) return;
  constexpr float kMuch = 1e9f;
  // The bounds start the wrong way round, so the first corner replaces both.
  Vector2 low{kMuch, kMuch}, high{-kMuch, -kMuch};
  for (const Vector3& corner : CornersOf(*target)) {
    const Vector2 at = from->WorldToScreen(target->ToWorld(corner));
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  const float unit = UiRoot::PixelsPerUnit();
  // Pixels become interface units: at 2 pixels a unit, a width of 100 pixels is 50 units and is
  // raised to 90.
  Get<Widget>()->SetSize(std::max(static_cast<int>((high.x - low.x) / unit), kLeast),
                         std::max(static_cast<int>((high.y - low.y) / unit), kLeast));
  // At 2 pixels a unit, a target lower than 160 pixels above the screen's edge gets its finger
  // from above.
  effect_pos->SetLocalScale({1, low.y < kFinger * unit ? -1.0f : 1.0f, 1});
  object->SetPosition(
      UIManager::instance().Camera_2D().ScreenToWorld({(low.x + high.x) / 2, (low.y + high.y) / 2, 0}));
}
