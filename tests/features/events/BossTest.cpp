// Bosses that are called to the map: by the player and by officers, hit by rallies, and paid for.
#include "features/alliance/NewAllianceManager.h"
#include "features/events/ActivityManager.h"
#include "features/events/boss/BossPanel.h"
#include "features/events/boss/BossRewardAllocationPanel.h"
#include "features/events/boss/NewbieBossManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "player/PlayerInfo.h"
#include "standin/Commands.h"
#include "standin/alliance/Alliances.h"
#include "standin/world/Bosses.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "tests/city/CityOnScreen.h"
#include "world/watchtower/WatchTowerManager.h"

namespace {

// Each test starts with a player who leads an alliance while both boss events are running. Bosses
// are called through the client's managers, but marches and commands are put straight to the
// server, so their effects have to be waited for with Shows.
class EventBossTest : public CityOnScreenTest {
 protected:
  EventBossTest() {
    for (int event : {ActivityManager::BOSS, ActivityManager::NEWBIE_BOSS})
      Do(Concat("event ", event, " 0 70000"));
    Do(Concat("alliance 9001 ", Alliances::Leader));
    EXPECT_TRUE(Shows([] { return PlayerInfo::HasAlliance(); }));
    FrameLoop::Step(0);  // managers hear only what comes after their start
  }
  void Do(const std::string& command) {
    server.WithPlayer([&](Player& player) { return Command::Run(player, command); });
  }
  // Asks for a place, calls the boss there and asks for the news again, each step needing the
  // answer to the one before. The place is handed back through the argument because a function
  // with ASSERT_ must return void; callers wrap it in ASSERT_NO_FATAL_FAILURE, or they would go on
  // without a boss.
  void CallOwn(std::optional<pb::PointMsg>& place) {
    bosses.RequestBossPos(BossType::Personal, {&bosses, [&](const auto& told) { place = told; }});
    ASSERT_TRUE(Shows([&] { return place.has_value(); }));
    bosses.CallBoss(BossType::Personal, 0, place->x(), place->y());
    bosses.RequestBossActivityInfo();
    ASSERT_TRUE(Shows([&] { return bosses.personalInfo().has_bossinfo(); }));
  }
  // With everybody who is at home, and as many friends as come in five minutes.
  void Gather(const pb::PointMsg& place, pb::WorldMarchReq::MarchType type) {
    // The order is made from the server's own list of the army, so it doesn't matter what the
    // client knows of it.
    server.WithPlayer([&](Player& player) {
      pb::WorldMarchReq order;
      *order.mutable_targetpoint() = place;
      order.set_marchtype(type);
      for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) {
        // Kinds of soldiers with nobody at home are left out, so the order has no empty entries.
        if (army.freecount() < 1) continue;
        order.add_army()->set_armyid(army.armyid());
        // The last entry is the one that was added just above.
        order.mutable_army()->rbegin()->set_armynum(army.freecount());
      }
      Marches::Send(player, order);
    });
  }
  void Rally(const pb::PointMsg& place, pb::WorldMarchReq::MarchType type) {
    Gather(place, type);
    // 1600 seconds in four steps, each longer than the five minutes of gathering.
    for (int i = 0; i < 4; ++i) Pass(400);  // it gathers, goes there and comes home
  }

  // Each manager keeps the damage of its own event, so a rally has to be checked with the one that
  // called the boss.
  BossActivityManager& bosses = BossActivityManager::instance();
  NewbieBossManager& newcomers = NewbieBossManager::instance();
};

