/*
 * Drives the account and store bridge from both ends: a simulated phone on one side, a local HTTP
 * server as the account service on the other. A call on the start-up becomes a JSON message in
 * "sent" or a request in account.Seen(), and the answer comes back as a line that Hears waits for.
 * Settings for the phone have to be made before Init, which starts it, waits for the profile and
 * empties "sent". The last two tests need neither side and check locales and query texts directly.
 */
#include "sdk/nuvra/ChannelRecords.h"
#include "sdk/nuvra/NuvraFormatUtils.h"
#include "sdk/nuvra/NuvraHelper.h"
#include "sdk/nuvra/NuvraNative.h"
#include "sdk/nuvra/NuvraNetUtils.h"
#include "standin/Folders.h"
#include "tests/sdk/PhoneFixture.h"

// SDKManagerTest.cpp uses StartUp as well and has no registration of its own.
REGISTER_COMPONENT(StartUp)

namespace {

using SdkType = NuvraConsts::SdkType;
using Request = NuvraConsts::Request;

class AccountSdkTest : public PhoneFixture {
 protected:
  // Has to come before Init, because the bridge takes these settings over at the first start and
  // keeps them.
  void UseStore(SdkType type) {
    phone.settings["sdkType"] = static_cast<int>(type);
    phone.settings["channelAppId"] = "store app";
  }
  VornPlayer& Player() { return NuvraHelper::GetInstance().GetCurrentPlayer(); }
};

}  // namespace

