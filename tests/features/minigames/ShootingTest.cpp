#include "city/view/BaseUIMonster.h"
#include "data/tables/PlayerTables.h"
#include "features/minigames/shooting/WildShootingConfirmPanel.h"
#include "features/minigames/shooting/WildShootingMainPanel.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "features/tutorial/GuideKinds.h"
#include "player/PlayerInfo.h"
#include "proto/CowboyMsg.pb.h"
#include "proto/PaymentMsg.pb.h"
#include "scripts/LuaManager.h"
#include "standin/requests/Moves.h"
#include "startup/SceneLoader.h"
#include "startup/SideScene.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"
#include "world/Travel.h"
#include "world/WorldMapCamera.h"

namespace {

constexpr int kOrdinary = 1370001, kBoss = 1370005;

// The monster is a function-local static, so the pointer stays valid after the call. It is built
// on the first call, which the lambdas in the samples below put off until the arguments are
// wanted.
MonsterBuilding* Someone() {
  static MonsterBuilding monster([] {
    UserBuildingMsg den;
    den.itemId = kOrdinary;
    return den;
  }());
  return &monster;
}
const PanelSample samples[]{{UIConst::wildShootingMainPanel, Args{1, 1, kOrdinary}, PanelSample::kAbsent},
                            {UIConst::wildShootingSelectMonsterPanel, [] { return Args{Someone()}; }},
                            {UIConst::WildShootingGetAwardPanel, [] { return Args{Someone()}; }},
                            PanelSample(DuelResult{kOrdinary, true})};

class DuelTest : public CityOnScreenTest {
 protected:
  DuelTest() {
    server.DropConnections();  // the manager hears of the monsters with the next login
    // The tests count from these two: one is left after a victory, and both after a duel that was
    // abandoned.
    EXPECT_TRUE(Shows([&] { return shooting.CityMonster().size() == 2; }));
    Play("wait 1");
    UIManager::instance().OpenUI(UIConst::mainPanel);
  }
  // Returns a copy taken inside WithPlayer, so that a test can look at it without holding on to
  // the server's player.
  pb::CowboyInfoResp Told() {
    return server.WithPlayer([](Player& player) { return player.Kept<pb::CowboyInfoResp>(); });
  }
  void Challenge() {
    const MonsterBuilding& monster = *shooting.CityMonster().begin()->second;
    const Cell cell = MapUtil::GetPointByPointId(monster.pos);
    WildShootingManager::OpenShooting(cell.x, cell.y, monster.monsterId);
    WildShootingManager::OpenShooting(cell.x, cell.y, monster.monsterId);  // tapped twice
    Play("until WildShootingMainPanel");
    EXPECT_FALSE(UIManager::instance().Opening(UIConst::mainPanel));
  }
  // The main panel alone proves too little, since it is also open on the world map. The scene name
  // must be the city's and the side scene must be gone as well.
  static bool IsHome() {
    return Shows([] {
      return UIManager::instance().Opening(UIConst::mainPanel) &&
             SceneLoader::instance().CurSceneName == SceneLoader::CitySceneName && !SideScene::IsStanding();
    });
  }

  WildShootingManager& shooting = WildShootingManager::instance();
};

TEST_F(DuelTest, AVictoryIsToldAndRewarded) {
  Challenge();
  // Holding for 6 brings up shootingBtn; the hold of 0.5 in the losing test leads to the confirm
  // panel without it.
  Play("hold prepareBtn 6\nuntil shootingBtn\ntap shootingBtn\nuntil WildShootingConfirmPanel");
  EXPECT_TRUE(Shows([&] { return Told().bossstep() == 1; }));
  EXPECT_EQ(Told().monsterlist_size(), 1);
  EXPECT_EQ(Told().todayrewardtime(), 1);
  Play("key back");
  EXPECT_TRUE(IsHome());
  EXPECT_EQ(shooting.CityMonster().size(), 1u);
}

// Whether the server had heard of it when the connection broke, or not.
TEST_F(DuelTest, AVictoryThatIsLostWithTheConnectionCountsOnce) {
  // Listening starts before the first result is sent, so a message from either round would be
  // found at the end.
  Hear({MsgDef::MSG_LOG_UIMSG});
  for (int16_t status : {1, 0}) {
    // Read anew in each round, because the victory before may have removed the monster that was
    // first.
    const Cell cell = MapUtil::GetPointByPointId(shooting.CityMonster().begin()->second->pos);
    const int before = Told().todayrewardtime();
    server.SpoilNext(ProtoDef::WIDE_SHOOTING_RESULT, {.status = status, .lost = true, .isLast = true});
    WildShootingManager::SendShootingResult(cell.x, cell.y, true);
    EXPECT_TRUE(Shows([&] { return Told().todayrewardtime() == before + 1; })) << status;
    // The count has already risen by one here. The second look after a pause would catch a
    // repeated report that was counted again, making it before + 2.
    Play("wait 3");
    EXPECT_EQ(Told().todayrewardtime(), before + 1) << status;
  }
  EXPECT_EQ(Heard(), std::vector<std::string>()) << "he needn't see whether it worked";
}

TEST_F(DuelTest, WhoLosesMayTryAgainAndWhoLeavesHasNotFought) {
  Challenge();
  Play("hold prepareBtn 0.5\nuntil WildShootingConfirmPanel\ntap restartBtn\nuntil prepareBtn");
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::wildShootingConfirmPanel));
  // The connection breaks in the middle of the second attempt, so the login that follows tells its
  // news while the duel is still on.
  server.DropConnections();
  Play("hold prepareBtn 6\nuntil shootingBtn\nwait 1");
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::mainPanel)) << "not over the duel, whatever is told";
  Play("key back");
  EXPECT_TRUE(IsHome());
  // Neither the lost attempt nor the one left with the back key changes the server's record: no
  // step, and both monsters remain.
  EXPECT_EQ(Told().bossstep(), 0);
  EXPECT_EQ(Told().monsterlist_size(), 2);
}

