/*
 * Works out what the player lacks for an action and what that costs in gold, then runs the action
 * or opens a panel that takes it along. A negative price means that something missing can't be
 * bought, and it passes up through the sums until SpendResourceAndItem turns it into a message.
 * Prices count only the missing part, measured against what UserResource holds at that moment. The
 * last methods decide whether a resource is shown and where more of it is sold.
 */
#include "player/GoldPrices.h"

#include <cmath>

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/SystemTables.h"
#include "engine/values/Log.h"
#include "features/shop/QuickShopPanel.h"
#include "features/shop/store/StorePage.h"
#include "features/shop/store/UserPurchase.h"
#include "player/PlayerInfo.h"
#include "player/UserResource.h"
#include "player/dialogs/ResourceLackPanel.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/waiting/ButtonRequests.h"

namespace {

constexpr int64_t kGoldPerHour = 150;

bool IsResource(int id) {
  return RewardIds::GetRewardTypeByID(id) == RewardIds::RewardType::RESOURCE;
}

// Rounded up once for all of it.
int64_t PriceOf(const sintint& cost, int64_t times, bool resourcesOnly) {
  // Fractions are added up before rounding: two resources at 0.4 gold each cost 1 together, not 2.
  double gold = 0;
  for (auto [id, amount] : cost) {
    if (resourcesOnly && !IsResource(id)) continue;
    double price = GoldPrices::CalcResource2GoldByTypePrivate(id, times * amount);
    // One entry without a price makes the whole cost impossible to pay in gold.
    if (price < 0) return -1;
    gold += price;
  }
  return static_cast<int64_t>(std::ceil(gold));
}

void OfferGold() {
  std::function<void()> recharge = [] { UIManager::Open(RechargePage{Gold}); };
  ConfirmPanel::OpenConfirmPanel(recharge, Language::GetLang("corfirm_4"), Language::GetLang("corfirm_5"),
                                 Language::GetLang("corfirm_6"));
}

}  // namespace

int64_t GoldPrices::CalcTime2Gold(int64_t seconds) {
  // Adding 3599 rounds up: 24 seconds come to exactly 1 gold, 25 seconds to 2.
  return seconds < 1 ? 0 : (seconds * kGoldPerHour + 3599) / 3600;
}

double GoldPrices::CalcResource2GoldByTypePrivate(int type, int64_t cost) {
  const UserResource& owned = UserResource::instance();
  if (!owned.Resource().contains(type)) return -1;
  const int64_t missing = cost - owned.GetResourceByType(type);
  // Comes before the check of the type, so a resource that can't be bought still costs 0 as long
  // as enough of it is there.
  if (missing <= 0) return 0;
  auto* level = ConfigLoader::Row<ConfPlayerLevel>(PlayerInfo::LordLevel());
  if (!level || type < RewardIds::FOOD || type > RewardIds::ORE) {
    Log::Info("资源类型不支持直接购买");
    return -1;
  }
  // Indexed by the distance from FOOD, so the order here must be that of the ids from FOOD to ORE.
  // The range check above keeps the index valid.
  const int perGold[] = {level->FoodToTime, level->WoodToTime, level->StoneToTime, level->IronToTime};
  const int amount = perGold[type - RewardIds::FOOD];
  // The fraction is kept for the caller to round: 500 missing at 200 per gold is 2.5.
  return amount > 0 ? static_cast<double>(missing) / amount : 0;
}

int64_t GoldPrices::CalcResource2Gold(const sintint& resource, int64_t multple) {
  // Entries that aren't resources are left out of the price.
  return PriceOf(resource, multple, true);
}

int64_t GoldPrices::CalcResource2Gold(const sintint& resource, const sintint& resourceB, int64_t multple) {
  // Nothing is left out here, so an entry that isn't among the player's resources makes the result
  // -1.
  return PriceOf(resourceB.Sub(resource), multple, false);
}

int64_t GoldPrices::CalcSurplusItemGold(const sintint& itemPairList, int64_t multple) {
  int64_t gold = 0;
  for (auto [id, count] : itemPairList) {
    auto* item = UserResource::GetItemData(id);
    // Three times 2 with 1 in stock leaves 5 missing; at a price of 10 that is 50 gold.
    int64_t missing = multple * count - UserResource::instance().GetItemAmout(id);
    if (!item || missing <= 0) continue;
    // Only an item that is really missing needs a price; one in sufficient supply has been passed
    // over above.
    if (item->Price < 1) return -1;
    gold += item->Price * missing;
  }
  return gold;
}

