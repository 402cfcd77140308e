// Buildings: placing, raising, moving and clearing them, and what they produce.
#include "data/tables/BuildingTables.h"
#include "engine/values/Log.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/requests/Heroes.h"
#include "standin/requests/Missions.h"
#include "standin/requests/Work.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ItemRules.h"
#include "standin/rules/TroopRules.h"

namespace {

constexpr int Castle = 1;  // its type

// Kept with the building. Complete tells a new building from a raised one by it, so it must not be
// reset before then.
enum State { Normal = 0, Constructing = 1, Upgrading = 2 };

// What just happened to a building, sent along in one message and not stored.
enum Operation {
  Nothing = 0,
  Upgrade = 1,
  UpgradeCancel = 2,
  UpgradeComplete = 3,
  Build = 4,
  BuildCancel = 5,
  BuildComplete = 6,
  DestroyComplete = 9,
};

const BuildingRule& RuleOf(int id) {
  const BuildingRule* rule = CityRules::Get().buildings.Find(id);
  if (!rule) throw Refusal("no building row " + std::to_string(id));
  return *rule;
}

// Null at the highest level, which callers take to mean that the building can't be raised.
const BuildingRule* NextLevel(const BuildingRule& rule) {
  return CityRules::Get().Level(rule.type, rule.level + 1);
}

// A building as the client hears of it. The operation belongs to this one message: kept with the building, it
// would be celebrated again with each later one.
pb::UserBuildingMsg After(Operation operation, const pb::UserBuildingMsg& building) {
  pb::UserBuildingMsg message = building;
  message.set_op(operation);
  return message;
}

void Complete(Player& player, pb::UserBuildingMsg& building, const BuildingRule& rule) {
  // Must be read before the row changes. A new building already carries its final row, so it
  // counts from 0 and gives its full power; one raised from power 100 to 130 gives just 30.
  int64_t before = building.state() == Constructing ? 0 : RuleOf(building.itemid()).power;
  Operation operation = building.state() == Constructing ? BuildComplete : UpgradeComplete;
  building.set_itemid(rule.id);
  building.set_state(Normal);
  // Production of a new building starts now. A raised one keeps its old time, so what it hasn't
  // handed over yet isn't lost.
  if (operation == BuildComplete) building.set_collecttime(static_cast<int32_t>(player.now));
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, After(operation, building));
  if (operation == UpgradeComplete) Missions::Count(player, Missions::Upgrade);
  player.GivePower(rule.power - before);
  player.Give(Player::LordExp, rule.exp);
}

void FinishBuilders(Player& player) {
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    if (queue.type() != Work::Building || Work::Idle(queue) || queue.finishtime() > player.now) continue;
    try {
      Complete(player, player.Building(queue.targetid()), RuleOf(queue.itemid()));
    } catch (const Refusal& refusal) {  // a player kept from before the tables changed
      Log::Warning("a builder's job is dropped: ", refusal.what());
    }
    // Reached after a refusal too. Otherwise the builder would stay busy and the same job would
    // fail again at each check.
    Work::End(player, queue);
  }
}

void Remove(Player& player, int64_t id, Operation operation) {
  auto& buildings = *player.state.mutable_buildinglist()->mutable_buildinglist();
  // The message is made from the building, so it has to go out before the erasure. References to
  // the building are no longer valid after this function.
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, After(operation, player.Building(id)));
  buildings.erase(
      std::find_if(buildings.begin(), buildings.end(), [=](const auto& one) { return one.id() == id; }));
}

void CheckNeeds(const Player& player, const BuildingRule& rule) {
  for (int id : rule.needs) {
    const BuildingRule& needed = RuleOf(id);
    // The needed row stands for a type and a lowest level, so a higher level of that type will do
    // as well.
    if (player.BuildingLevel(needed.type) < needed.level) throw Refusal("it needs " + std::to_string(id));
  }
}

void CheckAmount(const Player& player, int type) {
  auto* amounts = ServerTable<ConfBuildingAmount>().dict.TryGetValue(player.BuildingLevel(Castle));
  const int* allowed = amounts ? amounts->BuildNum.TryGetValue(type) : nullptr;
  auto& buildings = player.state.buildinglist().buildinglist();
  auto standing = std::count_if(buildings.begin(), buildings.end(),
                                [=](const auto& building) { return RuleOf(building.itemid()).type == type; });
  // The new building isn't in the list yet, so reaching the allowed number already refuses it. A
  // type missing from the castle level's row can't be built at all. Buildings under construction
  // count as standing.
  if (!allowed || standing >= *allowed) throw Refusal("the castle allows no more of these");
}

