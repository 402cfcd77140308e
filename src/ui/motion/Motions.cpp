/*
 * Drives small ready-made motions through tweeners, animator clips and drag events. Two of them
 * are endless routines that wait between rounds; the rest act when enabled, started, dragged or
 * called. What a motion has to remember, such as the value a slide began at or the frame of the
 * last turn, stays in its component.
 */
#include "ui/motion/Motions.h"

#include "engine/scene/Time.h"
#include "engine/text/Text.h"
#include "engine/values/Random.h"

REGISTER_COMPONENT(TweenLoop)
REGISTER_COMPONENT(TweenOpen)
REGISTER_COMPONENT(AutoPlayAnmatior)
REGISTER_COMPONENT(PlayAnimatorEffect)
REGISTER_COMPONENT(KeepRotate)
REGISTER_COMPONENT(UIDragRotationObj)
REGISTER_COMPONENT(UIMoveXY)

Routine TweenLoop::Run() {
  std::vector<Ref<Tweener>> looping;
  float period = 0;
  for (Component* component : object->Components()) {
    auto* tweener = dynamic_cast<Tweener*>(component);
    if (!tweener || !tweener->isNewLoop) continue;
    looping.emplace_back(tweener);
    // The delays add up: tweeners with delays of 1 and 2 seconds both restart every 3 seconds.
    period += tweener->delay;
  }
  while (!looping.empty()) {
    co_await Seconds(period);
    for (Tweener* tweener : looping) {
      // The list is kept across the waits, so a tweener that has gone meanwhile is skipped.
      if (!tweener) continue;
      tweener->ResetToBeginning();
      tweener->PlayForward();
    }
  }
}

void TweenOpen::OnEnable() {
  if (tween) InitTween(tween);
}

void TweenOpen::InitTween(Tweener* value) {
  tween = value;
  tween->ResetToBeginning();
  tween->PlayForward();
}

void TweenOpen::e_PausePlayer(bool isPaused) {
  if (!tween || !object->IsActive()) return;
  // Resuming does not reset the tweener first, unlike InitTween.
  isPaused ? tween->SetEnabled(false) : tween->PlayForward();
}

void AutoPlayAnmatior::OnStart() {
  std::vector<PlayAnmatiorRandomNum> choices;
  for (std::string_view entry : Text::Split(std::string_view(PlayAnmatiores), ',')) {
    size_t colon = entry.find(':');
    // A missing or unreadable weight counts as 0.
    std::string_view weight = colon == std::string_view::npos ? "0" : entry.substr(colon + 1);
    choices.push_back(
        {std::string(Text::Trim(entry.substr(0, colon))), Text::Parse<int>(weight).value_or(0)});
  }
  if (!Get<Animator>()) return Destroy();
  StartRoutine(Run(std::move(choices)));
}

Routine AutoPlayAnmatior::Run(std::vector<PlayAnmatiorRandomNum> choices) {
  auto* animator = Get<Animator>();
  // The first number serves twice: as the pause in seconds and as a weight in the draw.
  float pause = static_cast<float>(choices[0].randomNum);
  int sum = 0;
  for (const auto& choice : choices) sum += choice.randomNum;
  animator->Play(choices[0].animationName);
  co_await Seconds(pause);
  while (true) {
    co_await NextFrame();
    size_t chosen = 0;
    int drawn = sum > 0 ? Random::Shared().Int(0, sum) : -1;
    // Each weight passed is taken off the draw. With "idle:5,wave:1", 0 to 4 stay with idle, while
    // 5 leaves 0, which is below 1, and picks wave. If the weights sum to 0, the -1 keeps the
    // first entry.
    while (drawn >= choices[chosen].randomNum && chosen + 1 < choices.size())
      drawn -= choices[chosen++].randomNum;
    animator->Play(choices[chosen].animationName);
    // Another animation gets its own length on top of the pause.
    co_await Seconds(pause + (chosen == 0 ? 0 : animator->CurrentLength()));
  }
}

void PlayAnimatorEffect::Play() {
  particle->SetActive(true);
  particle->Play();
}

void UIDragRotationObj::OnEnable() {
  Get<Collider>()->onDrag.Add(this, &UIDragRotationObj::OnDragged);
}

void UIDragRotationObj::OnDragged(Collider*, Vector2 delta) {
  // A fine screen tells of several steps in a frame.
  if (!target || std::exchange(turnedFrame, Time::FrameNumber()) == Time::FrameNumber()) return;
  // Only the direction of the drag counts, not its length: at 250 and a frame of 0.02 seconds the
  // step is 5 degrees.
  float degrees = rotatespeed * Time::Frame() * (delta.x > 0 ? 1 : -1);
  target->SetLocalRotation(target->LocalRotation() * Quaternion::Euler({0, degrees, 0}));
}

std::span<const std::string_view> EnumNames(UIMoveXY::MoveType) {
  static constexpr std::string_view names[] = {"Horizontally", "Vertically"};
  return names;
}

void UIMoveXY::OnCreate() {
  Vector3 place = object->LocalPosition();
  // Taken before Move can run, so that RePlay has the starting value; the other axis is left as it
  // is.
  localValue = moveType == MoveType::Horizontally ? place.x : place.y;
}

void UIMoveXY::OnStart() {
  if (needAutoPlay) Move();
}

void UIMoveXY::Move() {
  Tween::Axis axis = moveType == MoveType::Horizontally ? Tween::X : Tween::Y;
  Tween::MoveLocalAxis(object, axis, endValue, needTime).Play();
}

void UIMoveXY::RePlay() {
  Vector3 place = object->LocalPosition();
  (moveType == MoveType::Horizontally ? place.x : place.y) = localValue;
  object->SetLocalPosition(place);
  Move();
}
