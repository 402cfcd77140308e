/*
 * Registers one Lesson for the battle pass: panels to open, commands that supply the player,
 * events to play and a report of the pass to compare.
 */
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "features/events/pass/BattlePassManager.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// The panel is a template argument, so OpenPanel<...> is a plain function and fits in the list
// beside the lambdas, which capture nothing either.
template<UIDataInfo& panel>
void OpenPanel() {
  UIManager::instance().OpenUI(panel);
}

void Hold(Held& held) {
  // Without a pass nothing is reported.
  if (const auto& pass = BattlePassManager::instance().Pass())
    held("battle pass", pass->currentLevel, pass->currentLevelExp, pass->OpenBoxTimes);
}

const Lesson pass{
    {.open = {[] { UIManager::Open(ActivityCenter{ActivityManager::BATTLE_PASS}); },
              [] { BattlePassManager::instance().OpenBattlePassChest(); },
              OpenPanel<UIConst::battlePassBuyLevel>, [] { UIManager::Open(ActivityCenter{1400001}); },
              OpenPanel<UIConst::openServerExchangeList>},
     .rich = "add 1044162 20; add 1044163 3",
     .events = {"did 52 3; did 48 1", "did 68 200; did 10 5; did 14 1"},
     .held = Hold}};

}  // namespace
