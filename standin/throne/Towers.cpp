// Who holds the throne and its towers, and who fights for them.
#include <algorithm>

#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/alliance/Lords.h"
#include "standin/throne/Throne.h"
#include "standin/world/Lands.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Sites.h"
#include "standin/world/Traces.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

// A place is an index from 0 to 4: 0 is the throne, 1 to 4 are the towers. The same index picks
// the row of kTiles, the building in Throne::All and the key in HeldBefore, so the order of the
// places must agree among them.
constexpr int kPlaces = 5, kMinute = 60;

// The tiles by which the client knows them, and where they begin on the map.
struct Place {
  // x and y are the tile told to the client, while fromX, fromY and side describe the square on
  // the map. They can differ: the third place is told as 595,595, but its square begins at
  // 594,594.
  int x, y, fromX, fromY, side;
  // The far edge is excluded. The throne begins at 598 and is 4 wide, so it covers 598 to 601, and
  // 602 is outside.
  bool Has(int atX, int atY) const {
    return atX >= fromX && atX < fromX + side && atY >= fromY && atY < fromY + side;
  }
};
constexpr Place kTiles[kPlaces] = {{598, 598, 598, 598, 4},
                                   {604, 604, 604, 604, 2},
                                   {595, 595, 594, 594, 2},
                                   {604, 595, 604, 594, 2},
                                   {595, 604, 594, 604, 2}};

// The squares don't overlap, so the first hit is the sole one. A tile outside them gives an empty
// result, which HoldOut needs in order to leave other tiles to its caller; PlaceAt turns the same
// result into a refusal.
std::optional<int> FindPlace(int x, int y) {
  for (int place = 0; place < kPlaces; ++place) {
    if (kTiles[place].Has(x, y)) return place;
  }
  return std::nullopt;
}
int PlaceAt(int x, int y) {
  const std::optional<int> place = FindPlace(x, y);
  if (!place) throw Refusal("neither the throne nor one of its towers");
  return *place;
}
int PlaceOf(const Point& building) {
  return PlaceAt(building.point().x(), building.point().y());
}

int32_t Moment(const Player& player) {
  return static_cast<int32_t>(player.now);
}

// How long an alliance has held it in this battle, besides the time since it took it last.
pb::KingWarRankListItem& HeldBefore(Player& player, int place, int alliance) {
  // In this kept list the field `rank` holds the place and no rank, and together with the alliance
  // it is the key. A pair not yet known is added with a time of 0, so even a mere question through
  // HeldFor can lengthen the list.
  auto& all = *player.Kept<pb::KingWarRankListResp>().mutable_ranklist();
  for (pb::KingWarRankListItem& item : all) {
    if (item.rank() == place && item.alliance().allianceid() == alliance) return item;
  }
  pb::KingWarRankListItem& item = *all.Add();
  item.set_rank(place);
  item.mutable_alliance()->set_allianceid(alliance);
  return item;
}

// Closes the present holding. HeldFor adds the running time to the earlier one, and the sum is
// kept: 300 seconds from before and a tower held from 1000 to 1100 leave 400. The holder must be
// cleared last, because HeldFor counts the running time for the present holder alone.
void Free(Player& player, int place) {
  const int holder = Throne::HolderOf(player, place);
  if (holder == 0) return;
  HeldBefore(player, place, holder)
      .set_occupytime(static_cast<int32_t>(Throne::HeldFor(player, place, holder)));
  Throne::All(player)[place].clear_allianceid();
}

// Free comes first even if the same alliance takes the place again: its time so far is kept, and
// the new holding starts from now. Without it the new start would overwrite the old one and that
// time would be lost.
void Hold(Player& player, int place, int alliance) {
  Free(player, place);
  pb::KingCityAllianceInfo& holder = *Throne::All(player)[place].mutable_allianceid();
  // The player's own alliance is read from his own record, the others from the known ones. An id
  // that neither of them has can't hold a place.
  const auto record =
      alliance == Alliances::OwnId(player) ? Alliances::Own(player) : Alliances::Known(alliance).value();
  holder.set_allianceid(alliance);
  holder.set_occuptiontime(Moment(player));
  holder.set_alliancename(record.name());
  holder.set_allianceiconid(record.tag());
  holder.set_allianceflag(record.flag());
}

