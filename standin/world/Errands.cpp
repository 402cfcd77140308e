/*
 * Holds the rules for each type of march: which targets it accepts, what happens when it arrives
 * and what it brings home. They are rows of one table, which Errand::Find searches by type. Most
 * arrival handlers settle the matter, set `strokes` to kFull if there is something to bring, and
 * turn the march back; the homecoming handlers for prizes pay only with that mark. Plunder and
 * trade goods travel through Cargo instead, and gathered amounts in the march's own resourcecount,
 * which StopGathering fills in.
 */
#include "standin/world/Errands.h"

#include <algorithm>
#include <cmath>

#include "data/tables/Cells.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Buffs.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/mail/MarchReports.h"
#include "standin/requests/Artifacts.h"
#include "standin/requests/Missions.h"
#include "standin/requests/Statistics.h"
#include "standin/rules/ItemRules.h"
#include "standin/rules/TroopRules.h"
#include "standin/throne/Throne.h"
#include "standin/world/Bosses.h"
#include "standin/world/Caravans.h"
#include "standin/world/Cargo.h"
#include "standin/world/Depot.h"
#include "standin/world/Hunting.h"
#include "standin/world/Lands.h"
#include "standin/world/Lookout.h"
#include "standin/world/Marches.h"
#include "standin/world/Rallies.h"
#include "standin/world/Sites.h"
#include "standin/world/Traces.h"
#include "standin/world/Travellers.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kFull = 1;  // of `strokes`: it carries something home
constexpr int kHour = 3600;

// ---- fights

// All who march together in a rally.
Lookout::Marches TeamOf(Player& player, const March& march) {
  // A march with no team id is looked up under its own id, as the one the others joined.
  return Lookout::Team(player, march.teamid() != 0 ? march.teamid() : march.marchid());
}

double StrengthOf(Player& player, const March& march) {
  double strength = Battles::Strength(player, march);
  // Without an end time for a rally the march fights alone. Otherwise the others of the team are
  // added, leaving out this march, which is counted already.
  if (march.rallyendtime() == 0) return strength;
  for (const March& one : TeamOf(player, march)) {
    if (one.marchid() != march.marchid()) strength += Battles::Strength(player, one);
  }
  return strength;
}

// Whoever is four fifths as strong wins. The closer the fight, the more fall, of the foes too.
struct Fight {
  // At equal strength both sides lose 0.4. With 80 against 100 the fight is still won: 0.4 *
  // 1.25^1.5 is about 0.56 lost, and 0.29 of the foes are beaten. With 400 against 100 only 0.05
  // is lost, and the foes' 3.2 is cut to 1. A side of strength 0 skips the division and loses
  // everything.
  Fight(double own, double foes)
      : isWon(own > 0 && own >= 0.8 * foes),
        lost(own > 0 ? std::clamp(0.4 * std::pow(foes / own, 1.5), 0.01, isWon ? 0.6 : 1.0) : 1),
        beaten(foes > 0 ? std::clamp(0.4 * std::pow(own / foes, 1.5), 0.01, isWon ? 1.0 : 0.6) : 1) {}
  // Must stay declared before the two shares: members are initialised in the order of declaration,
  // and both shares read it for their limits.
  bool isWon;
  double lost, beaten;
};

void Hunt(Player& player, March& march, const Point& target) {
  auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(target.monsterid());
  // A monster that isn't in the table means no fight and no report; the march just turns back.
  if (row) {
    const Fight fight(StrengthOf(player, march), row->FightValue);
    Statistics::CountFight(player, Statistics::Attack, fight.isWon, row->FightValue);
    MarchReports::Hunt(
        player, march, target,
        {fight.isWon, Marches::Lose(player, march, fight.lost, row->ReliveRatio, row->HospitalRatio),
         fight.isWon ? RewardOf(row->Reward) : Amounts()});
    if (fight.isWon) {
      // The reward is only reported here. BringTrophies gives it once the march is home, and this
      // mark is what it looks for.
      march.set_strokes(kFull);
      Traces::Leave(player, target, 1, 2 * kHour);
      Missions::Count(player, Missions::Hunt, row->Id);
      Missions::Count(player, Missions::HuntAny);
      Hunting::BeatMonster(player, row->Level);
    }
  }
  Marches::TurnBack(player, march);
}

