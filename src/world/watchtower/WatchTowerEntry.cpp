// The watch tower's warnings on the main screen, and its button in the city.
#include "city/ring/RingButtons.h"
#include "core/MsgDef.h"
#include "hud/HudEntry.h"
#include "ui/UIManager.h"
#include "world/watchtower/WatchTowerManager.h"

namespace {

// Shared by both warnings and the city button, so all of them open the panel on the same tab.
void Open() {
  WatchTowerManager::instance().OpenWatchTowerPanelRequest(1);
}

// The manager sends the message in changedBy after march updates and after IgnoreAll, the moments
// when the answer of isShown may turn.
const HudEntry attack{{
    .name = "BtnWatchtowerAttack",
    .place = HudPlace::Warnings,
    .order = 1,
    .icon = "attack",
    .caption = "tower_4",
    .open = Open,
    .isShown = [] { return WatchTowerManager::instance().IsMainPanelFlash(); },
    .isAlarm = true,
    .changedBy = {MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE},
}};

// The attack warning leaves out marches of the REINFORCE type and this one takes no others, so a
// single march never lights both, though two marches can.
const HudEntry reinforcement{{
    .name = "BtnWatchtowerReinforce",
    .place = HudPlace::Warnings,
    .order = 2,
    .icon = "shield",
    .caption = "tower_10",
    .open = Open,
    .isShown = [] { return WatchTowerManager::instance().IsMainPanelReinforceFlash(); },
    .changedBy = {MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE},
}};

const RingButtons buttons{
    {.name = "BtnWatchTower",
     .icon = "eye",
     .caption = "2010300",
     .isOffered = [](const RingState& state) { return state.Is(BuildingType::WATCH_TOWER); },
     .press =
         [](BuildingFunctionPanel&) {
           Open();
           return true;
         },
     .panel = &UIConst::watchTowerPanel}};

}  // namespace
