// Events of five days, one after another: what the player does brings points, each day in another way.
#include <algorithm>
#include <cmath>

#include "data/tables/Cells.h"
#include "data/tables/EventTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Lords.h"
#include "standin/requests/Missions.h"
#include "standin/rules/ItemRules.h"

namespace {

constexpr int kDay = 86400, kDays = 5, kCastle = 1;
constexpr int kEvents[] = {1400002, 1400003, 1400015};
enum State : int { Running, Claimable, Claimed };

int CountRewards(Player& player);
TimedEvent::Plan PlanOf(int place) {
  const int id = kEvents[place];  // each event's rounds begin on another day; here they take turns
  return {.id = id,
          .seconds = kDays * kDay,
          .pause = 2 * kDays * kDay,
          .phase = (id % 5 + place * kDays) * kDay,
          .waiting = CountRewards};
}
const TimedEvent events[]{TimedEvent(PlanOf(0)), TimedEvent(PlanOf(1)), TimedEvent(PlanOf(2))};

const ConfEventWestlord::Item* GoalsOf(const pb::GetWestLordActInfoResp& course) {
  for (const auto& row : ServerTable<ConfEventWestlord>().dict) {
    const bool isToday = row.EventId == course.activityid() && row.Day == course.day();
    if (isToday && row.CastleLevel == course.castlelevel()) return &row;
  }
  return nullptr;
}

// The day's course. Without an event it has no id.
pb::GetWestLordActInfoResp& Today(Player& player) {
  pb::GetWestLordActInfoResp& course = player.Kept<pb::GetWestLordActInfoResp>();
  pb::WestlordInfoResp& whole = player.Kept<pb::WestlordInfoResp>();
  const auto running = std::ranges::find_if(kEvents, [&](int id) { return TimedEvent::IsOpen(player, id); });
  if (running == std::end(kEvents)) return course.Clear(), course;
  const TimedEvent::Window window = TimedEvent::WindowOf(player, *running);
  const int day = std::min(static_cast<int>((player.now - window.start) / kDay) + 1, kDays);
  const bool isSameRound = course.activityid() == *running && course.starttime() == window.start;
  if (isSameRound && course.day() == day) return course;
  const int castle = isSameRound ? course.castlelevel() : std::max(player.BuildingLevel(kCastle), 1);
  if (!isSameRound) {
    whole.Clear();
    player.Kept<pb::GetWestLordActRankResp>().Clear();
  }
  course.Clear();
  course.set_activityid(*running);
  course.set_starttime(static_cast<int32_t>(window.start));
  course.set_endttime(static_cast<int32_t>(window.end));
  course.set_day(day);
  course.set_castlelevel(castle);
  if (auto* goals = GoalsOf(course)) course.add_pointinfos()->set_id(goals->Id);
  return course;
}

int CountRewards(Player& player) {
  const pb::GetWestLordActInfoResp& course = Today(player);
  if (course.pointinfos_size() == 0) return 0;
  return static_cast<int>(std::ranges::count_if(course.pointinfos(0).rewardmap(),
                                                [](auto& entry) { return entry.second == Claimable; }));
}

std::vector<pb::WestLordRankInfo> Ranked(Player& player, int own, int seed) {
  std::vector<pb::WestLordRankInfo> places;
  for (const Lord& lord : Lord::All(player)) {
    if (lord.isPlayer && own == 0) continue;
    const int64_t uid = lord.member.uid();
    pb::WestLordRankInfo& place = places.emplace_back();
    place.set_uid(uid);
    place.set_playername(lord.member.nickname());
    place.set_alliancetag(lord.alliance.tag());
    place.set_point(lord.isPlayer ? own : static_cast<int32_t>(uid * (7919 + seed) % 9973 * 6));
  }
  PutInOrder(places, &pb::WestLordRankInfo::point, &pb::WestLordRankInfo::set_rank);
  return places;
}
int RankOf(Player& player, int points, int seed) {
  for (const auto& place : Ranked(player, points, seed)) {
    if (place.uid() == player.state.gameuid()) return place.rank();
  }
  return 0;
}

void Earn(Player& player, int type, double points) {
  pb::GetWestLordActInfoResp& course = Today(player);
  auto* goals = course.activityid() ? GoalsOf(course) : nullptr;
  if (!goals || goals->Type != type || points <= 0) return;
  points = std::max(std::round(points), 1.0);
  course.set_mypoint(course.mypoint() + static_cast<int32_t>(std::min(points, 1e8)));
  course.set_myrank(RankOf(player, course.mypoint(), course.day()));
  pb::ViewPointInfo& info = *course.mutable_pointinfos(0);
  info.set_point(course.mypoint());
  int index = 0;
  for (int goal : NumberList(goals->Condition)) {
    int32_t& state = (*info.mutable_rewardmap())[++index];
    if (state != Claimed) state = course.mypoint() >= goal ? Claimable : Running;
  }
  auto& days = *player.Kept<pb::GetWestLordActRankResp>().mutable_ranks();
  while (days.size() < course.day()) days.Add();
  days[course.day() - 1].set_rank(course.mypoint());
  pb::WestlordInfoResp& whole = player.Kept<pb::WestlordInfoResp>();
  whole.set_activityid(course.activityid());
  whole.set_mypoint(whole.mypoint() + static_cast<int32_t>(std::min(points, 1e8)));
  whole.set_myrank(RankOf(player, whole.mypoint(), 0));
  whole.set_curpoint(course.mypoint());
  whole.set_currank(course.myrank());
  *whole.mutable_pointinfos() = course.pointinfos();
  player.Push(ProtoDef::PUSH_WESTLORD_RANK, whole);
}

void Count(Player& player, Missions::Goal goal, int what, int64_t amount) {
  const auto count = static_cast<double>(amount);
  if (goal == Missions::Gather || goal == Missions::Collect) {
    auto* row = ServerTable<ConfProperty>().dict.TryGetValue(what);
    if (row) Earn(player, 10001, row->EventScore * count);
  } else if (goal == Missions::Hunt) {
    auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(what);
    if (row) Earn(player, 10003, row->EventScore * count);
  } else if (goal == Missions::TrainTroop) {
    auto* row = ServerTable<ConfArmy>().dict.TryGetValue(what);
    if (row) Earn(player, 10004, row->TrainScore * count);
  } else if (goal == Missions::Defeat) {
    Earn(player, 10005, count);
  } else if (goal == Missions::Gain) {
    auto* resource = ServerTable<ConfProperty>().dict.TryGetValue(what);
    auto* item = ServerTable<ConfItem>().dict.TryGetValue(what);
    Earn(player, 10010, (resource ? resource->EventScore : item ? item->EventScore : 0) * count);
  }
}
const Missions::Listener deeds{Count};
const Paid paid{[](Player& player, int id, int64_t amount) {
  if (id == Player::Gold) Earn(player, 10002, static_cast<double>(amount));
}};

pb::GetWestLordActInfoResp Info(Player& player, const pb::GetWestLordActInfoReq& request) {
  if (Today(player).activityid() != request.activityid()) throw Refusal("this event doesn't run");
  return Today(player);
}

pb::GetWestLordRewardResp Claim(Player& player, const pb::GetWestLordRewardReq& request) {
  pb::GetWestLordActInfoResp& course = Today(player);
  auto* goals = GoalsOf(course);
  const std::vector<int> rewards = goals ? NumberList(goals->Reward) : std::vector<int>();
  if (!goals || goals->Id != request.conditionid() || request.rank() < 1 ||
      request.rank() > std::ssize(rewards)) {
    throw Refusal("there is no such goal today");
  }
  int32_t& state = (*course.mutable_pointinfos(0)->mutable_rewardmap())[request.rank()];
  if (state != Claimable) throw Refusal("there is nothing to claim");
  state = Claimed;
  pb::GetWestLordRewardResp reply;
  reply.set_activityid(course.activityid());
  *reply.mutable_reward() = player.Reward(*RewardRules::Get().rewards.Find(rewards[request.rank() - 1]));
  return reply;
}

pb::GetWestLordActRankResp Ranking(Player& player, const pb::GetWestLordActRankReq& request) {
  constexpr int kListed = 100;
  const int own =
      request.ranktype() == 0 ? player.Kept<pb::WestlordInfoResp>().mypoint() : Today(player).mypoint();
  pb::GetWestLordActRankResp reply = player.Kept<pb::GetWestLordActRankResp>();  // his points of each day
  for (const pb::WestLordRankInfo& place : Ranked(player, own, request.ranktype())) {
    if (place.rank() <= kListed) *reply.add_rankinfos() = place;
  }
  return reply;
}

const Requests requests{{ProtoDef::GET_WESTLORD_INFO, Info},
                        {ProtoDef::GET_WESTLORD_REWARD, Claim},
                        {ProtoDef::GET_WESTLORD_RANK, Ranking}};

}  // namespace
