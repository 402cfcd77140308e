// "3D 4H", and "04:10:05" on the last day: how much time is left, where there is little room.
#pragma once

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"

inline std::string BriefTime(int seconds) {
  constexpr int kHour = 3600, kDay = 24 * kHour;
  if (seconds < kDay) return TimeUtils::GetDDHHMMSS(seconds);
  return Text::Format(Language::GetLang("time_days_hours"), seconds / kDay, seconds % kDay / kHour);
}
