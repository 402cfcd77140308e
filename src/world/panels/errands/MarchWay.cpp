#include "world/panels/errands/MarchWay.h"

#include "data/ConfigLoader.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

void MarchWay::Measure(const GridClickInfo& target, std::function<void(const MarchWay&)> tell) {
  pb::WorldMarchTimeReq request;
  request.set_x(target.pointMsg ? target.pointMsg->point().x() : target.x);
  request.set_y(target.pointMsg ? target.pointMsg->point().y() : target.y);
  WorldMap::instance().SendReqMarchTime(
      request, [tell = std::move(tell)](bool success, const GameBase::Packet& packet) {
        if (!success) return;
        const auto way = packet.Read<pb::WorldMarchTimeResp>();
        tell({way.one(), way.heitu(), way.two()});
      });
}

int MarchWay::Seconds(std::string_view speedParameter) const {
  auto* row = ConfigLoader::Get<ConfParameter>().dict.TryGetValue(speedParameter);
  const double speed = row ? Text::Parse<double>(row->Value).value_or(0) : 0;
  return speed > 0 ? WorldMapMarch::CalcMarchTime(one, two, blackLand, speed) : 0;
}
