/*
 * Shows a player's city from its record: castle, fire, shield, ban on moving, the eye of a scout
 * and the line around the player's own. Show switches things on and off by the current time, and
 * SecUpdate ends what has run out since. If the player's own record tells of a move, Show starts
 * MoveCity, which keeps the castle out of sight and then lets it fall. Meanwhile cityMoving stops
 * Show from touching the castle and the landing effects, and landed keeps one record from landing
 * twice.
 */
#include "world/points/WorldPointBuilding.h"

#include "core/AudioManager.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/motion/Tween.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "world/bookmarks/WorldMapScout.h"
#include "world/points/PointSkins.h"

REGISTER_COMPONENT(WorldPointBuilding)

namespace {

constexpr float kCastle = 2.35f, kGrows = 0.07f;  // tiles, a little more than it covers
constexpr float kDome = 6.4f;                     // the shield's width at scale 1
constexpr float kLift = 0.2f, kInTheAir = 1.2f, kFall = 0.3f;

// An absent owner reads as a default one in protobuf, so has_owner is asked before the ids are
// compared.
bool IsOwn(const pb::WorldPointMsg& point) {
  return point.has_owner() && point.owner().uid() == PlayerInfo::Uid();
}

}  // namespace

WorldPointLook WorldPointBuilding::Look(const pb::WorldPointMsg& point) {
  constexpr int kCastles = 1;
  // A worn skin goes before the level's castle and is drawn as large as the largest of them, 2.35
  // + 4 * 0.07 = 2.63 tiles.
  if (auto* skin = PointSkins::Worn(point, kCastles))
    return {std::string(skin->WorldModel), kCastle + 4 * kGrows};
  const auto& castles = ConfigLoader::Get<ConfCastleSkin>().dict;
  // Falls back in steps: the castle of this level, that of level 1, and a fixed model if the table
  // has neither.
  auto* castle = castles.TryGetValue(Looks::GetCastleSkinId(point.level()));
  if (!castle) castle = castles.TryGetValue(Looks::GetCastleSkinId(1));
  if (!castle) return {"castle_1", kCastle};
  // Castle 3 is 2.35 + 2 * 0.07 = 2.49 tiles wide. Ids beyond 5 are held at 5, so no castle
  // outgrows 2.63.
  return {std::string(castle->Texture),
          kCastle + kGrows * static_cast<float>(std::clamp(castle->Id, 1, 5) - 1)};
}

void WorldPointBuilding::Show() {
  const int now = TimeUtils::GetCurrentTimeSec();
  WorldPointBase::Show();
  ShowScouted();
  ShowOwn(IsOwn(*pointMsg));
  ShowEffect(fire, "effect_world_fire", now < pointMsg->firetime());
  ShowEffect(banMoveEffect, "effect_world_city_disable_1",
             now < pointMsg->expandinfo().restrictionlordtime());
  shield.Show(object, now, pointMsg->shieldtime(), ShieldWidth(), 0.5f);
  // What depends on time has been brought up to date above; the picture and the landing effects
  // belong to MoveCity until it ends.
  if (cityMoving) return;
  // Compares the record objects, not their content: the same record shown again doesn't land
  // again, but a new one that tells of a move does.
  if (IsOwn(*pointMsg) && pointMsg->iscitymove() && landed != pointMsg) {
    landed = pointMsg;
    StartRoutine(MoveCity());
    return;
  }
  ShowPicture(true);
  ShowEffect(cityMoveEffect, "effect_world_city_channeling", false);
  ShowEffect(settle, "effect_map_building_settle_1", false);
}

void WorldPointBuilding::ShowPicture(bool isShown) {
  Get<MapSprite>()->SetEnabled(isShown);
}

float WorldPointBuilding::ShieldWidth() const {
  const int level = pointMsg->owner().buildlevel();
  // Levels 15 to 30 share one width, 6.4 * 0.45 = 2.88. Others go by level: 10 gives 6.4 * 0.4 =
  // 2.56.
  return kDome * (level >= 15 && level <= 30 ? 0.45f : static_cast<float>(level) * 0.01f + 0.3f);
}

