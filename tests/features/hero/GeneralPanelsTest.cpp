// The lord's statistics, his artifacts, and what others see of him.
#include <SDL.h>

#include "core/GameUtils.h"
#include "data/RewardIds.h"
#include "engine/device/Device.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/equipment/UserEquipment.h"
#include "features/hero/GeneralDetails.h"
#include "features/hero/GeneralUpgradePanel.h"
#include "features/hero/UserGeneral.h"
#include "player/PlayerInfo.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "proto/ArtifactMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/CityOnScreen.h"
#include "world/WorldMap.h"

namespace {

// Each test starts with the lord's data told to the client. The managers are created before the
// push, since they have to be there to hear it.
class GeneralPanelsTest : public CityOnScreenTest {
 protected:
  GeneralPanelsTest() {
    UserEquipment::instance();
    WorldMap::instance();
    server.WithPlayer([](Player& player) {
      // The client takes the id of the server's player, so that both speak of the same lord.
      Login::instance().SetUserID(player.state.gameuid());
      player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general());
    });
    EXPECT_TRUE(Shows([&] { return !lord.UserGeneralMsg().name().empty(); }));
  }
  static void Open(UIDataInfo& panel) {
    UIManager::instance().OpenUI(panel);
    EXPECT_TRUE(Shows([&] { return UIManager::instance().GetUI(panel) != nullptr; }));
    Play("wait 1");  // until it has slid in
  }

  UserGeneral& lord = UserGeneral::instance();
  UserEquipment& owner = UserEquipment::instance();
};

TEST_F(GeneralPanelsTest, BothFormsOfTheStatisticsAreToldInTheirOrder) {
  // A row without a value is a heading. The places of the headings are returned, and on the way
  // every row is checked for a name.
  auto headings = [](const std::vector<GeneralDetail>& list) {
    std::vector<size_t> places;
    for (size_t i = 0; i < list.size(); ++i) {
      EXPECT_FALSE(list[i].name.empty()) << i;
      if (list[i].value.empty()) places.push_back(i);
    }
    return places;
  };
  pb::GeneralDetailMsg first;
  // The rate comes in hundredths of a percent: 5025 is shown as 50.25%.
  first.mutable_battlereport()->set_fightrate(5025);
  // More than 32 bits can hold, so a narrowed number would show in the text.
  first.mutable_battlereport()->set_killarmy(5000000000);
  first.mutable_troopreport()->set_marchspeed(-3);
  std::vector<GeneralDetail> list = GeneralDetail::Of(first);
  EXPECT_EQ(list.size(), 61u);
  // Of the 61 rows five are headings. The second one at 12 means that the first section has eleven
  // values, in rows 1 to 11.
  EXPECT_EQ(headings(list), (std::vector<size_t>{0, 12, 20, 39, 50}));
  EXPECT_EQ(list[3].value, "50.25%");
  EXPECT_EQ(list[9].value, "5,000,000,000");
  EXPECT_EQ(list[23].value, "-3%");
  // This field was never set: a zero is shown with a plus sign too, and is not left out.
  EXPECT_EQ(list[24].value, "+0%");

  pb::NewGeneralDetailMsg second;
  // This form carries fractions: 12.5 keeps its decimal as a percentage, while the number of
  // troops below is shown whole.
  second.mutable_troopreport()->set_marchspeed(12.5f);
  second.mutable_cityreport()->set_trainamount(12.9f);
  list = GeneralDetail::Of(second);
  EXPECT_EQ(list.size(), 77u);
  EXPECT_EQ(headings(list), (std::vector<size_t>{0, 12, 23, 51, 62}));
  EXPECT_EQ(list[26].value, "+12.5%");
  EXPECT_EQ(list[67].value, "62") << "with those whom every camp trains";
}

TEST_F(GeneralPanelsTest, LevelsThatWereGainedMeanwhileAreToldInOneWindow) {
  // The lord goes from level 1 to 3 at one stroke, and the window has to tell of both levels.
  server.WithPlayer([](Player& player) { player.Give(Player::LordExp, 250); });  // two levels
  EXPECT_TRUE(Shows([&] { return lord.UserGeneralMsg().level() == 3; }));
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::generalUpgradePanel)) << "there is no main screen yet";
  UIManager::instance().OpenUI(UIConst::mainPanel);
  Play("until GeneralUpgradePanel\nwait 1");
  auto* window = UIManager::instance().Get<GeneralUpgradePanel>(UIConst::generalUpgradePanel);
  // One window sums up what both levels brought, instead of telling only of the last.
  EXPECT_EQ(GameUtils::GetTranformChildByName(window->object, "LabTalent")->Get<Label>()->Text(), "+2");
  Play("key back\nwait 2");
  // After a single step back no second window may follow; the two seconds give it time to appear.
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::generalUpgradePanel));
}