void CheckGround(const Player& player, const pb::UserBuildingMsg& building) {
  constexpr int FirstCell = 1;
  // The first cell past the city, so cells 1 to 60 can be built on. A building 3 wide fits at x
  // 58, where right is 61, but not at 59.
  constexpr int EndOfCells = 61;
  const BuildingRule& rule = RuleOf(building.itemid());
  const int right = building.x() + rule.width;
  const int top = building.y() + rule.depth;
  if (building.x() < FirstCell || building.y() < FirstCell || right > EndOfCells || top > EndOfCells) {
    throw Refusal("the place is outside the city");
  }
  for (const pb::UserBuildingMsg& other : player.state.buildinglist().buildinglist()) {
    const BuildingRule* size = CityRules::Get().buildings.Find(other.itemid());
    // Two rectangles overlap when each starts before the other ends, in both directions. Touching
    // is allowed: one at x 5 with width 3 covers 5 to 7, and the next may start at 8. A building
    // isn't compared with itself, so it can move by a single cell. One whose row is unknown has no
    // size and blocks nothing.
    if (size && other.id() != building.id() && other.x() < right && building.x() < other.x() + size->width &&
        other.y() < top && building.y() < other.y() + size->depth) {
      throw Refusal("the ground is taken by " + std::to_string(other.id()));
    }
  }
}

pb::UserBuildingMsg Place(Player& player, const pb::BuildingReqMsg& request) {
  const BuildingRule& rule = RuleOf(request.itemid());
  pb::UserBuildingMsg placed;
  placed.set_itemid(rule.id);
  placed.set_x(request.x());
  placed.set_y(request.y());
  CheckNeeds(player, rule);
  CheckAmount(player, rule.type);
  CheckGround(player, placed);
  const int64_t seconds = Buffs::Shorter(player, rule.seconds, Buffs::BuildingTime);
  // The builder is asked for before the payment, so a refusal there costs the player nothing. Work
  // that takes no time needs no builder.
  pb::UserQueueMsg* builder = seconds > 0 ? &Work::FreeQueue(player, Work::Building, seconds) : nullptr;
  player.Pay(Buffs::Cheaper(player, rule.cost, Buffs::BuildingCost));
  auto& buildings = *player.state.mutable_buildinglist()->mutable_buildinglist();
  int64_t highest = 0;
  // Ids follow the highest one in use, not the number of buildings: after 2, 3 and 7 comes 8, even
  // though some are gone.
  for (const pb::UserBuildingMsg& building : buildings) highest = std::max(highest, building.id());
  pb::UserBuildingMsg& building = *buildings.Add();
  building = placed;
  building.set_id(highest + 1);
  building.set_state(Constructing);
  // Copied before the work is begun, so the client hears of a building under construction even if
  // Complete finishes it right below.
  pb::UserBuildingMsg reply = After(Build, building);
  if (builder) {
    Work::Start(player, *builder, rule.id, building.id(), seconds);
  } else {
    Complete(player, building, rule);
  }
  return reply;
}

// There are three ways through: paid to finish at once, given to a builder, or done at once
// because it takes no time. The first and last go on to Complete. Needs aren't checked here but in
// RaiseRequested, so Restore can do without them.
pb::UserBuildingMsg Raise(Player& player, int64_t id, bool atOnce) {
  pb::UserBuildingMsg& building = player.Building(id);
  const BuildingRule* next = NextLevel(RuleOf(building.itemid()));
  if (!next || building.state() != Normal) throw Refusal("the building can't be raised now");
  const Amounts cost = Buffs::Cheaper(player, next->cost, Buffs::BuildingCost);
  const int64_t seconds = Buffs::Shorter(player, next->seconds, Buffs::BuildingTime);
  if (atOnce) {
    // The free seconds are taken off the time to be paid for: with 300 of them, a job of 400
    // seconds is charged as 100. No builder is taken.
    player.PayAtOnce(cost, 1, seconds - CityRules::Get().freeSeconds);
  } else if (seconds > 0) {
    pb::UserQueueMsg& builder = Work::FreeQueue(player, Work::Building, seconds);
    player.Pay(cost);
    // The row stays that of the old level until Complete, so power and production don't rise while
    // the builder works.
    building.set_state(Upgrading);
    Work::Start(player, builder, next->id, id, seconds);
    return After(Upgrade, building);
  } else {
    player.Pay(cost);
  }
  Complete(player, building, *next);
  return building;
}

