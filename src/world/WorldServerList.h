// The kingdoms: where each lies on the plane that they share, who its neighbours are, and which of them the
// server has opened.
//
//   int kingdom = servers.GetServerId(worldX, worldY);               // 0: no kingdom there
//   Vector2Int tile = servers.ResizeToMapPos(worldX, worldY);        // the same tile within it
//   Vector2Int corner = servers.GetMapOffset(kingdom);               // in kingdoms, from the player's own
//
// A kingdom's place comes from the data tables; which ones are open, from the server's list.
#pragma once

#include <array>
#include <memory>
#include <optional>
#include <unordered_map>
#include <vector>

#include "core/RectPoint.h"
#include "engine/motion/Routine.h"
#include "engine/values/OrderedMap.h"

namespace pb {
class ServerListResp;
class SeverInfo;
}  // namespace pb

class WorldServerList {
 public:
  // Reads the kingdoms' places, one frame later. To be called whenever the tables have been loaded.
  Routine Init();
  void RecvServerListInfo(const pb::ServerListResp& resp);

  static Vector2Int ResizeToMapPos(int worldX, int worldY);
  int GetServerId(int worldX, int worldY);

  static bool IsMyMap(int serverId);
  bool IsServerIdOpened(int serverId) const { return GetServerInfo(serverId) != nullptr; }
  const pb::SeverInfo* GetServerInfo(int serverId) const;  // null when the server's list lacks it

  static int PosToPosId(int x, int y);
  Vector2Int GetMapPos(int serverId);  // (0, 0) when it has none
  Vector2Int GetMapOffset(int serverId);
  Vector2Int GetMapOffsetCur() { return GetMapOffset(static_cast<int>(curFocusId)); }

  // The eight kingdoms around one, from +y on clockwise: +y, +x+y, +x, +x-y, -y, -x-y, -x, -x+y; -1 where
  // there is none or it isn't open. Empty when the kingdom has no place. The list holds until another kingdom
  // is asked for.
  const std::vector<int>& GetNeighbourIdLocal(int64_t serverId);
  const std::vector<int>& GetNeighbourIdCur() { return GetNeighbourIdLocal(curFocusId); }

  int64_t curFocusId = 0;  // the kingdom in the middle of the view

  // The server's list, in order of ids, and laid out as a spiral for the list of kingdoms.
  struct ServerNode {
    int id = 0;
    int state = 0;  // 1 where a kingdom stands
  };
  // As a matrix of `side` x `side` cells would read, most of which are empty.
  class ServerMatrix {
   public:
    int side = 0;
    ServerNode At(int x, int y) const {
      auto found = cells.find(Key(x, y));
      return found == cells.end() ? ServerNode() : found->second;
    }
    void Put(int x, int y, ServerNode node) { cells[Key(x, y)] = node; }

   private:
    static int64_t Key(int x, int y) { return (int64_t{x} << 32) + y; }
    std::unordered_map<int64_t, ServerNode> cells;
  };
  OrderedMap<int, std::shared_ptr<const pb::SeverInfo>> serverListInfos;
  std::vector<std::shared_ptr<const pb::SeverInfo>> sortedServerInfos;
  ServerMatrix serverMatrix;
  int maxId = 0;  // of all lists so far
  int matCenterX = 0, matCenterY = 0;
  // The directions of the spiral: how y and x change.
  static constexpr int DirIndex[4][2] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  void FillServerMatrix(int x, int y, int maxId);

 private:
  std::optional<Vector2Int> PositionOf(int serverId);

  std::unordered_map<int64_t, int> posToId;
  std::unordered_map<int, Vector2Int> cachedId2Pos;
  std::vector<int> neighbourIds;
  int64_t curId = 0;  // whose neighbours they are
};
