// The player's buildings, and what the tables say of them: which levels come next, what they need, how many
// there may be.
#pragma once

#include <memory>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "city/BaseBuilding.h"
#include "data/tables/PlayerTables.h"
#include "engine/values/OrderedMap.h"

class CityBuildings {
 public:
  // By instance id, in the order in which they came. A building that is removed during a walk leaves none.
  using Buildings = OrderedMap<int64_t, std::unique_ptr<BaseBuilding>>;
  const Buildings& MyAllBuildings() const { return buildings; }
  BaseBuilding* Building(int64_t id) const;  // or none
  // One of the same id is removed first.
  BaseBuilding& Add(std::unique_ptr<BaseBuilding> building);

  // The player's buildings of a type. Where one is asked for, it is the first of its level, or none.
  std::vector<BaseBuilding*> OfType(int type) const { return Sorted(type); }
  int GetBuildingCountByType(int type) const { return static_cast<int>(Sorted(type).size()); }
  int GetBuildingLevel(int type) const;  // the highest
  // Those in the locked part of the city don't count, except the gate.
  BaseBuilding* GetMaxBuildByType(int type) const;
  BaseBuilding* GetMinBuildByType(int type) const;
  BaseBuilding* GetMinBuildByType() const;  // of all that can be built by the player
  int GetCastleLevel() const;               // of GetMaxBuildByType
  BaseBuilding* GetBuildingById(int rowId) const;

  // How many of a type a castle allows; level 0 is the player's own.
  int GetAllowBuildCountByType(int type, int castleLevel = 0) const;
  // The castle that allows one more; 0 when none does.
  int GetNeedCastleLevelByType(int type) const;

  // Rows of the building table, or null.
  static const ConfBuilding::Item* GetBuildData(int rowId);
  static const ConfBuilding::Item* GetBuildDataByType(int type);
  static const ConfBuilding::Item* GetBuildingByTypeAndLevelInExcel(int type, int level);
  static const ConfBuilding::Item* GetNextDataById(int rowId);
  static int GetBuildingMaxLevelInExcel(int type);
  // Rows that the next level needs and the city doesn't have yet.
  std::vector<int> GetPreBuildingListById(int rowId) const;
  // What building costs the player, after buffs.
  static sintint GetBuildingCostResource(const sintint& cost);
  static int GetBuildTime(const ConfBuilding::Item& row);  // in seconds

  // Camps and their troops.
  using Armys = std::vector<const ConfArmy::Item*>;
  static const Armys& GetBuildTrainArmys(const BaseBuilding* camp);
  static constexpr int ArmyTypeByBuild(int buildType) { return buildType - 3; }
  static constexpr int BuildTypeByArmy(int armyType) { return armyType + 3; }
  // What a camp of this level trains for the first time.
  static const ConfArmy::Item* GetBuildingUnlockArmyName(const ConfBuilding::Item& row);

  // The build menu: three tabs of rows.
  static std::vector<int> GetBuildingListByTab(int tab);
  static int GetBuildingListTabById(int rowId);  // 0: in none
  int GetBuildingListRedPoint(int tab) const;    // how many more may be built
  int GetBuildingListRedPointTotal() const { return GetBuildingListRedPoint(1) + GetBuildingListRedPoint(2); }
  int LastShowBuildingListTab = 0;

  // Marks on the buildings themselves.
  static bool IsBuildingShowLevelBoard(int rowId);
  bool IsBuildingShowUpgradeArrow(int rowId) const;

 protected:
  friend class BaseBuilding;
  ~CityBuildings() = default;
  void RowChanged() { isSorted = false; }
  // Its memory lives on until the frame ends, for a handler that still runs in it.
  void Remove(int64_t id);

  std::vector<std::unique_ptr<BaseBuilding>> removed;

 private:
  const std::vector<BaseBuilding*>& Sorted(int type) const;

  Buildings buildings;
  mutable std::unordered_map<int, std::vector<BaseBuilding*>> byType;
  mutable bool isSorted = false;
};