pb::UserBuildingMsg RaiseRequested(Player& player, const pb::BuildingReqMsg& request) {
  const BuildingRule* next = NextLevel(RuleOf(player.Building(request.id()).itemid()));
  // At the highest level there is nothing to check, and Raise refuses.
  if (next) CheckNeeds(player, *next);
  return Raise(player, request.id(), request.isimmediately());
}

// A ruin is built up again like any other level, whatever the castle's is.
pb::UserBuildingMsg Restore(Player& player, const pb::Int64Resp& request) {
  return Raise(player, request.param(), false);
}

// Lost and locked buildings change hands at once and for nothing.
pb::UserBuildingMsg TakeOver(Player& player, const pb::Int64Resp& request) {
  pb::UserBuildingMsg& building = player.Building(request.param());
  const BuildingRule* next = NextLevel(RuleOf(building.itemid()));
  if (!next) {
    // Copied first, because Remove erases the building that the reply describes.
    pb::UserBuildingMsg gone = After(DestroyComplete, building);
    Remove(player, building.id(), DestroyComplete);
    return gone;
  }
  // Only the row changes: unlike Complete, this gives no power or experience and counts no
  // upgrade.
  building.set_itemid(next->id);
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, building);
  return building;
}

// All or none: they may take each other's places.
pb::UserBuildingList MoveSeveral(Player& player, const pb::MultipleMoveBuildingReq& request) {
  pb::UserBuildingList moved;
  // The whole list is copied, since a refusal may come after several buildings have moved already.
  const pb::UserBuildingList before = player.state.buildinglist();
  try {
    for (const pb::BuildingReqMsg& position : request.positionlist()) {
      pb::UserBuildingMsg& building = player.Building(position.id());
      building.set_x(position.x());
      building.set_y(position.y());
      *moved.add_buildinglist() = building;
    }
    // Checked only once all have moved. If two buildings swap places, checking after each step
    // would find the first on the ground of the second.
    for (const pb::UserBuildingMsg& building : moved.buildinglist()) CheckGround(player, building);
  } catch (const Refusal&) {
    *player.state.mutable_buildinglist() = before;
    throw;
  }
  return moved;
}

// A list of one. MoveSeveral either throws or returns an entry for each position, so entry 0
// exists.
pb::UserBuildingMsg Move(Player& player, const pb::BuildingReqMsg& request) {
  pb::MultipleMoveBuildingReq all;
  *all.add_positionlist() = request;
  return MoveSeveral(player, all).buildinglist(0);
}

// Clearable objects give a part of their cost back; ruins become a building where there is one to become.
pb::EmptyResp Clear(Player& player, const pb::MultiInt64Resp& request) {
  constexpr int Ruin = 2;
  // All are checked before the first is changed, so a refusal for a busy building leaves the
  // others as they were.
  for (int64_t id : request.params()) {
    if (player.Building(id).state() != Normal) throw Refusal("a builder is at work there");
  }
  for (int64_t id : request.params()) {
    pb::UserBuildingMsg& building = player.Building(id);
    const BuildingRule& rule = RuleOf(building.itemid());
    const BuildingRule* next = NextLevel(rule);
    if (rule.recovery == Ruin && next) {
      // Its state is Normal, so this counts as a finished upgrade and adds the difference in
      // power.
      Complete(player, building, *next);
    } else {
      // A ruin with no next level goes without a refund. For the rest, the refund is worked out
      // from the cost in the rules, which stay valid after the building is erased.
      if (rule.recovery != Ruin) player.Give(rule.cost, CityRules::Get().refund);
      Remove(player, id, DestroyComplete);
    }
  }
  return {};
}

pb::CollectResMsg Harvest(Player& player, pb::UserBuildingMsg& building, const BuildingRule& rule) {
  // The boosted part runs from the last collection to now or to the end of the boost, whichever is
  // earlier, and is 0 if the boost ended before that collection. Say the last collection was 7200
  // seconds ago and the boost ended 3600 seconds ago with 2500: that adds 900 seconds, so 8100
  // seconds or 2.25 hours count, and 100 per hour yields 225.
  double boosted = static_cast<double>(std::max<int64_t>(
                       std::min<int64_t>(player.now, building.effecttime()) - building.collecttime(), 0)) *
                   building.effectvalue() / 10000;
  double hours =
      (static_cast<double>(std::max<int64_t>(player.now - building.collecttime(), 0)) + boosted) / 3600;
  auto perHour = static_cast<double>(Buffs::More(player, rule.perHour, Buffs::Production, rule.product));
  int64_t capacity = Buffs::More(player, rule.capacity, Buffs::Capacity, rule.product);
  // The result is rounded down, and whatever exceeds the capacity is lost, because the clock
  // restarts below in either case.
  int64_t amount = std::min(static_cast<int64_t>(hours * perHour), capacity);
  building.set_collecttime(static_cast<int32_t>(player.now));
  player.Give(rule.product, amount);
  Missions::Count(player, Missions::Collect, rule.product, amount);
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, building);
  pb::CollectResMsg collected;
  collected.set_buildingid(building.id());
  collected.set_restype(rule.product);
  collected.set_resamount(amount);
  return collected;
}

