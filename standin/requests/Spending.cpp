// The events that reward the spending of gold.
#include <algorithm>
#include <map>

#include "data/tables/EventTables.h"
#include "data/tables/PurchaseTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Lords.h"
#include "standin/mail/Mails.h"
#include "standin/rules/ItemRules.h"

namespace {

// Both count what is spent: one ranks the players, the other is the store's rebate.
struct Spending {
  // The event's id finds the time window and the table rows. The type finds the record among those
  // kept for the client.
  int event, type;
};
constexpr Spending kRanked{1401101, 1101}, kRebate{1401201, 1201};
// Declared ahead because the events below take its address, while its body needs functions that
// come later.
template<const Spending& spending>
void EndRound(Player& player);
const TimedEvent events[]{TimedEvent({.id = kRanked.event, .over = EndRound<kRanked>}),
                          TimedEvent({.id = kRebate.event, .over = EndRound<kRebate>})};
// Running must stay 0: Record adds tasks without setting a state, and they count as running by
// that default.
enum State : int { Running, Claimable, Claimed };

struct Task {
  int gold, reward;
};
// Tasks may stand in either table under different column names. Both are read, filtered by event
// and brought into one form, so callers needn't know which table a task is from.
std::map<int, Task> TasksOf(int event) {
  std::map<int, Task> tasks;
  for (const auto& row : ServerTable<ConfEventCost>().dict) {
    if (row.EventId == event) tasks[row.Id] = {row.Num, row.Reward};
  }
  for (const auto& row : ServerTable<ConfPurchaseTotal>().dict) {
    if (row.EventId == event) tasks[row.Id] = {row.TargetGold, row.Reward};
  }
  return tasks;
}

std::vector<pb::PlayerRankInfo> Ranked(Player& player, int own) {
  std::vector<pb::PlayerRankInfo> places;
  for (const Lord& lord : Lord::All(player)) {
    // A player who has spent nothing isn't ranked.
    if (lord.isPlayer && own == 0) continue;
    pb::PlayerRankInfo& place = places.emplace_back();
    place.set_uid(lord.member.uid());
    place.set_name(lord.member.nickname());
    place.set_alliancetag(lord.alliance.tag());
    place.set_serverid(player.state.serverid());
    // The others' scores are not stored but worked out anew from each lord's luck on every call.
    place.set_score(lord.isPlayer ? own : lord.Luck(97) * lord.Luck(53) * 20);
  }
  PutInOrder(places, &pb::PlayerRankInfo::score, &pb::PlayerRankInfo::set_rank);
  return places;
}

// Without an event it has no id.
pb::CostActivityInfoResp& Record(Player& player, const Spending& spending) {
  // Finds the record by its type or adds one, and fills it the first time it is asked for while
  // the event's window is open. An id of 0 thus marks a record without an event, and Count leaves
  // such a record alone.
  auto& all = *player.Kept<pb::LoginPushMsg>().mutable_costactivityinforesp();
  auto found = std::ranges::find(all, spending.type, &pb::CostActivityInfoResp::eventsubtype);
  pb::CostActivityInfoResp& record = found == all.end() ? *all.Add() : *found;
  record.set_eventsubtype(spending.type);
  const TimedEvent::Window window = TimedEvent::WindowOf(player, spending.event);
  // A record once filled is returned as it is, even after the window has closed, until EndRound
  // empties it.
  if (record.activityid() != 0 || !window.IsOpen(player.now)) return record;
  record.set_activityid(spending.event);
  record.set_starttimesec(static_cast<int32_t>(window.start));
  record.set_endtimesec(static_cast<int32_t>(window.end));
  for (const auto& [id, task] : TasksOf(spending.event)) record.add_datainfos()->set_id(id);
  return record;
}

template<const Spending& spending>
void EndRound(Player& player) {
  pb::CostActivityInfoResp& record = Record(player, spending);
  // Takes the old round out and leaves an empty record. Only with its id back at 0 will Record
  // fill it again.
  const pb::CostActivityInfoResp past = std::exchange(record, {});
  // The type must be set again first. Without it Record wouldn't find this entry and would add a
  // second one.
  record.set_eventsubtype(spending.type);
  Record(player, spending);  // the next round
  const auto tasks = TasksOf(spending.event);
  Amounts left;
  for (const pb::DataInfo& told : past.datainfos()) {
    // Rewards that were reached but not fetched are sent by mail. Running tasks earned nothing and
    // claimed ones are already paid.
    if (told.state() == Claimable && tasks.contains(told.id()))
      AddTo(left, RewardOf(tasks.at(told.id()).reward));
  }
  Mails::SendRewards(player, spending.event, left);
  // Only one of the two has rows there.
  const Amounts prize =
      PrizeOf<ConfEventCostRank>(past.rank(), [](const auto& row) { return row.EventId == spending.event; });
  Mails::SendPrize(player, spending.event, "common.rank.title", past.rank(), prize);
}

// Raises the score first, then the tasks, then the rank, since both depend on the new score. The
// client gets the whole record at the end.
void Count(Player& player, const Spending& spending, int64_t gold) {
  pb::CostActivityInfoResp& record = Record(player, spending);
  if (record.activityid() == 0) return;
  record.set_score(record.score() + static_cast<int32_t>(gold));
  const auto tasks = TasksOf(spending.event);
  for (pb::DataInfo& told : *record.mutable_datainfos()) {
    // Each task measures the whole score, not a share of it. With goals of 100 and 500, spending
    // 300 twice makes the first claimable at 300 and the second at 600.
    told.set_num(record.score());
    auto task = tasks.find(told.id());
    // The test for Running keeps a claimed task from becoming claimable again with the next
    // spending.
    if (task != tasks.end() && told.state() == Running && told.num() >= task->second.gold) {
      told.set_state(Claimable);
    }
  }
  for (const pb::PlayerRankInfo& place : Ranked(player, record.score())) {
    // The rank is stored because EndRound picks the prize by it when the round is over.
    if (place.uid() == player.state.gameuid()) record.set_rank(place.rank());
  }
  player.Push(ProtoDef::PUSH_CONSUM_ACTIVITY, record);
}

void Spend(Player& player, int id, int64_t amount) {
  // Other goods and amounts below 1 don't count as spending.
  if (id != Player::Gold || amount < 1) return;
  for (const Spending& spending : {kRanked, kRebate}) Count(player, spending, amount);
}
const Paid paid{Spend};
const Greeting greeting{[](Player& player) {
  // Called for what it does, not for its result: it makes sure that both records stand in the kept
  // login message.
  for (const Spending& spending : {kRanked, kRebate}) Record(player, spending);
}};

pb::CostActivityInfoResp Info(Player& player, const pb::CostActivityInfoReq& request) {
  for (const Spending& spending : {kRanked, kRebate}) {
    if (spending.type == request.eventsubtype()) return Record(player, spending);
  }
  // A type that is neither of the two gets an empty record with the type asked for, not a refusal.
  pb::CostActivityInfoResp none;
  none.set_eventsubtype(request.eventsubtype());
  return none;
}

pb::GetCostActivityRewardResp Claim(Player& player, const pb::GetCostActivityRewardReq& request) {
  // Any id other than the rebate's is taken for the ranked event.
  const Spending& spending = request.activityid() == kRebate.event ? kRebate : kRanked;
  for (pb::DataInfo& told : *Record(player, spending).mutable_datainfos()) {
    if (told.id() != request.questid() || told.state() != Claimable) continue;
    // From here on the task no longer matches the test above, so a second claim for it ends in the
    // refusal.
    told.set_state(Claimed);
    pb::GetCostActivityRewardResp reply;
    reply.set_activityid(spending.event);
    reply.set_questid(told.id());
    const int reward = TasksOf(spending.event).at(told.id()).reward;
    *reply.mutable_reward() = player.Reward(*RewardRules::Get().rewards.Find(reward));
    return reply;
  }
  throw Refusal("there is nothing to claim");
}

pb::GetCostActivityRankResp Ranking(Player& player, const pb::GetCostActivityRankReq& request) {
  constexpr int kListed = 100;
  pb::GetCostActivityRankResp reply;
  reply.set_activityid(request.activityid());
  for (const pb::PlayerRankInfo& place : Ranked(player, Record(player, kRanked).score())) {
    // The player is ranked among everyone first, so he is missing from the list when his rank is
    // beyond 100.
    if (place.rank() <= kListed) *reply.add_playerrankinfos() = place;
  }
  return reply;
}

const Requests requests{{ProtoDef::GET_CONSUME_ACTIVITY, Info},
                        {ProtoDef::GET_CONSUME_REWARD, Claim},
                        {ProtoDef::GET_CONSUME_RANK, Ranking}};

}  // namespace
