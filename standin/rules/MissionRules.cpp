/*
 * Reads six mission tables into one map, with a template that copies the columns a table has and
 * leaves the defaults for those it lacks. Order among missions is stored backwards, as the id that
 * has to be claimed first.
 */
#include "standin/rules/MissionRules.h"

#include "data/tables/MissionTables.h"

namespace {

template<class Table>
void Read(MissionRule::Type type, RuleMap<MissionRule>& missions) {
  std::map<int, int> lastOfGroup;
  for (const auto& row : ServerTable<Table>().dict) {
    MissionRule& rule = missions[row.Id];
    rule.id = row.Id;
    rule.type = type;
    rule.goal = row.Type;
    rule.condition = row.Condition;
    rule.num = row.Num;
    rule.reward = row.Reward;
    if constexpr (requires { row.Num2; }) rule.num2 = row.Num2;
    if constexpr (requires { row.Chapter; }) rule.chapter = row.Chapter;
    if constexpr (requires { row.Score; }) rule.score = row.Score;
    if constexpr (requires { row.Next; }) {
      // The next mission's row may not have been read yet; its entry is then made here, and
      // reading it later leaves `previous` alone.
      if (row.Next != 0) missions[row.Next].previous = row.Id;
    } else if constexpr (requires { row.Unlock; }) {  // of the second main line it is the client's affair
      rule.unlock = row.Unlock;
    }
    if constexpr (requires { row.Group; }) {
      // Rows 11, 12 and 13 of one group get 0, 11 and 12 as their previous ones, so the order of
      // rows counts.
      rule.previous = std::exchange(lastOfGroup[row.Group], row.Id);
      rule.continues = true;
    }
  }
}

}  // namespace

MissionRules::MissionRules() {
  Read<ConfMissionMain>(MissionRule::Main, missions);
  Read<ConfMissionMainSecond>(MissionRule::Main2, missions);
  Read<ConfMissionSide>(MissionRule::Side, missions);
  Read<ConfMissionDaily>(MissionRule::Daily, missions);
  Read<ConfMissionChapterCondition>(MissionRule::Chapter, missions);
  Read<ConfMissionAchievement>(MissionRule::Achievement, missions);
  chests = NumberList(Parameter("DailyReward"));
}
