// What panels, the map's objects and the watch tower ask about marches.
#include <algorithm>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Looks.h"
#include "data/Parameters.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/war/ThroneTower.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/march/MarchGoal.h"

namespace {

using March = pb::WorldMarchResp;

// The number may be a type or a state: CheckFortMarch passes march states through here as well.
bool IsOneOf(int type, std::initializer_list<int> types) {
  return std::ranges::count(types, type) > 0;
}
// Compares the target's x and y alone, so two tiles with the same numbers in different kingdoms
// look equal here. The overload for a point message adds the check of the kingdom.
bool Targets(const March& march, int x, int y) {
  return march.targetpoint().x() == x && march.targetpoint().y() == y;
}
// Tiles are counted anew in each kingdom.
bool Targets(const March& march, const pb::WorldPointMsg& point) {
  // A kingdom number of 0 on either side means that no difference can be told, and the tiles
  // decide alone. With a point in kingdom 3 and an owner from kingdom 5, equal tiles don't match;
  // with 0 and 5 they do.
  const int there = point.point().k(), home = march.owner().k();
  const bool isAbroad = there > 0 && home > 0 && there != home;
  return !isAbroad && Targets(march, point.point().x(), point.point().y());
}
// A tile without a point message is no march's target, so the queries that take a tapped tile find
// nothing on empty ground.
bool Targets(const March& march, const GridClickInfo& tapped) {
  return tapped.pointMsg && Targets(march, *tapped.pointMsg);
}
bool IsMine(const March& march) {
  return march.owneruid() == PlayerInfo::Uid();
}

// The two overloads give First and Sum one view of a march, whether the container holds bare
// records or the map's objects, as marchLineLib does.
const March& RecordOf(const WorldMapMarch::Record& march) {
  return *march;
}
const March& RecordOf(const std::shared_ptr<WorldMapMarchVO>& march) {
  return march->Resp();
}

// Gives the first march that passes the test, in the container's own order, or nullptr. The result
// shares the record, so it stays valid after the container lets go of it.
template<class Marches, class Test>
WorldMapMarch::Record First(const Marches& marches, Test&& test) {
  for (auto& [id, march] : marches) {
    if (!test(RecordOf(march))) continue;
    // The branch is chosen at compile time, because a bare record has no Shared() and the other
    // branch wouldn't compile for it.
    if constexpr (std::is_same_v<std::remove_cvref_t<decltype(march)>, WorldMapMarch::Record>) {
      return march;
    } else {
      return march->Shared();
    }
  }
  return nullptr;
}

// Adds up what the function gives for each march, and 0 for an empty container. A function that
// returns a bool turns the sum into a count, since true adds 1.
template<class Marches, class Amount>
int64_t Sum(const Marches& marches, Amount&& amount) {
  int64_t sum = 0;
  for (auto& [id, march] : marches) sum += amount(RecordOf(march));
  return sum;
}

// Counts marches and not soldiers; SoldiersCampingAt below does the latter.
template<class Marches>
int64_t CountAt(const Marches& marches, const GridClickInfo& tapped, int state) {
  return Sum(marches,
             [&](const March& march) { return march.marchstate() == state && Targets(march, tapped); });
}

}  // namespace

// ---- the own marches

// Caravans and the fetching of goods from the warehouse need no march of the army.
int WorldMapMarch::GetMarchNum() const {
  // The test yields true for each march that takes up a place, so the sum is their number. Five
  // jobs, among them an own caravan and an own fetch with a gatherspeed of 1, give 3.
  return static_cast<int>(Sum(myMarchJob, [](const March& march) {
    // A fetch is left out just while its gatherspeed is 1; with another value it takes a place
    // like the rest. An extra march of another owner is counted too, because the exception asks
    // for IsMine.
    const bool isExtra = march.type() == March::ALLIANCE_MARKETER ||
                         (march.type() == March::WAREHOUSE_FETCH && march.gatherspeed() == 1);
    return !(isExtra && IsMine(march));
  }));
}

// The comparison is strict: with a buff value of 3, two marches leave one free and three leave
// none.
bool WorldMapMarch::HasFreeMarchCount() const {
  return GetMarchNum() < UserBuff::instance().GetBuffValue(BuffDef::Buff_MARCH_AMOUNT).GetValue();
}

