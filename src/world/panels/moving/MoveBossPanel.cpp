#include "world/panels/moving/MoveBossPanel.h"

#include "features/events/boss/NewbieBossManager.h"

REGISTER_COMPONENT(MoveBossPanel)

void MoveBossPanel::OnShow(const Args& args) {
  GhostPanel::OnShow(args);
  bossType = static_cast<int>(args[2].ToInt());
  difficult = static_cast<int>(args[3].ToInt());
}

void MoveBossPanel::OnSureBtnClick() {
  if (ghost && bossType == static_cast<int>(BossType::OfNewcomers)) {
    NewbieBossManager::instance().CallNewBoss(ghost->curX, ghost->curY);
  } else if (ghost) {
    BossActivityManager::instance().CallBoss(static_cast<BossType>(bossType), difficult, ghost->curX,
                                             ghost->curY);
  }
  OnCancelBtnClick();
}
