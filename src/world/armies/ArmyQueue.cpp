/*
 * Plays a march between two points of the screen and the strike at its end. Show, Attack and
 * EndAttack follow each other as the tween in step completes, and the callback comes last.
 */
#include "world/armies/ArmyQueue.h"

#include "engine/drawing/Camera.h"

REGISTER_COMPONENT(ArmyQueue)

namespace {

// How far they go: they stop short of the target.
constexpr float kWay = 0.8f;

// Where they fight is moved by so much, by the direction of the way from 1 to 8.
constexpr Vector2 kShift[] = {{-0.23f, 0}, {0.23f, 0}, {0.16f, 0},      {},
                              {},          {},         {-0.08f, -0.1f}, {0.04f, -0.16f}};

}  // namespace

Vector3 ArmyQueue::GroundAt(Vector2 screen) const {
  Vector3 point;
  armyCamera->ScreenRay(screen).MeetsGround(point, object->Position().y);
  return point;
}

void ArmyQueue::Show(Vector2 startPoint, Vector2 endPoint, const TroopColumn::Troops& troops,
                     std::function<void()> call) {
  step.Kill();
  army->StopAudio();
  callBack = std::move(call);
  const Vector3 start = GroundAt(startPoint), end = Lerp(start, GroundAt(endPoint), kWay);
  const Vector3 dir = (end - start).Normalized();
  army->SetTroops(troops, 0);
  // Without a way to go there is no direction, and the former rotation stays.
  if (dir.Length() > 0) troop->SetRotation(Quaternion::LookRotation(dir));
  army->Turn(dir);
  troop->SetPosition(start);
  step =
      Tween::Move(troop, end, duration).With(Ease::Linear).Unscaled().OnComplete([this] { Attack(); }).Play();
}

void ArmyQueue::Attack() {
  army->PlayAttackAudio();
  // Sectors count from 1, the table from 0.
  army->Attack(false, kShift[army->Sector() - 1], false);
  // Changes nothing and only serves as a clock.
  step = Tween::Number<float>(this, 0, 1, TOTAL_ATTACK_TIME, [](float) {})
             .Unscaled()
             .OnComplete([this] { EndAttack(); })
             .Play();
}

void ArmyQueue::EndAttack() {
  army->Reset();
  army->StopAudio();
  // Emptied before the call, so a callback that starts Show again keeps its new one.
  if (auto done = std::exchange(callBack, nullptr)) done();
}
