/*
 * Slides panels and pages sideways. Both functions first complete tweens still running on their
 * objects, so that a new move starts from a resting place and not from halfway.
 */
#include "features/hero/GeneralSides.h"

#include "engine/motion/Tween.h"
#include "engine/widgets/Widget.h"

namespace {

constexpr float kTime = 0.3f;
constexpr float kOutside = 700;

// With from -700 and to 0, a side resting at x = 20 jumps to -680 and glides back to 20.
Tween Slide(SceneObject* side, float from, float to) {
  const Vector3 place = side->LocalPosition();
  side->SetLocalPosition(place + Vector3(from, 0));
  return Tween::MoveLocalAxis(side, Tween::X, place.x + to, kTime);
}

}  // namespace

void GeneralSides::SlideIn(SceneObject* left, SceneObject* right) {
  for (SceneObject* side : {left, right}) Tween::CompleteAll(side);
  Slide(left, -kOutside, 0).Play();
  Slide(right, kOutside, 0).Play();
}

void GeneralSides::Cover(SceneObject* lower, SceneObject* upper, bool isIn) {
  for (SceneObject* page : {lower, upper}) {
    Tween::CompleteAll(page);
    page->SetActive(true);
  }
  // Pending layout is settled first, since the width is read next: 800 gives a distance of 1000.
  Widget::ArrangePending();
  const auto outside = static_cast<float>(upper->Get<Widget>()->Width() * 5 / 4);
  // The upper page gets its old place back even after sliding out, so the next Cover starts from
  // there. Either page may be gone by then, hence the tests.
  auto done = [hidden = Ref<SceneObject>(isIn ? lower : upper), upper = Ref<SceneObject>(upper),
               place = upper->LocalPosition()] {
    if (hidden) hidden->SetActive(false);
    if (upper) upper->SetLocalPosition(place);
  };
  Slide(upper, isIn ? outside : 0, isIn ? 0 : outside).OnComplete(done).Play();
}
