/*
 * Runs the player's own marches from the order to the return. Send checks the order, takes the
 * price, moves the soldiers out of the city and adds the march to the player's state. Follow then
 * carries it on whenever its next time is reached: a rally sets out, an arrival goes to its
 * Errand, a return is unloaded and removed. Soldiers are booked in three places that must change
 * together: the count at home, the army's `march` number and the march's record from Soldiers. The
 * other methods turn marches round or speed them up, and tell the client.
 */
#include "standin/world/Marches.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "proto/db.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/mail/Mails.h"
#include "standin/requests/Energy.h"
#include "standin/requests/Hospital.h"
#include "standin/requests/Skins.h"
#include "standin/requests/Statistics.h"
#include "standin/rules/ItemRules.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Caravans.h"
#include "standin/world/Guests.h"
#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Raids.h"
#include "standin/world/Rallies.h"
#include "standin/world/Traces.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kMarchSpeed = 1050210, kMarchAmount = 1050310;

auto& All(Player& player) {
  return *player.state.mutable_marchs()->mutable_marchs();
}

pb::MarchPoint Home(const Player& player) {
  return PlaceOf(WorldMapRules::OwnCity(player));
}

Point TargetOf(Player& player, const pb::PointMsg& tile) {
  const int kingdom = player.state.serverid();
  // At knows only first tiles. When nothing begins here any more, bare ground of one tile comes
  // back, and the errand's `fits` decides whether that will do.
  if (auto point = WorldMapRules::At(player, kingdom, tile.x(), tile.y())) return *point;
  Point ground;
  ground.set_pointid(tile.x() * WorldMapRules::kTiles + tile.y());
  *ground.mutable_point() = tile;
  ground.mutable_point()->set_k(kingdom);
  ground.set_k(kingdom);
  ground.set_width(1);
  ground.set_height(1);
  return ground;
}

// Of the slowest soldiers; whoever goes alone has a speed of his own.
double SpeedOf(const Player& player, const pb::WorldMarchReq& order) {
  const bool isTrade = order.marchtype() == pb::WorldMarchReq::ALLIANCE_TRADE ||
                       order.marchtype() == pb::WorldMarchReq::WAREHOUSE_STORE ||
                       order.marchtype() == pb::WorldMarchReq::WAREHOUSE_FETCH;
  if (isTrade) return ParameterNumber("MarchSpeedTransport", 100);
  int slowest = 0;
  for (const pb::ArmyMsg& army : order.army()) {
    auto* row = ServerTable<ConfArmy>().dict.TryGetValue(army.armyid());
    // 0 means that none has been found yet, so the first known kind sets the speed and slower ones
    // lower it. Kinds without a row are passed over.
    if (row) slowest = slowest > 0 ? std::min(slowest, row->MarchSpeed) : row->MarchSpeed;
  }
  // Nobody with a speed goes along, as with a scout. Buffs don't apply here.
  if (slowest < 1) return ParameterNumber("MarchSpeedSpy", 100);
  const auto speed = static_cast<double>(Buffs::More(player, slowest, kMarchSpeed, order.marchtype()));
  const bool isQuick = order.marchtype() == pb::WorldMarchReq::ATTACK_MONSTER ||
                       order.marchtype() == pb::WorldMarchReq::ALLIANCE_REINFORCE;
  // The parameter is a percentage: with 150, a speed of 80 becomes 120.
  return isQuick ? speed * ParameterNumber("MapMonsterMarchParam", 100) / 100 : speed;
}

// Beasts, bandits and visitors cost energy, which grows back.
void PayEnergy(Player& player, const Point& target, int bandit) {
  // The costs aren't added up; the last row that is found decides, so a bandit's cost replaces one
  // found by the target's monsterid.
  int cost = 0;
  if (auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(target.monsterid())) cost = row->EnergyCost;
  if (auto* row = ServerTable<ConfMapNpc>().dict.TryGetValue(target.monsterid())) cost = row->EnergyCost;
  if (auto* row = ServerTable<ConfMapBandit>().dict.TryGetValue(bandit)) cost = row->EnergyCost;
  if (cost < 1) return;
  pb::EnergyMsg& energy = EnergyNow(player);
  // Refused before anything is taken off, so the energy stays whole.
  if (energy.actionenergy() < cost) throw Refusal("not enough energy");
  energy.set_actionenergy(energy.actionenergy() - cost);
  player.Push(ProtoDef::PUSH_ENERGY_MSG, energy);
}

