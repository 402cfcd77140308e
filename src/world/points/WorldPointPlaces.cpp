/*
 * Fills the points that stand still with what changes on them: the gatherer's flag on a field,
 * dust over a building under construction, shields, and cannon fire around the throne. Show reads
 * pointMsg and creates an extra sprite only when it is first needed; SecUpdate then keeps dust,
 * shields and cannons up to date. For a tower, SecUpdate counts down to a salvo, PlayEffect starts
 * it, and FireAgain repeats until it stops itself or Hide breaks it off. The solids at the end
 * model the flag and the cannon that Show asks for by name.
 */
#include "world/points/WorldPointPlaces.h"

#include "core/AudioManager.h"
#include "core/time/TimeUtils.h"
#include "engine/models/Models.h"
#include "features/throne/KingBattleManager.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"

REGISTER_COMPONENT(WorldPointResource)
REGISTER_COMPONENT(WorldAllianceBuilding)
REGISTER_COMPONENT(WorldPointFort)
REGISTER_COMPONENT(WorldPointThrone)
REGISTER_COMPONENT(WorldPointTower)

// ---- fields

WorldPointResource::Owner WorldPointResource::OwnerOf(const pb::WorldPointMsg& point) {
  if (!point.has_owner()) return Nobody;
  // The player's own field is recognised before alliances are compared. Without an alliance mine
  // is 0, and the test for mine > 0 keeps two players who both have none from counting as friends.
  if (point.owner().uid() == PlayerInfo::Uid()) return Own;
  const int64_t mine = PlayerInfo::AllianceId();
  return mine > 0 && point.owner().aid() == mine ? Friend : Other;
}

void WorldPointResource::Show() {
  constexpr const char* kFlags[] = {"gatherflag_1", "gatherflag_2", "gatherflag_3"};
  WorldPointBase::Show();
  const Owner owner = OwnerOf(*pointMsg);
  if (!flag) {
    if (owner == Nobody) return;
    flag = SceneObject::Create("owner", object)->Add<MapSprite>();
    flag->object->SetLocalPosition({0.55f, 0, -0.55f});
  }
  // Nobody is 3, one past the end of kFlags, so the picture is set only for a real owner. The
  // names stand in the order of Own, Friend, Other.
  if (owner != Nobody) flag->SetPicture(MapPicture::Of(kFlags[owner]));
  flag->SetActive(owner != Nobody);
}

// ---- alliance buildings

void WorldAllianceBuilding::Show() {
  WorldPointBase::Show();
  // Sets the dust at once instead of leaving it as it was until the next update.
  SecUpdate(0);
}

bool WorldAllianceBuilding::IsBeingBuilt() const {
  return pointMsg->level() < 1 && pointMsg->marchid() > 0;
}

bool WorldPointFort::IsBeingBuilt() const {
  if (!WorldAllianceBuilding::IsBeingBuilt()) return false;
  auto builders = MarchOn(*pointMsg);
  return builders && builders->allianceid() == pointMsg->allianceid();
}

void WorldAllianceBuilding::SecUpdate(int) {
  ShowEffect(building, "effect_building_1", IsBeingBuilt(),
             static_cast<float>(std::max(pointMsg->width(), 1)));
}

// ---- the throne

void WorldPointThrone::Show() {
  WorldPointBase::Show();
  shield.Show(object, TimeUtils::GetCurrentTimeSec(), pointMsg->shieldtime(), 8.5f, 1.4f);
}

// ---- its towers

namespace {

// By the tower's number: where its cannon looks, which is to the throne.
constexpr float kCannonDegrees[] = {0, 45, 225, 135, 315};
constexpr float kTop = 1.55f;  // of a tower, below its roof

// Guards the index into kCannonDegrees, whose entry 0 is only a filler. PlayEffect asks it too, as
// FireAgain reads the table without a check.
bool IsNumbered(const pb::WorldPointMsg& tower) {
  return tower.abuildid() >= 1 && tower.abuildid() <= 4;
}

}  // namespace

void WorldPointTower::Show() {
  WorldPointBase::Show();
  const int now = TimeUtils::GetCurrentTimeSec();
  if (IsNumbered(*pointMsg)) {
    if (!cannon) {
      cannon = SceneObject::Create("cannon", object)->Add<MapSprite>();
      cannon->object->SetLocalPosition({0.03f, kTop, -0.03f});
    }
    cannon->SetPicture(
        MapPicture::Of("towercannon_1", 0.7f, kCannonDegrees[pointMsg->abuildid()] + MapPicture::kTurned));
  }
  shield.Show(object, now, pointMsg->shieldtime(), 3.9f, 1.2f);
  countDown = KingBattleManager::instance().TimeInterval(pointMsg->firetime());
}