// The meaning of the values depends on the kind: an attack has name, tile and outcome, a conquest
// has name and tile. Their order is part of the entry.
void Note(Player& player, int kind, int alliance, std::initializer_list<std::string> values) {
  constexpr int kMost = 60;
  auto& logs = *player.Kept<pb::KingCityStateInfoResp>().mutable_battlelog();
  // The oldest entry makes room before the new one is added, so the log stays at 60 entries.
  if (logs.size() == kMost) logs.DeleteSubrange(0, 1);
  pb::KingCityBattleLog& log = *logs.Add();
  log.set_txtid(kind);
  log.set_allianceid(alliance);
  log.set_timestamp(Moment(player));
  for (const std::string& value : values) log.add_paramlist(value);
}

std::string TileOf(int place) {
  return std::to_string(kTiles[place].x) + "," + std::to_string(kTiles[place].y);
}

// The outcome is written the other way round than one might expect: "0" is a victory and "1" a
// defeat.
void NoteAttack(Player& player, int place, int alliance, const std::string& name, bool isWon) {
  constexpr int kAttack = 1;
  Note(player, kAttack, alliance, {name, TileOf(place), isWon ? "0" : "1"});
}

// Of the soldiers who hold it for another alliance.
double Strength(int place) {
  constexpr double kTower = 2000, kThrone = 5000;
  return place == 0 ? kThrone : kTower;
}

// The player's own troops there.
March* Garrison(Player& player, int place) {
  for (March& march : *player.state.mutable_marchs()->mutable_marchs()) {
    const auto x = static_cast<int>(march.targetpoint().x()), y = static_cast<int>(march.targetpoint().y());
    if (march.marchstate() == March::ENCAMPING && kTiles[place].Has(x, y)) return &march;
  }
  return nullptr;
}

// The march whose leader has paid, and until when.
pb::LongPairMsg& HeldOut(Player& player, int place) {
  return player.Kept<pb::LongPairMsg>("held out " + std::to_string(place));
}

bool IsBattle(const Player& player) {
  return Throne::Now(player) == Throne::BigBattle || Throne::Now(player) == Throne::SmallBattle;
}

// How long alliances have held a place. The little battles tell it by a push.
pb::KingWarRankListResp Ranking(Player& player, const pb::PointMsg& tile) {
  const int place = PlaceAt(tile.x(), tile.y());
  pb::KingWarRankListResp ranking;
  *ranking.mutable_point() = tile;
  // Alliances that have not held the place are left out. For the present holder a copy goes into
  // the separate field, where the time is the moment he took it, while in the list it is the sum
  // of seconds. The copy is made before the ranks are given, so it carries none.
  for (const Alliances::Record& alliance : Alliances::All(player)) {
    const int64_t held = Throne::HeldFor(player, place, alliance.allianceid());
    if (held == 0) continue;
    const bool isThere = Throne::HolderOf(player, place) == alliance.allianceid();
    const int since = Throne::All(player)[place].allianceid().occuptiontime();
    pb::KingWarRankListItem& item = *ranking.add_ranklist();
    *item.mutable_alliance() = alliance;
    item.set_occupytime(static_cast<int32_t>(held));
    if (!isThere) continue;
    *ranking.mutable_curroccuoy() = item;
    ranking.mutable_curroccuoy()->set_occupytime(since);
  }
  using Item = pb::KingWarRankListItem;
  PutInOrder(*ranking.mutable_ranklist(), &Item::occupytime, &Item::set_rank);
  return ranking;
}

// Same ranking as above, but the answer itself stays empty and the list travels in the push.
pb::EmptyResp TellRanking(Player& player, const pb::PointMsg& tile) {
  player.Push(ProtoDef::PUSH_LITTLE_THRONE_RANK, Ranking(player, tile));
  return {};
}

const Requests requests{{ProtoDef::KING_BATTLE_OPEN_RANK_UI, Ranking},
                        {ProtoDef::THRONE_OCCUPY_RANK, TellRanking}};

}  // namespace

