/*
 * Carries an army through its fight and decides when the march's line gets its callback. Attack
 * notes the time and starts both sides; StopAttack keeps the callback and sets a timer for StopNpc
 * or StopCity, by what stands on the target tile. An NPC's end also needs the server's word, which
 * MonsterDeadHandler holds in poingMsg, so timer and message may come in either order. The ways to
 * the end meet in StopCallback.
 */
#include "world/armies/WorldMapMarchArmyBase.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "engine/scene/Time.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"
#include "world/marches/FootPrint.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/points/WorldMapPoints.h"

REGISTER_COMPONENT(WorldMapMarchArmyBase)

namespace {

using Point = pb::WorldPointMsg;

constexpr float kDeath = 3, kCityRest = 3;  // seconds
constexpr float kWaitForUpdate = 2;

// Tiles count on across the kingdoms' maps, so a point is moved by its kingdom's offset in whole
// maps: with offset {1, 0}, point (10, 20) becomes (10 + WorldMapSize.x, 20).
Vector2Int TileOf(const Point& point) {
  const Vector2Int offset = WorldMap::instance().worldServerlist.GetMapOffset(point.point().k());
  return {point.point().x() + offset.x * WorldMapDef::WorldMapSize.x,
          point.point().y() + offset.y * WorldMapDef::WorldMapSize.y};
}

}  // namespace

void WorldMapMarchArmyBase::OnEnable() {
  Listen(MsgDef::MSG_WORLD_MONSTER_NEED_REMOVE, &WorldMapMarchArmyBase::MonsterDeadHandler);
}

// What it holds back would be lost when it goes before the fight is over.
void WorldMapMarchArmyBase::OnDisable() {
  Unlisten(MsgDef::MSG_WORLD_MONSTER_NEED_REMOVE, &WorldMapMarchArmyBase::MonsterDeadHandler);
  ApplyHeld();
}

// Another army may have ended the same fight before, and something new stand there by now.
void WorldMapMarchArmyBase::ApplyHeld() {
  // Emptied first, so that one update is not handed over twice. heldFor keeps the old point alive,
  // so a new point cannot have the same address and pass for it.
  const auto held = std::exchange(poingMsg, nullptr);
  if (!held || !target || !WorldMapTerrain::Instance) return;
  if (WorldMapTerrain::Instance->GetGridInfo(target->x, target->y).pointMsg == heldFor)
    WorldMapPoints::instance().LoadWorldOnePoint(*held);
}

// Must come before SetData, as a pooled army still has the state of its last march. An old
// callback is dropped without being called.
void WorldMapMarchArmyBase::Init(FootPrint* line) {
  footprint = line;
  for (auto step : {&WorldMapMarchArmyBase::StopNpc, &WorldMapMarchArmyBase::StopCity,
                    &WorldMapMarchArmyBase::BuryNpc, &WorldMapMarchArmyBase::StopCallback}) {
    StopRepeating(step);  // of the march before this one
  }
  isAttacking = isStopAttacking = false;
  callback = nullptr;
  poingMsg = nullptr;
  InitData();
}

void WorldMapMarchArmyBase::SetData(std::shared_ptr<const WorldMapMarchVO> march, Vector3 dir) {
  res = std::move(march);
  target.reset();
  if (res->MarchState() != pb::WorldMarchResp::RETURNING) target = res->TargetTile();
  SetArmy();
  // A zero direction has no heading, so the root keeps the one it had.
  if (dir.Length() > 0) ArmyRootObject->SetRotation(Quaternion::LookRotation(dir));
  RotateArmy(dir);
}

// ---- whom it fights

WorldPointBase* WorldMapMarchArmyBase::PointAt(std::optional<Vector2Int> tile,
                                               std::initializer_list<int> types) {
  // Looked up anew at each step of the fight, since the tile may have changed between two timers.
  if (!tile || !WorldMapTerrain::Instance) return nullptr;
  const GridClickInfo info = WorldMapTerrain::Instance->GetGridInfo(tile->x, tile->y);
  const bool isMeant = info.pointMsg && std::ranges::count(types, info.pointMsg->pointtype()) > 0;
  return isMeant && info.showInfo ? info.showInfo->pointBase.Get() : nullptr;
}