// True means stop: the limit is reached and the player has been shown the tips panel. Ask
// HasFreeMarchCount instead where no panel may open.
bool WorldMapMarch::CheckMarchCount() const {
  if (HasFreeMarchCount()) return false;
  UIManager::instance().OpenUI(UIConst::marchTipsPanel);
  return true;
}

// True while there is no such march: a single job of either type, the leader's or a joiner's,
// makes it false.
bool WorldMapMarch::CheckNewBossIsAttack() const {
  return !First(myMarchJob, [](const March& march) {
    return IsOneOf(march.type(), {March::ROOKIE_BOSS_PERSONAL_WAR, March::ROOKIE_BOSS_PERSONAL_WAR_JOINER});
  });
}

// Looks for the leader's type alone; a job of type BOSS_CALL_ALLIANCE_WAR_JOINER doesn't make it
// true.
bool WorldMapMarch::CheckHasRallyAllianceBoss() const {
  return First(myMarchJob,
               [](const March& march) { return march.type() == March::BOSS_CALL_ALLIANCE_WAR; }) != nullptr;
}

// The state isn't asked, so a visit counts for as long as its record stays in myMarchJob, on the
// way back too.
bool WorldMapMarch::CheckRepeatVisits() const {
  return First(myMarchJob, [](const March& march) { return march.type() == March::NPC_VISIT; }) != nullptr;
}

// True when a visit to this very tile is among the jobs. It gets bare coordinates, so the kingdom
// isn't compared.
bool WorldMapMarch::CheckFindNpcIsCanFind(int x, int y) const {
  return First(myMarchJob, [=](const March& march) {
           return march.type() == March::NPC_VISIT && Targets(march, x, y);
         }) != nullptr;
}

// Marches on their way home are passed over, so that a war that is over for them no longer counts.
bool WorldMapMarch::CheckHasMyMarch() const {
  return First(myMarchJob, [](const March& march) {
           return march.marchstate() != March::RETURNING &&
                  IsOneOf(march.type(), {March::RALLY_KING_WAR, March::RALLY_KING_WAR_JOINER,
                                         March::KING_CITY_LEADER_MARCH, March::KING_JOIN_MARCH});
         }) != nullptr;
}

// All three conditions must hold for the same march: a job with the right monster but another
// tile, or with strokes above 0, doesn't help.
bool WorldMapMarch::CheckIsCanRally(int64_t monsterId, int targetX, int targetY) const {
  return First(myMarchJob, [=](const March& march) {
           return march.rallybossid() == monsterId && march.strokes() == 0 &&
                  Targets(march, targetX, targetY);
         }) != nullptr;
}

// Neither type nor state is tested, so any job with this target counts, not just those that
// gather.
bool WorldMapMarch::HasGatherMarch(const GridClickInfo& gridInfo) const {
  return First(myMarchJob, [&](const March& march) { return Targets(march, gridInfo); }) != nullptr;
}

// The tile and the type decide; the state isn't asked, so a march still on its way counts like one
// that has arrived.
bool WorldMapMarch::CheckTargetIsAssembly(const GridClickInfo& gridInfo) const {
  return First(myMarchJob, [&](const March& march) {
           return Targets(march, gridInfo) &&
                  IsOneOf(march.type(),
                          {March::ALLIANCE_RALLY_BATTLE, March::ALLIANCE_RALLY_ASSEMBLY,
                           March::RALLY_BOSS_JOINER, March::RALLY_KING_WAR, March::RALLY_KING_WAR_JOINER});
         }) != nullptr;
}

// The owner is tested besides the type, so that a caravan of somebody else among the jobs isn't
// taken for the player's.
WorldMapMarch::Record WorldMapMarch::GetMarketMarchResp() const {
  return First(myMarchJob, [](const March& march) {
    return march.type() == March::ALLIANCE_MARKETER && march.owneruid() == PlayerInfo::Uid();
  });
}

// A march that is still on its way to the point isn't returned, as its state isn't GATHERING yet.
WorldMapMarch::Record WorldMapMarch::GetGatherMarchResp(const pb::WorldPointMsg& pointMsg) const {
  return First(myMarchJob, [&](const March& march) {
    return march.marchstate() == March::GATHERING && Targets(march, pointMsg);
  });
}

// Adds the speeds of all jobs that gather at the point: two with 30 and 20 give 50. Jobs elsewhere
// or in another state add 0, so the result is 0 when none gathers there.
int64_t WorldMapMarch::GetAllianceGatherSpeed(const pb::WorldPointMsg& pointMsg) const {
  return Sum(myMarchJob, [&](const March& march) {
    return march.marchstate() == March::GATHERING && Targets(march, pointMsg) ? march.gatherspeed() : 0;
  });
}

