// The way from the first frame to the city, against every service on this machine, and what can go wrong on
// it.
#include <gmock/gmock.h>

#include "core/Login.h"
#include "core/MsgDef.h"
#include "engine/device/Display.h"
#include "engine/device/Reports.h"
#include "engine/network/Http.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "engine/values/Clock.h"
#include "engine/widgets/Button.h"
#include "net/GameSocketClient.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/Folders.h"
#include "standin/Standin.h"
#include "startup/SceneLoader.h"
#include "startup/VornSDK.h"
#include "tests/data/BundleFixture.h"
#include "ui/UIManager.h"

using testing::ElementsAre;
using State = PhoneSdk::State;

namespace {

// Seconds per frame. RunUntil moves the frozen clock by the same 50 milliseconds, so the two have
// to be changed together.
constexpr double kFrame = 0.05;

// Runs the client and the services it talks to in one process, on a clock that stands still unless
// a test moves it. Tests set the answers of the services first, call Start and then let frames
// pass with RunUntil, Run or ReachesCity.
class StartUpTest : public testing::Test {
 protected:
  StartUpTest() : standin(Folders::Bundles(), "") {
    Clock::Freeze(1'700'000'000);
    Display::Open(
        {.width = 334, .height = 188, .title = "", .isHeadless = true});  // a small one is drawn fast
    standin.Start(0);
    // Has to follow standin.Start, as the address is known only then. Every account host leads to
    // the local service, so no choice among them leaves this machine.
    NuvraSettings::accountHosts.fill(standin.account.Address());
    // Keeps the point ids of login_before events and drops all others. It holds a reference to the
    // fixture's list and not a copy, so it must not outlive the fixture.
    struct Collector : Analytics {
      explicit Collector(std::vector<std::string>& points) : points(points) {}
      void Track(const std::string& event, const Json& properties) override {
        if (event == "login_before") points.push_back(properties["point_id"]);
      }
      std::vector<std::string>& points;
    };
    Analytics::Install(std::make_unique<Collector>(points));
  }
  ~StartUpTest() override {
    // Takes the collector away while points, to which it refers, still exists: members are
    // destroyed only after this body.
    Analytics::Install(nullptr);
    Clock::Unfreeze();
  }

  void Start() {
    auto loading = Scenes::LoadAsync("Login");
    ASSERT_TRUE(RunUntil([&] { return loading->isDone; }));
    // The phone starts only when the scene is there. What it is to answer to the first login has
    // to be set before Start.
    standin.phone.Start();
  }

  // Frames of game time. Each waits until every service has had its turn, so none falls behind on a busy
  // machine.
  bool RunUntil(const std::function<bool()>& isDone, double seconds = 60) {
    // The condition is tested before the first frame, so no time passes if it is already met. The
    // limit counts game time, not real time: 60 seconds are about 1200 frames.
    for (double passed = 0; !isDone(); passed += kFrame) {
      if (passed > seconds) return false;
      HttpRequest::UpdateAll(std::chrono::milliseconds(3));
      for (Server* service :
           std::initializer_list<Server*>{&standin.account, &standin.info, &standin.bundles, &standin.game}) {
        service->Do([] {});
      }
      Clock::Advance(std::chrono::milliseconds(50));
      FrameLoop::Step(kFrame);
      const int step = Step();
      // Notes a step only when it changes, and not the 0 of a missing panel: frames with 1, 1, 3,
      // 3, 2 are kept as 1, 3, 2.
      if (step > 0 && (steps.empty() || steps.back() != step)) steps.push_back(step);
    }
    return true;
  }
  // The condition is never met, so RunUntil always goes to its limit; its false means nothing
  // here.
  void Run(double seconds) {
    RunUntil([] { return false; }, seconds);
  }
  // 0 stands for no loading panel, so Step() > 0 means that a login is under way and Step() == 0
  // that it is over.
  static int Step() {
    const VornSDK* startUp = VornSDK::instance();
    return startUp && startUp->loadingProcessGa ? startUp->loadingProcessGa->Progress() : 0;
  }
  static bool IsInCity() { return !VornSDK::instance()->loadingProcessGa && Scenes::Current() == "City"; }
  // Asks the engine and the SceneLoader both, as the loader's own name for the scene may change at
  // another moment than the engine's.
  bool ReachesCity(double seconds = 60) {
    return RunUntil([] { return IsInCity() && SceneLoader::instance().CurSceneName == "City"; }, seconds);
  }

  // The player puts the game aside and comes back.
  static void LeaveFor(int seconds) {
    FrameLoop::SendFocus(false);
    Clock::Advance(std::chrono::seconds(seconds));
    FrameLoop::SendFocus(true);
  }

  // What the server-information service says from now on.
  void AnswerInfo(const Json& changes = Json::object()) {
    Json reply{
        {"server_id", 7}, {"server_ip", "127.0.0.1"}, {"server_port", standin.game.Port()}, {"isUpgrade", 0}};
    reply.update(changes);
    standin.info.Answer("/server/info", {.body = reply.dump()});
  }
  // An object that exists but is inactive counts as not shown.
  static SceneObject* Shown(const char* name) {
    SceneObject* found = SceneObject::Find(name);
    return found && found->IsActive() ? found : nullptr;
  }
  static void Tap(const char* name) {
    SceneObject* button = Shown(name);
    ASSERT_TRUE(button) << name;
    button->InChildren<Button>()->Click();
  }
  // An empty string may also mean that the object isn't shown at all.
  static std::string TextOf(const char* name) {
    return Shown(name) ? Shown(name)->InChildren<Label>()->Text() : "";
  }

  Standin standin;
  std::vector<std::string> points;  // of the start-up that analytics heard of
  std::vector<int> steps;           // that the loading panel has shown
};

}  // namespace

TEST_F(StartUpTest, GoesThroughAllStepsToTheCityAndAgainForANewLogin) {
  Start();
  EXPECT_EQ(TextOf("AccountId"), "");
  ASSERT_TRUE(ReachesCity());
  // Two steps may pass in one frame; they never come in another order.
  const std::vector<int> chain{1, 3, 2, 4, 5, 6, 7, 8, 9, 10};
  // Each search begins where the last one ended, so steps may be left out but not turned round: 1,
  // 3, 4 passes without the 2, while 1, 2, 3 fails, since 3 stands before 2 in the chain.
  auto next = chain.begin();
  for (int step : steps) {
    next = std::find(next, chain.end(), step);
    EXPECT_NE(next, chain.end()) << "step " << step;
  }
  EXPECT_EQ(steps.front(), 1);
  EXPECT_EQ(steps.back(), 10);
  EXPECT_THAT(points,
              ElementsAre("start_sdk", "get_firebase_token", "get_sdk_account_complete", "downloading_start",
                          "parse_asset_start", "parse_asset_complete", "downloading_complete",
                          "load_game_configuration_start", "load_game_configuration_complete", "lua_vm_start",
                          "lua_vm_complete", "get_server_info_start", "get_server_info_complete",
                          "player_enter_start", "loading_player_data_complete", "loading_game_scene_start",
                          "loading_game_scene_complete"));
  EXPECT_TRUE(Login::instance().havedLogin);
  EXPECT_GT(Login::instance().UserID(), 0);
  Run(2);
  EXPECT_THAT(standin.game.Seen(), testing::IsSupersetOf<int>({ProtoDef::LOGINREQ, ProtoDef::ServerList,
                                                               ProtoDef::LOGIN_SUCCESSFUL}));
  EXPECT_FALSE(Shown("LoadingScenePanel"));

  // The address of the new answer counts, but the first server's id.
  const int firstId = VornSDK::instance()->ServerID;
  AnswerInfo({{"server_id", firstId + 1}});
  steps.clear();
  GameSocketClient::instance().ReLogin("test");
  ASSERT_TRUE(RunUntil([] { return Step() > 0; }));
  // The old scene stays while the new login has begun.
  EXPECT_EQ(Scenes::Current(), "City");
  ASSERT_TRUE(ReachesCity());
  // A new login leaves out step 1 and begins with 3 and 2. steps was cleared before, so these are
  // its own.
  EXPECT_EQ(steps[0], 3);
  EXPECT_EQ(steps[1], 2);
  EXPECT_EQ(steps.back(), 10);
  EXPECT_EQ(VornSDK::instance()->ServerID, firstId);
  EXPECT_EQ(VornSDK::instance()->tempServerId, firstId + 1);
}

TEST_F(StartUpTest, SurvivesServicesThatFailForAWhile) {
  AnswerInfo();
  standin.account.FailWith(500);
  // An error holds for one login, and the client has to try again by itself; after a cancelled one
  // it would wait for the player.
  standin.phone.AnswerNext(PhoneSdk::Login, State::Error);
  standin.info.Answer("/server/info", {.body = "<html>"});
  Start();
  Run(3);
  EXPECT_EQ(Step(), 1);
  EXPECT_GE(standin.account.Seen().size(), 3u);  // once a second
  const std::string silent = InitGameProcessPanel::GetProcessStr("server.silent");
  EXPECT_NE(TextOf("processTip"), silent);
  // Together with the three seconds before, ten have passed without a good answer; only by then
  // does the tip speak of a silent server.
  Run(7);
  EXPECT_EQ(TextOf("processTip"), silent);

  standin.account.FailWith(0);
  // The account service works again except for this one path, so the start gets past step 1 and
  // stays at step 2.
  standin.account.Answer("/passport/vorn/client/login", {.status = 500});
  ASSERT_TRUE(RunUntil([] { return Step() == 2; }));
  Run(4);
  EXPECT_EQ(Step(), 2);
  EXPECT_NE(TextOf("processTip"), silent);
  // An answer with an error code is no silence: its own message is shown to the player.
  standin.account.Answer("/passport/vorn/client/login",
                         {.body = R"({"code":3,"message":"locked","data":""})"});
  Run(4);
  EXPECT_EQ(Step(), 2);
  EXPECT_EQ(TextOf("processTip"), "locked");
  standin.account.Answer("/passport/vorn/client/login",
                         {.body = R"({"code":0,"message":"","data":{"uid":"player-1"}})"});

  ASSERT_TRUE(RunUntil([this] { return !standin.info.Seen().empty(); }));
  // Requests go out at about 0, 5 and 10 seconds, which makes three within eleven.
  Run(11);
  EXPECT_EQ(Step(), 7);
  auto asked = standin.info.Seen();
  EXPECT_EQ(asked.size(), 3u);  // no sooner than every five seconds
  // A repeated request carries the time of the first one, not its own.
  EXPECT_EQ(asked[0].query["time"], asked[1].query["time"]);

  // A port of 0 and, below, an empty ip arrive as proper answers but name no server, so the client
  // has to keep asking at step 7.
  AnswerInfo({{"server_port", 0}});
  Run(6);
  AnswerInfo({{"server_ip", ""}});
  Run(6);
  EXPECT_EQ(Step(), 7);

  AnswerInfo();
  standin.info.SetBadDay({.late = true});
  Run(12);
  EXPECT_EQ(Step(), 7);
  standin.info.SetBadDay({});
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, ACancelledLoginWaitsForThePlayer) {
  standin.phone.AnswerNext(PhoneSdk::Login, State::Cancel);
  Start();
  ASSERT_TRUE(RunUntil([] { return Step() == 2; }));
  Run(5);
  EXPECT_EQ(Step(), 2);
  // The phone reports a login that the client hasn't asked for again; this message alone has to
  // set the start going.
  standin.phone.Send(PhoneSdk::Login, State::Success, {{"uid", "player-2"}, {"token", "ticket-player-2"}});
  EXPECT_TRUE(ReachesCity());
  EXPECT_EQ(VornSDK::instance()->Account, "player-2");
}

TEST_F(StartUpTest, UnreachableBundlesAskThePlayerToTryAgain) {
  standin.bundles.SetBadDay({.refuse = true});
  Start();
  ASSERT_TRUE(RunUntil([] { return Shown("NetConfirmPanel") != nullptr; }));
  EXPECT_EQ(TextOf("title"), "Network error");
  // The service has to be back before the tap, as the tap starts the new try.
  standin.bundles.SetBadDay({});
  Tap("LabBtn");
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, AGameServerThatIsGoneAsksThePlayerToTryAgain) {
  standin.game.SetBadDay({.refuse = true});
  Start();
  // Giving up on the game server may take longer than the usual 60 seconds.
  ASSERT_TRUE(RunUntil([] { return Shown("NetConfirmPanel") != nullptr; }, 100));
  EXPECT_EQ(Step(), 8);
  standin.game.SetBadDay({});
  Tap("LabBtn");
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, ARefusedLoginTellsWhyAndTriesAgain) {
  standin.game.SpoilNext(ProtoDef::LOGINREQ, {.status = 1});
  Start();
  ASSERT_TRUE(RunUntil([] { return Shown("NetConfirmPanel") != nullptr; }));
  EXPECT_EQ(Step(), 9);
  // The status is also the key of the text: status 1 shows what the language has under "1".
  EXPECT_NE(TextOf("LabDes").find(Language::GetLang("1")), std::string::npos);
  Tap("LabBtn");
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, AClientThatIsTooOldGoesNoFurther) {
  // Counts log lines with the download address, which is how the test sees that it was opened.
  LogLines log;
  // A profile without content holds the client at step 1, so the need for a download can be set by
  // hand and reported through the callback.
  standin.account.Answer("/passport/vorn/client/profile", {.body = "{}"});
  Start();
  Run(2);
  NuvraSettings::isNeedDownload = true;
  NuvraSettings::downloadUrl = "file:///no-web-address";
  VornSDK::instance()->OnClientInitCallback(NuvraConsts::State::SUCCESS, "");
  Run(2);
  // An absence as long as this would otherwise bring a new login. Here it must neither start one
  // nor open the address a second time.
  LeaveFor(1500);
  Run(2);
  EXPECT_EQ(log.Count("no-web-address"), 1);
  EXPECT_EQ(Step(), 1);
  Tap("LabBtn");
  Run(1);
  EXPECT_EQ(log.Count("no-web-address"), 2);
  EXPECT_TRUE(Shown("NetConfirmPanel")) << "the way to the new one stays";
}

TEST_F(StartUpTest, NoticesOfTheServerInformation) {
  // What the service says, which buttons are then shown, which one is tapped and whether the city
  // follows. With tapped null there is no notice, and the start just stays at step 7.
  struct Case {
    Json info;
    std::vector<const char*> buttons;
    const char* tapped;
    bool reachesCity;
  };
  const Case cases[] = {
      {{{"isUpgrade", 1}}, {"btnConfirm"}, "btnConfirm", true},
      {{{"isUpgrade", 2}, {"upgrade_url", "no-web-address"}}, {"btnConfirm"}, "btnConfirm", false},
      {{{"isUpgrade", 4}}, {"btnClose", "btnConfirm", "btnCancel"}, "btnClose", true},
      {{{"isUpgrade", 9}}, {}, nullptr, false},
  };
  bool isFirst = true;
  for (const Case& one : cases) {
    SCOPED_TRACE(one.info.dump());
    AnswerInfo(one.info);
    // Counted before the login begins, so that the wait below is for the request of this case and
    // not for one of an earlier case.
    const size_t asked = standin.info.Seen().size();
    // std::exchange gives the old value, so only the first case goes through Start; the others log
    // in again from wherever the last one stopped.
    if (std::exchange(isFirst, false)) {
      Start();
    } else {
      VornSDK::instance()->OnReLoginIn("next case");
    }
    ASSERT_TRUE(RunUntil([&] { return standin.info.Seen().size() > asked; }));
    Run(1);
    EXPECT_EQ(Step(), 7);
    for (const char* name : {"btnClose", "btnConfirm", "btnCancel"}) {
      // Without the string_view, count would compare the addresses of the texts and not the texts.
      EXPECT_EQ(Shown(name) != nullptr, std::ranges::count(one.buttons, std::string_view(name)) == 1) << name;
    }
    if (!one.tapped) continue;
    EXPECT_EQ(TextOf("lblTitle"), "no title");
    EXPECT_EQ(TextOf("lblContent"), "no message");
    Tap(one.tapped);
    EXPECT_EQ(ReachesCity(5), one.reachesCity);
    EXPECT_EQ(Shown("AlertPanel") != nullptr, !one.reachesCity);
  }
}

TEST_F(StartUpTest, MaintenanceEndsWithANewStart) {
  AnswerInfo({{"isUpgrade", 3}, {"maintaince_time", 15}, {"title", "Service"}});
  Start();
  ASSERT_TRUE(RunUntil([] { return Shown("AlertPanel") != nullptr; }));
  EXPECT_EQ(TextOf("lblDesc"), "The server is being serviced. It is back in 00:00:15.");
  // Half a second past the fifth, so the check doesn't fall on the moment when the shown number
  // changes.
  Run(5.5);
  EXPECT_EQ(TextOf("lblDesc"), "The server is being serviced. It is back in 00:00:10.");
  Tap("btnConfirm");
  // The service is well again, but it isn't asked before the countdown ends: of 15 seconds about
  // 5.5 have passed, so 8 more are too few and another 20 are enough. The tap doesn't shorten the
  // wait.
  AnswerInfo();
  EXPECT_FALSE(ReachesCity(8));
  EXPECT_TRUE(ReachesCity(20));
}

TEST_F(StartUpTest, AMaintenanceThatOverrunsIsAskedAfterNowAndThen) {
  AnswerInfo({{"isUpgrade", 3}, {"maintaince_time", 0}});
  Start();
  // With no time left to count down, the client asks a second time by itself. After that it must
  // hold back for at least eight seconds, though it still has to ask again within the minute.
  ASSERT_TRUE(RunUntil([this] { return standin.info.Seen().size() == 2; }));
  Run(8);
  EXPECT_EQ(standin.info.Seen().size(), 2u);
  AnswerInfo();
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, ComingBackAfterALongTimeIsANewLogin) {
  Start();
  ASSERT_TRUE(ReachesCity());
  // Exactly 1200 seconds don't bring a new login yet; 1201 do.
  LeaveFor(1200);
  EXPECT_FALSE(RunUntil([] { return Step() > 0; }, 1));
  LeaveFor(1201);
  EXPECT_TRUE(RunUntil([] { return Step() > 0; }, 1));
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, ComingBackBeforeTheProfileIsThereWaitsOn) {
  standin.account.FailWith(500);
  Start();
  Run(2);
  // Longer than the 1200 seconds after which a new login is due, but the first hasn't got past its
  // profile, so it has to go on from there.
  LeaveFor(1500);
  Run(2);
  EXPECT_EQ(Step(), 1);
  standin.account.FailWith(0);
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, ANewLoginTakesAnOpenNoticeAway) {
  AnswerInfo({{"isUpgrade", 3}, {"maintaince_time", 20}});
  Start();
  ASSERT_TRUE(RunUntil([] { return Shown("AlertPanel") != nullptr; }));
  // Set before the player comes back, so the new login finds an open server while the old notice
  // is still up.
  AnswerInfo();
  LeaveFor(1500);
  ASSERT_TRUE(ReachesCity());
  EXPECT_FALSE(Shown("AlertPanel"));
  // The old notice's countdown must have been stopped with it, or it would start another login out
  // of the city.
  Run(20);  // to the end of its countdown
  EXPECT_TRUE(IsInCity());
}

TEST_F(StartUpTest, ANewLoginKeepsItsPanelWhileCloudsClose) {
  Start();
  ASSERT_TRUE(ReachesCity());
  SceneLoader::instance().LoadAsync("City");
  // Long enough for the switch to have begun, but too short for the clouds to have closed.
  Run(0.2);
  GameSocketClient::instance().ReLogin("test");
  ASSERT_TRUE(RunUntil([] { return Step() > 0; }));
  ASSERT_TRUE(RunUntil([] { return Step() == 0; }));
  // The panel went only after its last step, so the scene switch under way didn't take it along.
  EXPECT_EQ(steps.back(), 10);
  EXPECT_TRUE(ReachesCity());
}

TEST_F(StartUpTest, AnotherDevicesLoginIsAskedAboutAlsoDuringASceneSwitch) {
  Start();
  ASSERT_TRUE(ReachesCity());
  Run(3);
  for (bool isSwitching : {false, true}) {
    SCOPED_TRACE(isSwitching);
    standin.game.SpoilNext(ProtoDef::RoleList, {.status = 1001, .isLast = true});
    if (isSwitching) SceneLoader::instance().LoadAsync("City");
    NetworkService::GameClientSend(ProtoDef::RoleList, pb::EmptyReq());
    ASSERT_TRUE(RunUntil([] { return Shown("NetConfirmPanel") != nullptr; }));
    // The question waits for the player: for 20 seconds the client must neither drop it nor try to
    // reconnect on its own.
    Run(20);
    EXPECT_TRUE(Shown("NetConfirmPanel"));
    EXPECT_EQ(std::ranges::count(standin.game.Seen(), ProtoDef::C2S_ReConnect), 0);
    Tap("LabBtn");
    ASSERT_TRUE(RunUntil([] { return Step() > 0; }));
    ASSERT_TRUE(ReachesCity());
    // Lets the login settle before the next round spoils another answer.
    Run(3);
  }
}

TEST_F(StartUpTest, AnotherAccountOfThePhoneLogsInAnew) {
  Start();
  ASSERT_TRUE(ReachesCity());
  // The phone reports the account as used already, and the client has to answer that with a new
  // login.
  standin.phone.AnswerNext(PhoneSdk::Bind, State::Used);
  VornSDK::instance()->SdkBindClassic();
  ASSERT_TRUE(RunUntil([] { return Step() > 0; }));
  ASSERT_TRUE(ReachesCity());
  const auto seen = standin.game.Seen();
  EXPECT_EQ(std::ranges::count(seen, ProtoDef::BIND_ACCOUNT), 1);
  // One login from the start and one after the binding. The seconds that follow show that no third
  // one comes.
  EXPECT_EQ(std::ranges::count(seen, ProtoDef::LOGINREQ), 2);
  Run(3);
  EXPECT_TRUE(IsInCity());
}
