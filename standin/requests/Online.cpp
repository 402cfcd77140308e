// The gift for being online: every few minutes a small one.
#include "net/ProtoDef.h"
#include "standin/Requests.h"

namespace {

// One day count in the player's state holds the time from which the next gift can be taken: the
// beginning sets it, and Take checks it, moves it on and pushes it before it pays out.
constexpr int kCount = 17, kFirstAfter = 90, kNextAfter = 600;  // seconds
constexpr int kFood = 1000001, kWood = 1000002;

pb::DayCountMsg& Next(Player& player) {
  for (pb::DayCountMsg& count : *player.state.mutable_daycounts()) {
    if (count.type() == kCount) return count;
  }
  pb::DayCountMsg& count = *player.state.add_daycounts();
  count.set_type(kCount);
  return count;
}

const Beginning first{"online", [](Player& player) { Next(player).set_value(player.now + kFirstAfter); }};

pb::RewardMsg Take(Player& player, const pb::EmptyReq&) {
  pb::DayCountMsg& next = Next(player);
  if (next.value() > player.now) throw Refusal("the next gift isn't there yet");
  next.set_value(player.now + kNextAfter);
  pb::MultiDayCountMsg changed;
  *changed.add_daycounts() = next;
  player.Push(ProtoDef::PUSH_DAY_COUNT, changed);
  // Whole spans of 600 seconds in the new time pick the gift: 1200 gives 2, which is even, so
  // food; 1800 gives 3, so wood.
  const bool isWood = next.value() / kNextAfter % 2;
  return player.Reward({{isWood ? kWood : kFood, 2000}});
}

const Requests requests{{ProtoDef::ONLINE_REWARD, Take}};

}  // namespace