TEST_F(EventBossTest, TheCalledOneLosesHealthAndItsDamageIsRewarded) {
  std::optional<pb::PointMsg> place;
  ASSERT_NO_FATAL_FAILURE(CallOwn(place));
  EXPECT_EQ(bosses.personalInfo().calltimes(), 0);

  Rally(*place, pb::WorldMarchReq::BOSS_CALL_PERSONAL_WAR);
  bosses.damage.RequestDamageReward();
  // The reward state comes with the answer to the request above; the rally by itself isn't waited
  // for.
  ASSERT_TRUE(Shows([&] { return bosses.damage.haveDamageReward; }));
  const BossDamageTier& first = bosses.damage.Tiers().front();
  // One rally is enough for the first tier but not for the last, so both states can be seen at
  // once.
  EXPECT_EQ(first.state, BossDamageTier::Claimable);
  EXPECT_EQ(bosses.damage.Tiers().back().state, BossDamageTier::Running);
  const auto standing = server.WithPlayer([&](Player& player) {
    return WorldMapRules::At(player, player.state.serverid(), place->x(), place->y());
  });
  ASSERT_TRUE(standing.has_value());
  // The server's map and the client's score have to agree. He starts with 20000, so a score of
  // 1500 would leave him 18500.
  EXPECT_EQ(standing->expandinfo().allianceboss().currenthp(), 20000 - bosses.damage.currentBossHurtScore);

  bosses.damage.GetDamageReward(first.damage);
  EXPECT_TRUE(Shows([&] { return bosses.damage.Tiers().front().state == BossDamageTier::Claimed; }));
  // The rally has taken 1600 seconds already, so this goes well past his hour. The client is then
  // asked to fetch the news again.
  Pass(3600);
  bosses.RequestBossActivityInfo();
  EXPECT_TRUE(Shows([&] { return !bosses.personalInfo().has_bossinfo(); })) << "he stays for an hour";
}

TEST_F(EventBossTest, TheWatchTowerTellsWhomARallyIsAgainst) {
  std::optional<pb::PointMsg> place;
  ASSERT_NO_FATAL_FAILURE(CallOwn(place));
  // Gather and not Rally: the clock stays where it is, so the march is still on its way when the
  // tower is looked at.
  Gather(*place, pb::WorldMarchReq::BOSS_CALL_PERSONAL_WAR);
  EXPECT_TRUE(Shows([&] {
    return std::ranges::any_of(WatchTowerManager::instance().watchTowerData, [](const auto& seen) {
      return seen.second.pointtype() == pb::WorldPointMsg::ALLIANCE_BOSS &&
             seen.second.targetplayer().uid() == BossActivityManager::GetPersonalBossItem()->Id;
    });
  })) << "its row in the panel is known by the boss";
}

TEST_F(EventBossTest, NewcomersHaveTheirOwn) {
  std::optional<pb::PointMsg> place;
  newcomers.RequestNewBossPos({&newcomers, [&](const auto& told) { place = told; }});
  ASSERT_TRUE(Shows([&] { return place.has_value(); }));
  newcomers.CallNewBoss(place->x(), place->y());
  newcomers.RequestNewBossActivityInfo();
  ASSERT_TRUE(Shows([&] { return newcomers.personalInfo().has_bossinfo(); }));
  // This event has a march type of its own, different from the one for personal bosses in the
  // other tests.
  Rally(*place, pb::WorldMarchReq::ROOKIE_BOSS_PERSONAL_WAR);
  newcomers.damage.RequestDamageReward();
  EXPECT_TRUE(Shows([&] { return newcomers.damage.haveDamageReward; }));
  // The damage done to this boss must not turn up in the other event's score.
  EXPECT_EQ(bosses.damage.currentBossHurtScore, 0);
}

