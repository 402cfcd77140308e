/*
 * Checks server time, durations, dates and ages against a frozen clock, so that the results are
 * exact. The fixture loads the texts that the formatting functions look up, and the tests set the
 * server time where a function depends on it. Dates are in UTC except where the local zone, here
 * eight hours ahead, is asked for.
 */
#include "core/time/TimeUtils.h"

#include <gtest/gtest.h>

#include "data/Language.h"
#include "tests/data/TableFixture.h"

namespace {

using std::chrono::hours;
using std::chrono::milliseconds;
using std::chrono::seconds;

class TimeUtilsTest : public testing::Test {
 protected:
  TimeUtilsTest() {
    Clock::Freeze(kDeviceNow, hours(8));
    LoadTables({{"ConfLanguage",
                 "Id\tEN\n"
                 "time_display_day\tD\n"
                 "time_min\t{0} min {1} s\n"
                 "time_hour\t{0} h {3}\n"
                 "common.ago.justnow\tnow\n"
                 "common.ago.minutes\t{0} min\n"
                 "common.ago.hours\t{0} h\n"
                 "common.ago.yesterday\tyesterday\n"
                 "common.ago.days\t{0} days\n"
                 "common.ago.months\t{0} months\n"
                 "common.ago.years\t{0} years\n"
                 "common.ago.date4\tThursday\n"}});
    // The dictionary must be rebuilt after the table is loaded, or the texts above would not be
    // found.
    Language::instance().RefreshMyDict();
  }
  // The clock is shared by the whole program, so it has to run again for the tests that follow.
  ~TimeUtilsTest() override { Clock::Unfreeze(); }
  static constexpr int kDeviceNow = 1709211600;  // Thursday, 2024-02-29 13:00:00 UTC
};

TEST_F(TimeUtilsTest, ServerTimeRunsOnWhateverHappensToTheDevicesClock) {
  // The clock now stands inside a second, which shows that ServerTime is one ahead of
  // GetCurrentTimeSec.
  Clock::Advance(milliseconds(300));
  TimeUtils::SetServerTime(1000000);
  EXPECT_EQ(TimeUtils::ServerTime(), 1000001);
  EXPECT_EQ(TimeUtils::GetCurrentTimeSec(), 1000000);
  // The device's clock goes back a day while the time that has really passed goes on. Server time
  // gains 10 seconds, whereas UnixTimeStamp follows the device: -86400 + 10 = -86390.
  Clock::SetWallClock(kDeviceNow - 86400);
  Clock::Advance(seconds(10));
  EXPECT_EQ(TimeUtils::ServerTime(), 1000011);
  EXPECT_EQ(TimeUtils::GetCurrentTimeSec(), 1000010);
  EXPECT_EQ(TimeUtils::UnixTimeStamp(), kDeviceNow - 86390);
}

TEST_F(TimeUtilsTest, DurationsAsTexts) {
  // The four functions differ from a day on: full keeps counting hours, short_ drops the days and
  // the others put them in front. 360000 seconds are 4 days of 86400 and 14400 more, so 4D
  // 04:00:00. Below zero, two of them drop the sign, one shows zero time and one a bare 0.
  struct {
    int time;
    std::string_view full, withDays, short_, upper;
  } cases[] = {
      {-5, "00:00:00", "00:05", "00:05", "0"},
      {0, "00:00:00", "00:00", "00:00", "00:00:00"},
      {59, "00:00:59", "00:59", "00:59", "00:00:59"},
      {3725, "01:02:05", "01:02:05", "01:02:05", "01:02:05"},
      {86400, "24:00:00", "1D 00:00:00", "00:00:00", "1D 00:00:00"},
      {360000, "100:00:00", "4D 04:00:00", "04:00:00", "4D 04:00:00"},
  };
  for (auto& c : cases) {
    EXPECT_EQ(TimeUtils::FormatSecondsToHhmmss(c.time), c.full);
    EXPECT_EQ(TimeUtils::GetTimeTwoDesc(c.time), c.withDays);
    EXPECT_EQ(TimeUtils::GetTimeHHMMSS(c.time), c.short_);
    EXPECT_EQ(TimeUtils::FormatTimeWithDay(c.time), c.upper);
  }
}

TEST_F(TimeUtilsTest, DatesAsTexts) {
  // It is now 13:05 on a Thursday in a leap year.
  TimeUtils::SetServerTime(kDeviceNow + 300);
  EXPECT_EQ(TimeUtils::GetTimeSecondsDes(kDeviceNow), "2024-02-29 13:00:00");
  EXPECT_EQ(TimeUtils::GetTimeSeconds_LocalZone_Des(kDeviceNow), "2024-02-29 21:00:00");
  EXPECT_EQ(TimeUtils::GetTimeSecondsWithComma(kDeviceNow), "2024.02.29");
  // Hour 5 is given for the current day although it has passed, while hour 0 means the midnight
  // that ends the day.
  EXPECT_EQ(TimeUtils::GetDate(5), "2024-02-29 05:00:00");
  EXPECT_EQ(TimeUtils::GetDate(0), "2024-03-01 00:00:00");
  EXPECT_EQ(TimeUtils::GetDateByDayofWeek(5), "2024-03-01 00:00:00");
  // Today's own weekday, 4, means a week from now and not today. Sunday is 0.
  EXPECT_EQ(TimeUtils::GetDateByDayofWeek(4), "2024-03-07 00:00:00");
  EXPECT_EQ(TimeUtils::GetDateByDayofWeek(0), "2024-03-03 00:00:00");
  EXPECT_EQ(TimeUtils::GetWeekDay(TimeUtils::CurTime()), "Thursday");
}

TEST_F(TimeUtilsTest, AgesInWords) {
  TimeUtils::SetServerTime(kDeviceNow);
  constexpr int kDay = 86400;
  // Up to an hour the limits belong to the smaller unit: 60 seconds are still now and 3600 are 60
  // min. From a day on they belong to the larger one. A month has 30 days and a year 360, so 800
  // days give 2 years. An age below zero, from a time still to come, reads as now.
  struct {
    int age;
    std::string_view text;
  } cases[] = {{-100, "now"},
               {60, "now"},
               {61, "1 min"},
               {3600, "60 min"},
               {3601, "1 h"},
               {kDay - 1, "23 h"},
               {kDay, "yesterday"},
               {2 * kDay, "2 days"},
               {30 * kDay - 1, "29 days"},
               {30 * kDay, "1 months"},
               {360 * kDay, "1 years"},
               {800 * kDay, "2 years"}};
  for (auto& c : cases) EXPECT_EQ(TimeUtils::FormatTime(TimeUtils::ServerTime() - c.age), c.text);
  EXPECT_EQ(TimeUtils::GetTimeDesc(65), "1 min 5 s");
  // Hours go on past a day, 90000 / 3600 = 25, and a placeholder without a value stays in the
  // text.
  EXPECT_EQ(TimeUtils::GetTimeDesc(90000), "25 h {3}");
}

TEST_F(TimeUtilsTest, RangesThatOnlyTouchDontMeet) {
  // The end of a range does not belong to it, so one may begin where another ends.
  EXPECT_FALSE(TimeUtils::HaveIntersectTime(0, 10, 10, 20));
  EXPECT_TRUE(TimeUtils::HaveIntersectTime(0, 10, 5, 8));
  EXPECT_TRUE(TimeUtils::HaveIntersectTime(5, 15, 0, 10));
}

}  // namespace
