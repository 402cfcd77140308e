// What members do for each other: they help, stock the shop and buy from it, and share gifts.
#include "features/alliance/NewAllianceManager.h"
#include "standin/Commands.h"
#include "standin/alliance/Alliances.h"
#include "tests/city/CityOnScreen.h"

namespace {

// Joins an open alliance through the client's own request, so that the manager is filled as in
// play. The server raises the rank afterwards, because joining this alliance gives R1.
class AllianceRoomsTest : public PlayedCityTest {
 protected:
  AllianceRoomsTest() {
    Start<NewAllianceManager>();
    constexpr int kOpen = 9001;
    alliance.AllianceApplyRequest(kOpen);
    // Waits for open requests for help too, since OneTapHelpsAll would prove nothing if there were
    // none to begin with.
    EXPECT_TRUE(StepUntil([&] { return alliance.AllianceId == kOpen && alliance.AllianceHelpCount > 0; }));
    server.WithPlayer(
        [](Player& player) { Alliances::SetRank(player, player.state.gameuid(), Alliances::R4); });
  }
  // The reply to a request that takes an action last.
  template<class M, class... Parameters, class... Arguments>
  std::shared_ptr<M> Ask(void (NewAllianceManager::*request)(Parameters...), Arguments... arguments) {
    // Appends a callback to the arguments, sends the request and steps the game until the callback
    // has stored the reply. The parameters and the arguments are deduced apart, so a value may
    // still be converted, such as an enumerator to an int. If no answer comes, the check fails and
    // the result is null.
    std::shared_ptr<M> reply;
    (alliance.*request)(arguments..., {&alliance, [&](const std::shared_ptr<M>& told) { reply = told; }});
    EXPECT_TRUE(StepUntil([&] { return reply != nullptr; }));
    return reply;
  }

