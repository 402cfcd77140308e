/*
 * Picks out of a server message the point that lies on the tile's coordinates, whether it was sent
 * alone or in a list.
 */
#include "world/points/PointNews.h"

#include "proto/WorldMsg.pb.h"

const pb::WorldPointMsg* PointNews::Of(const Message& message, const GridClickInfo& tile) {
  if (!tile.pointMsg) return nullptr;
  auto isIt = [&place = tile.pointMsg->point()](const pb::WorldPointMsg& point) {
    return point.point().x() == place.x() && point.point().y() == place.y();
  };
  if (auto* point = MsgDef::MSG_SERVER_PUSH_POINT.In(message)) return isIt(*point) ? point : nullptr;
  auto* told = MsgDef::MSG_WORLD_LOAD_POINTS.In(message);
  if (!told) return nullptr;
  auto found = std::ranges::find_if(told->worldpoints(), isIt);
  // Leads into the message's own list, not to a copy.
  return found == told->worldpoints().end() ? nullptr : &*found;
}
