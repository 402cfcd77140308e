/*
 * Shows recommended packs on a large card, either one pack in a window or several in turn on a
 * page. Both hand a pack to PurchaseRecommendItem, which looks up its StoreOffer and fills the
 * card. Each update of the purchases redraws them: the page collects its packs again and keeps its
 * position where it can, while the window closes once its pack is gone. The card orders by id
 * through UserPurchase.
 */
#include "features/shop/store/pages/PurchaseRecommend.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PurchaseTables.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "sdk/SDKManager.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(PurchaseRecommendItem)
REGISTER_COMPONENT(PurchaseRecommendItemPanel)
REGISTER_COMPONENT(PurchaseRecommend)

namespace {

// In the order of their arrival.
std::vector<Pack> Recommended() {
  std::vector<Pack> packs;
  for (const auto& [id, pack] : UserPurchase::instance().UserPurchaseDic) {
    // Packs without an offer in the tables are dropped here, so the page counts only cards that
    // can be drawn.
    if (pack->type() == RECOMMEND && UserPurchase::ReCommendDisplay(*pack) && StoreOffer::Of(*pack)) {
      packs.push_back(pack);
    }
  }
  return packs;
}

// The tab is listed by the same test that fills the page, so it isn't offered without a card to
// show.
const PurchaseTab tab{{.type = RECOMMEND,
                       .order = 40,
                       .page = "PurchaseRecommend",
                       .isListed = [] { return !Recommended().empty(); },
                       .marquee = "purchasehorselight_recommend"}};

// The first purchase says what it brings, as long as it has no end; any other what it is worth.
std::string DescriptionOf(const pb::ExchangeMsg& pack, const StoreOffer& offer) {
  auto comma = [](int number) { return NumberUtils::GetNumberFormatComma(number); };
  if (auto* first = ConfigLoader::Row<ConfPurchaseFirst>(pack.id())) {
    // An end time of 0 means that the pack has no end.
    if (UserPurchase::EndTime(pack) != 0) return "";
    return Text::Format(Language::GetLang(first->Desc3), comma(first->DesValue), comma(first->TargetGold));
  }
  return Text::Format(Language::GetLang("purchasebundle_des"),
                      comma(UserPurchase::GetDesGold(offer.gold, offer.discount)));
}

}  // namespace

// ---- the card

bool PurchaseRecommendItem::ShowDataInfo(const pb::ExchangeMsg& pack) {
  const auto offer = StoreOffer::Of(pack);
  // Returns before any widget is touched, so a failed call leaves the card as it was.
  if (!offer) return false;
  id = pack.id();
  // Picture and figure exclude each other: an offer that names a figure hides the picture.
  picture->SetActive(offer->figure.empty());
  picture->SetSprite(offer->art);
  figure->SetActive(!offer->figure.empty());
  figure->Show(offer->figure);
  tittle->SetText(offer->name);
  discount->SetText(Text::Format("{0}%", offer->discount));
  tag->SetActive(offer->discount > 0);
  gold2->SetText(Concat("+", NumberUtils::GetNumberFormatComma(offer->gold)));
  limit->SetText(StoreOffer::Left(pack.limited(), pack.currenttimes()));

  const int end = UserPurchase::EndTime(pack);
  // False for a pack without an end, whose time is 0, as well as for one that is over; both hide
  // the countdown.
  const bool isRunning = end > TimeUtils::GetCurrentTimeSec();
  left->SetActive(isRunning);
  if (isRunning) left->InitEndTime(end, Language::GetLang("purchase_rebate_4"));
  desc->SetText(DescriptionOf(pack, *offer));
  btnlabel->SetText(StorePrices::GetPrice(offer->price));
  // The comparison with another price appears above 100 only: 250 gives the text with the price
  // that GetPrice derives from 250, while 100 leaves the label empty.
  btnPreLabel->SetText(offer->discount > 100
                           ? Text::Format(Language::GetLang("store_instead_of"),
                                          StorePrices::GetPrice(offer->price, offer->discount))
                           : "");
  ShowGoods(*itemGrid, offer->goods);
  alliance->SetActive(!offer->forAlliance.empty());
  ShowGoods(*allianceGrid, offer->forAlliance);
  return true;
}

void PurchaseRecommendItem::Buy() {
  // Looked up by id at the tap, as the pack may be gone by then.
  if (const Pack pack = UserPurchase::instance().Find(id)) UserPurchase::instance().Buy(*pack);
}

// ---- its window

void PurchaseRecommendItemPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE}, &PurchaseRecommendItemPanel::ShowDataInfo);
}

void PurchaseRecommendItemPanel::Show(const RecommendedPack& shown) {
  SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "is_open", 1, std::string(Class().name));
  id = shown.id;
  ShowDataInfo();
}

// It goes with the offer.
void PurchaseRecommendItemPanel::ShowDataInfo() {
  const Pack pack = UserPurchase::instance().Find(id);
  // A pack that is gone closes the window silently, since offers do run out. One that is there but
  // has no offer in the tables is logged first.
  if (pack && card->ShowDataInfo(*pack)) return;
  if (pack) Log::Error(Text::Format("#Config# 特惠礼包找不到ID:{0}数据", id));
  CloseSelf();
}

// ---- the page

void PurchaseRecommend::OnCreate() {
  RefreshOn({MsgDef::MSG_USERPURCHASE_UPDATE}, &PurchaseRecommend::GetDatas);
  // Without a Collider the page can't be dragged, but the arrows still turn it.
  if (auto* finger = Get<Collider>()) {
    finger->onDragStart.Add(this, &PurchaseRecommend::OnDragStart);
    finger->onDrag.Add(this, &PurchaseRecommend::OnDrag);
    finger->onDragEnd.Add(this, &PurchaseRecommend::OnDragEnd);
  }
}

void PurchaseRecommend::Show(int) {
  SetActive(true);
  curIndex = 0;
  GetDatas();
}

void PurchaseRecommend::GetDatas() {
  RecommendExchangeMsgs = Recommended();
  // Turning by 0 redraws and brings the index back into range: on the last of three cards, index
  // 2, the loss of one pack leads to index 1.
  Turn(0);
}

void PurchaseRecommend::Turn(int by) {
  constexpr int kDotDistance = 44;
  // Signed, because count - 1 has to become -1 for an empty list and not a huge number.
  const int count = static_cast<int>(RecommendExchangeMsgs.size());
  // The max keeps the upper bound from falling below 0, where std::clamp would be undefined.
  curIndex = std::clamp(curIndex + by, 0, std::max(count - 1, 0));
  card->SetActive(count > 0);
  if (count > 0) card->ShowDataInfo(*RecommendExchangeMsgs[curIndex]);
  preBtn->SetActive(curIndex > 0);
  nextBtn->SetActive(curIndex < count - 1);
  points->SetActive(count > 1);
  // The index starts at 0, the points are given a number from 1.
  if (count > 1) points->Init(curIndex + 1, count, kDotDistance);
}

void PurchaseRecommend::OnDragEnd(Collider*) {
  constexpr float kPage = 80;
  // Dragging to the left shows the next card: a sum of -100 turns by 1, 100 turns by -1, and 60 is
  // too short to turn.
  if (std::abs(dragged) > kPage) Turn(dragged < 0 ? 1 : -1);
}
