/*
 * Makes up a kingdom's map one grid at a time and stores none of it. Grid is the centre: it seeds
 * Chance from the kingdom and the grid, so that the same draws in the same order give the same
 * neighbours each time, and then adds alliance buildings and, in the player's kingdom, his city,
 * the MapLayer points and the traces. At, IsFree, FreeNear and Show build on Grid, so they see the
 * same world, and each call makes its grids anew. One stream of numbers feeds a whole grid, so an
 * extra draw changes what is drawn after it there.
 */
#include "standin/world/Map.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>

#include "data/tables/Cells.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Rules.h"
#include "standin/requests/Skins.h"
#include "standin/throne/Throne.h"
#include "standin/world/Exiles.h"
#include "standin/world/Lands.h"
#include "standin/world/Traces.h"

namespace {

using Point = pb::WorldPointMsg;

constexpr int kMiddle = WorldMapRules::kTiles / 2;
// The throne's first tile and its side: it covers 598 to 601 both ways and so lies evenly around
// the middle at 600.
constexpr int kThrone = 598, kThroneSide = 4;
constexpr int kBlackLand = 120;  // tiles around the middle that belong to the throne
// The largest 32-bit time, for shields and fires that are not meant to end.
constexpr int kEverOpen = 2147483647;

// The same numbers for the same grid.
class Chance {
 public:
  // The xor gives seed 0 a state other than 0, from which the shifts in Below could never get
  // away.
  explicit Chance(uint32_t seed) : state(seed * 2654435761u ^ 0x9e3779b9u) {}
  // Gives 0 to limit - 1. A limit below 1 counts as 1 and gives 0, but the state still moves on,
  // so even such a call affects later draws.
  int Below(int limit) {
    state ^= state << 13;
    state ^= state >> 17;
    state ^= state << 5;
    return static_cast<int>(state % static_cast<uint32_t>(std::max(limit, 1)));
  }

