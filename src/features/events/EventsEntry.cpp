// The button on the main screen that opens the event centre.
#include "core/MsgDef.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "hud/HudEntry.h"
#include "ui/UIManager.h"

namespace {

// This is a static object, built before main runs, so whatever needs the manager or the UI sits in
// lambdas that run later. The button hides while the list of activities is empty, and the badge's
// count is marked to be shown as a dot.
const HudEntry events{{.name = "BtnActivity",
                       .place = HudPlace::Events,
                       .order = 10,
                       .icon = "event_calendar",
                       .caption = "activity_center",
                       .open = [] { UIManager::Open(ActivityCenter()); },
                       .isShown = [] { return !ActivityManager::instance().ActivityList().empty(); },
                       .badge = [] { return int64_t{ActivityManager::instance().HaveRedPoint()}; },
                       .isDot = true,
                       .changedBy = {MsgDef::MSG_LOAD_ACTIVITYLIST}}};

}  // namespace
