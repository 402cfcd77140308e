/*
 * Runs the shops that sell goods for one need of the lord, a hero, an item, a resource or the
 * city. The OpenFor functions choose a window and give it a Subject; QuickShop::Open finds the
 * kind that belongs to that window, and its functions then supply title, icon and need. ListGoods
 * selects and sorts the goods, Refresh redraws them in that order, and ShowNeed computes the need
 * again and may close the window. These steps share kind, subject, goods and need, and the redraws
 * do nothing until Open has found a kind.
 */
#include "features/shop/QuickShopPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/BuildingTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/hero/UserHero.h"
#include "features/minigames/slots/SlotData.h"
#include "player/GoldPrices.h"
#include "player/UserEnergy.h"
#include "player/UserResource.h"
#include "player/UserState.h"
#include "proto/GeneralMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(QuickShop)
REGISTER_COMPONENT(QuickShopPanel)

using Subject = QuickShop::Subject;
using Need = QuickShop::Need;

// What differs between the shops, as plain functions of the Subject. ListGoods, Open and Refresh
// also compare the need function to recognise resource and hero shops, so a kind with a new
// function there is treated as neither.
struct QuickShopKind {
  const UIDataInfo* panel;
  std::string (*title)(const Subject& subject);
  std::string (*icon)(const Subject& subject);
  Need (*need)(const Subject& subject);
};