 private:
  uint32_t state;
};

constexpr const char* kNames[] = {"Abigail", "Bram",  "Clara", "Dusty", "Edith",  "Finn",   "Grace", "Hank",
                                  "Ida",     "Jonas", "Kit",   "Lena",  "Miller", "Nora",   "Otis",  "Pearl",
                                  "Quincy",  "Rosa",  "Silas", "Tess",  "Uma",    "Victor", "Willa", "Zeke"};
constexpr std::array<const char*, 2> kNicks[] = {{"", ""},    {"Old", ""}, {"", "88"},  {"Kid", ""},
                                                 {"", "Fox"}, {"Doc", ""}, {"", "_x"},  {"Red", ""},
                                                 {"", "7"},   {"Mad", ""}, {"", "Owl"}, {"Lil", ""}};
// A block of 16 x 18 grids has 288 places, as many as 24 names with 12 nicks. The factor 5 shares
// no divisor with 288, so no two grids of a block get the same pair; adding a name or a nick means
// matching the block again. Grid (1, 0) gives 18 * 5 = 90, which is nick 3 and name 18:
// "KidSilas". There `again` is 4, so it becomes "KidSilas5".
std::string NameAt(int gridX, int gridY) {
  constexpr int kWide = 16, kHigh = 18, kScatter = 5;
  const auto number =
      static_cast<size_t>((gridX % kWide * kHigh + gridY % kHigh) * kScatter % (kWide * kHigh));
  const auto& nick = kNicks[number / std::size(kNames)];
  const std::string name = nick[0] + std::string(kNames[number % std::size(kNames)]) + nick[1];
  // The same comes again further on, where whoever has it may be in the same alliance. Near the place where
  // players begin all have plain ones.
  constexpr int kAround = 3, kBeginX = 21, kBeginY = 23;
  // The offsets put the first home, grid (35, 40), in the middle of a block where this is 0: 56 /
  // 16 and 63 / 18 are both 3, and 3 % 3 is 0.
  const int again = (gridX + kBeginX) / kWide % kAround * kAround + (gridY + kBeginY) / kHigh % kAround;
  return again == 0 ? name : name + std::to_string(again + 1);
}

Point Make(Point::WorldPointType type, int kingdom, int x, int y, int side) {
  Point point;
  // One number for each tile: (350, 400) becomes 420400. City takes its owner's uid and his looks
  // from it, and TargetOf in Marches.cpp uses the same formula for bare ground.
  point.set_pointid(x * WorldMapRules::kTiles + y);
  point.mutable_point()->set_x(x);
  point.mutable_point()->set_y(y);
  point.mutable_point()->set_k(kingdom);
  point.set_k(kingdom);
  point.set_pointtype(type);
  point.set_width(side);
  point.set_height(side);
  const bool isHeldByPlayers = type == Point::PLAYER_CITY || type == Point::DARKNESS || type == Point::THRONE;
  point.set_pvptype(isHeldByPlayers ? 1 : 0);
  return point;
}

// 0 at the rim of the kingdom to 1 at its middle.
float Nearness(int x, int y) {
  // The larger of the two differences counts, so equal nearness forms squares around the middle.
  // (300, 600) is 300 tiles away and gives 0.5.
  const int far = std::max(std::abs(x - kMiddle), std::abs(y - kMiddle));
  return 1 - static_cast<float>(far) / kMiddle;
}

// Draws a level around what the nearness suggests, then one of the rows that come closest to it.
// The pointer leads into the table itself; it is null when the table has no rows, and callers then
// leave the point without an id.
template<class Table>
const typename Table::Item* RowFor(float nearness, Chance& chance) {
  const auto& rows = ServerTable<Table>().dict;
  if (rows.empty()) return nullptr;
  int highest = 1;
  for (const auto& row : rows) highest = std::max(highest, row.Level);
  const int usual = static_cast<int>(nearness * static_cast<float>(highest));
  // From one below the usual level to three above. With nearness 0.5 and a highest level of 30 the
  // usual one is 15 and the draw gives 14 to 18. At the rim it is 0, the only draw gives -1, and
  // the clamp makes that 1.
  const int level = std::clamp(usual + chance.Below(std::min(usual + 1, 5)) - 1, 1, highest);
  // Not every level has its own.
  int nearest = highest;
  for (const auto& row : rows) {
    if (std::abs(row.Level - level) < std::abs(nearest - level)) nearest = row.Level;
  }
  std::vector<const typename Table::Item*> fitting;
  for (const auto& row : rows) {
    if (row.Level == nearest) fitting.push_back(&row);
  }
  return fitting[static_cast<size_t>(chance.Below(static_cast<int>(fitting.size())))];
}

Point City(int kingdom, int x, int y, float nearness, Chance& chance) {
  Point point = Make(Point::PLAYER_CITY, kingdom, x, y, 2);
  const int level = std::clamp(3 + static_cast<int>(nearness * 24) + chance.Below(6), 1, 30);
  point.set_level(level);
  // One in five has none.
  const auto member = static_cast<size_t>(chance.Below(static_cast<int>(Lands::Alliances().size()) + 1));
  // 0 stands for no alliance, so the others are shifted by one.
  const Lands::Alliance alliance = member > 0 ? Lands::Alliances()[member - 1] : Lands::Alliance();
  pb::SimpleUserProfileResp& owner = *point.mutable_owner();
  // Derived from the tile, so that a neighbour keeps his uid each time the grid is made up.
  owner.set_uid(200000 + point.pointid());
  owner.set_name(NameAt(x / WorldMapRules::kGrid, y / WorldMapRules::kGrid));
  owner.set_k(kingdom);
  owner.set_level(level);
  owner.set_buildlevel(level);
  owner.set_power(static_cast<int64_t>(1000) * level * level);
  owner.set_aid(alliance.id);
  owner.set_tag(alliance.tag);
  owner.set_alliancename(alliance.name);
  owner.set_head(1030001 + chance.Below(7));
  owner.set_x(x);
  owner.set_y(y);
  point.set_allianceid(alliance.id);
  if (alliance.id > 0) {
    constexpr int kSoldiersOfLevel = 2000;
    point.set_alliancebuild(1);
    point.set_reinforcemaxarmy(int64_t{kSoldiersOfLevel} * level);
  }
  // The second draw happens only without a shield, so one city in five has a shield, one in
  // fifteen burns, and none has both.
  if (chance.Below(5) == 0) {
    point.set_shieldtime(kEverOpen);
  } else if (chance.Below(12) == 0) {
    point.set_firetime(kEverOpen);
  }
  // Picks by the point's id and not by chance, so a city's skin takes no draw from the stream.
  // Returns the id because the frame is also set on the owner.
  auto wear = [&](std::array<int, 4> skins) {
    const int id = skins[static_cast<size_t>(point.pointid() / 3 % std::ssize(skins))];
    pb::UserSkinEquipInfoResp& skin = *point.mutable_expandinfo()->add_userskinequiplist();
    skin.set_skinid(id);
    skin.set_end_time(-1);
    return id;
  };
  if (chance.Below(8) == 0) wear({1620001, 1620002, 1620007, 1620008});
  if (point.pointid() % 7 == 0) owner.set_headskin(wear({1620005, 1620006, 1620010, 1620011}));
  if (chance.Below(10) == 0) {
    for (int id : {1530100, 1530300})
      point.mutable_expandinfo()->mutable_artifactinfo()->add_artifactlist(id);
  }
  return point;
}

Point Monster(int kingdom, int x, int y, float nearness, Chance& chance) {
  Point point = Make(Point::MONSTER, kingdom, x, y, 1);
  if (auto* row = RowFor<ConfMapMonster>(nearness, chance)) point.set_monsterid(row->Id);
  return point;
}

Point Field(int kingdom, int x, int y, float nearness, Chance& chance) {
  Point point = Make(Point::RESOURCE, kingdom, x, y, 1);
  if (auto* row = RowFor<ConfMapResource>(nearness, chance)) {
    point.set_resourceid(row->Id);
    point.set_amount(row->Capacity);
  }
  return point;
}

Point BanditCamp(int kingdom, int x, int y, float nearness, Chance& chance) {
  Point point = Make(Point::RALLY_BOSS, kingdom, x, y, 2);
  auto* row = RowFor<ConfMapBanditGroup>(nearness, chance);
  if (!row) return point;
  point.set_monsterid(row->Id);
  for (int bandit : NumberList(row->BanditList)) point.add_rallybossidlist(bandit);
  return point;
}

Point Visitor(int kingdom, int x, int y, float, Chance& chance) {
  Point point = Make(Point::NPC_VISIT, kingdom, x, y, 1);
  const auto& rows = ServerTable<ConfMapNpc>().dict;
  if (rows.empty()) return point;
  const auto& row = *(rows.begin() + chance.Below(static_cast<int>(rows.size())));
  point.set_monsterid(row.Id);
  point.set_amount(row.Times);
  return point;
}

// Called by a neighbour who has just begun.
Point NewbieBoss(int kingdom, int x, int y, float nearness, Chance& chance) {
  Point point = Make(Point::ROOKIE_BOSS, kingdom, x, y, 2);
  *point.mutable_owner() = City(kingdom, x, y, nearness, chance).owner();
  const auto& rows = ServerTable<ConfEventBossNewPlayer>().dict;
  // Grid's `add` drops points of type NONE, so without a table there is no boss at all.
  if (rows.empty()) return Make(Point::NONE, kingdom, x, y, 1);
  pb::RookieBossPointInfo& boss = *point.mutable_expandinfo()->mutable_rookieboss();
  boss.set_bossid(rows.begin()->BossId);
  boss.set_callowneruid(point.owner().uid());
  if (auto* strength = ServerTable<ConfTroopBoss>().dict.TryGetValue(boss.bossid())) {
    boss.set_totalhp(static_cast<int>(strength->Hp));
    // Between 30 and 89 percent of the total are left.
    boss.set_currenthp(static_cast<int>(strength->Hp * (30 + chance.Below(60)) / 100));
  }
  return point;
}

// Called by a player or an alliance, and already wounded.
Point Boss(int kingdom, int x, int y, float nearness, Chance& chance) {
  // City supplies the owner and the alliance; what belongs only to a city, its skins, shield and
  // fire, is taken off again before the boss's own data go in.
  Point point = City(kingdom, x, y, nearness, chance);
  point.clear_expandinfo();
  point.clear_shieldtime();
  point.clear_firetime();
  point.set_pointtype(Point::ALLIANCE_BOSS);
  const auto& rows = ServerTable<ConfEventBossAlliance>().dict;
  if (rows.empty()) return Make(Point::NONE, kingdom, x, y, 1);
  const auto& row = *(rows.begin() + chance.Below(static_cast<int>(rows.size())));
  pb::AllianceBossInfo& boss = *point.mutable_expandinfo()->mutable_allianceboss();
  boss.set_itemid(row.Id);
  boss.set_bossid(row.BossId);
  boss.set_type(row.Type);
  boss.set_level(row.Level);
  boss.set_callowneruid(point.owner().uid());
  if (auto* strength = ServerTable<ConfTroopBoss>().dict.TryGetValue(row.BossId)) {
    boss.set_totalhp(static_cast<int>(strength->Hp));
    boss.set_currenthp(static_cast<int>(strength->Hp * (30 + chance.Below(60)) / 100));
  }
  return point;
}

// Others come to the same place when their time is over.
void SetTimes(Point& point, int64_t now) {
  constexpr int kDay = 86400;
  // The start of the day after tomorrow in whole days of the clock, so more than one and at most
  // two days away. At 100000 it is (1 + 2) * 86400 = 259200. It stays the same until the day
  // changes.
  const int leaves = static_cast<int>(now / kDay + 2) * kDay;
  if (point.pointtype() == Point::ALLIANCE_BOSS) {
    point.mutable_expandinfo()->mutable_allianceboss()->set_leavetime(leaves);
  } else if (point.pointtype() == Point::ROOKIE_BOSS) {
    point.mutable_expandinfo()->mutable_rookieboss()->set_leavetime(leaves);
  } else if (point.pointtype() == Point::RALLY_BOSS) {
    auto* row = ServerTable<ConfMapBanditGroup>().dict.TryGetValue(point.monsterid());
    // At least 1, since it is a divisor in the next line. That line gives the first multiple of
    // the stay after now: with 3600 at 7200 it is 10800.
    const int64_t stay = row ? std::max(row->RefreshTime, 1) : kDay;
    point.set_expiretime(static_cast<int32_t>((now / stay + 1) * stay));
  }
}

void AddThrone(std::vector<Point>& points, int kingdom, int gridX, int gridY) {
  // The throne and its towers lie in four neighbouring grids. Each grid gets only those whose
  // first tile is in it, so none is sent twice.
  auto add = [&](const Point& point) {
    if (point.point().x() / WorldMapRules::kGrid == gridX &&
        point.point().y() / WorldMapRules::kGrid == gridY) {
      points.push_back(point);
    }
  };
  Point throne = Make(Point::THRONE, kingdom, kThrone, kThrone, kThroneSide);
  throne.set_shieldtime(kEverOpen);
  add(throne);
  constexpr std::array<std::array<int, 2>, 4> kTowers = {{{604, 604}, {594, 594}, {604, 594}, {594, 604}}};
  for (int i = 0; i < 4; ++i) {
    Point tower = Make(Point::DARKNESS, kingdom, kTowers[i][0], kTowers[i][1], 2);
    tower.set_abuildid(i + 1);
    tower.set_shieldtime(kEverOpen);
    add(tower);
  }
}

// What a point covers on the screen, in tiles. The map is seen from its corner: x + y runs to the right of
// the screen and y - x upwards, and names stand below.
struct Covered {
  int left, right, low, high;
  bool Overlaps(const Covered& other) const {
    return left < other.right && other.left < right && low < other.high && other.low < high;
  }
};

// Turns a tile into a rectangle in screen directions: x + y plus the side is the middle from left
// to right, y - x the height.
Covered Around(const pb::PointMsg& tile, int side, int halfWidth, int low, int high) {
  const int middle = tile.x() + tile.y() + side, height = tile.y() - tile.x();
  return {middle - halfWidth, middle + halfWidth, height + low, height + high};
}

Covered Whole(const Point& point) {
  const bool hasName = point.pointtype() == Point::PLAYER_CITY || point.pointtype() == Point::ALLIANCE_BOSS;
  // A name needs more width and more space below. A city at (350, 400) with side 2 covers 748 to
  // 756 across and 43 to 55 in height.
  return Around(point.point(), point.width(), hasName ? 4 : 2, hasName ? -7 : -4, 5);
}

// With less than so many free tiles between them.
bool Overlap(const Point& a, const Point& b, int room) {
  // Squares of side 2 at x 10 and x 12 touch without overlapping: with room 0, 12 < 12 is false.
  // With room 1, 12 < 13 is true, so a free tile is asked for. They overlap only if this holds
  // both ways and for both axes.
  return a.point().x() < b.point().x() + b.width() + room &&
         b.point().x() < a.point().x() + a.width() + room &&
         a.point().y() < b.point().y() + b.height() + room &&
         b.point().y() < a.point().y() + a.height() + room;
}

}  // namespace

