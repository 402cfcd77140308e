/*
 * Writes days and whole hours from one day up, so 284400 seconds give 3 and 7, and a clock text
 * below.
 */
#include "core/time/TimeLeft.h"

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"

std::string TimeLeft(int seconds) {
  constexpr int kHour = 3600, kDay = 24 * kHour;
  if (seconds < kDay) return TimeUtils::GetDDHHMMSS(seconds);
  return Text::Format(Language::GetLang("time_days_hours"), seconds / kDay, seconds % kDay / kHour);
}