TEST_F(EventBossTest, OfficersChooseHowHardTheirAlliancesBossIs) {
  UIManager::Open(ActivityCenter{ActivityManager::BOSS});
  BossPanel* page = nullptr;
  // The page can stand before the news of the alliance is there, and the arrows need both.
  ASSERT_TRUE(Shows([&] {
    page = SceneObject::FindOfType<BossPanel>();
    return page && bosses.allianceInfo();
  }));
  // Quotes make the tap look for a text, not for the name of an object. The text is taken from the
  // language table, so another wording won't break the test.
  Taps({Concat('"', Language::GetLang("boss_of_alliance"), '"')});
  auto* alliance = page->object->InChildren<BossAlliancePanel>();
  ASSERT_TRUE(alliance && alliance->IsRunning());
  const int hardest = BossActivityManager::GetAllianceBossMaxDifficult();
  // The choice goes round in a circle: left from the easiest is the hardest, and right from there
  // is 1 again.
  alliance->object->Call("ClickLeftArrow");
  EXPECT_EQ(alliance->currentHard, hardest);
  server.WithPlayer([](Player& player) {
    // Changed on the server without telling the client, so a 3 on the client proves that a new
    // answer has come.
    player.Kept<pb::CallBossAttackActivityUIResp>("bosses").mutable_alliance()->set_calltimes(3);
  });
  LogInAnew();
  // The page outlives the login. That is what allows the pointers to it and to its alliance part
  // to be used further on.
  ASSERT_EQ(SceneObject::FindOfType<BossPanel>(), page);
  page->object->Call("ClickRequestBossUIInfo");
  ASSERT_TRUE(Shows([&] { return bosses.allianceInfo() && bosses.allianceInfo()->calltimes() == 3; }));
  EXPECT_EQ(alliance->currentHard, hardest) << "neither a login nor news change what he has chosen";
  alliance->object->Call("ClickRightArrow");
  EXPECT_EQ(alliance->currentHard, 1);

  Do(Concat("alliance 9001 ", Alliances::R3));
  ASSERT_TRUE(Shows([] { return !NewAllianceManager::instance().IsAtLeastR4(); }));
  // Requests made earlier are in the list too, so the counts before and after the click are
  // compared. Equal counts mean that R3 was turned away without asking the server.
  const std::vector<int> before = server.Seen();
  alliance->ClickCall();
  FrameLoop::Step(0.1f);
  EXPECT_EQ(std::ranges::count(server.Seen(), ProtoDef::BOSS_ACTIVITY_BOSS_POS),
            std::ranges::count(before, ProtoDef::BOSS_ACTIVITY_BOSS_POS));
}

TEST_F(EventBossTest, OnTheLastDayOfficersGiveOutTheChests) {
  Do(Concat("event ", ActivityManager::BOSS, " -60000 69000"));
  server.WithPlayer([](Player& player) {
    Bosses::BestVictory(player);  // the round begins
    // The round has begun by now, so the victory is written into its record: difficulty 5 in 60
    // seconds.
    player.Kept<pb::CallBossRankListItem>().set_hard(5);
    player.Kept<pb::CallBossRankListItem>().set_time(60);
  });
  newcomers.RequestNewBossActivityInfo();  // their round begins, too
  bosses.RequestBossActivityInfo();
  ASSERT_TRUE(Shows([&] { return bosses.isAllowDistribution(); }));
  EXPECT_TRUE(bosses.bossActivityRewarding());
  bosses.RequestRankList(1, 50);
  ASSERT_TRUE(Shows([&] { return bosses.ranking.has_myrank(); }));
  EXPECT_EQ(bosses.ranking.myrank().index(), 1);

  UIManager::instance().OpenUI(UIConst::bossRewardDistributionUI);
  AllocationBoard* board = nullptr;
  // The items are looked up anew on each call. It goes through the board, so the board has to be
  // found first; the condition below tests it in that order.
  auto chests = [&] { return board->object->AllInChildren<AllocationAwardItem>(); };
  ASSERT_TRUE(Shows([&] {
    board = SceneObject::FindOfType<AllocationBoard>();
    return board && !chests().empty();
  }));
  // Kept as a value, since the mark moves on as soon as the chest is given.
  const int64_t first = board->Member();
  EXPECT_NE(first, 0) << "the best hunter is marked";
  // The chest has to be chosen before the button is pressed, for the button gives what is chosen
  // to the marked member.
  chests()[0]->OnSelfBtn();
  UIManager::instance().GetUI(UIConst::bossRewardDistributionUI)->object->Call("OnAllocationBtnClick");
  ASSERT_TRUE(Shows([&] { return board->Member() != first; })) << "each gets one, so the next is marked";
  const auto& given = bosses.distribution.distribution();
  EXPECT_EQ(std::ranges::count(given, first, &pb::AllianceBossDistributionItemInfo::uid), 1);
}

}  // namespace
