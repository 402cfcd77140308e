#include "world/panels/errands/MarchWay.h"

#include "data/Parameters.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

void MarchWay::Measure(Component* owner, const GridClickInfo& target,
                       std::function<void(const MarchWay&)> tell) {
  pb::WorldMarchTimeReq request;
  request.set_x(target.pointMsg ? target.pointMsg->point().x() : target.x);
  request.set_y(target.pointMsg ? target.pointMsg->point().y() : target.y);
  WorldMap::instance().SendReqMarchTime(owner, request,
                                        [tell = std::move(tell)](const pb::WorldMarchTimeResp& way) {
                                          tell({way.one(), way.heitu(), way.two()});
                                        });
}

int MarchWay::Seconds(std::string_view speedParameter) const {
  const double speed = Parameters::Float(speedParameter, 0);
  return speed > 0 ? WorldMapMarch::CalcMarchTime(one, two, blackLand, speed) : 0;
}