TEST_F(GeneralPanelsTest, AnArtifactIsWornAndShortensAJobOnceADay) {
  constexpr int kOldMap = 1530200;
  Open(UIConst::generalSelfPanel);
  Taps({"GeneralSelfPanel/31"});
  // Opening the slot brings the artifacts, so the tap on one of them has to wait for this.
  ASSERT_TRUE(Shows([&] { return owner.UserArtifacts.size() == 2; }));
  Play("tap GeneralSelfPanel/GridPanel4 -171 0\nwait 1\ntap GeneralSelfPanel/BtnArtifactEquip\nwait 1");
  ASSERT_TRUE(Shows([&] { return owner.IsUseArtifact(kOldMap); }));
  UIManager::instance().CloseUI(UIConst::generalSelfPanel);

  constexpr int kBuilder = 11, kHour = 3600;
  server.WithPlayer([](Player& player) {
    pb::UserQueueMsg& queue = player.Queue(kBuilder);
    queue.set_itemid(1010102);
    queue.set_targetid(1);
    // A job of two hours by the server's clock: 7200 seconds, clearly more than the hour that the
    // artifact takes off.
    queue.set_starttime(static_cast<int32_t>(player.now));
    queue.set_finishtime(static_cast<int32_t>(player.now + 2 * kHour));
    queue.set_endtime(queue.finishtime());
    player.Push(ProtoDef::PUSH_QUEUE_MSG, queue);
  });
  // GetEndTime() is compared as the time left, not as a moment. It starts near 7200 and must be at
  // most 3600 after the artifact was used.
  ASSERT_TRUE(Shows([&] { return queues.GetQueueById(kBuilder)->GetEndTime() > kHour; }));
  UserQueueMsg* queue = queues.GetQueueById(kBuilder);
  UIManager::Open(QueueToSpeedUp{queue});
  ASSERT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::queueSpeedUpPanel) != nullptr; }));
  Play("wait 1");
  UIManager::instance().Get<QueueSpeedUpPanel>(UIConst::queueSpeedUpPanel)->Select(SpeedUpItemData(kOldMap));
  Taps({"QueueSpeedUpPanel/BtnUse"});
  EXPECT_TRUE(Shows([&] { return queue->GetEndTime() <= kHour; }));
  // It was true when the artifact was put on, and turns false with its use, so it can't shorten
  // another job now.
  EXPECT_FALSE(owner.IsUseArtifact(kOldMap));
}

TEST_F(GeneralPanelsTest, WithoutAnItemGoldPaysForTheName) {
  constexpr int kRenameItem = 1040011, kPrice = 200;
  // With the item gone only the way of paying in gold is left.
  TakeAway({kRenameItem});
  const int64_t gold = owned.GetResourceByType(RewardIds::GOLD);
  Open(UIConst::generalRenamePanel);
  // The text is typed behind the present name, which makes it "Governor[b]". The brackets look
  // like markup, yet they must reach the name and the clipboard unchanged.
  Play("type GeneralRenamePanel/Input [b]\nwait 0.2");
  Taps({"GeneralRenamePanel/BtnGold", "\"OK\""});
  EXPECT_TRUE(Shows([&] { return lord.UserGeneralMsg().name() == "Governor[b]"; }));
  EXPECT_TRUE(Shows([&] { return owned.GetResourceByType(RewardIds::GOLD) == gold - kPrice; }));
  Open(UIConst::generalSelfPanel);
  // SDL keeps its clipboard in the video system; the dummy driver provides one without a real
  // screen. It must run until the text has been read back.
  ASSERT_EQ(SDL_VideoInit("dummy"), 0);  // has a clipboard
  Taps({"\"Copy name\""});
  EXPECT_EQ(Device::Clipboard(), "Governor[b]");
  SDL_VideoQuit();
}

TEST_F(GeneralPanelsTest, AManagerInvitesWhoHasNoAlliance) {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  const int64_t stranger = server.WithPlayer([](Player& player) {
    // The server and the client both have to know of the rank: here he joins on the server, and
    // below the client's own fields are set to the same alliance and rank.
    Alliances::Enter(player, *Alliances::Find(player, 9001), Alliances::R4);
    return Alliances::Strangers(player).at(0).uid();
  });
  alliance.AllianceId = 9001;
  PlayerInfo::SetAllianceId(9001);
  alliance.MyRank = AllianceRank::R4;
  // The panel opens with the answer to this request, so the test waits for the panel itself.
  lord.GeneralOtherViewRequest(stranger);
  ASSERT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::generalOtherPanel) != nullptr; }));
  Play("wait 1");
  Taps({"GeneralOtherPanel/inviteButton"});
  auto* button = GameUtils::GetTranformChildByName(
      UIManager::instance().GetUI(UIConst::generalOtherPanel)->object, "inviteButton");
  ASSERT_TRUE(button);
  // Once the invitation is sent the button is blocked, which keeps the same player from being
  // invited twice.
  EXPECT_TRUE(Shows([&] { return !button->Get<Button>()->IsUsable(); }));
}

}  // namespace