// Buildings of alliances have wide names.
bool WorldMapRules::Covers(int x, int y, const Point& point) {
  constexpr int kFar = 20;
  // A cheap way out before the rectangles are measured, since Grid asks this for each first
  // building and each point that it tries.
  if (std::abs(x - point.point().x()) > kFar || std::abs(y - point.point().y()) > kFar) return false;
  pb::PointMsg tile;
  tile.set_x(x);
  tile.set_y(y);
  const Covered covered = Whole(point);
  // The first rectangle is the building's wide name below it, the second its picture.
  return covered.Overlaps(Around(tile, 2, 7, -9, -2)) || covered.Overlaps(Around(tile, 2, 2, -2, 6));
}

// Built from the player's state at each call, so it follows him when he moves. It sets no
// alliance; Marches::Send adds that to the owner of a march by itself.
pb::WorldPointMsg WorldMapRules::OwnCity(const Player& player) {
  const pb::LoginResponseMsg& state = player.state;
  Point city = Make(Point::PLAYER_CITY, state.serverid(), state.x(), state.y(), 2);
  const int level = std::max(player.BuildingLevel(1), 1);
  city.set_level(level);
  pb::SimpleUserProfileResp& owner = *city.mutable_owner();
  owner.set_uid(state.gameuid());
  owner.set_name(state.general().name());
  owner.set_k(state.serverid());
  owner.set_level(state.general().level());
  owner.set_buildlevel(level);
  owner.set_power(state.power());
  owner.set_x(state.x());
  owner.set_y(state.y());
  owner.set_headskin(Skins::Worn(player, Skins::Frame));
  for (const pb::UserSkinEquipInfoResp& skin : Skins::Shown(player))
    *city.mutable_expandinfo()->add_userskinequiplist() = skin;
  owner.set_rangerstarid(player.Kept<pb::LoginPushMsg>().rangerbaseinfo().starlevelmodelid());
  for (const pb::ArtifactInfo& artifact : state.general().commonartifact().artifactlist()) {
    if (artifact.equipped() == 1)
      city.mutable_expandinfo()->mutable_artifactinfo()->add_artifactlist(artifact.itemid());
  }
  return city;
}

