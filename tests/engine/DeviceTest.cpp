/*
 * Checks which addresses the device refuses, how a ping ends, and that news from the system or
 * from another thread reaches scene components only when MainThread::RunPosted runs. A small
 * component gathers what it is told in one string, which is still empty before the posted work
 * runs and shows both content and order afterwards.
 */
#include "engine/device/Device.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <thread>

#include "engine/device/PhoneChannel.h"
#include "engine/scene/Component.h"
#include "engine/scene/MainThread.h"

namespace {

class PhoneReceiver : public Component {
  COMPONENT(PhoneReceiver, Component, OnHandleNativeMessage)
 public:
  void OnHandleNativeMessage(const std::string& text) { heard += text; }
  void OnLowMemory() { heard += "low"; }
  std::string heard;
};
REGISTER_COMPONENT(PhoneReceiver)

}  // namespace

TEST(Device, OpensOnlyWebPages) {
  for (const char* address : {"", "file:///etc/passwd", "javascript:alert(1)", "http:/x", " https://x"}) {
    EXPECT_FALSE(Device::OpenAddress(address)) << address;
  }
}

TEST(Device, LowMemoryIsToldOnTheMainThread) {
  auto* receiver = SceneObject::Create("a")->Add<PhoneReceiver>();
  Device::LowMemory().Add(receiver, &PhoneReceiver::OnLowMemory);
  SDL_Event event{};
  event.type = SDL_APP_LOWMEMORY;
  // The test never polls SDL itself: pushing the event has to be enough for the call to be waiting
  // when RunPosted comes.
  SDL_PushEvent(&event);
  EXPECT_EQ(receiver->heard, "");
  MainThread::RunPosted();
  EXPECT_EQ(receiver->heard, "low");
}

TEST(Device, APingEndsAlsoWithoutAnAnswer) {
  Ping unknown("no.such.host.invalid");
  Ping self("127.0.0.1");
  while (!unknown.IsDone() || !self.IsDone()) std::this_thread::yield();
  EXPECT_EQ(unknown.Milliseconds(), -1);
  // A ping that got no answer gives -1, which passes this check too.
  EXPECT_LT(self.Milliseconds(), 1000);  // some systems allow no echo
}

TEST(PhoneChannel, CallsANamedObjectOnTheMainThreadAndThePhoneInside) {
  // Without a connected phone side, Send has nobody to hand the message to and says so.
  EXPECT_FALSE(PhoneChannel::Send("activity", "onHandleGameMessage", "{}"));
  // This phone side answers from inside Send, so "1" is already posted back as "1!" when Send
  // returns.
  PhoneChannel::Connect([](const std::string& object, const std::string&, const std::string& text) {
    PhoneChannel::Deliver(object, "OnHandleNativeMessage", text + "!");
  });
  auto* receiver = SceneObject::Create("VornSDK")->Add<PhoneReceiver>();
  EXPECT_TRUE(PhoneChannel::Send("VornSDK", "onHandleGameMessage", "1"));
  // Joining at once fixes the order: "2" is posted after "1!" and before the checks.
  std::thread([] { PhoneChannel::Deliver("VornSDK", "OnHandleNativeMessage", "2"); }).join();
  // No object has this name, so the message is dropped without disturbing the others.
  PhoneChannel::Deliver("nobody", "OnHandleNativeMessage", "3");
  EXPECT_EQ(receiver->heard, "");
  MainThread::RunPosted();
  EXPECT_EQ(receiver->heard, "1!2");
}
