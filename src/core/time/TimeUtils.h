// The clock of the game server, and times as texts.
//
// The server's time arrives with the login reply and with every heartbeat; in between the clock runs on the
// device's real time, which no change of the device's clock moves. It can be read in two ways, and each
// feature keeps to one: right after a setting `ServerTime` is one second ahead of `GetCurrentTimeSec`. Until
// the first setting the device's clock stands in.
#pragma once

#include <cstdint>
#include <string>

#include "engine/values/Clock.h"

class TimeUtils {
 public:
  // Callable from any thread, as are the readings.
  static void SetServerTime(int timeSec);
  static int ServerTime();
  static int GetCurrentTimeSec();
  static int64_t GetCurrentTimeMilliseconds();
  static DateTime CurTime();  // UTC

  // The device's own clock, in UTC.
  static int64_t GetLocalTimeMilliseconds(bool bflag);  // true: seconds
  static int UnixTimeStamp();
  static bool isMaintance(int time) { return time >= UnixTimeStamp(); }
  static int GetLocalDate();  // day of the month where the device is

  // Ranges that only touch don't meet.
  static bool HaveIntersectTime(int startTimeA, int endTimeA, int startTimeB, int endTimeB);

  // Durations in seconds
  static std::string FormatNumberTo2BitNumber(int num);
  static std::string FormatSecondsToHhmmss(int seconds);  // 100:00:00
  static std::string GetTimeTwoDesc(int seconds);         // 1d 01:01:01, 01:01:01 or 01:01
  static std::string GetDDHHMMSS(int seconds) { return GetTimeTwoDesc(seconds); }
  static std::string GetTimeHHMMSS(int seconds);         // the same without the days
  static std::string GetTimeDesc(int seconds);           // in words
  static std::string FormatTimeWithDay(int64_t time);    // 1D 01:01:01
  static std::string FormatTimeWithNoDay(int64_t time);  // 01:01:01

  // Unix seconds as dates
  static std::string GetTimeSecondsDes(int endTime);  // 2024-02-29 13:05:00, UTC
  static std::string GetTimeSeconds_LocalZone_Des(int endTime);
  static std::string GetTimeSecondsWithComma(int endTime);  // 2024.02.29, UTC
  // The full hour of the server's day; hour 0 is the midnight to come.
  static std::string GetDate(int hour);
  // The midnight that begins the next such day, from tomorrow on. 0 is Sunday.
  static std::string GetDateByDayofWeek(int week);
  static std::string GetWeekDay(DateTime dt);
  // How long ago it was, in words.
  static std::string FormatTime(int time, bool includeTime = false);
};
