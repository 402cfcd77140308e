/*
 * Turns compile-time lists of table structs into run-time descriptions that can be walked in
 * loading order or searched by name. Each struct gets one static TableType, made on first use,
 * with its name, columns, row size, kind of key and a function that installs packed rows in
 * loadedTable. The full list is the loaded one with the other tables appended, and the search by
 * name runs over the full list. A new table must be entered in one of the two type lists to be
 * found here.
 */
#include "data/tables/TableList.h"

#include <algorithm>

#include "data/tables/AllianceTables.h"
#include "data/tables/BeautyTables.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EquipmentTables.h"
#include "data/tables/EventTables.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/HeroTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MiniGameTables.h"
#include "data/tables/MissionTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/PurchaseTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SystemTables.h"
#include "data/tables/WorldTables.h"

namespace {

// Carries a list of types and no data. An empty object of it is passed to List, which deduces the
// table structs from the argument's type.
template<class... Tables>
struct Types {};

// The order of loading.
using LoadedTables = Types<
    ConfAllianceBuilding, ConfAllianceBuildingAmount, ConfAllianceSpeed, ConfAllianceDonate,
    ConfAllianceDonateRankReward, ConfAllianceGift, ConfAllianceLevel, ConfAllianceOfficial,
    ConfAllianceResearch, ConfAllianceResourceBuildResourceValueMax, ConfAllianceSkill, ConfAllianceTactic,
    ConfAllianceWarehouseContent, ConfArmy, ConfArmyRestraint, ConfArtifact, ConfBeauty, ConfBeautyEquipment,
    ConfBeautyLevel, ConfBeautyShop, ConfBeautySkill, ConfBeautySkin, ConfBuilding, ConfBuildingGrid,
    ConfBuildingAmount, ConfBuildingBank, ConfBuildingCityBuff, ConfBuildingHospital, ConfBuildingMatket,
    ConfBuildingMonster, ConfBuildingPolice, ConfBuildingPoliceMission, ConfBuildingPoliceRewardLevel,
    ConfCastleSkin, ConfCowboyShoot, ConfDailyTrain, ConfDailyTrainStage, ConfEffectBuff, ConfEquipment,
    ConfEquipmentGroup, ConfEvent, ConfEventBattlePassMission, ConfEventBattlePassRank, ConfEventBossAlliance,
    ConfEventBossAllianceDamageReward, ConfEventBossAllianceRankReward, ConfEventBossNewPlayer, ConfEventCost,
    ConfEventCostRank, ConfEventCycle, ConfEventCycleTest, ConfEventExchange, ConfEventGangDifficulty,
    ConfEventGangMonster, ConfEventGangRank, ConfEventGangReward, ConfEventItem, ConfEventKingBattleBundle,
    ConfEventKingBattleOfficial, ConfEventKingBattleRankReward, ConfEventKingBattleScoreReward,
    ConfEventKingBattleSkill, ConfEventNewPlayerDamageReward, ConfEventNpc, ConfEventNpcRank, ConfEventRank,
    ConfEventSevenDay, ConfEventWestlord, ConfFilterChar, ConfGem, ConfGemGroup, ConfHero, ConfHeroLevel,
    ConfHeroShard, ConfHeroStar, ConfHeroStarV2, ConfItem, ConfItemCompose, ConfItemRandom, ConfLanguage,
    ConfLanguageLoad, ConfLanguageType, ConfMap, ConfMapAreaMonster, ConfMapAreaResource, ConfMapBandit,
    ConfMapBanditGroup, ConfMapMonster, ConfMapNpc, ConfMapResource, ConfMissionAchievement,
    ConfMissionChapter, ConfMissionChapterCondition, ConfMissionDaily, ConfMissionMain, ConfMissionMainSecond,
    ConfMissionSide, ConfNoviceGuid, ConfParameter, ConfPlayerLevel, ConfPlayerSkill, ConfPlayerSkin,
    ConfPlayerSkinGroup, ConfPlayerTalent, ConfProperty, ConfPurchase, ConfPurchaseAllianceTreasure,
    ConfPurchaseBundle, ConfPurchaseBundleAlliance, ConfPurchaseBundlePush, ConfPurchaseBundleTab,
    ConfPurchaseDaily, ConfPurchaseFirst, ConfPurchaseFreeDraw, ConfPurchaseFreeDrawShop, ConfPurchaseFund,
    ConfPurchaseGold, ConfPurchaseLevel, ConfPurchaseMonthCard, ConfPurchaseOptional,
    ConfPurchaseOptionalShop, ConfPurchaseReturn, ConfPurchaseSeries, ConfPurchaseTarget, ConfPurchaseTotal,
    ConfRanger, ConfRangerEquipment, ConfRangerEquipmentGroup, ConfRangerLevel, ConfRangerSkillLevel,
    ConfRangerSkillStar, ConfResearch, ConfReward, ConfServerFlag, ConfServerIcon, ConfServerList,
    ConfSevenDayReward, ConfShop, ConfShopAlliance, ConfShopDailyTrain, ConfShopQuick, ConfShopVip,
    ConfSlotRule, ConfSlotRoller, ConfSlotRankReward, ConfSwitch, ConfSystemMail, ConfTroop, ConfTroopBoss,
    ConfVip, ConfVipBundle, ConfWallDecor, ConfWallDecorBuildingType, ConfWallDecorGroup, ConfWorldBoss,
    ConfWorldBuilding>;
using OtherTables = Types<ConfEventBoss, ConfHeroEffect, ConfMapBoss, ConfNpcMonster, ConfShopEventScore>;

// Gives a text that contains the name of Table, since the compiler writes the template argument
// into the function's signature.
template<class Table>
constexpr const char* Signature() {
  // The wording around the name differs between compilers, so the result needs columns::LastName
  // to cut the name out. The table's name therefore follows the struct's name, and renaming the
  // struct changes what Find accepts.
  return __PRETTY_FUNCTION__;
}

// The static inside exists once per Table, so repeated calls return the same pointer and
// descriptions can be compared by address. It lives until the program ends and nobody has to
// delete it.
template<class Table>
const TableType* TypeOf() {
  using Item = typename Table::Item;
  // The values stand in the order of TableType's members. The fourth is true for tables whose Id
  // is a string_view, such as ConfParameter, and false for those with an int Id.
  static const TableType type{columns::LastName(Signature<Table>()), ColumnsOf<Item>(), sizeof(Item),
                              std::is_same_v<decltype(Item::Id), std::string_view>,
                              [](std::shared_ptr<const PackedTable> table) {
                                // Replaces the whole TableRows, so row pointer, count and hash
                                // index change together. A null table leaves it empty. The indexes
                                // that Where builds are cached in the PackedTable, so they change
                                // along with the rows.
                                loadedTable<Table>.dict = TableRows<Item>(std::move(table));
                              }};
  return &type;
}

// The unnamed parameter serves only to deduce Tables.
template<class... Tables>
std::vector<const TableType*> List(Types<Tables...>) {
  // The pack expands in the order of the type list, which is how the order of loading reaches the
  // vector.
  return {TypeOf<Tables>()...};
}

}  // namespace

// Built on the first call and unchanged afterwards, so callers may keep the reference.
const std::vector<const TableType*>& TableList::Loaded() {
  static const auto list = List(LoadedTables());
  return list;
}

const std::vector<const TableType*>& TableList::All() {
  static const auto list = [] {
    // A copy, so that appending the other tables leaves the list of Loaded as it is.
    auto all = Loaded();
    auto others = List(OtherTables());
    all.insert(all.end(), others.begin(), others.end());
    return all;
  }();
  return list;
}

// Compares names exactly, including case, one after the other. It also finds tables that are never
// loaded, so a result does not mean that loadedTable holds rows for it.
const TableType* TableList::Find(std::string_view name) {
  auto found = std::find_if(All().begin(), All().end(), [&](auto* type) { return type->name == name; });
  return found == All().end() ? nullptr : *found;
}
