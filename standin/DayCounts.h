// What is counted anew each day: wishes, praise, ...
#pragma once

#include "net/ProtoDef.h"
#include "standin/Player.h"

struct DayCounts {
  // What else a new day brings, once:
  //
  //   const DayCounts::Midnight meetings{[](Player& player) { DayCounts::Set(player, 5, 3); }};
  struct Midnight {
    explicit Midnight(void (*function)(Player&));
  };
  static void BeginDay(Player& player);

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
