#include "standin/world/Map.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "data/tables/WorldTables.h"
#include "standin/Rules.h"
#include "standin/world/Lands.h"
#include "standin/world/Traces.h"

namespace {

using Point = pb::WorldPointMsg;

constexpr int kMiddle = WorldMapRules::kTiles / 2;
constexpr int kThrone = 598, kThroneSide = 4;
constexpr int kBlackLand = 120;  // tiles around the middle that belong to the throne
constexpr int kEverOpen = 2147483647;

// The same numbers for the same grid.
class Chance {
 public:
  explicit Chance(uint32_t seed) : state(seed * 2654435761u ^ 0x9e3779b9u) {}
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

Point Make(Point::WorldPointType type, int kingdom, int x, int y, int side) {
  Point point;
  point.set_pointid(x * WorldMapRules::kTiles + y);
  point.mutable_point()->set_x(x);
  point.mutable_point()->set_y(y);
  point.mutable_point()->set_k(kingdom);
  point.set_k(kingdom);
  point.set_pointtype(type);
  point.set_width(side);
  point.set_height(side);
  return point;
}

// 0 at the rim of the kingdom to 1 at its middle.
float Nearness(int x, int y) {
  const int far = std::max(std::abs(x - kMiddle), std::abs(y - kMiddle));
  return 1 - static_cast<float>(far) / kMiddle;
}

template<class Table>
const typename Table::Item* RowFor(float nearness, Chance& chance) {
  const auto& rows = ServerTable<Table>().dict;
  if (rows.empty()) return nullptr;
  int highest = 1;
  for (const auto& row : rows) highest = std::max(highest, row.Level);
  const int level =
      std::clamp(static_cast<int>(nearness * static_cast<float>(highest)) + chance.Below(5) - 1, 1, highest);
  std::vector<const typename Table::Item*> fitting;
  for (const auto& row : rows) {
    if (row.Level == level) fitting.push_back(&row);
  }
  return fitting.empty() ? &*rows.begin()
                         : fitting[static_cast<size_t>(chance.Below(static_cast<int>(fitting.size())))];
}

Point City(int kingdom, int x, int y, float nearness, Chance& chance) {
  Point point = Make(Point::PLAYER_CITY, kingdom, x, y, 2);
  const int level = std::clamp(3 + static_cast<int>(nearness * 24) + chance.Below(6), 1, 30);
  point.set_level(level);
  // One in five has none.
  const auto member = static_cast<size_t>(chance.Below(static_cast<int>(Lands::Alliances().size()) + 1));
  const Lands::Alliance alliance = member > 0 ? Lands::Alliances()[member - 1] : Lands::Alliance{0, "", ""};
  pb::SimpleUserProfileResp& owner = *point.mutable_owner();
  owner.set_uid(200000 + point.pointid());
  owner.set_name(kNames[chance.Below(std::size(kNames))]);
  owner.set_k(kingdom);
  owner.set_level(level);
  owner.set_buildlevel(level);
  owner.set_power(static_cast<int64_t>(1000) * level * level);
  owner.set_aid(alliance.id);
  owner.set_tag(alliance.tag);
  owner.set_alliancename(alliance.name);
  owner.set_head(1030001 + chance.Below(8));
  owner.set_x(x);
  owner.set_y(y);
  point.set_allianceid(alliance.id);
  if (chance.Below(5) == 0) point.set_shieldtime(kEverOpen);
  return point;
}

void AddThrone(std::vector<Point>& points, int kingdom, int gridX, int gridY) {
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

bool Overlap(const Point& a, const Point& b) {
  return a.point().x() < b.point().x() + b.width() && b.point().x() < a.point().x() + a.width() &&
         a.point().y() < b.point().y() + b.height() && b.point().y() < a.point().y() + a.height();
}

}  // namespace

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
  return city;
}

std::vector<pb::WorldPointMsg> WorldMapRules::Grid(Player& player, int kingdom, int x, int y) {
  std::vector<Point> points;
  if (x < 0 || y < 0 || x >= kTiles || y >= kTiles) return points;
  const int gridX = x / kGrid, gridY = y / kGrid;
  AddThrone(points, kingdom, gridX, gridY);
  for (Point& building : Lands::Points(player, kingdom, x, y)) points.push_back(std::move(building));
  const Point own = OwnCity(player);
  const bool isHome = own.k() == kingdom;
  if (isHome && own.point().x() / kGrid == gridX && own.point().y() / kGrid == gridY) points.push_back(own);

  Chance chance(static_cast<uint32_t>(kingdom * 1000003 + gridX * 120 + gridY));
  const float nearness = Nearness(gridX * kGrid + kGrid / 2, gridY * kGrid + kGrid / 2);
  const bool isThrones = nearness > 1 - static_cast<float>(kBlackLand) / kMiddle;
  const int distance =
      isHome ? std::max(std::abs(gridX * kGrid - own.point().x()), std::abs(gridY * kGrid - own.point().y()))
             : kTiles;
  auto add = [&](auto make) {
    // Never over the grid's edge, and never over another one.
    for (int attempt = 0; attempt < 6; ++attempt) {
      Point point = make(gridX * kGrid + chance.Below(kGrid - 1), gridY * kGrid + chance.Below(kGrid - 1));
      auto touches = [&](const Point& other) { return Overlap(point, other); };
      if (point.pointtype() == Point::NONE) return;
      if (std::none_of(points.begin(), points.end(), touches) && !(isHome && Overlap(point, own))) {
        return points.push_back(std::move(point));
      }
    }
  };
  const int cities = isThrones ? 0 : chance.Below(distance < 40 ? 8 : 20) < 5;
  for (int i = 0; i < cities; ++i)
    add([&](int atX, int atY) { return City(kingdom, atX, atY, nearness * 0.7f, chance); });
  for (int i = chance.Below(4) > 0; i > 0; --i) {
    add([&](int atX, int atY) {
      Point point = Make(Point::MONSTER, kingdom, atX, atY, 1);
      if (auto* row = RowFor<ConfMapMonster>(nearness, chance)) point.set_monsterid(row->Id);
      return point;
    });
  }
  for (int i = chance.Below(2); i > 0; --i) {
    add([&](int atX, int atY) {
      Point point = Make(Point::RESOURCE, kingdom, atX, atY, 1);
      if (auto* row = RowFor<ConfMapResource>(nearness, chance)) {
        point.set_resourceid(row->Id);
        point.set_amount(row->Capacity);
      }
      return point;
    });
  }
  if (isHome) Traces::Apply(player, gridX, gridY, points);
  return points;
}

std::optional<pb::WorldPointMsg> WorldMapRules::At(Player& player, int kingdom, int x, int y) {
  for (Point& point : Grid(player, kingdom, x, y)) {
    if (point.point().x() == x && point.point().y() == y) return std::move(point);
  }
  return std::nullopt;
}
