/*
 * Prepares the mission panels for the monkey test and tells what the client knows of its quests.
 * The diligent command works on the server's player, while Hold reads the client's UserMission, so
 * the two meet only through what the server sends.
 */
#include "features/quests/UserMission.h"
#include "proto/QuestMsg.pb.h"
#include "standin/Commands.h"
#include "standin/requests/Missions.h"
#include "standin/rules/MissionRules.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

std::string DoAll(Player& player, std::istringstream&) {
  constexpr int kScore = 200;
  // Each rule is counted with its full num, so it is fulfilled whatever the progress was before.
  for (const auto& [id, rule] : MissionRules::Get().missions) {
    Missions::Count(player, static_cast<Missions::Goal>(rule.goal), rule.condition, rule.num);
  }
  player.Kept<pb::DailyAwardInfoResp>().set_dayscore(kScore);
  return "ok";
}
const Command diligent{"diligent", "diligent: his missions are done, and the chests of the day wait", DoAll};

void Hold(Held& held) {
  const UserMission& missions = UserMission::instance();
  for (const auto* quests : {&missions.SideMissions, &missions.AchievementMissions, &missions.DailyMissions,
                             &missions.ChapterMissions}) {
    for (const auto& [id, quest] : *quests) {
      // Quests with neither progress nor a state are left out, so the result lists only those
      // where something has happened.
      if (quest->process || quest->resutl) held(Concat("quest ", id), quest->process, quest->resutl);
    }
  }
  held("main quests", missions.MainMission->id, missions.MainMission->resutl, missions.MainMission2->id,
       missions.MainMission2->resutl);
  held("points of the day", missions.TotalDailyPoint);
}

const Lesson missions{{.open = {[] { UIManager::instance().OpenUI(UIConst::missionPanel); },
                                [] { UIManager::instance().OpenUI(UIConst::chapterMissionPanel); }},
                       .held = Hold}};

}  // namespace
