/*
 * Turns a march's record from the server into what the map needs: its state and kind, whether it
 * can be drawn, and where it is. Seed takes in each new record and keeps the state before it, and
 * the other methods read from that record. Tiles are counted within a kingdom, so the positions
 * add the offset of the owner's kingdom, which puts all marches on one plane. PresentPlace does
 * the same for a bare record and moves along the leg with time.
 */
#include "world/marches/WorldMapMarchVO.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"

namespace {

using March = pb::WorldMarchResp;

bool IsOneOf(int type, std::initializer_list<int> types) {
  return std::ranges::count(types, type) > 0;
}

// The kingdom's offset counts whole maps, so it is multiplied by a map's size: {2, 1} with maps of
// 1000 by 1000 tiles gives {2000, 1000}.
Vector2Int OffsetOf(const March& march) {
  const Vector2Int kingdoms = WorldMap::instance().worldServerlist.GetMapOffset(march.owner().k());
  return {kingdoms.x * WorldMapDef::WorldMapSize.x, kingdoms.y * WorldMapDef::WorldMapSize.y};
}

// An end of a leg must lie in the kingdom and measure 10 tiles at most each way.
bool IsOnMap(const pb::MarchPoint& point) {
  constexpr int kLargestSide = 10;
  return WorldMapUtils::IsInKingdom(point.x(), point.y()) && point.width() <= kLargestSide &&
         point.height() <= kLargestSide;
}

}  // namespace

void WorldMapMarchVO::Seed(Record record) {
  // Must come before current is overwritten, or the former state is lost. On the first record pre
  // becomes 0, the initial value of current. The record may not be null, as it is read right away.
  pre = current;
  resp = std::move(record);
  current = resp->marchstate();
  skinId = resp->armyskinid();
}

int64_t WorldMapMarchVO::MarchId() const {
  return resp->marchid();
}
int WorldMapMarchVO::Type() const {
  return resp->type();
}
int WorldMapMarchVO::EndTime() const {
  return resp->endtime();
}

// A leg needs a known type, both ends on the map and an end later than its start; the last keeps
// its duration above 0.
bool WorldMapMarchVO::HasLeg() const {
  return March::MarchType_IsValid(resp->type()) && resp->has_startpoint() && resp->has_targetpoint() &&
         IsOnMap(resp->startpoint()) && IsOnMap(resp->targetpoint()) && resp->endtime() > resp->starttime();
}
bool WorldMapMarchVO::IsComplete() const {
  return TimeUtils::ServerTime() >= resp->endtime();
}
// The list has leaders and single marches but no joiners' types; IsBackOfAttack does name those of
// the boss rallies.
bool WorldMapMarchVO::IsAttacking() const {
  return current == March::MARCHING &&
         IsOneOf(Type(), {March::BATTLE, March::ATTACK_MONSTER, March::ALLIANCE_RALLY_BATTLE,
                          March::RALLY_BOSS, March::BOSS_CALL_PERSONAL_WAR, March::BOSS_CALL_ALLIANCE_WAR,
                          March::ROOKIE_BOSS_PERSONAL_WAR});
}
bool WorldMapMarchVO::IsBackOfAttack() const {
  return current == March::RETURNING &&
         IsOneOf(Type(), {March::BATTLE, March::ATTACK_MONSTER, March::RALLY_BOSS, March::RALLY_BOSS_JOINER,
                          March::BOSS_CALL_PERSONAL_WAR, March::BOSS_CALL_ALLIANCE_WAR,
                          March::BOSS_CALL_PERSONAL_WAR_JOINER, March::BOSS_CALL_ALLIANCE_WAR_JOINER,
                          March::ROOKIE_BOSS_PERSONAL_WAR, March::ROOKIE_BOSS_PERSONAL_WAR_JOINER});
}
// Goes by the type alone, so it also holds on the way back.
bool WorldMapMarchVO::IsAttackMonster() const {
  return IsOneOf(Type(), {March::ATTACK_MONSTER, March::BOSS_CALL_PERSONAL_WAR, March::BOSS_CALL_ALLIANCE_WAR,
                          March::ROOKIE_BOSS_PERSONAL_WAR});
}
bool WorldMapMarchVO::HasSkin() const {
  return skinId > 0 && !IsOneOf(Type(), {March::SCOUT, March::GATHER_RESOURCE, March::ALLIANCE_TRADE,
                                         March::ALLIANCE_MARKETER});
}

// Ids without a row are dropped, so there may be fewer heroes than in the record. The pointers
// lead into the table's rows.
std::vector<const ConfHero::Item*> WorldMapMarchVO::Heroes() const {
  std::vector<const ConfHero::Item*> heroes;
  for (int id : resp->heroes()) {
    if (auto* hero = ConfigLoader::Row<ConfHero>(id)) heroes.push_back(hero);
  }
  return heroes;
}

Vector2Int WorldMapMarchVO::WorldPosOffset() const {
  return OffsetOf(*resp);
}
Vector2Int WorldMapMarchVO::Tile(const pb::MarchPoint& point) const {
  const Vector2Int offset = WorldPosOffset();
  return {point.x() + offset.x, point.y() + offset.y};
}
// Half the size is added to the first tile: x 10 with a width of 2 gives 11, with a width of 1 it
// gives 10.5. The tile's y becomes the scene's z.
Vector3 WorldMapMarchVO::Middle(const pb::MarchPoint& point) const {
  const Vector2Int tile = Tile(point);
  return {static_cast<float>(tile.x) + 0.5f * static_cast<float>(point.width()), 0,
          static_cast<float>(tile.y) + 0.5f * static_cast<float>(point.height())};
}
Vector2Int WorldMapMarchVO::StartTile() const {
  return Tile(resp->startpoint());
}
Vector2Int WorldMapMarchVO::TargetTile() const {
  return Tile(resp->targetpoint());
}
Vector3 WorldMapMarchVO::StartPixelPoint() const {
  return Middle(resp->startpoint());
}
Vector3 WorldMapMarchVO::EndPixelPoint() const {
  return Middle(resp->targetpoint());
}

Vector2 PresentPlace(const pb::WorldMarchResp& march) {
  // The times are subtracted as whole numbers first, because a float can't hold present-day
  // seconds exactly.
  const auto passed = static_cast<float>(TimeUtils::GetCurrentTimeSec() - march.starttime());
  const auto whole = static_cast<float>(march.endtime() - march.starttime());
  const Vector2Int offset = OffsetOf(march);
  const Vector2 corner{static_cast<float>(offset.x), static_cast<float>(offset.y)};
  const Vector2 start{static_cast<float>(march.startpoint().x()), static_cast<float>(march.startpoint().y())};
  const Vector2 end{static_cast<float>(march.targetpoint().x()), static_cast<float>(march.targetpoint().y())};
  // After 10 of 40 seconds from x 100 to x 200 the march is at 125. Clamping holds it at the start
  // before its time and at the target after it. The first tiles are used here, not the middles
  // that Middle gives.
  return corner + Lerp(start, end, whole > 0 ? Clamp01(passed / whole) : 1);
}