// Works out the totals from the march's record, so it has to run again whenever that changes, as
// Send and Lose do. Kinds without a rule count in the total but not in the thumbnail.
void CountSoldiers(Player& player, March& march) {
  std::map<int, int64_t> kinds;
  int64_t total = 0;
  for (const pb::ArmyMsg& army : Marches::Soldiers(player, march)) {
    const TroopRule* rule = TroopRules::Get().troops.Find(army.armyid());
    if (rule) kinds[rule->type] += army.armynum();
    total += army.armynum();
  }
  march.clear_thumbnail();
  for (auto [kind, number] : kinds) {
    if (number < 1) continue;
    pb::WorldMarchThumbnail& soldiers = *march.add_thumbnail();
    soldiers.set_type(kind);
    soldiers.set_num(static_cast<int32_t>(number));
  }
  march.set_totalarmy(total);
}

void CheckSoldiers(const Player& player, const pb::WorldMarchReq& order, const Errand& errand) {
  std::map<int, int64_t> wanted;
  for (const pb::ArmyMsg& army : order.army()) {
    if (army.armynum() < 1) throw Refusal("a count below 1");
    if (!TroopRules::Get().troops.Find(army.armyid())) throw Refusal("no such soldiers");
    // Added up by kind, since an order may name the same soldiers twice: 60 and 60 are refused
    // when 100 are at home, though each alone would pass.
    wanted[army.armyid()] += army.armynum();
  }
  if (errand.hasSoldiers && wanted.empty()) throw Refusal("a march without soldiers");
  for (auto [id, number] : wanted) {
    if (player.Count(id) < number) throw Refusal("not so many soldiers at home");
  }
}

void CheckHeroes(const Player& player, const pb::WorldMarchReq& order) {
  constexpr int kNotOwned = -1;
  for (int id : order.hero()) {
    const auto& heroes = player.state.userherolist().userherolist();
    auto hero = std::ranges::find(heroes, id, &pb::UserHeroMsg::heroid);
    if (hero == heroes.end() || hero->state() == kNotOwned) throw Refusal("a hero who isn't the player's");
    if (hero->march()) throw Refusal("a hero who is out with another march");
  }
}

// The leader's troops wait at home. How long is one of four choices.
void Assemble(March& march, const pb::WorldMarchReq& order, int64_t now) {
  constexpr int kMinutes[] = {5, 10, 30, 60};
  const int minutes = kMinutes[std::clamp(order.rallytime(), 0, 3)];
  march.set_marchstate(March::RALLY_ASSEMBLED);
  march.set_rallytype(order.rallytype());
  march.set_rallybossid(order.rallybossid());
  // Follow later sets out with the march's startpoint, targetpoint and totaltime, so what SetOut
  // put there has to last through the wait.
  Rallies::SetTimes(march, now, now + minutes * 60);
  march.set_endtime(march.starttime());  // no way yet that could be shown
}

void Unload(Player& player, March& march) {
  const Errand* errand = Errand::Find(march.type());
  // The errand goes first, while the march still has its soldiers' record.
  if (errand && errand->unload) errand->unload(player, march);
  Mails::Announce(player, pb::BattleMessage::ARRIVE_HOME);
  for (const pb::ArmyMsg& army : Marches::Soldiers(player, march)) {
    pb::UserArmyMsg& all = player.Army(army.armyid());
    // The reverse of what Send books: off the number that is out, back to those at home. The floor
    // at 0 keeps the count from going negative.
    all.set_march(std::max<int64_t>(all.march() - army.armynum(), 0));
    player.Give(army.armyid(), army.armynum());
  }
  // Soldiers adds a record when it finds none, so this comes after its last use; otherwise an
  // empty one would stay behind for a march that is gone.
  auto& records = *player.Kept<pb::RallyMarchArmy>().mutable_armylist();
  records.erase(std::remove_if(records.begin(), records.end(),
                               [&](auto& record) { return record.uid() == march.marchid(); }),
                records.end());
}

