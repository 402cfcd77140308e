/*
 * Chooses between two views of the same event: the page while the battle or the naming of the king
 * is on, the intro at other times. Refresh decides this on opening and again on each phase update,
 * so an open panel changes over by itself.
 */
#include "features/throne/war/KingBattleIntroUIPanel.h"

#include "core/MsgDef.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/PopUpActivityDesc.h"
#include "features/throne/KingBattleManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(KingBattleIntroUIPanel)

void KingBattleIntroUIPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_KINGACTINFO_UPDATE}, &KingBattleIntroUIPanel::Refresh);
}

void KingBattleIntroUIPanel::OnShow(const Args&) {
  Refresh();
}

void KingBattleIntroUIPanel::Refresh() {
  const KingBattleManager& war = KingBattleManager::instance();
  const ActivityPointer event = ActivityManager::instance().GetActivityByEventID(war.activityEventID);
  // Also closes a panel that is already open, when an update comes and the event is gone.
  if (!event) return CloseSelf();
  baseTitle->SetTitle(event->tabTitle());
  const bool isFought = war.IsKingBattle() || war.IsKingSetting();
  intro->SetActive(!isFought);
  page->SetActive(isFought);
  // The handler keeps its own copy of the event pointer, as it runs long after Refresh has
  // returned.
  page->ClickInfo = [event] { UIManager::Open(ActivityRules(*event)); };
  isFought ? page->Show(event) : intro->Show(event);
}
