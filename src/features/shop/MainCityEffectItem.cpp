/*
 * Shows one row of a quick shop and leads its two buttons through the questions that come before a
 * request. Using runs from UseItem through UnlessRunning, and for batches a dialog for the count,
 * to Use; buying runs from BuyItem to Buy, through UnlessRunning only when the goods are used at
 * once. Both then pass WithRoomFor. Each of these checks takes the remaining work as a function
 * and runs it, hands it to a dialog or drops it. The surrounding shop supplies the hero and the
 * amount that is missing.
 */
#include "features/shop/MainCityEffectItem.h"

#include <algorithm>
#include <cmath>

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/BuildingTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/hero/UserHero.h"
#include "features/shop/QuickShopPanel.h"
#include "player/BuffDef.h"
#include "player/GoldPrices.h"
#include "player/RoleData.h"
#include "player/UserResource.h"
#include "player/UserState.h"
#include "player/dialogs/ConfirmUseItemToResPanel.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(MainCityEffectItem)

namespace {

using Kind = RewardIds::RewardType;

bool IsKind(const ConfShopQuick::Item& row, Kind kind) {
  return RewardIds::GetRewardTypeByID(row.ItemId) == kind;
}

}  // namespace

// Only items are looked up in the stock; a row of another kind counts as 0 owned.
int MainCityEffectItem::Owned(const ConfShopQuick::Item& row) {
  return IsKind(row, Kind::ITEM) ? UserResource::instance().GetItemAmout(row.ItemId) : 0;
}

QuickShop& MainCityEffectItem::Shop() const {
  return *handleUI<QuickShop>();
}

const ConfItem::Item* MainCityEffectItem::Good() const {
  return IsKind(*mShopData, Kind::ITEM) ? UserResource::GetItemData(mShopData->ItemId) : nullptr;
}

// The second number of EffectBuff is the amount: 5 and 500 give 500. The result is at least 1,
// because UseItem divides by it.
int MainCityEffectItem::AmountOfOne() const {
  const std::vector<int> effect = NumberList(Good() ? Good()->EffectBuff : "");
  return effect.size() > 1 ? std::max(effect[1], 1) : 1;
}

void MainCityEffectItem::Show(const ConfShopQuick::Item* const& row) {
  mShopData = row;
  const int owned = Owned(*row), id = row->ItemId;
  constexpr int kUseOnly = 0, kBuyOnly = 1;
  const bool isBuyOnly = row->UseType == kBuyOnly;
  // A use-only row keeps the use button even with none in stock, but then the button is disabled.
  // Other rows switch to the buy button when nothing is owned.
  const bool canUse = !isBuyOnly && (owned >= 1 || row->UseType == kUseOnly);
  // The number on the icon follows the button: the stock if there is some to use, else the row's
  // Num.
  shopItem->InitItem(id, canUse && owned > 0 ? owned : row->Num);
  label_name->SetText(RewardIds::GetCommonItemName(id));
  label_name->SetColor(RewardIds::GetItemColorByQuality(RewardIds::GetQualityByCommonID(id)));
  label_des->SetText(RewardIds::GetCommonItemDes(id));
  btn_haved->SetActive(canUse);
  btn_haved->SetUsable(owned > 0);
  btn_nothaved->SetActive(!canUse);
  for (auto [currency, amount] : row->Price) {
    RewardIds::SetIconByID(currency, *costIcon);
    label_gold->SetText(Text::Grouped(amount));
  }
  btn_nothaved->object->InChildren<Label>(true)->SetText(
      Language::GetLang(row->BuyType == 1 ? "mainCity_buyanduse" : "mainCity_buy"));
}

// ---- questions before it

bool MainCityEffectItem::IsLocked() const {
  constexpr int kNoShieldUntil = 30;
  const bool isShield =
      Good() && Good()->EffectBuff.find(Concat(BuffDef::PROTECTED_SHIELD)) != std::string::npos;
  // The shield is held back while the time is below the role's value; from that very second on it
  // may be used.
  if (!isShield || TimeUtils::GetCurrentTimeSec() >= RoleData::GetValue(kNoShieldUntil)) return false;
  UIManager::Tell("241");
  return true;
}

// Finds the city effect that is started by this type of shop. If there is none, or it has ended,
// the action runs at once; if it still runs, the action goes to a confirm panel.
void MainCityEffectItem::UnlessRunning(std::function<void()> action) const {
  const ConfBuildingCityBuff::Item* effect = nullptr;
  for (const ConfBuildingCityBuff::Item& row : ConfigLoader::Get<ConfBuildingCityBuff>().dict) {
    if (row.ShopQuick == mShopData->Type) effect = &row;
  }
  auto* state = effect ? UserState::instance().GetMainCityEffectByEffectId(effect->EffectType) : nullptr;
  if (!state || state->endTime <= TimeUtils::GetCurrentTimeSec()) return action();
  ConfirmPanel::OpenConfirmPanel(
      std::move(action), Language::GetLang("corfirm_1"),
      Text::Format(Language::GetLang("mainCity_tips_4"), Language::GetLang(std::to_string(effect->Name)),
                   RewardIds::GetCommonItemName(mShopData->ItemId)));
}

