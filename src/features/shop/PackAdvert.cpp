#include "features/shop/PackAdvert.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/CoroutineTool.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/PurchaseTables.h"
#include "engine/text/Text.h"
#include "sdk/StorePrices.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(PackAdvert)

void PackAdvert::OnStart() {
  Refresher::On(this, {MsgDef::MSG_USERPURCHASE_UPDATE}, &PackAdvert::ShowPurchase);
}

void PackAdvert::Init(int newBundleType) {
  bundleType = newBundleType;
  ShowPurchase();
}

void PackAdvert::ShowPurchase() {
  pack = bundleType > 0 ? UserPurchase::instance().PackFor(bundleType) : nullptr;
  auto* row = pack ? ConfigLoader::Row<ConfPurchaseBundle>(pack->id()) : nullptr;
  object->SetActive(row != nullptr);
  if (!row) return;
  purchaseIcon->SetSprite(std::string(row->IconBundle));
  purchaseName->SetText(Language::GetLang(std::string(row->Name)));
  purchaseDes->SetText(Text::Format(Language::GetLang("respurchase_tittle_1"),
                                    NumberUtils::GetNumberFormatComma(row->Gold),
                                    RewardIds::GetCommonItemName(RewardIds::GOLD)));
  purchasePrice->SetText(StorePrices::GetPrice(row->Price));
  CoroutineTool::SecDoAction(object, [this] { ShowTime(); });
}

void PackAdvert::ShowTime() {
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
