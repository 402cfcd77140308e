/*
 * Moves a panel to a target frame by frame. Begin prepares the component on the panel and enables
 * it; OnFrame then advances it by the spring or by the speed curve, and both move through MoveTo
 * and end in Finish, which disables it and tells the listener. Start and target shift along when
 * the layout places the window anew.
 */
#include "ui/lists/SpringPanel.h"

#include "engine/scene/Time.h"

REGISTER_COMPONENT(SpringPanel)

namespace {
constexpr float kNear = 0.1f;

float ToWhole(float value) {
  return std::nearbyint(value);
}

// Scrolling changes position and clip offset by opposite amounts, so their sum stays the same
// until the window itself is moved.
Vector3 Home(const SceneObject* object) {
  auto* panel = object->Get<Panel>();
  return panel ? object->LocalPosition() + Vector3(panel->ClipOffset()) : Vector3();
}
}  // namespace

SpringPanel* SpringPanel::Prepare(SceneObject* panel, Vector3 target, SpringMoveType type) {
  auto* spring = panel->GetOrAdd<SpringPanel>();
  // The listener of an earlier move is dropped unheard, so callers set theirs on the result of
  // Begin.
  spring->onFinished = nullptr;
  spring->moveType = type;
  spring->start = panel->LocalPosition();
  spring->target = target;
  spring->home = Home(panel);
  spring->passed = 0;
  spring->SetEnabled(true);
  if (auto* view = panel->Get<ScrollView>()) view->StopSpring();
  return spring;
}

SpringPanel* SpringPanel::Begin(SceneObject* panel, Vector3 target, float strength) {
  SpringPanel* spring = Prepare(panel, target, SpringMoveType::Drag);
  spring->strength = strength;
  return spring;
}

SpringPanel* SpringPanel::Begin(SceneObject* panel, Vector3 target, float speed, float startDuration,
                                float finishDuration) {
  SpringPanel* spring = Prepare(panel, target, SpringMoveType::Smooth);
  float distance = (target - spring->start).Length();
  float ramps = (startDuration + finishDuration) / 2;
  // A way too short for the whole speed is taken at the speed it allows.
  if (ramps > 0) speed = std::min(speed, distance / ramps);
  spring->speed = std::max(speed, 0.001f);
  spring->startDuration = startDuration;
  spring->finishDuration = finishDuration;
  // A ramp covers half of what full speed would in its time. For 1000 units at speed 500 with
  // ramps of 0.5 s each, 1000 / 500 - 0.5 leaves 1.5 s at full speed. For 100 units the speed
  // falls to 200 and nothing is left between the ramps.
  spring->constantSpeedDuration = std::max(distance / spring->speed - ramps, 0.0f);
  return spring;
}

// The panel stays where it is, but the listener is called.
SpringPanel* SpringPanel::Stop(SceneObject* panel) {
  auto* spring = panel->Get<SpringPanel>();
  if (spring && spring->IsEnabled()) spring->Finish();
  return spring;
}

void SpringPanel::Cancel(const SceneObject* panel) {
  if (auto* spring = panel->Get<SpringPanel>()) spring->SetEnabled(false);
  if (auto* view = panel->Get<ScrollView>()) view->StopSpring();
}

void SpringPanel::Carry(const SceneObject* panel, Vector3 step) {
  auto* spring = panel->Get<SpringPanel>();
  if (!spring || !spring->IsEnabled()) return;
  spring->start += step;
  spring->target += step;
}

void SpringPanel::OnFrame() {
  auto* view = Get<ScrollView>();
  if (view && view->IsDragging()) return SetEnabled(false);
  if (view && view->IsPressed()) return;
  FollowLayout();
  moveType == SpringMoveType::Drag ? AdvanceTowardsPosition() : MoveByStepCurve();
}

// The window may be placed anew on the way.
void SpringPanel::FollowLayout() {
  Vector3 moved = Home(object) - home;
  home += moved;
  start += moved;
  target += moved;
}

void SpringPanel::Finish() {
  SetEnabled(false);
  // Taken out before the call, so the listener may begin a new move and set another one.
  if (auto finished = std::exchange(onFinished, nullptr)) finished();
}

void SpringPanel::AdvanceTowardsPosition() {
  passed += Time::UnscaledFrame();
  Vector3 from = object->LocalPosition();
  float milliseconds = std::nearbyint(std::min(passed, 1.0f) * 1000);
  // The share of the way depends on the time, not on the number of frames: strength 10 over 16 ms
  // covers 1 - 0.99^16, about 15 percent.
  Vector3 next = Lerp(from, target, 1 - std::pow(1 - 0.001f * strength, milliseconds));
  Vector3 whole{ToWhole(next.x), ToWhole(next.y), ToWhole(next.z)};
  // From 100 to a target of 100.4 the rounded step stays at 100, which is also the rounded target,
  // so the panel goes to 100.4 and finishes.
  bool isStill = (whole - from).Length() < kNear;
  // Only whole units are steps, and the last one goes to a target between them.
  bool isLast = (target - from).Length() < kNear ||
                (isStill && Vector3(ToWhole(target.x), ToWhole(target.y), ToWhole(target.z)) == whole);
  if (isStill && !isLast) return;  // the time counts for the next step
  passed = 0;
  MoveTo(isLast ? target : whole);
  if (isLast) Finish();
}

// Covers the way as a ramp up, an even stretch and a ramp down. A ramp of zero length is never
// entered, so its duration is never divided by.
void SpringPanel::MoveByStepCurve() {
  passed += Time::Frame();
  float slowing = startDuration + constantSpeedDuration, end = slowing + finishDuration;
  float distance = (target - start).Length();
  if (passed >= end || distance < kNear) {
    MoveTo(target);
    return Finish();
  }
  float way;
  if (passed < startDuration) {
    way = passed * passed * speed / startDuration / 2;
  } else if (passed <= slowing) {
    way = (passed - startDuration / 2) * speed;
  } else {
    float left = end - passed;
    way = distance - left * left * speed / finishDuration / 2;
  }
  MoveTo(start + (target - start) * (way / distance));
}

// Without a ScrollView the clip offset moves against the position, which keeps the window in place
// while the content scrolls.
void SpringPanel::MoveTo(Vector3 position) {
  Vector3 step = position - object->LocalPosition();
  if (auto* view = Get<ScrollView>()) return view->MoveRelative(step);
  object->SetLocalPosition(position);
  if (auto* panel = Get<Panel>()) panel->SetClipOffset(panel->ClipOffset() - step);
}
