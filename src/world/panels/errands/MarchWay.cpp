/*
 * Has the server measure a march's way and turns the result into seconds. Measure puts a
 * MarchWayMeter on the object of whoever asks; the meter sends the request and passes each answer
 * on through the stored callback.
 */
#include "world/panels/errands/MarchWay.h"

#include "data/Parameters.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

// Asks for the way of the window that it is in, and asks again when the city, where it begins, has moved.
class MarchWayMeter : public Component {
  COMPONENT(MarchWayMeter, Component)
 public:
  void Measure(const GridClickInfo& tile, Granted<MarchWay> whoAsks) {
    target = tile;
    tell = std::move(whoAsks);
    Ask();
  }

 protected:
  void OnFrame() override {
    if (PlayerInfo::City() != city) Ask();
  }

 private:
  void Ask();

  GridClickInfo target;
  Granted<MarchWay> tell;
  Vector2Int city;
};
REGISTER_COMPONENT(MarchWayMeter)

void MarchWayMeter::Ask() {
  // Noted before the request goes out, so that OnFrame asks once for each move and not on every
  // frame until the answer comes.
  city = PlayerInfo::City();
  pb::WorldMarchTimeReq request;
  request.set_x(target.pointMsg ? target.pointMsg->point().x() : target.x);
  request.set_y(target.pointMsg ? target.pointMsg->point().y() : target.y);
  WorldMap::instance().SendReqMarchTime(request, {this, [this](const pb::WorldMarchTimeResp& way) {
                                                    tell({way.one(), way.heitu(), way.two()});
                                                  }});
}

void MarchWay::Measure(const GridClickInfo& target, Granted<MarchWay> tell) {
  // An object has one meter, so a second call replaces the target and callback of the first.
  tell.Owner()->object->GetOrAdd<MarchWayMeter>()->Measure(target, tell);
}

int MarchWay::Seconds(std::string_view speedParameter) const {
  const double speed = Parameters::Float(speedParameter, 0);
  // A speed of 0 or less gives 0 seconds, so CalcMarchTime never gets one.
  return speed > 0 ? WorldMapMarch::CalcMarchTime(one, two, blackLand, speed) : 0;
}
