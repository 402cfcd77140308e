// The events that reward the spending of gold.
#include <algorithm>

#include "data/tables/EventTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/rules/ItemRules.h"

namespace {

constexpr int kEvent = 1401101, kType = 1101;
enum State : int { Running, Claimable, Claimed };
const TimedEvent spending{{.id = kEvent}};

std::vector<pb::PlayerRankInfo> Ranked(Player& player, int own) {
  std::vector<pb::PlayerRankInfo> places;
  auto add = [&](const Alliances::Member& member, const std::string& tag, int64_t score) {
    pb::PlayerRankInfo& place = places.emplace_back();
    place.set_uid(member.uid());
    place.set_name(member.nickname());
    place.set_alliancetag(tag);
    place.set_serverid(player.state.serverid());
    place.set_score(score);
  };
  for (const Alliances::Record& alliance : Alliances::All(player)) {
    for (const auto& member : Alliances::MembersOf(player, alliance.allianceid())) {
      const bool isSelf = member.uid() == player.state.gameuid();
      if (!isSelf) add(member, alliance.tag(), member.uid() * 7919 % 97 * member.uid() % 53 * 20);
    }
  }
  if (own > 0) add(Alliances::Self(player), "", own);
  std::ranges::stable_sort(places, std::greater(), &pb::PlayerRankInfo::score);
  for (size_t i = 0; i < places.size(); ++i) places[i].set_rank(static_cast<int>(i) + 1);
  return places;
}

// The record as it stands in this round of the event.
pb::CostActivityInfoResp& Record(Player& player) {
  auto& all = *player.Kept<pb::LoginPushMsg>().mutable_costactivityinforesp();
  auto found = std::ranges::find(all, kType, &pb::CostActivityInfoResp::eventsubtype);
  pb::CostActivityInfoResp& record = found == all.end() ? *all.Add() : *found;
  const TimedEvent::Window window = TimedEvent::WindowOf(player, kEvent);
  const auto start = static_cast<int32_t>(window.IsOpen(player.now) ? window.start : 0);
  if (record.starttimesec() == start && record.eventsubtype() == kType) return record;
  record.Clear();
  record.set_eventsubtype(kType);
  record.set_starttimesec(start);
  if (start == 0) return record;
  record.set_activityid(kEvent);
  record.set_endtimesec(static_cast<int32_t>(window.end));
  for (const auto& row : ServerTable<ConfEventCost>().dict) {
    if (row.EventId == kEvent) record.add_datainfos()->set_id(row.Id);
  }
  return record;
}

void Spend(Player& player, int id, int64_t amount) {
  if (id != Player::Gold || amount < 1) return;
  pb::CostActivityInfoResp& record = Record(player);
  if (record.activityid() == 0) return;
  record.set_score(record.score() + static_cast<int32_t>(amount));
  for (pb::DataInfo& task : *record.mutable_datainfos()) {
    task.set_num(record.score());
    auto* row = ServerTable<ConfEventCost>().dict.TryGetValue(task.id());
    if (row && task.state() == Running && task.num() >= row->Num) task.set_state(Claimable);
  }
  for (const pb::PlayerRankInfo& place : Ranked(player, record.score())) {
    if (place.uid() == player.state.gameuid()) record.set_rank(place.rank());
  }
  player.Push(ProtoDef::PUSH_CONSUM_ACTIVITY, record);
}
const Paid paid{Spend};
const Greeting greeting{[](Player& player) { Record(player); }};

pb::CostActivityInfoResp Info(Player& player, const pb::CostActivityInfoReq& request) {
  if (request.eventsubtype() == kType) return Record(player);
  pb::CostActivityInfoResp none;
  none.set_eventsubtype(request.eventsubtype());
  return none;
}

pb::GetCostActivityRewardResp Claim(Player& player, const pb::GetCostActivityRewardReq& request) {
  for (pb::DataInfo& task : *Record(player).mutable_datainfos()) {
    if (task.id() != request.questid() || task.state() != Claimable) continue;
    task.set_state(Claimed);
    pb::GetCostActivityRewardResp reply;
    reply.set_activityid(kEvent);
    reply.set_questid(task.id());
    const int reward = ServerTable<ConfEventCost>().dict.TryGetValue(task.id())->Reward;
    *reply.mutable_reward() = player.Reward(*RewardRules::Get().rewards.Find(reward));
    return reply;
  }
  throw Refusal("there is nothing to claim");
}

pb::GetCostActivityRankResp Ranking(Player& player, const pb::GetCostActivityRankReq& request) {
  constexpr int kListed = 100;
  pb::GetCostActivityRankResp reply;
  reply.set_activityid(request.activityid());
  for (const pb::PlayerRankInfo& place : Ranked(player, Record(player).score())) {
    if (place.rank() <= kListed) *reply.add_playerrankinfos() = place;
  }
  return reply;
}

const Requests requests{{ProtoDef::GET_CONSUME_ACTIVITY, Info},
                        {ProtoDef::GET_CONSUME_REWARD, Claim},
                        {ProtoDef::GET_CONSUME_RANK, Ranking}};

}  // namespace