void GoldPrices::SpendGold(Action action, int64_t cost, Action actionCancel) {
  // Too little gold leads to the offer to buy some, and then neither action is called from here.
  if (UserResource::instance().GetResourceByType(RewardIds::GOLD) < cost) return OfferGold();
  // Once this local setting is true, the action runs without asking. actionCancel is used only by
  // the panel.
  if (!LocalDataManager::GetBool("SpendGold")) {
    UIManager::instance().OpenUI(
        UIConst::spendGoldPanel,
        {ButtonRequests::Of(std::move(action)), cost, std::move(actionCancel), ButtonRequests::Caption()});
  } else if (action) {
    action();
  }
}

void GoldPrices::SpendResourceAndItem(Action action, const sintint* resData, const sintint* itemData,
                                      int64_t resMultple) {
  // Either list may be null and then costs nothing. Both are priced before anything opens, so a
  // player isn't asked to pay for one half while the other can't be bought.
  const int64_t resources = resData ? CalcResource2Gold(*resData, resMultple) : 0;
  if (resources < 0) return UIManager::Tell("alliance_label_res_not_enough");
  const int64_t items = itemData ? CalcSurplusItemGold(*itemData, resMultple) : 0;
  if (items < 0) return UIManager::Tell("mainCity_tips_1");
  // With anything to pay, the action goes to the panel together with the lists of what is missing
  // and isn't run here.
  if (resources + items > 0) {
    UIManager::Open(LackForAction{
        ButtonRequests::Of(std::move(action)), resData ? GetResourceLack(*resData, resMultple) : sintlong(),
        itemData ? GetItemLack(*itemData, resMultple) : sintint(), resources + items});
  } else if (action) {
    action();
  }
}

sintlong GoldPrices::GetResourceLack(const sintint& cost, int64_t multple) {
  sintlong lack;
  const sintlong& owned = UserResource::instance().Resource();
  for (auto [id, amount] : cost) {
    auto* held = owned.TryGetValue(id);
    // A resource that the player's list doesn't have at all is left out, not reported as missing.
    if (held && multple * amount > *held) lack[id] = multple * amount - *held;
  }
  return lack;
}

sintint GoldPrices::GetItemLack(const sintint& cost, int64_t multple) {
  sintint lack;
  for (auto [id, amount] : cost) {
    int64_t missing = multple * amount - UserResource::instance().GetItemAmout(id);
    if (missing > 0) lack[id] = static_cast<int>(missing);
  }
  return lack;
}

sintlong GoldPrices::GetCostResourceByString(const sintint& cost, const sintint& cost2) {
  sintlong difference;
  // Covers the ids of cost2 only. With 100 in cost and 150 in cost2 the entry is 50; it turns
  // negative where cost2 is the lower.
  for (auto [id, amount] : cost2) difference[id] = int64_t{amount} - cost.ValueOr(id, 0);
  return difference;
}

bool GoldPrices::IsShowResByType(int type) {
  const CityManager& city = CityManager::instance();
  if (type == RewardIds::INGOT) return city.GetBuildingCountByType(BuildingType::BLACKSMITH) > 0;
  // Types outside FOOD to ORE have no castle level to wait for and are shown at once.
  if (type < RewardIds::FOOD || type > RewardIds::ORE) return true;
  const std::vector<int> levels = Parameters::Ints("ResUnlock");
  const size_t place = type - RewardIds::FOOD;
  // The levels stand in the order of the ids. With 1, 1, 10, 15 and a castle of level 9, the third
  // resource stays hidden; so does one for which the list is too short.
  return place < levels.size() && city.GetCastleLevel() >= levels[place];
}

bool GoldPrices::CanBuyResource(int type) {
  auto* row = ConfigLoader::Row<ConfProperty>(type);
  return row && (row->ShopQuick != 0 || row->BundleType != 0);
}

void GoldPrices::BuyResource(int type, int64_t target) {
  if (!CanBuyResource(type)) return UIManager::Tell("purchase_notturnedon_tip");
  // The row can't be null here, since CanBuyResource has just found it.
  auto* row = ConfigLoader::Row<ConfProperty>(type);
  // The quick shop goes before the bundle when a resource has both. A negative target counts as 0.
  row->ShopQuick != 0 ? QuickShop::OpenForResource(type, std::max<int64_t>(target, 0))
                      : UserPurchase::instance().GetItemByPurchase({row->BundleType});
}
