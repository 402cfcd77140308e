/*
 * Plays a glow whose animation calls back into this component. ChangeDress comes at 1.1 seconds,
 * while the glow is full between 0.9 and 1.3, and Finish at the end. The handlers must be set by
 * then, as an empty one is skipped.
 */
#include "features/companions/scene/GirlCameraCD.h"

REGISTER_COMPONENT(GirlCameraCD)

namespace {

constexpr std::string_view kSwirl = R"(
<States start="swirl">
  <State name="swirl" length="2.4">
    <Key node="glow" at="0" alpha="0" scale="0.4,0.4,1"/> <Key node="glow" at="0.9"/> <Key node="glow" at="1.3"/>
    <Key node="glow" at="2.2" alpha="0" scale="1.5,1.5,1"/>
    <Call at="1.1" method="ChangeDress"/>
    <Call at="2.4" method="Finish"/>
  </State>
</States>)";

}  // namespace

void GirlCameraCD::Play() {
  std::vector<std::string> faults;
  // Read on the first call and then shared by all instances.
  static const std::shared_ptr<const AnimationSet> swirl = AnimationSet::Read(kSwirl, "GirlCameraCD", faults);
  animator->SetStates(swirl);
  animator->PlayFrom("swirl", 0);
}

void GirlCameraCD::ChangeDress() {
  if (ChangeDressHandler) ChangeDressHandler();
}

void GirlCameraCD::Finish() {
  if (CameraHandler) CameraHandler();
}
