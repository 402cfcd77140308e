// The panels of the war for the throne, used as a player does.
#include "features/events/ActivityManager.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/reign/KingBattleHistoryPanel.h"
#include "features/throne/reign/KingBattleNoticePanel.h"
#include "features/throne/war/KingBattleProcessing.h"
#include "player/SwitchServerData.h"
#include "standin/Commands.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"
#include "world/GridClickInfo.h"

namespace {

GridClickInfo Tower() {
  auto point = std::make_shared<pb::WorldPointMsg>();
  point->mutable_point()->set_x(604);
  point->mutable_point()->set_y(604);
  GridClickInfo tile;
  tile.pointMsg = point;
  return tile;
}

pb::KingdomSkillHistoryResp Skills() {
  pb::KingdomSkillHistoryResp skills;
  for (int id : {1681002, 1681004, 5}) {
    pb::KingdomSkillHistory& skill = *skills.add_historylist();
    skill.set_id(id);
    skill.set_official(1680001);
    skill.set_time(1'700'000'000);
    skill.set_name("Ada");
    skill.set_targetname("Bob");
    skill.set_targetalliancetag("RED");
  }
  return skills;
}

void AnnounceWar() {
  pb::GetActivityBasicInfoResp events;
  events.add_baseinfos()->set_activityid(KingBattleManager::activityEventID);
  PanelSample::Tell<ActivityManager>(ProtoDef::PUSH_ACTIVITY_BASIC_LIST, events);
}

const PanelSample samples[]{{UIConst::kingBattleTowerPanel, {Tower()}},
                            {UIConst::KingBattleIntroUIPanel, {}, AnnounceWar},
                            PanelSample(ReignHistory(Skills()))};

class ThroneWarTest : public CityOnScreenTest {
 protected:
  using State = KingBattleManager::KingBattleState;
  ThroneWarTest() {
    KingBattleManager::instance();
    SwitchServerData::instance();
    FrameLoop::Step(0);
    server.WithPlayer([](Player& player) {
      Alliances::Enter(player, *Alliances::Known(9001), Alliances::Leader);
      pb::LoginKingActInfo& state = *player.state.mutable_loginkingactinfo();
      player.Push(ProtoDef::PUSH_KINGINFO, state);
    });
  }
  void Tell(const char* command) {
    server.WithPlayer([=](Player& player) { return Command::Run(player, command); });
  }
};

TEST_F(ThroneWarTest, ALineOfTheLogNamesPlaceAndOutcome) {
  struct Case {
    int kind;
    std::vector<std::string> values;
    std::string text;
  };
  for (const Case& one : {Case{1, {"Foxes", "604,604", "0"}, "Foxes attacked Eastern tower: Victory"},
                          {1, {"Foxes", "598,598", "1"}, "Foxes attacked Throne: Defeat"},
                          {1, {"0"}, ""},
                          {2, {"Foxes", "604,604"}, "Foxes holds Eastern tower"},
                          {4, {"604,604", "9"}, "Eastern tower fires: 9 damage"},
                          {4, {"604,604"}, ""},
                          {7, {"x"}, ""}}) {
    pb::KingCityBattleLog log;
    log.set_txtid(one.kind);
    for (const std::string& value : one.values) log.add_paramlist(value);
    EXPECT_EQ(KingBattleCombatrecordGridItem::TextOf(log), one.text);
  }
}

}  // namespace
