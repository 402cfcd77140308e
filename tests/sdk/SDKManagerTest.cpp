/*
 * Tests SDKManager between the publisher's SDK, the game's tables and analytics. Orders go out
 * through the phone and are read from "sent"; the publisher's messages come in through Publish,
 * which returns the track event they cause; analytics events gather in "events". Time comes from a
 * frozen clock, and changes that depend on it show after the next frame. What the manager needs
 * from the game, such as the order in progress or the event calendar, is supplied through
 * SdkHooks.
 */
#include "sdk/SDKManager.h"

#include "core/time/TimeUtils.h"
#include "engine/device/Device.h"
#include "engine/device/Reports.h"
#include "engine/files/Preferences.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scenes.h"
#include "net/GameSocketClient.h"
#include "proto/LoginMsg.pb.h"
#include "proto/PaymentMsg.pb.h"
#include "tests/data/TableFixture.h"
#include "tests/sdk/PhoneFixture.h"

namespace {

constexpr int kNow = 1'700'000'000;

class SDKManagerTest : public PhoneFixture {
 protected:
  SDKManagerTest() {
    TimeUtils::SetServerTime(kNow);
    Preferences::Open(TestFolder().string() + "/preferences.json");
    // Keeps analytics events in the fixture's list, with the name added to the properties as
    // "event". It refers to that list, so the destructor uninstalls it first.
    struct Collector : Analytics {
      explicit Collector(std::vector<Json>& events) : events(events) {}
      void Track(const std::string& event, const Json& properties) override {
        events.push_back(properties);
        events.back()["event"] = event;
      }
      std::vector<Json>& events;
    };
    Analytics::Install(std::make_unique<Collector>(events));
    // Each table is a header row and data rows, split by tabs. The ids link them: reward 9 is what
    // the month card and the VIP bundle refer to.
    LoadTables({{"ConfPurchase", "Id\tProductId\tUS\n101\tgold_5\t4.99\n102\tgold_1\t0.99\n"},
                {"ConfPurchaseGold", "Id\tGoldReward\tTrackType\n5\t500\t2\n"},
                {"ConfPurchaseMonthCard", "Id\tGoldReward\tDailyReward\tTrackType\n5\t300\t9\t3\n"},
                {"ConfVipBundle", "Id\tReward\tTrackType\n5\t9\t6\n"},
                {"ConfPurchaseOptionalShop", "Id\tType\tItemID\n1\t4\t11:2\n2\t4\t12:3\n"},
                {"ConfReward", "Id\tReward\n9\t1000000,5\n"},
                {"ConfParameter", "Id\tValue\nEventPushTime\t3600,1800\n"},
                {"ConfLanguage",
                 "Id\tEN\nfb_push_act_start_title\tSoon\nfb_push_act_start\t{0} starts\n"
                 "fb_push_act_end_title\tHurry\nfb_push_act_end\t{0} ends\n"}});
  }
  ~SDKManagerTest() override { Analytics::Install(nullptr); }

  // What the publisher's SDK says, and the track event that comes of it.
  Json Publish(const std::string& method, const std::string& text) {
    // Cleared first, so that an event of an earlier call can't be taken for the answer.
    phone.tracked.clear();
    phone.Publish(method, text);
    FrameLoop::Step(0);
    // A null result means that the message led to no track event.
    if (phone.tracked.empty()) return {};
    Json data = Json::parse(phone.tracked.back()["trackData"].get<std::string>());
    data["event"] = phone.tracked.back()["trackEvent"];
    return data;
  }

  // Declared before the manager, so that the clock already stands still when the manager is first
  // fetched.
  struct FrozenClock {
    FrozenClock() { Clock::Freeze(kNow); }
    ~FrozenClock() { Clock::Unfreeze(); }
  } clock;
  SDKManager& sdk = SDKManager::instance();
  std::vector<Json> events;  // of analytics
};

}  // namespace

