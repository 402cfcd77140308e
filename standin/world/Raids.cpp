#include "standin/world/Raids.h"

#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/world/Legs.h"
#include "standin/world/Map.h"

namespace {

using March = pb::WorldMarchResp;

void Tell(Player& player, const March& march) {
  player.Push(ProtoDef::PUSH_WORLDMARCHRESP, march);
  pb::WatchTowerResp seen;
  seen.set_marchid(march.marchid());
  seen.set_leaderid(march.marchid());
  seen.set_marchtype(march.type());
  seen.set_marchstate(march.marchstate());
  seen.set_starttime(march.starttime());
  seen.set_endtime(march.endtime());
  seen.set_marchendtime(march.endtime());
  seen.set_armynum(static_cast<int32_t>(march.totalarmy()));
  pb::WatchTowerPlayer& enemy = *seen.mutable_srcplayer();
  enemy.set_uid(march.owneruid());
  enemy.set_name(march.ownername());
  enemy.set_allianceid(march.owner().aid());
  enemy.set_alliancetag(march.owner().tag());
  enemy.set_head(march.owner().head());
  enemy.set_x(march.owner().x());
  enemy.set_y(march.owner().y());
  pb::WatchTowerPlayer& own = *seen.mutable_targetplayer();
  own.set_uid(player.state.gameuid());
  own.set_name(player.state.general().name());
  own.set_x(player.state.x());
  own.set_y(player.state.y());
  player.Push(ProtoDef::PUSH_NEW_WATCH_TOWER, seen);
}

// It looks at the walls, and goes home.
void Go(Player& player) {
  March& march = player.Kept<March>();
  if (march.marchid() == 0 || player.now < march.endtime()) return;
  if (march.marchstate() == March::MARCHING) {
    const pb::MarchPoint home = march.startpoint(), here = march.targetpoint();
    SetOut(march, March::RETURNING, here, home, player.now, march.endtime() - march.starttime());
    return Tell(player, march);
  }
  march.set_marchstate(March::ARRIVED_HOME);
  Tell(player, march);
  march.Clear();
}

const Due due(Go);

}  // namespace

bool Raids::Begin(Player& player) {
  const pb::WorldPointMsg own = WorldMapRules::OwnCity(player);
  March& march = player.Kept<March>();
  if (march.marchid() != 0) return true;
  constexpr int kReach = 3;
  for (int x = -kReach; x <= kReach; ++x) {
    for (int y = -kReach; y <= kReach; ++y) {
      for (const pb::WorldPointMsg& point :
           WorldMapRules::Grid(player, own.k(), own.point().x() + x * WorldMapRules::kGrid,
                               own.point().y() + y * WorldMapRules::kGrid)) {
        if (point.pointtype() != pb::WorldPointMsg::PLAYER_CITY || point.owner().uid() == own.owner().uid()) {
          continue;
        }
        march.set_marchid(player.now);
        march.set_type(March::BATTLE);
        *march.mutable_owner() = point.owner();
        march.set_owneruid(point.owner().uid());
        march.set_ownername(point.owner().name());
        march.set_allianceid(point.owner().aid());
        *march.mutable_targetpointinfo() = own;
        march.add_heroes(point.owner().head());
        pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
        troop.set_type(1);
        troop.set_num(2000);
        march.set_totalarmy(troop.num());
        constexpr int kSeconds = 60;
        SetOut(march, March::MARCHING, PlaceOf(point), PlaceOf(own), player.now, kSeconds);
        Tell(player, march);
        return true;
      }
    }
  }
  return false;
}

std::optional<pb::WorldMarchResp> Raids::Current(Player& player) {
  const March& march = player.Kept<March>();
  return march.marchid() != 0 ? std::optional(march) : std::nullopt;
}
