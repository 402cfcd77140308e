/*
 * Mirrors the server's purchase counts: a reply goes through Record.Take, CountPurchase adds to
 * them locally, and both then send MSG_VIPSHOPRECORD_UPDATE.
 */
#include "features/shop/vip/VipShopRecord.h"

#include "core/MsgDef.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"

REGISTER_COMPONENT(VipShopRecord)

void VipShopRecord::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &VipShopRecord::OnGreeted);
}

void VipShopRecord::ClearData() {
  // Or-ed in, so that clearing twice before the next login does not forget that the record was
  // known.
  wasKnown |= Record.nextRefresh != 0;
  Record = {};
}

void VipShopRecord::OnGreeted(const Message&) {
  // Taking the flag down here makes one clearing cause one request.
  if (std::exchange(wasKnown, false)) GetVipShopRecord();
}

void VipShopRecord::CountPurchase(int shopId, int num) {
  Record.bought[shopId] += num;
  Dispatcher::Send(MsgDef::MSG_VIPSHOPRECORD_UPDATE);
}

void VipShopRecord::GetVipShopRecord() {
  Ask(this, ProtoDef::C2S_VIP_SHOPRECORD, pb::EmptyReq(), [this](const auto& told) {
    Record.Take(told);
    Dispatcher::Send(MsgDef::MSG_VIPSHOPRECORD_UPDATE);
  });
}
