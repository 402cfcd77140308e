// What the server tells of one point of the world map while a panel about it is open: by itself when it
// changes, and with all points around it after a login.
//
//   for (std::string_view news : PointNews::kMessages) Listen(news, &GarrisonPanel::OnPoint);
//
//   void GarrisonPanel::OnPoint(const Message& message) {
//     const pb::WorldPointMsg* point = PointNews::Of(message, gridInfo);
#pragma once

#include "core/MsgDef.h"
#include "world/GridClickInfo.h"

namespace PointNews {

inline constexpr std::string_view kMessages[] = {MsgDef::MSG_SERVER_PUSH_POINT,
                                                 MsgDef::MSG_WORLD_LOAD_POINTS};

// None when the message is about others.
const pb::WorldPointMsg* Of(const Message& message, const GridClickInfo& tile);

}  // namespace PointNews
