// While the towers are fought for, the player's points open five chests. Points come with attacks, and with
// what he hunts.
#include <algorithm>

#include "data/tables/EventTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Events.h"
#include "standin/Requests.h"
#include "standin/RoleDatas.h"
#include "standin/Rules.h"
#include "standin/requests/Missions.h"
#include "standin/rules/ItemRules.h"
#include "standin/throne/Throne.h"

namespace {

constexpr int kTaken = 24;  // type of role data: a bit for each chest

// Chests count from 1, so bit 0 stays unused: with chests 1 and 3 taken the value is 2 + 8 = 10.
bool IsTaken(Player& player, int chest) {
  return (RoleDatas::Of(player, kTaken).value() >> chest & 1) != 0;
}

// Outside the little battle this is 0 even while the player's points are still kept, so his chests
// count as closed then.
int64_t Score(Player& player) {
  return Throne::Now(player) == Throne::SmallBattle ? Throne::PointsOf(player, player.state.gameuid()) : 0;
}

// In a tier the first number is the points it needs and the second the row of its reward. A
// chest's number is its place in this list plus one.
std::vector<std::vector<int>> Tiers() {
  constexpr int kThroneWar = 4;
  auto* row = ServerTable<ConfEvent>().dict.TryGetValue(kThroneWar);
  return NumberLists(row ? row->Param1 : "");
}

pb::KingWarActivityUIResp Tell(Player& player, const pb::EmptyReq&) {
  pb::KingWarActivityUIResp told;
  told.set_score(Score(player));
  told.set_starttime(static_cast<int32_t>(Throne::Begin(player)));
  told.set_endtime(static_cast<int32_t>(Throne::End(player)));
  // From this moment on Earn adds nothing more, though chests can still be claimed until the phase
  // ends.
  told.set_rewardtime(told.endtime() - Throne::kShared);
  for (const pb::KingBuildStateInfo& tower : Throne::All(player)) {
    // All hands out a reference to the kept list, so comparing addresses finds the entry at place
    // 0.
    if (&tower == &Throne::All(player)[0]) continue;  // the throne
    pb::KingWarTowerOccupy& occupied = *told.add_alliances();
    *occupied.mutable_point() = tower.point();
    // A tower that nobody holds is still told, with its place alone.
    if (!tower.has_allianceid()) continue;
    occupied.set_isoccupyed(true);
    occupied.mutable_alliance()->set_allianceid(tower.allianceid().allianceid());
    occupied.mutable_alliance()->set_name(tower.allianceid().alliancename());
    occupied.mutable_alliance()->set_tag(tower.allianceid().allianceiconid());
  }
  return told;
}

pb::RewardMsg Claim(Player& player, const pb::Int32Req& request) {
  const auto tiers = Tiers();
  const int chest = request.param();
  // Has to come before the tier is read, as the number comes from the client and is used as an
  // index.
  if (chest < 1 || chest > std::ssize(tiers)) throw Refusal("there is no such chest");
  const std::vector<int>& tier = tiers[static_cast<size_t>(chest) - 1];
  if (Score(player) < tier[0]) throw Refusal("the chest is still closed");
  if (IsTaken(player, chest)) throw Refusal("the chest is empty");
  // The bit is set before the reward is given, so a second request for the same chest is refused.
  // Taking chest 2 after chest 1 turns 2 into 6.
  RoleDatas::Set(player, kTaken, RoleDatas::Of(player, kTaken).value() | int64_t{1} << chest);
  return player.Reward(*RewardRules::Get().rewards.Find(tier[1]));
}

void Earn(Player& player, int64_t points) {
  // Points count in the little battle alone, and not in its last 180 seconds.
  if (Throne::Now(player) != Throne::SmallBattle || player.now >= Throne::End(player) - Throne::kShared)
    return;
  // Counted before and after the points are added, so the event is announced when a further chest
  // opens and not at each gain. With tiers at 1000 and 5000, going from 900 to 1200 announces it,
  // and from 1200 to 2000 doesn't.
  const int waited = Throne::WaitingChests(player);
  pb::KingCityIntegral& own = player.Kept<pb::KingCityIntegral>();
  own.set_integral2type3(own.integral2type3() + points);
  if (Throne::WaitingChests(player) != waited) TimedEvent::Announce(player);
}

const Missions::Listener kills{[](Player& player, Missions::Goal goal, int monster, int64_t count) {
  if (goal != Missions::Hunt) return;
  auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(monster);
  // A hunted monster without a row in the table brings nothing.
  if (row) Earn(player, row->EventScore * count);
}};

std::string Points(Player& player, std::istringstream& words) {
  int64_t points = 0;
  words >> points;
  // The command goes through Earn and so is bound to the same phase and time; words that aren't a
  // number add 0.
  Earn(player, points);
  return std::to_string(Score(player));
}
const Command points{"points", "points 5000: in the fight for the towers", Points};

const Beginning none{"chests of the towers",
                     [](Player& player) { RoleDatas::Of(player, kTaken).set_value(0); }};
const Requests requests{{ProtoDef::LITTLE_THRONE_TOWER_OPEN_UI, Tell},
                        {ProtoDef::LITTLE_THRONE_TOWER_GET_REWARD, Claim}};

}  // namespace

void Throne::CloseChests(Player& player) {
  if (RoleDatas::Of(player, kTaken).value() != 0) RoleDatas::Set(player, kTaken, 0);
  player.Kept<pb::KingWarBoxAppointResp>().clear_items();  // nor have those of the alliance been given
}

int Throne::WaitingChests(Player& player) {
  int chest = 0;
  return static_cast<int>(std::ranges::count_if(Tiers(), [&](const std::vector<int>& tier) {
    // The chest's number has to advance with each tier, so the increment stands in the first
    // operand, which is evaluated even when the chest has been taken.
    return !IsTaken(player, ++chest) && Score(player) >= tier[0];
  }));
}