TEST_F(SDKManagerTest, PaysAnOrderAndReportsItsSteps) {
  // Neither an id that isn't a number nor one missing from ConfPurchase reaches the phone.
  sdk.SDKRcharge("1", "22", "Ann", "7", "3", "nothing", "order", "");
  sdk.SDKRcharge("1", "22", "Ann", "7", "3", "999", "order", "");
  EXPECT_TRUE(sent.empty());
  sdk.SDKRcharge("1", "22", "Ann", "7", "3", "101", "order", "");
  // Passes zeros and empty texts for the order; the event still has to carry the id, product and
  // price of order 101.
  sdk.AnalyticsSendPayment(0, 0, "", "", "click_buy", 1, "succeess");
  sdk.SDKRchargeBySubs("1", "22", "Ann", "7", "3", "102", "second", "");
  ASSERT_EQ(sent.size(), 2u);
  EXPECT_EQ(sent[0],
            R"({"action":1006,"amount":"4.99","productId":"gold_5","productName":"101","orderInfo":"order",)"
            R"("serverId":"1","roleId":"22","roleLevel":7,"vipLevel":3,"isSubscription":false,"extra":""})");
  EXPECT_EQ(Json::parse(sent[1])["isSubscription"], true);

  // Two orders and one step make three events, so the refused orders left none.
  ASSERT_EQ(events.size(), 3u);
  EXPECT_EQ(events[0]["fail_cause"], "Rcharge");
  EXPECT_EQ(events[1]["payment_sort"], 50);
  EXPECT_EQ(events[1]["order_id"], "order") << "the last steps report the order of the page before";
  EXPECT_EQ(events[1]["payment_id"], "101");
  EXPECT_EQ(events[1]["pay_amount"], 4.99);
  EXPECT_EQ(events[1]["payment_date"], "2023-11-14 22:13:20");
  // The name of a step has to be a known one; others throw instead of being reported with a
  // made-up number.
  EXPECT_THROW(sdk.AnalyticsSendPayment(0, 0, "", "", "nowhere", 1, ""), std::out_of_range);
}

TEST_F(SDKManagerTest, TracksHowPaymentsEnd) {
  SDKManager::hooks.orderInProgress = [] { return SdkHooks::Order{4, 9, "order", "talk"}; };
  // The fields are split by '|' into product, three order ids and state; gift and talk come from
  // the order in progress.
  EXPECT_EQ(Publish("RecvPaySuccessMsg", "p|cp|co|sdk|1").dump(),
            R"({"TalkId":"talk","Oderid":"order","GiftId":9,"GiftType":4,"ErrorMsg":"","StateCode":"1",)"
            R"("GoogleErrorCode":"","productId":"p","sdkOrderId":"sdk","cpOrderId":"cp","coOrderId":"co",)"
            R"("event":"startCallPaySuccess"})");
  EXPECT_EQ(Publish("onSDKPaySuccess", R"({"productId":"p","StateCode":1})")["StateCode"], "1");
  Json fail = Publish("RecvPayFailMsg", "2|no money|p|cp|sdk");
  EXPECT_EQ(fail["event"], "startCallPayFail");
  EXPECT_EQ(fail["ErrorMsg"], "no money");
  // The code is taken from the brackets only: neither the 7 behind them nor a bare 61 counts.
  EXPECT_EQ(Publish("onSDKPayFail", R"({"errorMsg":"store [code 61] 7","msg":"m"})")["GoogleErrorCode"],
            "61");
  EXPECT_EQ(Publish("onSDKPayFail", R"({"errorMsg":"store 61","msg":"m"})")["GoogleErrorCode"], "");
  // An empty text, four fields instead of five and broken JSON are all dropped without a track
  // event.
  for (const char* broken : {"", "p|cp|co|sdk", "{"})
    EXPECT_TRUE(Publish("RecvPaySuccessMsg", broken).is_null());
}

TEST_F(SDKManagerTest, KeepsTheStoresPrices) {
  // price_currency_code holds the amount in millionths: 4.99 * 1,000,000 = 4990000.
  auto price = [&](const char* product) {
    auto* info = sdk.currencyDic.TryGetValue(product);
    return info ? info->price + " " + info->price_currency_code : "";
  };
  // When the store has no prices, those of the table are filled in.
  Publish("RecvGoodsInfoFail", "");
  EXPECT_EQ(price("gold_5"), "US$ 4.99 4990000");
  // At exactly 300 seconds the prices are still there; one second more removes them on the next
  // frame.
  Clock::Advance(std::chrono::seconds(300));
  FrameLoop::Step(0);
  EXPECT_EQ(sdk.currencyDic.size(), 2u);
  Clock::Advance(std::chrono::seconds(1));
  FrameLoop::Step(0);
  EXPECT_TRUE(sdk.currencyDic.empty()) << "table prices are kept for five minutes";

  Publish("RecvGoodsInfo", "gold_5|||€ 5|5000000");
  // The first price from the store stays, and a message with four fields instead of five is
  // ignored.
  Publish("RecvGoodsInfo", "gold_5|||€ 6|6000000");
  Publish("RecvGoodsInfo", "gold_1|||€ 1");
  Clock::Advance(std::chrono::seconds(1000));
  FrameLoop::Step(0);
  EXPECT_EQ(price("gold_5"), "€ 5 5000000");
  EXPECT_EQ(price("gold_1"), "");
  // Fills gaps only: gold_5 keeps the store's price, which doesn't run out, and gold_1 gets the
  // table's.
  Publish("RecvGoodsInfoFail", "");
  EXPECT_EQ(price("gold_5"), "€ 5 5000000");
  EXPECT_EQ(price("gold_1"), "US$ 0.99 990000");
}

