// The zero-price offer: packs for gold that comes back after some days, and rewards for gold recharged while
// it runs.
#pragma once

#include "core/Singleton.h"
#include "proto/ActivityMsg.pb.h"

class ZeroBuyManager : public BaseGameSingleton<ZeroBuyManager> {
  COMPONENT(ZeroBuyManager, BaseGameSingleton<ZeroBuyManager>)
 public:
  static constexpr int EVENT_TYPE = 1001;
  static bool IsZeroBuyOpen();

  void OpenPanel();              // once the server has told how the offer stands
  void SendOpenUI();             // answered by "MSG_ZERO_BUY_OPEN_UI"
  void SendBuyHero(int id);      // a row of ConfPurchaseReturn; "MSG_ZERO_BUY_GET_HERO"
  void SendGetReward(int id);    // a row of ConfPurchaseTotal; "MSG_ZERO_BUY_GET_REWARD"
  int StateOf(int offer) const;  // 0: not bought, 1: bought, 2: its price has come back
  bool IsClaimed(int reward) const;

  pb::ZeroBuyOpenUiResp ZeroBuyVO;
  int count = 0;  // the tab that is shown, from 0

 protected:
  void ClearData() override { ZeroBuyVO.Clear(); }

 private:
  void Ask(const std::function<void()>& then);
};
