#include "net/Network.h"

#include <gtest/gtest.h>

#include "core/time/TimeUtils.h"
#include "engine/values/Clock.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "tests/net/FarEnd.h"

namespace {

constexpr int16_t kBuy = 150, kBuild = 151;

class NetworkTest : public testing::Test {
 protected:
  NetworkTest() {
    Clock::Freeze(1'700'000'000);
    network->Init();
    network->Register([this](const GameBase::Packet& packet) { packets.push_back(packet.PacketCmdID); },
                      [this](const std::string& text) { errors.push_back(text); });
    step = FrameLoop::Add(FrameLoop::Stage::Packets, [this] { network->Update(); });
  }
  ~NetworkTest() override {
    FrameLoop::Remove(step);
    network->OnDestroy();
    Clock::Unfreeze();
  }

  void Connect() {
    isConnected = false;
    network->Connect("127.0.0.1", server.Port(), [this] { isConnected = true; });
    ASSERT_TRUE(StepUntil([this] { return isConnected; }));
  }
  void LogIn() {
    Connect();
    network->Send(ProtoDef::LOGINREQ, empty);
    ASSERT_TRUE(StepUntil([this] { return network->CanSendMessage(); }));
  }
  // Lets so many seconds pass, a frame for each.
  void Pass(int seconds) {
    for (; seconds > 0; --seconds) {
      Clock::Advance(std::chrono::seconds(1));
      FrameLoop::Step(1);
    }
  }
  bool Arrives(int opcode, int times = 1) {
    return StepUntil([=, this] { return server.Seen(opcode) == times; });
  }
  // Whatever the client has sent by now has reached the server once this reply is back.
  void RoundTrip() {
    const size_t before = std::count(packets.begin(), packets.end(), kLast);
    network->Send(kLast, empty);
    ASSERT_TRUE(StepUntil([&, this] {
      return static_cast<size_t>(std::count(packets.begin(), packets.end(), kLast)) > before;
    }));
  }

  static constexpr int16_t kLast = 12;
  FarEnd server{{ProtoDef::LOGINREQ, ProtoDef::C2S_ReConnect, kLast}};
  std::shared_ptr<GameBase::Network> network = std::make_shared<GameBase::Network>();
  pb::EmptyReq empty;
  std::vector<int> packets;
  std::vector<std::string> errors;
  bool isConnected = false;
  int step = 0;
};

TEST_F(NetworkTest, RequestsWaitForTheLoginAndLeaveInOrder) {
  Connect();
  network->Send(kBuy, empty);
  network->Send(kBuild, empty);
  network->Send(ProtoDef::LOGINREQ, empty);
  EXPECT_TRUE(Arrives(kBuild));
  EXPECT_EQ(server.Seen(), (std::vector<int>{1, kBuy, kBuild}));
  EXPECT_TRUE(network->ContainCMD(kBuy));
  EXPECT_FALSE(network->ContainCMD(kLast));
}

TEST_F(NetworkTest, OnePacketAFrameAndItsCallbackOnce) {
  LogIn();
  std::string heard;
  network->Send(kBuy, empty, [&](bool, const auto&) { heard += "replaced "; });
  network->Send(kBuy, empty, [&](bool success, const auto& packet) {
    heard += success ? "yes " : "no " + std::to_string(packet.Status) + " ";
    network->Send(kBuy, empty, [&](bool success, const auto&) { heard += success ? "next" : "?"; });
  });
  ASSERT_TRUE(Arrives(kBuy, 2));
  packets.clear();
  server.Send(ReplyFrame(kBuy, 5, "") + ReplyFrame(kBuy, 0, "") + ReplyFrame(kBuild, 0, ""));
  size_t most = 0;
  EXPECT_TRUE(StepUntil([&, before = size_t{0}]() mutable {
    most = std::max(most, packets.size() - before);
    before = packets.size();
    return before == 3;
  }));
  EXPECT_EQ(most, 1u);
  EXPECT_EQ(packets, (std::vector<int>{kBuy, kBuy, kBuild}));
  EXPECT_EQ(heard, "no 5 next");
}

TEST_F(NetworkTest, AnUnansweredRequestIsWrittenFourTimes) {
  LogIn();
  network->Send(kBuy, empty);
  for (int times = 1; times <= 4; ++times) {
    ASSERT_TRUE(Arrives(kBuy, times));
    Clock::SetWallClock(1'600'000'000 + times * 100'000);  // ages don't care
    Pass(10);
    ASSERT_TRUE(errors.empty());
    Pass(1);
  }
  EXPECT_EQ(errors, (std::vector<std::string>{"150超时30S 且次数超出3次"}));
  EXPECT_FALSE(network->ConnectState());
  EXPECT_EQ(server.Seen(kBuy), 4);
  EXPECT_EQ(network->RecieveTimeOut()[0]->timeNum, 1);
  EXPECT_EQ(network->RecieveTimeOut()[0]->reconnect, 2);
}

TEST_F(NetworkTest, APurchaseIsWrittenOnceWhateverBecomesOfIt) {
  constexpr int16_t kPurchase = ProtoDef::C2S_ITEM_BUY;
  std::vector<int> givenUp;
  network->onGivenUp = [&](int16_t opcode) { givenUp.push_back(opcode); };
  LogIn();
  network->Send(kPurchase, empty);
  ASSERT_TRUE(Arrives(kPurchase));
  for (int times = 1; times <= 3; ++times) Pass(11);
  EXPECT_TRUE(network->ContainCMD(kPurchase)) << "its answer may still come";
  network->Disconnect();
  EXPECT_EQ(givenUp, std::vector<int>{kPurchase});
  network->Send(kPurchase, empty);
  LogIn();
  ASSERT_TRUE(Arrives(kPurchase, 2)) << "the player has asked again";
  RoundTrip();
  EXPECT_EQ(server.Seen(kPurchase), 2);
}

TEST_F(NetworkTest, AnAnsweredRequestIsNotRepeated) {
  LogIn();
  network->Send(kBuy, empty);
  ASSERT_TRUE(Arrives(kBuy));
  // The reply is there when the request's time is up, but not handled yet.
  packets.clear();
  server.Send(ReplyFrame(kBuild, 0, "") + ReplyFrame(kBuy, 0, ""));
  ASSERT_TRUE(StepUntil([&] { return packets.size() == 1; }));
  network->Disconnect();
  LogIn();
  RoundTrip();
  EXPECT_EQ(server.Seen(kBuy), 1);
}

TEST_F(NetworkTest, ALossIsReportedAndLosesNoRequest) {
  LogIn();
  network->Send(kBuy, empty);
  ASSERT_TRUE(Arrives(kBuy));
  server.Send(ReplyFrame(kBuild, 0, std::string(400, 'x')).substr(0, 100));
  server.DropConnections();
  ASSERT_TRUE(StepUntil([&] { return !errors.empty(); }));
  EXPECT_EQ(errors, (std::vector<std::string>{"recv size=0  server disconnect unexpected0"}));

  network->Send(kBuild, empty);
  EXPECT_EQ(errors.back(), "消息断开的时候发送消息检测");
  // The half frame of the old connection doesn't reach into the new one.
  Connect();
  network->ReLogin(empty, {});
  EXPECT_TRUE(Arrives(kBuild));
  EXPECT_EQ(server.Seen(), (std::vector<int>{1, kBuy, 3, kBuy, kBuild}));
}

TEST_F(NetworkTest, AfterALongLossEveryRequestIsWrittenOnce) {
  LogIn();
  const std::vector<int> requests{kBuy, kBuild, 160, 200};
  for (int opcode : requests) network->Send(static_cast<int16_t>(opcode), empty);
  ASSERT_TRUE(Arrives(requests.back()));
  server.DropConnections();
  ASSERT_TRUE(StepUntil([&] { return !errors.empty(); }));
  Clock::Advance(std::chrono::seconds(15));
  LogIn();
  RoundTrip();
  RoundTrip();
  for (int opcode : requests) EXPECT_EQ(server.Seen(opcode), 2) << opcode;
}

TEST_F(NetworkTest, WhatCameBeforeALossIsHeardFirst) {
  LogIn();
  packets.clear();
  std::vector<size_t> heard;  // packets, at each error
  network->onError = [&](auto&) { heard.push_back(packets.size()); };
  server.SendAndClose(ReplyFrame(kBuild, 0, "") + ReplyFrame(kBuy, 20, "") + ReplyFrame(kLast, 0, ""));
  ASSERT_TRUE(StepUntil([&] { return !heard.empty(); }));
  EXPECT_EQ(heard, std::vector<size_t>{3});
  EXPECT_FALSE(network->ConnectState());
}

TEST_F(NetworkTest, ALoginWithoutAPlayerIsAFailure) {
  server.Answer({});
  int logins = 0;
  for (const char* body : {"", "\xFF no message"}) {
    Connect();
    bool isAccepted = true;
    network->Send(ProtoDef::LOGINREQ, empty, [&](bool success, const auto&) { isAccepted = success; });
    ASSERT_TRUE(Arrives(ProtoDef::LOGINREQ, ++logins));
    errors.clear();
    server.Send(ReplyFrame(ProtoDef::LOGINREQ, 0, body));
    ASSERT_TRUE(StepUntil([&] { return !errors.empty(); }));
    EXPECT_EQ(errors.back(), "1 was accepted without a player");
    EXPECT_FALSE(isAccepted);
    EXPECT_FALSE(network->ConnectState());
    EXPECT_TRUE(packets.empty());
  }
}

TEST_F(NetworkTest, OfTwoRequestsOfOneKindOnlyTheAnsweredOneIsOver) {
  LogIn();
  pb::Int32Req first, second, third;
  first.set_param(1);
  second.set_param(2);
  third.set_param(3);
  network->Send(kBuy, first);
  network->Send(kBuy, second);
  ASSERT_TRUE(Arrives(kBuy, 2));
  packets.clear();
  server.Send(ReplyFrame(kBuy, 0, ""));
  ASSERT_TRUE(StepUntil([&] { return packets.size() == 1; }));
  network->Disconnect();
  network->Send(kBuy, third);
  LogIn();
  EXPECT_TRUE(Arrives(kBuy, 4));
  ASSERT_EQ(network->RecieveTimeOut().size(), 2u);
  EXPECT_EQ(network->RecieveTimeOut()[0]->data_editor->SerializeAsString(), second.SerializeAsString());
  EXPECT_EQ(network->RecieveTimeOut()[1]->data_editor->SerializeAsString(), third.SerializeAsString());
}

TEST_F(NetworkTest, ABadFrameClosesTheConnection) {
  LogIn();
  std::string frame = ReplyFrame(kBuild, 0, "body");
  frame[ReplyChecksumAt] ^= 1;
  server.Send(frame);
  ASSERT_TRUE(StepUntil([&] { return !errors.empty(); }));
  EXPECT_EQ(errors.front(), "checek sum error!!");
}

TEST_F(NetworkTest, AFrameLongerThanTheBufferArrives) {
  LogIn();
  std::string body(3'000'000, '\0');
  for (size_t i = 0; i < body.size(); ++i) body[i] = static_cast<char>(i * i >> 7);
  size_t length = 0;
  network->serverCmd = [&](const GameBase::Packet& packet) { length = packet.data.size(); };
  server.Send(ReplyFrame(kBuild, 0, body));
  EXPECT_TRUE(StepUntil([&] { return length == body.size(); }));
}

TEST_F(NetworkTest, WhoNeverAnswersIsLeft) {
  BadDay closed;
  closed.refuse = true;
  server.SetBadDay(closed);
  network->Connect("127.0.0.1", server.Port(), [] {});
  Pass(10);
  EXPECT_TRUE(errors.empty());
  Pass(1);
  EXPECT_EQ(errors, (std::vector<std::string>{"连接超时"}));

  server.SetBadDay({});
  server.Answer({});
  Connect();
  network->Send(ProtoDef::LOGINREQ, empty);
  Pass(30);
  EXPECT_TRUE(network->ConnectState());
  Pass(1);
  EXPECT_FALSE(network->ConnectState());
  EXPECT_EQ(errors.size(), 2u);
}

TEST_F(NetworkTest, HeartbeatsEndWithASilentServer) {
  LogIn();
  for (int beat = 1; beat <= 11; ++beat) {
    Pass(10);
    ASSERT_TRUE(Arrives(ProtoDef::HEARTBEAT, beat));
  }
  Pass(9);
  EXPECT_TRUE(errors.empty());
  Pass(1);
  EXPECT_EQ(errors, (std::vector<std::string>{"HearBeat Time Out ~~~~!!! server disconnected"}));
  EXPECT_FALSE(network->ConnectState());
  EXPECT_EQ(server.Seen(ProtoDef::HEARTBEAT), 11);
}

TEST_F(NetworkTest, HeartbeatsOfAnotherConnectionLeaveTheServerClock) {
  TimeUtils::SetServerTime(1000);
  LogIn();
  pb::StatusMessageResp time;
  time.set_statuscode(2000);
  packets.clear();
  server.Send(ReplyFrame(ProtoDef::HEARTBEAT, 0, time.SerializeAsString()));
  ASSERT_TRUE(StepUntil([&] { return packets.size() == 1; }));
  EXPECT_EQ(TimeUtils::GetCurrentTimeSec(), 1000);
}

TEST(TCPClientTest, AddressesThatLeadNowhere) {
  struct Case {
    std::string host;
    int port;
    std::string failure;  // empty: the platform's
  };
  for (const Case& one : {Case{"", 0, "IP: Port:0"}, Case{"127.0.0.1", -1, "IP:127.0.0.1 Port:-1"},
                          Case{"127.0.0.1", 70000, "no such port"}, Case{"no.such.host.invalid", 80, ""}}) {
    auto client = std::make_shared<GameBase::TCPClient>(0);
    std::promise<std::string> failed;
    client->On([&](const std::string& text) { failed.set_value(text); });
    client->Connect(one.host, one.port, [] { ADD_FAILURE(); });
    auto failure = failed.get_future();
    ASSERT_EQ(failure.wait_for(std::chrono::seconds(30)), std::future_status::ready) << one.host;
    std::string text = failure.get();
    EXPECT_EQ(text, one.failure.empty() ? text : one.failure);
    EXPECT_FALSE(text.empty());
    EXPECT_FALSE(client->IsConnected());
    EXPECT_FALSE(client->Connected());
    client->Send("nothing happens", [](bool) { ADD_FAILURE(); });
  }
}

}  // namespace