void BringTrophies(Player& player, const March& march) {
  // Finds the reward anew through the target kept in the march, as nothing but the mark was saved
  // after the fight.
  auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(march.targetpointinfo().monsterid());
  if (row && march.strokes() == kFull) player.Give(RewardOf(row->Reward));
}

// ---- rallies

double PowerOfTroop(int id) {
  double power = 0;
  auto* troop = ServerTable<ConfTroop>().dict.TryGetValue(id);
  // In each list the first number is the army's id and the last its count, so 50 of an army with
  // power 10 add 500. Armies without a rule add nothing.
  for (const std::vector<int>& army : NumberLists(troop ? troop->ArmyList : "")) {
    const TroopRule* rule = TroopRules::Get().troops.Find(army.front());
    if (rule) power += rule->power * army.back();
  }
  return power;
}

void StormCamp(Player& player, March& march, const Point& target) {
  // The bandit named by the march decides strength, losses and reward; the camp on the map only
  // supplies the level that is counted. If either is missing, there is no fight.
  auto* bandit = ServerTable<ConfMapBandit>().dict.TryGetValue(march.rallybossid());
  auto* camp = ServerTable<ConfMapBanditGroup>().dict.TryGetValue(target.monsterid());
  if (bandit && camp) {
    const double foes = PowerOfTroop(bandit->Troop);
    const Fight fight(StrengthOf(player, march), foes);
    Statistics::CountFight(player, Statistics::Attack, fight.isWon, foes);
    MarchReports::StormCamp(
        player, march, target,
        {fight.isWon, Marches::Lose(player, march, fight.lost, bandit->ReliveRatio, bandit->HospitalRatio),
         fight.isWon ? RewardOf(bandit->Reward) : Amounts()});
    if (fight.isWon) {
      march.set_strokes(kFull);
      Hunting::BeatCamp(player, camp->Level);
      Artifacts::TakeFromCamp(player, camp->Level);
    }
  }
  Marches::TurnBack(player, march);
}

void BringSpoils(Player& player, const March& march) {
  auto* row = ServerTable<ConfMapBandit>().dict.TryGetValue(march.rallybossid());
  if (row && march.strokes() == kFull) player.Give(RewardOf(row->Reward));
}

// It falls over several rallies, however strong they are. Whoever has hit it gets his share.
void HitBoss(Player& player, March& march, const Point& target) {
  constexpr double kLost = 0.05;
  constexpr int kFewest = 3;
  constexpr int kRelive = 9000, kHospital = 10000;
  const Bosses::Facts boss = Bosses::Of(target);
  const auto damage =
      std::min({static_cast<int64_t>(StrengthOf(player, march)), boss.whole / kFewest + 1, boss.health});
  const Lookout::Marches team = TeamOf(player, march);
  MarchReports::HitBoss(
      player, march, target, team, damage,
      {true, Marches::Lose(player, march, kLost, kRelive, kHospital), RewardOf(boss.reward)});
  // Set whatever the damage was, so that each rally that hits gets the reward through BringShare.
  march.set_strokes(kFull);
  Bosses::Hit(player, target, damage);
  Marches::TurnBack(player, march);
}

void BringShare(Player& player, const March& march) {
  if (march.strokes() == kFull) player.Give(RewardOf(Bosses::Of(march.targetpointinfo()).reward));
}

// ---- cities

int64_t LoadOf(Player& player, const March& march) {
  constexpr int kTroopLoad = 1050260;
  int64_t load = 0;
  for (const pb::ArmyMsg& army : Marches::Soldiers(player, march)) {
    auto* row = ServerTable<ConfArmy>().dict.TryGetValue(army.armyid());
    // Each carries whole units.
    if (row) load += army.armynum() * (Buffs::More(player, int64_t{1000} * row->Load, kTroopLoad) / 1000);
  }
  return load;
}

// As much as they carry of what lies around.
pb::RewardMsg LootOf(Player& player, const March& march, const Point& city) {
  // Half the load for each of the two resources, limited by the city's level. A load of 30000 at a
  // city of level 5 gives min(15000, 10000) = 10000 of each.
  const int64_t share = std::min<int64_t>(LoadOf(player, march) / 2, int64_t{2000} * city.level());
  pb::RewardMsg loot;
  for (int resource : {1000001, 1000002}) {
    pb::ItemSpecMsg& item = *loot.add_itemlist();
    item.set_itemid(resource);
    item.set_itemcount(static_cast<int32_t>(share));
  }
  return loot;
}

