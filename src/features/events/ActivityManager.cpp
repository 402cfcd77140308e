/*
 * Keeps the events the server has announced as two lists of shared records and works out when to
 * ask for them anew. The login's reply, both list packets and the SDK hook end in Take, which
 * rebuilds the lists and then sets two timers: turn for the next start or end, day for the next
 * change of day. A question sent at a turn leaves its mark in asked, which the following Take uses
 * up. Rounds are followed only once the login push has set isGreeted. Names, texts and icons come
 * from the ConfEvent table and need no list.
 */
#include "features/events/ActivityManager.h"

#include <limits>

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityTemplate.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/RoleData.h"
#include "player/SwitchServerData.h"
#include "player/rewards/GetRewardOnlyOnePanel.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ActivityManager)

namespace {

constexpr int kOnlineRewardCount = 17;
constexpr int kFindNpcSwitch = 19;
constexpr int kEarly = 1;   // seconds that this clock may be ahead of an exact server
constexpr int kBehind = 5;  // seconds that the server may be behind

// Whether the feature that an event belongs to is switched on.
bool IsAllowed(int eventId) {
  if (eventId == ActivityManager::OPEN_SERVER) return UserGeneral::IsVipOpen();
  return eventId != ActivityManager::FIND_NPC || SwitchServerData::instance().GetSwitchBool(kFindNpcSwitch);
}

// Open ones first, then as the table has them; those that it lacks come last.
auto OrderOf(const ActivityPointer& event) {
  const ConfEvent::Item* row = event->Item();
  // Pairs compare by their first part, and false sorts before true: an open event with Order 30,
  // (false, 30), precedes a closed one with Order 5, (true, 5).
  return std::pair(!event->IsOpen(), row ? row->Order : std::numeric_limits<int>::max());
}

std::string TextOf(int eventId, int ConfEvent::Item::*column) {
  const ConfEvent::Item* row = ActivityManager::RowOf(eventId);
  return row ? Language::GetLang(row->*column) : "";
}

bool IsOver(int endTime) {
  // An end at 1000 counts as over from 1001 on.
  return endTime <= TimeUtils::GetCurrentTimeSec() - kEarly;
}
bool HasBegun(const ActivityVO& event) {
  // Stricter than IsOpen by one second: a start at 1000 counts from 1001, so that a manager
  // doesn't ask a server for which the round hasn't begun.
  return event.IsOpen() && event.startTime < TimeUtils::GetCurrentTimeSec();
}

auto Find(const std::vector<ActivityPointer>& list, int eventId) {
  return std::ranges::find(list, eventId, [](auto& event) { return event->id; });
}

}  // namespace

void ActivityManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &ActivityManager::OnLogin);
  Listen(Packet(ProtoDef::PUSH_ACTIVITY_BASIC_LIST), &ActivityManager::OnList);
  Listen(Packet(ProtoDef::GET_ACTIVITY_BASICINFO), &ActivityManager::OnList);
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &ActivityManager::OnLoginPush);
  Listen(Packet(ProtoDef::ONLINE_REWARD), &ActivityManager::OnOnlineReward);
  Listen(Packet(ProtoDef::ZEROBUY_REDPOINT_PUSH), &ActivityManager::OnZeroBuy);
  // The phone reminds of events. It is told of them before this manager has heard the login.
  SDKManager::instance().hooks.seedEvents = [](const auto& told) { instance().Take(told); };
  // One entry per record of the calendar list. Windows that AddTime has added aren't handed over,
  // just the record's own start and end.
  SDKManager::instance().hooks.calendar = [] {
    std::vector<SdkHooks::Event> all;
    for (const ActivityPointer& event : instance().ActivityList()) {
      all.push_back({event->id, event->startTime, event->endTime, event->title()});
    }
    return all;
  };
}

// A login brings a handful of changes, each of which would redraw the whole event centre.
void ActivityManager::OnLateFrame() {
  // The flag is lowered before the message goes out, so a change that a listener makes meanwhile
  // is told in the next frame instead of being lost.
  if (std::exchange(isChanged, false)) Dispatcher::Send(MsgDef::MSG_LOAD_ACTIVITYLIST);
}

void ActivityManager::ClearData() {
  turn.Cancel();
  day.Cancel();
  nextDay = 0;
  rounds.clear();
  isGreeted = false;
  asked = Question::None;
}

// ---- the lists

void ActivityManager::OnLogin(const Message& message) {
  auto* reply = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  // A reply without event data leaves the lists and both timers as they were.
  if (reply && reply->activitydatainfo().has_allactinfos()) Take(reply->activitydatainfo().allactinfos());
}

