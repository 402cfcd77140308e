#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// The pages of both events, and what they lead to.
const Lesson bosses{
    {.open = {[] { UIManager::Open(ActivityCenter{ActivityManager::BOSS}); },
              [] { UIManager::Open(ActivityCenter{ActivityManager::NEWBIE_BOSS}); },
              [] { UIManager::instance().OpenUI(UIConst::bossAllianceRankUI); },
              [] { UIManager::instance().OpenUI(UIConst::bossRewardDistributionUI); }},
     .rich = "building 1011201 0 25 19",
     .events = {"event 1400013 0 604800", "event 1400013 -600000 604800", "event 1400014 60 604800"}}};

}  // namespace