pb::CollectResMsg Collect(Player& player, const pb::BuildingReqMsg& request) {
  pb::UserBuildingMsg& building = player.Building(request.id());
  const BuildingRule& rule = RuleOf(building.itemid());
  if (rule.product == 0) throw Refusal("the building produces nothing");
  return Harvest(player, building, rule);
}

pb::CollectResList CollectAll(Player& player, const pb::BuildingReqMsg& request) {
  pb::CollectResList collected;
  for (pb::UserBuildingMsg& building : *player.state.mutable_buildinglist()->mutable_buildinglist()) {
    const BuildingRule* rule = CityRules::Get().buildings.Find(building.itemid());
    // The request's item id names the product here. Unknown rows are skipped instead of refused,
    // so one of them doesn't stop the others from being collected.
    if (!rule || rule->product == 0 || rule->product != request.itemid()) continue;
    *collected.add_collectreslist() = Harvest(player, building, *rule);
  }
  return collected;
}

pb::UserBuildingMsg Boost(Player& player, const pb::BuildingReqMsg& request) {
  constexpr int Production = 1051062;
  constexpr int Rate = 2500;  // in 1/10000
  constexpr int GoldPerLevel = 2;
  pb::UserBuildingMsg& building = player.Building(request.id());
  const ItemRule* item = ItemRules::Get().items.Find(request.itemid());
  if (!item || item->effect != Production || item->values.empty())
    throw Refusal("no item that boosts production");
  if (request.isimmediately()) {
    // Paying with gold spares the item, though the item must still be named, as it sets the
    // duration. A building of level 7 costs 14 gold.
    player.Pay({{Player::Gold, RuleOf(building.itemid()).level * GoldPerLevel}});
  } else {
    player.PayItem(item->id, false);
  }
  building.set_effectvalue(Rate);
  // The item's first value is in seconds and counts from now: 3600 boosts for an hour. The end
  // replaces an earlier one and isn't added to it.
  building.set_effecttime(static_cast<int32_t>(player.now + item->values[0]));
  return building;
}

void CancelWork(Player& player, const pb::UserQueueMsg& queue) {
  pb::UserBuildingMsg& building = player.Building(queue.targetid());
  // The queue holds the row being worked towards, so for an upgrade the refund is a share of the
  // next level's cost.
  player.Give(RuleOf(queue.itemid()).cost, CityRules::Get().refund);
  // A building that was never finished disappears, while a raised one stays at its old level.
  // Remove ends the life of the reference, so nothing may follow it here.
  if (building.state() == Constructing) return Remove(player, building.id(), BuildCancel);
  building.set_state(Normal);
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, After(UpgradeCancel, building));
}

void Begin(Player& player) {
  // The client keeps 1 for a building that isn't placed yet.
  constexpr int FirstBuilding = 2;
  for (const StartBuilding& start : CityRules::Get().start) {
    pb::UserBuildingMsg& building = *player.state.mutable_buildinglist()->add_buildinglist();
    // The new building is already in the list and counted, hence the - 1: the first gets 2 + 1 - 1
    // = 2.
    building.set_id(FirstBuilding + player.state.buildinglist().buildinglist_size() - 1);
    building.set_itemid(start.rule);
    building.set_x(start.x);
    building.set_y(start.y);
    building.set_collecttime(static_cast<int32_t>(player.now));
    const BuildingRule* rule = CityRules::Get().buildings.Find(start.rule);
    if (rule) player.state.set_power(player.state.power() + rule->power);
  }
}

const Beginning beginning{"city", Begin};
const Work::Jobs jobs{{Work::Building}, CancelWork};
const Due finishBuilders(FinishBuilders);