namespace {

// ---- the lord's experience and energy

bool IsExp(const Subject& subject) {
  return subject.shopType == QuickShop::PLAYEREXP;
}
std::string GeneralTitle(const Subject& subject) {
  return Language::GetLang(IsExp(subject) ? "player_quick_shop_exp" : "player_quick_shop_energy");
}
std::string GeneralIcon(const Subject& subject) {
  return IsExp(subject) ? "icon_lord_exp" : "icon_energy";
}
Need GeneralNeed(const Subject& subject) {
  if (!IsExp(subject)) {
    const UserEnergy& energy = UserEnergy::instance();
    const int64_t have = energy.CurPveEnergy(), want = energy.GetMaxEnergy(UserEnergy::PVE);
    return {have, want, PartOf(have, want)};
  }
  const UserGeneral& lord = UserGeneral::instance();
  // Met depends on whether the lord can still gain a level, not on the two amounts.
  return {lord.GetExpCur(), lord.GetExpMax(), lord.GetExpSliderText(), !lord.CanUpGeneralLevel()};
}

// ---- a hero's experience and star medals

std::string HeroTitle(const Subject& subject) {
  return Language::GetLang(subject.shopType == QuickShop::HEROEXP ? "hero_quick_shop_exp"
                                                                  : "hero_quick_shop_star");
}
std::string ResourceIcon(const Subject& subject) {
  return RewardIds::GetResourceIconByType(subject.id);
}
Need HeroNeed(const Subject& subject) {
  // The hero must exist; Open closes the window before this is reached without one.
  const UserHeroMsg& hero = *subject.hero;
  if (subject.shopType == QuickShop::HEROEXP) {
    auto* level = ConfigLoader::Row<ConfHeroLevel>(hero.level);
    const int64_t want = level ? level->Exp : 0;
    // Only the text is capped: with 120 of 100 it shows 100, while the need itself keeps 120.
    return {hero.heroExp, want, PartOf(std::min(hero.heroExp, want), want), hero.level >= hero.MaxLevel()};
  }
  const ConfHero::Item* row = hero.ConfigData();
  auto* stars = row ? ConfigLoader::Row<ConfHeroStar>(row->StarCost) : nullptr;
  // The prices of stars two to five, so the index is the current star count minus one: one star
  // reads Star2, four stars read Star5. Without a row they are all 0.
  const std::array<int, 4> costs =
      stars ? std::array{stars->Star2, stars->Star3, stars->Star4, stars->Star5} : std::array<int, 4>{};
  // Five stars exceed the four prices, so such a hero is done. Together with the check for at
  // least one star this keeps the index between 0 and 3.
  const bool isMet = hero.heroStar > std::ssize(costs);
  const int64_t want = hero.heroStar >= 1 && !isMet ? costs[hero.heroStar - 1] : 0;
  return {hero.starProgress, want, PartOf(std::min<int64_t>(hero.starProgress, want), want), isMet};
}

// ---- shards, items and resources

std::string ShardTitle(const Subject& subject) {
  return RewardIds::GetCommonItemName(subject.id);
}
std::string ShardIcon(const Subject& subject) {
  auto* row = ConfigLoader::Row<ConfHeroShard>(subject.id);
  return std::string(row ? row->Icon : "");
}
Need ShardNeed(const Subject& subject) {
  // Without a hero record the player counts as having no shards, and the whole count is missing.
  const int64_t have = subject.hero ? subject.hero->debris : 0;
  return {have, subject.count, PartOf(have, subject.count), have >= subject.count};
}

std::string ItemIcon(const Subject& subject) {
  auto* row = ConfigLoader::Row<ConfItem>(subject.id);
  return std::string(row ? row->Icon : "");
}
Need ItemNeed(const Subject& subject) {
  const int64_t have = UserResource::instance().GetItemAmout(subject.id);
  return {have, subject.count, PartOf(have, subject.count), have >= subject.count};
}

std::string ResourceTitle(const Subject&) {
  return Language::GetLang("resourceShop_tips_2");
}
Need ResourceNeed(const Subject& subject) {
  // Slot chips are kept by SlotData, not among the other resources.
  const int64_t have = subject.id == RewardIds::SLOT_CHIP
                           ? SlotData::instance().chip
                           : UserResource::instance().GetResourceByType(subject.id);
  // A count below 1 means that no particular amount is sought. The text then tells the stock, and
  // the bar is full with 500 of 500 but empty with 0 of 1, which is what the lower limit is for.
  if (subject.count < 1) {
    return {have, std::max<int64_t>(have, 1),
            Text::Format(Language::GetLang("resourceShop_tips_1"), RewardIds::GetCommonItemName(subject.id),
                         NumberUtils::GetNumberFormatComma(have))};
  }
  return {have, subject.count, PartOf(have, subject.count), have >= subject.count};
}

// ---- what runs for a time

Need TimeNeed(const std::string& name, int left, float part) {
  // The text is set in both cases, since ShowNeed takes an empty one as a sign of the first look.
  // The bar is given directly, because there are no amounts to divide.
  if (left <= 0) return {.text = Text::Format(Language::GetLang("mainCity_tips_2"), name), .bar = 0.0f};
  const std::string time = Concat("  ", TimeUtils::GetTimeTwoDesc(left));
  return {.text = Text::Format(Language::GetLang("mainCity_tips_3"), name, time), .bar = part};
}

std::string EffectTitle(const Subject& subject) {
  auto* effect = ConfigLoader::Row<ConfBuildingCityBuff>(subject.id);
  return effect ? Language::GetLang(effect->Name) : "";
}
std::string EffectIcon(const Subject& subject) {
  auto* effect = ConfigLoader::Row<ConfBuildingCityBuff>(subject.id);
  return std::string(effect ? effect->Icon : "");
}
Need EffectNeed(const Subject& subject) {
  auto* effect = ConfigLoader::Row<ConfBuildingCityBuff>(subject.id);
  auto* state = effect ? UserState::instance().GetMainCityEffectByEffectId(effect->EffectType) : nullptr;
  const int left = state ? state->endTime - TimeUtils::GetCurrentTimeSec() : 0;
  // Time can be left only if there is a state, so the state is not touched when it is null.
  return TimeNeed(EffectTitle(subject), left, left > 0 ? state->GetProcess() : 0);
}

// ---- VIP points and time

std::string VipTitle(const Subject& subject) {
  return Language::GetLang(subject.shopType == QuickShop::VIPPOINT ? "vip_quick_shop_exp"
                                                                   : "vip_quick_shop_time");
}
std::string VipIcon(const Subject&) {
  return "vip";
}
Need VipNeed(const Subject& subject) {
  const UserGeneral& lord = UserGeneral::instance();
  const pb::UserGeneralMsg& own = lord.UserGeneralMsg();
  if (subject.shopType == QuickShop::VIPPOINT) {
    auto* level = ConfigLoader::Row<ConfVip>(own.viplevel());
    const int64_t want = level ? level->Exp : 0;
    return {own.vippoints(), want, PartOf(own.vippoints(), want), !lord.CanUpVipLevel()};
  }
  const int left = own.vipexpiretime() - TimeUtils::GetCurrentTimeSec();
  // The second of expiry still counts: 0 left is shown as 1, and 59 as 60. While VIP time runs the
  // bar stays full.
  return TimeNeed(Language::GetLang("common_vip"), left < 0 ? 0 : left + 1, 1);
}

// Open searches this by the address of the window's info, so a new shop window needs a row here or
// it closes at once. The two resource windows share their functions; ShowTabs tells them apart by
// the panel.
const QuickShopKind kKinds[] = {
    {&UIConst::mainCityEffectPanel, EffectTitle, EffectIcon, EffectNeed},
    {&UIConst::generalQuickShopPanel, GeneralTitle, GeneralIcon, GeneralNeed},
    {&UIConst::vipQuickShopPanel, VipTitle, VipIcon, VipNeed},
    {&UIConst::heroQuickShopPanel, HeroTitle, ResourceIcon, HeroNeed},
    {&UIConst::heroShardShopPanel, ShardTitle, ShardIcon, ShardNeed},
    {&UIConst::itemQuickShopPanel, ShardTitle, ItemIcon, ItemNeed},
    {&UIConst::resourceShopPanel, ResourceTitle, ResourceIcon, ResourceNeed},
    {&UIConst::resourceOtherShopPanel, ResourceTitle, ResourceIcon, ResourceNeed},
};

void OpenFor(UIDataInfo& panel, Subject subject) {
  UIManager::instance().OpenUI(panel, {std::move(subject)});
}

}  // namespace

