/*
 * Checks when a message is delivered and to whom: at once without a delay, in a later
 * FrameLoop::Step with one. The listeners note each text and may run an action in the middle of a
 * delivery, through which the tests send again or change who listens. The registrations are shared
 * by all tests, so the fixture clears them.
 */
#include "engine/scene/Dispatcher.h"

#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"

namespace {

struct Listener {
  std::vector<std::string> heard;
  std::function<void()> then;
  void OnMessage(const Message& message) {
    heard.push_back(message.data.ToText());
    if (then) then();
  }
  void OnFailure(const Message&) { throw std::runtime_error("a listener's fault"); }
};

class DispatcherTest : public testing::Test {
 protected:
  // The listeners die with the fixture, so their registrations must not outlive it.
  ~DispatcherTest() override { Dispatcher::Clear(); }
  Listener a, b;
};

TEST_F(DispatcherTest, DelaysDecideTheUpdateThatDelivers) {
  Dispatcher::Add("type", &a, &Listener::OnMessage);
  // Adding the same object and method again changes nothing: "now" is heard once.
  Dispatcher::Add("type", &a, &Listener::OnMessage);
  Dispatcher::Send("type", "now");
  EXPECT_EQ(a.heard, (std::vector<std::string>{"now"}));

  a.then = [&] {
    a.then = nullptr;
    Dispatcher::Send("type", "after the update", -1);
  };
  // A negative delay means the next update, and a message sent that way during an update waits for
  // the one after it.
  Dispatcher::Send("type", "next", -1);
  // Steps of 0.1 reach 0.1, 0.2 and 0.3, so 0.25 is due in the third.
  Dispatcher::Send("type", "later", 0.25f);
  FrameLoop::Step(0.1f);
  EXPECT_EQ(a.heard.back(), "next");
  FrameLoop::Step(0.1f);
  EXPECT_EQ(a.heard.back(), "after the update");
  FrameLoop::Step(0.1f);
  EXPECT_EQ(a.heard.back(), "later");
  EXPECT_EQ(a.heard.size(), 4u);
}

TEST_F(DispatcherTest, ListenersThatComeOrGoDuringADelivery) {
  Listener late;
  Dispatcher::Add("type", &a, &Listener::OnMessage);
  // It throws in both deliveries, yet b and late, which stand behind it, still hear "nested".
  Dispatcher::Add("type", &a, &Listener::OnFailure);
  Dispatcher::Add("type", &b, &Listener::OnMessage);
  a.then = [&] {
    a.then = nullptr;
    Dispatcher::Remove("type", &b, &Listener::OnMessage);
    Dispatcher::Add("type", &b, &Listener::OnMessage);
    Dispatcher::Add("type", &late, &Listener::OnMessage);
    Dispatcher::Send("type", "nested");
  };
  // The nested message goes to everyone registered by then. The outer delivery then goes on
  // without b, whose old registration is gone, and without late, who came after it began.
  Dispatcher::Send("type", "first");
  EXPECT_EQ(a.heard, (std::vector<std::string>{"first", "nested"}));
  EXPECT_EQ(b.heard, (std::vector<std::string>{"nested"}));
  EXPECT_EQ(late.heard, (std::vector<std::string>{"nested"}));
}

TEST_F(DispatcherTest, IntegersOfDifferentSizeStayApart) {
  EXPECT_TRUE(Value(3).Is<int32_t>());
  EXPECT_TRUE(Value(int64_t{3}).Is<int64_t>());
  EXPECT_EQ(Value(int64_t{3}).ToInt(), 3);
  EXPECT_EQ(Value("12").ToInt(), 12);
  // Text that is no number gives the default passed in.
  EXPECT_EQ(Value("x").ToInt(-1), -1);
}

}  // namespace