void ActivityManager::OnList(const Message& message) {
  Take(GameBase::Packet::Read<pb::GetActivityBasicInfoResp>(message));
}

// Makes new records instead of updating the old ones. A pointer that a view still holds keeps its
// former times, so whoever needs the present round looks it up by id again.
void ActivityManager::Take(const pb::GetActivityBasicInfoResp& events) {
  OpenTime = events.serveropentime();
  CurrentWeeks = events.weeks();
  // Taken out at once, so that the mark counts for one list only, the first to come after the
  // question.
  const Question question = std::exchange(asked, Question::None);
  const auto before = std::exchange(told, {});
  calendarActivityList.clear();
  otherActivityList.clear();
  for (const pb::ActivityBasicInfo& info : events.baseinfos()) {
    // Recorded before the filter below: AwaitTurn compares what the server said, so the times of
    // events that are switched off or dropped count as well.
    told.emplace(info.activityid(), info.starttime(), info.endttime());
    // Only the answer to the second question drops what has ended. Until then the record stays
    // listed, which is what AwaitsRound looks for.
    const bool isOver = question == Question::Again && IsOver(info.endttime());
    if (!IsAllowed(info.activityid()) || isOver) continue;
    auto event = std::make_shared<ActivityVO>();
    event->Seed(info);
    const ConfEvent::Item* row = event->Item();
    // An event without a row goes to the others, where it is never open. In the calendar an id has
    // one record: a further window is added to it, while start, end and red number stay those of
    // the first.
    if (!row || row->IsShow != 1) {
      otherActivityList.push_back(std::move(event));
    } else if (auto known = Find(calendarActivityList, event->id); known != calendarActivityList.end()) {
      (*known)->AddTime(event->startTime, event->endTime);
    } else {
      calendarActivityList.push_back(std::move(event));
    }
  }
  std::ranges::stable_sort(otherActivityList, {}, OrderOf);
  // Before the greeting rounds is still empty, and following them would also ask for what the
  // login itself brings.
  if (isGreeted) FollowRounds(question == Question::Again);
  AwaitTurn(question, told == before);
  AwaitDay();
  TellChange();
}

const std::vector<ActivityPointer>& ActivityManager::ActivityList() {
  // Sorted at each reading, since an event opens or closes without a new list. The reference is to
  // the member itself, whose contents the next Take replaces.
  std::ranges::stable_sort(calendarActivityList, {}, OrderOf);
  return calendarActivityList;
}

// The managers of open events ask for their own data now. The others' comes with the greeting.
void ActivityManager::OnLoginPush(const Message&) {
  isGreeted = true;
  for (const ActivityPointer& event : otherActivityList) {
    // Entered without asking, so that FollowRounds takes them as known. One that begins later
    // isn't entered here and is asked for then.
    if (HasBegun(*event)) rounds[event->id] = event->startTime;
  }
  FollowRounds(false);
}

std::vector<ActivityPointer> ActivityManager::GetAllActivityList() const {
  std::vector<ActivityPointer> all = otherActivityList;
  all.insert(all.end(), calendarActivityList.begin(), calendarActivityList.end());
  return all;
}

ActivityPointer ActivityManager::GetActivityByEventID(int eventId) const {
  for (auto* list : {&calendarActivityList, &otherActivityList}) {
    if (auto found = Find(*list, eventId); found != list->end()) return *found;
  }
  return nullptr;
}

bool ActivityManager::IsActivityOpen(int eventId) const {
  for (auto* list : {&otherActivityList, &calendarActivityList}) {
    if (auto found = Find(*list, eventId); found != list->end()) return (*found)->IsOpen();
  }
  return false;
}

int ActivityManager::GetActivityOpen(int type) const {
  // The table gives the candidates and the lists decide, so an event that isn't announced can't be
  // the answer.
  for (const auto* row : ConfigLoader::Get<ConfEvent>().dict.Where<&ConfEvent::Item::Type>(type)) {
    if (IsActivityOpen(row->EventId)) return row->EventId;
  }
  return 0;
}

bool ActivityManager::HaveRedPoint() const {
  return std::ranges::any_of(calendarActivityList, [](auto& event) { return event->redNumber > 0; });
}

void ActivityManager::UpdateEventRedPoint(int eventId, int redPoint) {
  // Points of events outside the calendar aren't kept, just as HaveRedPoint doesn't look at them.
  if (auto found = Find(calendarActivityList, eventId); found != calendarActivityList.end()) {
    (*found)->redNumber = redPoint;
  }
  TellChange();
}

