/*
 * Looks up the pack on offer for a bundle type and shows its icon, texts, price and remaining
 * time, or hides its own object. Both Init and a purchase update lead to ShowPurchase, which
 * replaces the held pack; the buttons and the clock work on that one. When the offer ends, the
 * clock asks for the list anew.
 */
#include "features/shop/PackAdvert.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/CoroutineTool.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PurchaseTables.h"
#include "engine/text/Text.h"
#include "player/BuffDef.h"
#include "player/Rewards.h"
#include "sdk/StorePrices.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(PackAdvert)

namespace {

// What a reward brings of one resource; no icon and 0 if it brings none.
struct Brought {
  std::string icon;
  int64_t amount = 0;
};

// The goods of a reward that turn into the resource.
Brought OfResource(int reward, int resource) {
  // The effects that add a resource run parallel to the resource ids, starting at gold: a resource
  // 2 above GOLD has the effect 2 above PROMPTLY_ADD_GOLD.
  const int effect = BuffDef::PROMPTLY_ADD_GOLD + resource - RewardIds::GOLD;
  for (auto [id, count] : Rewards::GetRewardMsgToDictionary(reward)) {
    auto* item = ConfigLoader::Row<ConfItem>(id);
    const std::vector<int> does = NumberList(item ? item->EffectBuff : "");
    // The first matching item decides. Five items of 1000 give 5000, multiplied in 64 bits.
    if (does.size() > 1 && does[0] == effect) return {std::string(item->Icon), int64_t{does[1]} * count};
  }
  return {};
}

}  // namespace

void PackAdvert::OnStart() {
  Refresher::On(this, {MsgDef::MSG_USERPURCHASE_UPDATE}, &PackAdvert::ShowPurchase);
}

void PackAdvert::Init(int newBundleType, int newResource) {
  bundleType = newBundleType;
  resource = newResource;
  ShowPurchase();
}

void PackAdvert::ShowPurchase() {
  pack = bundleType > 0 ? UserPurchase::instance().PackFor(bundleType) : nullptr;
  auto* row = pack ? ConfigLoader::Row<ConfPurchaseBundle>(pack->id()) : nullptr;
  // QuickShop::ListGoods reads this state right after Init to size its list, so it has to be
  // settled within the call.
  object->SetActive(row != nullptr);
  if (!row) return;
  const Brought brought = OfResource(row->Reward, resource);
  purchaseIcon->SetSprite(brought.icon.empty() ? std::string(row->IconBundle) : brought.icon);
  purchaseName->SetText(Language::GetLang(std::string(row->Name)));
  purchaseDes->SetText(Text::Format(
      Language::GetLang("respurchase_tittle_1"), NumberUtils::GetNumberFormatComma(row->Gold),
      RewardIds::GetCommonItemName(RewardIds::GOLD), NumberUtils::GetNumberFormatComma(brought.amount),
      RewardIds::GetCommonItemName(resource)));
  purchasePrice->SetText(StorePrices::GetPrice(row->Price));
  CoroutineTool::SecDoAction(object, [this] { ShowTime(); });
}

void PackAdvert::ShowTime() {
  // An end of 0 or below shows no time and asks for nothing. askedAt remembers the end already
  // asked about, so an expired offer sends one request instead of one each second; an offer with
  // another end can ask again.
  const int end = UserPurchase::EndTime(*pack), left = end - TimeUtils::GetCurrentTimeSec();
  purchaseTime->SetText(end > 0 ? TimeUtils::GetDDHHMMSS(std::max(left, 0)) : "");
  // The server tells what follows it.
  if (end > 0 && left < 0 && std::exchange(askedAt, end) != end) UserPurchase::instance().GetPurchaseData();
}

void PackAdvert::BuyPurchase() {
  if (pack) UserPurchase::instance().Buy(*pack);
}

void PackAdvert::ShowPurchasePanel() {
  if (pack) UserPurchase::instance().GetPurchaseByType(bundleType);
}
