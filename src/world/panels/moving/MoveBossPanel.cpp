#include "world/panels/moving/MoveBossPanel.h"

#include "core/flow/Login.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"

REGISTER_COMPONENT(MoveBossPanel)

void MoveBossPanel::OnShow(const Args& args) {
  GhostPanel::OnShow(args);
  bossType = static_cast<int>(args[2].ToInt());
  difficult = static_cast<int>(args[3].ToInt());
}

void MoveBossPanel::OnSureBtnClick() {
  if (ghost) {
    pb::CallBossCallBossReq order;
    order.set_type(bossType);
    order.set_level(difficult);
    order.mutable_point()->set_x(ghost->curX);
    order.mutable_point()->set_y(ghost->curY);
    order.mutable_point()->set_k(Login::instance().ZoneID());
    if (bossType != 0) {
      NetworkService::GameClientSend(ProtoDef::BOSS_ACTIVITY_CALL_BOSS, order);
    } else {
      NetworkService::GameClientSend(ProtoDef::NEWBIEBOSS_ACTIVITY_CALL_BOSS, order.point());
    }
  }
  OnCancelBtnClick();
}
