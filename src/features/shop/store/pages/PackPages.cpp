/*
 * Turns the packs that UserPurchase holds into the lines of the store's list pages. Each Lines()
 * picks one type of pack, adds what its config table says and decides whether a line can be
 * bought, claimed or just read. Purchases and claims go back to UserPurchase, which asks the
 * server. The tabs of the daily specials and the cards depend on a server switch, that of the fund
 * on an open pack.
 */
#include "features/shop/store/pages/PackPages.h"

#include "city/CityManager.h"
#include "core/AudioManager.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/PurchaseTables.h"
#include "features/shop/store/StorePage.h"
#include "features/shop/store/pages/PurchaseRecommend.h"
#include "player/Rewards.h"
#include "player/SwitchServerData.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(PurchaseGold)
REGISTER_COMPONENT(PurchaseSpecials)
REGISTER_COMPONENT(PurchaseSpecialsDaily)
REGISTER_COMPONENT(PurchaseMonthCard)
REGISTER_COMPONENT(PurchaseMonthCardDetailPanel)
REGISTER_COMPONENT(PurchaseFund)

namespace {

// States of a pack, and of the daily chest. For cards and the fund, a state below 0 means not
// bought, and 0 that it is bought but nothing can be claimed now.
constexpr int kClaimable = 1, kClaimed = 2;

enum Switch : int { Daily = 4, Cards = 9 };
// A template, so that IsOn<Daily> is a function without arguments and can stand as a tab's
// isListed.
template<Switch feature>
bool IsOn() {
  return SwitchServerData::instance().GetSwitchBool(feature);
}

const PurchaseTab daily{{.type = TESCO,
                         .order = 100,
                         .page = "PurchaseSpecialsDaily",
                         .isListed = IsOn<Daily>,
                         .marquee = "purchasehorselight_tesco",
                         .hasRules = true}};
const PurchaseTab cards{{.type = MonthCard,
                         .order = 110,
                         .page = "PurchaseMonthCard",
                         .isListed = IsOn<Cards>,
                         .marquee = "purchasehorselight_monthcard",
                         .hasRules = true}};
const PurchaseTab fund{{.type = FOUND,
                        .order = 120,
                        .page = "PurchaseFund",
                        .isListed = [] { return UserPurchase::instance().HasOpen(FOUND); },
                        .marquee = "purchasehorselight_found",
                        .hasRules = true}};

}  // namespace

// ---- gold

std::vector<StoreLine> PurchaseGold::Lines() const {
  auto lines = Of(
      Gold, [](const pb::ExchangeMsg& pack, StoreLine& line) { line.tag = pack.firstcharge() ? "x2" : ""; });
  SortById(lines);
  return lines;
}

// ---- specials

void PurchaseSpecials::Show(int newGroup) {
  // Set first, because Lines() filters by it. The base gets 0, so that a group isn't taken for the
  // id of a pack.
  group = newGroup;
  StoreListPage::Show(0);
}

void PurchaseSpecials::ShowPack(int newGroup, int packId) {
  // The group is shown before the move, so that the pack is looked for among the lines of its own
  // group.
  Show(newGroup);
  MoveTo(packId);
}

std::vector<StoreLine> PurchaseSpecials::Lines() const {
  auto lines = Of(Specials, [](const pb::ExchangeMsg& pack, StoreLine& line) {
    // The id is copied, since the line keeps this callback after the reference to the pack has
    // ended.
    line.details = [id = pack.id()] { UIManager::Open(RecommendedPack{.id = id}); };
  });
  // Sold out packs go in either case. A negative group keeps rows with Recommend of 1 or more,
  // whatever their Tab; group 3 keeps the rows whose Tab is 3, recommended or not.
  std::erase_if(lines, [this](const StoreLine& line) {
    const Pack pack = UserPurchase::instance().Find(line.id);
    const auto* row = ConfigLoader::Row<ConfPurchaseBundle>(line.id);
    return UserPurchase::IsSoldOut(*pack) || (group < 0 ? row->Recommend < 1 : row->Tab != group);
  });
  // Stable, so packs with an equal Order keep the order they had.
  std::ranges::stable_sort(
      lines, {}, [](const StoreLine& line) { return ConfigLoader::Row<ConfPurchaseBundle>(line.id)->Order; });
  return lines;
}

// ---- daily specials

std::vector<StoreLine> PurchaseSpecialsDaily::Lines() const {
  return Of(TESCO, [](const pb::ExchangeMsg& pack, StoreLine& line) {
    const auto* row = ConfigLoader::Row<ConfPurchaseDaily>(pack.id());
    line.note = StoreOffer::Left(row->Count, pack.currenttimes());
    if (IsOn<Daily>()) line.forSubscribers = Rewards::GetRewardMsgToDictionary(row->SubscribeReward);
    // A Count of 0 sets no limit. With a Count of 3, the text appears once currenttimes reaches 3.
    if (row->Count > 0 && pack.currenttimes() >= row->Count) {
      line.Tell(Language::GetLang("mainCity_buyed"));
    }
  });
}

void PurchaseSpecialsDaily::ShowHeader() {
  const bool waits = UserPurchase::instance().Purchase_DailySpe_RewardState == kClaimable;
  chest->SetUsable(waits);
  redPoint->SetActive(waits);
  // Two separate conditions: the button can be visible and still not usable while the switch is
  // off.
  subscriptionBtn->SetActive(UserPurchase::instance().IsShowSubscription());
  subscriptionBtn->SetUsable(IsOn<Daily>());
}

