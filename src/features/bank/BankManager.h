// The bank: gold is put into one of its plans for a time, and comes back with interest. One deposit runs at a
// time.
//
// The server tells of the deposits at the login; afterwards its answers to the two requests and the opening
// of a locked plan change them. Each change, and a deposit that becomes mature, is told by "MSG_BANK_UPDATE"
// with the plan's id.
#pragma once

#include "core/Singleton.h"
#include "core/time/AtServerTime.h"
#include "data/tables/BuildingTables.h"
#include "engine/values/OrderedMap.h"

// What a plan holds.
struct GoldBankInfo {
  int id = 0;  // row of ConfBuildingBank
  bool unlock = false;
  int64_t money = 0;
  int saveTime = 0;  // server time of the deposit
};

class BankManager : public BaseGameSingleton<BankManager> {
  COMPONENT(BankManager, BaseGameSingleton<BankManager>)
 public:
  enum State {
    Locked,
    Free,
    Busy,  // free, but another plan holds a deposit
    Maturing,
    Mature,
  };
  enum TakeType { AtMaturity, Early };  // early there is no interest

  void SaveMoneyRequest(int id, int64_t money);
  void TakeMoneyRequest(int id, TakeType type);

  GoldBankInfo GetBankInfo(int id) const;
  State GetBankItemState(const ConfBuildingBank::Item& plan) const;
  // Of the deposit that runs or waits: Maturing or Mature; Free without one.
  State GetBankTotalState() const;
  // When it becomes mature.
  static int GetCollectTime(const GoldBankInfo& info);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void OnLoginPush(const Message& message);
  void OnUnlocked(const Message& message);
  void AwaitMaturity(const GoldBankInfo& info);
  void TellMaturity();

  OrderedMap<int, GoldBankInfo> bankData;  // by plan
  AtServerTime maturity;
};