// A city burns for a while after its defeat.
void Raid(Player& player, March& march, const Point& target) {
  constexpr int kRelive = 5000, kHospital = 7000;
  // Looked at on arrival: if the target is no player's city, or its shield still holds, the march
  // turns back without a fight.
  const bool isOpen = target.pointtype() == Point::PLAYER_CITY && target.shieldtime() <= player.now;
  if (isOpen) {
    const double foes = Battles::kDefence * static_cast<double>(target.owner().power());
    const Fight fight(StrengthOf(player, march), foes);
    Statistics::CountFight(player, Statistics::Attack, fight.isWon, foes);
    const Lookout::Marches team = TeamOf(player, march);
    MarchReports::Outcome outcome{fight.isWon, Marches::Lose(player, march, fight.lost, kRelive, kHospital)};
    Alliances::NoteRaid(player, target);
    if (fight.isWon) {
      const pb::RewardMsg loot = LootOf(player, march, target);
      for (const pb::ItemSpecMsg& item : loot.itemlist()) {
        // The loot goes into the report as well as onto the wagon. Only the wagon's copy is paid
        // out, by Cargo::BringHome, so the report must be sent after this loop.
        outcome.gain.emplace_back(item.itemid(), item.itemcount());
      }
      Cargo::Load(player, march, loot);
      march.set_strokes(kFull);
      Traces::Leave(player, target, 1, kHour / 2);
      Artifacts::TakeFromCity(player, target);
    }
    MarchReports::Raid(player, march, Battles::Defenders(target, foes), fight.beaten, team, fight.lost,
                       outcome);
  }
  Marches::TurnBack(player, march);
}

// ---- the throne and its towers

// Whoever wins stays, as whoever comes to help does.
void Storm(Player& player, March& march, const Point& target) {
  constexpr int kRelive = 8000, kHospital = 9000;
  // The only way out of here that turns the march back directly. In the other cases
  // Throne::Attacked takes over, after a victory or a defeat.
  if (!Throne::IsOpen(player, target)) return Marches::TurnBack(player, march);
  const double foes = Throne::Defence(player, target);
  // With no defence at all it counts as won, without a fight, losses or a report.
  if (foes == 0) return Throne::Attacked(player, march, target, true);
  const Fight fight(StrengthOf(player, march), foes);
  Statistics::CountFight(player, Statistics::Attack, fight.isWon, foes);
  MarchReports::Raid(player, march, Battles::Defenders(target, foes), fight.beaten, TeamOf(player, march),
                     fight.lost, {fight.isWon, Marches::Lose(player, march, fight.lost, kRelive, kHospital)});
  Throne::Attacked(player, march, target, fight.isWon);
}

// ---- gathering

// Whoever stays there fights for it. True when the place is free.
bool DriveAway(Player& player, March& march, Point& place) {
  // Changes `place` only after a victory, by clearing the holder. Gather and Camp therefore hand
  // in their own copy of the target, which they go on using.
  if (place.marchid() == 0) return true;
  const auto holder = Travellers::Find(player, place.marchid());
  const int own = Lands::Own(player);
  // The test for an own alliance above 0 keeps two players without one from passing for allies. A
  // holder who can't be found also leaves the place taken.
  if (!holder || (own > 0 && holder->allianceid() == own)) return false;
  constexpr int kRelive = 5000, kHospital = 7000;
  const auto foes = static_cast<double>(holder->totalarmy());
  const Fight fight(StrengthOf(player, march), foes);
  Statistics::CountFight(player, Statistics::Attack, fight.isWon, foes);
  MarchReports::Raid(player, march, Battles::Defenders(place, foes), fight.beaten, {}, 0,
                     {fight.isWon, Marches::Lose(player, march, fight.lost, kRelive, kHospital)});
  if (!fight.isWon) return false;
  Travellers::DriveOff(player, *holder);
  place.clear_marchid();
  place.clear_owner();
  return true;
}

