// The phases of the war for the throne, and what is known of kingdoms and their kings.
#include "features/throne/KingBattleManager.h"

#include "features/events/ActivityManager.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/Kingdom.h"
#include "player/SwitchServerData.h"
#include "standin/Commands.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/PlayedCity.h"

namespace {

using State = KingBattleManager::KingBattleState;

// Plays logins and event lists to the manager by hand, without a server, so that each phase can be
// set up directly.
class KingBattleManagerTest : public PlayerTest {
 protected:
  KingBattleManagerTest() {
    LoadTables({{"ConfEvent", "Id\tEventId\tType\tIsOpen\tIsShow\tOrder\n4\t1400004\t0\t1\t1\t1\n"},
                {"ConfParameter", "Id\tValue\nKingBattleRoundBig\t5\n"},
                {"ConfLanguage", "Id\tEN\n7\t{0} for {1}\n"},
                {"ConfEventKingBattleSkill",
                 "Id\tCost\tEffectBuff\tTime\tDesc\n1681002\t5\t1050140:1500\t90000\t7\n"
                 "1681008\t5\t1050140:1500\t90000\t7\n"}});
    Start<ActivityManager, SwitchServerData, UserGeneral, KingBattleManager>();
  }
  // A negative phase leaves out the king's part of the login altogether, and without hasSwitch the
  // switch 17 isn't sent. The office is always 3 when that part is there.
  static void LoginIn(int phase, bool hasSwitch = true) {
    pb::LoginResponseMsg reply;
    reply.set_serverid(7);
    if (hasSwitch) OpenSwitch(reply, 17);
    if (phase >= 0) {
      reply.mutable_loginkingactinfo()->set_actstate(phase);
      reply.mutable_loginkingactinfo()->set_owneroffical(3);
    }
    Login(reply);
  }
  // The start is counted in seconds from kNow, so a negative one means a round that has already
  // begun. Each round lasts 100 seconds.
  static void Announce(int round, int start) {
    pb::GetActivityBasicInfoResp list;
    pb::ActivityBasicInfo& info = *list.add_baseinfos();
    info.set_activityid(KingBattleManager::activityEventID);
    info.set_newround(round);
    info.set_starttime(kNow + start);
    info.set_endttime(kNow + start + 100);
    Receive(ProtoDef::PUSH_ACTIVITY_BASIC_LIST, list);
  }

  KingBattleManager& war = KingBattleManager::instance();
};

TEST_F(KingBattleManagerTest, ThePhaseIsTheServersButForThePauseBeforeTheGreatBattle) {
  struct Case {
    int told, round, start;
    State phase;
  };
  // Round 4 is one short of the 5 in KingBattleRoundBig. While its start is still ahead, the pause
  // is shown even if the server told phase 1 or nothing. Round 3, or a round 4 that began 5
  // seconds ago, gives the small battle, and phase 3 stands whatever the round.
  for (auto [told, round, start, phase] : {Case{3, 1, 3600, State::KingSetting},
                                           {1, 4, 3600, State::OnBigBattle},
                                           {1, 3, 3600, State::SmallBattle},
                                           {0, 4, -5, State::SmallBattle},
                                           {-1, 4, 3600, State::OnBigBattle}}) {
    LoginIn(told);
    Announce(round, start);
    EXPECT_EQ(war.CurState(), phase) << told << ' ' << round << ' ' << start;
    // A login that says nothing of the king must also clear the office left by the case before it,
    // hence 0 and not 3.
    EXPECT_EQ(UserGeneral::instance().MyKingOffical, told < 0 ? 0 : 3);
  }
  LoginIn(4, false);
  EXPECT_TRUE(war.IsLittleWar()) << "without the switch there is no king";
}

TEST_F(KingBattleManagerTest, ASkillTellsItsShareAndItsTime) {
  Language::instance().SetType(LanguageType::EN);
  Language::instance().RefreshMyDict();
  // A buff of 1500 is shown as 15%. Both skills have a Time of 90000: the first gives 90000 / 3600
  // = 25, the second 1, the whole part of 90000 / 86400.
  EXPECT_EQ(KingBattleManager::GetSkillDes(1681002), "15% for 25");
  EXPECT_EQ(KingBattleManager::GetSkillDes(1681008), "15% for 1");
  // An id without a table row gives an empty text.
  EXPECT_EQ(KingBattleManager::GetSkillDes(5), "");
}

// Against the game server.
class ReignTest : public PlayedCityTest {
 protected:
  // Makes the player the leader of alliance 9001 at the server and notes his id, by which the
  // tests tell him from the others.
  ReignTest() {
    Start<UserGeneral, ActivityManager, SwitchServerData, KingBattleManager>();
    server.WithPlayer([](Player& player) {
      Alliances::Enter(player, *Alliances::Known(9001), Alliances::Leader);
      own = player.state.gameuid();
    });
  }
  void Tell(const char* command) {
    server.WithPlayer([=](Player& player) { return Command::Run(player, command); });
  }
  // Runs the game until the client has the phase, and gives false if it doesn't come in time.
  bool Comes(State phase) {
    return StepUntil([&] { return war.CurState() == phase; });
  }
  // Whom the server offers, besides the player.
  static int64_t Somebody(const pb::KingCityGetAllyInfoResp& people) {
    for (const pb::RankData& one : people.list()) {
      if (one.info().uid() != own) return one.info().uid();
    }
    return 0;
  }