// ---- those that are seen

// The leader's own march doesn't count.
bool WorldMapMarch::CheckRallyIsFull(const GridClickInfo& gridInfo) const {
  // With a rallymaxtroop of 5, six camping marches make it full (6 - 1 >= 5), while five don't (4
  // >= 5 fails). The marches still on their way aren't counted.
  return gridInfo.pointMsg &&
         CountAt(marchLineLib, gridInfo, March::ENCAMPING) - 1 >= gridInfo.pointMsg->rallymaxtroop();
}

// True when the tile has no room left, in spite of the name; PointState::IsFull relies on that.
// Just camping marches with a team count, and no leader is taken off: with a rallymaxtroop of 5,
// five of them are enough. With a limit of 0 it is true even for none.
bool WorldMapMarch::IsShowBuildBtn(const GridClickInfo& gridInfo) const {
  return gridInfo.pointMsg && Sum(marchLineLib, [&](const March& march) {
                                return march.marchstate() == March::ENCAMPING && march.teamid() > 0 &&
                                       Targets(march, gridInfo);
                              }) >= gridInfo.pointMsg->rallymaxtroop();
}

// Counts the marches of all owners that gather on the tile, as far as they are in marchLineLib.
int WorldMapMarch::GetGatherNum(const GridClickInfo& gridInfo) const {
  return static_cast<int>(CountAt(marchLineLib, gridInfo, March::GATHERING));
}

// A reinforcement that is still marching or already returning doesn't count; it has to be camping
// on the tile.
bool WorldMapMarch::isReinforce(const GridClickInfo& gridInfo) const {
  return First(marchLineLib, [&](const March& march) {
           return IsMine(march) && march.type() == March::ALLIANCE_REINFORCE &&
                  march.marchstate() == March::ENCAMPING && Targets(march, gridInfo);
         }) != nullptr;
}

namespace {

// Adds up soldiers, not marches: two camping marches of a listed type with 300 and 500 soldiers
// give 800. Those of other types, other tiles or other states add 0.
template<class Marches>
int64_t SoldiersCampingAt(const Marches& marches, int x, int y, std::initializer_list<int> types) {
  return Sum(marches, [&](const March& march) {
    const bool counts =
        march.marchstate() == March::ENCAMPING && Targets(march, x, y) && IsOneOf(march.type(), types);
    return counts ? march.totalarmy() : 0;
  });
}

}  // namespace

// The menu of a city takes a result of 1 or more as the sign that the city is reinforced.
int64_t WorldMapMarch::GetReinforceArmyCount(int x, int y) const {
  return SoldiersCampingAt(marchLineLib, x, y, {March::ALLIANCE_REINFORCE});
}
// Takes leaders and joiners together, whereas the count for the throne below leaves the leaders'
// types out.
int64_t WorldMapMarch::GetReinforceArmyCountByDarkness(int x, int y) const {
  return SoldiersCampingAt(marchLineLib, x, y,
                           {March::RALLY_KING_WAR, March::KING_CITY_LEADER_MARCH, March::KING_JOIN_MARCH});
}
int64_t WorldMapMarch::GetReinforceArmyCountByThrone(int x, int y) const {
  return SoldiersCampingAt(marchLineLib, x, y, {March::KING_JOIN_MARCH});
}

// Compares point ids instead of tiles, and is true when a camping march there belongs to another
// alliance than the player's. Marches that are still approaching don't count.
bool WorldMapMarch::IsAttackFort(const pb::WorldPointMsg& res) const {
  return First(marchLineLib, [&](const March& march) {
           return march.marchstate() == March::ENCAMPING &&
                  march.targetpointinfo().pointid() == res.pointid() &&
                  march.allianceid() != PlayerInfo::AllianceId();
         }) != nullptr;
}

// A team is named by the id under which its leader's march is kept, so the team id serves directly
// as the key. The result is nullptr when the leader's march isn't among those seen.
WorldMapMarch::Record WorldMapMarch::GetLeaderRes(int64_t teamId) const {
  auto* seen = marchLineLib.TryGetValue(teamId);
  return seen ? (*seen)->Shared() : nullptr;
}

