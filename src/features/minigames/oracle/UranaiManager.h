// Fortune telling, while its event runs: the gifts that the player has put on the table, and the draws that
// take them one by one. A draw costs coins; missions and recharging bring them.
#pragma once

#include "core/Singleton.h"
#include "data/tables/PurchaseTables.h"
#include "engine/values/OrderedMap.h"
#include "net/Granted.h"
#include "proto/ActivityMsg.pb.h"

class UranaiManager : public BaseGameSingleton<UranaiManager> {
  COMPONENT(UranaiManager, BaseGameSingleton<UranaiManager>)
 public:
  static constexpr int EVENT_TYPE = 505;
  static constexpr std::string_view MSG_URANAI_TABLE_UPDATE = "MSG_URANAI_TABLE_UPDATE";
  enum DailyState : int { Working = 1, Claimable, Claimed };  // of the day's coins
  using Gift = const ConfPurchaseFreeDrawShop::Item*;

  OrderedMap<int, pb::DivinationRewardInfo> RewardInfo;  // the gifts by their slots
  int TotalRechargeGoldNum = 0;
  int GiftCount = 0;  // slots on the table, which tells so as it opens

  static bool IsUranaiOpen();
  void OpenUI();  // once the server has told how things stand
  void GetInfoRequest(Granted<> then);
  void SetGiftRequest(std::vector<int> select, Granted<> then);  // "MSG_URANAI_SET_GIFT_SUCCESS"
  void GetGiftRequest(Granted<pb::DivinationDarwInfoResp> then);
  void GetResByDailyRequest();
  void GetResInfoRequest(Granted<> then);

  bool IsSetGift() const { return !GetAliveGift().empty(); }
  int GetGetGiftCost() const;  // of the next draw; -1 when the tables name none
  DailyState GetDailyState() const;
  bool IsShowBigRedPoint() const;  // coins to claim, or enough for a draw
  int GetLastGift() const;         // the slot of the latest draw, or -1
  std::vector<int> GetAliveGift() const;
  Gift GiftAt(int slot) const;  // none in an empty slot

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void Take(const pb::DivinationRewardPondResp& table);
  void Take(const pb::DivinationMoneyUIResp& coins);
  template<class List>
  void TakeGifts(const List& gifts, int draw);
  void OnRecvLogin(const Message& message);
  void OnRecvPushDailyState(const Message& message);

  int CurrDrawNum = 0;  // from 0
  int GainDivinationMoneyState = 0;
};
