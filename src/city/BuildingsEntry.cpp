// The button on the main screen that lists what can be built.
#include "city/CityManager.h"
#include "city/panels/BuildingListPanel.h"
#include "core/MsgDef.h"
#include "hud/HudEntry.h"
#include "world/Travel.h"

namespace {

const HudEntry buildings{{
    .name = "BtnBuild",
    .order = 10,
    .icon = "hammer",
    .caption = "main_btn_build",
    .open = [] { BuildingListPanel::OpenUI(0); },
    .isShown = [] { return !Travel::IsOnMap(); },
    .badge = []() -> int64_t { return CityManager::instance().GetBuildingListRedPointTotal(); },
    .changedBy = {MsgDef::MSG_BUILD_NEW, MsgDef::MSG_CASTE_UPDATE},
}};

}  // namespace
