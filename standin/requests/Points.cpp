// Events of five days, one after another: what the player does brings points, each day in another way.
#include <algorithm>
#include <cmath>

#include "data/tables/Cells.h"
#include "data/tables/EventTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "engine/values/Concat.h"
#include "net/ProtoDef.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Lords.h"
#include "standin/mail/Mails.h"
#include "standin/requests/Missions.h"
#include "standin/rules/ItemRules.h"

namespace {

// Three events of five days share the same code, with records kept under each event's id. Deeds
// and spent gold arrive in Earn as a type and points, and count only if the goals of the day ask
// for that type. Earn then raises the course of the day and the sum of the whole event together.
// Today sets up a course when there is none, and EndStage takes it away each day, mails what
// wasn't claimed and sends the prizes for the places.
constexpr int kDay = 86400, kDays = 5, kCastle = 1;
constexpr int kEvents[] = {1400002, 1400003, 1400015};
// Running has to stay 0, because a goal's entry that the map creates on first access begins with
// that value.
enum State : int { Running, Claimable, Claimed };

int CountRewards(Player& player, int event);
void EndStage(Player& player, int event);
// Five days of running and ten of pause make a round of 15 days, room for three events. The phases
// come to 2, 8 and 10 days. As place is a template parameter, the id is a constant that the
// lambdas can use without a capture.
template<int place>
TimedEvent::Plan PlanOf() {
  constexpr int id = kEvents[place];  // each event's rounds begin on another day; here they take turns
  return {.id = id,
          .seconds = kDays * kDay,
          .pause = 2 * kDays * kDay,
          .phase = (id % 5 + place * kDays) * kDay,
          .stage = kDay,
          .waiting = [](Player& player) { return CountRewards(player, id); },
          .over = [](Player& player) { EndStage(player, id); }};
}
const TimedEvent events[]{TimedEvent(PlanOf<0>()), TimedEvent(PlanOf<1>()), TimedEvent(PlanOf<2>())};

// Null when the tables have no row for the event, the day and exactly this castle level; such a
// day has no goals and brings no points.
const ConfEventWestlord::Item* GoalsOf(const pb::GetWestLordActInfoResp& course) {
  for (const auto& row : ServerTable<ConfEventWestlord>().dict) {
    const bool isToday = row.EventId == course.activityid() && row.Day == course.day();
    if (isToday && row.CastleLevel == course.castlelevel()) return &row;
  }
  return nullptr;
}

template<class Record>
Record& Kept(Player& player, int event) {
  return player.Kept<Record>(std::to_string(event));
}

// The day's course.
pb::GetWestLordActInfoResp& Today(Player& player, int event) {
  const TimedEvent::Window window = TimedEvent::WindowOf(player, event);
  if (!window.IsOpen(player.now)) throw Refusal("this event doesn't run");
  auto& course = Kept<pb::GetWestLordActInfoResp>(player, event);
  // An id of 0 marks a course that isn't set up; EndStage leaves one behind so that the next day
  // gets its own.
  if (course.activityid() != 0) return course;
  course.set_activityid(event);
  course.set_starttime(static_cast<int32_t>(window.start));
  course.set_endttime(static_cast<int32_t>(window.end));
  // Days count from 1: 100000 seconds after the start is 100000 / 86400 + 1 = day 2. The last
  // moment of the window can't give a day 6.
  course.set_day(std::min(static_cast<int>((player.now - window.start) / kDay) + 1, kDays));
  // Fixed for the round, so that a castle built higher in the middle doesn't exchange the goals.
  // EndStage hands the level on, and only a course without one asks for the building.
  if (course.castlelevel() == 0) course.set_castlelevel(std::max(player.BuildingLevel(kCastle), 1));
  // Comes after the event, the day and the castle level, which GoalsOf reads. Without goals the
  // list stays empty, so others must check before they take entry 0.
  if (auto* goals = GoalsOf(course)) course.add_pointinfos()->set_id(goals->Id);
  return course;
}

int CountRewards(Player& player, int event) {
  const pb::GetWestLordActInfoResp& course = Today(player, event);
  if (course.pointinfos_size() == 0) return 0;
  return static_cast<int>(std::ranges::count_if(course.pointinfos(0).rewardmap(),
                                                [](auto& entry) { return entry.second == Claimable; }));
}

std::vector<pb::WestLordRankInfo> Ranked(Player& player, int own, int seed) {
  std::vector<pb::WestLordRankInfo> places;
  for (const Lord& lord : Lord::All(player)) {
    // Without points the player isn't in the list, and RankOf then gives 0.
    if (lord.isPlayer && own == 0) continue;
    const int64_t uid = lord.member.uid();
    pb::WestLordRankInfo& place = places.emplace_back();
    place.set_uid(uid);
    place.set_playername(lord.member.nickname());
    place.set_alliancetag(lord.alliance.tag());
    // Points of the other lords follow from their uid and the seed, so the same list comes out
    // each time: uid 1000 with seed 1 gives 7920000 % 9973 * 6 = 8628. Days use their number as
    // the seed, the whole event 0.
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

// A stage without rows of its own has those of the whole event, which is stage 0.
void SendPrize(Player& player, int event, int stage, const std::string& name, int place) {
  using Row = ConfEventRank::Item;
  const bool hasOwn = ServerTable<ConfEventRank>().dict.First<&Row::EventId, &Row::Day>(event, stage);
  const Amounts prize = PrizeOf<ConfEventRank>(
      place, [&](const Row& row) { return row.EventId == event && row.Day == (hasOwn ? stage : 0); });
  Mails::SendPrize(player, event, name.c_str(), place, prize);
}

void EndStage(Player& player, int event) {
  // Emptied first, as Today would otherwise return the old course.
  const auto past = std::exchange(Kept<pb::GetWestLordActInfoResp>(player, event), {});
  const int stage = past.day();
  pb::WestlordInfoResp whole;
  const TimedEvent::Window window = TimedEvent::WindowOf(player, event);
  // The same start means that only a day has ended and the round goes on: the castle level is
  // handed over and the new day set up. Otherwise the round is over, and its sum and daily points
  // are taken away as well.
  if (window.IsOpen(player.now) && window.start == past.starttime()) {
    Kept<pb::GetWestLordActInfoResp>(player, event).set_castlelevel(past.castlelevel());
    Today(player, event);
  } else {
    std::swap(whole, Kept<pb::WestlordInfoResp>(player, event));
    Kept<pb::GetWestLordActRankResp>(player, event).Clear();
  }
  // Points exist only if Earn found goals that day, so the row and the first point info can be
  // used below without a check.
  if (past.mypoint() > 0) {
    Amounts left;
    const std::vector<int> rewards = NumberList(GoalsOf(past)->Reward);
    for (auto [goal, state] : past.pointinfos(0).rewardmap()) {
      if (state == Claimable) AddTo(left, RewardOf(rewards.at(goal - 1)));
    }
    Mails::SendRewards(player, event, left);
    SendPrize(player, event, stage, Concat("westOverlordRankUI_rewarddes1_", stage), past.myrank());
  }
  // While the round goes on, whole is still empty and the place is 0.
  SendPrize(player, event, 0, "common.rank.total", whole.myrank());
}

void Earn(Player& player, int event, int type, double points) {
  // Comes first because Today throws when the event doesn't run.
  if (!TimedEvent::IsOpen(player, event)) return;
  pb::GetWestLordActInfoResp& course = Today(player, event);
  auto* goals = GoalsOf(course);
  if (!goals || goals->Type != type || points <= 0) return;
  // Rounded, but never to nothing: 0.3 counts as 1 and 2.5 as 3. The limit of 1e8 below keeps one
  // deed within the range of the cast.
  points = std::max(std::round(points), 1.0);
  course.set_mypoint(course.mypoint() + static_cast<int32_t>(std::min(points, 1e8)));
  course.set_myrank(RankOf(player, course.mypoint(), course.day()));
  pb::ViewPointInfo& info = *course.mutable_pointinfos(0);
  info.set_point(course.mypoint());
  int index = 0;
  for (int goal : NumberList(goals->Condition)) {
    // Goals are numbered from 1. With goals of 100, 500 and 1000 and 600 points, 1 and 2 are
    // claimable and 3 is running; a claimed goal is left as it is.
    int32_t& state = (*info.mutable_rewardmap())[++index];
    if (state != Claimed) state = course.mypoint() >= goal ? Claimable : Running;
  }
  auto& days = *Kept<pb::GetWestLordActRankResp>(player, event).mutable_ranks();
  while (days.size() < course.day()) days.Add();
  // The field called rank holds the points of the day here, not a place. Days without points were
  // filled up above, so day 3 is entry 2.
  days[course.day() - 1].set_rank(course.mypoint());
  auto& whole = Kept<pb::WestlordInfoResp>(player, event);
  whole.set_activityid(course.activityid());
  whole.set_mypoint(whole.mypoint() + static_cast<int32_t>(std::min(points, 1e8)));
  whole.set_myrank(RankOf(player, whole.mypoint(), 0));
  whole.set_curpoint(course.mypoint());
  whole.set_currank(course.myrank());
  *whole.mutable_pointinfos() = course.pointinfos();
  player.Push(ProtoDef::PUSH_WESTLORD_RANK, whole);
}
void Earn(Player& player, int type, double points) {
  // Offered to all three; an event that isn't open ignores it.
  for (int event : kEvents) Earn(player, event, type, points);
}

// Turns a deed into points, mostly the score of its object in the tables times the amount: a score
// of 2 for 30 pieces makes 60. Defeated troops count by their number alone. What is gained is
// looked up as a resource first, then as an item, and scores 0 if it is neither, which Earn drops.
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
  return Today(player, request.activityid());
}

pb::GetWestLordRewardResp Claim(Player& player, const pb::GetWestLordRewardReq& request) {
  pb::GetWestLordActInfoResp& course = Today(player, request.activityid());
  auto* goals = GoalsOf(course);
  const std::vector<int> rewards = goals ? NumberList(goals->Reward) : std::vector<int>();
  // The id of the row has to be today's, so a claim for another day's goals is refused. The rank
  // in the request is the number of the goal, from 1.
  if (!goals || goals->Id != request.conditionid() || request.rank() < 1 ||
      request.rank() > std::ssize(rewards)) {
    throw Refusal("there is no such goal today");
  }
  // A reference into the kept course, so setting it below is what prevents a second claim. A goal
  // without an entry yet gets one that is running, and is refused.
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
  const int event = request.activityid();
  const int own = request.ranktype() == 0 ? Kept<pb::WestlordInfoResp>(player, event).mypoint()
                                          : Today(player, event).mypoint();
  // A copy, so the places added below don't pile up in the kept record.
  auto reply = Kept<pb::GetWestLordActRankResp>(player, event);  // his points of each day
  // The type of the ranking is also the seed: 0 lists the whole event, with the same points of the
  // others that Earn used for his place there.
  for (const pb::WestLordRankInfo& place : Ranked(player, own, request.ranktype())) {
    if (place.rank() <= kListed) *reply.add_rankinfos() = place;
  }
  return reply;
}

const Requests requests{{ProtoDef::GET_WESTLORD_INFO, Info},
                        {ProtoDef::GET_WESTLORD_REWARD, Claim},
                        {ProtoDef::GET_WESTLORD_RANK, Ranking}};

}  // namespace
