/*
 * Sends a caravan round the places of the alliance and brings home what it trades. SetOff checks
 * the chosen places, puts them in the shortest order, keeps them as the Trip and adds a march;
 * GoOn then leads it to the first stop still on the list. Visit settles that stop and calls GoOn
 * again, which turns home when none is left, and Unload hands over the goods. The states of the
 * stops in the Trip decide where the march goes next, so they must change before GoOn runs. Finish
 * settles the remaining stops at once for gold.
 */
#include "standin/world/Caravans.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "data/tables/BuildingTables.h"
#include "net/ProtoDef.h"
#include "proto/db.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/mail/MarchReports.h"
#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Wars.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;
using Place = pb::AllianceMember;

// Ally is 0, the default, so Describe need not set it for cities.
enum PlaceType { Ally, Fort };
// OnItsWay must stay 0: SetOff adds its stops without setting a state, and they count as unvisited
// for that reason.
enum VisitState { OnItsWay, Visited, Robbed };
constexpr int kDay = 86400, kOffer = 4 * 3600;  // seconds
constexpr int kFirstResource = 1000001;

// ---- merchants and what is left of the day

pb::AllianceMemberListResp& Market(Player& player) {
  // Holds the player's merchants, the one on offer and the time when the offer ends. The members
  // are filled in only on the copy that TellPlaces sends.
  return player.Kept<pb::AllianceMemberListResp>();
}

bool HasMerchant(Player& player, int id) {
  return std::ranges::count(Market(player).mymarkets(), id) > 0;
}

// Adds the counter with a value of 0 if it isn't there, so the reference can be read and set
// alike.
pb::DayCountMsg& TripsToday(Player& player) {
  constexpr int kTrips = 19;
  for (pb::DayCountMsg& count : *player.state.mutable_daycounts()) {
    if (count.type() == kTrips) return count;
  }
  pb::DayCountMsg& count = *player.state.add_daycounts();
  count.set_type(kTrips);
  return count;
}

void CountTrips(Player& player, int64_t number) {
  // Sets the number and doesn't add to it, so the caller passes the new total.
  TripsToday(player).set_value(number);
  pb::MultiDayCountMsg changed;
  *changed.add_daycounts() = TripsToday(player);
  player.Push(ProtoDef::PUSH_DAY_COUNT, changed);
}

// Another merchant every few hours.
void Renew(Player& player) {
  pb::AllianceMemberListResp& market = Market(player);
  if (player.now < market.time()) return;
  const auto& rows = ServerTable<ConfBuildingMatket>().dict;
  // The offer follows from the clock alone and goes through the table in order. At 30000 seconds
  // the number is 2: the third row is offered until 43200, provided the table has more than two.
  const int64_t number = player.now / kOffer;
  market.set_time(static_cast<int32_t>((number + 1) * kOffer));
  if (!rows.empty()) {
    market.set_marketid((rows.begin() + static_cast<int>(number % static_cast<int64_t>(rows.size())))->Id);
  }
}

// ---- places

Place Describe(Player& player, const Point& city) {
  constexpr int kLeast = 2000, kSteps = 9;
  Place place;
  *place.mutable_info() = city.owner();
  place.mutable_info()->set_x(city.point().x());
  place.mutable_info()->set_y(city.point().y());
  // The sum is fixed for a tile and a day and grows by 1 each day. Tile (10, 20) on day 20000
  // gives 310 + 340 + 20000 = 20650.
  const int64_t chance = city.point().x() * 31 + city.point().y() * 17 + player.now / kDay;
  // From 2000 to 18000 for each level of the city. For 20650 the remainder is 4, so it is 10000 at
  // level 1 and 30000 at level 3. A fort has no owner here and counts as level 1.
  place.set_caravan(kLeast * (1 + chance % kSteps) * std::max(city.owner().buildlevel(), 1));
  const auto& rows = ServerTable<ConfBuildingMatket>().dict;
  // A city has a merchant on one day in three. The sum is then a multiple of 3, and its third
  // picks the row: 20652 gives 6884, which in a table of five is the last.
  if (chance % 3 == 0 && !rows.empty()) {
    place.set_marketid((rows.begin() + static_cast<int>(chance / 3 % static_cast<int64_t>(rows.size())))->Id);
  }
  return place;
}

