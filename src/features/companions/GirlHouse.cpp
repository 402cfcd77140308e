// The companions live in the saloon. A button over it leads to them.
#include "city/BuildingKinds.h"
#include "city/CityManager.h"
#include "city/ring/RingButtons.h"
#include "data/Parameters.h"
#include "features/companions/UserGirl.h"
#include "player/SwitchServerData.h"
#include "startup/SceneLoader.h"
#include "ui/UIConst.h"

namespace {

bool IsOpen(const RingState& state) {
  constexpr int kOffered = 13;
  // Without the parameter the needed level is INT32_MAX, which in effect keeps the button hidden.
  const int castle = Parameters::Int("BeautyUnlock", INT32_MAX);
  return state.Is(BuildingType::DRUNKERY) && CityManager::instance().GetCastleLevel() >= castle &&
         SwitchServerData::instance().GetSwitchBool(kOffered);
}

bool Visit(BuildingFunctionPanel&) {
  SceneLoader::instance().LoadAsync(SceneLoader::GirlSceneName, [] {
    UserGirl& girls = UserGirl::instance();
    // Companions already known are shown at once. Otherwise only the request goes out, and
    // UserGirl::OnRecvGirlInfo opens the panel when the answer comes. Both wait until the scene
    // has loaded.
    if (girls.isGetGirlInfo) {
      UserGirl::OpenGirlPanel();
    } else {
      girls.GirlInfoRequest();
    }
  });
  return true;
}

const RingButtons buttons{{"BtnGirl", "lady", "girl_panel_1", IsOpen, Visit, &UIConst::ThirdGirlPanel}};

}  // namespace
