// The packs, cards and funds that are sold for money: what is on offer, how far the recharge events are, and
// the way of a purchase from the order to the goods.
//
//   UserPurchase::instance().GetItemByPurchase({BundleType});    // offers what the player lacks
//   UserPurchase::instance().Buy(*pack);
//
// A purchase: the game server gives an order id, the phone's store takes the payment, and the game server
// pushes what was bought. Packs that somebody holds stay valid; "MSG_USERPURCHASE_UPDATE" tells of each
// change.
#pragma once

#include <memory>
#include <set>

#include "core/Singleton.h"
#include "core/Told.h"
#include "engine/values/OrderedMap.h"
#include "proto/ConfigMsg.pb.h"

namespace pb {
class GetOrderIdResp;
}  // namespace pb

enum PurchaseType : int {
  Specials = 1,
  Gold,
  MonthCard,
  TESCO,  // the daily specials
  VIP,
  FOUND,
  FIRSTRECHARGE,
  SUBSCRIPTION,
  BATTLE_PASS_MEDAL_UP,
  SMALL,
  REBATE_2,
  REBATE_1,
  CONTINUOUS,
  RECOMMEND,
  BUILDINGQUEUE,
  OPTIONAL,
  LINK = 98,
  COST_GOLD,
};

using Pack = std::shared_ptr<pb::ExchangeMsg>;

class UserPurchase : public BaseGameSingleton<UserPurchase> {
  COMPONENT(UserPurchase, BaseGameSingleton<UserPurchase>, GetPurchaseData, ClearData, curChaseId,
            curChaseType, curTalkId, curOderid)
 public:
  using Packs = OrderedMap<int, Pack>;                   // by id, in the order of their arrival
  using Records = OrderedMap<int, pb::RechargeActData>;  // of one recharge event, by id

  // Types of the recharge events in ConfEvent.
  enum EventType : int {
    SmallType = 501,
    Rebate2Type,
    Rebate1Type,
    ContinuousType,
    OptainalType = 506,
    RebateCostGold = 1201
  };

  Packs UserPurchaseDic;
  Pack FirstExchangeInfo;                 // the first purchase, also among the packs
  int Purchase_DailySpe_RewardState = 0;  // of the daily specials: 1 waits, 2 is claimed
  bool Purchase_Optional_HasFreeBoxCanGet = true;
  std::shared_ptr<const pb::SubscriptionInfoResp> subscriptionInfoResp;
  OrderedMap<int, Records> RechargeActionDic;  // by event

  // An order has been placed and goes to the phone's store.
  static constexpr Told<pb::GetOrderIdResp> kOrdered{"MSG_PURCHASE_ORDERED"};

  void GetPurchaseData();  // asks for what is on offer
  // The pack's id, and the row of ConfPurchase that it costs.
  void BuyTmpPurchaseData(int payType, int chaseid, int productid);
  void Buy(const pb::ExchangeMsg& pack);
  void GetPurchaseReward(int type, int id);  // claims what is free or earned

  Pack Find(int id) const;
  static int EndTime(const pb::ExchangeMsg& pack);  // 0 for none, or when its event is over
  static bool IsSoldOut(const pb::ExchangeMsg& pack) {
    return pack.limited() > 0 && pack.currenttimes() >= pack.limited();
  }
  static bool ReCommendDisplay(const pb::ExchangeMsg& pack);  // whether it may be offered

  // ---- what is on offer (PurchaseOffers.cpp)
  static bool IsStoreOpen();
  static bool IsActivityOpen(EventType type);
  static bool ShowSmall() { return IsActivityOpen(SmallType); }
  static bool ShowRebate2() { return IsActivityOpen(Rebate2Type); }
  static bool ShowRebate1() { return IsActivityOpen(Rebate1Type); }
  static bool ShowContinuous() { return IsActivityOpen(ContinuousType); }
  static bool ShowOptainal() { return IsActivityOpen(OptainalType); }
  static bool ShowCostGold();
  bool IsShowSubscription() const;
  bool HasOpen(PurchaseType type) const;  // a pack that isn't done with
  // None while no event of the type runs, or nothing is known of it.
  const Records* RecordsOf(EventType type) const;
  int GetRedPoint(PurchaseType type) const;  // how many things can be claimed under a tab
  bool IsMonthCardCanGetReward() const;
  // The free and the paid part of each day of the continuous event; empty while it lacks a part.
  struct SeriesDay {
    int freeId = 0, paidId = 0;  // rows of ConfPurchaseSeries
  };
  static std::map<int, SeriesDay> GetPurchaseContinuousData();

  // The first pack on offer of a type that items and resources name; -1 is the first purchase.
  Pack PackFor(int bundleType) const;
  bool GetPurchaseByType(int bundleType);  // opens it; false while there is none
  void GetItemByPurchase(
      const std::vector<int>& bundleTypes);  // the first of them, or says that none is on sale
  // Queues what the player is offered when he comes into the city.
  void OfferOnArrival();
  static void OfferLater(int id);                 // once nothing covers the main screen
  static int GetDesGold(int gold, int discount);  // the extra gold of a pack with a discount

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void SetPurchaseData(const pb::ExchangePanelInfo& told);
  void Put(const pb::ExchangeMsg& told);
  void TellChange();
  void TakeRecords(const pb::RechargeActDataInfos& told);
  void OnClaimed(int type, int id);

  void OnLoginRecv(const Message& message);
  void OnLoginPush(const Message&);
  void OnInfoRecv(const Message& message);
  void OnSingleInfoRecv(const Message& message);
  void OnOrder(const Message& message);
  void OnPayResponseRecv(const Message& message);
  void OnPayPurchaseRecv(const Message&) { GetPurchaseData(); }
  void OnDailyReward(const Message& message);
  void OnSubscription(const Message& message);
  void OnRecvPushRechargeAction(const Message& message);
  void OnRecvPushPurchaseNew(const Message& message);

  // The last purchase, for what the phone tells of it.
  int curChaseId = 0, curChaseType = 0;
  std::string curTalkId, curOderid;
  std::set<std::string> unpaid;          // talk ids of purchases whose order hasn't come yet
  std::vector<std::string> shownOrders;  // whose goods have been told
  bool isLoggingIn = false;              // until the server has greeted him
};