std::vector<Place> Places(Player& player) {
  constexpr int kFort = 1220100;
  constexpr size_t kMost = 20;
  std::vector<Place> places;
  const int own = Lands::Own(player);
  if (own == 0) return places;
  const Point home = WorldMapRules::OwnCity(player);
  auto distance = [&](int x, int y) { return std::hypot(x - home.point().x(), y - home.point().y()); };
  const pb::PushAllianceBuild* nearest = nullptr;
  // Kept in a local variable because nearest points into it until the fort has been described.
  const std::vector<pb::PushAllianceBuild> buildings = Lands::Buildings(player);
  for (const pb::PushAllianceBuild& building : buildings) {
    if (building.aid() != own || building.buildid() != kFort) continue;
    // Of two forts equally far away the first one stays.
    const bool isNearer =
        !nearest || distance(building.x(), building.y()) < distance(nearest->x(), nearest->y());
    if (isNearer) nearest = &building;
  }
  if (nearest) {
    Point fort;
    fort.mutable_point()->set_x(nearest->x());
    fort.mutable_point()->set_y(nearest->y());
    places.push_back(Describe(player, fort));
    places.back().set_type(Fort);
    // Forts have no merchants, whatever Describe drew for the tile.
    places.back().clear_marketid();
  }
  for (const Point& city : Wars::CitiesNear(player)) {
    // The limit of 20 includes the fort, which was added first and so is never crowded out.
    if (city.owner().aid() == own && places.size() < kMost) places.push_back(Describe(player, city));
  }
  return places;
}

void TellPlaces(Player& player) {
  pb::AllianceMemberListResp list = Market(player);
  for (Place& place : Places(player)) *list.add_members() = std::move(place);
  player.Push(ProtoDef::PUSH_MARKET_GET_MEMBER, list);
}

// ---- the way

// The places in the order of the visits, each with what is to be had there, and then with what it got.
pb::WorldMarketDetailResp& Trip(Player& player) {
  return player.Kept<pb::WorldMarketDetailResp>();
}

// Reads the type of the stop, so that has to be set before. It adds a good each time, which is why
// Visit calls it only for a stop without goods.
void Offer(pb::MarketDetail& stop, const Place& place) {
  if (stop.type() != Fort) stop.set_marketid(place.marketid());
  pb::ItemSpecMsg& good = *stop.mutable_reward()->add_itemlist();
  // The row of the tile picks one of four resources: y = 22 leaves 2 and gives 1000003.
  good.set_itemid(kFirstResource + place.info().y() % 4);
  good.set_itemcount(static_cast<int32_t>(place.caravan()));
}

pb::MarchPoint At(int x, int y) {
  Point tile;
  tile.mutable_point()->set_x(x);
  tile.mutable_point()->set_y(y);
  return PlaceOf(tile);
}

int Seconds(const Player& player, const pb::MarchPoint& from, const pb::MarchPoint& to) {
  constexpr int kMarchSpeed = 1050210, kFine = 1000;
  // The speed is reckoned in thousandths, so that whole numbers keep the fractions of a bonus:
  // 3300 becomes 3.3 and not 3.
  const double speed =
      static_cast<double>(Buffs::More(player, int64_t{ParameterNumber("MarketSpeed")} * kFine, kMarchSpeed,
                                      March::ALLIANCE_MARKETER)) /
      kFine;
  return Leg{std::hypot(to.x() - from.x(), to.y() - from.y()), 0, 0, {}}.Seconds(speed);
}