Throne::Buildings& Throne::All(Player& player) {
  Buildings& all = *player.Kept<pb::KingCityNewActInfoResp>().mutable_infos();
  // The list is filled at the first call. Conquer below comes back here through Hold, and finds
  // all five buildings because the loop has already added them; so the points must be complete
  // before the first conquest.
  if (!all.empty()) return all;
  for (const Place& place : kTiles) {
    pb::PointMsg& point = *all.Add()->mutable_point();
    point.set_x(place.x);
    point.set_y(place.y);
    point.set_k(player.state.serverid());
  }
  // Whose king reigns when the player comes, and who has fought with him.
  for (int i : {2, 1, 0}) Conquer(player, 0, Rival(player, i));
  // Set after the conquests, since those would write times of their own through Free. The three
  // rivals get 410, 280 and 150 seconds.
  for (int i = 0; i < 3; ++i) HeldBefore(player, 0, Rival(player, i)).set_occupytime(410 - 130 * i);
  return all;
}

int Throne::HolderOf(Player& player, int place) {
  return All(player)[place].allianceid().allianceid();
}

// Adds the present holding to the earlier ones. The holder of the throne keeps it after the great
// battle, so there the clock stops at the end of that battle; a tower counts until now. A throne
// taken after that end would give a negative time, which becomes 0.
int64_t Throne::HeldFor(Player& player, int place, int alliance) {
  const int64_t before = HeldBefore(player, place, alliance).occupytime();
  if (HolderOf(player, place) != alliance) return before;
  const int64_t until = place == 0 ? std::min(player.now, LastBattle(player)) : player.now;
  return before + std::max<int64_t>(until - All(player)[place].allianceid().occuptiontime(), 0);
}

// Hold must come first, as the name for the log is read from the new holder. A conquest leaves two
// entries: the attack that was won, and the change of hands.
void Throne::Conquer(Player& player, int place, int alliance) {
  constexpr int kTaken = 2;
  Hold(player, place, alliance);
  const std::string name = All(player)[place].allianceid().alliancename();
  NoteAttack(player, place, alliance, name, true);
  Note(player, kTaken, alliance, {name, TileOf(place)});
}

// Picks among the alliances other than the player's, going around by the remainder: with 4 of
// them, number 6 gives the one at index 2. There must be at least one, and the number must not be
// negative.
int Throne::Rival(Player& player, int64_t number) {
  std::vector<int> rivals;
  for (const Lands::Alliance& known : Lands::Alliances()) {
    if (known.id != Alliances::OwnId(player)) rivals.push_back(known.id);
  }
  return rivals[static_cast<size_t>(number) % rivals.size()];
}

// Times, log and points start from nothing before the first towers are given away, so the two
// conquests are already part of the new log. In minute 10 the towers 1 and 3 go to the rivals with
// the numbers 11 and 13. The throne is left to the caller.
void Throne::BeginBattle(Player& player) {
  player.Kept<pb::KingWarRankListResp>().Clear();
  player.Kept<pb::KingCityStateInfoResp>().clear_battlelog();
  player.Kept<pb::KingCityIntegral>().Clear();
  for (int place : {1, 3}) Conquer(player, place, Rival(player, player.now / kMinute + place));
}

// The loop asks for the garrison again after each march sent home, and ends because a march that
// turns back no longer encamps there. The towers become free, but the throne keeps its holder: he
// is the winner, whom the next phase reads from there.
void Throne::EndBattle(Player& player) {
  for (int place = 0; place < kPlaces; ++place) {
    while (March* march = Garrison(player, place)) Marches::TurnBack(player, *march);
    if (place > 0) Free(player, place);
  }
}

void Throne::TellMap(Player& player, int place) {
  const Place& at = kTiles[place];
  // The building is looked up by the corner of its square, not by the tile the client knows.
  if (auto point = WorldMapRules::At(player, player.state.serverid(), at.fromX, at.fromY)) {
    Traces::Tell(player, *point);
  }
}