TEST_F(SDKManagerTest, DescribesWhatAnOrderHolds) {
  // The first charge doubles the gold pack, 500 to 1000, while the month card keeps its 300.
  SDKManager::hooks.isFirstCharge = [](int) { return true; };
  // Slots 0 and 4 hold choices 1 and 2, whose items 11:2 and 12:3 become "11,2|12,3"; slots with 0
  // are left out.
  SDKManager::hooks.chosenForBox = [](int slot) { return slot == 0 ? 1 : slot == 4 ? 2 : 0; };
  struct Case {
    int type, id;
    const char *realType, *content, *gold;
  };
  // Gold pack 6 isn't in its table, so its remark is empty apart from the type.
  for (auto [type, id, realType, content, gold] : {
           Case{2, 5, "2", "", "1000"},
           Case{2, 6, "", "", ""},
           Case{3, 5, "3", "300|1000000,5", "300"},
           Case{5, 5, "6", "1000000,5", ""},
           Case{9, 5, "16", "", ""},
           Case{12, 5, "", "", ""},
           Case{16, 5, "4", "11,2|12,3", ""},
       }) {
    pb::GetOrderIdResp order;
    order.set_type(type);
    order.set_purchaseid(id);
    Json remark = Json::parse(sdk.GetRemarkJson(order));
    EXPECT_EQ(remark["purchase_type"], std::to_string(type));
    EXPECT_EQ(remark["purchase_real_type"], realType) << type;
    EXPECT_EQ(remark["purchase_content"], content) << type;
    EXPECT_EQ(remark["purchase_gold"], gold) << type;
  }
}

TEST_F(SDKManagerTest, AsksForTheGameServerUntilItKnows) {
  account.Answer("/server/info", {.body = "no JSON"});
  const std::string url = "http://" + account.Address() + "/server/info";
  // The caller's function decides what counts as an answer, so even a reply with status 200 can
  // lead to another attempt.
  auto accept = [](const std::string& reply) { return reply == "good"; };
  auto asked = [&] { return account.Seen().size(); };
  RoutineHandle routine = startUp.StartRoutine(sdk.Get(url, accept));
  ASSERT_TRUE(StepUntil([&] { return !phone.tracked.empty(); }));
  EXPECT_EQ(phone.tracked[0]["trackEvent"], "serverListFail");
  // Four seconds aren't enough for a second attempt; the one second stepped below completes the
  // five.
  FrameLoop::Step(4);
  EXPECT_EQ(asked(), 1u) << "attempts begin at least five seconds apart";

  account.Answer("/server/info", {.body = "good"});
  FrameLoop::Step(1);
  // The routine ends by itself once a reply is accepted.
  ASSERT_TRUE(StepUntil([&] { return !routine.IsRunning(); }));
  EXPECT_EQ(asked(), 2u);
  EXPECT_EQ(phone.tracked[1]["trackEvent"], "serverListSuccess");
  EXPECT_EQ(events.back()["point_id"], "get_server_info_start");
}

