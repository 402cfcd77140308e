// A caravan visits the places that the player has chosen by the shortest way, and brings goods home.
#include "data/ConfigLoader.h"
#include "data/RewardIds.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/market/MarketManager.h"
#include "features/alliance/market/MarketPages.h"
#include "player/RoleData.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

namespace {

class MarketTest : public CityOnScreenTest {
 protected:
  MarketTest() { Start<WorldMap, WorldMapMarch, NewAllianceManager, DayCount, MarketManager>(); }
  // For three trips a day to two places.
  void BuildMarket() {
    // The alliance comes first and then the market building. The newest building is pushed to the
    // client, which would otherwise not hear of it. The wait ends when both the two places and the
    // three trips are known.
    server.WithPlayer([](Player& player) {
      Command::Run(player, "alliance 9001 10");
      Command::Run(player, "building 1011403 0 25 19");
      player.Push(ProtoDef::BUILDING_BUILD, *player.state.buildinglist().buildinglist().rbegin());
    });
    EXPECT_TRUE(Shows(
        [] { return MarketManager::GetCurAccessCount() == 2 && MarketManager::GetRemainTradeCount() == 3; }));
  }
};

TEST_F(MarketTest, ATripGoesTheShortestWay) {
  const auto& home = Login::instance().loginMsg();
  // Places lie in one line with the player's city, at the same y, so the tiles given are the
  // distance from home.
  auto at = [&](int tiles) {
    auto member = std::make_shared<pb::AllianceMember>();
    member->mutable_info()->set_x(home.x() + tiles);
    member->mutable_info()->set_y(home.y());
    return member;
  };
  auto leg = [](int tiles) { return MarketManager::GetTradeTime(tiles); };
  EXPECT_EQ(MarketManager::GetTotalTradeTime({}), 0);
  EXPECT_EQ(MarketManager::GetTotalTradeTime({at(10)}), 2 * leg(10));
  // In the order given, the legs would be 20, 10, 20 and 30 tiles, 80 in all. Sorted, they are 10,
  // 10, 10 and 30 back home, 60 in all. No places at all take no time, and a single one counts
  // there and back.
  EXPECT_EQ(MarketManager::GetTotalTradeTime({at(20), at(10), at(30)}), 3 * leg(10) + leg(30));
}

TEST_F(MarketTest, ACaravanBringsGoodsHome) {
  BuildMarket();
  auto trips = [] { return MarketManager::GetRemainTradeCount(); };
  // Adds up four kinds of goods with consecutive ids from FOOD on, since the test doesn't depend
  // on which of them the caravan brings.
  auto goods = [this] {
    return server.WithPlayer([](Player& player) {
      int64_t sum = 0;
      for (int id = RewardIds::FOOD; id < RewardIds::FOOD + 4; ++id) sum += player.Count(id);
      return sum;
    });
  };
  const int64_t before = goods();

  MarketManager::instance().OpenMarketPanel();
  ASSERT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::MarketPanel); }));
  Play(
      "wait 1\ntap MarketPanel/grid -200 140\nwait 1\ntap btnSelect\nwait 1\ntap btnConfirm\nwait 1\n"
      "tap btnGo\nwait 1\n");
  ASSERT_TRUE(Shows([] { return MarketManager::IsTrading(); }));
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::MarketPanel));
  ASSERT_TRUE(Shows([&] { return trips() == 2; }));
  MarketManager::instance().GetInfoRequest();
  // Looks for the window anew each time and is false while it is closed, so it can be used both to
  // wait for the trip and for its end.
  auto isOnItsWay = [] {
    auto* trip = UIManager::instance().Get<BaseUI>(UIConst::MarketInfoPanel);
    return trip && std::ranges::any_of(trip->object->AllInChildren<Label>(), [](const Label* label) {
             return label->Text() == Language::GetLang("market_21");
           });
  };
  ASSERT_TRUE(Shows(isOnItsWay));
  // The length of the trip isn't fixed here, so time passes by the hour, for a day at most. The
  // result of Shows is dropped on purpose: it merely lets the client hear of the return, and the
  // loop's condition and the check below decide.
  for (int hours = 0; hours < 24 && MarketManager::IsTrading(); ++hours) {
    Pass(3600);
    Shows([] { return !MarketManager::IsTrading(); });
  }
  EXPECT_FALSE(MarketManager::IsTrading());
  EXPECT_GT(goods(), before);
  EXPECT_TRUE(Shows([&] { return !isOnItsWay(); })) << "the open window has followed it";
}

TEST_F(MarketTest, AMerchantIsHiredThoughTheAnswerIsLost) {
  BuildMarket();
  MarketManager::instance().OpenMarketPanel();
  ASSERT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::MarketPanel); }));
  Play("wait 1\ntap MarketPanel/grid -200 140\nwait 1\ntap btnSelect\nwait 1\ntap btnConfirm\nwait 1\n");
  // Counts the buttons for buying on the merchants' page. A hired merchant loses his, so one hire
  // lowers the number by one.
  auto prices = [] {
    const SceneObject* page = SceneObject::Find("MarketPanel")->InChildren<MarketPanelPanel3>()->object;
    return std::ranges::count_if(page->AllInChildren<Button>(),
                                 [](const Button* button) { return button->object->Name() == "btnBuy"; });
  };
  Taps({"MarketPanel/BtnBuyMerchant"});
  const auto before = prices();
  // The server hires the merchant but its answer is lost, and the page must still come to show him
  // as hired.
  server.SpoilNext(ProtoDef::MARKET_BUY_MERCHANT, {.lost = true, .isLast = true});
  Taps({"MarketPanel/btnBuy", "\"OK\""});
  EXPECT_TRUE(Shows([&] { return prices() == before - 1; }));
  // The places were chosen before the hire and are not chosen again. The caravan can leave just if
  // they were kept.
  Play("key back\nwait 1\ntap btnGo\nwait 1\n");
  EXPECT_TRUE(Shows([] { return MarketManager::IsTrading(); })) << "the places that he had chosen";
}

}  // namespace