// Puts the places in the order of the shortest way.
void Arrange(const Player& player, const pb::MarchPoint& home, std::vector<Place>& places) {
  // Home is stop 0, so the place with index i is stop i + 1. The list must not be empty, because
  // order.back() is read at once; SetOff refuses a request without places.
  std::vector<pb::MarchPoint> stops{home};
  for (const Place& place : places) stops.push_back(At(place.info().x(), place.info().y()));
  std::vector<size_t> order(places.size()), best;
  std::iota(order.begin(), order.end(), size_t{1});
  int shortest = 0;
  do {
    // The way home from the last stop counts too, as the whole round is compared.
    int time = Seconds(player, stops[order.back()], home);
    size_t at = 0;
    // The exchange yields the stop before and moves on to the next, starting from home.
    for (size_t next : order) time += Seconds(player, stops[std::exchange(at, next)], stops[next]);
    if (best.empty() || time < shortest) {
      best = order;
      shortest = time;
    }
  } while (std::ranges::next_permutation(order).found);
  std::vector<Place> arranged;
  for (size_t next : best) arranged.push_back(places[next - 1]);
  places = std::move(arranged);
}

// To the next place, or home from the last.
void GoOn(Player& player, March& march, const pb::MarchPoint& from, int64_t start) {
  const pb::MarchPoint home = PlaceOf(WorldMapRules::OwnCity(player));
  const auto& stops = Trip(player).details();
  // The stops are kept in the order of the visits, so the first one without a visit is the next.
  auto next = std::ranges::find(stops, static_cast<int>(OnItsWay), &pb::MarketDetail::state);
  const bool isOver = next == stops.end();
  const pb::MarchPoint to = isOver ? home : At(next->info().x(), next->info().y());
  *march.mutable_targetpointinfo()->mutable_point() = pb::PointMsg();
  march.mutable_targetpointinfo()->mutable_point()->set_x(to.x());
  march.mutable_targetpointinfo()->mutable_point()->set_y(to.y());
  SetOut(march, isOver ? March::RETURNING : March::MARCHING, from, to, start, Seconds(player, from, to));
  // Reckon builds on the end time of the leg, so the leg has to be set first.
  Caravans::Reckon(player, march);
  Marches::Tell(player, march);
}

March* Away(Player& player) {
  auto& marches = *player.state.mutable_marchs()->mutable_marchs();
  // A caravan on its way home still counts as away, since it is found by its type and not by its
  // state.
  auto found = std::ranges::find(marches, March::ALLIANCE_MARKETER, &March::type);
  return found == marches.end() ? nullptr : &*found;
}

// ---- requests

pb::EmptyResp List(Player& player, const pb::EmptyReq&) {
  // First, so that the list goes out with the current offer and not with one that has run out.
  Renew(player);
  TellPlaces(player);
  return {};
}

pb::EmptyResp SetOff(Player& player, const pb::WorldMarketDepartReq& request) {
  constexpr int kPlaces = 1050080, kTrips = 1050410, kMarket = 14, kMost = 8;
  if (Away(player)) throw Refusal("the caravan is away");
  const int64_t trips = TripsToday(player).value();
  // Without the market building there are no trips, whatever the buffs say.
  const int64_t most =
      player.BuildingLevel(kMarket) > 0 ? Buffs::More(player, ParameterNumber("MarketCount"), kTrips) : 0;
  if (trips >= most) throw Refusal("no trips are left today");
  const int count = request.points_size();
  // The buffs set the number of places, and 8 is the limit for Arrange.
  if (count < 1 || count > std::min<int64_t>(Buffs::More(player, 0, kPlaces), kMost)) {
    throw Refusal("not so many places");
  }
  // Reckoned anew, so that the goods and merchants come from here and the request gives no more
  // than the tiles.
  const std::vector<Place> all = Places(player);
  std::vector<Place> chosen;
  for (const pb::PointMsg& point : request.points()) {
    auto isThere = [&](const Place& place) {
      return place.info().x() == point.x() && place.info().y() == point.y();
    };
    auto place = std::ranges::find_if(all, isThere);
    // The second test refuses a tile that was named twice.
    if (place == all.end() || std::ranges::any_of(chosen, isThere)) throw Refusal("no such place");
    chosen.push_back(*place);
  }
  const Point home = WorldMapRules::OwnCity(player);
  Arrange(player, PlaceOf(home), chosen);
  // The last trip stays readable until here, after all the refusals of the new one.
  Trip(player).Clear();
  for (const Place& place : chosen) {
    pb::MarketDetail& stop = *Trip(player).add_details();
    *stop.mutable_info() = place.info();
    stop.set_type(place.type());
    Offer(stop, place);
  }
  constexpr int64_t kFirstId = int64_t{1} << 49;
  March& march = *player.state.mutable_marchs()->add_marchs();
  march.set_marchid(kFirstId + player.now);
  march.set_type(March::ALLIANCE_MARKETER);
  march.set_owneruid(player.state.gameuid());
  *march.mutable_owner() = home.owner();
  march.set_ownername(home.owner().name());
  march.set_allianceid(Lands::Own(player));
  // Set before GoOn, because Reckon measures the length of the whole trip from this moment.
  march.set_gatherstarttime(static_cast<int32_t>(player.now));
  CountTrips(player, trips + 1);
  GoOn(player, march, PlaceOf(home), player.now);
  return {};
}

