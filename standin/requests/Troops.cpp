// Training, promoting, dismissing and healing troops.
#include <cmath>

#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Hospital.h"
#include "standin/requests/Missions.h"
#include "standin/requests/Statistics.h"
#include "standin/requests/Work.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/TroopRules.h"

namespace {

// The reference leads into the rule table, so one id always gives the same address. Promote,
// CostOfOne and CancelWork rely on that when they compare addresses to tell a promotion from a
// training.
const TroopRule& RuleOf(int id) {
  const TroopRule* rule = TroopRules::Get().troops.Find(id);
  if (!rule) throw Refusal("no troop row " + std::to_string(id));
  return *rule;
}

int CampOf(const TroopRule& rule) {
  return rule.type + 3;
}
// The queues listed in jobs at the end of the file have to match this: 3 to 6 are those of types 1
// to 4.
int QueueOf(const TroopRule& rule) {
  return rule.type + 2;
}

// The count is later multiplied with prices and negated by Dismiss; below 1 it would turn these
// round.
int PositiveCount(const pb::BuildingReqMsg& request) {
  if (request.item1().itemcount() < 1) throw Refusal("a count below 1");
  return request.item1().itemcount();
}

// A negative count takes troops away, as Promote and Dismiss do. Power moves with the troops, so
// whoever sets a free count directly has to see to the power himself.
void AddTroops(Player& player, const TroopRule& rule, int64_t count) {
  pb::UserArmyMsg& army = player.Army(rule.id);
  army.set_freecount(army.freecount() + count);
  player.GivePower(static_cast<int64_t>(std::floor(rule.power * static_cast<double>(count))));
}

void CountTrained(Player& player, const TroopRule& rule, int64_t count) {
  Missions::Count(player, Missions::TrainTroop, rule.id, count);
  Missions::Count(player, Missions::TrainKind, rule.type, count);
  Missions::Count(player, Missions::Train, 0, count);
}

// Troops that are done but not collected yet come home first, so that their camp can work again.
void Collect(Player& player, pb::UserArmyMsg& army) {
  const TroopRule& rule = RuleOf(army.armyid());
  if (army.training() < 1 || army.trainfinishtime() > player.now) return;
  // The count is kept and the fields are cleared before the troops are added, so a second call
  // finds nothing to collect.
  int count = army.training();
  army.set_training(0);
  army.set_trainfinishtime(0);
  AddTroops(player, rule, count);
  CountTrained(player, rule, count);
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    // Frees the queue that trained just these troops; this is what lets the camp work again.
    if (queue.type() == QueueOf(rule) && queue.targetid() == rule.id) Work::End(player, queue);
  }
}

void CollectCamp(Player& player, int type) {
  for (pb::UserArmyMsg& army : *player.state.mutable_armylist()->mutable_armylist()) {
    const TroopRule* rule = TroopRules::Get().troops.Find(army.armyid());
    // The whole camp is searched, not just the kind now ordered, because another kind of the same
    // type may be finished and still hold the queue.
    if (!rule || rule->type != type || army.training() < 1) continue;
    Collect(player, army);
    player.Push(ProtoDef::PUSH_USERARMYMSG, army);
  }
}

int64_t TrainingTime(const Player& player, const TroopRule& rule, int64_t each, int count) {
  return Buffs::Shorter(player, each * count, Buffs::TrainingTime, rule.type);
}

// What one costs, after the player's buffs. One who was trained before pays only what his new kind costs
// more.
Amounts CostOfOne(const Player& player, const TroopRule& from, const TroopRule& into) {
  // A new troop is asked for with the same rule twice and costs the full price. In a promotion
  // from 100 to 300 of an item 200 are due; if the old kind cost more, 0. What the new kind
  // doesn't need isn't paid back. Buffs apply to the difference.
  Amounts cost = into.cost;
  for (auto& [id, amount] : cost) {
    for (const auto& [paidId, paid] : from.cost) {
      if (&from != &into && id == paidId) amount = std::max<int64_t>(amount - paid, 0);
    }
  }
  return Buffs::Cheaper(player, cost, Buffs::TrainingCost);
}

// Trains troops in their camp, or turns others into them.
void Drill(Player& player, int from, const TroopRule& into, int count, int64_t seconds, const Amounts& cost) {
  pb::UserQueueMsg& queue = Work::FreeQueue(player, QueueOf(into), seconds);
  player.Pay(cost, count);
  pb::UserArmyMsg& army = player.Army(into.id);
  // The queue takes the old kind as its item and the new one as its target; CancelWork reads them
  // back in that way. Its finish time is read after this call.
  Work::Start(player, queue, from, into.id, seconds, count);
  // Replaces the number instead of adding to it, so finished troops must have been collected
  // before. Both callers run CollectCamp first.
  army.set_training(count);
  army.set_trainfinishtime(queue.finishtime());
}