// Which of the three clocks counts depends on the state. Follow compares this before and after a
// step to see whether the march has moved on.
int64_t NextStep(const March& march) {
  if (march.marchstate() == March::GATHERING) return march.gatherendtime();
  return Rallies::IsGathering(march) ? march.rallyendtime() : march.endtime();
}

// Whatever has come due, oldest marches first. What came due while nobody played happened in its own time.
void Follow(Player& player) {
  struct Clock {
    // Follow sets player.now back to the time of each event. The destructor restores the present
    // on every way out, exceptions included.
    explicit Clock(int64_t& now) : now(now), present(now) {}
    ~Clock() { now = present; }
    int64_t& now;
    const int64_t present;
  } clock(player.now);
  auto& marches = All(player);
  for (int i = 0; i < marches.size(); ++i) {
    March& march = marches[i];
    const int64_t due = NextStep(march);
    if (clock.present < due) continue;
    // What happens next is reckoned from then. A march due at 1000 with a way home of 300 seconds
    // is back at 1300, even if the player comes at 5000; both steps run in this one call.
    player.now = due;
    if (march.marchstate() == March::GATHERING) {
      Errand::StopGathering(player, march);
    } else if (march.marchstate() == March::RALLY_ASSEMBLED) {
      SetOut(march, March::MARCHING, march.startpoint(), march.targetpoint(), player.now, march.totaltime());
      march.set_strokes(1);
      Marches::Tell(player, march);
      Mails::Announce(player, pb::BattleMessage::RALLY_MARCH_START);
    } else if (march.marchstate() == March::RALLY_ASSEMBLING) {
      Rallies::Follow(player, march);
    } else if (march.marchstate() == March::MARCHING) {
      const Errand* errand = Errand::Find(march.type());
      march.set_strokes(0);  // from now on: whether it has won something
      // Looked up again on arrival, since the point may have changed or gone since the march set
      // out.
      const Point target = TargetOf(player, march.targetpointinfo().point());
      errand && errand->fits(target) ? errand->arrive(player, march, target)
                                     : Marches::TurnBack(player, march);
    } else if (march.marchstate() == March::RETURNING) {
      Unload(player, march);
      march.set_marchstate(March::ARRIVED_HOME);
      Marches::Tell(player, march);
      // The next march slides into this place, so the index has to step back with it.
      marches.DeleteSubrange(i--, 1);
      continue;
    }
    // The same march again only if its next time has moved on. Without that test, one that stays
    // where it is, such as a camp, would be handled for ever. The march is read here once more, so
    // no step above may remove it from the list unless it skips this line.
    if (NextStep(march) > due) --i;  // there may be more
  }
}

// Where the client saw it, unless that can't be.
Vector2 PlaceNow(const Player& player, const March& march, const pb::MarchSpeedUp& seen) {
  const Vector2 told(seen.x(), seen.y());
  constexpr float kNear = 1;
  // The client's place is taken only if both numbers are above 0 and it lies less than a tile from
  // the leg. An empty message, as CallAllBack passes, falls to the reckoned place.
  return seen.x() > 0 && seen.y() > 0 && DistanceTo(march, told) < kNear ? told
                                                                         : PresentPlace(march, player.now);
}

// From wherever it is, which the client may have told.
void GoHome(Player& player, March& march, const pb::MarchSpeedUp& seen) {
  if (march.marchstate() == March::GATHERING) return Errand::StopGathering(player, march);
  if (march.marchstate() == March::ENCAMPING) {
    // A copy, since TurnBack changes the march and the old place is needed after it.
    const Point place = march.targetpointinfo();
    Marches::TurnBack(player, march);
    return Traces::Tell(player, place);
  }
  TurnAround(march, Home(player), PlaceNow(player, march, seen), player.now);
  Marches::Tell(player, march);
}

const Due follow(Follow);

}  // namespace

void Marches::LeaveAlone(Player& player, int64_t lord) {
  for (March& march : All(player)) {
    // Only attacks that are still on their way out; rallies that assemble and marches already
    // returning stay as they are.
    const bool attacks = march.type() == March::BATTLE && march.marchstate() == March::MARCHING;
    if (attacks && march.targetpointinfo().owner().uid() == lord) GoHome(player, march, {});
  }
  if (lord == player.state.gameuid()) Raids::CallOff(player);
}

