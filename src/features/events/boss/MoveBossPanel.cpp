/*
 * Keeps the boss to be called while its ghost stands on the map, and on confirmation sends the
 * ghost's position through the manager that fits the boss type.
 */
#include "features/events/boss/MoveBossPanel.h"

#include "features/events/boss/NewbieBossManager.h"

REGISTER_COMPONENT(MoveBossPanel)

void MoveBossPanel::Show(const BossToCall& called) {
  boss = called;
  GoWith(called.ghost);
}

void MoveBossPanel::OnSureBtnClick() {
  if (ghost && boss.type == static_cast<int>(BossType::OfNewcomers)) {
    NewbieBossManager::instance().CallNewBoss(ghost->curX, ghost->curY);
  } else if (ghost) {
    BossActivityManager::instance().CallBoss(static_cast<BossType>(boss.type), boss.difficult, ghost->curX,
                                             ghost->curY);
  }
  // Runs even without a ghost, when nothing was sent.
  OnCancelBtnClick();
}
