// Statues: ornaments that stand in slots of the city's buildings and give buffs. A statue's levels are rows
// of ConfWallDecor that follow one another.
//
// Which statues a player owns, and where they stand, isn't told by the server; only their buffs are. So every
// slot shows empty.
#pragma once

#include "core/Singleton.h"
#include "data/tables/BuildingTables.h"

class StatueManager : public BaseGameSingleton<StatueManager> {
  COMPONENT(StatueManager, BaseGameSingleton<StatueManager>)
 public:
  using Statue = ConfWallDecor::Item;
  using Slot = ConfWallDecorBuildingType::Item;

  static std::vector<int> GetStatueByStatueGroup(int groupId);
  // The four kinds of statue; no picture for any other.
  static std::string GetStatueIconByType(int type);

  static int TypeOf(const Slot& slot);
  // By the order of their buildings, then by type. Type 0: all.
  static std::vector<const Slot*> Slots(int type = 0);

 protected:
  void ClearData() override {}
};
