#include "net/GameSocketClient.h"

#include <gtest/gtest.h>

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "engine/values/Clock.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/Network.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "standin/GameServer.h"
#include "startup/Game.h"
#include "tests/data/TableFixture.h"
#include "tests/net/FarEnd.h"

namespace {

constexpr const char* kToken = "a token nobody may read";

// Each test runs in a process of its own, so that the managers are new.
class GameSocketClientTest : public testing::Test {
 protected:
  // The hooks, tables, language and listeners are set up before the server starts and before a
  // test can connect, so nothing the client tells in a test is missed.
  GameSocketClientTest() {
    Clock::Freeze(1'700'000'000, std::chrono::hours(2));
    Game::instance().object->DestroyNow();  // no other manager comes up and asks for something
    FrameLoop::Step(0);
    auto& hooks = GameSocketClient::hooks;
    hooks.describePlayer = [](pb::LoginReq& request) {
      request.set_uuid("player");
      request.set_sign(kToken);
      request.set_pushtoken(kToken);
    };
    // The action is only kept here; it runs when a test calls Confirm.
    hooks.openConfirm = [this](auto& title, auto& text, auto action) {
      dialog = title + "/" + text;
      confirm = action;
    };
    hooks.isConfirmOpen = [this] { return !dialog.empty(); };
    hooks.showReceiveWaiting = [this](bool isOpen) { isWaiting = isOpen; };
    // The quit list also holds a word and a number too large for the 16-bit statuses used here;
    // status 20 must work beside them. Of the statuses refused below, only 31 has a text of its
    // own.
    LoadTables({{"ConfParameter", "Id\tValue\nErrorCodeQuit\t20,x,99999,21\nErrorCodeRelogin\t21,22\n"},
                {"ConfLanguage", "Id\tEN\n31\tNo gold\n"}});
    Language::instance().SetType(LanguageType::EN);
    Language::instance().RefreshMyDict();
    Preferences::Open(TestFolder().string() + "/preferences.json");
    for (const char* type : {"MSGP_", "MSGP_1", "MSG_LOADING_OK", "MSG_NET_STATUSERROR", "MSG_RELOGIN_CLIENT",
                             "MSG_LOG_UIMSG"}) {
      Dispatcher::Add(type, this, &GameSocketClientTest::Hear);
    }
    server.Start();
    client.connectLogin = true;
    FrameLoop::Step(0);
  }
  ~GameSocketClientTest() override {
    // The hooks are static and hold a pointer to this fixture, so they must not outlive it.
    GameSocketClient::hooks = {};
    Device::SetDevelopmentBuild(false);
    client.object->DestroyNow();
    Dispatcher::Clear();
    Clock::Unfreeze();
  }

  // A text is appended after a space, as in "MSG_NET_STATUSERROR No gold"; of any other data only
  // the type is kept.
  void Hear(const Message& message) {
    heard.emplace_back(message.type);
    if (message.data.Is<std::string>()) heard.back() += " " + message.data.ToText();
  }
  // It also finds what was heard before the call, and then forgets everything, found or not. Two
  // events that come together can therefore not be awaited by two calls.
  bool Hears(const std::string& event) {
    bool found = StepUntil([&] { return std::find(heard.begin(), heard.end(), event) != heard.end(); });
    heard.clear();
    return found;
  }
  void Connect() { client.Connect("127.0.0.1", server.Port(), "account", 3); }
  void LogIn() {
    Connect();
    ASSERT_TRUE(Hears("MSGP_1"));
  }
  // The dialog is cleared first, because the action may ask whether one is open or open the next,
  // which clearing afterwards would wipe out.
  void Confirm() {
    dialog.clear();
    confirm();
  }
  // In which every connect has the real time that it needs.
  void PassOneSecond() {
    Clock::Advance(std::chrono::seconds(1));
    FrameLoop::Step(1);
    // Only for times when no connection may last: it waits until the attempt is over and expects
    // that nothing is connected then.
    EXPECT_TRUE(StepUntil([&] { return !client.client->IsConnecting() && !client.NetConnectState(); }));
  }
  // Steps through so many seconds until the dialog opens.
  bool OpensDialog(int seconds) {
    // Returns true at once when a dialog is still open, so an earlier one has to be confirmed
    // first. It doesn't wait for sockets.
    for (; seconds > 0 && dialog.empty(); --seconds) {
      Clock::Advance(std::chrono::seconds(1));
      FrameLoop::Step(1);
    }
    return !dialog.empty();
  }

  GameServer server;
  GameSocketClient& client = GameSocketClient::instance();
  std::vector<std::string> heard;
  // Title and text with a slash between them; empty means that no dialog is open.
  std::string dialog;
  std::function<void()> confirm;
  bool isWaiting = false;
};

TEST_F(GameSocketClientTest, LogsInWithoutTellingTheLog) {
  std::string log;
  // Lines may come from several threads, hence the lock. The mutex sits behind a shared pointer
  // because a lambda that held it directly couldn't be copied.
  int lines =
      Log::Subscribe([&, mutex = std::make_shared<std::mutex>()](const std::string& text, auto&, auto) {
        std::lock_guard lock(*mutex);
        log += text;
      });
  client.Connect("127.0.0.1", server.Port(), "", 3);
  // Without an account the client only shows a text, and does so within Connect, before any frame
  // is stepped.
  EXPECT_EQ(heard, (std::vector<std::string>{"MSG_LOG_UIMSG general_panel_26"}));
  heard.clear();
  Connect();
  EXPECT_TRUE(Hears("MSG_LOADING_OK"));
  Log::Unsubscribe(lines);
  // Shows that the login request did reach the log, without which the missing token would prove
  // nothing.
  EXPECT_NE(log.find("\"serverId\":3"), std::string::npos);
  // The frozen 1700000000 plus the two hours of the time zone, 7200 seconds.
  EXPECT_NE(log.find("\"timestamp\":\"1700007200\""), std::string::npos);
  EXPECT_EQ(log.find(kToken), std::string::npos);

  // The heartbeat of the game connection brings the server's time.
  server.SetClock(1'800'000'000, 0);
  Clock::Advance(std::chrono::seconds(10));
  EXPECT_TRUE(StepUntil([] { return TimeUtils::GetCurrentTimeSec() == 1'800'000'000; }));
  // A refused one has none.
  GameServer::Fault refused;
  refused.status = 5;
  server.SpoilNext(ProtoDef::HEARTBEAT, refused);
  // A message left from the answered heartbeat could otherwise pass for that of the refused one.
  heard.clear();
  Clock::Advance(std::chrono::seconds(10));
  EXPECT_TRUE(Hears("MSGP_"));
  // The last good time, 1800000000, has simply run on for the ten seconds advanced.
  EXPECT_EQ(TimeUtils::GetCurrentTimeSec(), 1'800'000'010);
}

TEST_F(GameSocketClientTest, ALoginWhoseConnectionEndsAtOnceIsResumed) {
  GameServer::Fault last;
  // The server answers the login and then closes the connection.
  last.isLast = true;
  server.SpoilNext(ProtoDef::LOGINREQ, last);
  Connect();
  // Two requests must have been seen, or the first connection, still open for a moment, would
  // satisfy this.
  EXPECT_TRUE(StepUntil(
      [&] { return client.client && client.client->CanSendMessage() && server.Seen().size() == 2; }));
  EXPECT_EQ(server.Seen(), (std::vector<int>{ProtoDef::LOGINREQ, ProtoDef::C2S_ReConnect}));
}

TEST_F(GameSocketClientTest, AnotherDeviceLeavesTheFirstWithAQuestion) {
  LogIn();
  GameServer::Fault thrownOut;
  thrownOut.status = 20;
  thrownOut.isLast = true;
  server.SpoilNext(ProtoDef::RoleList, thrownOut);
  NetworkService::GameClientSend(ProtoDef::RoleList, pb::EmptyReq());
  EXPECT_TRUE(StepUntil([&] { return !client.NetConnectState(); }));
  EXPECT_EQ(dialog, "corfirm_1/20");
  // Time enough for attempts to reconnect, had there been any: the server must see no further
  // request, or the two devices would throw each other out in turn.
  for (int second = 0; second < 15; ++second) PassOneSecond();
  EXPECT_EQ(server.Seen(), (std::vector<int>{ProtoDef::LOGINREQ, ProtoDef::RoleList}));
}

TEST_F(GameSocketClientTest, AfterALossOnlyQuestionsAreRepeated) {
  LogIn();
  GameServer::Fault lost;
  // The request reaches the server, but its answer never comes back.
  lost.lost = true;
  server.SpoilNext(ProtoDef::C2S_ITEM_BUY, lost);
  int refusal = 0;
  Ask(
      &client, ProtoDef::C2S_ITEM_BUY, pb::BuildingReqMsg(), [] {}, [&](int status) { refusal = status; });
  ASSERT_TRUE(StepUntil([&] { return server.Seen().back() == ProtoDef::C2S_ITEM_BUY; }));
  server.SpoilNext(ProtoDef::RoleList, lost);
  bool isAnswered = false;
  NetworkService::GameClientSend(ProtoDef::RoleList, pb::EmptyReq(),
                                 [&](bool, const auto&) { isAnswered = true; });
  // Both requests must have arrived before the connections drop; otherwise the list below could
  // look the same without any repetition.
  ASSERT_TRUE(StepUntil([&] { return server.Seen().back() == ProtoDef::RoleList; }));
  EXPECT_TRUE(client.ContainCMD(ProtoDef::RoleList));
  heard.clear();
  BadDay day;
  day.pieces = 7;
  server.SetBadDay(day);
  server.DropConnections();
  // The caller hears of the loss before the new connection has its answer, but the purchase stays
  // registered until then.
  ASSERT_TRUE(StepUntil([&] { return refusal == kUnanswered; }));
  EXPECT_TRUE(client.ContainCMD(ProtoDef::C2S_ITEM_BUY)) << "only the login tells what has come of it";
  EXPECT_TRUE(StepUntil([&] { return isAnswered && !isWaiting; }));
  EXPECT_FALSE(client.ContainCMD(ProtoDef::C2S_ITEM_BUY));
  EXPECT_EQ(std::ranges::count(heard, "MSG_LOG_UIMSG request_unanswered"), 1);
  // The purchase is sent once, since a second one could be paid for twice; the harmless question
  // is sent again after the session is resumed.
  EXPECT_EQ(server.Seen(), (std::vector<int>{ProtoDef::LOGINREQ, ProtoDef::C2S_ITEM_BUY, ProtoDef::RoleList,
                                             ProtoDef::C2S_ReConnect, ProtoDef::RoleList}));
}

TEST_F(GameSocketClientTest, ASessionThatTheServerForgotBeginsAnew) {
  LogIn();
  GameServer::Fault forgotten;
  // Refusing the resumption must lead to a full login and not to a dialog.
  forgotten.status = 30;
  server.SpoilNext(ProtoDef::C2S_ReConnect, forgotten);
  server.DropConnections();
  EXPECT_TRUE(Hears("MSGP_1"));
  EXPECT_EQ(server.Seen(),
            (std::vector<int>{ProtoDef::LOGINREQ, ProtoDef::C2S_ReConnect, ProtoDef::LOGINREQ}));
}

TEST_F(GameSocketClientTest, AfterFourAttemptsThePlayerIsAsked) {
  LogIn();
  int attempts = 0;
  GameSocketClient::hooks.passPoint = [&](const char* point) {
    // A std::string makes this compare the letters and not the pointers; the result counts as 0 or
    // 1.
    attempts += point == std::string("player_enter_start");
  };
  BadDay day;
  day.refuse = true;
  server.SetBadDay(day);
  server.DropConnections();
  // The client notices the loss in real time, so the game clock may move only after the first
  // attempt has begun.
  ASSERT_TRUE(StepUntil([&] { return attempts == 1; }));
  EXPECT_TRUE(OpensDialog(60));
  EXPECT_EQ(dialog, "neterror/check.network");
  EXPECT_EQ(attempts, 4);
  Confirm();
  EXPECT_TRUE(OpensDialog(20));
  // Confirming grants a single further attempt, not four: 4 + 1 = 5.
  EXPECT_EQ(attempts, 5);
  server.SetBadDay({});
  Confirm();
  EXPECT_TRUE(Hears("MSGP_1"));
}

TEST_F(GameSocketClientTest, SoDoesAServerThatAcceptsAndCloses) {
  int attempts = 0;
  GameSocketClient::hooks.passPoint = [&](const char* point) {
    attempts += point == std::string("player_enter_start");
  };
  BadDay day;
  day.hangUp = true;
  // The order matters: the first pass begins without a login and ends with one, which the second
  // needs to be in the game.
  for (bool isInGame : {false, true}) {
    SCOPED_TRACE(isInGame);
    attempts = 0;
    server.SetBadDay(day);
    if (isInGame) {
      server.DropConnections();
    } else {
      Connect();
    }
    // Here each connect succeeds before it is closed, so every second has to wait for the sockets,
    // which OpensDialog doesn't do.
    for (int second = 0; second < 60 && dialog.empty(); ++second) PassOneSecond();
    EXPECT_EQ(dialog, "neterror/check.network");
    EXPECT_EQ(attempts, 4);
    server.SetBadDay({});
    Confirm();
    EXPECT_TRUE(Hears("MSGP_1"));
  }
}

TEST_F(GameSocketClientTest, RefusalsBecomeTextsOrANewLogin) {
  LogIn();
  EXPECT_EQ(Preferences::GetString("serverID"), "3");
  // Spoils the next answer to a harmless question and asks it; the body is what the refusal
  // carries.
  auto refuse = [&](int16_t status, const std::string& body = "") {
    GameServer::Fault refusal;
    refusal.status = status;
    refusal.body = body;
    server.SpoilNext(ProtoDef::RoleList, refusal);
    NetworkService::GameClientSend(ProtoDef::RoleList, pb::EmptyReq());
  };
  refuse(30);
  // Status 30 has no text in the table, so the general text 1 stands in for it.
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR 1"));
  refuse(31);
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR No gold"));
  Device::SetDevelopmentBuild(true);
  refuse(31);
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR Error Code #31No gold"));

  const int64_t own = server.WithPlayer([](Player& player) { return player.state.gameuid(); });
  pb::Int64Resp role;
  role.set_param(own);
  struct Case {
    int16_t status;
    std::string body, text, reason;
  };
  // 20 comes from the quit list and 22 from the relogin list, and both end alike. 1030 asks for a
  // new role, and 1031 names in its body the role to go on with.
  for (const Case& one : {Case{20, "", "20", "ReTryLogin"}, Case{22, "", "22", "ReTryLogin"},
                          Case{1030, "", "role_locked", "ReloginByServer1"},
                          Case{1031, role.SerializeAsString(), "role_locked", "ReloginByServer2"}}) {
    refuse(one.status, one.body);
    ASSERT_TRUE(StepUntil([&] { return !dialog.empty(); })) << one.status;
    EXPECT_EQ(dialog, "corfirm_1/" + one.text);
    EXPECT_EQ(GameSocketClient::NewRole, one.status == 1030);
    EXPECT_EQ(GameSocketClient::curGameUid, one.status == 1031 ? own : 0);
    Confirm();
    EXPECT_TRUE(Hears("MSG_RELOGIN_CLIENT " + one.reason));
    // Nothing connects until the start-up chain does.
    Dispatcher::Send("MSG_CONNECT_ERROR", "late");
    EXPECT_EQ(NetworkService::GameClient(), nullptr);
    // Confirming has ended the connection, and the next case needs one to be refused on.
    LogIn();
  }
}

TEST_F(GameSocketClientTest, ARoleOnAnotherServerIsLoggedInAnew) {
  LogIn();
  pb::RoleCountOfServer role;
  role.mutable_server()->set_ip("10.0.0.9");
  role.mutable_server()->set_port(9000);
  role.mutable_player()->set_uid(5);
  // Data of the wrong type must be ignored and leave the connection alone.
  Dispatcher::Send("MSG_ROLE_CHANGE", "not a role");
  EXPECT_TRUE(client.NetConnectState());
  Dispatcher::Send("MSG_ROLE_CHANGE", role);
  // The connection is closed within Send; the address and the role stay in static fields.
  EXPECT_FALSE(client.NetConnectState());
  EXPECT_EQ(GameSocketClient::CreateRoleIP, "10.0.0.9");
  EXPECT_EQ(GameSocketClient::curGameUid, 5);
  EXPECT_TRUE(Hears("MSG_RELOGIN_CLIENT RoleChangeHander"));
}

}  // namespace
