/*
 * Declares samples for opening five VIP panels and tests VIP play against the game server. Two of
 * the samples first run OpenVip, which plays a login message with the VIP switch open. The tests
 * raise the player with Become, wait until the client's own record agrees, and then tap through
 * panels or compare client and server values. Waiting matters because the server's changes reach
 * the client only as frames run.
 */
#include "data/RewardIds.h"
#include "features/hero/UserGeneral.h"
#include "features/shop/QuickShopPanel.h"
#include "features/shop/vip/VipBox.h"
#include "features/shop/vip/VipPopups.h"
#include "features/shop/vip/VipShopRecord.h"
#include "player/SwitchServerData.h"
#include "player/UserBuff.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Commands.h"
#include "standin/requests/Work.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample box{VipLevelBox{.level = 2}};
const PanelSample points{UIConst::VipPointPanel, {pb::VipPointRewardMsg()}};
const PanelSample time{UIConst::vipQuickShopPanel, {QuickShop::Subject{.shopType = QuickShop::VIPTIME}}};

// The server opens VIP to its players.
void OpenVip() {
  SwitchServerData::instance();
  FrameLoop::Step(0);
  pb::LoginResponseMsg login;
  pb::SwitchMsg& vip = *login.mutable_switchlist()->add_switchlist();
  vip.set_switchid(8);
  vip.set_isopen(true);
  MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(login);
}
const PanelSample vip{UIConst::VipPanel, {}, OpenVip}, shop{UIConst::vipShopPanel, {}, OpenVip};

class VipTest : public CityOnScreenTest {
 protected:
  // A failed assertion here ends only this helper, so the calling test still runs on.
  void Become(int level, int seconds) {
    server.WithPlayer(
        [=](Player& player) { return Command::Run(player, Concat("vip ", level, ' ', seconds)); });
    ASSERT_TRUE(Shows([=] { return Own().viplevel() == level; }));
  }
  static const pb::UserGeneralMsg& Own() { return UserGeneral::instance().UserGeneralMsg(); }
  static VipLevelBox::State StateOf(int level, bool isFree) {
    return VipLevelBox{.level = level, .isFree = isFree}.GetState();
  }
};

TEST_F(VipTest, BoxesOpenByLevelAndTime) {
  EXPECT_EQ(StateOf(1, true), VipLevelBox::Locked) << "his VIP time isn't running";
  Become(3, 3600);
  // At level 3 the free box of level 2 stays locked, while the other box of level 2 is ready.
  EXPECT_EQ(StateOf(2, true), VipLevelBox::Locked) << "the free box is that of his own level";
  EXPECT_EQ(StateOf(2, false), VipLevelBox::Ready);
  EXPECT_EQ(StateOf(4, false), VipLevelBox::Locked);

  UIManager::instance().OpenUI(UIConst::VipPanel);
  Taps({"VipPanel/freeBox/btnReady"});
  ASSERT_TRUE(Shows([] { return StateOf(3, true) == VipLevelBox::Taken; }));
  // Read only after the free box is taken, so that nothing it may have added counts for the point
  // box.
  const int64_t before = Own().vippoints();
  Taps({"VipPanel/BtnPointBox"});
  ASSERT_TRUE(Shows([&] { return Own().vippoints() > before; }));
  EXPECT_EQ(Own().loginstreak(), 1);
}

TEST_F(VipTest, TheShopSellsSoManyADay) {
  Become(1, 3600);
  UIManager::instance().OpenUI(UIConst::vipShopPanel);
  VipShopRecord& record = VipShopRecord::instance();
  ASSERT_TRUE(Shows([&] { return record.Record.nextRefresh > 0; }));
  const int64_t gold = owned.Resource().at(RewardIds::GOLD);
  Taps({"VipShopPanel/btn_Buy", "ConfirmBuyVipShopPanel/CostButton", "\"OK\""});
  ASSERT_TRUE(Shows([&] { return record.Record.bought[1520001] == 1; }));
  EXPECT_EQ(owned.Resource().at(RewardIds::GOLD), gold - 7);
}

TEST_F(VipTest, ABuilderFinishesAsMuchForNothingAsThePlayerIsTold) {
  auto atServer = [&] {
    return server.WithPlayer([](Player& player) { return Work::FreeBuildingSeconds(player); });
  };
  // Measured before the VIP level is given, so the difference is what the level brings: 300
  // seconds before and a buff of 600 must make 900 at the server.
  const int64_t before = atServer();
  Become(10, 3600);
  auto more = [] { return UserBuff::instance().GetBuffValue(BuffDef::Buff_FREE_TIME).GetValue(); };
  ASSERT_TRUE(Shows([&] { return more() > 0; }));
  EXPECT_EQ(atServer(), before + more());
}

}  // namespace
