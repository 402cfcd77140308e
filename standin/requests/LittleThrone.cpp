// The towers around the throne: what alliances hold them, and the chests that the player's points open.
// Points come with what he kills while the round is fought.
#include <algorithm>

#include "data/tables/EventTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Missions.h"
#include "standin/rules/ItemRules.h"
#include "standin/world/Lands.h"

namespace {

// The chest bits are numbered from 1, as the client numbers the chests in its claims, so bit 0
// stays unused. kRow is the row of ConfEvent that lists the chests' tiers.
constexpr int kEvent = 1400004, kRow = 4, kChests = 24;  // type of role data: a bit for each chest

int Waiting(Player& player);
const TimedEvent event{{.id = kEvent, .waiting = Waiting}};

// Finds the role data of the chests or adds it. The type is set on both paths, since a new entry
// would otherwise not be found by the next call. The reference goes into the player's state, so
// writes through it are kept.
pb::RoleDataMsg& Chests(Player& player) {
  auto& all = *player.state.mutable_roledatas();
  auto found = std::ranges::find(all, kChests, &pb::RoleDataMsg::type);
  pb::RoleDataMsg& chests = found == all.end() ? *all.Add() : *found;
  chests.set_type(kChests);
  return chests;
}
// Stores the bits and pushes this one entry, so that the client sees the change without asking for
// it.
void SetChests(Player& player, int64_t bits) {
  Chests(player).set_value(bits);
  pb::MultiRoleDataMsg changed;
  *changed.add_roledatas() = Chests(player);
  player.Push(ProtoDef::PUSH_ROLE_DATA, changed);
}
bool IsTaken(Player& player, int chest) {
  return (Chests(player).value() >> chest & 1) != 0;
}

// A new round begins without points and with all chests closed.
pb::KingWarActivityUIResp& Round(Player& player) {
  // The window's start and end together identify the round: if both match what is kept, its score
  // stands. With a window of 604800 seconds a seventh is 86400, so the reward time falls one day
  // before the end.
  constexpr int kShared = 7;  // the last seventh is for giving out what was won
  pb::KingWarActivityUIResp& round = player.Kept<pb::KingWarActivityUIResp>();
  const TimedEvent::Window window = TimedEvent::WindowOf(player, kEvent);
  if (round.starttime() == window.start && round.endtime() == window.end) return round;
  // Pushed just when some chest was open, as otherwise the client has nothing to correct.
  if (Chests(player).value() != 0) SetChests(player, 0);
  round.Clear();
  round.set_starttime(static_cast<int32_t>(window.start));
  round.set_endtime(static_cast<int32_t>(window.end));
  round.set_rewardtime(static_cast<int32_t>(window.end - (window.end - window.start) / kShared));
  return round;
}

// The first number of a tier is the points it takes, the second the row of its reward. Without the
// event's row the list is empty and there are no chests.
std::vector<std::vector<int>> Tiers() {
  auto* row = ServerTable<ConfEvent>().dict.TryGetValue(kRow);
  return NumberLists(row ? row->Param1 : "");
}

// Counts the chests that are reached but not yet taken. The number is raised on the left of the
// &&, so that it keeps step with the tiers even when a chest is already taken.
int Waiting(Player& player) {
  int chest = 0;
  return static_cast<int>(std::ranges::count_if(Tiers(), [&](const std::vector<int>& tier) {
    return !IsTaken(player, ++chest) && Round(player).score() >= tier[0];
  }));
}

// Towers change hands every few hours; one is always free.
pb::KingWarActivityUIResp Tell(Player& player, const pb::EmptyReq&) {
  constexpr int kHeld = 3 * 3600;
  // A copy, so that the towers added below don't pile up in the kept round.
  pb::KingWarActivityUIResp told = Round(player);
  const auto& alliances = Lands::Alliances();
  size_t turn = static_cast<size_t>(player.now / kHeld);
  for (const auto& tower : ServerTable<ConfWorldBuilding>().dict) {
    pb::KingWarTowerOccupy& occupied = *told.add_alliances();
    const std::vector<int> place = NumberList(tower.Position);
    occupied.mutable_point()->set_x(place[0]);
    occupied.mutable_point()->set_y(place[1]);
    occupied.set_pointid(tower.Id);
    // The turn moves on with each tower, before the test for the start. From turn 10 the towers
    // get 11, 12, 13 and 14, and the second is free because 12 divides by 4. Before the round
    // starts no tower has a holder.
    if (++turn % 4 == 0 || player.now < told.starttime()) continue;
    const Lands::Alliance& holder = alliances[turn % alliances.size()];
    occupied.mutable_alliance()->set_allianceid(holder.id);
    occupied.mutable_alliance()->set_tag(holder.tag);
    occupied.mutable_alliance()->set_name(holder.name);
    occupied.set_isoccupyed(turn % 4 != 1);
  }
  return told;
}

pb::RewardMsg Claim(Player& player, const pb::Int32Req& request) {
  const auto tiers = Tiers();
  const int chest = request.param();
  if (chest < 1 || chest > std::ssize(tiers)) throw Refusal("there is no such chest");
  const std::vector<int>& tier = tiers[static_cast<size_t>(chest) - 1];
  // Asked before the bits are read, because Round closes the chests of a former round.
  if (Round(player).score() < tier[0]) throw Refusal("the chest is still closed");
  if (IsTaken(player, chest)) throw Refusal("the chest is empty");
  // Chest 3 adds 8 to the bits. The one is 64 bits wide, like the value, so the shift isn't done
  // in a plain int.
  SetChests(player, Chests(player).value() | int64_t{1} << chest);
  return player.Reward(*RewardRules::Get().rewards.Find(tier[1]));
}

void Score(Player& player, int64_t points) {
  pb::KingWarActivityUIResp& round = Round(player);
  // Points count from the start up to the reward time; what is killed in the last seventh changes
  // nothing.
  if (player.now < round.starttime() || player.now >= round.rewardtime()) return;
  // Compared with the count after the points are added, so the event is announced when a tier is
  // crossed and not at every kill.
  const int waited = Waiting(player);
  round.set_score(round.score() + points);
  if (Waiting(player) != waited) TimedEvent::Announce(player);
}

const Missions::Listener kills{[](Player& player, Missions::Goal goal, int monster, int64_t count) {
  if (goal != Missions::Hunt) return;
  auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(monster);
  if (row) Score(player, row->EventScore * count);
}};

std::string Points(Player& player, std::istringstream& words) {
  int64_t points = 0;
  words >> points;
  Score(player, points);
  return std::to_string(Round(player).score());
}
const Command points{"towers", "towers 5000: points in the war for the towers", Points};

// Sets the bits without a push, unlike SetChests.
const Beginning none{"little throne", [](Player& player) { Chests(player).set_value(0); }};
const Requests requests{{ProtoDef::LITTLE_THRONE_TOWER_OPEN_UI, Tell},
                        {ProtoDef::LITTLE_THRONE_TOWER_GET_REWARD, Claim}};

}  // namespace
