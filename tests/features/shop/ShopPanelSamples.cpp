/*
 * Provides a subject for each of the quick shops, so that their panels can be opened without the
 * place that usually leads there. Panels about a hero share one record.
 */
#include "data/RewardIds.h"
#include "features/shop/QuickShopPanel.h"
#include "tests/ui/PanelSamples.h"

namespace {

using Subject = QuickShop::Subject;

// Stands before the samples because they copy it, and the constants of a file are initialized in
// their order.
const HeroRecord hero = std::make_shared<UserHeroMsg>(1030001, 1, 1);

const PanelSample samples[] = {
    {UIConst::generalQuickShopPanel, {Subject{.shopType = QuickShop::PLAYEREXP}}},
    {UIConst::heroQuickShopPanel,
     {Subject{.shopType = QuickShop::HEROEXP, .id = RewardIds::HEROEXP, .hero = hero}}},
    {UIConst::heroShardShopPanel, {Subject{.id = 1160001, .hero = hero}}},
    {UIConst::itemQuickShopPanel, {Subject{.id = 1040005, .count = 1000}}},
    {UIConst::resourceShopPanel, {Subject{.id = RewardIds::FOOD, .count = 1'000'000'000}}},
    {UIConst::resourceOtherShopPanel, {Subject{.id = RewardIds::INGOT}}},
};

}  // namespace