Marches::March* Marches::Find(Player& player, int64_t id) {
  auto& marches = All(player);
  auto found = std::ranges::find(marches, id, &March::marchid);
  // The pointer leads into the player's own list and holds only until that march is removed.
  return found == marches.end() ? nullptr : &*found;
}

// The soldiers are kept apart from the march, in a record whose uid is the march's id. One is
// added if there is none, so even a look at them can change what is kept. The id must be set
// before the first call.
google::protobuf::RepeatedPtrField<pb::ArmyMsg>& Marches::Soldiers(Player& player, const March& march) {
  auto& records = *player.Kept<pb::RallyMarchArmy>().mutable_armylist();
  auto found = std::ranges::find(records, march.marchid(), &pb::RallyUserMarchArmy::uid);
  pb::RallyUserMarchArmy& record = found == records.end() ? *records.Add() : *found;
  record.set_uid(march.marchid());
  return *record.mutable_army();
}

Leg Marches::WayTo(const Player& player, const Point& target) {
  constexpr double kFirstHunt = 0.85;  // tiles, twelve seconds for recruits
  const Leg leg = Leg::To(Home(player), target);
  const bool isFirst = player.state.guidestep() != 0 && target.pointtype() == Point::MONSTER;
  // Puts the whole way in `one`, without black land or crossings. A first hunt of 12 tiles is cut
  // to 0.85, while one of 0.5 stays.
  return isFirst ? Leg{std::min(leg.one + leg.black + leg.two, kFirstHunt), 0, 0, {}} : leg;
}

void Marches::Send(Player& player, const pb::WorldMarchReq& order) {
  const Errand* errand = Errand::Find(order.marchtype());
  if (!errand) throw Refusal("no marches of type " + std::to_string(order.marchtype()));
  const pb::PointMsg& tile = order.targetpoint();
  if (tile.x() < 0 || tile.y() < 0 || tile.x() >= WorldMapRules::kTiles ||
      tile.y() >= WorldMapRules::kTiles) {
    throw Refusal("a target outside the map");
  }
  const Point target = TargetOf(player, tile);
  if (!errand->fits(target)) throw Refusal("the target isn't there any more", Refusal::Gone);
  const bool isBoss = target.pointtype() == Point::ALLIANCE_BOSS || target.pointtype() == Point::ROOKIE_BOSS;
  // A boss that the player called bears his uid as owner, so bosses are let through.
  if (!isBoss && target.owner().uid() == player.state.gameuid()) throw Refusal("the player's own");
  // Traders don't take one of the places for marches.
  const auto caravans = std::ranges::count(All(player), March::ALLIANCE_MARKETER, &March::type);
  if (All(player).size() - caravans >= Buffs::More(player, 0, kMarchAmount)) {
    throw Refusal("all marches are out");
  }
  CheckSoldiers(player, order, *errand);
  CheckHeroes(player, order);
  if (errand->isRally && Lands::Own(player) < 1) throw Refusal("a rally without an alliance");
  const auto& bandits = target.rallybossidlist();
  if (order.rallybossid() != 0 && std::ranges::count(bandits, order.rallybossid()) < 1) {
    throw Refusal("that bandit isn't there", Refusal::Gone);
  }
  const auto leader = order.teamid() != 0 ? Lookout::Find(player, order.teamid()) : std::nullopt;
  // Whoever joins a rally pays for the bandit that its leader has chosen. Payment follows the
  // checks above, so a refused order costs nothing there.
  PayEnergy(player, target, leader ? leader->rallybossid() : order.rallybossid());
  constexpr int kSuper = 1;
  if (errand->isRally && order.rallytype() == kSuper) {
    player.Pay({{Player::Gold, ParameterNumber("RallySuperPrice", 100)}});
  }

  static thread_local int64_t last = 0;
  // Ids rise even within one second: at 1700000000 the first is 170000000000 and the next ends in
  // 1. Going by the clock also keeps them rising after a restart.
  last = std::max(last + 1, player.now * 100);
  March march;
  march.set_marchid(last);
  march.set_owneruid(player.state.gameuid());
  march.set_type(static_cast<March::MarchType>(order.marchtype()));
  *march.mutable_owner() = WorldMapRules::OwnCity(player).owner();
  march.set_ownername(march.owner().name());
  march.set_armyskinid(Skins::Worn(player, Skins::Troops));
  march.set_allianceid(Lands::Own(player));
  march.mutable_owner()->set_aid(Lands::Own(player));
  if (Lands::Own(player) > 0) {
    march.mutable_owner()->set_tag(Alliances::Own(player).tag());
    march.set_allianceflag(Alliances::Own(player).flag());
  }
  *march.mutable_heroes() = order.hero();
  *march.mutable_targetpointinfo() = target;
  if (errand->load) errand->load(player, march, order);
  // Moves each kind from the city to the march: into its record, up in the number that is out,
  // down at home. Unload undoes the last two and Lose reduces them, so a change here needs one
  // there.
  for (const pb::ArmyMsg& army : order.army()) {
    *Soldiers(player, march).Add() = army;
    pb::UserArmyMsg& all = player.Army(army.armyid());
    all.set_march(all.march() + army.armynum());
    player.Give(army.armyid(), -army.armynum());
  }
  CountSoldiers(player, march);
  const pb::MarchPoint home = Home(player);
  Leg leg = WayTo(player, target);
  const bool isPlain =
      target.pointtype() == Point::MONSTER || (target.pointtype() == Point::RESOURCE && target.marchid() < 1);
  // Beasts and free fields are reached as if there were no black land: its tiles are added to the
  // rest and walked at the usual pace. A field where a march stands keeps the real leg.
  if (isPlain) leg = {leg.one + leg.two + leg.black, 0, 0, {}};
  const int seconds = leg.Seconds(SpeedOf(player, order));
  SetOut(march, March::MARCHING, home, PlaceOf(target), player.now, seconds);
  // After SetOut, because it replaces the state and the end time but needs the way already there.
  if (errand->isRally) Assemble(march, order, player.now);
  *All(player).Add() = march;
  Tell(player, march);
}

