/*
 * Draws glowing lines along the borders of the kingdom in focus and of its neighbours in view.
 * Init makes a small stock of hidden rims, and UpdateByPosition moves as many as Needed asks for
 * and hides the others. No rim is created or destroyed while the camera moves.
 */
#include "world/terrain/WorldRim.h"

#include <algorithm>

#include "engine/drawing/SceneRenderers.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"

namespace {

constexpr auto kSide = static_cast<float>(WorldMapDef::WorldMapSize.x);
constexpr int kOrder = -90;  // on the ground, below what stands on it

// The line runs along x from the rim's own origin over one kingdom's side, so a rim fits any
// border once it is moved and turned.
void AddLine(SceneObject* rim, float width, Color color, int order) {
  auto* line = SceneObject::Create("line", rim)->Add<LineRenderer>();
  line->points = {{0, 0, 0}, {kSide, 0, 0}};
  line->width = width;
  line->isFlat = true;
  line->SetColor(color);
  line->SetSortingOrder(kOrder + order);
}

}  // namespace

void WorldRim::Init(SceneObject* effectRoot) {
  constexpr int kMost = 4;  // the view reaches one corner of a kingdom at most
  for (int i = 0; i < kMost; ++i) {
    SceneObject* rim = SceneObject::Create("rim", effectRoot);
    // Three lines on each other, each narrower, stronger and one order higher, make a bright core
    // with a soft glow.
    AddLine(rim, 2.2f, Color::Rgb(0xF6C75A, 0.22f), 0);
    AddLine(rim, 1.1f, Color::Rgb(0xF6C75A, 0.35f), 1);
    AddLine(rim, 0.28f, Color::Rgb(0xFFF0C0, 0.95f), 2);
    rim->SetActive(false);
    rimGos.emplace_back(rim);
  }
}

void WorldRim::Clear() {
  for (const auto& rim : rimGos) {
    if (rim) rim->Destroy();
  }
  // Without this, another Init would add its rims behind the old ones.
  rimGos.clear();
}

std::vector<WorldRim::RimInfo> WorldRim::Needed(const std::vector<int64_t>& blocks, int64_t curBlockNo) {
  WorldServerList& kingdoms = WorldMap::instance().worldServerlist;
  const int focused = WorldMapTerrain::GetMapServerId(curBlockNo);
  const Vector2Int own = kingdoms.GetMapOffset(focused);
  std::vector<RimInfo> needed;
  auto need = [&](int x, int y, bool horizon) {
    const RimInfo rim{x, y, horizon};
    // Several blocks in view can belong to one kingdom, so the same border may be asked for more
    // than once.
    if (std::ranges::count(needed, rim) == 0) needed.push_back(rim);
  };
  struct Neighbour {
    Vector2Int place, way;
    bool isOpen;
  };
  std::vector<Neighbour> neighbours;
  for (int64_t block : blocks) {
    const int kingdom = WorldMapTerrain::GetMapServerId(block);
    if (kingdom == focused || kingdom < 1) continue;
    const Vector2Int place = kingdoms.GetMapOffset(kingdom);
    neighbours.push_back({place, {place.x - own.x, place.y - own.y}, kingdoms.IsServerIdOpened(kingdom)});
  }

  bool sideX = false, sideY = false;
  for (const auto& [place, way, isOpen] : neighbours) {
    if (std::abs(way.x) + std::abs(way.y) != 1) continue;
    if (way.x != 0) {
      // Places count in whole kingdoms, and a border is named by its lower end. With the own
      // kingdom at (2, 3), the neighbour at (3, 3) gives x = 3, and the one at (1, 3) gives 1 + 1
      // = 2.
      need(way.x > 0 ? place.x : place.x + 1, place.y, false);
      sideX = sideX || isOpen;
    } else {
      need(place.x, way.y > 0 ? place.y : place.y + 1, true);
      sideY = sideY || isOpen;
    }
  }
  // Needs sideX and sideY from all direct neighbours, hence a second pass. The level border lies
  // between the diagonal kingdom and the one beside the own, so either being open is enough. If
  // both direct neighbours are open but the diagonal one isn't, the upright border is added only
  // at the upper left.
  for (const auto& [place, way, isOpen] : neighbours) {
    if (std::abs(way.x) != 1 || std::abs(way.y) != 1) continue;
    const bool isUpperLeft = way.x < 0 && way.y > 0;
    if (isOpen || sideX) need(place.x, way.y > 0 ? place.y : place.y + 1, true);
    if (isOpen || (sideY && (!sideX || isUpperLeft))) need(way.x > 0 ? place.x : place.x + 1, place.y, false);
    break;
  }
  return needed;
}

void WorldRim::UpdateByPosition(const std::vector<int64_t>& blocks, int64_t curBlockNo) {
  const std::vector<RimInfo> needed = Needed(blocks, curBlockNo);
  for (size_t i = 0; i < rimGos.size(); ++i) {
    if (!rimGos[i]) continue;
    rimGos[i]->SetActive(i < needed.size());
    if (i >= needed.size()) continue;
    rimGos[i]->SetLocalPosition(
        {kSide * static_cast<float>(needed[i].x), 0, kSide * static_cast<float>(needed[i].y)});
    // A quarter turn lays the line along z for upright borders.
    rimGos[i]->SetLocalEuler({0, needed[i].horizon ? 0.0f : -90.0f, 0});
  }
}
