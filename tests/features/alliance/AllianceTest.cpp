// An alliance is founded, joined, applied to and left, and what is known of it is kept for a moment.
#include "features/alliance/NewAllianceManager.h"
#include "features/hero/UserGeneral.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/PlayedCity.h"

namespace {

constexpr int kOpen = 9001, kOnApplication = 9002;

class AllianceTest : public PlayedCityTest {
 protected:
  AllianceTest() { Start<UserGeneral, NewAllianceManager>(); }

  // Waits for the id and the rank together, because either may arrive before the other.
  bool IsIn(int id, AllianceRank rank) {
    return StepUntil([&] { return alliance.AllianceId == id && alliance.MyRank == rank; });
  }
  // The tag is looked at just once, after the wait, so it must be cleared no later than the id and
  // the rank.
  bool IsInNone() { return IsIn(0, AllianceRank::NONE) && alliance.AllianceTag.empty(); }
  bool SeesItsPanel() { return !OpenedPanel::Of(UIConst::AllianceManagementPanel).empty(); }

  NewAllianceManager& alliance = NewAllianceManager::instance();
};

TEST_F(AllianceTest, IsFoundedByItsLeader) {
  pb::AllianceBasicInfo riders;
  riders.set_tag("RED");
  riders.set_name("Riders");
  int failure = 0;
  constexpr int kCharter = 1040015;
  alliance.CreateAllianceRequest(riders, kCharter, true,
                                 {&alliance, {}, [&](int status) { failure = status; }});
  // Steps until the callback for a failure has a status. The second try passes no callbacks and is
  // recognised by the new alliance id instead.
  ASSERT_TRUE(StepUntil([&] { return failure != 0; }));
  EXPECT_EQ(failure, 2004) << "the tag is taken";
  EXPECT_EQ(alliance.AllianceId, 0);

  riders.set_tag("RDR");
  server.WithPlayer([](Player& player) { player.Give(Player::Gold, 1000); });
  alliance.CreateAllianceRequest(riders, kCharter, true, {});
  ASSERT_TRUE(StepUntil([&] { return alliance.AllianceId > 0; }));
  EXPECT_EQ(alliance.MyRank, AllianceRank::R6);
  EXPECT_EQ(alliance.AllianceTag, "RDR");
  EXPECT_TRUE(SeesItsPanel());

  alliance.LeaveAllianceRequest();
  EXPECT_TRUE(IsInNone());
}

TEST_F(AllianceTest, IsJoinedAtOnceOrOnApplication) {
  std::vector<int> codes;
  // Collects the codes of all three applications in this test, so their order and number can be
  // checked at the end.
  const Granted<int> answered(&alliance, [&](int code) { codes.push_back(code); });
  constexpr int kOfficersLookEvery = 30;
  auto untilTheyLook = [&] {
    // Seconds to the next multiple of 30: at 95 it is 30 - 5 = 25, which leads to 120. Exactly on
    // a multiple it gives 30, not 0.
    return static_cast<int>(kOfficersLookEvery - server.Now() % kOfficersLookEvery);
  };
  Pass(untilTheyLook() + 1);  // so that no officer looks between the two applications
  alliance.AllianceApplyRequest(kOnApplication, answered);
  alliance.AllianceApplyRequest(kOnApplication, answered);
  ASSERT_TRUE(StepUntil([&] { return codes.size() == 2; }));
  EXPECT_EQ(codes, (std::vector{2, 3})) << "recorded, and then known already";
  EXPECT_EQ(alliance.AllianceId, 0);
  // The first pass ended one second after a look, so both applications fit before the next one, to
  // which this leads.
  Pass(untilTheyLook());
  ASSERT_TRUE(IsIn(kOnApplication, AllianceRank::R1)) << "an officer has accepted it";

  // Leaving happens on the server, and the client hears of it through the push alone. Without the
  // push it would go on showing the old alliance.
  server.WithPlayer([](Player& player) {
    Alliances::Leave(player);
    player.Push(ProtoDef::PUSH_ALLIANCE_BE_KICKED, pb::EmptyResp());
  });
  EXPECT_TRUE(IsInNone());

  alliance.AllianceApplyRequest(kOpen, answered);
  ASSERT_TRUE(IsIn(kOpen, AllianceRank::R1));
  EXPECT_TRUE(SeesItsPanel());
  EXPECT_EQ(codes.size(), 2u) << "who is taken in gets no code";
}

TEST_F(AllianceTest, ItsRecordIsKeptForAMoment) {
  alliance.AllianceApplyRequest(kOpen);
  ASSERT_TRUE(IsIn(kOpen, AllianceRank::R1));
  std::vector<int> told;
  const NewAllianceManager::Action<pb::AllianceBasicInfo> tell(
      &alliance, [&](const auto& info) { told.push_back(info->allianceid()); });
  // The one that he visits meanwhile never takes the place of his own.
  alliance.GetAllianceInfoRequest(kOpen, tell);
  alliance.GetAllianceInfoRequest(kOnApplication, tell, true);
  ASSERT_TRUE(StepUntil([&] { return told.size() == 2; }));
  // Checked without stepping in between, so the third entry must come from the kept record, within
  // the call itself. It also shows that the visited alliance has not replaced the player's own.
  alliance.GetAllianceInfoRequest(kOpen, tell);
  EXPECT_EQ(told, (std::vector{kOpen, kOnApplication, kOpen}));

  // Four seconds make the record too old: the list stays at 3 until the server has answered, and
  // then has 4.
  TimeUtils::SetServerTime(TimeUtils::GetCurrentTimeSec() + 4);
  alliance.GetAllianceInfoRequest(kOpen, tell);
  EXPECT_EQ(told.size(), 3u) << "too old to be told at once";
  ASSERT_TRUE(StepUntil([&] { return told.size() == 4; }));
  // The record is fresh again here, so it is the clearing that makes the next call wait: still 4
  // at once, and 5 after the answer.
  alliance.ClearAllCache();
  alliance.GetAllianceInfoRequest(kOpen, tell);
  EXPECT_EQ(told.size(), 4u);
  ASSERT_TRUE(StepUntil([&] { return told.size() == 5; }));
}

}  // namespace
