/*
 * Sets the counts of the day back to 0 when the player's clock has reached another day, and tells
 * the client in one message.
 */
#include "standin/DayCounts.h"

#include <algorithm>

namespace {

auto& Functions() {
  static std::vector<void (*)(Player&)> functions;
  return functions;
}

}  // namespace

DayCounts::Midnight::Midnight(void (*function)(Player&)) {
  Functions().push_back(function);
}

void DayCounts::BeginDay(Player& player) {
  constexpr int64_t kDay = 86400;
  pb::Int64Req& day = player.Kept<pb::Int64Req>("day");
  // The day is kept with the player, so several days away bring one reset.
  if (day.param() == player.now / kDay) return;
  day.set_param(player.now / kDay);
  constexpr int kNextGifts[] = {17, 1000};  // these are no counts, but times
  pb::MultiDayCountMsg changed;
  for (pb::DayCountMsg& count : *player.state.mutable_daycounts()) {
    if (std::ranges::count(kNextGifts, count.type()) > 0) continue;
    count.set_value(0);
    *changed.add_daycounts() = count;
  }
  player.Push(ProtoDef::PUSH_DAY_COUNT, changed);
  // Called after the reset, which would otherwise wipe what they set.
  for (auto function : Functions()) function(player);
}
