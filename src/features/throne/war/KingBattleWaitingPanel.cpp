/*
 * Shows the phase of the war for the throne together with a clock. ShowState works everything out
 * anew from the manager and the activity list, on opening and after each of the three messages, so
 * the panel keeps no phase of its own that could grow stale.
 */
#include "features/throne/war/KingBattleWaitingPanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "features/events/ActivityManager.h"
#include "features/throne/KingBattleManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(KingBattleWaitingPanel)

void KingBattleWaitingPanel::OnCreate() {
  RefreshOn(
      {MsgDef::MSG_KINGACTINFO_UPDATE, MsgDef::MSG_KINGBASEPAGEINFOUPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST},
      &KingBattleWaitingPanel::ShowState);
}

void KingBattleWaitingPanel::OnShow(const Args&) {
  ShowState();
}

void KingBattleWaitingPanel::ShowState() {
  using Phase = KingBattleManager::KingBattleState;
  const KingBattleManager& war = KingBattleManager::instance();
  const Phase phase = war.CurState();
  // This relies on the order of the enum's values: all up to and including OnBigBattle count as
  // before the battle. A new phase must be put on the right side of it.
  const bool isBefore = phase <= Phase::OnBigBattle;
  const ActivityPointer event = ActivityManager::instance().GetActivityByEventID(war.activityEventID);
  // The last text also serves any later phase that isn't named here.
  top_type->SetText(Language::GetLang(isBefore                      ? "king_battle_notreachedstate"
                                      : phase == Phase::BigBattle   ? "king_battle_processingstate"
                                      : phase == Phase::KingSetting ? "king_battle_settingstate"
                                                                    : "king_battle_kingstate"));
  waitingGa->SetActive(isBefore);
  processingGa->SetActive(!isBefore);
  // The event may be absent or have no windows; this check must come before front(), which needs a
  // filled list.
  const bool hasWindow = event && !event->activityTimeList.empty();
  const int end = isBefore    ? war.NextActOpenTime()
                  : hasWindow ? ActivityVO::GetLeftTime(event->activityTimeList.front())
                              : 0;
  // An end of 0 means that no time is known, and the clock is hidden.
  top_time->SetActive(end > 0);
  top_time->InitEndTime(end, "");
}

void KingBattleWaitingPanel::ShowDes() {
  ConfirmPanel::OpenConfirmInfoPanel(Language::GetLang("kingbattle"),
                                     Language::GetLang("kingbattleinfo_window"));
}
