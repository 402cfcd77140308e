/*
 * Copies the army table into rules by row id, matching values to fields by position.
 */
#include "standin/rules/TroopRules.h"

#include "data/tables/PlayerTables.h"

TroopRules::TroopRules() {
  for (const auto& row : ServerTable<ConfArmy>().dict) {
    troops[row.Id] = {row.Id,        row.ArmyType,   row.UnLockLimit,
                      row.TrainTime, row.FightValue, ToAmounts(row.TrainCost)};
  }
}