void QuickShop::OpenForLord(ShopType type) {
  OpenFor(UIConst::generalQuickShopPanel, {.shopType = type});
}

void QuickShop::OpenForVip(ShopType type) {
  OpenFor(UIConst::vipQuickShopPanel, {.shopType = type});
}

void QuickShop::OpenForHero(int resource, const HeroRecord& hero) {
  // The last decimal digit of the resource id is the type of shop, so an id of 1012 would give 2.
  // HeroTitle and HeroNeed go by this type.
  OpenFor(UIConst::heroQuickShopPanel, {.shopType = resource % 10, .id = resource, .hero = hero});
}

void QuickShop::OpenForShards(const ConfHeroShard::Item& shard, int64_t count) {
  // The record may be empty: unlike the hero shop, the shard shop opens without one and counts 0
  // shards.
  const HeroRecord hero = UserHero::instance().GetData(shard.HeroId);
  OpenFor(UIConst::heroShardShopPanel,
          {.shopType = shard.ShopQuick, .id = shard.Id, .count = count, .hero = hero});
}

void QuickShop::OpenForItem(const ConfItem::Item& item, int64_t count) {
  OpenFor(UIConst::itemQuickShopPanel, {.shopType = item.ShopQuick, .id = item.Id, .count = count});
}

void QuickShop::OpenForResource(int id, int64_t count) {
  auto* row = ConfigLoader::Row<ConfProperty>(id);
  // A resource without a row still opens its window, with shop type 0.
  OpenFor(PanelOf(id), {.shopType = row ? row->ShopQuick : 0, .id = id, .count = count});
}

UIDataInfo& QuickShop::PanelOf(int resource) {
  // Relies on the ids from FOOD to ORE being consecutive; ShowTabs walks the same range.
  const bool isBasic = resource >= RewardIds::FOOD && resource <= RewardIds::ORE;
  return isBasic ? UIConst::resourceShopPanel : UIConst::resourceOtherShopPanel;
}

void QuickShopPanel::OnCreate() {
  // Stock, hero, lord, energy and chips all feed the needs above, so a change in one of them
  // redraws the shop. The goods are not sorted again.
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE, MsgDef::MSG_USERHERO_UPDATE, MsgDef::MSG_USERRESOURCE_UPDATE,
             MsgDef::MSG_USERGENERAL_UPDATE, MsgDef::MSG_ENERGY_UPDATE, MsgDef::MSG_SLOT_INFO_UPDATE},
            &QuickShopPanel::Refresh);
}

void QuickShopPanel::Show(const QuickShop::Subject& subject) {
  if (info == &UIConst::resourceShopPanel) {
    SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "is_open", 1, "ResourceShopPanel");
  }
  shop->Open(*this, subject);
}

// The time that is left.
void QuickShopPanel::SecUpdate() {
  // Of the shops in this window only VIP time runs down by the clock; the others follow the
  // messages. City effects tick in their own panel.
  if (shop->About().shopType == QuickShop::VIPTIME) shop->ShowNeed();
}

void QuickShop::OnCreate() {
  // The grid is bound to this vector, which ListGoods clears and refills in place.
  loopGrid_shop->CreateScrollView<MainCityEffectItem>(&shopItems);
}

void QuickShop::Open(BasePanel& panel, const Subject& wanted, std::function<void()> goBack) {
  window = &panel;
  panel.SetNeedGold(true);
  auto found = std::ranges::find(kKinds, panel.info, &QuickShopKind::panel);
  if (found == std::end(kKinds)) return panel.CloseSelf();
  kind = found;
  subject = wanted;
  const bool isForHero = kind->need == HeroNeed;
  // Has to come before ListGoods, which leads to HeroNeed and Refresh, where the hero is
  // dereferenced.
  if (isForHero && !subject.hero) return panel.CloseSelf();
  basePopup->InitPopup(
      kind->title(subject), [&panel] { panel.CloseSelf(); }, std::move(goBack));
  ListGoods();
  ShowTabs();
}

