/*
 * Fills a store page with one pack, and lists two such pages among the store's tabs while
 * UserPurchase has an open pack of their type. GetDatas() takes the pack from UserPurchaseDic,
 * joins it with its row in ConfPurchaseFirst and sets goods, texts and buttons. Buy() and
 * GetReward() act on the pack held since then, and the two messages named in OnCreate() run
 * GetDatas() again.
 */
#include "features/shop/store/pages/FirstPurchasePages.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PurchaseTables.h"
#include "engine/text/Text.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"
#include "world/panels/monsters/FigureView.h"

REGISTER_COMPONENT(SingleOfferPage)
REGISTER_COMPONENT(PurchaseFirst)
REGISTER_COMPONENT(PurchaseBuildingQueue)

namespace {

const ConfPurchaseFirst::Item* RowOf(const Pack& pack) {
  return pack ? ConfigLoader::Row<ConfPurchaseFirst>(pack->id()) : nullptr;
}

const PurchaseTab first{{
    .type = FIRSTRECHARGE,
    .order = 10,
    .page = "PurchaseFirst",
    .isListed = [] { return UserPurchase::instance().HasOpen(FIRSTRECHARGE); },
    .currentMarquee =
        [] {
          const Pack& pack = UserPurchase::instance().FirstExchangeInfo;
          return pack ? Language::GetLang(Concat("purchasehorselight_first_", pack->id())) : "";
        },
    .title =
        [] {
          auto* row = RowOf(UserPurchase::instance().FirstExchangeInfo);
          return row ? Language::GetLang(row->Name) : Language::GetLang("alliance_btn_activity");
        },
}};
const PurchaseTab builder{{.type = BUILDINGQUEUE,
                           .order = 20,
                           .page = "PurchaseBuildingQueue",
                           .isListed = [] { return UserPurchase::instance().HasOpen(BUILDINGQUEUE); },
                           .marquee = "purchasehorselight_buildingQueue"}};

// One colour, or two by "," that the text runs through from top to bottom.
void Paint(Label& label, std::string_view colors) {
  // With "ff0000,0000ff" the text runs from #ff0000 to #0000ff; the "#" is added here, so the
  // table holds the digits alone. Without a comma the gradient is reset first, because the label
  // may still have one from an earlier refresh.
  const size_t comma = colors.find(',');
  if (comma == colors.npos) {
    label.SetGradient({}, {});
    return label.SetColor(Color::Parse(Concat("#", colors), label.GetColor()));
  }
  label.SetColor({});
  label.SetGradient(Color::Parse(Concat("#", colors.substr(0, comma)), {}),
                    Color::Parse(Concat("#", colors.substr(comma + 1)), {}));
}

}  // namespace

void SingleOfferPage::OnCreate() {
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE, MsgDef::MSG_FIRSTCHAGE_UPDATE}, &SingleOfferPage::GetDatas);
}

void SingleOfferPage::Show(int) {
  ReportOpened();
  SetActive(true);
  GetDatas();
}

void SingleOfferPage::GetDatas() {
  // The last match wins, and without a match the pack already held stays.
  for (const auto& [id, offered] : UserPurchase::instance().UserPurchaseDic) {
    if (offered->type() == type) pack = offered;
  }
  // Cleared before the early returns, so that a pack without a row or an offer shows no goods left
  // from the last refresh.
  loopGrid->Clear();
  if (!pack) return;
  // A state of 0 or less offers the purchase, 1 the claim, and 2 shows that it is claimed.
  btn_buy->SetActive(pack->state() < 1);
  btn_get->SetActive(pack->state() == 1);
  btn_geted->SetActive(pack->state() == 2);
  auto* row = RowOf(pack);
  const auto offer = StoreOffer::Of(*pack);
  if (!row || !offer) return;
  ShowGoods(*loopGrid, offer->GoldAndGoods());

  // A price below 1 marks a pack that is earned by reaching TargetGold. The progress stops at the
  // target: with a target of 500, 300 reads as 300 and 700 as 500.
  const bool isEarned = row->Price < 1;
  barValue->SetActive(isEarned);
  barValue->SetText(Text::Format(Language::GetLang("purchasefirstprocess"), row->TargetGold,
                                 std::min(pack->currenttimes(), row->TargetGold), row->TargetGold));
  btn_buyLabel->SetText(isEarned ? Language::GetLang("purchase_pay") : StorePrices::GetPrice(row->Price));
  auto comma = [](int number) { return NumberUtils::GetNumberFormatComma(number); };
  des1->SetText(Language::GetLang(row->Desc1));
  des2->SetText(Text::Format(Language::GetLang(row->Desc2), comma(row->DesValue), comma(row->TargetGold)));
  des3->SetText(Text::Format(Language::GetLang(row->Desc3), comma(row->DesValue), comma(row->TargetGold)));
  Paint(*des1, row->Desc1color);
  Paint(*des2, row->Desc2color);
  Paint(*des3, row->Desc3color);
  // The figure goes before the picture; with neither, both are hidden.
  figure->SetActive(!offer->figure.empty());
  figure->Show(offer->figure);
  pre->SetActive(offer->figure.empty() && !row->Icon.empty());
  pre->SetSprite(std::string(row->Icon));
}

void SingleOfferPage::Buy() {
  auto* row = RowOf(pack);
  if (!row) return;
  if (row->Price < 1) return UIManager::instance().OpenUI(UIConst::RechargePanel);
  UserPurchase::instance().Buy(*pack);
}

void SingleOfferPage::GetReward() {
  if (pack) UserPurchase::instance().GetPurchaseReward(type, pack->id());
}