Battles::Units Marches::Lose(Player& player, March& march, double part, int reliveRatio, int hospitalRatio) {
  double power = 0;
  Battles::Units units;
  for (pb::ArmyMsg& army : Soldiers(player, march)) {
    const int64_t number = army.armynum();
    const auto fallen = static_cast<int64_t>(std::ceil(part * static_cast<double>(army.armynum())));
    // reliveRatio is in ten-thousandths. Of 101 soldiers with part 0.5, 50.5 is rounded up to 51
    // fallen; with 3000, 51 * 3000 / 10000 = 15 get up again and 36 are gone.
    const int64_t gone = fallen - fallen * reliveRatio / 10000;
    army.set_armynum(army.armynum() - gone);
    Statistics::CountFallen(player, gone);
    pb::UserArmyMsg& all = player.Army(army.armyid());
    all.set_march(std::max<int64_t>(all.march() - gone, 0));
    // Some of those gone are taken into the hospital. Only the rest count as dead, in the report
    // and in the loss of power.
    const int64_t wounded = Hospital::Take(player, all, gone, hospitalRatio);
    player.Give(army.armyid(), 0);  // tells the client
    const TroopRule* rule = TroopRules::Get().troops.Find(army.armyid());
    if (rule) power += rule->power * static_cast<double>(gone - wounded);
    *units.Add() = Battles::Unit(army.armyid(), number, wounded, gone - wounded);
  }
  // Never takes more than the player has, so his power can't fall below 0.
  player.GivePower(-std::min(static_cast<int64_t>(power), player.state.power()));
  CountSoldiers(player, march);
  return units;
}

void Marches::TurnBack(Player& player, March& march) {
  // The way back takes as long as the way out, and at least a second, so that its end lies after
  // now and Follow handles it as a step of its own.
  const int seconds = std::max(march.totaltime(), 1);
  SetOut(march, March::RETURNING, march.targetpoint(), Home(player), player.now, seconds);
  Tell(player, march);
}