pb::Int32Resp Buy(Player& player, const pb::Int32Req& request) {
  constexpr int kCastle = 1;
  auto* row = ServerTable<ConfBuildingMatket>().dict.TryGetValue(request.param());
  if (!row || player.BuildingLevel(kCastle) < row->Unlock) throw Refusal("no such merchant");
  if (HasMerchant(player, row->Id)) throw Refusal("he has that one");
  // Paid before he is added, so a payment that is refused leaves the list as it was.
  player.Pay(ToAmounts(row->Price));
  Market(player).add_mymarkets(row->Id);
  pb::Int32Resp bought;
  bought.set_param(row->Id);
  return bought;
}

pb::WorldMarketDetailResp Tell(Player& player, const pb::EmptyReq&) {
  // Also tells of a trip that is over, since the record is cleared only when the next one sets
  // out.
  return Trip(player);
}

// All at once, for gold.
pb::EmptyResp Finish(Player& player, const pb::EmptyReq&) {
  constexpr int kMinutesForGold = 1;
  March* march = Away(player);
  if (!march) throw Refusal("no caravan is away");
  // The planned end of the whole trip, as Reckon left it, less the present time.
  const int64_t left = march->gatherstarttime() + march->gatherspeed() - player.now;
  // One gold for each full minute and at least 1: 754 seconds cost 12, and 45 seconds cost 1.
  player.Pay({{Player::Gold, std::max<int64_t>(left / 60 * kMinutesForGold, 1)}});
  for (const pb::MarketDetail& stop : Trip(player).details()) {
    // Visit settles the first open stop, which is the one the loop has reached. It changes the
    // stops but neither adds nor removes one, so the loop stays valid.
    if (stop.state() == OnItsWay) Caravans::Visit(player, *march, march->targetpointinfo());
  }
  // The last visit has sent the march home with a travel time; ending it now brings it home at
  // once.
  march->set_endtime(static_cast<int32_t>(player.now));
  Marches::Tell(player, *march);
  return {};
}

// Called for its effect of adding the day's counter before the first trip.
const Beginning beginning{"market", [](Player& player) { TripsToday(player); }};
// Renew checks the time itself, so running it often changes nothing until the offer has ended.
const Due due(Renew);
const Requests requests{
    {ProtoDef::MARKET_GET_MEMBER, List},         {ProtoDef::MARKET_TRADE, SetOff},
    {ProtoDef::MARKET_BUY_MERCHANT, Buy},        {ProtoDef::MARKET_GET_INFO, Tell},
    {ProtoDef::IMMEDIATELY_USER_MARKET, Finish},
};

}  // namespace