void WorldPointTower::SecUpdate(int now) {
  shield.Update(now);
  const int fireTime = pointMsg->firetime();
  if (!KingBattleManager::instance().IsKingBattle() || fireTime <= 0 || fireTime >= now) return;
  if (!WorldMapTerrain::Instance) return;
  const GridClickInfo throne =
      WorldMapTerrain::Instance->GetGridInfo(WorldMapDef::WorldThronePos.x, WorldMapDef::WorldThronePos.y);
  if (!throne.pointMsg || !throne.pointMsg->has_owner() ||
      throne.pointMsg->allianceid() == pointMsg->allianceid()) {
    return;
  }
  // Counts down by itself while more than 2 remain, then asks the manager again on each call, so
  // that the last steps are exact. From 10 it runs 9, 8 and so on to 2 before it asks. A changed
  // firetime ends the counting at once.
  if (countDown > 2 && fireTime == oldFireTime) {
    --countDown;
    return;
  }
  oldFireTime = fireTime;
  countDown = KingBattleManager::instance().TimeInterval(fireTime);
  if (countDown < 1) PlayEffect();
  --countDown;
}

// Three shots, a second apart, and their echo.
void WorldPointTower::PlayEffect() {
  if (!IsNumbered(*pointMsg)) return;
  ++salvos;
  shots = 0;
  FireAgain();
  Repeat(&WorldPointTower::FireAgain, 1, 1);
}

void WorldPointTower::FireAgain() {
  ++shots;
  if (shots > 1) AudioManager::instance().PlayEffect("U_090");
  // The fourth call only sounds the echo of the third shot and ends the repetition.
  if (shots > 3) return StopRepeating(&WorldPointTower::FireAgain);
  AudioManager::instance().PlayEffect("U_089");
  // Off and on again, because the effect of the shot before may still be showing. The second call
  // must come before towerEffect is moved.
  ShowEffect(towerEffect, "effect_worldTowerCannon_1", false);
  ShowEffect(towerEffect, "effect_worldTowerCannon_1", true);
  // The flash sits 0.6 from the middle, on the side of the muzzle: tower 1 with 45 degrees gets
  // about (-0.42, 1.75, -0.42).
  const float angle = kCannonDegrees[pointMsg->abuildid()] * kDegree;
  towerEffect->SetLocalPosition({-0.6f * std::sin(angle), kTop + 0.2f, -0.6f * std::cos(angle)});
}

void WorldPointTower::Hide() {
  StopRepeating(&WorldPointTower::FireAgain);
  ShowEffect(towerEffect, "effect_worldTowerCannon_1", false);
}

// ---- solids that only these points have

namespace {

using namespace paint;

// Who gathers: the player, his alliance, somebody else.
void GatherFlag(Solids& s, int, std::string_view name) {
  // The last character of the name picks the cloth: gatherflag_3 gives 2, red. The order has to
  // match kFlags and Owner.
  constexpr Color kCloths[] = {Gold, Color::Rgb(0x5FC24A), Red};
  s.Flag({}, 1.5f, kCloths[std::clamp(name.back() - '1', 0, 2)]);
}

void TowerCannon(Solids& s, int, std::string_view) {
  s.Block({0, 0, 0.1f}, {0.62f, 0.24f, 0.8f}, DarkWood)
      .Block({0, 0.22f, -0.2f}, {0.3f, 0.3f, 1.2f}, Iron, 0.85f);
  // The muzzle lies towards negative z, as does the flash in FireAgain at 0 degrees.
  s.Block({0, 0.2f, -0.82f}, {0.38f, 0.36f, 0.14f}, Coal);
}

// Tents behind stakes, with a red flag that can be seen from afar.
void BanditCamp(Solids& s, int grade, std::string_view) {
  s.Round({}, 1.15f, 0.04f, Soil, 0.95f, 12);
  s.Push({-0.35f, 0, 0.35f}, 20).Tent({}, 0.95f, Color::Rgb(0x8A5A3C)).Back();
  s.Push({0.5f, 0, 0.05f}, -50).Tent({}, 0.75f, Color::Rgb(0x6E6A58)).Back();
  constexpr int kStakes = 13;
  for (int i = 0; i < kStakes; ++i) {
    if (i == 9 || i == 10) continue;  // the way in
    const float angle = static_cast<float>(i) * 2 * kPi / kStakes;
    s.Round({1.05f * std::cos(angle), 0, 1.05f * std::sin(angle)}, 0.07f, s.Between(0.4f, 0.55f), DarkWood,
            0.4f, 5);
  }
  s.Flag({0.05f, 0, 0.6f}, 1.5f + 0.1f * static_cast<float>(grade), Red);
  s.Rock({-0.2f, 0, -0.55f}, 0.2f, Coal)
      .Ball({-0.2f, 0.18f, -0.55f}, {0.12f, 0.16f, 0.12f}, Color::Rgb(0xFFA23C), 5);
  s.Push({0.55f, 0, -0.55f}).Crates({}, 0.7f).Back();
}

constexpr Models::Family kParts[] = {
    {"outlawcamp", Models::Kind::Land, {2, 2}, BanditCamp},
    {"gatherflag", Models::Kind::Flat, {1, 1}, GatherFlag},
    {"towercannon", Models::Kind::Flat, {1, 1}, TowerCannon},
};
// Initialising this constant is what adds the parts; nothing has to call for it.
const bool kIsAdded = Models::Add(kParts);

}  // namespace
