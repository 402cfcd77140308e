// The button on the main screen that opens the quests, with what waits to be claimed there.
#include "core/MsgDef.h"
#include "features/quests/UserMission.h"
#include "hud/HudEntry.h"
#include "ui/UIManager.h"

namespace {

int64_t Count() {
  return UserMission::instance().GetRewardCount();
}

// The folded pane's badge leaves the second main line out.
int64_t CountInTotal() {
  const UserMission& missions = UserMission::instance();
  const UserMission::Quest shown = missions.GetMainDisplayMission();
  return Count() - (shown == missions.MainMission2 && shown->IsReady() ? 1 : 0);
}

const HudEntry quests{{
    .name = "BtnMission",
    .order = 20,
    .icon = "scroll",
    .caption = "main_btn_1",
    .open = [] { UIManager::instance().OpenUI(UIConst::missionPanel); },
    .badge = Count,
    .isInTotal = true,
    .total = CountInTotal,
    .changedBy = {MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_SIDEQUEST_UPDATE, MsgDef::MSG_DAILYQUEST_UPDATE,
                  MsgDef::MSG_ACHIEVEMENTQUEST_UPDATE},
}};

}  // namespace
