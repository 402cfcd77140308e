/*
 * Holds the player's buildings by id and answers questions about them, the build menu and the
 * config tables. Most questions by type go through Sorted, which regroups the buildings when a
 * change has made its lists stale, so whatever adds, removes or changes the row of a building must
 * call RowChanged. Removed buildings move to a second list instead of dying at once. The limits on
 * building combine both sides: the castle's level picks a row of allowed amounts, which is then
 * compared with what stands.
 */
#include "city/CityBuildings.h"

#include <cmath>

#include "city/CityGrid.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "engine/values/Log.h"
#include "player/BuffEffects.h"
#include "player/UserBuff.h"
#include "player/UserQueue.h"

namespace {

using Row = ConfBuilding::Item;

const TableRows<Row>& Rows() {
  return ConfigLoader::Get<ConfBuilding>().dict;
}

bool IsLocked(const BaseBuilding& building) {
  const Cell start = building.StartPos();
  // isInBlack is a function that may be unset, and then nothing is locked. Gates never are.
  return !building.IsType(BuildingType::GATE) && CityGrid::isInBlack && CityGrid::isInBlack(start.x, start.y);
}

// The first with the lowest level; with the highest, when `order` is -1.
BaseBuilding* Lowest(BaseBuilding* best, BaseBuilding* other, int order = 1) {
  // On a tie the earlier one stays. An order of -1 flips the signs: of levels 3 and 5, -5 < -3
  // picks the 5. Both need a row, which the callers make sure of.
  return !best || order * other->BuildData()->Level < order * best->BuildData()->Level ? other : best;
}

}  // namespace

// ---- the player's buildings

BaseBuilding* CityBuildings::Building(int64_t id) const {
  auto* building = buildings.TryGetValue(id);
  return building ? building->get() : nullptr;
}

BaseBuilding& CityBuildings::Add(std::unique_ptr<BaseBuilding> building) {
  // An older building with this id leaves properly first, with its events and its cells freed.
  // That erases its entry, so the line below makes a new one.
  if (BaseBuilding* old = Building(building->id)) old->DelBuilding(false);
  auto& place = buildings[building->id];
  place = std::move(building);
  RowChanged();
  return *place;
}

void CityBuildings::Remove(int64_t id) {
  // DelBuilding calls this from the building itself and goes on using it afterwards, so the object
  // must outlive its entry. The id must be present.
  removed.push_back(std::move(buildings.at(id)));
  buildings.erase(id);
  RowChanged();
}

const std::vector<BaseBuilding*>& CityBuildings::Sorted(int type) const {
  if (!isSorted) {
    byType.clear();
    for (auto& [id, building] : buildings) {
      // Buildings without a row are left out, which is why users of these lists read BuildData
      // without a test.
      if (auto* row = building->BuildData()) byType[row->BuildingType].push_back(building.get());
    }
    isSorted = true;
  }
  // A type with no buildings gets an empty list.
  return byType[type];
}

// Counts locked buildings too, unlike GetMaxBuildByType. 0 when there are none.
int CityBuildings::GetBuildingLevel(int type) const {
  int level = 0;
  for (BaseBuilding* building : Sorted(type)) level = std::max(level, building->BuildData()->Level);
  return level;
}

BaseBuilding* CityBuildings::GetMaxBuildByType(int type) const {
  BaseBuilding* best = nullptr;
  for (BaseBuilding* building : Sorted(type)) {
    if (!IsLocked(*building)) best = Lowest(best, building, -1);
  }
  return best;
}

BaseBuilding* CityBuildings::GetMinBuildByType(int type) const {
  BaseBuilding* best = nullptr;
  for (BaseBuilding* building : Sorted(type)) best = Lowest(best, building);
  return best;
}

BaseBuilding* CityBuildings::GetMinBuildByType() const {
  BaseBuilding* best = nullptr;
  for (auto& [id, building] : buildings) {
    auto* row = building->BuildData();
    // Relies on the order of BuildingType: what comes after HOSPITAL, such as roads and trees,
    // doesn't count.
    if (row && row->BuildingType <= BuildingType::HOSPITAL) best = Lowest(best, building.get());
  }
  return best;
}

// A castle on locked ground counts as none here and gives 0, though GetBuildingLevel would still
// report its level.
int CityBuildings::GetCastleLevel() const {
  BaseBuilding* castle = GetMaxBuildByType(BuildingType::CASTLE);
  return castle ? castle->BuildData()->Level : 0;
}

BaseBuilding* CityBuildings::GetBuildingById(int rowId) const {
  for (auto& [id, building] : buildings) {
    if (building->buildingConfigID == rowId) return building.get();
  }
  return nullptr;
}

int CityBuildings::GetAllowBuildCountByType(int type, int castleLevel) const {
  // Level 0 stands for the level of the present castle.
  if (castleLevel == 0) castleLevel = GetBuildingLevel(BuildingType::CASTLE);
  auto* row = ConfigLoader::Row<ConfBuildingAmount>(castleLevel);
  if (auto* count = row ? row->BuildNum.TryGetValue(type) : nullptr) return *count;
  Log::Warning("???", type);
  return 0;
}

// Finds the castle level at which one more of this type is allowed. If the castle is at 3 with one
// allowed and the table first grants two at 6, the answer is 6; 0 means that no level grants more.
int CityBuildings::GetNeedCastleLevelByType(int type) const {
  const int allowed = GetAllowBuildCountByType(type);
  const int highest = GetBuildingMaxLevelInExcel(BuildingType::CASTLE);
  for (int level = GetBuildingLevel(BuildingType::CASTLE); level <= highest; ++level) {
    if (GetAllowBuildCountByType(type, level) > allowed) return level;
  }
  return 0;
}

