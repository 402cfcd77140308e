/*
 * Derives the server's time from the last setting plus the device's real time since then, and
 * writes times and durations as texts. SetServerTime stores the server's second together with both
 * device clocks; the readings take a copy of that under the lock and calculate from it. The date
 * texts start from Unix seconds and the duration texts from plain seconds, and they share the
 * small writers at the top. GetDate, GetDateByDayofWeek and FormatTime go by ServerTime, while
 * CurTime goes by GetCurrentTimeSec.
 */
#include "core/time/TimeUtils.h"

#include <mutex>

#include "core/ExtraMethods.h"
#include "data/Language.h"
#include "engine/text/Text.h"

using std::chrono::days;
using std::chrono::floor;
using std::chrono::hours;

namespace {

constexpr int kMinute = 60, kHour = 3600, kDay = 86400;

int64_t ToMilliseconds(std::chrono::microseconds time) {
  return RoundToEven(static_cast<double>(time.count()) / 1000);
}

// The last time the server told, and what the device showed then.
struct Setting {
  int serverSeconds = 0;
  std::chrono::microseconds utc{}, real{};
  bool isSet = false;

  // The device's clock as if nobody had touched it since.
  std::chrono::microseconds Utc() const {
    return isSet ? utc + Clock::RealNow() - real : Clock::UtcNow().time_since_epoch();
  }
  // Whole seconds only, so the device's fraction of a second stays in the readings. If the device
  // showed 1005.3 when the server told 1000, this is 5, and GetCurrentTimeMilliseconds starts at
  // 1000300.
  int64_t AheadOfServer() const { return isSet ? ToMilliseconds(utc) / 1000 - serverSeconds : 0; }
};
std::mutex settingLock;
Setting lastSetting;

// Hands out a copy, so that one reading works with one setting even if another thread stores a new
// one meanwhile.
Setting TheSetting() {
  std::lock_guard lock(settingLock);
  return lastSetting;
}

// "01:02:03" of the time within the day; a negative duration shows no sign.
std::string WriteHours(int64_t seconds) {
  seconds = std::abs(seconds);
  // Hours wrap at 24, so whole days are lost here: 90061 gives 01:01:01. Callers that need the
  // days write them in front.
  return Text::Format("{0:d2}:{1:d2}:{2:d2}", seconds / kHour % 24, seconds / kMinute % 60, seconds % 60);
}

std::string WriteDay(DateTime date, char separator) {
  std::chrono::year_month_day day(floor<days>(date));
  return Text::Format("{0:d4}{3}{1:d2}{3}{2:d2}", static_cast<int>(day.year()),
                      static_cast<unsigned>(day.month()), static_cast<unsigned>(day.day()),
                      std::string_view(&separator, 1));
}

std::string WriteDate(DateTime date) {
  auto time = floor<std::chrono::seconds>(date - floor<days>(date));
  return WriteDay(date, '-') + " " + WriteHours(time.count());
}

int DayOfWeek(DateTime date) {
  return std::chrono::weekday(floor<days>(date)).c_encoding();
}

}  // namespace

void TimeUtils::SetServerTime(int timeSec) {
  Setting setting{timeSec, Clock::UtcNow().time_since_epoch(), Clock::RealNow(), true};
  std::lock_guard lock(settingLock);
  lastSetting = setting;
}

int TimeUtils::ServerTime() {
  Setting setting = TheSetting();
  // Adds the second by which this clock leads right after a setting, so the lead is there before
  // the first one too.
  if (!setting.isSet) return GetCurrentTimeSec() + 1;
  double passed = static_cast<double>((Clock::RealNow() - setting.real).count()) / 1e6;
  // Rounds where GetCurrentTimeSec cuts, so the distance between the two varies. With 1005.3 on
  // the device and 1000 from the server, 2.6 seconds later this gives 1004 and the other 1002.
  return setting.serverSeconds + 1 + static_cast<int>(RoundToEven(passed));
}

int64_t TimeUtils::GetCurrentTimeMilliseconds() {
  Setting setting = TheSetting();
  return ToMilliseconds(setting.Utc()) - setting.AheadOfServer() * 1000;
}

int TimeUtils::GetCurrentTimeSec() {
  return static_cast<int>(GetCurrentTimeMilliseconds() / 1000);
}

DateTime TimeUtils::CurTime() {
  return ExtraMethods::ToDateTime(GetCurrentTimeSec());
}

int64_t TimeUtils::GetLocalTimeMilliseconds(bool bflag) {
  auto now = Clock::UtcNow().time_since_epoch();
  // Rounds to the nearest second, whereas UnixTimeStamp rounds down: at 1.6 seconds this gives 2
  // and that gives 1.
  return bflag ? RoundToEven(static_cast<double>(now.count()) / 1e6) : ToMilliseconds(now);
}

int TimeUtils::UnixTimeStamp() {
  return static_cast<int>(floor<std::chrono::seconds>(Clock::UtcNow()).time_since_epoch().count());
}

