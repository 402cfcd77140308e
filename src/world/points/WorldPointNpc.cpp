/*
 * Shows a point as an animated figure in place of a flat picture. SetData chooses which way it
 * faces, Show sets the model and lets it look around, and Attack, Idle and Dead change what it
 * plays. Each of these kills the running turn first, as its completion would otherwise start the
 * attack over the newer state.
 */
#include "world/points/WorldPointNpc.h"

#include "engine/values/Log.h"
#include "engine/values/Random.h"
#include "features/events/boss/BossActivityManager.h"
#include "proto/WorldMsg.pb.h"

REGISTER_COMPONENT(WorldPointNpc)

namespace {
// Models look towards -z.
constexpr float kFront = 180;
constexpr char kFight[] = "effect_building_1";  // a cloud of dust, as long as it lasts
}  // namespace

// The turning is done on the outer object and the animation on the inner one.
void WorldPointNpc::OnCreate() {
  avatar = SceneObject::Create("avatar", object);
  SceneObject* model = SceneObject::Create("model", avatar);
  figure = model->Add<MapFigure>();
  animator = model->Add<Animator>();
  animator->SetStates(AnimationSet::Figure());
}

void WorldPointNpc::SetData(std::shared_ptr<const pb::WorldPointMsg> res) {
  WorldPointBase::SetData(std::move(res));
  ShowEffect(effect, kFight, false);
  const pb::PointMsg& place = pointMsg->point();
  // A new record for the same tile keeps the facing, so the figure doesn't flip at each update.
  // The fight effect has been ended before this return.
  if (place.k() == k && place.x() == x && place.y() == y) return;
  k = place.k();
  x = place.x();
  y = place.y();
  currentDegree = Random::Shared().Int(0, 2) == 0 ? LEFT_BOTTOM : RIGHT_BOTTOM;
}

void WorldPointNpc::Show() {
  const WorldPointKind* kind = pointMsg ? WorldPointKind::Of(pointMsg->pointtype()) : nullptr;
  if (!kind) return;
  const WorldPointLook look = kind->look(*pointMsg);
  if (look.model.empty()) Log::Warning("找不到对应的怪物模型 ", pointMsg->monsterid());
  turn.Kill();
  // The looks of these kinds carry a negative size, so -0.0125 arrives here as a scale of 0.0125.
  figure->SetModel(look.model, -look.size);
  figure->alpha = 1;
  avatar->SetLocalEuler({0, static_cast<float>(currentDegree) + kFront, 0});
  // Not all in step.
  animator->PlayFrom("lookaround", Random::Shared().Float());
}

void WorldPointNpc::Attack(Vector3 attackPos) {
  ShowEffect(effect, kFight, true);
  const Vector3 here = avatar->Position();
  turn.Kill();
  // Aims at the mirror image of the attacker, since the model's front is its -z side. From (10, 0,
  // 10) with the attacker at (12, 0, 10) the target is (8, 0, 10). The height stays its own, so
  // the figure doesn't tilt.
  turn = Tween::LookAt(avatar, here * 2 - Vector3(attackPos.x, here.y, attackPos.z), rotateTime)
             .OnComplete([self = Ref<WorldPointNpc>(this)] {
               if (self) self->Fade("attack");
             })
             .Play();
}

void WorldPointNpc::Idle() {
  ShowEffect(effect, kFight, false);
  turn.Kill();
  Fade("lookaround");
}

void WorldPointNpc::Dead() {
  ShowEffect(effect, kFight, false);
  turn.Kill();
  Fade("death");
}

void WorldPointNpc::Hide() {
  turn.Kill();
  ShowEffect(effect, kFight, false);
}

// An unknown boss gives an empty name, which Show reports in the log.
std::string WorldPointNpc::GetModelNameByBossId(int bossId) {
  auto* row = BossActivityManager::GetConfAllianceBossItemByBossId(bossId);
  return row ? std::string(row->Model) : "";
}