std::vector<pb::WorldPointMsg> WorldMapRules::Grid(Player& player, int kingdom, int x, int y) {
  std::vector<Point> points;
  if (x < 0 || y < 0 || x >= kTiles || y >= kTiles) return points;
  const int gridX = x / kGrid, gridY = y / kGrid;
  AddThrone(points, kingdom, gridX, gridY);
  const bool isHome = kingdom == player.state.serverid();
  // What is around stays as it is when the player moves away.
  const Point home = Make(Point::PLAYER_CITY, kingdom, kFirstHomeX, kFirstHomeY, 2);

  // Nobody settled beside the first buildings. Later ones drive nobody away.
  std::vector<Point> buildings = Lands::Points(player, kingdom, x, y);
  // Asked only after a point has been drawn. A new building therefore takes neighbours away
  // without changing the numbers that the others are made from.
  auto hasRoom = [&](const Point& point) {
    return std::ranges::none_of(buildings, [&](const Point& one) { return Overlap(point, one, 0); }) &&
           (!isHome || std::ranges::none_of(Lands::FirstBuildings(), [&](const pb::PushAllianceBuild& one) {
             return Covers(one.x(), one.y(), point);
           }));
  };
  // gridY stays below 120, so no two grids of a kingdom share a seed. Neither the player nor the
  // time goes in, or the neighbours would change from one call to the next.
  Chance chance(static_cast<uint32_t>(kingdom * 1000003 + gridX * 120 + gridY));
  const float nearness = Nearness(gridX * kGrid + kGrid / 2, gridY * kGrid + kGrid / 2);
  const bool isThrones = nearness > 1 - static_cast<float>(kBlackLand) / kMiddle;
  // In tiles from the first home, not from where the city is now. At 0 the strength below is 0 and
  // beasts have level 1; at 40 it is a quarter of the nearness, and from 160 on all of it. Other
  // kingdoms count as far away.
  const int distance =
      isHome ? std::max(std::abs(gridX * kGrid - kFirstHomeX), std::abs(gridY * kGrid - kFirstHomeY))
             : kTiles;
  // Whoever begins finds beasts that he can beat around his city.
  const float strength = nearness * std::min(1.0f, static_cast<float>(distance) / 160);

  constexpr int kPlaza = 20;  // around the throne
  // True for the 4 x 4 grids around the middle. They return here with the throne's points alone:
  // no buildings, neighbours, layers or traces.
  if (std::max(std::abs(gridX * kGrid + kGrid / 2 - kMiddle), std::abs(gridY * kGrid + kGrid / 2 - kMiddle)) <
      kPlaza) {
    for (Point& point : points) {
      if (isHome) Throne::Apply(player, point);
    }
    return points;
  }

  // Each has a quarter of the grid for itself, so that its name covers nobody else.
  std::array<int, 4> quarters{0, 1, 2, 3};
  // A shuffle with the grid's own numbers, so the quarters are dealt the same way each time.
  for (int i = 3; i > 0; --i)
    std::swap(quarters[static_cast<size_t>(i)], quarters[static_cast<size_t>(chance.Below(i + 1))]);
  size_t used = 0;
  // Each call uses up a quarter, even if the point is then dropped. There are four, and below at
  // most four calls: city, monster, field and one rare point. Another call would need another
  // place. Quarter 3 begins at tile (6, 7) of the grid, or at (7, 6) when moved.
  auto add = [&](Point (*make)(int, int, int, float, Chance&), float power) {
    constexpr int kRoom = 1, kRoomAtHome = 5;
    // Cities stand in the middle of their quarters; the others a little higher or lower on the screen.
    const int quarter = quarters[used++], moved = make == City ? 0 : chance.Below(2),
              x0 = gridX * kGrid + quarter % 2 * 5 + 1 + moved,
              y0 = gridY * kGrid + quarter / 2 * 5 + 2 - moved;
    Point point = make(kingdom, x0, y0, power, chance);
    auto isTooNear = [&](const Point& other) { return Overlap(point, other, kRoom); };
    if (point.pointtype() == Point::NONE || std::any_of(points.begin(), points.end(), isTooNear)) return;
    if (!hasRoom(point)) return;
    if (!isHome || !Overlap(point, home, kRoomAtHome)) points.push_back(std::move(point));
  };
  // Five in eight near the first home, one in four elsewhere, and no draw at all on the black
  // land. Neighbours get at most 0.7 of the nearness, which keeps their levels at 24 or below.
  if (!isThrones && chance.Below(distance < 40 ? 8 : 20) < 5) add(City, nearness * 0.7f);
  if (chance.Below(5) > 1) add(Monster, strength);
  if (chance.Below(5) > 2) add(Field, strength);
  // Of 60 numbers, 6 mean a camp, 12 a visitor, and 8 and 9 one boss each; from 20 on there is
  // nothing.
  const int rare = chance.Below(60);
  // A boss towers over the whole grid.
  if (rare == 8 || rare == 9)
    std::erase_if(points, [](const Point& one) { return one.pointtype() == Point::PLAYER_CITY; });
  if (rare < 6) {
    add(BanditCamp, strength);
  } else if (rare < 8 || (rare >= 10 && rare < 20)) {  // there is one near each city
    add(Visitor, strength);
  } else if (rare == 8) {
    add(Boss, nearness * 0.7f);
  } else if (rare == 9) {
    add(NewbieBoss, nearness * 0.7f);
  }
  // Only now, because `add` measures against the neighbours with a free tile between and against
  // buildings without one. The buildings are moved away here, so hasRoom can't be used after this.
  std::ranges::move(buildings, std::back_inserter(points));
  for (Point& point : points) SetTimes(point, player.now);
  if (isHome) {
    std::erase_if(points, [&](const Point& point) {  // an exile's city stands elsewhere by now
      return point.pointtype() == Point::PLAYER_CITY && Exiles::Find(player, point.owner().uid());
    });
    const Point own = OwnCity(player);
    // Added without asking for room, as are the layers' points below; keeping clear of others is
    // up to whoever chose the place, for example with IsFree.
    if (own.point().x() / kGrid == gridX && own.point().y() / kGrid == gridY) points.push_back(own);
    for (Point& point : MapLayer::All(player)) {
      const pb::PointMsg& tile = point.point();
      if (tile.x() / kGrid == gridX && tile.y() / kGrid == gridY) points.push_back(std::move(point));
    }
    // Comes last because it works on the finished list.
    Traces::Apply(player, gridX, gridY, points);
  }
  return points;
}

