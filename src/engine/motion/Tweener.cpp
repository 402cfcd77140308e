/*
 * Moves a linear progress between 0 and 1 and hands its eased value to a subclass, which writes
 * position, rotation, scale or opacity. Play sets the direction and enables the component,
 * OnEnable shows the present value, and OnFrame advances it until Complete ends a Once run.
 */
#include "engine/motion/Tweener.h"

#include "engine/scene/Time.h"
#include "engine/widgets/Opacity.h"

REGISTER_COMPONENT(Tweener)
REGISTER_COMPONENT(TweenPosition)
REGISTER_COMPONENT(TweenRotation)
REGISTER_COMPONENT(TweenScale)
REGISTER_COMPONENT(TweenAlpha)

std::span<const std::string_view> EnumNames(TweenStyle) {
  static constexpr std::string_view kNames[] = {"Once", "Loop", "PingPong"};
  return kNames;
}

std::span<const std::string_view> EnumNames(Ease) {
  static constexpr std::string_view kNames[] = {"Linear", "OutQuad", "InCubic", "InOutQuad", "OutBack"};
  return kNames;
}

void Tweener::Show(float at) {
  progress = Clamp01(at);
  Apply(::Apply(ease, progress));
}

void Tweener::OnEnable() {
  if (delay > 0) return;
  if (duration > 0) {
    Show(progress);
  } else {
    Complete();
  }
}

void Tweener::Play(bool forward) {
  isForward = forward;
  if (IsRunning()) {
    if (duration <= 0 && delay <= 0) Complete();
  } else {
    SetEnabled(true);
  }
}

void Tweener::ResetToBeginning() {
  waited = 0;
  Show(isForward ? 0 : 1);
}

void Tweener::Finish() {
  Complete();
}

void Tweener::Complete() {
  // So the next run waits out the delay again.
  waited = 0;
  Show(isForward ? 1 : 0);
  SetEnabled(false);
  onFinished(this, this);
}

void Tweener::OnFrame() {
  float seconds = unscaled ? Time::UnscaledFrame() : Time::Frame();
  if (waited < delay) {
    waited += seconds;
    if (waited < delay) return;
    // Only the time past the delay moves the value: 0.4 waited of 0.5, plus a frame of 0.3, leaves
    // 0.2.
    seconds = waited - delay;
  }
  float step = duration > 0 ? seconds / duration : 1;
  float next = progress + (isForward ? step : -step);
  if (next > 0 && next < 1) return Show(next);
  if (style == TweenStyle::Once) {
    if (isForward ? next >= 1 : next <= 0) return Complete();
    return Show(next);
  }
  // The overshoot carries into the next round. Forward, 1.2 leaves 0.2: Loop shows 0.2, PingPong
  // turns round and shows 0.8.
  float over = std::fmod(isForward ? next : 1 - next, 1.0f);
  if (style == TweenStyle::PingPong) {
    if (isForward ? next >= 1 : next <= 0) isForward = !isForward;
  }
  Show(isForward ? over : 1 - over);
}

void TweenPosition::Apply(float t) {
  // At 1 the end is assigned, so rounding in Lerp can't miss it.
  object->SetLocalPosition(t == 1 ? to : Lerp(from, to, t));
}

void TweenRotation::Apply(float t) {
  object->SetLocalEuler(t == 1 ? to : Lerp(from, to, t));
}

void TweenScale::Apply(float t) {
  object->SetLocalScale(t == 1 ? to : Lerp(from, to, t));
}

void TweenAlpha::Apply(float t) {
  SetOpacity(object, t == 1 ? to : Lerp(from, to, t));
}