void Gather(Player& player, March& march, const Point& field) {
  Point target = field;
  if (!DriveAway(player, march, target)) return Marches::TurnBack(player, march);
  constexpr int kGatherSpeed = 1050200;
  auto* row = ServerTable<ConfMapResource>().dict.TryGetValue(target.resourceid());
  // How many units of this resource fit: soldiers who carry 2700 take 675 of one that weighs 4.
  // The lower limit of 1 prevents a division by zero.
  const int64_t room = row ? LoadOf(player, march) / std::max(row->Load, 1) : 0;
  const int64_t amount = std::min(room, target.amount());
  const int64_t speed = row ? Buffs::More(player, row->Speed, kGatherSpeed, row->Resource) : 0;
  // Also catches a resource missing from the table, which left both at 0, and keeps the division
  // by speed below from failing.
  if (amount < 1 || speed < 1) return Marches::TurnBack(player, march);
  const auto now = static_cast<int32_t>(player.now);
  march.set_marchstate(March::GATHERING);
  march.set_arrivaltime(now);
  march.set_gatherspeed(static_cast<int32_t>(speed));
  march.set_gatherstarttime(now);
  march.set_initgatherstarttime(now);
  // Rounded up to a full second, or the last unit would be missing. For 100 units at 700 an hour
  // it is 515 seconds; after 514, StopGathering would count only 99.
  march.set_gatherendtime(now + static_cast<int32_t>((amount * kHour + speed - 1) / speed));
  *march.mutable_targetpointinfo() = target;
  Marches::Tell(player, march);
  Traces::Tell(player, target);
}

void BringGoods(Player& player, const March& march) {
  auto* row = ServerTable<ConfMapResource>().dict.TryGetValue(march.targetpointinfo().resourceid());
  // StopGathering sets the count before the march turns back. Whoever was called back before he
  // gathered a unit gets neither goods nor a report.
  if (!row || march.resourcecount() < 1) return;
  constexpr int kFood = 1000001, kRangersBread = 1043201, kForALoaf = 2000;
  Amounts goods{{row->Resource, march.resourcecount()}};
  // Food brings a second item along, one for each full 2000: 5000 food gives 2.
  if (row->Resource == kFood) goods.emplace_back(kRangersBread, march.resourcecount() / kForALoaf);
  player.Give(goods);
  MarchReports::Gather(player, march, goods);
  Missions::Count(player, Missions::Gather, row->Resource, march.resourcecount());
  Missions::Count(player, Missions::GatherOnce);
}

// Whoever comes to a field of his alliance after it is complete gathers there.
void JoinBuilding(Player& player, March& march, const Point& target) {
  target.resourceid() > 0 ? Gather(player, march, target) : Sites::Join(player, march, target);
}

// ---- staying, looking and talking

void Camp(Player& player, March& march, const Point& place) {
  Point target = place;
  // Only a march that wants the ground for itself fights for it. Those that reinforce a city come
  // through here too, and simply stay.
  if (march.type() == March::ENCAMPMENT && !DriveAway(player, march, target)) {
    return Marches::TurnBack(player, march);
  }
  march.set_marchstate(March::ENCAMPING);
  march.set_arrivaltime(static_cast<int32_t>(player.now));
  Marches::Tell(player, march);
  Traces::Tell(player, target);
}

void Scout(Player& player, March& march, const Point& target) {
  constexpr int kKnown = kHour / 2;
  const int64_t mail = MarchReports::Scout(player, march, target);
  auto& all = player.Kept<pb::WorldScoutStateListResp>();
  // Serves both lists: `get` reads the id by which an entry is found, `set` writes it into a new
  // one. A target scouted before has its time and mail replaced, so it isn't listed twice.
  auto note = [&](auto& scouts, auto id, auto get, auto set) {
    auto known = std::ranges::find(scouts, id, get);
    pb::WorldScoutState& scouted = known == scouts.end() ? *scouts.Add() : *known;
    (scouted.*set)(id);
    scouted.set_time(static_cast<int32_t>(player.now + kKnown));
    scouted.set_mailid(mail);
  };
  // An owner goes before a building, so a target with both is noted under the owner. One with
  // neither adds no entry, though the list is still pushed.
  if (target.has_owner()) {
    note(*all.mutable_scouts(), target.owner().uid(), &pb::WorldScoutState::targetuid,
         &pb::WorldScoutState::set_targetuid);
  } else if (target.abuildid() > 0) {
    note(*all.mutable_alliancescouts(), target.abuildid(), &pb::WorldScoutState::buildid,
         &pb::WorldScoutState::set_buildid);
  }
  Statistics::CountScout(player);
  player.Push(ProtoDef::PUSH_SCOUT_LIST, all);
  Marches::TurnBack(player, march);
}

