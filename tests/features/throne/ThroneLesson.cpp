/*
 * Puts one static Lesson together from functions that open the throne war's panels and bring the
 * player to its tile, the names of server events, and a callback that reports two values of the
 * client's state.
 */
#include "features/events/center/ActivityMainPanel.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"
#include "world/Travel.h"

namespace {

// The panel is a template argument, so each instance is a plain function without parameters and
// fits into one list with the lambdas.
template<UIDataInfo& panel>
void Open() {
  UIManager::instance().OpenUI(panel);
}

const Lesson war{{
    .open = {Open<UIConst::KingBattleWaitingPanel>, Open<UIConst::KingBattleIntroUIPanel>,
             Open<UIConst::kingBattleBuffsPanel>, Open<UIConst::KingBattleRankUI>,
             [] { UIManager::Open(ActivityCenter{KingBattleManager::activityEventID}); },
             [] { Travel::ToTile(599, 600); }},
    .events = {"throne battle", "throne take", "throne naming", "throne crown", "throne towers",
               "throne pause", "throne reign"},
    .held =
        [](Held& held) {
          held("phase of the throne's war", static_cast<int>(KingBattleManager::instance().CurState()));
          held("office", UserGeneral::instance().MyKingOffical);
        },
}};

}  // namespace
