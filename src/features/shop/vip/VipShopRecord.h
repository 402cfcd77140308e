// How much of the VIP shop's goods the player has bought since they were last renewed.
// "MSG_VIPSHOPRECORD_UPDATE" tells of each change.
#pragma once

#include <unordered_map>

#include "core/Singleton.h"

class VipShopRecord : public BaseGameSingleton<VipShopRecord> {
  COMPONENT(VipShopRecord, BaseGameSingleton<VipShopRecord>)
 public:
  int NextRefreshTime = 0;  // server time; 0 until it is known

  int Bought(int shopId) const;
  void CountPurchase(int shopId, int num);
  void GetVipShopRecord();  // asks the server

 protected:
  void ClearData() override;

 private:
  std::unordered_map<int, int> Record;
};
