/*
 * Computes square rings for each building of the player's alliance, growing from its middle by
 * half a tile a step and cut back where another building is nearer. `Init` makes a `Middle` of
 * each building, `Share` sorts the half tiles around it into own, shared and other, and `RingsOf`
 * reads a line from them for each side and step. A new result replaces `allBuildEdges` and is sent
 * as a pointer; an equal one is dropped. `Clear` empties the list, so that the next rings count as
 * new.
 */
#include "world/territory/WorldMapMyLineEfx.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"

REGISTER_COMPONENT(WorldMapMyLineEfx)

namespace {

using Building = WorldMapATGrid::Building;
using LineEdge = AllianceBuildEdges::LineEdge;

// Half tiles are counted from the kingdom's corner, two to a tile. A building's middle is the corner of the
// half tile that this names.
struct Middle {
  // A flag on tile 10 covers half tiles 20 and 21 and gets 21, the line between them. A fort there
  // covers 20 to 23 and gets 22.
  explicit Middle(const Building& building)
      : x(2 * building.x + 1 + IsFort(building)),
        y(2 * building.y + 1 + IsFort(building)),
        last(building.buildId == AllianceBuildId::ALLIANCE_FLAG ? 13 : 14),
        id(WorldMapUtils::PointToId(building.x, building.y)) {}
  static int IsFort(const Building& building) { return building.buildId == AllianceBuildId::ALLIANCE_FORT; }

  // The step at which the ring gets to a half tile.
  int StepTo(int nodeX, int nodeY) const {
    if (nodeX == x && nodeY == y) return 0;
    // The half tiles on both sides of the middle are one step away: with the middle at 21, 20 and
    // 21 give 1, while 19 and 22 give 2. Taking the greater of the two axes makes the ring a
    // square.
    auto along = [](int middle, int node) { return node < middle ? middle - node : node - middle + 1; };
    return std::max(along(x, nodeX), along(y, nodeY));
  }

  int x, y, last, id;
};

// The half tiles around one building: which are its own, and which it shares.
class Share {
 public:
  static constexpr int kReach = 14, kWidth = 2 * kReach;
  enum : int64_t { Other = -1, Own = 0 };  // above: the sum of the others' numbers that share it

  Share(const Middle& middle, const WorldMapATGrid& land, int myAlliance) : middle(middle) {
    ForEach(middle.x - kReach, middle.x + kReach - 1, middle.y - kReach, middle.y + kReach - 1,
            [&](int x, int y) {
              // Numbers below 0 must be ruled out before halving, since -1 / 2 is 0 and would ask
              // for a tile inside the kingdom.
              const bool isMine = middle.StepTo(x, y) <= middle.last && x >= 0 && y >= 0 &&
                                  land.OwnerOf(x / 2, y / 2) == myAlliance;
              Cell(x, y) = isMine ? Own : Other;
            });
  }

  void Divide(const Middle& other) {
    const int left = std::max(middle.x, other.x) - kReach, right = std::min(middle.x, other.x) + kReach - 1;
    const int low = std::max(middle.y, other.y) - kReach, high = std::min(middle.y, other.y) + kReach - 1;
    ForEach(left, right, low, high, [&](int x, int y) {
      int64_t& cell = Cell(x, y);
      // What is lost stays lost, and a sum is the same in any order, so it doesn't matter which
      // neighbour comes first.
      if (cell == Other) return;
      const int mine = middle.StepTo(x, y), theirs = other.StepTo(x, y);
      if (theirs > other.last || theirs > mine) return;
      // The nearer building takes the half tile; at equal steps both keep it. The 1 lifts the sum
      // above `Own` even for a tile numbered 0.
      cell = theirs < mine ? Other : cell + other.id + 1;
    });
  }

  int64_t At(int x, int y) const { return cells[Index(x, y)]; }

 private:
  template<class Visit>
  static void ForEach(int left, int right, int low, int high, Visit visit) {
    for (int x = left; x <= right; ++x) {
      for (int y = low; y <= high; ++y) visit(x, y);
    }
  }
  size_t Index(int x, int y) const {
    return static_cast<size_t>((x - middle.x + kReach) * kWidth + y - middle.y + kReach);
  }
  int64_t& Cell(int x, int y) { return cells[Index(x, y)]; }

