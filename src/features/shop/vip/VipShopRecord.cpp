#include "features/shop/vip/VipShopRecord.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(VipShopRecord)

void VipShopRecord::ClearData() {
  Record.clear();
  NextRefreshTime = 0;
}

int VipShopRecord::Bought(int shopId) const {
  auto found = Record.find(shopId);
  return found == Record.end() ? 0 : found->second;
}

void VipShopRecord::CountPurchase(int shopId, int num) {
  Record[shopId] += num;
  Dispatcher::Send(MsgDef::MSG_VIPSHOPRECORD_UPDATE);
}

void VipShopRecord::GetVipShopRecord() {
  Ask<pb::VipShopRecordMsg>(this, ProtoDef::C2S_VIP_SHOPRECORD, pb::EmptyReq(),
                            [this](const pb::VipShopRecordMsg& told) {
                              Record.clear();
                              for (const pb::ItemSpecMsg& good : told.pair())
                                Record[good.itemid()] = good.itemcount();
                              NextRefreshTime = told.nextrefreshtime();
                              if (NextRefreshTime < TimeUtils::GetCurrentTimeSec())
                                UIManager::Tell("get_serverdata_error");
                              Dispatcher::Send(MsgDef::MSG_VIPSHOPRECORD_UPDATE);
                            });
}
