#include "features/quests/UserMission.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

void Hold(Held& held) {
  const UserMission& missions = UserMission::instance();
  for (const auto* quests : {&missions.SideMissions, &missions.AchievementMissions, &missions.DailyMissions,
                             &missions.ChapterMissions}) {
    for (const auto& [id, quest] : *quests) {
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