void PurchaseSpecialsDaily::GetDailyreward() {
  if (UserPurchase::instance().Purchase_DailySpe_RewardState != kClaimable) return;
  AudioManager::instance().PlayEffect("U_020");
  // The chest belongs to the tab and not to one pack, hence the id 0.
  UserPurchase::instance().GetPurchaseReward(TESCO, 0);
}

void PurchaseSpecialsDaily::OpenSubscription() {
  if (!UserPurchase::instance().IsShowSubscription()) return;
  UIManager::Open(StorePage{SUBSCRIPTION});
}

// ---- cards

std::vector<StoreLine> PurchaseMonthCard::Lines() const {
  auto lines = Of(MonthCard, [](const pb::ExchangeMsg& pack, StoreLine& line) {
    const auto* row = ConfigLoader::Row<ConfPurchaseMonthCard>(pack.id());
    const int id = pack.id(), state = pack.state();
    line.note = Language::GetLang(row->Desc);
    line.details = [id] { UIManager::Open(CardDetails{.id = id}); };
    // From 0 on the line becomes a claim: 0 can't be tapped, 1 can, and 2 says that it is claimed.
    // Below 0, a card whose finishtime hasn't passed gets an empty text; otherwise the line stays
    // as Of() made it.
    if (state >= 0) {
      line.Claim(Language::GetLang(state == kClaimed ? "reward_panel_2" : "general_upgrade_panel_5"),
                 [id] { UserPurchase::instance().GetPurchaseReward(MonthCard, id); });
      line.canTap = state == kClaimable;
    } else if (pack.finishtime() >= TimeUtils::GetCurrentTimeSec()) {
      line.Tell({});
    }
  });
  SortById(lines);
  return lines;
}

void PurchaseMonthCardDetailPanel::Show(const CardDetails& card) {
  auto* row = ConfigLoader::Row<ConfPurchaseMonthCard>(card.id);
  // A card without a row has nothing to show, so the panel closes.
  if (!row) return CloseSelf();
  basePopup->SetTitle(Language::GetLang(row->name));
  ShowGoods(*imItem, {{RewardIds::GOLD, row->GoldReward}});
  ShowGoods(*dailyItems, row->DailyReward);
}

// ---- the fund

namespace {

// The lowest castle level that the fund names: 12, 8 and 15 give 8. As 0 stands for "none yet",
// each Unlock has to be above 0. An empty table gives 0, which any castle level reaches.
int FirstLevel() {
  int lowest = 0;
  for (const ConfPurchaseFund::Item& step : ConfigLoader::Get<ConfPurchaseFund>().dict) {
    if (lowest == 0 || step.Unlock < lowest) lowest = step.Unlock;
  }
  return lowest;
}

}  // namespace

void PurchaseFund::Show(int id) {
  ReportOpened();
  StoreListPage::Show(id);
}

std::vector<StoreLine> PurchaseFund::Lines() const {
  std::vector<StoreLine> lines;
  for (const auto& [id, pack] : UserPurchase::instance().UserPurchaseDic) {
    // Packs of other types, and steps that the table doesn't know, are left out.
    const auto* row = pack->type() == FOUND ? ConfigLoader::Row<ConfPurchaseFund>(id) : nullptr;
    if (!row) continue;
    StoreLine line{
        .id = id,
        .picture = std::string(row->Icon),
        .title = Text::Format(Language::GetLang("purchase_fund_item_info"), row->Unlock),
        .gold = row->Gold,
    };
    const int state = pack->state();
    line.Claim(Language::GetLang("general_upgrade_panel_5"),
               [id = id] { UserPurchase::instance().GetPurchaseReward(FOUND, id); });
    // The server's state alone isn't enough: a claimable step with Unlock 10 can't be tapped at
    // castle level 9. A claimed step then has its claim replaced by a text.
    line.canTap = state == kClaimable && CityManager::instance().GetCastleLevel() >= row->Unlock;
    if (state == kClaimed) line.Tell(Language::GetLang("reward_panel_2"));
    lines.push_back(std::move(line));
  }
  std::ranges::stable_sort(
      lines, {}, [](const StoreLine& line) { return ConfigLoader::Row<ConfPurchaseFund>(line.id)->Unlock; });
  return lines;
}

void PurchaseFund::ShowHeader() {
  // The fund is bought as a whole, so the last of its packs that has a row decides. Without such a
  // pack it counts as not bought.
  bool isBought = false;
  for (const auto& [id, pack] : UserPurchase::instance().UserPurchaseDic) {
    if (pack->type() == FOUND && ConfigLoader::Row<ConfPurchaseFund>(id)) isBought = pack->state() >= 0;
  }
  btn_buy->SetActive(!isBought);
  btn_buyed->SetActive(isBought);
  buygold->SetText(StorePrices::GetPrice(Parameters::Int("FundPrice", 0)));
  const bool isOpen = CityManager::instance().GetCastleLevel() >= FirstLevel();
  buyinfo->SetText(isOpen ? "" : Text::Format(Language::GetLang("purchase_fund_info"), FirstLevel()));
}

void PurchaseFund::Buy() {
  if (CityManager::instance().GetCastleLevel() < FirstLevel())
    return UIManager::Tell("purchase_fund_info", FirstLevel());
  // The order is for the whole fund and not for one step, so FOUND (6) goes out both as the type
  // and as the id.
  UserPurchase::instance().BuyTmpPurchaseData(FOUND, FOUND, Parameters::Int("FundPrice", 0));
}