pb::UserArmyMsg Train(Player& player, const pb::BuildingReqMsg& request) {
  const TroopRule& rule = RuleOf(request.item1().itemid());
  int count = PositiveCount(request);
  int64_t seconds = TrainingTime(player, rule, rule.seconds, count);
  const Amounts cost = CostOfOne(player, rule, rule);
  // Training at once uses no queue, so it doesn't matter whether the camp is busy. Otherwise
  // finished troops are collected first to free it.
  if (request.isimmediately()) {
    player.PayAtOnce(cost, count, seconds);
    AddTroops(player, rule, count);
    CountTrained(player, rule, count);
  } else {
    CollectCamp(player, rule.type);
    Drill(player, rule.id, rule, count, seconds, cost);
  }
  return player.Army(rule.id);
}

pb::UserArmyMsg GetTrained(Player& player, const pb::BuildingReqMsg& request) {
  // Called for its refusal alone, so that no army is asked for under an unknown id. A training
  // still under way isn't refused; the army comes back unchanged.
  RuleOf(request.itemid());
  pb::UserArmyMsg& army = player.Army(request.itemid());
  Collect(player, army);
  return army;
}

// The best troop of the same kind that the camp has unlocked.
const TroopRule& BestOf(const Player& player, const TroopRule& rule) {
  // Starts with the troop itself, so its own address comes back when nothing better is unlocked,
  // and Promote refuses. With unlock levels 1, 4, 7 and 10 and a camp at 8, the one of level 7 is
  // chosen.
  const TroopRule* best = &rule;
  int level = player.BuildingLevel(CampOf(rule));
  for (const auto& [id, other] : TroopRules::Get().troops) {
    bool better =
        other.type == rule.type && other.unlockLevel <= level && other.unlockLevel > best->unlockLevel;
    if (better) best = &other;
  }
  return *best;
}

pb::UserArmyMsg Promote(Player& player, const pb::BuildingReqMsg& request) {
  const TroopRule& from = RuleOf(request.item1().itemid());
  const TroopRule& into = BestOf(player, from);
  int count = PositiveCount(request);
  if (&from == &into || player.Count(from.id) < count) throw Refusal("no such troops to promote");
  const Amounts difference = CostOfOne(player, from, into);
  // Just the additional time counts, and it never falls below 0 when the better troop trains
  // faster.
  int64_t seconds = TrainingTime(player, into, std::max(into.seconds - from.seconds, 0), count);
  if (request.isimmediately()) {
    player.PayAtOnce(difference, count, seconds);
    AddTroops(player, into, count);
    player.Push(ProtoDef::PUSH_USERARMYMSG, player.Army(into.id));
  } else {
    CollectCamp(player, into.type);
    Drill(player, from.id, into, count, seconds, difference);
    player.Push(ProtoDef::PUSH_USERARMYMSG, player.Army(into.id));
  }
  // The old troops leave last, so a refusal on the way keeps them. While the work lasts they exist
  // only in the queue, from which CancelWork brings them back.
  AddTroops(player, from, -count);
  return player.Army(from.id);
}

pb::UserArmyMsg Dismiss(Player& player, const pb::BuildingReqMsg& request) {
  const TroopRule& rule = RuleOf(request.item1().itemid());
  // Whoever asks for more than he has dismisses all: 500 asked for with 300 there takes away 300.
  AddTroops(player, rule, -std::min<int64_t>(PositiveCount(request), player.Count(rule.id)));
  return player.Army(rule.id);
}

void PushTroops(Player& player) {
  player.Push(ProtoDef::PUSH_USERARMYSMSG, player.state.armylist());
}

using Patients = std::map<int, int64_t>;  // by kind

// Half of what their training costs.
Amounts CostToHeal(const Player& player, const Patients& patients) {
  std::map<int, int64_t> training;
  for (auto [kind, count] : patients) {
    for (const auto& [id, amount] : RuleOf(kind).cost) training[id] += amount * count;
  }
  Amounts half;
  // Rounded up once for each item, after adding up all patients: two kinds at 101 each make 202
  // and cost 101, not 51 twice.
  for (auto [id, amount] : training) half.emplace_back(id, (amount + 1) / 2);
  return Buffs::Cheaper(player, half, Buffs::HealingCost);
}