void ActivityManager::ReqBasicActiveList() {
  NetworkService::GameClientSend(ProtoDef::GET_ACTIVITY_BASICINFO, pb::GetActivityBasicInfoReq());
}

// ---- rounds

bool ActivityManager::IsGone(int eventId) const {
  const ActivityPointer event = GetActivityByEventID(eventId);
  // A round from 1000 to 2000 is gone at 999, but not at 1000, nor at 2500 while its record is
  // still listed.
  return !event || TimeUtils::ServerTime() < event->startTime;
}

bool ActivityManager::AwaitsRound() const {
  return std::ranges::any_of(GetAllActivityList(),
                             [](auto& event) { return event->endTime <= TimeUtils::ServerTime(); });
}

std::function<void()> ActivityManager::DuringRound(int eventId, std::function<void()> action) {
  const ActivityPointer event = instance().GetActivityByEventID(eventId);
  // Remembers the start and not the record, which Take replaces. If the event comes back with
  // another start, an old button is refused although the event is open again.
  return [eventId, start = event ? event->startTime : 0, action = std::move(action)] {
    const ActivityPointer now = instance().GetActivityByEventID(eventId);
    if (!now || !now->IsOpen() || now->startTime != start) return UIManager::Tell("purchase_rebate_5");
    action();
  };
}

bool ActivityManager::StillRuns(int eventId) {
  bool runs = false;
  // The function is called right here, while the local that it refers to still exists; it must not
  // be kept for later.
  DuringRound(eventId, [&] { runs = true; })();
  return runs;
}

// What is open about a round goes with it, and the managers of those that have begun ask for their data.
void ActivityManager::FollowRounds(bool again) {
  // A round is left when its event has vanished or has a new start. Its panels close before the
  // loop below asks for data, so they don't stay open over those of the next round.
  std::erase_if(rounds, [this](auto& round) {
    const ActivityPointer event = GetActivityByEventID(round.first);
    if (event && event->startTime == round.second) return false;
    if (const auto* page = ActivityTemplateManager::GetTemplateInfo(round.first)) {
      for (UIDataInfo* panel : page->panels) {
        if (UIManager::instance().GetUI(*panel)) UIManager::instance().CloseUI(*panel);
      }
    }
    return true;
  });
  // The first time a server that is behind has refused them.
  const int refusedSince = TimeUtils::GetCurrentTimeSec() - 2 * kBehind;
  for (const ActivityPointer& event : GetAllActivityList()) {
    // After the second question a known round is asked for once more if it has just begun. With a
    // start of 1000 and an answer at 1006, refusedSince is 996 and the round counts as new; a
    // start of 996 or earlier stays known.
    const bool isKnown = rounds.contains(event->id) && !(again && event->startTime > refusedSince);
    if (!HasBegun(*event) || isKnown) continue;
    rounds[event->id] = event->startTime;
    const ActivityTemplateVO* page = event->templateInfo();
    if (page && page->ask) page->ask(event);
  }
}

// A server that has nothing new to tell at a turn may not have reached it yet, and is asked once more.
void ActivityManager::AwaitTurn(Question last, bool isSame) {
  const int now = TimeUtils::GetCurrentTimeSec();
  const bool isLate = std::ranges::any_of(told, [](auto& window) { return IsOver(std::get<2>(window)); });
  // Stays so when no start or end lies ahead. kEarly is taken off here because it is added below,
  // where the full maximum would overflow.
  int next = std::numeric_limits<int>::max() - kEarly;
  for (const auto& [event, start, end] : told) {
    for (int time : {start, end}) {
      if (time > now - kEarly) next = std::min(next, time);
    }
  }
  // A list that came without a question and still holds an ended window is asked about at once;
  // otherwise the timer waits until one second past the nearest turn.
  next = isLate && last == Question::None ? now : next + kEarly;
  // Say a window ends at 1000 and the next turn is at 2000. The first question goes out at 1001.
  // If the answer still has the ended window, the second follows at 1006, and after that the timer
  // waits for 2001. A turn within the next five seconds makes the second question needless, as its
  // own comes soon enough.
  const bool isAgain = last == Question::First && (isSame || isLate) && now + kBehind < next;
  turn.Set(isAgain ? now + kBehind : next, [this, isAgain, next] {
    const bool isNext = TimeUtils::GetCurrentTimeSec() >= next;  // the player may have been away
    asked = isAgain && !isNext ? Question::Again : Question::First;
    ReqBasicActiveList();
  });
}

