// What the store has to offer, and what waits to be claimed there.
#include <cmath>

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/PurchaseTables.h"
#include "engine/device/Device.h"
#include "features/events/ActivityManager.h"
#include "features/events/spending/ConsumeManager.h"
#include "features/shop/store/StorePage.h"
#include "features/shop/store/UserPurchase.h"
#include "features/shop/store/pages/PurchaseRecommend.h"
#include "player/SwitchServerData.h"
#include "ui/UIManageMessager.h"

namespace {

constexpr int kClaimable = 1, kDone = 2;

bool IsOn(int feature) {
  return SwitchServerData::instance().GetSwitchBool(feature);
}

// Null stands for an event that isn't open or has no records yet, and counts as nothing to claim.
int Claimable(const UserPurchase::Records* records) {
  if (!records) return 0;
  return static_cast<int>(
      std::ranges::count_if(*records, [](auto& record) { return record.second.state() == kClaimable; }));
}

}  // namespace

bool UserPurchase::IsStoreOpen() {
  return IsOn(12);
}

bool UserPurchase::IsActivityOpen(EventType type) {
  return IsStoreOpen() && ActivityManager::instance().GetActivityOpen(type) > 0;
}

bool UserPurchase::ShowCostGold() {
  return IsOn(23) && IsActivityOpen(RebateCostGold);
}

// Hidden on iOS alone, and there only once the server has answered with the state -2; until an
// answer is in, the subscription is shown.
bool UserPurchase::IsShowSubscription() const {
  constexpr int kHidden = -2;
  return Device::ThisPlatform() != Device::Platform::Ios || !subscriptionInfoResp ||
         subscriptionInfoResp->state() != kHidden;
}

// A pack that waits to be claimed still counts as open; just the done ones are passed over.
bool UserPurchase::HasOpen(PurchaseType type) const {
  return std::ranges::any_of(UserPurchaseDic, [type](auto& entry) {
    return entry.second->type() == type && entry.second->state() != kDone;
  });
}

// The records are filed under the id of the event that is running for this type, not under the
// type itself, so the id has to be looked up first.
const UserPurchase::Records* UserPurchase::RecordsOf(EventType type) const {
  const int event = ActivityManager::instance().GetActivityOpen(type);
  return event ? RechargeActionDic.TryGetValue(event) : nullptr;
}

// Pairs the rows of the running event by day: one with a price becomes the day's paidId, one
// without its freeId. The map keeps the days in ascending order, which GetRedPoint relies on to
// find gaps.
std::map<int, UserPurchase::SeriesDay> UserPurchase::GetPurchaseContinuousData() {
  std::map<int, SeriesDay> days;
  const int event = ActivityManager::instance().GetActivityOpen(ContinuousType);
  for (auto* row :
       ConfigLoader::Get<ConfPurchaseSeries>().dict.Where<&ConfPurchaseSeries::Item::EventId>(event)) {
    SeriesDay& day = days[row->Day];
    (row->Price ? day.paidId : day.freeId) = row->Id;
  }
  return days;
}

// Some types give the number of things to claim, others just 0 or 1, from a condition turned into
// an int. Callers that ask whether there is anything compare with 0.
int UserPurchase::GetRedPoint(PurchaseType type) const {
  switch (type) {
    case MonthCard:
    case FOUND:
      return static_cast<int>(std::ranges::count_if(UserPurchaseDic, [type](auto& entry) {
        return entry.second->type() == type && entry.second->state() == kClaimable;
      }));
    case TESCO:
      return Purchase_DailySpe_RewardState == kClaimable;
    case SUBSCRIPTION:
      return subscriptionInfoResp && subscriptionInfoResp->awardstate() == kClaimable && IsShowSubscription();
    case SMALL: {
      const Records* records = RecordsOf(SmallType);
      // Looks at the first record alone; later ones add nothing to the count.
      return records && !records->empty() && records->begin()->second.state() == kClaimable;
    }
    case REBATE_2:
      return Claimable(RecordsOf(Rebate2Type));
    case REBATE_1:
      return Claimable(RecordsOf(Rebate1Type));
    case COST_GOLD: {
      const auto told = ConsumeManager::instance().GetConsumeByEventType(RebateCostGold);
      return told ? static_cast<int>(
                        std::ranges::count(told->costInfo.datainfos(), kClaimable, &pb::DataInfo::state))
                  : 0;
    }
    case CONTINUOUS: {
      // The days must run 1, 2, 3 without a gap, and each needs both its free and its paid record,
      // or the whole count is 0. With days 1 and 3, the second pass expects 2 and meets 3, so even
      // a claimable day 1 isn't counted. Null records leave `free` null, which ends the check
      // before they are dereferenced.
      const Records* records = ShowContinuous() ? RecordsOf(ContinuousType) : nullptr;
      int count = 0, expected = 0;
      for (const auto& [day, parts] : GetPurchaseContinuousData()) {
        auto* free = records ? records->TryGetValue(parts.freeId) : nullptr;
        if (day != ++expected || !free || !records->TryGetValue(parts.paidId))
          return 0;  // it isn't complete yet
        count += free->state() == kClaimable;
      }
      return count;
    }
    case OPTIONAL:
      return ShowOptainal() && Purchase_Optional_HasFreeBoxCanGet;
    default:
      return 0;
  }
}

