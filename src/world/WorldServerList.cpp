/*
 * Finds kingdoms by place and places by kingdom. Init fills posToId from the tables, while
 * cachedId2Pos fills as PositionOf is asked. World tiles count from the corner of the player's own
 * kingdom, so lookups add that kingdom's place first. Apart from this, RecvServerListInfo keeps
 * the server's list, which decides what is open and is laid out as a spiral.
 */
#include "world/WorldServerList.h"

#include <algorithm>

#include "data/ConfigLoader.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "world/WorldMapDef.h"

namespace {

constexpr int kSize = WorldMapDef::WorldMapSize.x;

int FloorDiv(int value, int divisor) {
  return value >= 0 ? value / divisor : -1 - (-1 - value) / divisor;
}

// Takes exactly two whole numbers with a comma between: "3,5" gives (3, 5), while "3" or "3,5,1"
// gives nothing.
std::optional<Vector2Int> ParsePosition(std::string_view text) {
  const std::vector<std::string_view> parts = Text::Split(text, ',');
  if (parts.size() != 2) return std::nullopt;
  auto x = Text::Parse<int>(parts[0]), y = Text::Parse<int>(parts[1]);
  if (!x || !y) return std::nullopt;
  return Vector2Int{*x, *y};
}

int OwnKingdom() {
  return PlayerInfo::Kingdom();
}

}  // namespace

Routine WorldServerList::Init() {
  // Until the next frame posToId keeps its former content; at the first start it is empty and
  // GetServerId finds 0 everywhere.
  co_await NextFrame();
  cachedId2Pos.clear();
  posToId.clear();
  for (const ConfServerList::Item& kingdom : ConfigLoader::Get<ConfServerList>().dict) {
    if (auto place = ParsePosition(kingdom.Pos)) posToId[PosToPosId(place->x, place->y)] = kingdom.Id;
  }
}

// ---- places

int WorldServerList::PosToPosId(int x, int y) {
  // Unsigned, because there an overflow wraps instead of being undefined. Place (1, 2) gives
  // 705182706. One step in x is worth 100000, so (1, -1) and (0, 99999) would meet: y has to stay
  // well below that.
  return static_cast<int>(static_cast<uint32_t>(x) * 100000u + static_cast<uint32_t>(y) + 705082704u);
}

std::optional<Vector2Int> WorldServerList::PositionOf(int serverId) {
  if (auto known = cachedId2Pos.find(serverId); known != cachedId2Pos.end()) return known->second;
  auto* row = ConfigLoader::Row<ConfServerList>(serverId);
  auto place = row ? ParsePosition(row->Pos) : std::nullopt;
  // Only places that were found are kept; a kingdom without one is looked up again each time.
  if (place) cachedId2Pos[serverId] = *place;
  return place;
}

Vector2Int WorldServerList::GetMapPos(int serverId) {
  return PositionOf(serverId).value_or(Vector2Int());
}

Vector2Int WorldServerList::GetMapOffset(int serverId) {
  const Vector2Int place = GetMapPos(serverId), own = GetMapPos(OwnKingdom());
  return {place.x - own.x, place.y - own.y};
}

Vector2Int WorldServerList::ResizeToMapPos(int worldX, int worldY) {
  // The result lies from 0 to kSize - 1 also left of the origin: tile -1 becomes -1 + kSize.
  return {worldX - FloorDiv(worldX, kSize) * kSize, worldY - FloorDiv(worldY, kSize) * kSize};
}

int WorldServerList::GetServerId(int worldX, int worldY) {
  // Not GetMapPos, whose (0, 0) for a missing place would pass for a real one.
  const auto own = PositionOf(OwnKingdom());
  if (!own) return 0;
  auto found = posToId.find(PosToPosId(own->x + FloorDiv(worldX, kSize), own->y + FloorDiv(worldY, kSize)));
  return found == posToId.end() ? 0 : found->second;
}

bool WorldServerList::IsMyMap(int serverId) {
  return serverId != 0 && serverId == OwnKingdom();
}

const std::vector<int>& WorldServerList::GetNeighbourIdLocal(int64_t serverId) {
  if (serverId == curId) return neighbourIds;
  curId = serverId;
  neighbourIds.clear();
  const auto place = PositionOf(static_cast<int>(serverId));
  if (!place) return neighbourIds;
  constexpr Vector2Int kAround[] = {{0, 1}, {1, 1}, {1, 0}, {1, -1}, {0, -1}, {-1, -1}, {-1, 0}, {-1, 1}};
  for (Vector2Int step : kAround) {
    auto found = posToId.find(PosToPosId(place->x + step.x, place->y + step.y));
    const bool isOpen = found != posToId.end() && IsServerIdOpened(found->second);
    // The -1 keeps the list at eight entries, so that an index always means the same direction.
    neighbourIds.push_back(isOpen ? found->second : -1);
  }
  return neighbourIds;
}

// ---- the server's list

const pb::SeverInfo* WorldServerList::GetServerInfo(int serverId) const {
  // The list owns what is returned, and the next RecvServerListInfo lets go of it.
  auto* info = serverListInfos.TryGetValue(serverId);
  return info ? info->get() : nullptr;
}

void WorldServerList::RecvServerListInfo(const pb::ServerListResp& resp) {
  serverListInfos.clear();
  sortedServerInfos.clear();
  Log::Info("!!!测试 ServerList： ", resp.servers_size(), "   ", maxId);
  for (const pb::SeverInfo& server : resp.servers()) {
    auto info = std::make_shared<const pb::SeverInfo>(server);
    serverListInfos[server.serverid()] = info;
    sortedServerInfos.push_back(std::move(info));
    maxId = std::max(maxId, server.serverid());
    Log::Info("!!!测试 ServerID： ", server.serverid(), "   ", maxId);
  }
  std::stable_sort(sortedServerInfos.begin(), sortedServerInfos.end(),
                   [](auto& one, auto& other) { return one->serverid() < other->serverid(); });
  const int count = resp.servers_size();
  Log::Info(count, " ..", maxId, ".. ", 3 * count);
  serverMatrix = {};
  // Five kingdoms give a side of 15 with the first at (5, 5), which leaves room for the spiral on
  // every side.
  serverMatrix.side = 3 * count;
  matCenterX = matCenterY = count;
  FillServerMatrix(count, count, maxId);
}

void WorldServerList::FillServerMatrix(int x, int y, int lastId) {
  size_t next = 0;
  // Each round takes run steps along +x and +y, then one more along -x and -y. From (5, 5) the
  // next are (6, 5), (6, 6), (5, 6) and (4, 6).
  for (int run = 1;; run += 2) {
    for (int direction = 0; direction < 4; ++direction) {
      const int steps = direction < 2 ? run : run + 1;
      for (int step = 0; step < steps; ++step) {
        if (next == sortedServerInfos.size()) return;
        const int id = sortedServerInfos[next++]->serverid();
        serverMatrix.Put(x, y, {id, 1});
        if (id >= lastId) return;
        y += DirIndex[direction][0];
        x += DirIndex[direction][1];
      }
    }
  }
}
