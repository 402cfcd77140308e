/*
 * Drives one Network against a FarEnd server on the local machine and checks what the server has
 * seen, what the listeners have heard and which requests survive a loss. The fixture adds an
 * update step to the frame loop, so packets and errors come in while frames are stepped. Its clock
 * is frozen and moved on by hand, which makes time-outs a matter of counted seconds. Many tests
 * stop at one event and then cut the connection, because the outcome depends on what is still
 * waiting at that moment. The last test gives a bare TCPClient addresses that lead nowhere.
 */
#include "net/Network.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "engine/values/Clock.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "tests/net/FarEnd.h"

namespace {

constexpr int16_t kRanks = ProtoDef::RANK_GET_LIST, kMails = ProtoDef::MAIL_GETMAIL;  // merely ask
// Unlike the two above, this request must not be repeated by itself after a loss.
constexpr int16_t kPay = ProtoDef::C2S_ITEM_BUY;

class NetworkTest : public testing::Test {
 protected:
  NetworkTest() {
    Clock::Freeze(1'700'000'000);
    network->Init();
    network->Register([this](const GameBase::Packet& packet) { packets.push_back(packet.PacketCmdID); },
                      [this](const std::string& text) { errors.push_back(text); });
    // The step captures this, so the handle is kept for the destructor; left in the loop, it would
    // be called after the fixture is gone.
    step = FrameLoop::Add(FrameLoop::Stage::Packets, [this] { network->Update(); });
  }
  ~NetworkTest() override {
    FrameLoop::Remove(step);
    network->OnDestroy();
    Clock::Unfreeze();
  }

  void Connect() {
    // A test may connect more than once, and a true left from the last time would end the wait at
    // once.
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
    // With a frame for each second a limit can be pinned down: nothing after Pass(43) and an error
    // after Pass(1) means the 44th second.
    for (; seconds > 0; --seconds) {
      Clock::Advance(std::chrono::seconds(1));
      FrameLoop::Step(1);
    }
  }
  bool Arrives(int opcode, int times = 1) {
    // Tests for equality and stops in the frame that reaches the count. To rule out a surplus that
    // comes later, call RoundTrip and count again.
    return StepUntil([=, this] { return server.Seen(opcode) == times; });
  }
  // Whatever the client has sent by now has reached the server once this reply is back.
  void RoundTrip() {
    // Replies of earlier round trips are in packets too, so the wait is for one more than there
    // were.
    const size_t before = std::count(packets.begin(), packets.end(), kLast);
    network->Send(kLast, empty);
    ASSERT_TRUE(StepUntil([&, this] {
      return static_cast<size_t>(std::count(packets.begin(), packets.end(), kLast)) > before;
    }));
  }

  static constexpr int16_t kLast = 12;
  // Answers these three opcodes by itself. Replies to the others are sent by the tests, which
  // keeps a request open for as long as a test needs it.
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
  network->Send(kRanks, empty);
  network->Send(kMails, empty);
  // Sent last, but it must leave first: the two requests before it are held back until the login
  // is answered.
  network->Send(ProtoDef::LOGINREQ, empty);
  EXPECT_TRUE(Arrives(kMails));
  EXPECT_EQ(server.Seen(), (std::vector<int>{1, kRanks, kMails}));
  EXPECT_TRUE(network->ContainCMD(kRanks));
  EXPECT_FALSE(network->ContainCMD(kLast));
}

TEST_F(NetworkTest, OnePacketAFrameAndItsCallbackOnce) {
  LogIn();
  std::string heard;
  // The second request of the same opcode goes out before any reply, and its callback takes the
  // place of this one.
  network->Send(kRanks, empty, [&](bool, const auto&) { heard += "replaced "; });
  network->Send(kRanks, empty, [&](bool success, const auto& packet) {
    heard += success ? "yes " : "no " + std::to_string(packet.Status) + " ";
    // Asked from within the callback, so the new callback must be stored without being used up by
    // the reply being handled. The next reply, with status 0, calls it.
    network->Send(kRanks, empty, [&](bool success, const auto&) { heard += success ? "next" : "?"; });
  });
  ASSERT_TRUE(Arrives(kRanks, 2));
  packets.clear();
  // The three replies go out in one piece, so it is the client that has to spread them over
  // frames.
  server.Send(ReplyFrame(kRanks, 5, "") + ReplyFrame(kRanks, 0, "") + ReplyFrame(kMails, 0, ""));
  size_t most = 0;
  EXPECT_TRUE(StepUntil([&, before = size_t{0}]() mutable {
    // The growth since the last look, taken between frames; its maximum shows how many packets one
    // frame handled.
    most = std::max(most, packets.size() - before);
    before = packets.size();
    return before == 3;
  }));
  EXPECT_EQ(most, 1u);
  EXPECT_EQ(packets, (std::vector<int>{kRanks, kRanks, kMails}));
  EXPECT_EQ(heard, "no 5 next");
}

TEST_F(NetworkTest, ALateAnswerIsWaitedFor) {
  LogIn();
  for (int16_t opcode : {kRanks, kPay}) network->Send(opcode, empty);
  ASSERT_TRUE(Arrives(kPay));
  // The wall clock falls back by 100,000,000 seconds; if ages were taken from it, the time-out
  // below would not come in the 44th second.
  Clock::SetWallClock(1'600'000'000);  // ages don't care
  Pass(43);
  EXPECT_TRUE(errors.empty());
  EXPECT_TRUE(network->ContainCMD(kPay)) << "its answer may still come";
  Pass(1);
  EXPECT_EQ(errors, (std::vector<std::string>{"700超时30S 且次数超出3次"}));
  EXPECT_FALSE(network->ConnectState());
  // Both requests were seen once: waiting for an answer doesn't send them again.
  EXPECT_EQ(server.Seen(kRanks), 1);
  EXPECT_EQ(server.Seen(kPay), 1);
}

TEST_F(NetworkTest, ALossGivesUpWhatWouldBeDoneTwice) {
  std::vector<int16_t> givenUp;
  network->onGivenUp = [&](auto& opcodes) { givenUp = opcodes; };
  LogIn();
  for (int16_t opcode : {kPay, kRanks}) network->Send(opcode, empty);
  ASSERT_TRUE(Arrives(kRanks));
  // Its answer is there when the connection is left, but not handled yet.
  packets.clear();
  // One packet is handled per frame, so stopping after the first leaves the answer to kPay waiting
  // in the queue.
  server.Send(ReplyFrame(kMails, 0, "") + ReplyFrame(kPay, 0, ""));
  ASSERT_TRUE(StepUntil([&] { return packets.size() == 1; }));
  network->Send(kPay, empty);  // a second tap, which hasn't left yet
  network->Disconnect();
  // Two requests of kPay are open here but the opcode is listed once. The exchange empties the
  // list, so that the next check sees what the third request adds.
  EXPECT_EQ(std::exchange(givenUp, {}), std::vector<int16_t>{kPay});
  network->Send(kPay, empty);  // a third, before the player can know
  EXPECT_EQ(givenUp, std::vector<int16_t>{kPay});
  LogIn();
  // The request that merely asks goes out again with the login, while kPay still stands at one.
  ASSERT_TRUE(Arrives(kRanks, 2));
  EXPECT_EQ(server.Seen(kPay), 1);
  int16_t status = 0;
  network->Send(kPay, empty, [&](bool, const auto& packet) { status = packet.Status; });
  ASSERT_TRUE(Arrives(kPay, 2)) << "the player has asked again";
  EXPECT_EQ(std::ranges::count(packets, kPay), 0) << "the old answer isn't that of the new request";
  // Status 7 can't be mistaken for the 0 that status starts with and that the old answer carried.
  server.Send(ReplyFrame(kPay, 7, ""));
  EXPECT_TRUE(StepUntil([&] { return status == 7; }));
  // By the time this returns, a repeated tap would have reached the server and raised the count
  // above 2.
  RoundTrip();
  EXPECT_EQ(server.Seen(kPay), 2) << "the other taps were given up with the first";
}

TEST_F(NetworkTest, AnAnsweredRequestIsNotRepeated) {
  LogIn();
  network->Send(kRanks, empty);
  ASSERT_TRUE(Arrives(kRanks));
  // The reply is there when the request's time is up, but not handled yet.
  packets.clear();
  server.Send(ReplyFrame(kMails, 0, "") + ReplyFrame(kRanks, 0, ""));
  ASSERT_TRUE(StepUntil([&] { return packets.size() == 1; }));
  // The answer to kRanks is still queued here. That it has arrived is enough: the request isn't
  // sent again after the next login.
  network->Disconnect();
  LogIn();
  RoundTrip();
  EXPECT_EQ(server.Seen(kRanks), 1);
}

TEST_F(NetworkTest, ALossIsReportedAndLosesNoRequest) {
  LogIn();
  network->Send(kRanks, empty);
  ASSERT_TRUE(Arrives(kRanks));
  // The frame with its 400 byte body is cut after 100 bytes, so the client holds the start of a
  // frame whose rest won't come.
  server.Send(ReplyFrame(kMails, 0, std::string(400, 'x')).substr(0, 100));
  server.DropConnections();
  ASSERT_TRUE(StepUntil([&] { return !errors.empty(); }));
  EXPECT_EQ(errors, (std::vector<std::string>{"recv size=0  server disconnect unexpected0"}));

  // Sending without a connection reports an error, but the request is kept and leaves after the
  // next login.
  network->Send(kMails, empty);
  EXPECT_EQ(errors.back(), "消息断开的时候发送消息检测");
  // The half frame of the old connection doesn't reach into the new one.
  Connect();
  network->ReLogin(empty, {});
  EXPECT_TRUE(Arrives(kMails));
  // The 3 is what ReLogin sent. Behind it come the unanswered kRanks for the second time and then
  // kMails, in the order they were asked for.
  EXPECT_EQ(server.Seen(), (std::vector<int>{1, kRanks, 3, kRanks, kMails}));
}

TEST_F(NetworkTest, AfterALongLossEveryRequestIsWrittenOnce) {
  LogIn();
  const std::vector<int> requests{kRanks, kMails, ProtoDef::RoleList, ProtoDef::GIRL_INFO};
  for (int opcode : requests) network->Send(static_cast<int16_t>(opcode), empty);
  ASSERT_TRUE(Arrives(requests.back()));
  server.DropConnections();
  ASSERT_TRUE(StepUntil([&] { return !errors.empty(); }));
  // The requests are 15 seconds old when the new connection begins, so their age must not cause
  // another repeat on top of the one after the login.
  Clock::Advance(std::chrono::seconds(15));
  LogIn();
  RoundTrip();
  RoundTrip();
  // Once before the loss and once after it.
  for (int opcode : requests) EXPECT_EQ(server.Seen(opcode), 2) << opcode;
}

TEST_F(NetworkTest, WhatCameBeforeALossIsHeardFirst) {
  LogIn();
  packets.clear();
  std::vector<size_t> heard;  // packets, at each error
  // Takes the place of the fixture's listener and notes how many packets had been handled by then.
  // A single 3 means one error, after the last of the three replies.
  network->onError = [&](auto&) { heard.push_back(packets.size()); };
  server.SendAndClose(ReplyFrame(kMails, 0, "") + ReplyFrame(kRanks, 20, "") + ReplyFrame(kLast, 0, ""));
  ASSERT_TRUE(StepUntil([&] { return !heard.empty(); }));
  EXPECT_EQ(heard, std::vector<size_t>{3});
  EXPECT_FALSE(network->ConnectState());
}

TEST_F(NetworkTest, ALoginWithoutAPlayerIsAFailure) {
  // Turns off the automatic replies, as the test has to write the login's answer itself.
  server.Answer({});
  int logins = 0;
  // One body is empty and the other can't be read as a message; both come with status 0, so the
  // status alone doesn't make a login.
  for (const char* body : {"", "\xFF no message"}) {
    Connect();
    // Starts as true, so a false below must have come from the callback.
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
  // The parameters tell the three requests apart, as their opcode is the same.
  pb::Int32Req first, second, third;
  first.set_param(1);
  second.set_param(2);
  third.set_param(3);
  network->Send(kRanks, first);
  network->Send(kRanks, second);
  ASSERT_TRUE(Arrives(kRanks, 2));
  packets.clear();
  // One reply for two open requests ends the older one. The second is then repeated and the third
  // leaves for the first time: 2 + 1 + 1 = 4 seen by the server.
  server.Send(ReplyFrame(kRanks, 0, ""));
  ASSERT_TRUE(StepUntil([&] { return packets.size() == 1; }));
  network->Disconnect();
  network->Send(kRanks, third);
  LogIn();
  EXPECT_TRUE(Arrives(kRanks, 4));
  ASSERT_EQ(network->RecieveTimeOut().size(), 2u);
  EXPECT_EQ(network->RecieveTimeOut()[0]->data_editor->SerializeAsString(), second.SerializeAsString());
  EXPECT_EQ(network->RecieveTimeOut()[1]->data_editor->SerializeAsString(), third.SerializeAsString());
}

TEST_F(NetworkTest, ABadFrameClosesTheConnection) {
  LogIn();
  std::string frame = ReplyFrame(kMails, 0, "body");
  // One flipped bit in the checksum is enough for the frame to be refused.
  frame[ReplyChecksumAt] ^= 1;
  server.Send(frame);
  ASSERT_TRUE(StepUntil([&] { return !errors.empty(); }));
  EXPECT_EQ(errors.front(), "checek sum error!!");
}

TEST_F(NetworkTest, AFrameLongerThanTheBufferArrives) {
  LogIn();
  std::string body(3'000'000, '\0');
  // The cast keeps the low eight bits: i = 200 gives 40000 >> 7 = 312, stored as 312 - 256 = 56.
  for (size_t i = 0; i < body.size(); ++i) body[i] = static_cast<char>(i * i >> 7);
  size_t length = 0;
  network->serverCmd = [&](const GameBase::Packet& packet) { length = packet.data.size(); };
  server.Send(ReplyFrame(kMails, 0, body));
  EXPECT_TRUE(StepUntil([&] { return length == body.size(); }));
}

TEST_F(NetworkTest, WhoNeverAnswersIsLeft) {
  BadDay closed;
  closed.refuse = true;
  server.SetBadDay(closed);
  network->Connect("127.0.0.1", server.Port(), [] {});
  // Ten seconds pass without an error, and the eleventh reports the connection as timed out.
  Pass(10);
  EXPECT_TRUE(errors.empty());
  Pass(1);
  EXPECT_EQ(errors, (std::vector<std::string>{"连接超时"}));

  server.SetBadDay({});
  // Now the connection succeeds but the login stays unanswered: it lasts 30 seconds and is closed
  // in the 31st.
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
  // Eleven beats, ten seconds apart, go unanswered: 110 seconds. Nine more make 119 without an
  // error, and the 120th ends the connection before a twelfth beat is sent.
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
  // The packet does reach the listener, so the unchanged time below isn't due to a reply that is
  // still on its way.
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
    // A promise takes one value and throws at a second, so the failure may be reported once.
    // Waiting on it doesn't need any frames.
    std::promise<std::string> failed;
    // Registered before Connect, so that a failure found at once is heard as well.
    client->On([&](const std::string& text) { failed.set_value(text); });
    client->Connect(one.host, one.port, [] { ADD_FAILURE(); });
    auto failure = failed.get_future();
    ASSERT_EQ(failure.wait_for(std::chrono::seconds(30)), std::future_status::ready) << one.host;
    std::string text = failure.get();
    // Where the text is the platform's it is compared with itself; the next line then asks that
    // there be one.
    EXPECT_EQ(text, one.failure.empty() ? text : one.failure);
    EXPECT_FALSE(text.empty());
    EXPECT_FALSE(client->IsConnected());
    EXPECT_FALSE(client->Connected());
    client->Send("nothing happens", [](bool) { ADD_FAILURE(); });
  }
}

}  // namespace
