// The first days of a kingdom: tasks that open day by day, and chests for their points.
#include <algorithm>

#include "data/tables/Cells.h"
#include "data/tables/EventTables.h"
#include "data/tables/MissionTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Missions.h"
#include "standin/rules/ItemRules.h"

namespace {

constexpr int kEvent = 1400001, kDay = 86400, kDays = 7;
using Task = pb::UserActivityTemp;

// Declared ahead because the event below needs it, while its definition needs Course.
int CountRewards(Player& player);
// What isn't claimed in time is lost, as its rules tell.
void EndRound(Player& player) {
  // Clearing also puts the start time back to 0, by which Course knows that the tasks have to be
  // set up again.
  player.Kept<pb::GetUserServerActInfoResp>().Clear();
  player.Kept<pb::GetServerActExchangeInfoResp>().Clear();
}
const TimedEvent event{{.id = kEvent, .seconds = kDays * kDay, .waiting = CountRewards, .over = EndRound}};

// The one way to the tasks and points: it refuses outside the event's window and fills the record
// on first use.
pb::GetUserServerActInfoResp& Course(Player& player) {
  pb::GetUserServerActInfoResp& course = player.Kept<pb::GetUserServerActInfoResp>();
  const TimedEvent::Window window = TimedEvent::WindowOf(player, kEvent);
  if (!window.IsOpen(player.now)) throw Refusal("the first days are over");
  // A start time marks a record that is already filled; without this the tasks would be added
  // again with each call.
  if (course.starttime() != 0) return course;
  course.set_starttime(static_cast<int32_t>(window.start));
  course.set_endttime(static_cast<int32_t>(window.end));
  for (const auto& row : ServerTable<ConfEventSevenDay>().dict) {
    course.add_useracttemps()->set_tempid(row.Id);
    // The sum of the scores is what could be reached in all, apart from the points won so far.
    course.set_totalpoint(course.totalpoint() + row.Score);
  }
  return course;
}

// Days are counted from 1 and from the start of the event: day 1 is open at once, day 3 after 2 *
// 86400 = 172800 seconds. Earlier days stay open.
bool IsOpen(const pb::GetUserServerActInfoResp& course, const Player& player, int day) {
  return player.now >= course.starttime() + int64_t{day - 1} * kDay;
}

// Counts the tasks that are done and not yet claimed.
int CountRewards(Player& player) {
  return static_cast<int>(std::ranges::count(Course(player).useracttemps(), Task::CAN, &Task::state));
}

// Takes the new total, not an increase. The total is capped at the goal, so 5 out of 3 is kept as
// 3, and reaching it makes the task claimable. Callers pass only tasks in the state NONE, so a
// claimed one never becomes claimable again.
void Reach(Task& task, const ConfEventSevenDay::Item& row, int64_t process) {
  task.set_process(static_cast<int32_t>(std::min<int64_t>(process, row.Num)));
  if (task.process() >= row.Num) task.set_state(Task::CAN);
}

void Count(Player& player, Missions::Goal goal, int what, int64_t amount) {
  // Deeds are reported after the event too. Course would throw then, so this returns first.
  if (!TimedEvent::IsOpen(player, kEvent)) return;
  pb::GetUserServerActInfoResp& course = Course(player);
  pb::UserServerActInfoResp changed;
  for (Task& task : *course.mutable_useracttemps()) {
    auto* row = ServerTable<ConfEventSevenDay>().dict.TryGetValue(task.tempid());
    // Progress is counted only while a task is unfinished and its day has come; a deed done before
    // that day isn't added later.
    if (!row || task.state() != Task::NONE || !IsOpen(course, player, row->Day)) continue;
    // A Condition of 0 accepts any object; another value has to match what the deed was about.
    if (row->MissionType != goal || (row->Condition != 0 && row->Condition != what)) continue;
    Reach(task, *row, task.process() + amount);
    *changed.add_useracttemps() = task;
  }
  // One message for the changed tasks together, and none if the deed touched no task.
  if (changed.useracttemps_size() > 0) player.Push(ProtoDef::PUSH_ACTIVITY_OPEN_INFO, changed);
}
const Missions::Listener deeds{Count};

// How far buildings have come is read from the city.
pb::GetUserServerActInfoResp Info(Player& player, const pb::GetUserServerActInfoReq&) {
  // The type of task whose progress is a building's level, with the building in Condition.
  constexpr int kRaise = 2;
  pb::GetUserServerActInfoResp& course = Course(player);
  for (Task& task : *course.mutable_useracttemps()) {
    auto* row = ServerTable<ConfEventSevenDay>().dict.TryGetValue(task.tempid());
    // The level is read as it stands, so a building raised before the task's day counts in full
    // once that day is open.
    const bool isAboutCity = row && row->MissionType == kRaise && task.state() == Task::NONE;
    if (isAboutCity && IsOpen(course, player, row->Day))
      Reach(task, *row, player.BuildingLevel(row->Condition));
  }
  return course;
}

pb::GetUserServerActRewardResp Claim(Player& player, const pb::GetUserServerActRewardReq& request) {
  pb::GetUserServerActInfoResp& course = Course(player);
  for (Task& task : *course.mutable_useracttemps()) {
    // A task that isn't done or was claimed before is passed over, and the loop then ends in the
    // refusal.
    if (task.tempid() != request.tempid() || task.state() != Task::CAN) continue;
    auto* row = ServerTable<ConfEventSevenDay>().dict.TryGetValue(task.tempid());
    // Marked before the reward is given, so the same task can't be claimed twice.
    task.set_state(Task::GOT);
    // These points only grow. What the exchange has cost is subtracted in Badges and never here,
    // so spending doesn't close a chest.
    course.set_point(course.point() + row->Score);
    pb::GetUserServerActRewardResp reply;
    reply.set_point(course.point());
    *reply.mutable_reward() = player.Reward(*RewardRules::Get().rewards.Find(row->Reward));
    return reply;
  }
  throw Refusal("there is nothing to claim");
}

pb::RewardMsg OpenChest(Player& player, const pb::Int32Req& request) {
  pb::GetUserServerActInfoResp& course = Course(player);
  auto* row = ServerTable<ConfSevenDayReward>().dict.TryGetValue(request.param());
  if (!row || course.point() < row->Score) throw Refusal("too few points");
  // The free part and the VIP part are remembered in separate lists. Someone who took the free
  // part and becomes a VIP later can return for the other.
  const bool isFreeTaken = std::ranges::count(course.freeboxids(), row->Id) > 0,
             isVipTaken = std::ranges::count(course.boxids(), row->Id) > 0;
  // The level alone isn't enough; the VIP time must still be running.
  const bool isVip = player.state.general().viplevel() >= row->VipLimit &&
                     player.state.general().vipexpiretime() > player.now;
  pb::RewardMsg reward;
  if (!isFreeTaken) {
    course.add_freeboxids(row->Id);
    reward.MergeFrom(player.Reward(*RewardRules::Get().rewards.Find(row->FreeReward)));
  }
  if (isVip && !isVipTaken) {
    course.add_boxids(row->Id);
    reward.MergeFrom(player.Reward(*RewardRules::Get().rewards.Find(row->Reward)));
  }
  // Reached with nothing when the parts open to him are already taken, so he gets a refusal
  // instead of an empty reward.
  if (reward.itemlist_size() == 0) throw Refusal("it is empty");
  return reward;
}

// ---- the exchange

pb::GetServerActExchangeInfoResp& Exchanged(Player& player) {
  // Called for its refusal once the first days are over; the result isn't needed.
  Course(player);
  return player.Kept<pb::GetServerActExchangeInfoResp>();
}

int PriceOf(int id) {
  auto* row = ServerTable<ConfEventExchange>().dict.TryGetValue(id);
  // Cost is a list whose second number is the amount. An unknown offer or one of another event
  // costs 0 and so leaves the points as they are.
  return row && row->EventId == kEvent ? NumberList(row->Cost).at(1) : 0;
}

// What is left of the points.
pb::GetServerActPointResp Badges(Player& player, const pb::GetServerActPointReq&) {
  pb::GetServerActPointResp reply;
  reply.set_point(Course(player).point());
  // The balance isn't stored but worked out from the purchases: with 100 points and two of an
  // offer at 15, 70 are left.
  for (const pb::ExchangeInfo& info : Exchanged(player).infos()) {
    reply.set_point(reply.point() - PriceOf(info.exchangeid()) * info.exchangednum());
  }
  return reply;
}

pb::GetServerActExchangeInfoResp Offers(Player& player, const pb::GetServerActExchangeInfoReq&) {
  return Exchanged(player);
}

pb::ServerActExchangeResp Exchange(Player& player, const pb::ServerActExchangeReq& request) {
  auto* row = ServerTable<ConfEventExchange>().dict.TryGetValue(request.exchangeid());
  if (!row || row->EventId != kEvent) throw Refusal("there is no such offer");
  if (player.state.general().viplevel() < row->Vip) throw Refusal("it is for VIPs");
  // Nothing is deducted in this function. Raising the number of exchanges below is the payment,
  // because Badges reads the balance from it.
  if (Badges(player, {}).point() < PriceOf(row->Id)) throw Refusal("too few points", Refusal::TooFew);
  auto& all = *Exchanged(player).mutable_infos();
  auto known = std::ranges::find(all, row->Id, &pb::ExchangeInfo::exchangeid);
  // Count limits how many times one player may take this offer during the event.
  if (known != all.end() && known->exchangednum() >= row->Count) throw Refusal("he has had all of these");
  // The first purchase adds the entry, later ones raise it, so an offer has one entry and Badges
  // counts its price once per purchase.
  pb::ExchangeInfo& info = known == all.end() ? *all.Add() : *known;
  info.set_exchangeid(row->Id);
  info.set_exchangednum(info.exchangednum() + 1);
  pb::ServerActExchangeResp reply;
  reply.set_exchangeid(row->Id);
  reply.set_exchangednum(info.exchangednum());
  *reply.mutable_reward() = player.Reward(*RewardRules::Get().rewards.Find(row->Reward));
  return reply;
}

const Requests requests{
    {ProtoDef::GET_USERSERVER_INFO, Info},          {ProtoDef::GET_USERSERVER_EXCHANGE, Offers},
    {ProtoDef::SEND_USERSERVER_EXCHANGE, Exchange}, {ProtoDef::GET_USERSERVER_CHEST, Badges},
    {ProtoDef::SEND_USERSERVER_REWARD, Claim},      {ProtoDef::OPEN_SERVER_BOX, OpenChest}};

}  // namespace