// ---- the tables

const Row* CityBuildings::GetBuildData(int rowId) {
  return Rows().TryGetValue(rowId);
}

const Row* CityBuildings::GetBuildDataByType(int type) {
  return Rows().First<&Row::BuildingType>(type);
}

const Row* CityBuildings::GetBuildingByTypeAndLevelInExcel(int type, int level) {
  return Rows().First<&Row::BuildingType, &Row::Level>(type, level);
}

const Row* CityBuildings::GetNextDataById(int rowId) {
  auto* row = GetBuildData(rowId);
  if (!row) return nullptr;
  auto& next = Rows().Where<&Row::BuildingType, &Row::Level>(row->BuildingType, row->Level + 1);
  // Two rows for the same type and level are a mistake in the table; it is logged and the first
  // one is used.
  if (next.size() > 1) {
    Log::Error("建筑类型配置出错:Type:", row->BuildingType, " Level:", row->Level + 1);
  }
  return next.empty() ? nullptr : next.front();
}

int CityBuildings::GetBuildingMaxLevelInExcel(int type) {
  int highest = 0;
  for (const Row* row : Rows().Where<&Row::BuildingType>(type)) highest = std::max(highest, row->Level);
  return highest;
}

// Lists the rows that the next level demands and the city doesn't meet yet. One building of the
// needed type at that level or higher is enough: a demand for level 5 is missing while the best is
// 4. The list is also empty when there is no next level.
std::vector<int> CityBuildings::GetPreBuildingListById(int rowId) const {
  std::vector<int> missing;
  auto* next = GetNextDataById(rowId);
  if (!next) return missing;
  for (int id : next->Limits()) {
    auto* needed = GetBuildData(id);
    if (needed && GetBuildingLevel(needed->BuildingType) < needed->Level) missing.push_back(id);
  }
  return missing;
}

int CityBuildings::GetBuildTime(const ConfBuilding::Item& row) {
  return BuffEffects::CalcBuffEffectTime(row.Time,
                                         UserBuff::instance().GetBuffValue(BuffDef::Buff_BUILDING_SPEED), {});
}

sintint CityBuildings::GetBuildingCostResource(const sintint& cost) {
  const BuffValue& buff = UserBuff::instance().GetBuffValue(BuffDef::Buff_CONSUME_BUILDING_RESOURCES);
  sintint reduced;
  for (auto [id, amount] : cost) {
    // The rate comes off first and is rounded up, then the fixed value: 1000 at a rate of 0.25 and
    // a value of 50 costs 750 - 50 = 700. The cost never falls below 0.
    auto lower = static_cast<int64_t>(std::ceil((1 - buff.GetRate({id})) * static_cast<float>(amount)));
    reduced[id] = static_cast<int>(std::max<int64_t>(lower - buff.GetValue({id}), 0));
  }
  return reduced;
}

// ---- camps

const CityBuildings::Armys& CityBuildings::GetBuildTrainArmys(const BaseBuilding* camp) {
  // Static, because the result is a reference and must still exist after the return.
  static const Armys none;
  auto* row = camp ? camp->BuildData() : nullptr;
  if (!row) return none;
  return ConfigLoader::Get<ConfArmy>().dict.Where<&ConfArmy::Item::ArmyType>(
      ArmyTypeByBuild(row->BuildingType));
}

const ConfArmy::Item* CityBuildings::GetBuildingUnlockArmyName(const Row& row) {
  // The unlock level must match exactly, so levels between two unlocks give null.
  return ConfigLoader::Get<ConfArmy>().dict.First<&ConfArmy::Item::ArmyType, &ConfArmy::Item::UnLockLimit>(
      ArmyTypeByBuild(row.BuildingType), row.Level);
}

// ---- the build menu

std::vector<int> CityBuildings::GetBuildingListByTab(int tab) {
  // Tab 2 reads the parameter BuildingList2.
  return Parameters::Ints(Concat("BuildingList", tab));
}

int CityBuildings::GetBuildingListTabById(int rowId) {
  // The first tab that has the row wins, and 0 means that it is in none of the three.
  for (int tab : {1, 2, 3}) {
    std::vector<int> rows = GetBuildingListByTab(tab);
    if (std::ranges::find(rows, rowId) != rows.end()) return tab;
  }
  return 0;
}

int CityBuildings::GetBuildingListRedPoint(int tab) const {
  int more = 0;
  for (int rowId : GetBuildingListByTab(tab)) {
    auto* row = GetBuildData(rowId);
    if (!row) continue;
    more +=
        std::max(GetAllowBuildCountByType(row->BuildingType) - GetBuildingCountByType(row->BuildingType), 0);
  }
  return more;
}

// ---- marks

bool CityBuildings::IsBuildingShowLevelBoard(int rowId) {
  auto* row = GetBuildData(rowId);
  if (!row) Log::Info("???:", rowId);
  // A type with a single level has nothing to tell apart, so it shows no board.
  return row && GetBuildingMaxLevelInExcel(row->BuildingType) > 1;
}

bool CityBuildings::IsBuildingShowUpgradeArrow(int rowId) const {
  if (!GetBuildData(rowId)) {
    Log::Info("???:", rowId);
    return false;
  }
  // The next level is asked for first, because an empty list of demands alone could also mean that
  // the highest level is reached.
  return GetNextDataById(rowId) && UserQueue::instance().HaveFreeBuildingQueue() &&
         GetPreBuildingListById(rowId).empty();
}
