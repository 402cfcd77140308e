#include "features/tutorial/GuidePointer.h"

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

Rect AreaOf(const SceneObject& object) {
  if (auto* collider = object.Get<Collider>()) return collider->Area();
  if (auto* widget = object.Get<Widget>()) return widget->LocalRect();
  return {};
}

}  // namespace

void GuidePointer::OnStart() {
  constexpr float kWay = 16, kSeconds = 0.45f;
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
  const float away = static_cast<float>(Get<Widget>()->Height()) / 2 + kAway;
  return object->LocalPosition() - Vector3{0, effect_pos->LocalScale().y * away, 0};
}

// As large on the screen as what it points at.
void GuidePointer::Place() {
  Camera* from = Holds() ? Camera::OfLayer(target->Layer()) : nullptr;
  if (!from) return;
  const Rect area = AreaOf(*target);
  const Vector3 low = from->WorldToScreen(target->ToWorld({area.x, area.y, 0}));
  const Vector3 high = from->WorldToScreen(target->ToWorld({area.x + area.width, area.y + area.height, 0}));
  const float unit = UiRoot::PixelsPerUnit();
  Get<Widget>()->SetSize(std::max(static_cast<int>(std::abs(high.x - low.x) / unit), kLeast),
                         std::max(static_cast<int>(std::abs(high.y - low.y) / unit), kLeast));
  const float lowest = std::min(low.y, high.y);
  effect_pos->SetLocalScale({1, lowest < kFinger * unit ? -1.0f : 1.0f, 1});
  object->SetPosition(
      UIManager::instance().Camera_2D().ScreenToWorld({(low.x + high.x) / 2, (low.y + high.y) / 2, 0}));
}