void WorldPointBuilding::ShowScouted() {
  const bool isScout =
      pointMsg->has_owner() && WorldMapScout::instance().scoutDic.contains(pointMsg->owner().uid());
  // The eye is made for the first city that needs it and kept for later, so its look is set just
  // once.
  if (!scout) {
    if (!isScout) return;
    scout = SceneObject::Create("scout", object)->Add<SpriteRenderer>();
    scout->SetSprite("eye");
    scout->size = {0.8f, 0.8f};
    scout->facesCamera = true;
    scout->SetSortingOrder(2);
    scout->object->SetLocalPosition({0.55f, 1.6f, 0.58f});
  }
  scout->SetActive(isScout);
}

// The player finds his own city by the golden line around it.
void WorldPointBuilding::ShowOwn(bool isOwn) {
  if (!ownGround) {
    if (!isOwn) return;
    ownGround = SceneObject::Create("own", object)->Add<LineRenderer>();
    constexpr float kSide = 1.42f, kCorner = 0.35f;
    // Eight points make a square with its corners cut off by 0.35; closing the line joins the last
    // to the first. The order of -1 puts it below what is drawn at 0.
    ownGround->points = {{-kSide, 0, -kSide + kCorner}, {-kSide, 0, kSide - kCorner},
                         {-kSide + kCorner, 0, kSide},  {kSide - kCorner, 0, kSide},
                         {kSide, 0, kSide - kCorner},   {kSide, 0, -kSide + kCorner},
                         {kSide - kCorner, 0, -kSide},  {-kSide + kCorner, 0, -kSide}};
    ownGround->isClosed = ownGround->isFlat = true;
    ownGround->width = 0.16f;
    ownGround->SetColor(Color::Rgb(0xFFD24A));
    ownGround->SetSortingOrder(-1);
  }
  ownGround->SetActive(isOwn);
}

// Fire and ban are only switched off here; they come on through Show, when a record brings a later
// end.
void WorldPointBuilding::SecUpdate(int now) {
  if (!pointMsg) return;
  ShowScouted();  // he may just have been
  shield.Update(now);
  if (fire && pointMsg->firetime() < now) fire->SetActive(false);
  if (banMoveEffect && pointMsg->expandinfo().restrictionlordtime() < now) banMoveEffect->SetActive(false);
}

// Takes 1.5 seconds in all: 1.2 out of sight with the channeling effect, then 0.3 for the fall.
Routine WorldPointBuilding::MoveCity() {
  cityMoving = true;
  ShowPicture(false);
  ShowEffect(settle, "effect_map_building_settle_1", false);
  ShowEffect(cityMoveEffect, "effect_world_city_channeling", true);
  co_await Seconds(kInTheAir);
  ShowPicture(true);
  ShowEffect(cityMoveEffect, "effect_world_city_channeling", false);
  AudioManager::instance().PlayEffect("U_078");
  // Read before the lift, so that the fall ends at the height where the city stood.
  const float ground = object->LocalPosition().y;
  object->SetLocalPosition(object->LocalPosition() + Vector3(0, kLift, 0));
  Tween::MoveLocalAxis(object, Tween::Y, ground, kFall).With(Ease::InCubic).Play();
  co_await Seconds(kFall);
  ShowEffect(settle, "effect_map_building_settle_1", true);
  // Runs while cityMoving is still set, so Show refreshes the rest and returns before it would
  // switch off the settling effect that has just begun. Clearing the flag first would cut that
  // effect short.
  Show();
  cityMoving = false;
}

// Objects are kept for reuse, so the flag must be cleared: left set, it would stop Show from
// drawing the castle of the next city.
void WorldPointBuilding::Hide() {
  Tween::KillAll(object);
  cityMoving = false;
  Dead();
}