WorldPointBase* WorldMapMarchArmyBase::NpcAt(std::optional<Vector2Int> tile) {
  return PointAt(tile, {Point::MONSTER, Point::ALLIANCE_BOSS, Point::ROOKIE_BOSS, Point::NPC_VISIT});
}

WorldPointBase* WorldMapMarchArmyBase::CityAt(std::optional<Vector2Int> tile) {
  return PointAt(tile, {Point::PLAYER_CITY});
}

// ---- the fight

void WorldMapMarchArmyBase::Attack() {
  isAttacking = true;
  attackSince = Time::UnscaledNow();
  PlayAttackAudio();
  ArmyAttack();
  if (WorldPointBase* npc = NpcAt(target)) {
    npc->object->Call("Attack", {res->StartPixelPoint()});  // it turns to where the army has come from
  } else if (WorldPointBase* city = CityAt(target)) {
    city->object->Call("Attack");
  }
}

void WorldMapMarchArmyBase::StopAttack(std::function<void()> done) {
  callback = std::move(done);
  isAttacking = false;
  const auto seen = static_cast<float>(Time::UnscaledNow() - attackSince);
  // A fight seen for 2 seconds runs 3 more; one seen for 4.5 still gets 1 more.
  const float left = std::max(1.0f, TOTAL_ATTACK_TIME - seen);
  if (NpcAt(target)) {
    isStopAttacking = true;
    Repeat(&WorldMapMarchArmyBase::StopNpc, left, 0);
  } else {
    Repeat(&WorldMapMarchArmyBase::StopCity, left + kCityRest, 0);
  }
}

void WorldMapMarchArmyBase::StopCity() {
  if (WorldPointBase* city = CityAt(target)) city->object->Call("Dead");
  StopCallback();
}

void WorldMapMarchArmyBase::StopNpc() {
  // Cleared before the wait below, so that a message arriving during it can call StopNpc again at
  // once.
  isStopAttacking = false;
  if (!callback) return;
  if (!poingMsg) {
    // The server hasn't told yet how the fight has ended.
    StopRepeating(&WorldMapMarchArmyBase::StopCallback);
    return Repeat(&WorldMapMarchArmyBase::StopCallback, kWaitForUpdate, 0);
  }
  WorldPointBase* npc = NpcAt(target);
  if (!npc) return StopCallback();
  // With any other type the NPC is not told to die, but the update is still held for kDeath
  // seconds.
  if (poingMsg->pointtype() == Point::NONE) npc->object->Call("Dead");
  Repeat(&WorldMapMarchArmyBase::BuryNpc, kDeath, 0);
}

void WorldMapMarchArmyBase::BuryNpc() {
  if (!callback) return;
  ApplyHeld();
  StopCallback();
}

void WorldMapMarchArmyBase::StopCallback() {
  StopRepeating(&WorldMapMarchArmyBase::StopCallback);
  // Copied, because target may belong to another march once the callback has given the army away.
  const std::optional<Vector2Int> tile = target;
  if (auto done = std::exchange(callback, nullptr)) done();  // the army is back in its pool
  if (!tile || WorldMapFootManager::instance().HasAttackingNow(tile->x, tile->y)) return;
  if (WorldPointBase* npc = NpcAt(tile)) npc->object->Call("Idle");
}

void WorldMapMarchArmyBase::MonsterDeadHandler(const Message& message) {
  auto* changed = MsgDef::MSG_WORLD_MONSTER_NEED_REMOVE.In(message);
  if (!changed || !target || TileOf(*changed) != *target) return;
  // The same type again only replaces the held message; it must not start the death and its 3
  // seconds over.
  const bool isNews = !poingMsg || poingMsg->pointtype() != changed->pointtype();
  poingMsg = std::make_shared<Point>(*changed);
  heldFor = WorldMapTerrain::Instance ? WorldMapTerrain::Instance->GetGridInfo(target->x, target->y).pointMsg
                                      : nullptr;
  if (!isNews) return;
  StopRepeating(&WorldMapMarchArmyBase::StopCallback);
  // While the fight still goes on there is no callback, and StopNpc returns at once; the message
  // stays held for the stop to come.
  if (!isStopAttacking) StopNpc();
}