bool UserPurchase::IsMonthCardCanGetReward() const {
  return GetRedPoint(MonthCard) > 0;
}

// ---- offers

Pack UserPurchase::PackFor(int bundleType) const {
  // The first purchase is kept apart from UserPurchaseDic, so it has a bundle type of its own, -1,
  // and is answered before the search. For other types the first pack that is on offer and whose
  // row has that type wins.
  constexpr int kFirstPurchase = -1;
  if (!IsStoreOpen()) return nullptr;
  if (bundleType == kFirstPurchase) {
    return FirstExchangeInfo && FirstExchangeInfo->state() != kDone ? FirstExchangeInfo : nullptr;
  }
  for (const auto& [id, pack] : UserPurchaseDic) {
    const bool isOffered = pack->type() == Specials    ? !IsSoldOut(*pack)
                           : pack->type() == RECOMMEND ? ReCommendDisplay(*pack)
                                                       : false;
    auto* row = isOffered ? ConfigLoader::Row<ConfPurchaseBundle>(id) : nullptr;
    if (row && row->Type == bundleType) return pack;
  }
  return nullptr;
}

bool UserPurchase::GetPurchaseByType(int bundleType) {
  const Pack pack = PackFor(bundleType);
  if (!pack) return false;
  // The first purchase has its own page in the store, while a bundle opens by its id.
  if (pack == FirstExchangeInfo) {
    UIManager::Open(StorePage{FIRSTRECHARGE});
  } else {
    UIManager::Open(RecommendedPack{pack->id()});
  }
  return true;
}

void UserPurchase::GetItemByPurchase(const std::vector<int>& bundleTypes) {
  // The order of the types is their priority: the first that has a pack opens it and ends the
  // search. The tip comes up when none had one.
  for (int type : bundleTypes) {
    if (GetPurchaseByType(type)) return;
  }
  UIManager::Tell("purchase_notturnedon_tip");
}

// By then he may have bought it, or it is over.
void UserPurchase::OfferLater(int id) {
  // Keeps the id instead of the pack, so the lookup finds the pack as it stands when the queue
  // gets to it.
  UIManageMessager::instance().EqueueMainUI([id] {
    const Pack pack = instance().Find(id);
    if (pack && ReCommendDisplay(*pack)) UIManager::Open(RecommendedPack{id});
  });
}

// The first purchase or the second builder with a recommended pack, else the best single one.
void UserPurchase::OfferOnArrival() {
  if (!IsStoreOpen()) return;
  // Tells whether there was a pack to queue, so that the calls below can be chained as conditions.
  auto queue = [](const Pack& pack) {
    if (!pack) return false;
    OfferLater(pack->id());
    return true;
  };
  auto first = [this](auto&& isOffered) -> Pack {
    for (const auto& [id, pack] : UserPurchaseDic) {
      if (isOffered(*pack)) return pack;
    }
    return nullptr;
  };
  auto isRecommended = [](const pb::ExchangeMsg& pack) {
    return pack.type() == RECOMMEND && ReCommendDisplay(pack);
  };
  auto isAlone = [](const pb::ExchangeMsg& pack) {
    auto* row = pack.state() != kDone ? ConfigLoader::Row<ConfPurchaseFirst>(pack.id()) : nullptr;
    return row && row->Price >= 1;
  };
  auto isSpecial = [](const pb::ExchangeMsg& pack) {
    auto* row = pack.type() == Specials ? ConfigLoader::Row<ConfPurchaseBundle>(pack.id()) : nullptr;
    return row && row->Recommend == 1 && pack.currenttimes() < pack.limited();
  };
  // The || stops at the first success, so the builder's pack is tried only if the first purchase
  // wasn't queued. This has to come before the recommended pack, as the offers are queued in the
  // order of these calls.
  const bool hasAlone =
      (FirstExchangeInfo && isAlone(*FirstExchangeInfo) && queue(FirstExchangeInfo)) ||
      queue(first([&](auto& pack) { return pack.type() == BUILDINGQUEUE && isAlone(pack); }));
  // The recommended pack is queued whether or not hasAlone is true; a special one needs both to
  // have failed. With a first purchase and a recommended pack at hand, two offers are queued and
  // no special.
  if (!queue(first(isRecommended)) && !hasAlone) queue(first(isSpecial));
}

// What a discount figure in percent adds to the gold: 33 at 110 gives 36.3, rounded to 36, so 3.
// The product is taken in 64 bits because 30,000,000 times 150 would overflow an int.
int UserPurchase::GetDesGold(int gold, int discount) {
  const auto whole = static_cast<float>(int64_t{gold} * discount) * 0.01f;
  return static_cast<int>(std::nearbyint(whole)) - gold;
}