void Visit(Player& player, March& march, const Point& target) {
  // Marked only if the visitor is still there on arrival; BringGift gives nothing without the
  // mark.
  if (target.pointtype() == Point::NPC_VISIT) {
    march.set_strokes(kFull);
    Traces::Leave(player, target, 1, 6 * kHour);
  }
  Marches::TurnBack(player, march);
}

void BringGift(Player& player, const March& march) {
  auto* row = ServerTable<ConfMapNpc>().dict.TryGetValue(march.targetpointinfo().monsterid());
  if (!row || march.strokes() != kFull) return;
  player.Give(RewardOf(row->Reward));
  MarchReports::Visit(player, march, RewardOf(row->Reward));
  Missions::Count(player, Missions::VisitNpc, row->Id);
}

// ---- trade

void LoadGoods(Player& player, March& march, const pb::WorldMarchReq& order) {
  constexpr int kTradeLoad = 1050030;
  const int64_t ally = march.targetpointinfo().owner().aid();
  // An owner without an alliance is refused first, since 0 could equal the player's own missing
  // one.
  if (ally == 0 || ally != Lands::Own(player)) throw Refusal("not an ally");
  const int64_t load = Cargo::WeightOf(order.reward());
  // The base handed in is 0, so what the traders can carry comes entirely from what Buffs::More
  // makes of it.
  if (load < 1 || load > Buffs::More(player, 0, kTradeLoad)) throw Refusal("more than the traders can carry");
  Amounts goods;
  for (const pb::ItemSpecMsg& one : order.reward().itemlist()) {
    goods.emplace_back(one.itemid(), one.itemcount());
  }
  player.Pay(goods);
  Cargo::Load(player, march, order.reward());
}

// Whatever isn't delivered comes home again.
void Deliver(Player& player, March& march, const Point& target) {
  const bool isAlly = target.owner().aid() != 0 && target.owner().aid() == Lands::Own(player);
  // The alliance is checked again on arrival. After a delivery the wagon is empty, so
  // Cargo::BringHome gives nothing; otherwise it returns the full load.
  if (isAlly) MarchReports::Deliver(player, march, Cargo::Unload(player, march));
  Marches::TurnBack(player, march);
}

template<Point::WorldPointType type>
bool Is(const Point& target) {
  return target.pointtype() == type;
}
// At first to the rally's leader, and with him to his target.
void JoinRally(Player& player, March& march, const Point& target) {
  // This handler serves both legs of the way. A city of the player's own alliance can only be the
  // meeting place, and anything else is the target to fight.
  const bool isAtLeaders = target.owner().aid() != 0 && target.owner().aid() == Lands::Own(player);
  if (isAtLeaders) return Rallies::Arrive(player, march);
  target.pointtype() == Point::RALLY_BOSS ? StormCamp(player, march, target) : Raid(player, march, target);
}
// Both are needed for those who join a rally against a camp: they go to the leader's city first.
bool IsCityOrCamp(const Point& target) {
  return target.pointtype() == Point::PLAYER_CITY || target.pointtype() == Point::RALLY_BOSS;
}

bool IsLandmark(const Point& target) {
  return target.pointtype() != Point::NONE && target.pointtype() != Point::MONSTER;
}
bool IsOfThrone(const Point& target) {
  return target.pointtype() == Point::THRONE || target.pointtype() == Point::DARKNESS;
}
bool IsCampGround(const Point& target) {
  return target.pointtype() == Point::NONE || target.pointtype() == Point::ENCAMPMENT;
}
bool IsAnywhere(const Point&) {
  return true;
}
bool IsAllianceBuilding(const Point& target) {
  // Relies on the order of the enum: whatever type has a value between these two counts as an
  // alliance building.
  return target.pointtype() >= Point::ALLIANCE_TOWER && target.pointtype() <= Point::ALLIANCE_TRANSFER_DOOR;
}

