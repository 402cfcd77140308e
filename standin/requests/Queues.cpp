// Cancelling, speeding up and finishing jobs, and hiring the second builder.
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/requests/Missions.h"
#include "standin/requests/Work.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ItemRules.h"

namespace {

// A type that nobody registers, or registers without a function, leaves these null, so callers
// test them before the call.
struct JobFunctions {
  Work::Jobs::Function cancel = nullptr, shortened = nullptr;
};
// The map lives inside the function so that it exists as soon as the first Jobs object needs it,
// whatever order the static objects of different source files are built in.
std::map<int, JobFunctions>& JobsByType() {
  static std::map<int, JobFunctions> jobs;
  return jobs;
}

}  // namespace

namespace Work {

Jobs::Jobs(std::initializer_list<int> types, Function cancel, Function shortened) {
  // The last registration of a type wins and replaces both functions, even with null ones.
  for (int type : types) JobsByType()[type] = {cancel, shortened};
}

// Finds a queue that is idle and whose hire lasts until the job would end. At 1000, a job of 600
// seconds needs an expiry of 1600 or later. The result refers into the player's state, so Start
// can fill it in place.
pb::UserQueueMsg& FreeQueue(Player& player, int type, int64_t seconds) {
  for (pb::UserQueueMsg& queue : *player.state.mutable_queuelist()->mutable_queuelist()) {
    if (queue.type() == type && Idle(queue) && queue.expiretime() >= player.now + seconds) return queue;
  }
  throw Refusal("every queue of type " + std::to_string(type) + " is busy");
}

void Start(Player& player, pb::UserQueueMsg& queue, int itemId, int64_t targetId, int64_t seconds,
           int amount) {
  auto now = static_cast<int32_t>(player.now);
  queue.set_itemid(itemId);
  queue.set_targetid(targetId);
  queue.set_amount(amount);
  queue.set_helpflag(0);
  queue.set_starttime(now);
  queue.set_finishtime(now + static_cast<int32_t>(seconds));
  // Both ends start equal, but Shorten and End move only the finish time, so this one keeps the
  // end as first planned.
  queue.set_endtime(queue.finishtime());
  player.Push(ProtoDef::PUSH_QUEUE_MSG, queue);
}

void End(Player& player, pb::UserQueueMsg& queue) {
  queue.set_itemid(0);
  queue.set_targetid(0);
  queue.set_amount(0);
  // The finish time may come nearer but never moves later: cancelled at 1000, a job due at 1600
  // gets 1000, while one that finished at 900 keeps 900.
  queue.set_finishtime(std::min(queue.finishtime(), static_cast<int32_t>(player.now)));
  player.Push(ProtoDef::PUSH_QUEUE_MSG, queue);
}

void Shorten(Player& player, pb::UserQueueMsg& queue, int64_t seconds) {
  // Time taken off beyond the present is lost. At 1000, a job due at 1300 ends at 1100 if
  // shortened by 200, and at 1000 if shortened by 500. A finish that already lies in the past
  // stays as it is.
  int64_t finish = std::max(queue.finishtime() - seconds, std::min<int64_t>(player.now, queue.finishtime()));
  queue.set_finishtime(static_cast<int32_t>(finish));
  // The function sees the queue with its new finish time, so it must be called after the time is
  // set.
  if (auto shortened = JobsByType()[queue.type()].shortened) shortened(player, queue);
  Due::Run(player);
}

}  // namespace Work