// A twentieth of the time that their training takes.
int64_t TimeToHeal(const Player& player, const Patients& patients) {
  int64_t training = 0;
  for (auto [kind, count] : patients) training += RuleOf(kind).seconds * count;
  // Adding 19 rounds up: 100 seconds become 5 and 101 become 6, so no healing takes 0 seconds
  // before the buffs.
  return Buffs::Shorter(player, (training + 19) / 20, Buffs::HealingTime);
}

pb::UserArmyList Heal(Player& player, const pb::BuildingReqMsg& request) {
  Patients patients;
  for (const pb::ItemSpecMsg& chosen : request.itemlist()) {
    if (chosen.itemcount() < 1) throw Refusal("a count below 1");
    int64_t& count = patients[RuleOf(chosen.itemid()).id];
    // Summed by kind, since a request may name one twice: with 24 wounded, two entries of 15 are
    // refused at the second.
    count += chosen.itemcount();
    if (count > player.Army(chosen.itemid()).wounded()) throw Refusal("not so many wounded");
  }
  if (patients.empty()) throw Refusal("nobody to heal");
  const Amounts half = CostToHeal(player, patients);
  const int64_t whole = TimeToHeal(player, patients);
  if (request.isimmediately()) {
    player.PayAtOnce(half, 1, whole);
  } else {
    pb::UserQueueMsg& queue = Work::FreeQueue(player, Work::Hospital, whole);
    player.Pay(half);
    Work::Start(player, queue, Work::Hospital, 0, whole);
  }
  for (const pb::ItemSpecMsg& chosen : request.itemlist()) {
    pb::UserArmyMsg& army = player.Army(chosen.itemid());
    // All tests and the payment lie behind, so the wounded can be moved now: straight to the free
    // troops, or to those healing until GetHealed fetches them. Power isn't changed.
    army.set_wounded(army.wounded() - chosen.itemcount());
    if (request.isimmediately()) {
      army.set_freecount(army.freecount() + chosen.itemcount());
      Statistics::CountHealed(player, chosen.itemcount());
    } else {
      army.set_healing(army.healing() + chosen.itemcount());
      army.set_healfinishtime(static_cast<int32_t>(player.now + whole));
    }
  }
  // Counts one healing for each request, however many are healed, and already when it is ordered.
  // The statistics count soldiers, and not until they are back.
  Missions::Count(player, Missions::Heal);
  PushTroops(player);
  return player.state.armylist();
}

pb::EmptyResp GetHealed(Player& player, const pb::EmptyReq&) {
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    if (queue.type() != Work::Hospital || Work::Idle(queue)) continue;
    // Checked before any soldier is moved, so nobody leaves the hospital early.
    if (queue.finishtime() > player.now) throw Refusal("the hospital is still at work");
    Work::End(player, queue);
  }
  for (pb::UserArmyMsg& army : *player.state.mutable_armylist()->mutable_armylist()) {
    // Armies with nobody healing add 0, so all can be walked through alike.
    army.set_freecount(army.freecount() + army.healing());
    Statistics::CountHealed(player, army.healing());
    army.set_healing(0);
  }
  PushTroops(player);
  return {};
}

// A part of what was paid comes back.
void CancelWork(Player& player, const pb::UserQueueMsg& queue) {
  const double refund = CityRules::Get().refund;
  if (queue.type() == Work::Hospital) {
    Patients patients;
    for (pb::UserArmyMsg& army : *player.state.mutable_armylist()->mutable_armylist()) {
      // The patients are noted before healing is cleared, as the refund is reckoned from them.
      // They go back to the wounded, not to the free troops.
      if (army.healing() > 0) patients[army.armyid()] = army.healing();
      army.set_wounded(army.wounded() + army.healing());
      army.set_healing(0);
    }
    player.Give(CostToHeal(player, patients), refund);
    return PushTroops(player);
  }
  const TroopRule &from = RuleOf(queue.itemid()), &into = RuleOf(static_cast<int>(queue.targetid()));
  pb::UserArmyMsg& army = player.Army(into.id);
  army.set_training(0);
  army.set_trainfinishtime(0);
  // The price of one is reckoned anew, with the buffs of this moment, and scaled: a refund of 0.5
  // for 20 troops makes a factor of 10.
  player.Give(CostOfOne(player, from, into), refund * queue.amount());
  // In a promotion the old troops come back as they were. In a plain training both rules are the
  // same, and there is nobody to return.
  if (&from != &into) AddTroops(player, from, queue.amount());
  PushTroops(player);
}

