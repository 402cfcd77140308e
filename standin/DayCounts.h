// What is counted anew each day: wishes, praise, ...
#pragma once

#include "net/ProtoDef.h"
#include "standin/Player.h"

struct DayCounts {
  // Days that something has begun, as types of our own that the client doesn't know.
  enum LastDay : int { Trainings = 95, Pass, Shooting, Companions, Wishes };
  // Once a day and type.
  static bool BeginsDay(Player& player, LastDay type) {
    constexpr int64_t kDay = 86400;
    pb::DayCountMsg& day = Of(player, type);
    if (day.value() == player.now / kDay) return false;
    day.set_value(player.now / kDay);
    return true;
  }

  static pb::DayCountMsg& Of(Player& player, int type) {
    for (pb::DayCountMsg& count : *player.state.mutable_daycounts()) {
      if (count.type() == type) return count;
    }
    pb::DayCountMsg& count = *player.state.add_daycounts();
    count.set_type(type);
    return count;
  }
  static void Set(Player& player, int type, int64_t value) {
    pb::DayCountMsg& count = Of(player, type);
    count.set_value(value);
    pb::MultiDayCountMsg changed;
    *changed.add_daycounts() = count;
    player.Push(ProtoDef::PUSH_DAY_COUNT, changed);
  }
};