// Gives the first own march to the tile whatever its type or state, so the caller has to check
// these if they matter.
WorldMapMarch::Record WorldMapMarch::GetMarchRespByXY(int x, int y) const {
  return First(marchLineLib, [=](const March& march) { return IsMine(march) && Targets(march, x, y); });
}

// With isRally, just a march of type ALLIANCE_RALLY_BATTLE will do. Without it the first march of
// the owner is given, and which one that is depends on the order of the container.
WorldMapMarch::Record WorldMapMarch::GetMarchRespByUId(int64_t uid, bool isRally) const {
  return First(marchLineLib, [=](const March& march) {
    return march.owneruid() == uid && (!isRally || march.type() == March::ALLIANCE_RALLY_BATTLE);
  });
}

// ---- both

bool WorldMapMarch::CheckFortMarch(const GridClickInfo& gridInfo, int flag) const {
  if (!gridInfo.pointMsg) return false;
  // Looked up once, before the search, because it depends on the tile's owner and not on the march
  // under test. It may be null, which WithTheRally has to check.
  const Record rally = GetMarchRespByUId(gridInfo.pointMsg->owner().uid(), true);
  // One test for both containers. The flag picks the question, and an unknown flag matches no
  // march.
  auto fits = [&](const March& march) {
    const bool isThere = Targets(march, gridInfo);
    switch (flag) {
      case InPlace:
        return IsMine(march) && isThere && IsOneOf(march.marchstate(), {March::GATHERING, March::ENCAMPING});
      case OnItsWay:
        return IsMine(march) && isThere && march.marchstate() == March::MARCHING;
      case WithTheRally:
        // Compares the march's target with the target of the owner's rally, and not with the
        // tapped tile.
        return IsMine(march) && rally && Targets(march, rally->targetpointinfo());
      // The joiner's own target isn't compared. Its team leads to the leader's march, and that one
      // must aim at the tapped tile; if the leader isn't seen, the joiner doesn't match.
      case JoinsTheRally: {
        const Record leader = GetLeaderRes(march.teamid());
        return IsMine(march) && march.type() == March::ALLIANCE_RALLY_ASSEMBLY && leader &&
               Targets(*leader, gridInfo);
      }
      // The one case that doesn't ask for an own march: any camping march of the alliance will do.
      case OfMyAlliance:
        return isThere && march.marchstate() == March::ENCAMPING &&
               march.allianceid() == PlayerInfo::AllianceId();
      default:
        return false;
    }
  };
  // Searches the seen marches first and the own jobs after them, so that an own march that isn't
  // among the seen ones is still found.
  return First(marchLineLib, fits) || First(myMarchJob, fits);
}

// Counts the world's buildings that the player's alliance holds and compares the number with what
// the present round asks for.
bool WorldMapMarch::CheckOccupyState() const {
  if (!WorldMapTerrain::Instance) return false;
  const int64_t alliance = PlayerInfo::AllianceId();
  int held = 0;
  for (const auto& building : ConfigLoader::Get<ConfWorldBuilding>().dict) {
    const std::vector<int> place = NumberList(building.Position);
    // A Position that doesn't yield two numbers names no tile, and reading place[1] would run past
    // the end.
    if (place.size() < 2) continue;
    const GridClickInfo tile = WorldMapTerrain::Instance->GetGridInfo(place[0], place[1]);
    // A building whose point isn't known counts as not held, so the result depends on what the
    // terrain has at the moment.
    if (!tile.pointMsg) continue;
    const Record garrison = GetMarchResp(tile.pointMsg->marchid());
    // Adds 1 at most per building, even when both the garrison and the point are the alliance's.
    // The test for 0 keeps a player without an alliance from being credited with points that
    // belong to none.
    held += (garrison && garrison->allianceid() == alliance) ||
            (alliance != 0 && tile.pointMsg->allianceid() == alliance);
  }
  // The first number applies to the first round and the last one to later rounds. With 2 and 4,
  // three held buildings are enough in the first round but not afterwards; a single number serves
  // for both.
  const std::vector<int> needed = Parameters::Ints("KingBattleRoundSmallKingTower");
  if (needed.empty()) return false;
  return held >= (KingBattleManager::IsFirstRound() ? needed.front() : needed.back());
}

// ---- other things

bool WorldMapMarch::IsBlackPoint(int x, int y) {
  // Both ends belong to the square: 580 and 620 are inside, 579 and 621 outside.
  constexpr int kLow = 580, kHigh = 620;
  return x >= kLow && x <= kHigh && y >= kLow && y <= kHigh;
}

