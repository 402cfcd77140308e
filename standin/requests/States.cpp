/*
 * Keeps effects that last for a time in the player's list of states, one entry for each effect.
 * Items and other features lengthen them through Extend, which also tells the client, while a new
 * player's first shield is set silently. EndStates removes what is over and pushes each ended
 * state, and OfStates hands the running ones with a value to the buffs. The shield is one of these
 * states, and its functions look it up and end it through the same list.
 */
#include "standin/requests/States.h"

#include "net/ProtoDef.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/requests/Shield.h"

namespace {

constexpr int Protection = 1051026;

// Adds the state when it is missing, with an end time of 0, which Prolong takes for one that is
// over. Code that merely asks should search the list instead, as IsUp does.
pb::UserStateMsg& StateOf(Player& player, int effect) {
  auto& states = *player.state.mutable_statelist()->mutable_userstatelist();
  for (pb::UserStateMsg& state : states) {
    if (state.effectid() == effect) return state;
  }
  pb::UserStateMsg& state = *states.Add();
  state.set_effectid(effect);
  return state;
}

void Prolong(Player& player, int effect, int value, int64_t seconds) {
  constexpr int Personal = 3;
  pb::UserStateMsg& state = StateOf(player, effect);
  // A state that is over starts anew from now, otherwise the time is added to its end. At 1000
  // with 600 seconds it ends at 1600. Another 600 at 1200 moves the end to 2200 and leaves the
  // start at 1000.
  if (state.endtime() <= player.now) {
    state.set_starttime(static_cast<int32_t>(player.now));
    state.set_endtime(state.starttime());
  }
  // The value is replaced, not added up; only the time grows.
  state.set_effectvalue(value);
  state.set_endtime(Player::Moment(state.endtime() + seconds));
  state.set_original(Personal);
}

// Effect and value are template arguments, so each entry in the table below is a plain function.
// Two items of 3600 seconds give 7200.
template<int effect, int value>
pb::RewardMsg Start(Player& player, const ItemUse& use) {
  States::Extend(player, effect, value, use.value * use.count);
  return {};
}

const ItemEffects effects{
    {Protection, Start<Protection, 0>}, {1051027, Start<1051027, 0>},    {1050220, Start<1050220, 1000>},
    {1050230, Start<1050230, 1000>},    {1050010, Start<1050010, 500>},  {1050290, Start<1050290, 3000>},
    {1050130, Start<1050130, 2000>},    {1050200, Start<1050200, 5000>},
};

// Nobody attacks a new city at first.
void Begin(Player& player) {
  constexpr int64_t Days = 3;
  // Prolong and not Extend, so no message is pushed at the beginning.
  Prolong(player, Protection, 0, Days * 86400);
}

const Beginning beginning{"states", Begin};

// Tells it once that an effect is over.
void EndStates(Player& player) {
  auto& states = *player.state.mutable_statelist()->mutable_userstatelist();
  for (int i = states.size(); i-- > 0;) {
    // A state that ends exactly now stays until the next second, though IsUp and OfStates already
    // take it for over.
    if (states[i].endtime() >= player.now) continue;
    player.Push(ProtoDef::PUSH_USERSTATE, states[i]);
    states.DeleteSubrange(i, 1);
  }
}

const Due ending{EndStates};

// A shield changes no number.
Amounts OfStates(const Player& player) {
  Amounts buffs;
  for (const pb::UserStateMsg& state : player.state.statelist().userstatelist()) {
    if (state.effectvalue() != 0 && state.endtime() > player.now) {
      buffs.emplace_back(state.effectid(), state.effectvalue());
    }
  }
  return buffs;
}
constexpr int kState = 6;
const Buffs::Source states{kState, OfStates};

}  // namespace

void States::Extend(Player& player, int effect, int value, int64_t seconds) {
  Prolong(player, effect, value, seconds);
  player.Push(ProtoDef::PUSH_USERSTATE, StateOf(player, effect));
}

bool Shield::IsUp(Player& player) {
  return std::ranges::any_of(player.state.statelist().userstatelist(), [&](const pb::UserStateMsg& state) {
    return state.effectid() == Protection && state.endtime() > player.now;
  });
}

void Shield::End(Player& player) {
  if (!IsUp(player)) return;
  // One second back, because EndStates keeps a state whose end is now. That call then removes the
  // shield and tells the client.
  StateOf(player, Protection).set_endtime(static_cast<int32_t>(player.now) - 1);
  EndStates(player);
}