// The troops come home whole, but bandits drive off too few of them.
pb::MultiInt32Resp DestroyDen(Player& player, const pb::WorldMarchReq& order) {
  const pb::UserBuildingMsg& den = player.Building(order.ydbuildingid());
  const auto* row = ServerTable<ConfBuildingMonster>().dict.TryGetValue(den.itemid());
  if (!row) throw Refusal("nobody hides there");
  double power = 0;
  for (const pb::ArmyMsg& army : order.army()) {
    const TroopRule* troops = TroopRules::Get().troops.Find(army.armyid());
    // One bad entry refuses the whole order, before anything has changed.
    if (!troops || army.armynum() < 1 || player.Army(army.armyid()).freecount() < army.armynum()) {
      throw Refusal("no such soldiers");
    }
    power += troops->power * static_cast<double>(army.armynum());
  }
  // Goes through the player's own heroes, not the order, so one named twice counts once and one he
  // doesn't have adds nothing.
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    const bool isLeading = std::ranges::count(order.hero(), hero.heroid()) > 0;
    if (isLeading) power += static_cast<double>(Heroes::PowerOf(player, hero));
  }
  // Equal strength wins: 100 soldiers of power 3 with a hero of 50 make 350, enough for a
  // FightValue of 350. A defeat returns just below with the den and the player unchanged.
  const bool isWon = power >= row->FightValue;
  pb::MultiInt32Resp result;
  result.add_params(isWon);
  result.add_params(row->Id);
  if (!isWon) return result;
  if (const Amounts* reward = RewardRules::Get().rewards.Find(row->Reward)) {
    *result.mutable_itemlist() = player.Reward(*reward).itemlist();
  }
  // The den goes after any victory, even if its row names no known reward.
  Remove(player, den.id(), DestroyComplete);
  return result;
}

const Requests requests{
    {ProtoDef::C2S_MONSTER_BUILDING_DESTROY, DestroyDen},
    {ProtoDef::BUILDING_BUILD, Place},
    {ProtoDef::C2S_BUILDING_BUILDDECORATIONS, Place},
    {ProtoDef::BUILDING_UPGRADE, RaiseRequested},
    {ProtoDef::BUILDING_MOVE, Move},
    {ProtoDef::C2S_BUILDINGS_MOVE, MoveSeveral},
    {ProtoDef::C2S_BUILDING_RECOVER, Clear},
    {ProtoDef::C2S_BUILDING_RECARPTURE, TakeOver},
    {ProtoDef::C2S_BUILDING_UNLOCK, TakeOver},
    {ProtoDef::C2S_BUILDING_RESTORE, Restore},
    {ProtoDef::C2S_BUILDING_GETRESOURCE, CollectAll},
    {ProtoDef::C2S_BUILDING_GETBUILDINGRESOURCE, Collect},
    {ProtoDef::C2S_BUILDING_ADDRESEFFECT, Boost},
};

}  // namespace

// ---- the tester's commands

namespace {

// A finished building of this row, at a cell of the city.
std::string Put(Player& player, int row, int x, int y) {
  // Only the row is checked. Ground, needs, amounts and cost are left out, so a tester can put a
  // building anywhere.
  if (!CityRules::Get().buildings.Find(row)) return "no such building";
  auto& all = *player.state.mutable_buildinglist()->mutable_buildinglist();
  int64_t last = 1;
  for (const pb::UserBuildingMsg& other : all) last = std::max<int64_t>(last, other.id());
  pb::UserBuildingMsg& building = *all.Add();
  building.set_id(last + 1);
  building.set_itemid(row);
  building.set_x(x);
  building.set_y(y);
  player.Push(ProtoDef::BUILDING_BUILD, building);  // the only message that adds one to a running city
  return "ok";
}

// "ID LEVEL" raises a building, "ROW 0 X Y" puts a new one.
std::string SetLevel(Player& player, std::istringstream& words) {
  int64_t id = 0;
  int level = 0;
  words >> id >> level;
  // Two more numbers select the second form, where the first number is a row instead of an id and
  // the second is ignored.
  if (int x = 0, y = 0; words >> x >> y) return Put(player, static_cast<int>(id), x, y);
  pb::UserBuildingMsg& building = player.Building(id);
  const BuildingRule* now = CityRules::Get().buildings.Find(building.itemid());
  // The level may be lower than now as well, and nothing is paid or queued.
  const BuildingRule* then = now ? CityRules::Get().Level(now->type, level) : nullptr;
  if (!then) return "no such level";
  building.set_itemid(then->id);
  pb::UserBuildingMsg told = building;
  constexpr int kUpgradeComplete = 3;
  told.set_op(kUpgradeComplete);
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, told);
  // Negative when the level goes down: from power 130 to 100 it takes 30 away.
  player.GivePower(then->power - now->power);
  return "ok";
}

const Command buildingCommand{
    "building", "building ID LEVEL: raises it; building ROW 0 X Y: puts a new one at that cell", SetLevel};

}  // namespace