// No experience is lost at a hero's highest level unless the player agrees.
void MainCityEffectItem::WithRoomFor(int count, std::function<void()> action) const {
  const HeroRecord hero = Shop().About().hero;
  if (!hero || mShopData->Type != QuickShop::HEROEXP) return action();
  const int64_t room = hero->GetMaxExp();
  // A hero without any room is refused outright, and no dialog can override it. With room for 250
  // and items of 100, two pass (200) and three lead to the question (300).
  if (room < 1) return UIManager::Tell("hero_level_max_tips");
  if (room >= int64_t{count} * AmountOfOne()) return action();
  ConfirmPanel::OpenConfirmPanel(std::move(action), Language::GetLang("corfirm_1"),
                                 Language::GetLang("hero_level_max_tips_1"));
}

// ---- using what there is

void MainCityEffectItem::UseItem() {
  if (IsLocked()) return;
  const int owned = Owned(*mShopData);
  if (owned < 1) return UIManager::Tell("mainCity_tips_1");
  // The function may run only after a dialog, when the cell may be gone; the Ref shows that. The
  // count owned is the one from the moment of the click.
  UnlessRunning([cell = Ref<MainCityEffectItem>(this), owned] {
    if (!cell) return;
    const ConfItem::Item* good = cell->Good();
    // The count is asked for only if the item allows batches and at least two are there.
    if (!good || good->Batch != 1 || owned < 2) return cell->Use(1);
    const int each = cell->AmountOfOne();
    const UserGeneral& lord = UserGeneral::instance();
    const HeroRecord hero = cell->Shop().About().hero;
    int most = owned;
    switch (cell->mShopData->Type) {
      case QuickShop::VIPPOINT:
        most = std::min(most, lord.UpMaxVipLevelNeedNum(each));
        break;
      case QuickShop::PLAYEREXP:
        if (lord.CanUpGeneralLevel()) most = std::min(most, lord.UpMaxGeneralLevelNeedNum(each));
        break;
      case QuickShop::HEROEXP:
        // Rounded up, so the last item may overshoot: 250 at 100 each gives (250 + 99) / 100 = 3,
        // and WithRoomFor then asks about the surplus. The minimum is taken in 64 bits, so the
        // result fits an int.
        if (hero) most = static_cast<int>(std::min<int64_t>(most, (hero->GetMaxExp() + each - 1) / each));
        break;
    }
    // A limit of 0 still leaves one item to choose.
    most = std::max(most, 1);
    // The count proposed at first: as many as cover what the shop says is missing, rounded up. If
    // 250 are missing at 100 each it is 3, or fewer where the maximum is lower.
    const int64_t missing = std::max<int64_t>((cell->Shop().Missing() + each - 1) / each, 1);
    auto use = [cell](int count) {
      if (cell) cell->Use(count);
    };
    UIManager::Open(ItemsToUse{use, Language::GetLang("corfirm_1"), good->Id, most,
                               static_cast<int>(std::min<int64_t>(most, missing))});
  });
}

void MainCityEffectItem::Use(int count) const {
  const HeroRecord hero = IsKind(*mShopData, Kind::ITEM) ? Shop().About().hero : nullptr;
  // Hero, id and count are copied, so the request no longer depends on the cell while a question
  // is open.
  WithRoomFor(count, [hero, id = mShopData->ItemId, count] {
    if (hero) {
      UserResource::instance().UseItemForHero(hero->heroId, id, count);
    } else {
      UserResource::instance().UseItem(id, count);
    }
  });
}

// ---- buying

void MainCityEffectItem::BuyItem() {
  if (IsLocked()) return;
  auto buy = [cell = Ref<MainCityEffectItem>(this)] {
    if (cell) cell->Buy();
  };
  // Goods that only go into the stock leave a running effect alone, so they need no question about
  // it.
  mShopData->BuyType == 1 ? UnlessRunning(buy) : buy();
}

void MainCityEffectItem::Buy() const {
  // Holds copies of the hero and the row pointer instead of the cell, since payment may finish
  // after the cell is gone.
  auto order = [hero = Shop().About().hero, row = mShopData] {
    if (IsKind(*row, Kind::HEROSHARD)) return UserHero::instance().BuyHeroShard(row->Id);
    UserResource::instance().BuyItem(row->Id, row->BuyType == 1, hero ? hero->heroId : 0);
  };
  // For goods that are only stored the count is 0, which fits into whatever room there is, so no
  // question about surplus comes up.
  WithRoomFor(mShopData->BuyType == 1 ? 1 : 0, [order, row = mShopData] {
    // A price that contains gold is paid through SpendGold with that amount; other prices are
    // handed over as a whole.
    const int gold = row->Price.ValueOr(RewardIds::GOLD, 0);
    if (gold > 0) return GoldPrices::SpendGold(order, gold);
    GoldPrices::SpendResourceAndItem(order, &row->Price, &row->Price);
  });
}