  // Bound before the constructor's body runs, although it is declared below it. The body can use
  // it, and instance() has to give the same object before and after Start.
  NewAllianceManager& alliance = NewAllianceManager::instance();
};

TEST_F(AllianceRoomsTest, OneTapHelpsAll) {
  // Asks the server anew on each call, so the same lambda shows the list before and after the
  // help. Its length must agree with the counter that the manager keeps.
  auto open = [&] { return Ask<pb::AllianceHelpListResp>(&NewAllianceManager::GetHelpInfoListRequest); };
  EXPECT_EQ(open()->alliancehelp_size(), alliance.AllianceHelpCount);
  alliance.HelpAllRequest();
  EXPECT_TRUE(StepUntil([&] { return alliance.AllianceHelpCount == 0; }));
  EXPECT_EQ(open()->alliancehelp_size(), 0);
}

TEST_F(AllianceRoomsTest, TheShopSellsWhatWasStocked) {
  // The same request stocks and sells, and this number decides which. Stock adds to the shop and
  // lowers the alliance's honnor; Store takes from it.
  enum { Stock = 1, Store = 2 };
  auto shop = [&] {
    return Ask<pb::GetAllianceShopResp>(&NewAllianceManager::GetAllianceStoreInfoRequest, Store);
  };
  const auto before = shop();
  ASSERT_GT(before->itemlist_size(), 0);
  const pb::ItemLongSpecMsg good = before->itemlist(0);
  // Fetches the page again each time and reads its first entry, so the good must keep its place.
  // With n at first, stocking 2 gives n + 2 and buying 3 leaves n - 1.
  auto inStock = [&] { return shop()->itemlist(0).itemcount(); };
  int done = 0;
  alliance.AllianceStoreBuyRequest(Stock, good.itemid(), 2, {&alliance, [&] { ++done; }});
  ASSERT_TRUE(StepUntil([&] { return done == 1; }));
  EXPECT_EQ(inStock(), good.itemcount() + 2);
  EXPECT_LT(shop()->honnor(), before->honnor());

  constexpr int kHonour = 1000010;
  server.WithPlayer([](Player& player) { player.Give(kHonour, 1000); });
  alliance.AllianceStoreBuyRequest(Store, good.itemid(), 3, {&alliance, [&] { ++done; }});
  ASSERT_TRUE(StepUntil([&] { return done == 2; }));
  EXPECT_EQ(inStock(), good.itemcount() - 1);
  const auto sold = Ask<pb::GetAllianceShopLogResp>(&NewAllianceManager::GetAllianceStoreLogRequest, Store);
  // The log of this page holds the purchase of 3 alone; the 2 that were stocked before must not be
  // in it.
  ASSERT_EQ(sold->shoplog_size(), 1);
  EXPECT_EQ(sold->shoplog(0).num(), 3);
}

TEST_F(AllianceRoomsTest, AGiftIsSentAndOpenedOnce) {
  const int known = alliance.AllianceGiftPanel3Count, toSend = alliance.AllianceGiftPanel1Count;
  ASSERT_GT(toSend, 0);
  alliance.SendAllianceGiftRequest();
  // What waited in the first counter moves to the third: with 2 known and 3 to send, it must reach
  // 5.
  ASSERT_TRUE(StepUntil([&] { return alliance.AllianceGiftPanel3Count == known + toSend; }));
  const auto boxes = Ask<pb::GetAllianceBoxListResp>(&NewAllianceManager::GetAllianceGiftPanel3InfoRequest);
  const int last = boxes->boxinfolists().rbegin()->id();
  auto gold = [&] { return server.WithPlayer([](Player& player) { return player.Count(Player::Gold); }); };
  const auto before = gold();
  constexpr int kClaim = 1;
  const auto opened =
      Ask<pb::GetAllianceBoxOpenInfoResp>(&NewAllianceManager::AllianceGiftGetOrViewRequest, last, kClaim);
  EXPECT_GT(opened->selfget(), 0);
  EXPECT_EQ(gold(), before + opened->selfget());
  // The second claim must change nothing. The sum is still worked out from the first reply, so a
  // second payment would show as too much gold.
  Ask<pb::GetAllianceBoxOpenInfoResp>(&NewAllianceManager::AllianceGiftGetOrViewRequest, last, kClaim);
  EXPECT_EQ(gold(), before + opened->selfget());
}

// He taps "Restock", and a good before the other page has come.
class AllianceShopTest : public CityOnScreenTest, public testing::WithParamInterface<GameServer::Fault> {};

TEST_P(AllianceShopTest, DoesWhatThePageThatIsShownSays) {
  constexpr int kHonour = 1000010;
  auto honour = [&] { return server.WithPlayer([](Player& player) { return player.Count(kHonour); }); };
  auto funds = [&] {
    return server.WithPlayer([](Player& player) { return Alliances::Own(player).honnor(); });
  };
  server.WithPlayer([](Player& player) {
    Command::Run(player, "alliance 9001 40");
    player.Give(kHonour, 100000);
  });
  ASSERT_TRUE(Shows([] { return NewAllianceManager::instance().AllianceId > 0; }));
  const int64_t own = honour(), common = funds();
  UIManager::instance().OpenUI(UIConst::AllianceStorePanel);
  // Waits until the page has its goods. If the fault were set earlier, it could hit the first list
  // instead of the one that "Restock" asks for.
  Play("until AllianceStorePanel/itemCommon\nwait 1");
  server.SpoilNext(ProtoDef::ALLIANCE_OBTAIN_STORE_ITEM_LIST, GetParam());
  Taps({"\"Restock\"", "AllianceStorePanel/LabName", "ConfirmBuyVipShopPanel/costNumgold"});
  // The page of the other tab never arrived, so the tap still buys from the shop, for the player's
  // own honour. Had it stocked the shop, the alliance's funds would have fallen instead.
  EXPECT_TRUE(Shows([&] { return honour() < own; }));
  EXPECT_EQ(funds(), common);
}

// Once the answer doesn't come at all, and once it comes with a status other than success. In both
// cases the old page stays on screen.
INSTANTIATE_TEST_SUITE_P(LateOrRefused, AllianceShopTest,
                         testing::Values(GameServer::Fault{.lost = true}, GameServer::Fault{.status = 1}));

}  // namespace
