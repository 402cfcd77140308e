/*
 * Draws the pages of the caravan market and turns taps into requests. Place rows serve two pages:
 * slot numbers from 1 up belong to the trip, and slot 0 marks a row in the list of choices. A tap
 * on a choice goes out as a message, the choosing page changes its own copy of the selection, and
 * a second message makes the rows redraw their marks. That copy reaches the panel, and through it
 * the trip page, only on confirmation. The trip page then checks the plan, asks where needed and
 * sends the coordinates.
 */
#include "features/alliance/market/MarketPages.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/market/MarketPanel.h"
#include "player/GoldPrices.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/dialogs/ConfirmPanelTwoBtn.h"
#include "world/Travel.h"

REGISTER_COMPONENT(MarketPanelItem)
REGISTER_COMPONENT(MarketPanelPanel1)
REGISTER_COMPONENT(MarketPanelPanel2)
REGISTER_COMPONENT(BuyMerchantItem)
REGISTER_COMPONENT(MarketPanelPanel3)

namespace {

MarketManager& Market() {
  return MarketManager::instance();
}

template<class A, class B>
std::string Share(std::string_view key, A part, B whole) {
  return Text::Format(Language::GetLang(key), PartOf(part, whole));
}

}  // namespace

// ---- a place

void MarketPanelItem::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_MARKET_PANEL2_SELECT_PART2}, &MarketPanelItem::ShowSelected);
}

void MarketPanelItem::Show(const MarketPanelDataItem& data) {
  member = data.AllianceMember;
  slot = data.Panel1Index;
  // A member in the slot takes precedence over the lock. With two places open, an empty slot 2
  // shows the add sign, and an empty slot 3 shows the lock with the level that opens it.
  const bool isLocked = !member && slot > MarketManager::GetCurAccessCount();
  place->SetActive(member != nullptr);
  lock->SetActive(isLocked);
  add->SetActive(!member && !isLocked);
  if (isLocked) {
    lockLabel->SetText(
        Text::Format(Language::GetLang("market_14"), MarketManager::GetAccessUnlockLevel(slot)));
  }
  if (member) ShowPlace(*member);
  ShowSelected();
}

void MarketPanelItem::ShowPlace(const pb::AllianceMember& shown) {
  const bool isFort = MarketManager::IsFort(shown);
  fort->SetActive(isFort);
  photo->SetActive(!isFort);
  if (!isFort) photo->Init(shown.info());
  nameLabel->SetText(isFort ? Language::GetLang("alliance_fort_name") : shown.info().name());
  positionLabel->SetText(Concat("[u]X:", shown.info().x(), " Y:", shown.info().y()));
  caravanLabel->SetText(NumberUtils::GetNumberFormatKMBT(shown.caravan()));
  // The picture appears only for a merchant whom the player doesn't own yet. Ids below 1 mean that
  // the place has none, and an id without a table row hides the picture as well.
  const bool isNew = shown.marketid() >= 1 && !Market().IsHaveMerchant(shown.marketid());
  auto* row = isNew ? MarketManager::MerchantOf(shown.marketid()) : nullptr;
  merchant->SetActive(row != nullptr);
  if (row) merchant->SetSprite(std::string(row->Icon));
}

void MarketPanelItem::ShowSelected() {
  // The mark depends on the choosing page above this row in the scene. A row without such a
  // parent, or without a member, stays unmarked.
  auto* page = object->InParents<MarketPanelPanel2>();
  selected->SetActive(page && member && page->IsSelect(member));
}

void MarketPanelItem::ItemClick() {
  // A choice reports its member and leaves it to the page to add or remove it. A slot of the trip
  // opens the choosing page instead, whether it is taken or free, unless it is locked.
  if (slot == 0) return MsgDef::MSG_MARKET_PANEL2_SELECT_PART1.Send(member);
  auto* panel = object->InParents<MarketPanel>();
  if (panel && !lock->IsActive()) panel->ShowPanel2();
}

void MarketPanelItem::GotoPosition() {
  if (!member) return;
  Travel::ToTile(member->info().x(), member->info().y());
  UIManager::instance().CloseUI(UIConst::MarketPanel);
}

// ---- a trip

void MarketPanelPanel1::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_CITY_MOVE}, &MarketPanelPanel1::ShowTime);
}