TEST_F(AccountSdkTest, LogsInAndKeepsTheTicketToItself) {
  std::string log;
  // Subscribed before Init, so the check at the end covers the log of the good login as well as
  // that of the broken texts.
  int subscription = Log::Subscribe([&](auto& text, auto&, auto) { log += text + "\n"; });
  phone.settings["package"] = "two words";
  Init();
  EXPECT_EQ(NuvraSettings::locale, "en_US");
  EXPECT_EQ(NuvraSettings::channel, "local");
  startUp.SdkLoginClassic(2);
  EXPECT_EQ(sent.at(0), R"({"action":1001,"loginType":"classic","loginMode":2,"accountType":""})");
  EXPECT_TRUE(Hears("login 0 player-1 0 Player"));
  EXPECT_TRUE(Hears("login server 0 0"));
  EXPECT_EQ(account.Seen().back().query["ticket"], "ticket-player-1");
  // The space has become a plus sign before the escaping, so the service still finds a plus after
  // decoding.
  EXPECT_EQ(account.Seen().back().query["package"], "two+words");
  EXPECT_EQ(Player().account, "ticket-player-1");
  EXPECT_TRUE(startUp.IsHavePlayerRecord());

  // Both texts break off inside a string. The log may say that they can't be read, but must not
  // quote them, as they hold the ticket.
  PhoneChannel::Deliver("VornSDK", "OnHandleNativeMessage", R"({"action":1001,"token":"ticket-x)");
  account.Answer("/passport/vorn/client/login", {.body = R"({"data":"ticket-x)"});
  startUp.SdkLoginClassic(2);
  // State 2 with code -1 stands for a reply that arrived but couldn't be parsed.
  EXPECT_TRUE(Hears("login server 2 -1"));
  EXPECT_NE(log.find("can't be read"), std::string::npos);
  EXPECT_EQ(log.find("ticket-"), std::string::npos);
  Log::Unsubscribe(subscription);
}

TEST_F(AccountSdkTest, TellsOfEveryRefusal) {
  account.Answer("/passport/vorn/client/profile", {.body = R"({"passporturl":"somewhere"})"});
  phone.Start();
  EXPECT_TRUE(Hears("profile 2")) << "a profile without its other keys";
  // A profile that lacks keys is refused as a whole; the address it did bring isn't taken over.
  EXPECT_EQ(NuvraSettings::passportUrl, "");
  account.FailWith(503);
  startUp.ClientRequestProfile();
  EXPECT_TRUE(Hears("profile 2"));
  account.FailWith(0);
  NuvraHelper& helper = NuvraHelper::GetInstance();
  // No profile was accepted, so the test sets the address and path that it would have brought.
  NuvraSettings::passportUrl = account.Address();
  NuvraSettings::loginUri = "/login";

  phone.AnswerNext(PhoneSdk::Login, PhoneSdk::State::Cancel);
  startUp.SdkLoginLightly("3");
  EXPECT_EQ(sent.back(), R"({"action":1001,"loginType":"lightly","loginMode":"","accountType":"3"})");
  // The three trailing spaces belong to an empty uid, account type and nickname.
  EXPECT_TRUE(Hears("login 1   "));
  helper.RequestVornClientLoginServer();
  // Nothing is served at /login yet, and the HTTP status is passed on as the code.
  EXPECT_TRUE(Hears("login server 2 404"));
  // The data is JSON inside a JSON string. Its account is empty, so the player's account is taken
  // from "passport".
  account.Answer("/login",
                 {.body = R"({"code":5,"message":"","data":"{\"account\":\"\",\"passport\":\"p\"}"})"});
  helper.RequestVornClientLoginServer();
  EXPECT_TRUE(Hears("login server 0 5")) << "the code tells of the refusal";
  EXPECT_EQ(Player().account, "p");
  account.SetBadDay({.refuse = true});
  account.DropConnections();
  helper.RequestVornClientLoginServer();
  // Without a connection there is no HTTP status, and the code is 0.
  EXPECT_TRUE(Hears("login server 2 0"));
}

TEST_F(AccountSdkTest, EachReplyAnswersItsOwnRequest) {
  Init();
  // Delayed replies keep both requests under way at once, so a reply handed to the wrong callback
  // would show.
  account.SetBadDay({.late = true});
  startUp.ClientRequestProfile();
  startUp.ClientPayBuildChannel();
  account.SetBadDay({});
  EXPECT_TRUE(Hears("profile 0"));
  EXPECT_TRUE(Hears("prices 0 2 0 0"));
}

TEST_F(AccountSdkTest, ReadsWhatThePhoneSends) {
  Init();
  const std::string url = NuvraSettings::passportUrl;
  struct Case {
    const char *message, *heard;
  };
  // A missing state counts as 2, and numbers are also accepted as text. A missing isShow means
  // true, while the text "False" means false.
  for (auto [message, heard] : {
           Case{R"({"action":1001,"state":0})", "login 0   "},
           Case{R"({"action":1001})", "login 2   "},
           Case{R"({"action":"1005","state":"0"})", "button 0 true"},
           Case{R"({"action":1005,"state":0,"isShow":"False"})", "button 0 false"},
           Case{R"({"action":1008,"state":3,"accountType":5,"nickName":"A"})", "bind 3 5 A"},
       }) {
    PhoneChannel::Deliver("VornSDK", "OnHandleNativeMessage", message);
    EXPECT_TRUE(Hears(heard)) << message;
  }
  // Hears removes just the line it finds, so others may be left from the messages above.
  startUp.heard.clear();
  // Neither unreadable texts nor messages without the needed keys may reach a callback or change
  // the address.
  for (const char* message : {"", "[]", "{}", R"({"action":1010,"state":0})", R"({"action":9000})"}) {
    startUp.OnHandleNativeMessage(message);
  }
  EXPECT_TRUE(startUp.heard.empty());
  EXPECT_EQ(NuvraSettings::passportUrl, url);
  startUp.OnHandleNativeMessage(R"({"action":9000,"passportUrl":"https://other"})");
  EXPECT_EQ(NuvraSettings::passportUrl, "https://other");

  phone.settings["clientVersion"] = "9.9.9";
  phone.Start();
  EXPECT_TRUE(Hears("profile 0")) << "a second start asks anew";
  EXPECT_EQ(NuvraSettings::clientVersion, "1.0.0") << "and keeps the first settings";
}

TEST_F(AccountSdkTest, BuysFromTheOwnStore) {
  Init();
  startUp.SdkPurchase("");
  startUp.SdkPurchase("[1]");
  startUp.SdkPurchase(R"({"productId":"p","roleLevel":"high"})");
  // Empty text, a list and a level that isn't a number are all dropped before the phone hears of
  // them.
  EXPECT_TRUE(sent.empty());
  // The product alone is enough; the expected text shows the value that each missing key gets.
  startUp.SdkPurchase(R"({"productId":"p"})");
  EXPECT_EQ(sent.at(0),
            R"({"action":1006,"amount":"0","productId":"p","productName":"game_coin","orderInfo":"",)"
            R"("serverId":"0","roleId":"0","roleLevel":1,"vipLevel":0,"isSubscription":false,"extra":""})");
  EXPECT_TRUE(Hears("purchase 0 "));
  phone.AnswerNext(PhoneSdk::Purchase, PhoneSdk::State::Error);
  // SdkSubscribe overrules the false in the order.
  startUp.SdkSubscribe(R"({"productId":"p","isSubscription":false})");
  EXPECT_NE(sent.at(1).find(R"("isSubscription":true)"), std::string::npos);
  EXPECT_TRUE(Hears("purchase 2 the store refused"));

  account.Answer("/passport/vorn/client/price",
                 {.body = R"({"subscriptionPrices":"[{\"priceCode\":\"p\"}]"})"});
  // The price list names "p" as a subscription. From then on an order for it counts as one unless
  // the order itself says otherwise.
  startUp.ClientPayBuildChannel();
  ASSERT_TRUE(Hears("prices 0 0 0 1"));
  startUp.SdkPurchase(R"({"productId":"p"})");
  startUp.SdkPurchase(R"({"productId":"p","isSubscription":false})");
  EXPECT_NE(sent.at(2).find(R"("isSubscription":true)"), std::string::npos);
  EXPECT_NE(sent.at(3).find(R"("isSubscription":false)"), std::string::npos);
}

TEST_F(AccountSdkTest, OtherStoresNeedAnOrderOfTheAccountService) {
  UseStore(SdkType::QiHu360);
  Init();
  account.SetBadDay({.late = true});
  startUp.SdkPurchase(R"({"productId":"first","orderInfo":"1"})");
  startUp.SdkPurchase(R"({"productId":"second","orderInfo":"2","isSubscription":true})");
  account.SetBadDay({});
  // Hears takes out the line it finds, so the second call needs a second purchase.
  ASSERT_TRUE(Hears("purchase 0 ") && Hears("purchase 0 "));
  // The replies may arrive in either order. The texts are alike up to the product, so sorting puts
  // "first" before "second".
  std::sort(sent.begin(), sent.end());
  auto first = Json::parse(sent.at(0)), second = Json::parse(sent.at(1));
  EXPECT_EQ(first["productId"], "first");
  // The game's order "1" went to the account service, and its "trade-1" takes that place in the
  // message to the store.
  EXPECT_EQ(first["orderInfo"], "trade-1");
  EXPECT_EQ(second["orderInfo"], "trade-2");
  EXPECT_EQ(second["isSubscription"], true);
  // The extra data is JSON written into a string, so it has to be parsed a second time.
  EXPECT_EQ(Json::parse(first["extra"].get<std::string>()).dump(),
            R"({"channelUid":"","serverName":"","roleName":"","rate":"100","balance":"0","guildName":"无"})");

  account.Answer("/passport/vorn/client/trade", {.body = ""});
  startUp.SdkPurchase(R"({"productId":"third"})");
  EXPECT_TRUE(Hears("purchase 2 Trade Error From Nuvra"));
  account.FailWith(500);
  startUp.SdkPurchase(R"({"productId":"third"})");
  EXPECT_TRUE(Hears("purchase 2 Trade Error From Nuvra"));
  // Neither an empty reply nor a failed request lets an order through to the store.
  EXPECT_EQ(sent.size(), 2u);
}

TEST_F(AccountSdkTest, ChecksRealNamesInChina) {
  startUp.SdkCheckRealname();
  // Before the start no check is sent.
  EXPECT_TRUE(sent.empty());
  phone.settings["serverType"] = 1;
  UseStore(SdkType::XiaoMi);
  Init();
  // Lets StartUp pass the login reply on to NuvraManager, which then asks for the check with the
  // uid from that reply.
  startUp.checksRealname = true;
  account.Answer("/passport/vorn/client/login", {.body = R"({"data":{"uid":"u","adult":"408"}})"});
  startUp.SdkLoginClassic(2);
  EXPECT_TRUE(Hears("real name 0"));
  EXPECT_EQ(sent.back(), R"({"action":1014,"channelUid":"u"})");
  NuvraSettings::sdkType = SdkType::VORN;
  // The action depends on the store: 1014 for the one set before, 1013 for VORN.
  startUp.SdkCheckRealname();
  EXPECT_EQ(sent.back(), R"({"action":1013,"channelUid":"u"})");
}

TEST_F(AccountSdkTest, RoleDataTakesTheFormOfTheStore) {
  const std::string role = R"({"serverId":7,"eventMoment":"login"})";
  struct Case {
    SdkType store;
    const char* event;
    std::string data, sentData;
  };
  // Only this event at this store is rewritten: serverId 7 becomes area "7", and missing values
  // get defaults. An object without keys passes unchanged, as do other events and stores.
  for (auto& [store, event, data, sentData] : {
           Case{SdkType::HuaWei, "CHANNEL_UPDATE_ROLE_DATA", role,
                R"({"eventMoment":"login","area":"7","role":"","rank":"1","sociaty":"无"})"},
           Case{SdkType::HuaWei, "other", role, role},
           Case{SdkType::HuaWei, "CHANNEL_UPDATE_ROLE_DATA", "{}", "{}"},
           Case{SdkType::XiaoMi, "CHANNEL_UPDATE_ROLE_DATA", role, role},
       }) {
    NuvraSettings::sdkType = store;
    startUp.SdkTrackEventCustom(event, data);
    // Compares parsed values, so spacing in the text doesn't matter.
    EXPECT_EQ(Json::parse(phone.tracked.back()["trackData"].get<std::string>()), Json::parse(sentData));
  }
}

TEST_F(AccountSdkTest, PasswordsGoOutEncipheredOnly) {
  Init();
  NuvraHelper& helper = NuvraHelper::GetInstance();
  helper.tempUserAccount = "Ann";
  helper.tempPassword = "secret";
  // The library in the test folder reverses a text, which makes it visible whether the password
  // passed through it.
  NuvraNative::library = Folders::Build() + "/tests/libNuvraNative.so";
  // Plays the successful answer to a registration, after which the helper logs in with the stored
  // account and password.
  helper.HandlePlatformResult(Request::SDK_REGISTER_MAIL, 200, "{}");
  EXPECT_TRUE(Hears("login 0 Ann 0 "));
  // Request 0 was the profile asked for by Init, so the login is request 1.
  EXPECT_EQ(account.Seen().at(1).query["password"], "terces");
}

TEST(NuvraFormatUtils, FindsTheGamesLocale) {
  struct Case {
    const char *device, *locale;
  };
  NuvraSettings::serverType = NuvraConsts::ServerType::SANDBOX;
  // For Chinese the region decides: HK and MO give zh_TW even with a script tag, while Hant with
  // CN gives zh_CN. A pair the game lacks, such as en_ID, falls back to its language.
  for (auto [device, locale] :
       {Case{"zh_HK", "zh_TW"}, Case{"zh_Hant_MO", "zh_TW"}, Case{"zh_Hant_CN", "zh_CN"}, Case{"zh", "zh_CN"},
        Case{"en_ID", "en_US"}, Case{"pt_BR", "pt_BR"}}) {
    EXPECT_EQ(NuvraFormatUtils::GetGameLocale(device), locale) << device;
  }
  NuvraSettings::serverType = NuvraConsts::ServerType::CN;
  // On the CN server the device's language has no say.
  EXPECT_EQ(NuvraFormatUtils::GetGameLocale("pt_BR"), "zh_CN");
}

TEST(NuvraNetUtils, WritesTheQueriesAsTheServiceExpectsThem) {
  NuvraSettings::accountHosts[0] = "account.test";
  // A space turns into a plus sign first and is then escaped like a real one, so both end as %2b.
  // The hex digits are lower case, and é is escaped as its two UTF-8 bytes.
  NuvraSettings::package = "a+b c/é";
  NuvraSettings::vornAppId = "own";
  const std::string profile = NuvraNetUtils::GetVornClientProfileUrl();
  EXPECT_TRUE(
      profile.starts_with("http://account.test/passport/vorn/client/profile?package=a%2bb%2bc%2f%c3%a9&"
                          "game=&channel=&clientVersion=&"));
  EXPECT_TRUE(profile.ends_with("&adid=&appId=own&format=JSON"));

  NuvraSettings::passportUrl = "pass.test";
  NuvraSettings::loginUri = "/login";
  NuvraSettings::channelAppId = "store";
  VornPlayer player;
  player.token = "t";
  player.uid = "u";
  // With the own store the login carries the ticket but neither appId nor uid; another store adds
  // both, and playerLevel is sent as "level".
  EXPECT_TRUE(
      NuvraNetUtils::GetVornClientLoginServerUrl(player, {}).ends_with("&adid=&ticket=t&format=JSON"));
  NuvraSettings::sdkType = SdkType::HuaWei;
  EXPECT_TRUE(NuvraNetUtils::GetVornClientLoginServerUrl(player, {{"playerLevel", 3}})
                  .ends_with("&adid=&appId=store&ticket=t&uid=u&level=3&ext=&format=JSON"));
  EXPECT_TRUE(NuvraNetUtils::GetVornClientPayTradeUrl(player, "o").ends_with("&uid=u&cpOrder=o"));

  NuvraSettings::accountHosts[0] = "https://account.test";
  // An address without a scheme takes the one of the account host; a scheme of its own is kept.
  EXPECT_EQ(NuvraNetUtils::ServiceUrl("pass.test"), "https://pass.test") << "no ticket leaves in the clear";
  EXPECT_EQ(NuvraNetUtils::ServiceUrl("http://pass.test"), "http://pass.test");
}
