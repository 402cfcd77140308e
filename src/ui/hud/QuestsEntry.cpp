// The button on the main screen that opens the quests, with what waits to be claimed there.
#include "core/MsgDef.h"
#include "features/progress/UserMission.h"
#include "ui/UIManager.h"
#include "ui/hud/HudEntry.h"

namespace {

bool HasPanel() {
  return UIManager::HasPanel(UIConst::missionPanel);
}

const HudEntry quests{{
    .name = "BtnQuest",
    .order = 20,
    .icon = "scroll",
    .caption = "main_btn_1",
    .open = [] { UIManager::instance().OpenUI(UIConst::missionPanel); },
    .isShown = HasPanel,
    .badge = []() -> int64_t { return HasPanel() ? UserMission::instance().GetRewardCount() : 0; },
    .isInTotal = true,
    .changedBy = {MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_SIDEQUEST_UPDATE, MsgDef::MSG_DAILYQUEST_UPDATE,
                  MsgDef::MSG_ACHIEVEMENTQUEST_UPDATE},
}};

}  // namespace
