/*
 * Gathers the marches that concern the player from the registered sources and keeps the client's
 * watch tower list in step with them. Constructing a Lookout adds a source; All asks each one
 * anew, and the other queries filter what All returns. Tell turns each march into a tower entry
 * with See, compares it with the entry kept in the login message, and pushes what is new, changed
 * or gone. That kept list is the only memory between two calls, so it has to match what was
 * pushed.
 */
#include "standin/world/Lookout.h"

#include <algorithm>

#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/world/Bosses.h"
#include "standin/world/Rallies.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

// A static inside a function is built when it is first used, so Lookout objects at file scope
// elsewhere can register before this file's own statics exist.
auto& Sources() {
  static std::vector<void (*)(Player&, Lookout::Marches&)> all;
  return all;
}

void Describe(const pb::SimpleUserProfileResp& profile, pb::WatchTowerPlayer& shown) {
  shown.set_uid(profile.uid());
  shown.set_name(profile.name());
  shown.set_allianceid(profile.aid());
  shown.set_alliancetag(profile.tag());
  shown.set_head(profile.head());
  shown.set_headurl(profile.headurl());
  shown.set_headskin(profile.headskin());
  shown.set_level(profile.level());
  shown.set_mainlev(profile.buildlevel());
}

// A camp is known by the bandit who is next.
void DescribeBandit(const Point& camp, pb::WatchTowerPlayer& shown) {
  if (camp.rallybossidlist().empty()) return;
  auto* bandit = ServerTable<ConfMapBandit>().dict.TryGetValue(static_cast<int>(camp.rallybossidlist(0)));
  if (!bandit) return;
  shown.set_uid(bandit->Id);
  shown.set_name(std::to_string(bandit->Name));
  shown.set_level(bandit->Level);
}

// A called boss is known by his row, and not by who has called him.
void DescribeBoss(const Point& target, pb::WatchTowerPlayer& shown) {
  if (target.pointtype() != Point::ALLIANCE_BOSS && target.pointtype() != Point::ROOKIE_BOSS) return;
  const Bosses::Facts boss = Bosses::Of(target);
  // See has already copied the owner's profile in, so whoever called the boss has to be wiped
  // before the row's id and name go in.
  shown.Clear();
  shown.set_uid(boss.row);
  shown.set_name(std::to_string(boss.name));
}

// The order of the steps for the target counts: the owner's profile goes in first, a building,
// bandit or boss then writes over it, and the tile follows last because DescribeBoss clears the
// whole entry.
pb::WatchTowerResp See(const March& march) {
  constexpr int kSoldiers = 200000;
  pb::WatchTowerResp seen;
  Describe(march.owner(), *seen.mutable_srcplayer());
  seen.mutable_srcplayer()->set_x(march.startpoint().x());
  seen.mutable_srcplayer()->set_y(march.startpoint().y());
  const Point& target = march.targetpointinfo();
  Describe(target.owner(), *seen.mutable_targetplayer());
  if (target.abuildid() > 0) seen.mutable_targetplayer()->set_uid(target.abuildid());
  DescribeBandit(target, *seen.mutable_targetplayer());
  DescribeBoss(target, *seen.mutable_targetplayer());
  seen.mutable_targetplayer()->set_x(target.point().x());
  seen.mutable_targetplayer()->set_y(target.point().y());
  seen.set_pointtype(target.pointtype());
  seen.set_marchid(march.marchid());
  // A march without a team is its own leader.
  seen.set_leaderid(march.teamid() > 0 ? march.teamid() : march.marchid());
  seen.set_marchtype(march.type());
  seen.set_marchstate(march.marchstate());
  seen.set_starttime(march.starttime());
  seen.set_endtime(march.endtime());
  // Stays the march's own end even when the rally's times replace the other two below.
  seen.set_marchendtime(march.endtime());
  if (march.marchstate() == March::RALLY_ASSEMBLED) {  // what counts is when it sets out
    seen.set_starttime(march.rallystarttime());
    seen.set_endtime(march.rallyendtime());
  }
  seen.set_armynum(static_cast<int32_t>(march.totalarmy()));
  seen.set_rallymaxtroop(Rallies::kPlaces);
  seen.set_rallymaxarmy(Rallies::kSoldiers);
  seen.set_reinforcemaxarmy(kSoldiers);
  seen.set_rallytype(march.rallytype());
  return seen;
}

// The map hears of the player's own marches by itself.
void Show(Player& player, const March& march) {
  if (march.owneruid() != player.state.gameuid()) player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
}

bool IsOnItsWay(const March& march) {
  return march.marchstate() == March::MARCHING || march.marchstate() == March::RETURNING;
}

const Due due(Lookout::Tell);

}  // namespace

Lookout::Marches Lookout::All(Player& player) {
  Marches seen;
  for (auto look : Sources()) look(player, seen);
  return seen;
}

Lookout::Lookout(void (*look)(Player&, Marches&)) {
  Sources().push_back(look);
}

// What was told stands in the login's list.
void Lookout::Tell(Player& player) {
  auto& told = *player.Kept<pb::LoginPushMsg>().mutable_watchtowerlist();
  const Marches marches = All(player);
  for (const March& march : marches) {
    const pb::WatchTowerResp seen = See(march);
    auto known = std::ranges::find(told, march.marchid(), &pb::WatchTowerResp::marchid);
    // Equal bytes mean that nothing the tower shows has changed, so a repeated call pushes
    // nothing.
    if (known != told.end() && known->SerializeAsString() == seen.SerializeAsString()) continue;
    (known != told.end() ? *known : *told.Add()) = seen;
    if (IsOnItsWay(march)) Show(player, march);
    player.Push(ProtoDef::PUSH_NEW_WATCH_TOWER, seen);
  }
  // Backwards, so that deleting entry i doesn't shift those still to be looked at.
  for (int i = told.size() - 1; i >= 0; --i) {
    if (std::ranges::count(marches, told[i].marchid(), &March::marchid) > 0) continue;
    // The sources no longer have this march, so a bare one is made up from the kept entry. Its
    // owner is needed because Show goes by him to leave out the player's own.
    March gone;
    gone.set_marchid(told[i].marchid());
    gone.set_marchstate(March::ARRIVED_HOME);
    gone.set_owneruid(told[i].srcplayer().uid());
    Show(player, gone);
    told[i].set_marchstate(March::ARRIVED_HOME);
    player.Push(ProtoDef::PUSH_NEW_WATCH_TOWER, told[i]);
    told.DeleteSubrange(i, 1);
  }
}

Lookout::Marches Lookout::OnTheirWay(Player& player) {
  Marches marches = All(player);
  std::erase_if(marches, [&](const March& march) {
    return !IsOnItsWay(march) || march.owneruid() == player.state.gameuid();
  });
  return marches;
}

std::optional<pb::WorldMarchResp> Lookout::Find(Player& player, int64_t id) {
  for (March& march : All(player)) {
    // The list is a temporary, so the match can be moved out of it. Changing the result changes
    // nothing in the list of whoever supplied it.
    if (march.marchid() == id) return std::move(march);
  }
  return std::nullopt;
}

Lookout::Marches Lookout::Team(Player& player, int64_t leader) {
  Marches marches = All(player);
  std::erase_if(marches,
                [=](const March& march) { return march.marchid() != leader && march.teamid() != leader; });
  return marches;
}
