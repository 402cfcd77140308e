/*
 * Keeps the cities of those sent away as map points in the player's saved data and hands them to
 * the map as a layer of their own. Sending one finds free ground, rewrites the place wherever the
 * city carries it, puts it in the list and then tells of both the old place and the new.
 */
#include "standin/world/Exiles.h"

#include <algorithm>

#include "standin/world/Map.h"
#include "standin/world/Traces.h"

namespace {

using Point = pb::WorldPointMsg;

const MapLayer layer([](Player& player) {
  return MapLayer::Points(Exiles::All(player).begin(), Exiles::All(player).end());
});

}  // namespace

google::protobuf::RepeatedPtrField<Point>& Exiles::All(Player& player) {
  return *player.Kept<pb::WorldPointLoadResp>("exiles").mutable_worldpoints();
}

const Point* Exiles::Find(Player& player, int64_t lord) {
  auto& all = All(player);
  auto found = std::ranges::find_if(all, [=](const Point& city) { return city.owner().uid() == lord; });
  return found == all.end() ? nullptr : &*found;
}

void Exiles::Send(Player& player, Point city, int seconds) {
  constexpr int kHalf = WorldMapRules::kTiles / 2;
  const Point before = city;
  // Half the map further along x, wrapped at the edge, so that a city in the upper half lands in
  // the lower one.
  const auto place = WorldMapRules::FreeNear(player, (city.point().x() + kHalf) % WorldMapRules::kTiles,
                                             city.point().y(), city.width());
  if (!place) throw Refusal("there is no room for him", Refusal::NoRoom);
  *city.mutable_point() = *place;
  city.set_pointid(place->x() * WorldMapRules::kTiles + place->y());
  city.mutable_owner()->set_x(place->x());
  city.mutable_owner()->set_y(place->y());
  city.mutable_expandinfo()->set_restrictionlordtime(Player::Moment(player.now + seconds));
  auto& all = All(player);
  // Each lord has one entry at most, so that Find never meets an outdated city.
  all.erase(std::remove_if(all.begin(), all.end(),
                           [&](const Point& one) { return one.owner().uid() == city.owner().uid(); }),
            all.end());
  *all.Add() = city;
  Traces::Tell(player, before);
  Traces::Tell(player, city);
}