TEST_F(SDKManagerTest, RemindsOfEvents) {
  struct Recorder : Notifier {
    explicit Recorder(std::map<int, LocalNotification>& waiting) : waiting(waiting) {}
    void Schedule(const LocalNotification& notification) override { waiting[notification.id] = notification; }
    void Remove(int id) override { waiting.erase(id); }
    std::map<int, LocalNotification>& waiting;
  };
  // Reminders left from an earlier run, with the event's id for its start and the negative id for
  // its end. Both have to be gone afterwards.
  std::map<int, LocalNotification> waiting{{2, {}}, {-2, {}}};
  Device::SetNotifier(std::make_unique<Recorder>(waiting));
  UseLanguage(LanguageType::EN);
  EXPECT_EQ(sent.back(), R"({"action":2001,"locale":"en_US"})");
  constexpr int kHour = 3600;
  // The leads are 3600 seconds before a start and 1800 before an end. Event 1 gets both, at 1 and
  // 4.5 hours. Event 2 begins within the lead and gets neither. Event 3 is running and gets its
  // end, at half an hour. Event 4 ends in 1200 seconds, too soon for a reminder.
  SDKManager::hooks.calendar = [] {
    return std::vector<SdkHooks::Event>{{1, kNow + 2 * kHour, kNow + 5 * kHour, "Raid"},
                                        {2, kNow + kHour / 2, kNow + 5 * kHour, "Soon"},
                                        {3, kNow - 1, kNow + kHour, "Running"},
                                        {4, kNow - 1, kNow + kHour / 3, "Ending"}};
  };
  int seeded = 0;
  // Adds the weeks up, so handing over the same data twice would give 14 instead of 7.
  SDKManager::hooks.seedEvents = [&](auto& events) { seeded += events.weeks(); };
  pb::LoginResponseMsg login;
  Dispatcher::Send("MSG_LOGIN_SUCCESS_DATA", login);
  login.mutable_activitydatainfo()->mutable_allactinfos()->set_weeks(7);
  Dispatcher::Send("MSG_LOGIN_SUCCESS_DATA", login);
  EXPECT_EQ(seeded, 7);

  Device::SetDevelopmentBuild(true);
  Dispatcher::Send("msg_load_activitylist");
  // A development build neither removes nor schedules, and it doesn't use up the one time per run.
  EXPECT_EQ(waiting.size(), 2u);
  Device::SetDevelopmentBuild(false);
  Dispatcher::Send("msg_load_activitylist");
  ASSERT_EQ(waiting.size(), 3u);
  EXPECT_EQ(waiting[1].fireTime, kNow + kHour);
  EXPECT_EQ(waiting[1].title, "Soon");
  EXPECT_EQ(waiting[1].text, "Raid starts");
  EXPECT_EQ(waiting[1].channel.id, "default_id");
  EXPECT_EQ(waiting[-1].fireTime, kNow + 9 * kHour / 2);
  EXPECT_EQ(waiting[-3].fireTime, kNow + kHour / 2);
  waiting.clear();
  Dispatcher::Send("msg_load_activitylist");
  EXPECT_TRUE(waiting.empty()) << "once a run";
  // The recorder refers to a local map, so it must not outlive the test.
  Device::SetNotifier(nullptr);
}

TEST_F(SDKManagerTest, TheLoginGoesOnOrBeginsAnew) {
  int loggedIn = 0;
  SDKManager::hooks.loggedIn = [&] { ++loggedIn; };
  // With the leading field this makes 21 fields, and the token is the one at index 18, counted
  // from 0.
  const std::string rest = "|1|2|3|4|5|6|7|8|9|10|11|12|13|14|15|16|17|token|19|20";
  Publish("RecvLoginMsg", "0" + rest);
  EXPECT_EQ(sdk.loginInfo.token, "token");
  EXPECT_EQ(sdk.loginState, "login");
  Publish("RecvLoginMsg", "1" + rest);
  EXPECT_EQ(sdk.loginState, "ChangeRole") << "another account during the game";
  // Outside the Login scene a message changes the state but doesn't call the loggedIn hook.
  EXPECT_EQ(loggedIn, 0);

  // Keeps the start-up through the change of scene; it receives the phone's messages.
  startUp.object->isLasting = true;
  // Any layout asked for is a single empty object, enough for the scene to load.
  Layout::SetSource([](auto) { return std::optional<std::string>("<Object/>"); });
  auto loading = Scenes::LoadAsync("Login");
  ASSERT_TRUE(StepUntil([&] { return loading->isDone; }));
  EXPECT_EQ(Publish("RecvLoginMsg", "1" + rest)["event"], "KeshsdkLoginSuccess");
  // In the Login scene the same message counts as a login, even with the account of the message
  // before.
  EXPECT_EQ(loggedIn, 1);
  // A point passed by the socket client ends up in analytics as well, with its place in the
  // sequence.
  GameSocketClient::hooks.passPoint("player_enter_start");
  EXPECT_EQ(events.back()["point_sort"], 140);
  Layout::ForgetAll();
}
