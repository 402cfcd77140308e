// The ranger is found at the wishing well and in his lodge; the smith makes what he wears.
#include "city/BuildingKinds.h"
#include "city/ring/RingButtons.h"
#include "features/ranger/RangerMainPanel.h"
#include "features/ranger/RangerManager.h"
#include "ui/UIConst.h"

namespace {

bool VisitRanger(BuildingFunctionPanel&) {
  RangerMainPanel::OpenUI();
  return true;
}

bool OpenGear(BuildingFunctionPanel&) {
  RangerManager& ranger = RangerManager::instance();
  // The view of the equipment goes along with the request as its callback and isn't opened here
  // directly.
  ranger.RangerMainInfoRequest({&ranger, RangerMainPanel::OpenEquipment});
  return true;
}

// Each entry ties a button to the condition under which it shows, the function its tap calls and a
// panel.
const RingButtons buttons{
    {"Btn_RangerGear", "outfit", "ranger_equip_tips_22",
     [](const RingState& state) {
       return state.Is(BuildingType::BLACKSMITH) && RangerManager::IsRangerEquipmentSwitch();
     },
     OpenGear, &UIConst::rangerEquipPanel},
    {"BtnRanger", "sheriff", "ranger_mail_panel_1",
     [](const RingState& state) {
       // Two kinds of building share this button. It also needs IsNormal, which the smith's button
       // doesn't ask for.
       const bool isHis = state.Is(BuildingType::WISHING_WELL) || state.Is(BuildingType::RANGER);
       return state.IsNormal() && isHis && RangerManager::IsRangerMainSwitch();
     },
     VisitRanger, &UIConst::RangerMainPanel},
};

}  // namespace