// The others fight for the towers where the player doesn't stand. Whoever stands somewhere gets points.
void Throne::Skirmish(Player& player) {
  constexpr int kPause = 100, kForAMinute = 500;
  static int64_t last = 0;
  // Lets one call through for each second of the battle. A second call within the same second
  // would pay the points below twice.
  if (!IsBattle(player) || std::exchange(last, player.now) == player.now) return;
  // The turn goes around the four towers, one for each 100 seconds: at 700 it is 7 % 4 = 3, so
  // place 4. The throne is left out.
  const int place = 1 + static_cast<int>(player.now / kPause % (kPlaces - 1));
  const bool isShared = Now(player) == SmallBattle && player.now >= End(player) - kShared;
  // The remainder must be exactly 0, so a tower changes hands in one certain second, and a turn
  // without a call in that second is passed over. In the last kShared seconds of the little battle
  // the towers stay with their holders.
  if (player.now % kPause == 0 && !isShared && !Garrison(player, place)) {
    Conquer(player, place, Rival(player, player.now / kPause));
    TellMap(player, place);
  }
  pb::KingCityIntegral& points = player.Kept<pb::KingCityIntegral>();
  // On the full minute each place with a garrison of the player brings 500, so two places bring
  // 1000. These points are counted apart from those for attacks.
  for (int i = 0; i < kPlaces && player.now % kMinute == 0; ++i) {
    if (Garrison(player, i)) points.set_integral2type2(points.integral2type2() + kForAMinute);
  }
}

// The longer a tower is held, the higher.
int Throne::BuffLevel(Player& player, int place) {
  constexpr int kStep = 2 * kMinute, kHighest = 5;
  const pb::KingBuildStateInfo& building = All(player)[place];
  if (place == 0 || !building.has_allianceid() || Now(player) != BigBattle) return 0;
  return static_cast<int>(
      std::min<int64_t>(1 + (player.now - building.allianceid().occuptiontime()) / kStep, kHighest));
}

int Throne::TowersOf(Player& player, int alliance) {
  int towers = 0;
  for (int place = 1; place < kPlaces; ++place) towers += HolderOf(player, place) == alliance;
  return towers;
}

void Throne::Apply(Player& player, Point& building) {
  const int place = PlaceOf(building);
  // In the great battle all five places are fought for, in the little one just the towers.
  // Otherwise the shield lasts until the next great battle; IsOpen decides by this very field.
  const bool isFought = Now(player) == BigBattle || (Now(player) == SmallBattle && place > 0);
  building.set_shieldtime(isFought ? 0 : player.state.loginkingactinfo().nextactopentime());
  building.set_rallymaxtroop(10);
  building.set_rallymaxarmy(200000);
  const pb::KingCityAllianceInfo& holder = All(player)[place].allianceid();
  if (holder.allianceid() == 0) return;
  building.set_allianceid(holder.allianceid());
  building.set_atag(holder.allianceiconid());
  // The throne is won when the battle ends.
  const bool isWon = place == 0 && Now(player) == BigBattle;
  // For the throne in battle the time is counted back from the end, so that adding
  // KingWarOccupyTime gives the end of the battle. Elsewhere it is the moment of the conquest.
  building.set_firetime(isWon ? static_cast<int32_t>(End(player)) - ParameterNumber("KingWarOccupyTime")
                              : holder.occuptiontime());
  pb::WorldPointExpandInfo& more = *building.mutable_expandinfo();
  more.set_occupyname(holder.alliancename());
  more.set_allianceflag(holder.allianceflag());
  if (const int level = BuffLevel(player, place)) {
    more.set_currtowerbufflevel(level);
    // When the next level comes: level 3 ends 360 seconds after the conquest. The 5 and the 120
    // seconds must stay the same as kHighest and kStep in BuffLevel.
    if (level < 5) more.set_towerbufftime(holder.occuptiontime() + level * 2 * kMinute);
  }
  if (const March* own = Garrison(player, place)) {
    building.set_marchid(own->marchid());
    building.set_marchcount(1);
    *building.mutable_owner() = own->owner();
    const pb::LongPairMsg& paid = HeldOut(player, place);
    // A payment for an earlier march must not count for the one that stands there now.
    if (paid.id() == own->marchid()) building.set_superencamptime(static_cast<int32_t>(paid.val()));
  } else {
    constexpr int64_t kFirstId = int64_t{1} << 50;
    constexpr const char* kCaptains[] = {"Hank", "Grace", "Miller", "Nora", "Otis"};
    // The id is worked out from the moment of the conquest and the place, so it stays the same
    // while the holder does and differs from place to place. Captain finds the garrison again by
    // it. The name below follows from the same two numbers.
    building.set_marchid(kFirstId + int64_t{holder.occuptiontime()} * kPlaces + place);
    building.mutable_owner()->set_aid(holder.allianceid());
    building.mutable_owner()->set_tag(holder.allianceiconid());
    building.mutable_owner()->set_head(1030001);
    building.mutable_owner()->set_buildlevel(9);
    building.mutable_owner()->set_name(kCaptains[(holder.occuptiontime() + place) % std::ssize(kCaptains)]);
  }
}

