/*
 * Copies the research table into rules by row id; the values are matched to the fields by
 * position, so both orders have to change together.
 */
#include "standin/rules/ResearchRules.h"

#include "data/tables/PlayerTables.h"

ResearchRules::ResearchRules() {
  for (const auto& row : ServerTable<ConfResearch>().dict) {
    research[row.Id] = {row.Id,
                        row.Type,
                        row.Level,
                        row.Time,
                        row.FightValue,
                        ToAmounts(row.CostResource),
                        ToAmounts(row.EffectBuff)};
  }
}
