// The gift for being online, on the main screen and in the assistant's list. In the city it comes by train.
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "features/events/ActivityManager.h"
#include "hud/AssistantHint.h"
#include "hud/HudEntry.h"
#include "ui/UIManager.h"

namespace {

// The second at which the gift falls due already counts as ready.
bool IsReady() {
  return ActivityManager::OnlineRewardTime() <= TimeUtils::GetCurrentTimeSec();
}

// Serves both as the text of the button and as the value in the message that refuses an early tap.
std::string TimeLeft() {
  if (IsReady()) return Language::GetLang("general_upgrade_panel_5");
  return TimeUtils::GetTimeTwoDesc(ActivityManager::OnlineRewardTime() - TimeUtils::GetCurrentTimeSec());
}

const HudEntry entry{{
    .name = "BtnOnlineGift",
    .place = HudPlace::Events,
    .icon = "online_gift_time",
    .caption = "",
    .open =
        [] {
          // An early tap only tells the time that is left; the request goes out once IsReady
          // holds. Telling returns at once, so one tap never does both.
          if (!IsReady()) return UIManager::Tell("online_gift_wait", TimeLeft());
          ActivityManager::instance().OnlineRewardRequest();
        },
    .isShown = [] { return ActivityManager::OnlineRewardTime() > 0; },
    .currentText = TimeLeft,
    .changedBy = {MsgDef::MSG_DAY_COUNT_UPDATE},
}};

// The index is ignored, since count below allows one row at most.
AssistantRow LookAtGift(int) {
  AssistantRow row{.name = Language::GetLang("assistant_title_7")};
  row.state = Language::GetLang("assistant_panel_11");
  auto claim = [] { ActivityManager::instance().OnlineRewardRequest(); };
  row.button = {Language::GetLang("general_upgrade_panel_5"), claim, true, true};
  return row;
}

const AssistantHint gift{{
    .firstRow = 7010,
    .count = []() -> int { return IsReady(); },
    .look = LookAtGift,
    .bubbleRank = 2,
    .bubble = [] { return IsReady() ? Language::GetLang("assistant_bubble_13") : ""; },
}};

}  // namespace