int TimeUtils::GetLocalDate() {
  std::chrono::year_month_day today(floor<days>(Clock::LocalNow()));
  return static_cast<int>(static_cast<unsigned>(today.day()));
}

bool TimeUtils::HaveIntersectTime(int startTimeA, int endTimeA, int startTimeB, int endTimeB) {
  // The first two cases ask whether A begins or ends inside B; the third catches an A that
  // encloses B, such as 5 to 25 around 10 to 20.
  return (startTimeB <= startTimeA && startTimeA < endTimeB) ||
         (startTimeB < endTimeA && endTimeA <= endTimeB) ||
         (startTimeA <= startTimeB && endTimeA >= endTimeB);
}

std::string TimeUtils::FormatNumberTo2BitNumber(int num) {
  return num > 9 ? Text::Number(num) : "0" + Text::Number(num);
}

std::string TimeUtils::FormatSecondsToHhmmss(int seconds) {
  if (seconds < 1) return "00:00:00";
  // Hours don't wrap here, so a long duration shows more than 24 of them.
  return Text::Format("{0:d2}:{1:d2}:{2:d2}", seconds / kHour, seconds / kMinute % 60, seconds % 60);
}

std::string TimeUtils::GetTimeTwoDesc(int seconds) {
  if (seconds < kDay) return GetTimeHHMMSS(seconds);
  return Text::Format("{0}{1} {2}", seconds / kDay, Language::GetLang("time_display_day"),
                      WriteHours(seconds));
}

std::string TimeUtils::GetTimeHHMMSS(int seconds) {
  std::string text = WriteHours(seconds);
  // Cuts the leading "00:" below one hour. The test uses the full duration, so 86405 seconds keep
  // all three parts and give 00:00:05.
  return seconds / kHour == 0 ? text.substr(3) : text;
}

std::string TimeUtils::GetTimeDesc(int seconds) {
  int h = seconds / kHour, m = seconds / kMinute % 60, s = seconds % 60;
  if (h < 1 && m < 1) return Text::Format(Language::GetLang("time_sec"), s);
  if (h < 1) return Text::Format(Language::GetLang("time_min"), m, s);
  return Text::Format(Language::GetLang("time_hour"), h, m, s);
}

std::string TimeUtils::FormatTimeWithDay(int64_t time) {
  if (time < 0) return "0";
  if (time < kDay) return WriteHours(time);
  return Concat(time / kDay, Language::GetLang("time_display_day"), ' ', WriteHours(time));
}

std::string TimeUtils::FormatTimeWithNoDay(int64_t time) {
  return time < 0 ? "0" : WriteHours(time);
}

std::string TimeUtils::GetTimeSecondsDes(int endTime) {
  return WriteDate(ExtraMethods::ToDateTime(endTime));
}

std::string TimeUtils::GetTimeSeconds_LocalZone_Des(int endTime) {
  return WriteDate(Clock::ToLocal(ExtraMethods::ToDateTime(endTime)));
}

std::string TimeUtils::GetTimeSecondsWithComma(int endTime) {
  return WriteDay(ExtraMethods::ToDateTime(endTime), '.');
}

std::string TimeUtils::GetDate(int hour) {
  // Hour 0 is counted as 24, which lands on the next day's midnight; hour 5 stays within the
  // current day.
  return WriteDate(floor<days>(ExtraMethods::ToDateTime(ServerTime())) + hours(hour == 0 ? 24 : hour));
}

std::string TimeUtils::GetDateByDayofWeek(int week) {
  DateTime now = ExtraMethods::ToDateTime(ServerTime());
  int today = DayOfWeek(now);
  // The distance is 1 to 7 days. On a Wednesday, 3, week 5 gives 2 days, week 1 gives 1 - 3 + 7 =
  // 5, and week 3 itself gives 7.
  return WriteDate(floor<days>(now) + days(week - today + (today < week ? 0 : 7)));
}

std::string TimeUtils::GetWeekDay(DateTime dt) {
  return Language::GetLang(Concat("common.ago.date", DayOfWeek(dt)));
}

std::string TimeUtils::FormatTime(int time, bool) {
  // Days are full spans of 24 hours, not calendar days. A time still to come has a negative age
  // and reads as just now.
  int64_t age = static_cast<int64_t>(ServerTime()) - time, days = age / kDay;
  auto text = [](const char* key, int64_t number) { return Text::Format(Language::GetLang(key), number); };
  if (age <= kMinute) return Language::GetLang("common.ago.justnow");
  if (age <= kHour) return text("common.ago.minutes", age / kMinute);
  if (days < 1) return text("common.ago.hours", age / kHour);
  if (days < 2) return Language::GetLang("common.ago.yesterday");
  if (days < 30) return text("common.ago.days", days);
  if (days < 360) return text("common.ago.months", days / 30);
  // 360 to 364 days divide to 0 years, which is raised to 1.
  return text("common.ago.years", std::max<int64_t>(days / 365, 1));
}
