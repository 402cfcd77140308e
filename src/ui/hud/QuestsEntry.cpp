// The button on the main screen that opens the quests, with what waits to be claimed there.
#include "core/MsgDef.h"
#include "features/progress/UserMission.h"
#include "ui/UIManager.h"
#include "ui/hud/HudEntry.h"

namespace {

const HudEntry quests{{
    .name = "BtnQuest",
    .order = 20,
    .icon = "scroll",
    .caption = "main_btn_1",
    .open = [] { UIManager::instance().OpenUI(UIConst::missionPanel); },
    .isShown = [] { return UIManager::HasPanel(UIConst::missionPanel); },
    .badge = []() -> int64_t { return UserMission::instance().GetRewardCount(); },
    .isInTotal = true,
    .changedBy = {MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_SIDEQUEST_UPDATE, MsgDef::MSG_DAILYQUEST_UPDATE,
                  MsgDef::MSG_ACHIEVEMENTQUEST_UPDATE},
}};

}  // namespace