// Each row gives the type, the test for the target, the handler for arrival and the one for
// homecoming, if there is one; a last handler, where present, can refuse the order or load the
// wagon at departure. Arrival and homecoming must fit together: Raid fills the wagon, so it needs
// Cargo::BringHome, while StormCamp only leaves a mark and needs BringSpoils.
constexpr Errand kErrands[] = {
    {March::SCOUT, IsLandmark, Scout, nullptr, false},
    {March::BATTLE, Is<Point::PLAYER_CITY>, Raid, Cargo::BringHome},
    {March::GATHER_RESOURCE, Is<Point::RESOURCE>, Gather, BringGoods},
    {March::ENCAMPMENT, IsCampGround, Camp, nullptr},
    {March::ATTACK_MONSTER, Is<Point::MONSTER>, Hunt, BringTrophies},
    {March::ALLIANCE_REINFORCE, Is<Point::PLAYER_CITY>, Camp, nullptr},
    {March::ALLIANCE_TRADE, Is<Point::PLAYER_CITY>, Deliver, Cargo::BringHome, false, false, LoadGoods},
    {March::ALLIANCE_BUILDING, IsAllianceBuilding, JoinBuilding, BringGoods},
    {March::WAREHOUSE_STORE, Is<Point::ALLIANCE_DEPOT>, Depot::Store, Depot::Return, false, false,
     Depot::LoadToStore},
    {March::WAREHOUSE_FETCH, Is<Point::ALLIANCE_DEPOT>, Depot::Fetch, Depot::Return, false, false,
     Depot::LoadToFetch},
    {March::ALLIANCE_MARKETER, IsAnywhere, Caravans::Visit, Caravans::Unload, false, false, Caravans::Refuse},
    {March::NPC_VISIT, Is<Point::NPC_VISIT>, Visit, BringGift, false},
    {March::ALLIANCE_RALLY_BATTLE, Is<Point::PLAYER_CITY>, Raid, Cargo::BringHome, true, true},
    {March::ALLIANCE_RALLY_ASSEMBLY, Is<Point::PLAYER_CITY>, JoinRally, Cargo::BringHome, true, false,
     Rallies::Join},
    {March::RALLY_KING_WAR, IsOfThrone, Storm, nullptr, true, true},
    {March::RALLY_KING_WAR_JOINER, IsOfThrone, Storm, nullptr},
    {March::KING_CITY_LEADER_MARCH, IsOfThrone, Storm, nullptr, true, true},
    {March::KING_REINFORCE, IsOfThrone, Storm, nullptr},
    {March::RALLY_BOSS, Is<Point::RALLY_BOSS>, StormCamp, BringSpoils, true, true},
    {March::RALLY_BOSS_JOINER, IsCityOrCamp, JoinRally, BringSpoils, true, false, Rallies::Join},
    {March::BOSS_CALL_PERSONAL_WAR, Is<Point::ALLIANCE_BOSS>, HitBoss, BringShare, true, true},
    {March::BOSS_CALL_ALLIANCE_WAR, Is<Point::ALLIANCE_BOSS>, HitBoss, BringShare, true, true},
    {March::ROOKIE_BOSS_PERSONAL_WAR, Is<Point::ROOKIE_BOSS>, HitBoss, BringShare, true, true},
};

}  // namespace

const Errand* Errand::Find(int type) {
  // Takes the first row that matches, so a second one of the same type would never be used. An
  // unknown type gives nullptr, which the caller has to expect.
  auto found = std::ranges::find(kErrands, type, &Errand::type);
  return found == std::end(kErrands) ? nullptr : &*found;
}

void Errand::StopGathering(Player& player, March& march) {
  // A copy, because the march is changed by TurnBack while the field is still needed after it.
  const Point field = march.targetpointinfo();
  // Time after the planned end doesn't count, and a march called back early gets what it has so
  // far: 300 seconds at 700 an hour give 58.
  const int64_t until = std::min<int64_t>(player.now, march.gatherendtime());
  const int64_t gathered =
      std::min((until - march.gatherstarttime()) * march.gatherspeed() / kHour, field.amount());
  march.set_resourcecount(static_cast<int32_t>(gathered));
  if (gathered > 0) march.set_strokes(kFull);
  Marches::TurnBack(player, march);  // so that the field is free again
  Traces::Leave(player, field, gathered, 6 * kHour);
}