// A caravan needs the Trip that SetOff prepares, so an ordinary march request of this type is
// turned away.
void Caravans::Refuse(Player&, March&, const pb::WorldMarchReq&) {
  throw Refusal("the market sends caravans");
}

// Through the places that are left, and home from the last.
void Caravans::Reckon(Player& player, March& march) {
  std::vector<pb::MarchPoint> way;
  for (const pb::MarketDetail& stop : Trip(player).details()) {
    if (stop.state() == OnItsWay) way.push_back(At(stop.info().x(), stop.info().y()));
  }
  way.push_back(PlaceOf(WorldMapRules::OwnCity(player)));
  // The end time is the arrival at the first place in the way, so only the legs after it are
  // added. Set out at 1000 with the first arrival at 1060 and legs of 40 and 50 seconds, the trip
  // takes 150.
  int64_t end = march.endtime();
  for (size_t next = 1; next < way.size(); ++next) end += Seconds(player, way[next - 1], way[next]);
  march.set_gatherspeed(static_cast<int32_t>(end - march.gatherstarttime()));
}

// Each merchant of the player's adds to the goods, and who has another one there joins him.
void Caravans::Visit(Player& player, March& march, const Point&) {
  constexpr int kProfit = 1050060, kRobbed = 11;
  auto& stops = *Trip(player).mutable_details();
  auto stop = std::ranges::find(stops, static_cast<int>(OnItsWay), &pb::MarketDetail::state);
  // Without open stops there is nothing to settle here.
  if (stop == stops.end()) return Marches::TurnBack(player, march);
  // Depends on the column and the day of the visit, not on chance: on day 20000 the column 97
  // gives 20097, a multiple of 11, and is robbed. One column in eleven is hit on a day.
  const bool isRobbed = (stop->info().x() + player.now / kDay) % kRobbed == 0;
  // The new state is what makes GoOn pass on to the next stop.
  stop->set_state(isRobbed ? Robbed : Visited);
  if (isRobbed) {
    stop->clear_reward();
    stop->clear_marketid();
  } else {
    if (stop->reward().itemlist().empty()) {  // it set out when they weren't kept yet
      Point city;
      *city.mutable_owner() = stop->info();
      city.mutable_point()->set_x(stop->info().x());
      city.mutable_point()->set_y(stop->info().y());
      Offer(*stop, Describe(player, city));
    }
    int64_t more = 0;  // in ten-thousandths
    for (int id : Market(player).mymarkets()) {
      // A merchant without a row adds nothing.
      auto* row = ServerTable<ConfBuildingMatket>().dict.TryGetValue(id);
      for (const auto& [effect, value] : row ? row->EffectBuff : sintint())
        more += effect == kProfit ? value : 0;
    }
    for (pb::ItemSpecMsg& good : *stop->mutable_reward()->mutable_itemlist()) {
      // The merchants' share comes on top of the buffs, and fractions are dropped. Two merchants
      // of 500 each turn 20000 into 22000.
      const int64_t goods = Buffs::More(player, good.itemcount(), kProfit) * (10000 + more) / 10000;
      good.set_itemcount(static_cast<int32_t>(goods));
    }
    // One he already has is taken off the stop, so what remains there is a merchant newly won.
    // This must come before the adding, or the new one would be taken off too. He raises the goods
    // from the next stop on.
    if (HasMerchant(player, stop->marketid())) stop->clear_marketid();
    if (stop->marketid() > 0) Market(player).add_mymarkets(stop->marketid());
  }
  // It has gone on since, also while the player was away.
  GoOn(player, march, march.targetpoint(), std::min<int64_t>(march.endtime(), player.now));
}

void Caravans::Unload(Player& player, const March&) {
  for (const pb::MarketDetail& stop : Trip(player).details()) {
    // Robbed stops bring nothing, but they are still in the report, which gets the whole trip.
    if (stop.state() != Visited) continue;
    for (const pb::ItemSpecMsg& good : stop.reward().itemlist()) player.Give(good.itemid(), good.itemcount());
  }
  MarchReports::Trade(player, Trip(player));
}