bool WorldMapRules::IsFree(Player& player, int x, int y, int side) {
  if (x < 0 || y < 0 || x + side > kTiles || y + side > kTiles) return false;
  constexpr int kThrones = 20;  // tiles from the middle
  // A square is refused only if it is near in both directions. With side 2, 578 is still far, as
  // it ends at 580, and 579 is not; on the other side 621 is the first far one.
  auto isFar = [=](int at) { return at + side <= kMiddle - kThrones || at > kMiddle + kThrones; };
  if (!isFar(x) && !isFar(y)) return false;
  const int kingdom = player.state.serverid();
  const Point wanted = Make(Point::NONE, kingdom, x, y, side);
  // The widest begin one tile before the grid's edge at the latest.
  for (int gridX = (x - 1) / kGrid; gridX <= (x + side - 1) / kGrid; ++gridX) {
    for (int gridY = (y - 1) / kGrid; gridY <= (y + side - 1) / kGrid; ++gridY) {
      for (const Point& point : Grid(player, kingdom, gridX * kGrid, gridY * kGrid)) {
        if (Overlap(point, wanted, 0)) return false;
      }
    }
  }
  return true;
}

std::optional<pb::PointMsg> WorldMapRules::FreeNear(Player& player, int x, int y, int side,
                                                    const std::function<bool(int x, int y)>& fits) {
  constexpr int kReach = 30;
  for (int reach = 0; reach < kReach; ++reach) {
    for (int dx = -reach; dx <= reach; ++dx) {
      // Walks only the rim of each square: whole columns at its left and right, and just the top
      // and bottom tile in between. For reach 2 that is 5 + 2 + 2 + 2 + 5 = 16 tiles, none of them
      // seen before.
      const int step = std::abs(dx) == reach ? 1 : std::max(2 * reach, 1);
      for (int dy = -reach; dy <= reach; dy += step) {
        // `fits` goes first because IsFree makes up whole grids. It may therefore be asked about
        // tiles outside the map.
        if (!fits(x + dx, y + dy) || !IsFree(player, x + dx, y + dy, side)) continue;
        return Make(Point::NONE, player.state.serverid(), x + dx, y + dy, side).point();
      }
    }
  }
  return std::nullopt;
}

