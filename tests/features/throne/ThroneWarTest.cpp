// The panels of the war for the throne, used as a player does.
#include "features/alliance/NewAllianceManager.h"
#include "features/events/ActivityManager.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "features/throne/hall/KingBattleSelPeoplePanel.h"
#include "features/throne/reign/KingBattleHistoryPanel.h"
#include "features/throne/reign/KingBattleNoticePanel.h"
#include "features/throne/war/KingBattleProcessing.h"
#include "player/SwitchServerData.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"
#include "world/GridClickInfo.h"

namespace {

// A tile at 604,604, the place that the log test reads as the Eastern tower. Only the point is
// set; the rest of the message keeps its defaults.
GridClickInfo Tower() {
  auto point = std::make_shared<pb::WorldPointMsg>();
  point->mutable_point()->set_x(604);
  point->mutable_point()->set_y(604);
  GridClickInfo tile;
  tile.pointMsg = point;
  return tile;
}

// Three uses that differ in nothing but the skill's id. ReignHistory makes two records of them,
// because it drops 5, an id it knows nothing of.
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

// Prepares the intro panel's sample: ActivityManager gets a list whose one activity carries the id
// of the war and nothing else.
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
  ThroneWarTest() {
    // The managers are started before Login, so that they are there when its reply comes in. The
    // alliance command follows last, as it changes a player who is logged in.
    Start<KingBattleManager, SwitchServerData, NewAllianceManager>();
    // The switches have come with the login already.
    pb::LoginResponseMsg reply = server.WithPlayer([](Player& player) { return player.state; });
    Login(reply);
    Tell("alliance 9001 60");
  }
  // Runs the command on the server's player and drops the result. What it changes reaches the
  // client only later, so a test waits with Shows before it goes on.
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
  // For kind 1 the third value is the outcome: "0" reads as Victory, "1" as Defeat. A line with
  // too few values, or of a kind like 7, gives an empty text and not a half-filled one. The first
  // entry spells out Case, since the type of the list is deduced from it.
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

TEST_F(ThroneWarTest, AHistoryNamesWhomASkillHasHit) {
  const ReignHistory history(Skills());
  ASSERT_EQ(history.records.size(), 2u) << "nothing is known of the third skill";
  // Every entry of Skills has Bob as its target, so it is the skill's id that decides: the text
  // for 1681002 leaves him out, the one for 1681004 names him with his alliance.
  EXPECT_EQ(history.records[0].desLabel.find("Bob"), std::string::npos);
  EXPECT_NE(history.records[1].desLabel.find("[RED]Bob"), std::string::npos);
}

// Walks through the war in its order: battle, throne taken, naming. Each server command or panel
// is followed by a wait for the state it brings, as the next step builds on that state.
TEST_F(ThroneWarTest, TheLeaderOfTheWinnersNamesTheKing) {
  const KingBattleManager& war = KingBattleManager::instance();
  Tell("throne battle");
  ASSERT_TRUE(Shows([&] { return war.IsKingBattle(); }));
  UIManager::instance().OpenUI(UIConst::KingBattleWaitingPanel);
  ASSERT_TRUE(Shows([&] { return war.myKingBaseInfo() != nullptr; }));
  Tell("throne take");
  Tell("throne naming");
  ASSERT_TRUE(Shows([&] { return war.IsKingSetting(); }));
  Play("tap btn_green\nuntil KingBattleSelPeoplePanel\nwait 1");
  auto* people = UIManager::instance().Get<KingBattleSelPeoplePanel>(PlayerChoice::panel);
  auto* first = people->object->InChildren<KingBattleSelPeopleGridItem>();
  ASSERT_TRUE(first);
  // The first row is tapped by the text of its first label, so the test needn't know who stands at
  // the top of the list.
  Taps({Concat('"', first->object->InChildren<Label>()->Text(), '"'), "BtnFree"});
  // The base info was there before anybody was king, so its presence alone says nothing;
  // has_currkinginfo tells that the choice has arrived.
  ASSERT_TRUE(Shows([&] { return war.myKingBaseInfo() && war.myKingBaseInfo()->has_currkinginfo(); }));
  EXPECT_EQ(war.myKingBaseInfo()->currkinginfo().kinginfo().tag(), "RED");
}

TEST_F(ThroneWarTest, AfterANewLoginOpenPanelsKnowTheKingdomAgain) {
  KingBattleManager& war = KingBattleManager::instance();
  war.GetKingdomInfoRequest({}, 0);
  ASSERT_TRUE(Shows([&] { return war.KingdomOf().KingdomInfo.has_value(); }));
  pb::LoginResponseMsg reply = server.WithPlayer([](Player& player) { return player.state; });
  // KingdomInfo is filled already, so finding it at the end would prove little. The message
  // counted after the second login shows that the info has come again; it must be listened for
  // before that login, or it could be missed.
  Hear({MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE});
  Login(reply);
  EXPECT_TRUE(Shows([&] { return std::ranges::count(Heard(), "MSG_KING_BATTLE_KINGDOM_UPDATE") > 0; }));
  EXPECT_TRUE(war.KingdomOf().KingdomInfo);
}

}  // namespace
