// How much of the VIP shop's goods the player has bought today. "MSG_VIPSHOPRECORD_UPDATE" tells of each
// change.
#pragma once

#include "core/Singleton.h"
#include "features/shop/shelves/ShopRecord.h"

class VipShopRecord : public BaseGameSingleton<VipShopRecord> {
  COMPONENT(VipShopRecord, BaseGameSingleton<VipShopRecord>)
 public:
  ShopRecord Record;

  void CountPurchase(int shopId, int num);
  void GetVipShopRecord();  // asks the server

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnGreeted(const Message& message);
  bool wasKnown = false;  // before the login, so that an open shop goes on with it
};