void FollowQueue(Player& player, const pb::UserQueueMsg& queue) {
  for (pb::UserArmyMsg& army : *player.state.mutable_armylist()->mutable_armylist()) {
    // The armies hold their own copy of the finish time, and Collect goes by that copy, so it has
    // to follow when the queue's time changes.
    if (queue.type() == Work::Hospital && army.healing() > 0) army.set_healfinishtime(queue.finishtime());
    if (queue.type() != Work::Hospital && army.armyid() == queue.targetid())
      army.set_trainfinishtime(queue.finishtime());
  }
  PushTroops(player);
}

// They eat each hour, as much as the formations' panel tells, but not while their lord is away.
void Feed(Player& player) {
  constexpr int kHour = 3600, kFood = 1000001;
  if (player.hereSince == 0) return;
  pb::Int64Req& fedAt = player.Kept<pb::Int64Req>("soldiers fed in this hour");
  const int64_t hour = player.now / kHour;
  // Counted from the last meal or from the lord's arrival, whichever is later: last fed in hour
  // 100, here since hour 110 and now in hour 112, they eat for 2 hours, not 12. Within the same
  // hour it is 0.
  const int64_t hours = hour - std::max(fedAt.param(), player.hereSince / kHour);
  fedAt.set_param(hour);
  double food = 0;
  for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) {
    auto* row = ServerTable<ConfArmy>().dict.TryGetValue(army.armyid());
    // Those at home and on the march eat; the wounded, the healing and those in training don't.
    if (row) food += static_cast<double>(row->Upkeep) * static_cast<double>(army.freecount() + army.march());
  }
  const int64_t eaten = hours * Buffs::Shorter(player, static_cast<int64_t>(food), Buffs::Upkeep);
  // Takes no more than there is, so the food never falls below 0.
  if (eaten > 0) player.Give(kFood, -std::min(eaten, player.Count(kFood)));
}
const Due meals{Feed};

void Begin(Player& player) {
  constexpr int Garrison = 100;
  for (const auto& [id, troop] : TroopRules::Get().troops) {
    if (troop.unlockLevel > 1) continue;
    // The free count is set directly, without AddTroops, so the power is raised by hand below.
    player.Army(id).set_freecount(Garrison);
    player.state.set_power(player.state.power() + static_cast<int64_t>(troop.power * Garrison));
  }
}

// The hospital has work from the first day.
void Wound(Player& player) {
  constexpr int Wounded = 24;
  for (const auto& [id, troop] : TroopRules::Get().troops) {
    // Touches just the wounded, so it doesn't matter whether this or Begin runs first.
    if (troop.unlockLevel <= 1) player.Army(id).set_wounded(Wounded);
  }
}

const Beginning beginning{"troops", Begin};
const Beginning wounded{"wounded", Wound};
const Work::Jobs jobs{{3, 4, 5, 6, Work::Hospital}, CancelWork, FollowQueue};
const Requests requests{
    {ProtoDef::C2S_BUILDING_TRAINARMY, Train}, {ProtoDef::C2S_BUILDING_GETARMY, GetTrained},
    {ProtoDef::C2S_PROMOTION_ARMY, Promote},   {ProtoDef::CS_DELARMYS, Dismiss},
    {ProtoDef::BUILDING_HEALARMY, Heal},       {ProtoDef::BUILDING_GETHEALARMY, GetHealed},
};

}  // namespace

// Returns how many of the fallen are wounded instead of dead, and puts them in the army's hospital
// count. The share is in ten-thousandths, the buff is added to it, and together they stop at the
// whole.
int64_t Hospital::Take(Player& player, pb::UserArmyMsg& army, int64_t fallen, int64_t ofTenThousand) {
  constexpr int64_t kWhole = 10000;
  const int64_t saved = Buffs::More(player, kWhole, Buffs::Wounded) - kWhole;
  // Half of the whole is added to round to the nearest: 105 fallen at 3000 with a buff of 500 are
  // 36.75, so 37.
  int64_t wounded = (fallen * std::min(ofTenThousand + saved, kWhole) + kWhole / 2) / kWhole;
  int64_t free = Buffs::HospitalBeds(player);
  // With 0 beds no limit is applied. Otherwise the wounded and healing of all kinds share them: of
  // 50 beds with 40 taken, 10 remain for 37 wounded. An overfull hospital takes nobody.
  if (free > 0) {
    for (const pb::UserArmyMsg& other : player.state.armylist().armylist()) {
      free -= other.wounded() + other.healing();
    }
    wounded = std::clamp<int64_t>(free, 0, wounded);
  }
  army.set_wounded(army.wounded() + wounded);
  return wounded;
}
