// The watch tower's warnings on the main screen.
#include "core/MsgDef.h"
#include "ui/UIManager.h"
#include "ui/hud/HudEntry.h"
#include "world/watchtower/WatchTowerManager.h"

namespace {

void Open() {
  WatchTowerManager::instance().OpenWatchTowerPanelRequest(1);
}

bool HasPanel() {
  return UIManager::HasPanel(UIConst::watchTowerPanel);
}

const HudEntry attack{{
    .name = "BtnWatchtowerAttack",
    .place = HudPlace::Warnings,
    .order = 1,
    .icon = "attack",
    .caption = "tower_4",
    .open = Open,
    .isShown = [] { return HasPanel() && WatchTowerManager::instance().IsMainPanelFlash(); },
    .changedBy = {MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE},
}};

const HudEntry reinforcement{{
    .name = "BtnWatchtowerReinforce",
    .place = HudPlace::Warnings,
    .order = 2,
    .icon = "shield",
    .caption = "tower_10",
    .open = Open,
    .isShown = [] { return HasPanel() && WatchTowerManager::instance().IsMainPanelReinforceFlash(); },
    .changedBy = {MsgDef::MSG_WATCH_TOWER_MAIN_UPDATE},
}};

}  // namespace