void WorldMapRules::Show(Player& player, const pb::PointMsg& tile) {
  pb::WorldPointLoadResp points;
  *points.mutable_reqpoint() = tile;
  for (Point& point : Grid(player, tile.k(), tile.x(), tile.y()))
    *points.add_worldpoints() = std::move(point);
  player.Push(ProtoDef::PUSH_MAP_LAOD_WORLDPOINTS, points);
}

std::optional<pb::WorldPointMsg> WorldMapRules::At(Player& player, int kingdom, int x, int y) {
  for (Point& point : Grid(player, kingdom, x, y)) {
    // Only the first tile counts: a city of side 2 isn't found by its other three tiles.
    if (point.point().x() == x && point.point().y() == y) return std::move(point);
  }
  return std::nullopt;
}

namespace {
// Built on first use, so that layers at file scope in other files can register in any order.
auto& Layers() {
  static std::vector<MapLayer::Points (*)(Player&)> layers;
  return layers;
}
}  // namespace

MapLayer::MapLayer(Points (*points)(Player& player)) {
  Layers().push_back(points);
}

MapLayer::Points MapLayer::All(Player& player) {
  Points all;
  // Grid runs every layer for each grid of the player's kingdom outside the plaza. A layer that
  // calls Grid, At or IsFree for that kingdom can come back here without end.
  for (auto* layer : Layers()) std::ranges::move(layer(player), std::back_inserter(all));
  return all;
}