// Three things arrive during the duel: a payment, a move of the city and experience. Their panels
// must hold back until the player has left, even if he leaves for the map and not for the city.
TEST_F(DuelTest, WhatComesByItselfWaitsUntilItIsOverAndTheMainScreenIsThereOnTheMapToo) {
  Challenge();
  server.WithPlayer([](Player& player) {
    pb::PayResponseMsg paid;
    paid.set_orderid("1");
    *paid.mutable_reward() = player.Reward({{Player::Gold, 500}});
    player.Push(ProtoDef::PUSH_PAYRESPONSE, paid);
    Moves::ToAnywhere(player);
    // The amount comes from the row of his present level, so the test doesn't depend on which
    // level that is.
    player.Give(Player::LordExp, ConfigLoader::Row<ConfPlayerLevel>(player.state.general().level())->Exp);
  });
  Play("wait 2");
  EXPECT_TRUE(SideScene::IsStanding());
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::generalUpgradePanel));
  Travel::ToTile(100, 100);  // where a notice leads
  EXPECT_TRUE(Shows([] { return Travel::IsOnMap() && UIManager::instance().Opening(UIConst::mainPanel); }));
  // The two panels come one after the other: the upgrade panel is awaited only once the reward
  // window has been closed.
  Play("until GetRewardWindowPanel\nkey back\nuntil GeneralUpgradePanel");
  Play("key back\nwait 1");
  EXPECT_EQ(WorldMapCamera::Instance->GetFocusPoint(), Vector2Int(100, 100)) << "he stays where he went";
  // A move while he is on the map does take the camera to the city, unlike the one that came
  // during the duel.
  server.WithPlayer([](Player& player) { Moves::ToAnywhere(player); });
  EXPECT_TRUE(Shows([] { return WorldMapCamera::Instance->GetFocusPoint() == PlayerInfo::City(); }));
}

TEST_F(DuelTest, AScriptMaySetItUp) {
  // The function has to be defined before Challenge starts the duel. It builds the scene itself
  // and opens the main panel with the monster it looks up by the told cell.
  LuaManager::Env().Run(R"(
    function AddMonsterData(data)
      local told, scene = data.monsterBuildinng, Find("WildShootingScene")
      scene:AddSelfModel("gunman")
      scene:AddMonsterModel("duellist_3")
      UIManager.OpenUI("WildShootingMainPanel", WildShootingManager.instance():MonsterAt(told.x, told.y))
    end)",
                        "duel");
  Challenge();
  // The model's name appears only in the script, so finding it shows that the script set up the
  // scene.
  EXPECT_TRUE(SceneObject::Find("duellist_3"));
  Play("wait 2\nkey back");  // the clouds part first
  EXPECT_TRUE(IsHome());
}

TEST_F(DuelTest, WhatTheServerTellsIsWhatStandsThere) {
  pb::CowboyInfoResp told;
  // All are placed on row 95, so x alone decides whether two share a cell.
  auto add = [&](int monster, int x) {
    pb::CowboyMonsterInfo& added = *told.add_monsterlist();
    added.set_monsterid(monster);
    added.set_x(x);
    added.set_y(95);
  };
  add(1, 31);  // unknown
  add(kOrdinary, 32);
  add(kOrdinary, 33);
  add(kBoss, 33);  // on the same cell
  add(kBoss, 34);
  Receive(ProtoDef::WIDE_SHOOTING_INFO, told);
  // Five are told and three stay, on 32, 33 and 34: the unknown one is dropped, and the two on 33
  // take one place. GetBoss then gives the one on 33, not the one on 34.
  EXPECT_EQ(shooting.CityMonster().size(), 3u);
  EXPECT_EQ(shooting.GetBoss(), shooting.MonsterAt(33, 95));

  // The tutorial shows the player's gunman, and points at the sign that leads to the boss.
  SceneLoader::instance().CurSceneName = SceneLoader::CitySceneName;
  NoviceGuid::instance().Play(66602);
  Play("wait 0.7\ntap NoviceGuidPanel\nuntil buildings/kaihuo_ting");
  auto* guide = UIManager::instance().Get<NoviceGuidPanel>(UIConst::noviceGuidPanel);
  ASSERT_TRUE(guide);
  NoviceGuid::Step step{};
  step.GuidPara = "challenge";
  GuideKind::Find(12)(*guide, step);
  Play("wait 1\ntap guidPos\nuntil WildShootingSelectMonsterPanel");

  // A list without monsters replaces the old one, so the boss is gone too.
  Receive(ProtoDef::WIDE_SHOOTING_INFO, pb::CowboyInfoResp());
  EXPECT_EQ(shooting.GetBoss(), nullptr);
}

}  // namespace
