// The buildings that can do more than stand there.
#pragma once

#include <array>

#include "city/BaseBuilding.h"
#include "data/tables/MiniGameTables.h"
#include "engine/scene/Dispatcher.h"

// A troop camp. Its DataUpdate also tells of changed troops.
class ArmyBuilding : public BaseBuilding {
 public:
  explicit ArmyBuilding(const UserBuildingMsg& msg);

 private:
  void ArmyInfoUpdate(const Message&) { DataUpdate(nullptr); }
};

class HospitalBuilding : public BaseBuilding {
  using BaseBuilding::BaseBuilding;
};

// Farms, sawmills, quarries and mines. What they produce waits in them until it is collected.
class ResourceBuilding : public BaseBuilding {
 public:
  explicit ResourceBuilding(const UserBuildingMsg& msg);

  int64_t CollectTime = 0;  // the last time
  int EffectTime = 0;       // end of the production boost
  int EffectValue = 0;      // its rate in ten-thousandths

  int ResType() const;
  int64_t ProductSpeed() const;  // an hour
  int64_t MaxProduceNum() const;
  int64_t CurrentResource() const;
  double Grown() const;  // the same with fractions, and beyond what it can hold
  // Whether it is worth collecting. After a collection it is left alone for a while.
  bool HasHarvest() const;
  void Rest();
  bool IsBoosted() const;  // for a time, by an item or gold
  // Collects on the screen what is there now. The server's word comes later.
  void ShowReapRes() { ReapResource(nullptr, CurrentResource()); }

 private:
  // Resource, amount an hour and capacity, as the table has them.
  std::array<int, 3> Output() const;
  double GetResTime = 0;  // until when it is left alone, in game time
  void TakeOver(const UserBuildingMsg& msg) override;
};

// A monster's den near the city. It stands on no cells and isn't among the city's buildings.
class MonsterBuilding : public BaseBuilding {
 public:
  explicit MonsterBuilding(const UserBuildingMsg& msg);

  int monsterId = 0;  // row of ConfCowboyShoot
  const ConfCowboyShoot::Item* MonsterData() const;
  void Click_Tip() { TipClick(nullptr); }

  Event<> TipClick;
};
