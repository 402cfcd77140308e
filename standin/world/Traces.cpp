/*
 * Keeps, for each player, what was taken from points of the map and until when, and changes copies
 * of points to match. Leave writes an entry into the player's kept data and pushes the point;
 * Apply reads the entries back for a grid, drops what is used up, lets Travellers add their marks
 * and puts the player's own staying marches on last. An entry counts only until its time, so a
 * point is whole again without any further step.
 */
#include "standin/world/Traces.h"

#include <algorithm>

#include "net/ProtoDef.h"
#include "proto/db.pb.h"
#include "standin/world/Map.h"
#include "standin/world/Travellers.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

auto& Taken(Player& player) {
  return *player.Kept<pb::DBUserProperties>().mutable_timeuserdatas();
}

pb::DBKey2ValueTime* Find(Player& player, int pointId) {
  for (pb::DBKey2ValueTime& taken : Taken(player)) {
    if (taken.data().key() == pointId && taken.time() > player.now) return &taken;
  }
  return nullptr;
}

// False when it isn't there any more.
bool Mark(Player& player, Point& point) {
  const pb::DBKey2ValueTime* taken = Find(player, point.pointid());
  if (!taken) return true;
  switch (point.pointtype()) {
    case Point::MONSTER:
      return false;
    case Point::RESOURCE:
    case Point::NPC_VISIT:
      // With 1000 in the field and 400 taken, 600 are left; at 0 or below the point is dropped by
      // Apply.
      point.set_amount(point.amount() - taken->data().value());
      return point.amount() > 0;
    case Point::ALLIANCE_BOSS: {
      auto& boss = *point.mutable_expandinfo()->mutable_allianceboss();
      boss.set_currenthp(static_cast<int32_t>(boss.currenthp() - taken->data().value()));
      return boss.currenthp() > 0;
    }
    case Point::ROOKIE_BOSS: {
      auto& boss = *point.mutable_expandinfo()->mutable_rookieboss();
      boss.set_currenthp(static_cast<int32_t>(boss.currenthp() - taken->data().value()));
      return boss.currenthp() > 0;
    }
    case Point::PLAYER_CITY:
      point.set_firetime(static_cast<int32_t>(taken->time()));
      return true;
    default:
      return true;
  }
}

bool Stays(const March& march) {
  return march.marchstate() == March::GATHERING || march.marchstate() == March::ENCAMPING;
}

}  // namespace

void Traces::Leave(Player& player, const pb::WorldPointMsg& point, int64_t amount, int seconds) {
  auto& all = Taken(player);
  // Find passes over expired entries, so without this an old one for the same point would stay
  // beside the new one.
  all.erase(std::remove_if(all.begin(), all.end(), [&](auto& taken) { return taken.time() <= player.now; }),
            all.end());
  pb::DBKey2ValueTime* taken = Find(player, point.pointid());
  if (!taken) taken = all.Add();
  taken->mutable_data()->set_key(point.pointid());
  // Visits add up, and each renews the time of the whole sum: 300 and then 200 make 500, until the
  // seconds of the second visit are over.
  taken->mutable_data()->set_value(taken->data().value() + amount);
  taken->set_time(player.now + seconds);
  Tell(player, point);
}

// A point that At does not find is still pushed, with no more than its id and place.
void Traces::Tell(Player& player, const pb::WorldPointMsg& point) {
  const int x = point.point().x(), y = point.point().y(), kingdom = point.point().k();
  Point now;
  now.set_pointid(point.pointid());
  *now.mutable_point() = point.point();
  now.set_k(kingdom);
  player.Push(ProtoDef::PUSH_WORLDPOINTMSG, WorldMapRules::At(player, kingdom, x, y).value_or(now));
}

void Traces::Apply(Player& player, int gridX, int gridY, std::vector<pb::WorldPointMsg>& points) {
  std::erase_if(points, [&](Point& point) { return !Mark(player, point); });
  Travellers::Apply(player, gridX, gridY, points);
  // These come after the travellers, so that the player's own march replaces theirs on the same
  // tile.
  for (const March& march : player.state.marchs().marchs()) {
    const int x = march.targetpoint().x(), y = march.targetpoint().y();
    if (!Stays(march) || x / WorldMapRules::kGrid != gridX || y / WorldMapRules::kGrid != gridY) continue;
    auto point = std::ranges::find_if(
        points, [=](const Point& one) { return one.point().x() == x && one.point().y() == y; });
    if (march.type() == March::ENCAMPMENT && point == points.end()) {
      // The insertion may move the vector's contents, so the iterator is taken anew from it.
      point = points.insert(points.end(), march.targetpointinfo());
      point->set_pointtype(Point::ENCAMPMENT);
      point->set_level(march.owner().buildlevel());
    }
    const bool isTaken =
        point != points.end() && (march.type() == March::ENCAMPMENT || point->pointtype() == Point::RESOURCE);
    if (!isTaken) continue;
    point->set_marchid(march.marchid());
    *point->mutable_owner() = march.owner();
  }
}