  Middle middle;
  std::array<int64_t, kWidth * kWidth> cells;
};

// One side of the ring of one step. `at` gives the half tile at a place along the side.
template<class At>
LineEdge FollowSide(int step, float across, int middle, const LineEdge* before, At at) {
  // The line runs from the first half tile that is own or shared to the last, across any gaps; a
  // shared run at either end counts only half.
  LineEdge edge{step, false, across, 0, 0};
  const int first = middle - step, last = middle + step - 1;
  bool beginsShared = false, isEmpty = true, hasOther = false;
  auto place = [](int node) { return static_cast<float>(node) / 2; };
  for (int node = first; node <= last; ++node) {
    const int64_t share = at(node);
    if (share == Share::Other) {
      hasOther = true;
    } else if (share == Share::Own) {
      if (!edge.hadLine && !beginsShared) edge.start = place(node);
      edge.end = place(node + 1);
      edge.hadLine = hasOther = true;
      isEmpty = false;
    } else {
      int run = 1;
      while (node + run <= last && at(node + run) == share) ++run;
      // A quarter, since `run` counts half tiles and the line is in tiles. With 18 and 19 shared
      // and 20 and 21 own, the line begins at 9.5 and ends at 11.
      const float half = static_cast<float>(run) / 4;
      if (isEmpty) {
        edge.start = place(node) + half;
        // If more follows, the end is set to the far side of the run, where the next part goes on.
        // If not, the line is only a point.
        edge.end = node + run <= last ? edge.start + half : edge.start;
        beginsShared = true;
      } else {
        edge.end += half;
      }
      isEmpty = false;
      node += run - 1;
    }
  }
  // Where all of it is shared, the ring keeps its length.
  if (beginsShared && !hasOther && before) {
    // A single shared run over the whole side would shrink to a point, so the line of the ring
    // before is moved outwards instead.
    edge = *before;
    edge.across = across;
  }
  return edge;
}

AllianceBuildEdges RingsOf(const Middle& middle, const Share& share) {
  auto half = [](int node) { return static_cast<float>(node) / 2; };
  AllianceBuildEdges rings{{half(middle.x), half(middle.y)}, {}};
  const bool hasMiddle = share.At(middle.x, middle.y) != Share::Other;
  auto follow = [&](AllianceBuildEdges::Side side, bool isVertical, bool isFar) {
    std::vector<LineEdge>& edges = rings.allEdges[side];
    const int across = isVertical ? middle.x : middle.y, along = isVertical ? middle.y : middle.x;
    // Step 0 is a point in the middle. It makes the index equal to the step and gives step 1 a
    // line before it.
    edges.push_back({0, hasMiddle, half(across), half(along), half(along)});
    for (int step = 1; step <= middle.last; ++step) {
      // A half tile begins at its number, so the sides differ by one. With the middle at 21, step
      // 3 reads row 18 and draws at 9 on the near side, and reads row 23 and draws at 12 on the
      // far one.
      const int row = isFar ? across + step - 1 : across - step;
      const float place = half(isFar ? across + step : across - step);
      // The pointer to the last line is used up before the push, which may move the list.
      edges.push_back(FollowSide(step, place, along, &edges.back(), [&](int node) {
        return isVertical ? share.At(row, node) : share.At(node, row);
      }));
    }
  };
  follow(AllianceBuildEdges::Left, true, false);
  follow(AllianceBuildEdges::Right, true, true);
  follow(AllianceBuildEdges::Bottom, false, false);
  follow(AllianceBuildEdges::Top, false, true);
  return rings;
}

}  // namespace

void WorldMapMyLineEfx::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_POSTLOAD_SCENE, &WorldMapMyLineEfx::OnEnterWorld);
  Listen(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &WorldMapMyLineEfx::OnMyAllianceChanged);
  Listen(MsgDef::MSG_REMOVE_ALLIANCE_BUILD, &WorldMapMyLineEfx::OnRemoveAllianceTerritory);
  // Both messages carry the same kind of push, so one handler serves them.
  Listen(MsgDef::MSG_ALLIANCE_BUILD_LIST, &WorldMapMyLineEfx::OnRemoveAllianceTerritory);
}

void WorldMapMyLineEfx::Init(const WorldMapATGrid& land, int myAlliance) {
  const WorldMapATGrid::TerritoryInfo* mine = land.allTerritories.TryGetValue(myAlliance);
  if (!mine) return;
  std::vector<Middle> middles;
  for (const auto& [id, building] : mine->territories) middles.emplace_back(building);
  Rings rings;
  for (const Middle& middle : middles) {
    Share share(middle, land, myAlliance);
    for (const Middle& other : middles) {
      if (other.id != middle.id && std::abs(other.x - middle.x) < Share::kWidth &&
          std::abs(other.y - middle.y) < Share::kWidth) {
        share.Divide(other);
      }
    }
    rings.push_back(RingsOf(middle, share));
  }
  if (rings == allBuildEdges) return;
  allBuildEdges = std::move(rings);
  Tell();
}

void WorldMapMyLineEfx::Tell() {
  MsgDef::MSG_WT_MOVINGLINE_CHANGED.Send(&allBuildEdges);
}

void WorldMapMyLineEfx::Clear() {
  allBuildEdges.clear();
  Dispatcher::Send(MsgDef::MSG_WT_MOVINGLINE_REMOVE);
}

void WorldMapMyLineEfx::OnRemoveAllianceTerritory(const Message& message) {
  auto* push = MsgDef::MSG_REMOVE_ALLIANCE_BUILD.In(message);
  const int mine = PlayerInfo::AllianceId();
  auto isMine = [mine](const pb::PushAllianceBuild& build) { return build.aid() == mine; };
  // Once a building of the player's alliance comes or goes, the old rings no longer fit, so they
  // are taken away before the land is processed anew.
  if (push && mine > 0 && std::ranges::any_of(push->builds(), isMine)) Clear();
}

void WorldMapMyLineEfx::OnEnterWorld(const Message& message) {
  // A map that has just been loaded hasn't heard of the last result yet.
  if (MsgDef::MSG_POSTLOAD_SCENE.In(message) == "WorldMap") Tell();
}
