/*
 * Checks how subscribers and clients are served, frame by frame, while their lists change under
 * them. Both tests freeze the clock, advance it by hand and call FrameLoop::Step, so what a
 * callback hears depends on the chosen times. In both, a handler takes a member off the list in
 * the middle of a frame, and the expected calls show when that takes effect.
 */
#include "net/NetworkService.h"

#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"
#include "engine/values/Clock.h"
#include "net/GameSocketClient.h"
#include "net/HeartbeatManager.h"
#include "net/Network.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/CommonMsg.pb.h"

namespace {

struct Subscriber : IHeartbeat {
  void OnHeartbeatUpdate(std::chrono::microseconds diff) override {
    calls.push_back(diff.count());
    if (then) then();
  }
  std::vector<int64_t> calls;
  std::function<void()> then;
};

TEST(HeartbeatManagerTest, TellsEachSubscriberTheTimeSinceTheLastFrame) {
  Clock::Freeze(0);
  NetworkService::instance();
  Subscriber faulty, second, third;
  HeartbeatManager& manager = HeartbeatManager::Instance();
  // The second subscribes twice and must still get one call a frame.
  for (Subscriber* one : {&faulty, &second, &second, &third}) manager.Subscribe(one);
  faulty.then = [&] {
    manager.Unsubscribe(&third);  // from the next frame on
    throw std::runtime_error("a subscriber's fault");
  };
  FrameLoop::Step(0);
  // The first frame has no earlier one to measure from, so the calls begin with the 20 of the
  // next.
  EXPECT_TRUE(second.calls.empty());
  for (int time : {20, 30}) {
    Clock::Advance(std::chrono::microseconds(time));
    FrameLoop::Step(0);
  }
  // The first subscriber throws in both of these frames, yet those behind it are still called.
  EXPECT_EQ(second.calls, (std::vector<int64_t>{20, 30}));
  EXPECT_EQ(third.calls, (std::vector<int64_t>{20}));
  for (Subscriber* one : {&faulty, &second}) manager.Unsubscribe(one);
  Clock::Unfreeze();
}

TEST(NetworkServiceTest, ConnectionsComeAndGoWithinAFrame) {
  NetworkService::GameClientSend(ProtoDef::BUILDING_BUILD, {}, [](bool, const auto&) { ADD_FAILURE(); });
  EXPECT_EQ(NetworkService::GameClient(), nullptr);

  std::vector<NetworkService::Client> clients;
  std::string updated;
  for (int id : {1, 2, 3}) {
    NetworkService::Client client = NetworkService::CreateClient(id);
    client->onError = [&, id](const std::string&) {
      updated += std::to_string(id);
      // Removing the first moves the others up by one: the second now stands at index 0, and the
      // update goes on with index 1, which is the third. Hence "13", and the second follows a
      // frame later.
      if (id == 1) NetworkService::RemoveClient(clients[0]);
    };
    client->Connect("", 0, [] {});
    clients.push_back(client);
  }
  // Each reports its time-out when it is updated.
  Clock::Freeze(0);
  Clock::Advance(std::chrono::seconds(11));
  FrameLoop::Step(0);
  EXPECT_EQ(updated, "13");  // the second has moved to a place that was served already
  FrameLoop::Step(0);
  EXPECT_EQ(updated, "132");
  NetworkService::instance().object->DestroyNow();
  // The vector still holds this client after the service is gone, so its state can be asked.
  EXPECT_FALSE(clients[1]->ConnectState());
  Clock::Unfreeze();
}

}  // namespace