void MarketPanelPanel1::Init(const MarketManager::Members& select) {
  const bool hasAlliance = NewAllianceManager::instance().AllianceId >= 1;
  alliance->SetActive(hasAlliance);
  noAlliance->SetActive(!hasAlliance);
  if (!hasAlliance) return;
  trip = select;
  countLabel->SetText(
      Share("market_15", MarketManager::GetRemainTradeCount(), MarketManager::GetMaxTradeCount()));
  rows.clear();
  // Builds a row for each slot, including those still locked. With a trip of two members and four
  // slots, slots 1 and 2 carry the members, and slots 3 and 4 carry null and show as free or
  // locked.
  for (int slot = 1; slot <= MarketManager::GetAccessCount(0); ++slot) {
    rows.push_back({slot <= std::ssize(trip) ? trip[static_cast<size_t>(slot - 1)] : nullptr, slot});
  }
  grid->CreateScrollView<MarketPanelItem>(&rows);
  ShowTime();
}

void MarketPanelPanel1::ShowTime() {
  // The total is kept as well as shown, because WarnOfLongTrip compares it with its limit. It has
  // to be worked out again after the city moves, hence the listener in OnCreate.
  time = MarketManager::GetTotalTradeTime(trip);
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(time));
}

void MarketPanelPanel1::BtnGoClick() {
  if (MarketManager::GetRemainTradeCount() < 1) return UIManager::Tell("market_16");
  if (trip.empty()) return UIManager::Tell("market_17");
  // A full trip goes straight to the check of its length. With three places open and two chosen,
  // the player must first confirm leaving one unused, and the length is checked after that.
  if (std::ssize(trip) >= MarketManager::GetCurAccessCount()) return WarnOfLongTrip();
  ConfirmPanel::OpenConfirmPanel(
      [page = Ref<MarketPanelPanel1>(this)] {
        if (page) page->WarnOfLongTrip();
      },
      Language::GetLang("corfirm_1"), Language::GetLang("market_18"));
}

void MarketPanelPanel1::WarnOfLongTrip() {
  // Without the parameter the limit is the largest int, so in practice no trip counts as long. A
  // trip exactly as long as the limit does get the warning.
  const int longTime = Parameters::Int("GoMarketWarningTime", std::numeric_limits<int>::max());
  if (time < longTime || !MarketManager::IsShowWarningForGoMarketUseTime()) return Go();
  ConfirmPanelTwoBtn::OpenConfirmPanelTwoBtn(
      [page = Ref<MarketPanelPanel1>(this)] {
        if (page) page->Go();
      },
      nullptr, Language::GetLang("alliance_gift_10"),
      Text::Format(Language::GetLang("market_26"), TimeUtils::GetDDHHMMSS(time)),
      Language::GetLang("market_5"), Language::GetLang("button_cancel"));
}

void MarketPanelPanel1::Go() {
  std::vector<pb::PointMsg> points;
  for (const MarketManager::Member& member : trip) {
    // Only coordinates are sent, in the order of the trip. Each entry must hold a member, as it is
    // dereferenced without a check.
    points.emplace_back().set_x(member->info().x());
    points.back().set_y(member->info().y());
  }
  Market().TradeRequest(points);
}

void MarketPanelPanel1::BtnAllianceClick() {
  UIManager::instance().CloseUI(UIConst::MarketPanel);
  UIManager::instance().OpenUI(UIConst::AllianceEnteryPanel);
}

// ---- the choice of places

void MarketPanelPanel2::OnEnable() {
  Listen(MsgDef::MSG_MARKET_PANEL2_SELECT_PART1, &MarketPanelPanel2::OnSelect);
}
void MarketPanelPanel2::OnDisable() {
  Unlisten(MsgDef::MSG_MARKET_PANEL2_SELECT_PART1, &MarketPanelPanel2::OnSelect);
}

void MarketPanelPanel2::Init(MarketManager::Members select) {
  // Changes stay in this copy until BtnConfirmClick. Going back by the title drops them, because
  // the panel then shows the trip page with its own selection.
  tempSelect = std::move(select);
  maxCount = MarketManager::GetCurAccessCount();
  // Each opening starts with filling up, even if the selection that comes in is already full.
  doFunc1 = true;
  rows.clear();
  for (MarketManager::Member& member : Market().GetAllianceMemberWithoutMe()) {
    rows.push_back({std::move(member)});
  }
  grid->SetActive(!rows.empty());
  none->SetActive(rows.empty());
  btnSelect->SetUsable(!rows.empty());
  if (!rows.empty()) grid->CreateScrollView<MarketPanelItem>(&rows);
  ShowCount();
}