void Marches::FindHome(Player& player) {
  Raids::CallOff(player);
  // Needed once the city stands elsewhere. Marches on their way to other targets need nothing:
  // Home is asked for when they turn back.
  for (March& march : All(player)) {
    if (march.marchstate() == March::RALLY_ASSEMBLED) {  // his soldiers wait in the city
      *march.mutable_startpoint() = Home(player);
      Tell(player, march);
    }
    if (march.type() == March::ALLIANCE_MARKETER && march.marchstate() == March::MARCHING) {
      Caravans::Reckon(player, march);
      Tell(player, march);
    }
    if (march.marchstate() != March::RETURNING) continue;
    // From the tile where they are, and no later than before.
    const Vector2 place = PresentPlace(march, player.now);
    pb::MarchPoint here;
    here.set_x(static_cast<int32_t>(place.x));
    here.set_y(static_cast<int32_t>(place.y));
    here.set_width(1);
    here.set_height(1);
    // Keeps the old time of arrival, however far the new home is; at least a second is left.
    const auto left = static_cast<int>(std::max<int64_t>(march.endtime() - player.now, 1));
    SetOut(march, March::RETURNING, here, Home(player), player.now, left);
    Tell(player, march);
  }
}

void Marches::Tell(Player& player, const March& march) {
  // The player's own go out in both messages, others' marches, such as a guest's after SpeedUp,
  // only in the second.
  if (march.owneruid() == player.state.gameuid()) player.Push(ProtoDef::PUSH_CHANGEWORLDMARCHRESP, march);
  player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
}

void Marches::CallBack(Player& player, const pb::WorldMarchSpeedUp& request) {
  March* march = Find(player, request.marchid());
  if (!march) throw Refusal("no such march");
  if (march->marchstate() == March::RETURNING) throw Refusal("it is on its way home already");
  constexpr std::array kStay{March::GATHERING, March::ENCAMPING, March::RALLY_ASSEMBLING};
  const bool stays = std::ranges::count(kStay, march->marchstate()) > 0;
  // Marches that stand somewhere or wait with another's rally come home free. One that is moving,
  // or a rally that the player leads, costs the item.
  if (!stays) player.PayItem(request.speedup().itemid(), request.speedup().ispurchase());
  GoHome(player, *march, request.speedpointmsg());
}

void Marches::CallAllBack(Player& player) {
  // The ids are collected first and each march is looked up again, so that the loop doesn't depend
  // on a list that GoHome may change.
  std::vector<int64_t> out;
  for (const March& march : All(player)) {
    if (march.type() == March::ALLIANCE_MARKETER) continue;  // it has no soldiers
    const auto state = march.marchstate();
    if (state == March::MARCHING || state == March::GATHERING || state == March::ENCAMPING) {
      out.push_back(march.marchid());
    }
  }
  for (int64_t id : out) {
    if (March* march = Find(player, id)) GoHome(player, *march, {});
  }
}

void Marches::SpeedUp(Player& player, const pb::WorldMarchSpeedUp& request) {
  March* march = Find(player, request.marchid());
  if (!march) march = Guests::Find(player, request.marchid());
  // A march that is in neither list may still be one that is coming to the player's rally. It has
  // no March here, and Hurry deals with it by its id.
  const bool isOnItsWay =
      march ? march->marchstate() == March::MARCHING || march->marchstate() == March::RETURNING
            : Rallies::IsComing(player, request.marchid());
  if (!isOnItsWay) throw Refusal("no march that could go faster");
  const ItemRule* item = ItemRules::Get().items.Find(request.speedup().itemid());
  constexpr int kFaster = 1051019, kFasterRally = 1051021;
  if (!item || item->values.empty() || (item->effect != kFaster && item->effect != kFasterRally)) {
    throw Refusal("that item speeds no march up");
  }
  player.PayItem(item->id, request.speedup().ispurchase());
  if (!march) return Rallies::Hurry(player, request.marchid());
  // Taken before the end time changes, because a shorter time would put the march further along
  // than it is.
  const Vector2 place = PlaceNow(player, *march, request.speedpointmsg());
  const int64_t left = march->endtime() - player.now;
  // The item's value is in ten-thousandths of what is left: with 5000, a march that has 600
  // seconds to go saves 300. The clamp keeps the new end from falling before now.
  const int64_t saved = left * std::clamp<int64_t>(item->values.front(), 0, 10000) / 10000;
  march->set_endtime(static_cast<int32_t>(march->endtime() - saved));
  // Begins the leg anew at that place, so that the client draws the faster pace from here on.
  Mark(*march, place, player.now);
  Tell(player, *march);
}
