// What the assistant tells of the gift for being online.
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "features/events/ActivityManager.h"
#include "hud/AssistantHint.h"

namespace {

bool IsReady() {
  return ActivityManager::OnlineRewardTime() <= TimeUtils::GetCurrentTimeSec();
}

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
