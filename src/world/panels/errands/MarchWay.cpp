#include "world/panels/errands/MarchWay.h"

#include "data/Parameters.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

void MarchWay::Measure(const GridClickInfo& target, Granted<MarchWay> tell) {
  pb::WorldMarchTimeReq request;
  request.set_x(target.pointMsg ? target.pointMsg->point().x() : target.x);
  request.set_y(target.pointMsg ? target.pointMsg->point().y() : target.y);
  auto told = [tell](const pb::WorldMarchTimeResp& way) { tell({way.one(), way.heitu(), way.two()}); };
  WorldMap::instance().SendReqMarchTime(request, {tell.Owner(), told});
}

int MarchWay::Seconds(std::string_view speedParameter) const {
  const double speed = Parameters::Float(speedParameter, 0);
  return speed > 0 ? WorldMapMarch::CalcMarchTime(one, two, blackLand, speed) : 0;
}