namespace {

constexpr int SecondBuilder = 12;
constexpr int Hire = 1051041;

pb::UserQueueMsg& Busy(Player& player, int id) {
  pb::UserQueueMsg& queue = player.Queue(id);
  if (Work::Idle(queue)) throw Refusal("the queue is idle");
  return queue;
}

pb::UserQueueMsg Cancel(Player& player, const pb::ItemSpecMsg& request) {
  pb::UserQueueMsg& queue = Busy(player, request.itemid());
  if (queue.finishtime() <= player.now) throw Refusal("the job is done");
  // This has to come before End, which wipes the item, target and amount that tell what the job
  // was.
  if (auto cancel = JobsByType()[queue.type()].cancel) cancel(player, queue);
  Work::End(player, queue);
  return queue;
}

int64_t Left(const Player& player, const pb::UserQueueMsg& queue) {
  return queue.finishtime() - player.now;
}

// Only building queues have free seconds; for other types the answer is 0.
int64_t FreeSeconds(const Player& player, const pb::UserQueueMsg& queue) {
  return queue.type() == Work::Building ? Work::FreeBuildingSeconds(player) : 0;
}

pb::UserQueueMsg SpeedUp(Player& player, const pb::BuildingReqMsg& request) {
  pb::UserQueueMsg& queue = Busy(player, request.itemid());
  if (request.isimmediately()) {
    // Only the seconds beyond the free ones are charged: with 900 left and 300 free, the price is
    // for 600.
    player.PayAtOnce({}, 1, Left(player, queue) - FreeSeconds(player, queue));
    Work::Shorten(player, queue, Left(player, queue));
    return queue;
  }
  const ItemRule* item = ItemRules::Get().items.Find(request.item1().itemid());
  int count = request.item1().itemcount();
  if (!item || item->values.empty() || count < 1) throw Refusal("no speed-up");
  player.Pay({{item->id, 1}}, count);
  Missions::Count(player, Missions::SpeedUp, 0, count);
  // The item's first value is the seconds that one of them saves, so three of 300 take off 900.
  // Shorten stops at the present if that is more than was left.
  Work::Shorten(player, queue, item->values[0] * count);
  return queue;
}

pb::UserQueueMsg FinishFree(Player& player, const pb::BuildingReqMsg& request) {
  pb::UserQueueMsg& queue = Busy(player, request.itemid());
  // With 300 free seconds, a building job with 300 left passes and one with 301 is refused. Other
  // types pass only when no time is left.
  if (Left(player, queue) > FreeSeconds(player, queue)) throw Refusal("too early to finish for nothing");
  Work::Shorten(player, queue, Left(player, queue));
  return queue;
}

pb::UserQueueMsg& ExtendHire(Player& player, int64_t seconds) {
  auto& queues = *player.state.mutable_queuelist()->mutable_queuelist();
  auto known = std::find_if(queues.begin(), queues.end(),
                            [](const auto& queue) { return queue.qid() == SecondBuilder; });
  // The queue is made on the first hire and reused afterwards, so the player has one second
  // builder at most.
  pb::UserQueueMsg& queue = known == queues.end() ? *queues.Add() : *known;
  queue.set_qid(SecondBuilder);
  queue.set_type(Work::Building);
  // Counts on from the old expiry if it is still ahead, otherwise from now. At 1000, a hire of 500
  // seconds lasts until 1500 if the old one ran out at 400, but until 2500 if it ran until 2000.
  queue.set_expiretime(Player::Moment(std::max<int64_t>(queue.expiretime(), player.now) + seconds));
  return queue;
}

pb::UserQueueMsg HireBuilder(Player& player, const pb::BuildingReqMsg& request) {
  const ItemRule* item = ItemRules::Get().items.Find(request.item1().itemid());
  if (!item || item->effect != Hire || item->values.empty()) throw Refusal("no item that hires a builder");
  player.PayItem(item->id, request.isimmediately());
  return ExtendHire(player, item->values[0]);
}

pb::RewardMsg HireByItem(Player& player, const ItemUse& use) {
  // The reply is an empty reward, so the changed queue has to reach the client by a push.
  player.Push(ProtoDef::PUSH_QUEUE_MSG, ExtendHire(player, use.value * use.count));
  return {};
}

const ItemEffects effects{{Hire, HireByItem}};

// One queue of each type; the second builder comes when it is hired.
void Begin(Player& player) {
  constexpr int Forever = 2147483647;
  for (int type = 1; type <= 9; ++type) {
    pb::UserQueueMsg& queue = *player.state.mutable_queuelist()->add_queuelist();
    // Gives the ids 11, 21 and so on to 91, which leaves 12 free for the second builder.
    queue.set_qid(type * 10 + 1);
    queue.set_type(type);
    queue.set_expiretime(Forever);
  }
}

const Beginning beginning{"queues", Begin};

const Requests requests{
    {ProtoDef::QUEUE_Cancel, Cancel},
    {ProtoDef::QUEUE_SpeedUp, SpeedUp},
    {ProtoDef::QUEUE_ReqMsg, FinishFree},
    {ProtoDef::QUEUE_BUY, HireBuilder},
};

}  // namespace

int64_t Work::FreeBuildingSeconds(const Player& player) {
  return Buffs::More(player, CityRules::Get().freeSeconds, Buffs::FreeBuildingTime);
}

void Work::KeepSecondBuilder(Player& player) {
  // Adding 0 seconds is a way to find the queue or make it; the expiry it sets is replaced at
  // once.
  pb::UserQueueMsg& queue = ExtendHire(player, 0);
  queue.set_expiretime(INT32_MAX);
  player.Push(ProtoDef::PUSH_QUEUE_MSG, queue);
}
