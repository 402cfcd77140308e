#include "features/throne/hall/KingBattleHallPanel.h"
#include "player/PlayerInfo.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// The throne's war with its towers, and the king's hall.
const Lesson hall{{.open = {[] { KingBattleHallPanel::OpenUI(PlayerInfo::Kingdom()); },
                            [] { KingBattleHallPanel::OpenUI(2); },
                            [] { UIManager::instance().OpenUI(UIConst::littleWarFortresses); },
                            [] { UIManager::instance().OpenUI(UIConst::littleWarRule); }},
                   .rich = "throne crown",
                   .events = {"throne crown", "throne towers", "points 30000", "throne reign"}}};

}  // namespace