void MarketPanelPanel2::ShowCount() {
  countLabel->SetText(Share("market_20", tempSelect.size(), maxCount));
}

bool MarketPanelPanel2::IsSelect(const MarketManager::Member& member) const {
  return std::ranges::count(tempSelect, member) > 0;
}

void MarketPanelPanel2::OnSelect(const Message& message) {
  auto* member = MsgDef::MSG_MARKET_PANEL2_SELECT_PART1.In(message);
  if (!member) return;
  // The test for a chosen member comes before the limit, so that a tap can still remove a place
  // when the trip is full. A refused tap changes nothing, so it sends no redraw.
  if (IsSelect(*member)) {
    std::erase(tempSelect, *member);
  } else if (std::ssize(tempSelect) >= maxCount) {
    return UIManager::Tell("market_19");
  } else {
    tempSelect.push_back(*member);
  }
  ShowCount();
  Dispatcher::Send(MsgDef::MSG_MARKET_PANEL2_SELECT_PART2);
}

// Fills up the trip, and clears it with the next tap.
void MarketPanelPanel2::BtnSelectClick() {
  // The exchange hands back the old flag while flipping it, so taps on this button alternate
  // between filling and clearing. With a limit of three and one place chosen, filling adds the
  // first two rows not yet chosen.
  if (std::exchange(doFunc1, !doFunc1)) {
    for (const MarketPanelDataItem& row : rows) {
      if (std::ssize(tempSelect) >= maxCount) break;
      if (!IsSelect(row.AllianceMember)) tempSelect.push_back(row.AllianceMember);
    }
  } else {
    tempSelect.clear();
  }
  ShowCount();
  Dispatcher::Send(MsgDef::MSG_MARKET_PANEL2_SELECT_PART2);
}

void MarketPanelPanel2::BtnConfirmClick() {
  auto* panel = object->InParents<MarketPanel>();
  if (!panel) return;
  // The selection must be stored first, since ShowPanel1 fills the trip page from what the panel
  // holds.
  panel->SetSelect(tempSelect);
  panel->ShowPanel1();
}

// ---- merchants

void BuyMerchantItem::Show(const int& id) {
  auto* row = MarketManager::MerchantOf(id);
  if (!row) return;
  merchantId = id;
  icon->SetSprite(std::string(row->Icon));
  nameLabel->SetText(Language::GetLang(row->Name));
  desLabel->SetText(Language::GetLang(row->Desc));
  const bool isOwned = Market().IsHaveMerchant(id);
  // Only the first entry of the price list counts. A first entry of 500 gold gives a price of 500;
  // an owned merchant, an empty list or another currency gives 0, which hides the button and also
  // stops BtnBuyClick.
  const bool isForGold = !row->Price.empty() && row->Price.begin()->first == RewardIds::GOLD;
  price = !isOwned && isForGold ? row->Price.begin()->second : 0;
  owned->SetActive(isOwned);
  btnBuy->SetActive(price > 0);
  priceLabel->SetText(NumberUtils::GetNumberFormatComma(price));
}

void BuyMerchantItem::BtnBuyClick() {
  // The id is copied into the callback, so the request doesn't depend on this row still existing
  // or still showing the same merchant.
  if (price > 0) GoldPrices::SpendGold([id = merchantId] { Market().BuyMerchantRequest(id); }, price);
}

void MarketPanelPanel3::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_MARKET_NEW_MERCHANT}, &MarketPanelPanel3::Refresh);
}

void MarketPanelPanel3::Init() {
  merchants = Market().GetUnlockMerchant();
  grid->CreateScrollView<BuyMerchantItem>(&merchants);
  ShowTime();
}

void MarketPanelPanel3::ShowTime() {
  // The panel calls this every second while the page is active. The lower bound keeps the
  // countdown at zero once the refresh time has passed.
  const int left = std::max(Market().GetRefreshTime() - TimeUtils::GetCurrentTimeSec(), 0);
  timeLabel->SetText("[d2c4ab]" + Text::Format(Language::GetLang("market_next_merchant"),
                                               Concat("[aee75c]", TimeUtils::GetDDHHMMSS(left), "[-]")));
}
