/*
 * Adds a command that teaches the lord the top level of each talent line, and a lesson on the hero
 * and lord panels. LearnAll writes straight into the player's state at the server and pushes
 * nothing, so a running client goes on with its old talents. The lesson names the panels to open
 * and gives Hold, which reads heroes, lord, talents and skins from the client's singletons and
 * hands them over under text labels.
 */
#include "data/tables/PlayerTables.h"
#include "features/hero/GeneralTalentPanel.h"
#include "features/hero/UserGeneral.h"
#include "features/hero/UserHero.h"
#include "features/skins/UserSkin.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/Commands.h"
#include "standin/Rules.h"
#include "tests/monkey/Lesson.h"
#include "ui/UIManager.h"

namespace {

// Rows of one Type at levels 1 and 2 become a single entry of level 2, as the list holds one entry
// for each line and not one for each row.
std::string LearnAll(Player& player, std::istringstream&) {
  std::map<int, int> highest;
  for (const ConfPlayerTalent::Item& talent : ServerTable<ConfPlayerTalent>().dict) {
    highest[talent.Type] = std::max(highest[talent.Type], talent.Level);
  }
  pb::GeneralTalentList& learnt = *player.state.mutable_talentlist();
  // Without this, running the command twice would list each line twice.
  learnt.clear_generaltalent();
  for (auto [line, level] : highest) {
    pb::GeneralTalentMsg& talent = *learnt.add_generaltalent();
    talent.set_talentgroupid(line);
    talent.set_talentlevel(level);
  }
  return "ok";
}
const Command learned{"learned", "learned: the lord has all talents, from the next login on", LearnAll};

void Hold(Held& held) {
  for (const auto& [id, hero] : UserHero::instance().MyHeros) {
    // Heroes who are neither owned nor have debris are left out, as the map may hold empty records
    // of them.
    if (!hero || (!hero->IsOwned() && !hero->debris)) continue;
    held(Concat("hero ", id), hero->heroExp, hero->heroStar, hero->starProgress, hero->level, hero->state,
         hero->debris);
  }
  const UserGeneral& lord = UserGeneral::instance();
  held("lord", lord.UserGeneralMsg().ShortDebugString(), lord.UserProfileMsg().ShortDebugString(),
       lord.Power);
  for (const auto& [line, level] : lord.Talents) {
    // A line at level 0 counts the same as a line that is not there.
    if (level) held(Concat("talent ", line), level);
  }
  for (auto type : {UserSkin::CASTLE, UserSkin::BORDER, UserSkin::TROOPS}) {
    held(Concat("skin ", type), UserSkin::instance().GetCurSkinByType(type));
  }
}

void Open(UIDataInfo& panel) {
  UIManager::instance().OpenUI(panel);
}

const Lesson heroes{
    {.open = {[] { Open(UIConst::heroPanel); }, [] { Open(UIConst::generalSelfPanel); },
              [] { Open(UIConst::generalTalentPanel); }, [] { UIManager::Open(TalentToLearn{1070101}); },
              [] { Open(UIConst::GeneralSkinPanel); }, [] { Open(UIConst::GeneralSkillPanel); }},
     .held = Hold}};

}  // namespace
