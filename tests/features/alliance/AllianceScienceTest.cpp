// Members donate to a science, the leader has it researched, and a researched level opens what stands behind
// it.
#include "data/RewardIds.h"
#include "features/alliance/science/AllianceScienceManage.h"

#include "data/ConfigLoader.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/CityOnScreen.h"

namespace {

using Manage = AllianceScienceManage;

TEST_F(CityOnScreenTest, AScienceIsFilledByDonationsAndResearched) {
  Manage& sciences = Manage::instance();
  server.WithPlayer([](Player& player) {
    pb::AllianceBasicInfo own;
    own.set_allianceid(9100);
    own.set_level(1);
    Alliances::Enter(player, own, Alliances::Leader);
    pb::AllianceCreateResp accepted;
    *accepted.mutable_info() = own;
    // Enter changes the server's side; these pushes tell the client. The alliance comes first and
    // then the rank in it, which the leader needs to start the research.
    player.Push(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED, accepted);
    pb::Int32Resp rank;
    rank.set_param(Alliances::Leader);
    player.Push(ProtoDef::PUSH_ALLIANCE_MY_RANK_CHANGE, rank);
    player.Give(RewardIds::FOOD, 100000);
  });
  UIManager::instance().OpenUI(UIConst::AllianceSciencePanel);
  // The sciences are known once the panel's request is answered, and nothing below may ask about
  // them before.
  ASSERT_TRUE(Shows([&] { return sciences.CurrentDonate != nullptr; }));
  const auto& rows = ConfigLoader::Get<ConfAllianceResearch>().dict;
  const auto &first = rows.at(1280101), &behind = rows.at(1280201);
  EXPECT_FALSE(sciences.CanLearn(behind));

  Taps({"AllianceSciencePanel/1280101"});
  // Some count several times.
  int donations = 20, next = 0;
  // Ends when the science is full or the donations are used up, and the assertion after it tells
  // which. The number of taps can't be fixed. The start value of 20 must not exceed what the
  // player really has left, or the first wait would pass before his donation was counted.
  while (donations > 0 && !sciences.WaitResearchable(first)) {
    const int before = donations;
    Taps({"AllianceScienceResarchPanel/resDonateButton"});
    ASSERT_TRUE(Shows([&] {
      sciences.GetDonateRemainCountAndNextDonateTimeCountDown(donations, next);
      return donations < before;
    }));
  }
  ASSERT_TRUE(sciences.WaitResearchable(first));
  Taps({"AllianceScienceResarchPanel/researchButton"});
  ASSERT_TRUE(Shows([&] { return sciences.RemainingTime(first) > 0; }));
  // Passes exactly the time that the level takes, after which nothing may remain. The science
  // behind, refused at the start, must now be open.
  Pass(first.Time);
  EXPECT_EQ(sciences.RemainingTime(first), 0);
  EXPECT_EQ(sciences.ResearchedLevel(first.Type), 1);
  EXPECT_TRUE(sciences.CanLearn(behind));
}

}  // namespace