// Those that the city is far enough to know.
void QuickShop::ShowTabs() {
  // No tabs when a certain amount is sought: changing the tab sets the count to 0 and would lose
  // it.
  const bool hasTabs = kind->panel == &UIConst::resourceShopPanel && subject.count < 1;
  resTap->SetActive(hasTabs);
  if (!hasTabs) return;
  std::vector<int> resources;
  std::vector<BaseSimpleTabItemData> tabs;
  int shown = 0;
  for (int id = RewardIds::FOOD; id <= RewardIds::ORE; ++id) {
    if (!GoldPrices::IsShowResByType(id)) continue;
    // The position among the tabs shown, not among the ids: if FOOD is hidden, the next resource
    // shown has tab 0.
    if (id == subject.id) shown = static_cast<int>(resources.size());
    resources.push_back(id);
    tabs.push_back({RewardIds::GetCommonItemName(id)});
  }
  // The list of ids is copied into the function because it is a local. It is filled together with
  // the tabs, so one index serves both.
  resTap->InitTab(tabs, shown, [this, resources](int tab) {
    // Choosing the resource already in view keeps the list as it stands, without sorting or
    // scrolling back.
    if (resources[tab] == subject.id) return;
    auto* row = ConfigLoader::Row<ConfProperty>(resources[tab]);
    subject = {.shopType = row ? row->ShopQuick : 0, .id = resources[tab], .count = 0};
    ListGoods();
  });
}

void QuickShop::ListGoods() {
  sprite_curRes->SetSprite(kind->icon(subject));
  // Only resource shops can advertise a pack; the others pass bundle type 0, which hides the
  // advert.
  auto* resource = kind->need == ResourceNeed ? ConfigLoader::Row<ConfProperty>(subject.id) : nullptr;
  topPurchase->Init(resource ? resource->BundleType : 0, subject.id);
  constexpr int kHigh = 400, kBelowPack = 290;
  // Read after Init, which has just shown or hidden the advert: the list is 290 high with a pack
  // above it and 400 without.
  list->SetHeight(topPurchase->object->IsActive() ? kBelowPack : kHigh);

  shopItems.clear();
  constexpr int kUseOnly = 0;
  for (const ConfShopQuick::Item& row : ConfigLoader::Get<ConfShopQuick>().dict) {
    // Goods that can only be used are left out while the player has none.
    const bool isListed = row.UseType != kUseOnly || MainCityEffectItem::Owned(row) > 0;
    if (row.Type == subject.shopType && isListed) shopItems.push_back(&row);
  }
  // In this order until the shop is opened again: what moves up beneath a finger would be used, or bought.
  Sort();
  // Makes the next ShowNeed count as the first look, so a shop that is opened, or switched to
  // another tab, with its need already met stays open.
  need = {};
  Refresh();
  loopGrid_shop->ResetToBegin();
}

void QuickShop::Refresh() {
  // The window listens from OnCreate on, so a message can arrive before Open has chosen a kind.
  if (!kind) return;
  ShowNeed();
  const bool isForHero = kind->need == HeroNeed;
  label_level->SetActive(isForHero);
  if (isForHero) {
    const bool isExp = subject.shopType == HEROEXP;
    label_level->SetText(isExp ? Text::Format(Language::GetLang("mail_detect_lv"), subject.hero->level)
                               : std::to_string(subject.hero->heroStar));
  }
  label_noItems->SetActive(shopItems.empty());
  loopGrid_shop->RefreshData();
}

void QuickShop::ShowNeed() {
  if (!kind) return;
  // ListGoods empties the need, so an empty text marks the first look at a subject. A need that is
  // met then leaves the shop open for looking or buying; on a later look it closes the window.
  const bool isFirst = need.text.empty();
  need = kind->need(subject);
  // Nobody can use VIP points at the highest level.
  if (need.isMet && (!isFirst || subject.shopType == VIPPOINT)) return window->CloseSelf();
  label_resProcess->SetText(need.text);
  // A wanted amount of 0, as for a hero with all stars, counts as full and avoids the division.
  // Otherwise 30 of 120 gives 0.25. A bar supplied by the kind takes precedence.
  const float part = need.want > 0 ? static_cast<float>(need.have) / static_cast<float>(need.want) : 1;
  slider_curRes->SetValue(Clamp01(need.bar.value_or(part)));
}

// What the player has comes first.
void QuickShop::Sort() {
  // False sorts before true, so an owned row with Order 9 stands before a missing one with Order
  // 1. Within each group the smaller Order leads, and equal rows keep the order of the table.
  std::ranges::stable_sort(shopItems, {}, [](const ConfShopQuick::Item* row) {
    return std::pair(MainCityEffectItem::Owned(*row) < 1, row->Order);
  });
}