// Soldiers at home and on marches both eat. The reduction divides the sum and isn't subtracted:
// 100 at home and 50 away with an Upkeep of 2 need 300, and a rate of 0.5 makes that 300 / 1.5 =
// 200.
float WorldMapMarch::GetCurrentUpKeep() {
  float food = 0;
  for (auto& [id, army] : UserResource::instance().Armys()) {
    // Soldiers without a row in the table are passed over and add nothing.
    if (auto* row = army.ArmyConfig()) food += row->Upkeep * static_cast<float>(army.freeCount + army.march);
  }
  return food / (1 + UserBuff::instance().GetBuffValue(BuffDef::Buff_UPKEEP_REDUCTION).GetRate());
}

// Fills the level and the translated name into the text "soldier_name". An id without a row gives
// an empty string.
std::string WorldMapMarch::GetSoldierName(int soldierId) {
  auto* row = ConfigLoader::Row<ConfArmy>(soldierId);
  return row ? Text::Format(Language::GetLang("soldier_name"), row->Level, Language::GetLang(row->Name)) : "";
}

int WorldMapMarch::GetCastleSkinId(int castleLevel) {
  return Looks::GetCastleSkinId(castleLevel);
}

// Goes from the level to the skin's id and from there to its row; without a row the name is empty.
std::string WorldMapMarch::GetCastleSkinName(int castleLevel) {
  auto* skin = ConfigLoader::Row<ConfCastleSkin>(GetCastleSkinId(castleLevel));
  return skin ? std::string(skin->Texture) : "";
}

std::string WorldMapMarch::GetWorldPointName_WorldBuilding(int x, int y) {
  // The tile is first exchanged for the one that ThroneTower knows, and then written as the table
  // writes it, such as "600,580". The comparison is by text, so a space in Position would keep a
  // building from being found.
  const Vector2Int tile = ThroneTower::KnownTile({x, y});
  const std::string place = Concat(tile.x, ',', tile.y);
  for (const auto& building : ConfigLoader::Get<ConfWorldBuilding>().dict) {
    if (building.Position == place) return Language::GetLang(building.Name);
  }
  // Reached when no building has this place. The throne is compared with the tile as it was given,
  // not with the one from KnownTile.
  constexpr Vector2Int kThrone = WorldMapDef::WorldThronePosByServer;
  if (Vector2Int{x, y} == kThrone) return Language::GetLang("worldmap_throne_label");
  Log::Warning("???");
  return "";
}

// The type of the current leader's march decides how to join. A type that is neither RALLY_BOSS
// nor in the table does nothing.
void WorldMapMarch::JoinRally(int64_t marchId, const GridClickInfo& gridInfo) {
  const int leader = curLeader ? static_cast<int>(curLeader->type()) : 0;
  if (leader == March::RALLY_BOSS) {
    SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_SOCIAL, "rally_camp", "1");
    // This rally is joined at once by a request, without the march panel that the others open.
    return WorldMap::instance().SendRallyMarchReq(marchId, 3);
  }
  struct Joiner {
    int leader, type;
  };
  // Pairs the type of a leader's march with the type that those who join it must send. A new kind
  // of rally needs its pair here, or joining it has no effect.
  constexpr Joiner kJoiners[] = {
      {March::ALLIANCE_RALLY_BATTLE, March::ALLIANCE_RALLY_ASSEMBLY},
      {March::RALLY_KING_WAR, March::RALLY_KING_WAR_JOINER},
      {March::KING_CITY_LEADER_MARCH, March::KING_JOIN_MARCH},
      {March::BOSS_CALL_ALLIANCE_WAR, March::BOSS_CALL_ALLIANCE_WAR_JOINER},
      {March::BOSS_CALL_PERSONAL_WAR, March::BOSS_CALL_PERSONAL_WAR_JOINER},
      {March::ROOKIE_BOSS_PERSONAL_WAR, March::ROOKIE_BOSS_PERSONAL_WAR_JOINER},
  };
  for (const Joiner& joiner : kJoiners) {
    if (joiner.leader == leader) {
      // The new march gets the joiner's type, while marchId names the leader's march that it
      // follows. Each leader stands in the table once, so one panel opens at most.
      UIManager::Open(MarchGoal{.marchType = joiner.type, .tile = gridInfo, .leaderMarchId = marchId});
    }
  }
}
