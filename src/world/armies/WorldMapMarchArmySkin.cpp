/*
 * Shows a dressed-up army as one figure that fires shells while it fights. ArmyAttack starts a
 * repeating Fire, and each shot flies along a curve from orgPos through midPos to toPos, where the
 * burst takes the shell's place. The firing outlasts the call of StopAttack and ends only when the
 * base class calls back.
 */
#include "world/armies/WorldMapMarchArmySkin.h"

#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "data/tables/PlayerTables.h"
#include "engine/motion/Tween.h"
#include "world/armies/MarchHeading.h"
#include "world/armies/WorldMapMarchHero.h"

REGISTER_COMPONENT(WorldMapMarchArmySkinAttack)
REGISTER_COMPONENT(WorldMapMarchArmySkin)

namespace {

// On the smooth curve through three points that begins and ends in them; t from 0 to 2.
Vector3 OnCurve(Vector3 from, Vector3 through, Vector3 to, float t) {
  // A Catmull-Rom spline with its end points doubled. At t = 1 the second half begins with u = 0,
  // which gives exactly `through`; at t = 2, u is 1 and gives `to`.
  const bool isFirst = t < 1;
  const Vector3 before = from, after = to, start = isFirst ? from : through, end = isFirst ? through : to;
  const float u = isFirst ? t : t - 1;
  return (start * 2 + (end - before) * u + (before * 2 - start * 5 + end * 4 - after) * (u * u) +
          (start * 3 - before - end * 3 + after) * (u * u * u)) *
         0.5f;
}

}  // namespace

// ---- the shells

void WorldMapMarchArmySkinAttack::ShowBullet() {
  bullet->SetLocalPosition(orgPos);
  bullet->SetActive(true);
  exploer->SetActive(false);
}

void WorldMapMarchArmySkinAttack::AttackBullet() {
  // Half of the 1.6 seconds between two shots, so a shell has burst before the next one starts
  // from the same object.
  constexpr float kFlight = 0.8f;
  constexpr int kSteps = 10;  // of each half
  ShowBullet();
  std::vector<Vector3> way;
  // Runs t from 0.1 to 2.0, with midPos at i = 10. The start is left out, as the shell already
  // lies there.
  for (int i = 1; i <= 2 * kSteps; ++i) {
    way.push_back(object->ToWorld(OnCurve(orgPos, midPos, toPos, static_cast<float>(i) / kSteps)));
  }
  Tween::Path(bullet, std::move(way), kFlight)
      .OnComplete([this] {
        bullet->SetActive(false);
        bullet->SetLocalPosition(orgPos);
        exploer->SetLocalPosition(toPos);
        exploer->SetActive(true);
      })
      .Play();
}

void WorldMapMarchArmySkinAttack::Hide() {
  // The flight goes first, or its end could show the burst again after both are hidden.
  Tween::KillAll(bullet);
  bullet->SetActive(false);
  exploer->SetActive(false);
}

// ---- the army

void WorldMapMarchArmySkin::RotateArmy(Vector3 dir) {
  constexpr WorldMapArmySprite::Place kAlone[] = {{1, {}}};
  model->SetSoldiers(kAlone);
  const MarchHeading heading = MarchHeading::Of(MarchHeading::Sector(dir));
  // A look without a row or a model name falls back to "troop_wagon_walk".
  auto* look = ConfigLoader::Row<ConfPlayerSkinGroup>(Looks::GetSkinGroupId(res->SkinId()));
  const std::string_view troops = look ? look->TroopModel : "";
  model->ChangeSprite(Concat(troops.empty() ? "troop_wagon" : troops, "_walk"), heading.direction,
                      heading.isMirrored);
}

void WorldMapMarchArmySkin::ShowArmies(WorldMapMarchHero* badge) {
  badge->object->SetLocalScale({1, 1, 1});
}

void WorldMapMarchArmySkin::ArmyAttack() {
  constexpr float kEach = 1.6f;
  model->FightInPlace();
  // The first shell flies at once; a fight of 5 seconds has shots at 0, 1.6, 3.2 and 4.8.
  Repeat(&WorldMapMarchArmySkin::Fire, 0, kEach);
}

// InitData runs this too, since Init drops the callback that would have ended the firing of the
// march before.
void WorldMapMarchArmySkin::StopFire() {
  StopRepeating(&WorldMapMarchArmySkin::Fire);
  gun->Hide();
  model->Reset();
}

void WorldMapMarchArmySkin::StopAttack(std::function<void()> callback) {
  WorldMapMarchArmyBase::StopAttack([this, callback = std::move(callback)] {
    // Before the callback, which may give the army back to its pool.
    StopFire();
    callback();
  });
}
