// The player's city moves: to a place that he chose, to his alliance, or anywhere.
#include "standin/requests/Moves.h"

#include <random>

#include "data/tables/ItemTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/rules/ItemRules.h"
#include "standin/world/Hunting.h"
#include "standin/world/Lands.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"

namespace {

// Three kinds of item bring a city elsewhere, and all of them end in Move, which changes the
// coordinates in the player's state and tells the client. Chosen and proposed places go through
// MoveFor, which checks, takes the payment and then moves. Propose only names a place and moves
// nothing. Random moves find their place in Moves::ToAnywhere, which shares the search in
// PlaceNear with Propose.
constexpr int kAnywhere = 1051010, kToAlliance = 1051012, kAtRandom = 1051013;  // effects of items
// Tiles along one side of the city: at (10, 10) it also stands on (11, 11), the other corner that
// IsOwnLand asks for.
constexpr int kSide = 2;

void Move(Player& player, int x, int y, int type) {
  // Copied before the state changes, since afterwards OwnCity gives the new point and the place he
  // left couldn't be shown again.
  const pb::PointMsg before = WorldMapRules::OwnCity(player).point();
  player.state.set_x(x);
  player.state.set_y(y);
  const pb::PointMsg now = WorldMapRules::OwnCity(player).point();
  pb::WorldMapTeleportResp move;
  move.set_type(type);
  *move.mutable_curpoint() = now;
  player.Push(ProtoDef::PUSH_CITY_MOVE, move);
  WorldMapRules::Show(player, before);
  WorldMapRules::Show(player, now);
  pb::WorldPointMsg landing = WorldMapRules::OwnCity(player);
  landing.set_iscitymove(true);  // this once
  player.Push(ProtoDef::PUSH_WORLDPOINTMSG, landing);
  Marches::FindHome(player);
}

bool IsOwnLand(Player& player, int x, int y) {
  return Lands::IsOwnLand(player, x, y) && Lands::IsOwnLand(player, x + 1, y + 1);
}

// Nothing is paid for a place where the city can't stand.
void MoveFor(Player& player, int itemId, bool isPurchase, const pb::PointMsg& place) {
  const ItemRule* item = ItemRules::Get().items.Find(itemId);
  if (!item || (item->effect != kAnywhere && item->effect != kToAlliance)) {
    throw Refusal("that item moves no city to a chosen place");
  }
  if (!WorldMapRules::IsFree(player, place.x(), place.y(), kSide)) {
    throw Refusal("something stands there", Refusal::NoRoom);
  }
  if (item->effect == kToAlliance && !IsOwnLand(player, place.x(), place.y())) {
    throw Refusal("not the alliance's land");
  }
  // Stands after all the checks and before the move: a refusal above costs nothing, and if the
  // payment throws, the city is still where it was.
  player.PayItem(itemId, isPurchase);
  Move(player, place.x(), place.y(), item->effect);
}

pb::EmptyResp MoveToChosen(Player& player, const pb::WorldPointMoveReq& request) {
  MoveFor(player, request.costreq().itemid(), request.costreq().ispurchase(), request.point());
  return {};
}

pb::EmptyResp MoveToProposed(Player& player, const pb::ItemCityMoveExcuteReq& request) {
  MoveFor(player, request.type(), false, request.point());
  return {};
}

// With some ground around it if there is any, so that nobody's name or picture lies over the city.
std::optional<pb::PointMsg> PlaceNear(
    Player& player, int x, int y,
    const std::function<bool(int x, int y)>& fits = [](int, int) { return true; }) {
  constexpr int kAround = 2;
  const auto lands = Lands::Ranges(player);
  pb::WorldPointMsg city = WorldMapRules::OwnCity(player);
  // Asks for a free block with 2 tiles more on each side: for a city at (10, 10) it begins at (8,
  // 8) and is 2 + 2 * 2 = 6 long. The local copy of the city moves along, so that Covers judges
  // the candidate and not the present place.
  auto isRoomy = [&](int atX, int atY) {
    city.mutable_point()->set_x(atX);
    city.mutable_point()->set_y(atY);
    return fits(atX, atY) &&
           WorldMapRules::IsFree(player, atX - kAround, atY - kAround, kSide + 2 * kAround) &&
           std::ranges::none_of(lands,
                                [&](auto& land) { return WorldMapRules::Covers(land.x(), land.y(), city); });
  };
  auto place = WorldMapRules::FreeNear(player, x, y, kSide, isRoomy);
  // Without a roomy place the margin is given up, but fits still holds, so a search on the
  // alliance's land stays there.
  return place ? place : WorldMapRules::FreeNear(player, x, y, kSide, fits);
}

pb::PointMsg Propose(Player& player, const pb::Int32Req& request) {
  const ItemRule* item = ItemRules::Get().items.Find(request.param());
  int x = player.state.x(), y = player.state.y();
  // Other items, and unknown ids, get a place near the present city; if there is none, the search
  // goes on at the alliance's land.
  if (!item || item->effect != kToAlliance) {
    if (auto place = PlaceNear(player, x, y)) return *place;
  }
  // From the building of the alliance that is nearest.
  const auto lands = Lands::Ranges(player);
  // Steps along both axes: from (100, 100), land at (110, 95) is 15 away and land at (104, 108) is
  // 12, so the second is nearer.
  auto distance = [&](const auto& land) { return std::abs(land.x() - x) + std::abs(land.y() - y); };
  auto nearest = std::ranges::min_element(lands, {}, distance);
  if (nearest == lands.end()) throw Refusal("the alliance has no land");
  auto place = PlaceNear(player, nearest->x(), nearest->y(),
                         [&](int atX, int atY) { return IsOwnLand(player, atX, atY); });
  if (!place) throw Refusal("the alliance's land is full");
  return *place;
}

// As around his first city: at least half of the monsters near are open to him.
bool CanHuntAround(Player& player, int x, int y) {
  constexpr int kReach = 2;
  const int highest = Hunting::HighestMonster(player);
  int open = 0, closed = 0;
  for (int dx = -kReach; dx <= kReach; ++dx) {
    for (int dy = -kReach; dy <= kReach; ++dy) {
      // Looks at 5 by 5 grids around (x, y). Points whose monster id isn't in the table count on
      // neither side.
      for (const pb::WorldPointMsg& point :
           WorldMapRules::Grid(player, player.state.serverid(), x + dx * WorldMapRules::kGrid,
                               y + dy * WorldMapRules::kGrid)) {
        auto* monster = ServerTable<ConfMapMonster>().dict.TryGetValue(point.monsterid());
        if (monster) ++(monster->Level <= highest ? open : closed);
      }
    }
  }
  // Ground without monsters fails by the first condition, as 0 >= 0 alone would pass. 3 open and 3
  // closed are enough, 3 and 4 are not.
  return open > 0 && open >= closed;
}

pb::RewardMsg MoveAtRandom(Player& player, const ItemUse&) {
  if (!Moves::ToAnywhere(player)) throw Refusal("there is no free place");
  return {};
}

const Requests requests{{ProtoDef::WORLDMAP_POINT_MOVE, MoveToChosen},
                        {ProtoDef::CITY_MOVE_GET_POINT, Propose},
                        {ProtoDef::ITEM_CITY_MOVE_EXCUTE, MoveToProposed}};
const ItemEffects effects{{kAtRandom, MoveAtRandom}};

}  // namespace

bool Moves::ToAnywhere(Player& player) {
  static std::mt19937 random(std::random_device{}());
  std::uniform_int_distribution<int> anywhere(20, WorldMapRules::kTiles - 20);
  constexpr int kChoosy = 180, kTries = 200;
  for (int tries = 0; tries < kTries; ++tries) {
    const int x = anywhere(random), y = anywhere(random);
    // Tries 0 to 179 insist on good hunting, the last 20 take any point with a place near it. A
    // point that fails uses up its try, so the search ends after 200.
    if (tries < kChoosy && !CanHuntAround(player, x, y)) continue;
    if (auto place = PlaceNear(player, x, y)) {
      Move(player, place->x(), place->y(), kAtRandom);
      return true;
    }
  }
  return false;
}