  KingBattleManager& war = KingBattleManager::instance();
  // Static because the constructor's lambda, which captures nothing, and the static Somebody both
  // use it.
  inline static int64_t own = 0;
};

TEST_F(ReignTest, WhoTakesTheThroneNamesTheKingAndRules) {
  // The order is fixed: the throne can be taken once the great battle is on, the king is named in
  // the phase after it, and he rules only when that phase is over as well. Each step waits for the
  // client to learn of the one before.
  Tell("throne battle");
  ASSERT_TRUE(Comes(State::BigBattle));
  Tell("throne take");
  Pass(16 * 60);
  ASSERT_TRUE(Comes(State::KingSetting));
  // Somebody else is needed later for the offices and the chest, as the player himself becomes
  // king.
  int64_t candidate = 0;
  war.GetKingCandidates(
      {&war, [&](const pb::KingCityGetAllyInfoResp& people) { candidate = Somebody(people); }});
  ASSERT_TRUE(StepUntil([&] { return candidate > 0; }));
  war.SetKing(own);
  ASSERT_TRUE(StepUntil([&] { return war.myKingBaseInfo(); }));
  EXPECT_EQ(war.myKingBaseInfo()->currkinginfo().kinginfo().uid(), own);
  Pass(6 * 60);
  ASSERT_TRUE(Comes(State::King));
  ASSERT_TRUE(StepUntil([] { return KingBattleManager::IsMeKing(); }));

  constexpr int kOffice = 1680002, kOther = 1680003, kBox = 1682021, kSkill = 1681002;
  int answers = 0;
  // One counter serves all requests. The three questions, the name, the two appointments and the
  // chest make 7 answers, and only then is the record compared.
  const KingBattleManager::Done done{&war, [&] { ++answers; }};
  war.GetKingdomInfoRequest(done, 0);
  war.GetOfficialInfoRequest(done, 0);
  war.SendGetBoxInfo(done, 0);
  war.SetKingdomNameRequest("Dustland", done);
  // The same person is appointed twice on purpose: the second office must replace the first.
  war.AppointOfficialRequest(kOffice, candidate, done);
  war.AppointOfficialRequest(kOther, candidate, done);
  war.SendAllocationBox(kBox, candidate, done);
  ASSERT_TRUE(StepUntil([&] { return answers == 7; }));
  const Kingdom& kingdom = war.KingdomOf();
  EXPECT_EQ(kingdom.KingdomInfo->name(), "Dustland");
  EXPECT_EQ(kingdom.GetOfficialByUser(candidate), kOther) << "nobody has two offices";
  EXPECT_TRUE(kingdom.IsUserGetBox(candidate));

  // Kept before the skill is used, because its cost shows that the server accepted it. The skill's
  // time must then lie in the future.
  const int64_t coins = kingdom.KingdomInfo->kingdomcoin();
  war.SendUseSkill(kSkill, 0, "");
  ASSERT_TRUE(StepUntil([&] { return war.KingdomOf().KingdomInfo->kingdomcoin() < coins; }));
  EXPECT_GT(war.KingdomOf().Skill(kSkill)->time(), TimeUtils::GetCurrentTimeSec());

  // Asking about kingdom 4 is the eighth answer. It must fill a separate record, so the player's
  // own kingdom keeps its name.
  war.GetKingdomInfoRequest(done, 4);
  ASSERT_TRUE(StepUntil([&] { return answers == 8; }));
  EXPECT_EQ(war.KingdomOf().KingdomInfo->name(), "Dustland") << "another kingdom has a record of its own";
  EXPECT_NE(war.KingdomOf(4).KingdomInfo->kinginfo().kinginfo().uid(), own);
}

// Here the player takes no throne, so the king is somebody else and a request to rename the
// kingdom must be refused.
TEST_F(ReignTest, SomebodyReignsWhenThePlayerComes) {
  bool isKnown = false;
  war.GetKingdomInfoRequest({&war, [&] { isKnown = true; }}, 0);
  ASSERT_TRUE(StepUntil([&] { return isKnown; }));
  EXPECT_FALSE(war.KingdomOf().KingdomInfo->kinginfo().kinginfo().name().empty());
  // Listening has to begin before the request, or the error could pass unheard. The name is
  // compared only after the error, when the refusal is certain.
  Hear({MsgDef::MSG_NET_STATUSERROR});
  war.SetKingdomNameRequest("Mine", {});
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR"));
  EXPECT_NE(war.KingdomOf().KingdomInfo->name(), "Mine");
}

}  // namespace
