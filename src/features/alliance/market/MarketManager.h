// The caravan market: a caravan visits allies' cities and the alliance's fortress on one trip, and comes back
// with goods. Merchants whom the player has bought ride along.
//
//   MarketManager::instance().OpenMarketPanel();   // asks for the places; the panel opens with the answer
//
// The trip itself is a march of the player; see IsTrading.
#pragma once

#include <array>
#include <memory>
#include <vector>

#include "core/Singleton.h"
#include "core/time/AtServerTime.h"
#include "data/tables/BuildingTables.h"

namespace pb {
class AllianceMember;
class AllianceMemberListResp;
class PointMsg;
}  // namespace pb

class MarketManager : public BaseGameSingleton<MarketManager> {
  COMPONENT(MarketManager, BaseGameSingleton<MarketManager>, OpenMarketPanel, GetInfoRequest)
 public:
  // A place that a caravan can visit.
  using Member = std::shared_ptr<const pb::AllianceMember>;
  using Members = std::vector<Member>;
  static bool IsFort(const pb::AllianceMember& member);

  void OpenMarketPanel() { GetMemberRequest(); }
  void GetMemberRequest();                                     // "MSG_ALL_UPDATE" tells the open panel
  void TradeRequest(const std::vector<pb::PointMsg>& myList);  // "MSG_MARKET_TRADE_START"
  void BuyMerchantRequest(int merchantId);                     // "MSG_MARKET_NEW_MERCHANT" with the id
  void GetInfoRequest();                                       // opens the panel of the trip's rewards
  void TradeCompleteRequest();

  // ---- merchants
  int GetFreeMerchant() const { return freeMerchant; }  // on offer now
  int GetRefreshTime() const { return refreshTime; }    // when another one is
  bool IsHaveMerchant(int merchantId) const;
  static bool IsUnlockMerchant(int merchantId);
  std::vector<int> GetUnlockMerchant() const;  // those that he doesn't have first
  static const ConfBuildingMatket::Item* MerchantOf(int merchantId);

  // ---- how many places a trip has, and how many trips a day
  static int GetCurAccessCount();
  static int GetAccessCount(int level);        // of a market; 0: of the highest
  static int GetAccessUnlockLevel(int index);  // the market that opens this place, counted from 1
  static int GetUsedTradeCount();
  static int GetMaxTradeCount();
  static int GetRemainTradeCount() { return GetMaxTradeCount() - GetUsedTradeCount(); }

  // ---- the trip that goes on. Whoever asks for more has asked first whether there is one.
  static bool IsTrading();
  static float GetProcess();
  static int GetRemainTime();
  static std::array<int, 2> GetTarget();

  // ---- planning a trip
  // From a tile to another, or to the own city when a part of the other is -1.
  static double GetTradeDistance(int x1, int y1, int x2, int y2);
  static int GetTradeTime(double distance);             // of one leg, in seconds
  static int GetTotalTradeTime(const Members& myList);  // by the shortest way through all of them
  Members GetAllianceMemberWithoutMe() const;
  void AllianceMemberListSort(Members& myList) const;  // the best first
  static bool IsShowWarningForGoMarketUseTime();       // that the trip is long; once a day

 protected:
  void OnStart() override;
  // The next list takes the place of the last.
  void ClearData() override;

 private:
  void Renew();
  void OnGreeted(const Message& message);
  void OnMembers(const Message& message);
  void ShowPlaces(const pb::AllianceMemberListResp& list);
  void OnTrade(const Message& message);
  void OnMerchantBought(const Message& message);
  bool OffersNewMerchant(const pb::AllianceMember& member) const;

  Members allianceMember;  // as the server lists them
  std::vector<int> myMerchant;
  int freeMerchant = 0, refreshTime = 0;
  AtServerTime renewal;
  bool isChecking = false;  // what a login has brought, for a player who is planning a trip
};