// False means that the tile is none of these places, and the caller may look elsewhere; a place
// without the player's garrison is refused. Payment comes after both checks, and the map is told
// once the new time is kept.
bool Throne::HoldOut(Player& player, int x, int y) {
  const std::optional<int> place = FindPlace(x, y);
  if (!place) return false;
  const March* own = Garrison(player, *place);
  if (!own) throw Refusal("he doesn't lead the garrison");
  pb::LongPairMsg& paid = HeldOut(player, *place);
  paid.set_val(Sites::PayToHoldOut(player));
  paid.set_id(own->marchid());
  TellMap(player, *place);
  return true;
}

// No march is kept for the garrisons of others. It is made up anew from the building on the map
// that carries this id, and nothing is returned if no held place does.
std::optional<March> Throne::Captain(Player& player, int64_t id) {
  for (const Place& place : kTiles) {
    const auto point = WorldMapRules::At(player, player.state.serverid(), place.fromX, place.fromY);
    if (!point || point->marchid() != id || point->allianceid() == 0) continue;
    March march;
    march.set_marchid(id);
    march.set_marchstate(March::ENCAMPING);
    march.set_allianceid(point->allianceid());
    march.set_allianceflag(point->expandinfo().allianceflag());
    *march.mutable_owner() = point->owner();
    march.set_ownername(point->owner().name());
    march.add_heroes(point->owner().head());
    for (int kind = 1; kind <= 4; ++kind) {
      pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
      troop.set_type(kind);
      // A quarter for each of the four kinds: 1250 at the throne, 500 at a tower, which add up
      // again to 5000 and 2000.
      troop.set_num(static_cast<int>(Strength(PlaceOf(*point))) / 4);
      march.set_totalarmy(march.totalarmy() + troop.num());
    }
    *march.mutable_targetpointinfo() = *point;
    return march;
  }
  return std::nullopt;
}

// Expects a point that Apply has filled in. A shield time of 0 means that the place is fought for;
// a player without an alliance is kept out in either case.
bool Throne::IsOpen(Player& player, const Point& building) {
  return Alliances::OwnId(player) > 0 && building.shieldtime() <= player.now;
}

// 0 means that there is nobody to fight, because the place is free or belongs to the player's own
// alliance.
double Throne::Defence(Player& player, const Point& building) {
  const int holder = HolderOf(player, PlaceOf(building));
  if (holder == 0 || holder == Alliances::OwnId(player)) return 0;
  return Strength(PlaceOf(building));
}

void Throne::Attacked(Player& player, March& march, const Point& building, bool isWon) {
  constexpr int kForAttack = 1000, kForVictory = 5000;
  const int place = PlaceOf(building), own = Alliances::OwnId(player);
  // At a place of his own alliance the player gets no points and the holding isn't restarted; a
  // march that wins merely moves in. Elsewhere even a lost attack brings 1000 points, a won one
  // 5000.
  if (HolderOf(player, place) != own) {
    pb::KingCityIntegral& points = player.Kept<pb::KingCityIntegral>();
    points.set_integral2type1(points.integral2type1() + (isWon ? kForVictory : kForAttack));
    if (isWon) {
      Conquer(player, place, own);
    } else {
      NoteAttack(player, place, own, Alliances::Own(player).name(), false);
    }
  }
  if (!isWon) return Marches::TurnBack(player, march);
  // Garrison finds the march from here on, so the state is set before the map is told about the
  // building.
  march.set_marchstate(March::ENCAMPING);
  march.set_arrivaltime(Moment(player));
  Marches::Tell(player, march);
  TellMap(player, place);
}
