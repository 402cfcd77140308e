/*
 * Works out when each timed event runs, lists the events for the client and closes the rounds that
 * are over. Plans register themselves by id; WindowOf reckons a window from the plan and the clock
 * alone, unless the tester has moved it. EndRounds notes with the player which stage is running
 * and calls the plan's function when that has changed.
 */
#include "standin/Events.h"

#include <map>

#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/DayCounts.h"
#include "standin/Requests.h"

namespace {

constexpr int64_t kDay = 86400;

std::map<int, TimedEvent::Plan>& Plans() {
  static std::map<int, TimedEvent::Plan> plans;
  return plans;
}

// By the tester's command; it runs until then.
std::map<int, TimedEvent::Window> moved;

std::string Event(Player& player, std::istringstream& words) {
  int id = 0;
  int64_t begins = 0, lasts = 0;
  if (!(words >> id >> begins >> lasts)) return "event ID BEGINS_IN LASTS";
  // An id without a plan gets one with the defaults, so that it is listed too.
  Plans().try_emplace(id, TimedEvent::Plan{.id = id});
  moved[id] = {player.now + begins, player.now + begins + lasts};
  TimedEvent::EndRounds(player);
  TimedEvent::Announce(player);
  return "ok";
}
const Command event{"event", "event 1400005 0 60: runs from now on, for a minute", Event};

pb::GetActivityBasicInfoResp Answer(Player& player, const pb::GetActivityBasicInfoReq&) {
  return TimedEvent::List(player);
}
const Requests requests{{ProtoDef::GET_ACTIVITY_BASICINFO, Answer}};

// A day ends before the round whose last one it is.
const Due clock{[](Player& player) {
                  DayCounts::BeginDay(player);
                  TimedEvent::EndRounds(player);
                },
                Due::First};
}  // namespace

TimedEvent::TimedEvent(const Plan& plan) {
  Plans()[plan.id] = plan;
}

TimedEvent::Window TimedEvent::WindowOf(const Player& player, int id) {
  if (auto found = moved.find(id); found != moved.end()) {
    if (player.now < found->second.end) return found->second;
    // Once a moved window is over, the event returns to the rhythm of its plan.
    moved.erase(found);
  }
  auto found = Plans().find(id);
  if (found == Plans().end()) return {};
  const Plan& plan = found->second;
  if (plan.window) return plan.window(player);
  const int64_t round = plan.seconds + plan.pause;
  // Rounds are counted from a day in the past, with each event at another point of its round.
  const int64_t first = plan.phase - id % 5 * kDay;
  int64_t start = first + (player.now - first) / round * round;
  // In the pause the round just found is already over, so the next one is told. With 7 days on, 3
  // off and a first round at day 0, day 18 finds the start at 10, which ended at 17, and moves on
  // to 20.
  if (start + plan.seconds <= player.now) start += round;
  return {start, start + plan.seconds};
}

void TimedEvent::EndRounds(Player& player) {
  constexpr int64_t kNone = -1;
  for (const auto& [id, plan] : Plans()) {
    if (!plan.over) continue;
    const Window window = WindowOf(player, id);
    // With stages of 86400 seconds, 100000 seconds into the window leave 13600, so the note is the
    // start plus 86400. With the default stage it is the start of the window.
    const int64_t passed = (player.now - window.start) % plan.stage;
    const int64_t now = window.IsOpen(player.now) ? player.now - passed : kNone;
    pb::Int64Req& noted = player.Kept<pb::Int64Req>("round of " + std::to_string(id));
    // Until one is noted, his records may be of any.
    const int64_t last = std::exchange(noted, Plain::Int64(now)).param();
    // A fresh note holds 0, which is neither kNone nor a running stage, so the function is called
    // then too. After kNone it isn't, as the round was closed when its window ended.
    if (last != kNone && last != now) plan.over(player);
  }
}

pb::GetActivityBasicInfoResp TimedEvent::List(Player& player) {
  pb::GetActivityBasicInfoResp list;
  list.set_serveropentime(player.state.activitydatainfo().allactinfos().serveropentime());
  // Counted from 1: eight days after the opening it is week 2.
  list.set_weeks(static_cast<int>((player.now - list.serveropentime()) / (7 * kDay)) + 1);
  for (const auto& [id, plan] : Plans()) {
    const Window window = WindowOf(player, id);
    pb::ActivityBasicInfo& info = *list.add_baseinfos();
    info.set_activityid(id);
    info.set_starttime(static_cast<int32_t>(window.start));
    info.set_endttime(static_cast<int32_t>(window.end));
    if (plan.waiting && window.IsOpen(player.now)) info.set_rednum(plan.waiting(player));
    if (plan.round) info.set_newround(plan.round(player));
  }
  return list;
}

void TimedEvent::Announce(Player& player) {
  player.Push(ProtoDef::PUSH_ACTIVITY_BASIC_LIST, List(player));
}
