/*
 * Turns the ghost's place into the order to call a boss, then closes the panel, which also hides
 * the ghost.
 */
#include "world/panels/moving/MoveBossPanel.h"

#include "core/flow/Login.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"

REGISTER_COMPONENT(MoveBossPanel)

void MoveBossPanel::Show(const BossToCall& called) {
  boss = called;
  GoWith(called.ghost);
}

void MoveBossPanel::OnSureBtnClick() {
  if (ghost) {
    pb::CallBossCallBossReq order;
    order.set_type(boss.type);
    order.set_level(boss.difficult);
    order.mutable_point()->set_x(ghost->curX);
    order.mutable_point()->set_y(ghost->curY);
    order.mutable_point()->set_k(Login::instance().ZoneID());
    // Type 0 has a message of its own that carries just the point with its kingdom; type and level
    // are left out.
    if (boss.type != 0) {
      NetworkService::GameClientSend(ProtoDef::BOSS_ACTIVITY_CALL_BOSS, order);
    } else {
      NetworkService::GameClientSend(ProtoDef::NEWBIEBOSS_ACTIVITY_CALL_BOSS, order.point());
    }
  }
  OnCancelBtnClick();
}