// The world's day begins at midnight, that of an event at the hour of its start. A server that is behind has
// begun it too when it is told.
void ActivityManager::AwaitDay() {
  constexpr int kDay = 86400;
  // Counts as a server does that is behind; the seconds are added again in nextDay. At 86390 this
  // gives 86385, so 15 seconds remain and nextDay is 86405, five past the midnight at 86400.
  const int now = TimeUtils::GetCurrentTimeSec() - kBehind;
  if (nextDay != 0 && nextDay <= now + kBehind) return;  // it is about to be told
  int next = kDay - now % kDay;
  for (const ActivityPointer& event : calendarActivityList) {
    // The nearest change wins, be it midnight or an event's hour. For a start in the last few
    // seconds the remainder is negative and the result exceeds kDay, so midnight is taken.
    if (HasBegun(*event)) next = std::min(next, kDay - (now - event->startTime) % kDay);
  }
  nextDay = now + next + kBehind;
  day.Set(nextDay, [this] {
    // Cleared first: with a nextDay that has passed, AwaitDay would return at its first test and
    // set no further timer.
    nextDay = 0;
    Dispatcher::Send(MSG_NEW_DAY);
    AwaitDay();
  });
}

std::string ActivityManager::OpenServerTimeForUTC() const {
  if (OpenTime == -1) return "";
  return Concat(TimeUtils::GetTimeSecondsDes(OpenTime), " weeks:", CurrentWeeks);
}

void ActivityManager::OnZeroBuy(const Message& message) {
  // Set before the message goes out, so that listeners read the new value.
  ShowZeroBuyRed = GameBase::Packet::Read<pb::ZeroRedPointResp>(message).redpoint() > 0;
  Dispatcher::Send(MsgDef::MSG_ZEROBUY_REDPOINT_PUSH);
}

// ---- the table

const ConfEvent::Item* ActivityManager::RowOf(int eventId) {
  return ConfigLoader::Get<ConfEvent>().dict.First<&ConfEvent::Item::EventId>(eventId);
}

std::string ActivityManager::GetNameByEventId(int eventId) {
  return TextOf(eventId, &ConfEvent::Item::Name);
}

std::string ActivityManager::GetEventNameByEventId(int eventId) {
  const std::string name = GetNameByEventId(eventId);
  // An event without a name gets no phase either, so the text stays empty instead of being a phase
  // alone.
  if (eventId != KING_BATTLE || name.empty()) return name;
  return Concat(name, ' ',
                Language::GetLang(KingBattleManager::instance().IsLittleWar() ? "smallbattle" : "bigbattle"));
}

std::string ActivityManager::GetEventSummary(int eventId) {
  // What ends then is his reign.
  if (eventId == KING_BATTLE && KingBattleManager::instance().IsKing())
    return Language::GetLang("king_battle_kingstate");
  return TextOf(eventId, &ConfEvent::Item::Summary);
}

std::string ActivityManager::GetEventSubDesc(int eventId) {
  return TextOf(eventId, &ConfEvent::Item::Desc);
}

std::string ActivityManager::GetEventDescByEventId(int eventId) {
  const bool isKingBattle = eventId == KING_BATTLE && KingBattleManager::instance().IsKingBattle();
  return isKingBattle ? Language::GetLang("kingbattleinfo_window")
                      : TextOf(eventId, &ConfEvent::Item::HelpDesc);
}

std::string_view ActivityManager::GetEventIcon(int eventId) {
  const ConfEvent::Item* row = RowOf(eventId);
  // A view and no copy: it holds only as long as the table's own text.
  return row ? row->Icon : "icon_consume";
}

std::string_view ActivityManager::GetEventRewardShowByEventId(int eventId) {
  const ConfEvent::Item* row = RowOf(eventId);
  return row ? row->RankItemShow : "";
}

int ActivityManager::GetEventType(int eventId) {
  const ConfEvent::Item* row = RowOf(eventId);
  // GetTemplateInfo looks for a page under this value when the id has none, so a page registered
  // as -1 would serve unknown events.
  return row ? row->Type : -1;
}

// ---- the gift for being online

int ActivityManager::OnlineRewardTime() {
  // Without the counter the moment is 0, which any present time has passed.
  return DayCount::Has(kOnlineRewardCount) ? static_cast<int>(DayCount::GetValue(kOnlineRewardCount)) : 0;
}

void ActivityManager::OnlineRewardRequest() {
  AudioManager::instance().PlayEffect("U_040");
  NetworkService::GameClientSend(ProtoDef::ONLINE_REWARD, pb::EmptyReq());
}

void ActivityManager::OnOnlineReward(const Message& message) {
  UIManager::Open(OneReward{GameBase::Packet::Read<pb::RewardMsg>(message)});
  Dispatcher::Send(MsgDef::MSG_ONLINE_REWARD_GET);
}
