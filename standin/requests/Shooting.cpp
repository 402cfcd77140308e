// The shooting game's monsters, which stand beside the city, and what the duels with them bring. Their boss
// comes once enough of them are beaten.
#include "data/tables/MiniGameTables.h"
#include "net/ProtoDef.h"
#include "proto/CowboyMsg.pb.h"
#include "standin/DayCounts.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/rules/ItemRules.h"

namespace {

// Keeps the monsters of a shooting game and pays for the duels won. Begin places the first ones,
// Send adds one that the client picks once the waiting time is over, and Beat removes the loser,
// gives its reward and counts a step towards the boss. They share one kept message with the
// standing monsters, the next update time, the day's reward counts and the boss steps, and Tell
// pushes it whole.
constexpr int kOrdinary = 1;

void Add(Player& player, int monster, int x, int y) {
  auto& state = player.Kept<pb::CowboyInfoResp>();
  pb::CowboyMonsterInfo& added = *state.add_monsterlist();
  added.set_monsterid(monster);
  added.set_x(x);
  added.set_y(y);
  // This restarts the wait that Send checks, also when the new monster is a boss.
  state.set_nextupdatetime(Player::Moment(player.now + ParameterNumber("CowBoyShootRefresh")));
}

void Tell(Player& player) {
  player.Push(ProtoDef::WIDE_SHOOTING_INFO, player.Kept<pb::CowboyInfoResp>());
}

// Where is the client's choice among the places that the table has.
pb::EmptyResp Send(Player& player, const pb::CowboyMonsterInfo& wanted) {
  const auto& state = player.Kept<pb::CowboyInfoResp>();
  if (state.nextupdatetime() > player.now) throw Refusal("no monster is due");
  if (!ServerTable<ConfCowboyShoot>().dict.contains(wanted.monsterid())) throw Refusal("no such monster");
  const std::vector<std::vector<int>> places = NumberLists(Parameter("CowBoyShootPos"));
  if (std::ranges::count(places, std::vector{wanted.x(), wanted.y()}) == 0) throw Refusal("no such place");
  // Beat finds a monster by its place alone, so two may not share one.
  for (const pb::CowboyMonsterInfo& other : state.monsterlist()) {
    if (other.x() == wanted.x() && other.y() == wanted.y()) throw Refusal("the place is taken");
  }
  Add(player, wanted.monsterid(), wanted.x(), wanted.y());
  Tell(player);
  return {};
}

bool IsTaken(Player& player, const std::vector<int>& place) {
  return std::ranges::any_of(player.Kept<pb::CowboyInfoResp>().monsterlist(),
                             [&](auto& other) { return other.x() == place[0] && other.y() == place[1]; });
}

// Takes the first row that isn't ordinary and the first free place for it. Returning from the
// inner loop ends both, so one boss comes at most.
void SendBoss(Player& player) {
  for (const ConfCowboyShoot::Item& row : ServerTable<ConfCowboyShoot>().dict) {
    if (row.type == kOrdinary) continue;
    for (const std::vector<int>& place : NumberLists(Parameter("CowBoyShootPos"))) {
      if (place.size() == 2 && !IsTaken(player, place)) return Add(player, row.Id, place[0], place[1]);
    }
  }
}

pb::EmptyResp Beat(Player& player, const pb::CowboyResultReq& duel) {
  auto& state = player.Kept<pb::CowboyInfoResp>();
  auto& standing = *state.mutable_monsterlist();
  const auto beaten = std::ranges::find_if(
      standing, [&](auto& monster) { return monster.x() == duel.x() && monster.y() == duel.y(); });
  if (!duel.result() || beaten == standing.end()) throw Refusal("nobody was beaten there");
  // The row is looked up before the erase, which destroys the monster that names it.
  const ConfCowboyShoot::Item& row = ServerTable<ConfCowboyShoot>().dict.at(beaten->monsterid());
  standing.erase(beaten);
  if (row.type == kOrdinary) {
    // Past the day's limit a win brings no reward but still counts as a step towards the boss.
    if (state.todayrewardtime() < ParameterNumber("CowBoyShootRewardTimes")) {
      player.Give(RewardOf(row.Reward));
      state.set_todayrewardtime(state.todayrewardtime() + 1);
    }
    const int steps = ParameterNumber("CowBoyShootBoss");
    if (state.bossstep() < steps) {
      state.set_bossstep(state.bossstep() + 1);
      // Steps stop at the limit, so this holds once per round: with a limit of 5 the fifth win
      // calls the boss, and a sixth adds nothing until a boss's defeat sets 0.
      if (state.bossstep() == steps) SendBoss(player);
    }
  } else {
    if (state.todaybossrewardtime() < ParameterNumber("CowBoyShootBossRewardTimes")) {
      player.Give(RewardOf(row.Reward));
      state.set_todaybossrewardtime(state.todaybossrewardtime() + 1);
    }
    state.set_bossstep(0);
  }
  Tell(player);
  return {};
}

void Begin(Player& player) {
  const std::vector<std::vector<int>> places = NumberLists(Parameter("CowBoyShootPos"));
  size_t next = 0;
  for (const ConfCowboyShoot::Item& row : ServerTable<ConfCowboyShoot>().dict) {
    // The counter also picks the place, so the first two rows get the first two places.
    if (next < 2 && next < places.size() && places[next].size() == 2) {
      Add(player, row.Id, places[next][0], places[next][1]);
      ++next;
    }
  }
}

const Beginning beginning{"shooting", Begin};
const Greeting greeting{Tell};
const Requests requests{{ProtoDef::WIDE_SHOOTING_REFRESH_MONSTER, Send},
                        {ProtoDef::WIDE_SHOOTING_RESULT, Beat}};

// New rewards at midnight.
const DayCounts::Midnight midnight{[](Player& player) {
  auto& state = player.Kept<pb::CowboyInfoResp>();
  state.set_todayrewardtime(0);
  state.set_todaybossrewardtime(0);
  Tell(player);
}};

}  // namespace
