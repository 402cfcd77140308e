/*
 * Holds the times of one event and turns them into states, countdowns and texts. Seed fills a
 * record from the server's message and AddTime adds further windows. The static methods build on
 * each other: IsRunning decides the phase, GetLeftTime picks the moment to wait for, LeftTime
 * makes seconds of it and CurrentStatus a text. Names and icons are looked up by id through
 * ActivityManager, so they follow the state of the throne's war at the time of the call.
 */
#include "features/events/ActivityVO.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/ActivityTemplate.h"
#include "features/throne/KingBattleManager.h"
#include "proto/ActivityMsg.pb.h"

namespace {

constexpr int kDay = 86400;

// The war has texts of its own while the throne itself is fought for.
bool IsKingBattle(int id) {
  return id == ActivityManager::KING_BATTLE && KingBattleManager::instance().IsKingBattle();
}

}  // namespace

std::string ActivityContentVO::title() const {
  return ActivityManager::GetEventNameByEventId(id);
}

std::string ActivityContentVO::durationDesc() const {
  return Text::Format("UTC {0}-{1}", TimeUtils::GetTimeSecondsWithComma(startTime),
                      TimeUtils::GetTimeSecondsWithComma(endTime));
}

void ActivityVO::Seed(const pb::ActivityBasicInfo& info) {
  id = info.activityid();
  redNumber = info.rednum();
  startTime = info.starttime();
  endTime = info.endttime();
  newRound = info.newround();
  // Starts the list over with one window, so seeding a record again drops what AddTime had added.
  activityTimeList = {{startTime, endTime}};
}

void ActivityVO::AddTime(int start, int end) {
  // Windows are told apart by their start alone; a second one with the same start is ignored even
  // if its end differs.
  const bool isKnown = std::ranges::count(activityTimeList, start, &ActivityTime::startTime) > 0;
  if (!isKnown) activityTimeList.push_back({start, end});
}

const ConfEvent::Item* ActivityVO::Item() const {
  return ActivityManager::RowOf(id);
}

const ActivityTemplateVO* ActivityVO::templateInfo() const {
  return ActivityTemplateManager::GetTemplateInfo(id);
}

bool ActivityVO::IsOpen() const {
  const ConfEvent::Item* row = Item();
  const int now = TimeUtils::ServerTime();
  // The end itself is outside: a round from 1000 to 2000 is open at 1999 and closed at 2000.
  // Without a table row an event is never open.
  return row && row->IsOpen == 1 && startTime <= now && now < endTime;
}

bool ActivityVO::IsRunning(const ActivityTime& window) {
  const int now = TimeUtils::ServerTime();
  // Here the end is still inside, unlike in IsOpen.
  return window.startTime <= now && now <= window.endTime;
}

int ActivityVO::GetLeftTime(const ActivityTime& window) {
  // A moment, not a duration. For 1000 to 2000 it is 1000 at 900, 2000 at 1500 and 0 at 2001;
  // LeftTime makes 100, 500 and 0 of these.
  if (IsRunning(window)) return window.endTime;
  return TimeUtils::ServerTime() < window.startTime ? window.startTime : 0;
}

int ActivityVO::LeftTime(const ActivityTime& window) {
  const int moment = GetLeftTime(window);
  return moment ? moment - TimeUtils::ServerTime() : 0;
}

Color ActivityVO::CurrentStatusColor(const ActivityTime& window) {
  return Color::Rgb(IsRunning(window) ? 0xBEF735 : 0xD52828);
}

std::string ActivityVO::CurrentStatusDesc(const ActivityTime& window) {
  // A window that is over gets the text for a start as well, so callers test LeftTime first, as
  // ActivityTemplate::ShowEnd does.
  return Language::GetLang(IsRunning(window) ? "common.finishin" : "common.startin");
}

std::string ActivityVO::CurrentStatus(const ActivityTime& window) {
  return Text::Format(CurrentStatusDesc(window), TimeUtils::FormatTimeWithDay(LeftTime(window)));
}

int ActivityVO::GetDay(const ActivityTime& window, int time) {
  // Counts midnights passed, not spans of 24 hours. From a start at 18:00, 01:00 of the following
  // night is already day 2. A time before the day of the start gives 0 or less.
  return time / kDay - window.startTime / kDay + 1;
}

std::string ActivityVO::GetDayDesc(int day) const {
  const ConfEvent::Item* row = Item();
  const std::vector<std::string_view> keys =
      row ? Text::Split(row->Calendar, ',') : std::vector<std::string_view>();
  // Days count from 1. With "a,,c" day 1 has a text, while day 2 is empty and day 4 is beyond the
  // list; both give an empty text.
  const bool isTold = day >= 1 && day <= static_cast<int>(keys.size()) && !keys[day - 1].empty();
  return isTold ? Language::GetLang(keys[day - 1]) : "";
}

std::string ActivityVO::tabTitle() const {
  // A record with id 0 stands for the calendar's own tab.
  return id == 0 ? Language::GetLang("activity.calendar.title") : title();
}

std::string ActivityVO::subTitle() const {
  return Language::GetLang("common.activity.infotitle");
}

std::string ActivityVO::Desc() const {
  return ActivityManager::GetEventDescByEventId(id);
}

std::string ActivityVO::SummaryDesc() const {
  return ActivityManager::GetEventSummary(id);
}

std::string ActivityVO::TitleDesc() const {
  return IsKingBattle(id) ? Language::GetLang("kingbattle") : ActivityManager::GetEventSubDesc(id);
}

std::string_view ActivityVO::eventIco() const {
  return ActivityManager::GetEventIcon(id);
}

std::string ActivityVO::bannerIco() const {
  const bool isBig = id == ActivityManager::KING_BATTLE && !KingBattleManager::instance().IsLittleWar();
  return isBig ? "banner_14000041" : Concat("banner_", id);
}
