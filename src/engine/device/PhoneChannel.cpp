/*
 * Links game and phone in two ways: Send calls the connected receiver at once and on the caller's
 * thread, while Deliver queues a call for the main thread.
 */
#include "engine/device/PhoneChannel.h"

#include "engine/scene/MainThread.h"
#include "engine/scene/SceneObject.h"
#include "engine/values/Log.h"

namespace {
PhoneChannel::Receiver phone;
}

void PhoneChannel::Connect(Receiver receiver) {
  phone = std::move(receiver);
}

bool PhoneChannel::Send(const std::string& object, const std::string& method, const std::string& text) {
  if (!phone) {
    Log::Warning("no phone is connected for ", method);
    return false;
  }
  auto receiver = phone;  // it may disconnect itself
  receiver(object, method, text);
  return true;
}

// The texts hold tickets, so they stay out of the log.
void PhoneChannel::Deliver(const std::string& object, const std::string& method, const std::string& text) {
  // The texts are captured as copies, since the caller's may be gone by then. The object is looked
  // up only when the call runs.
  MainThread::Post([=] {
    SceneObject* target = SceneObject::Find(object);
    if (!target || !target->Call(method, Args{text})) {
      Log::Warning("the phone called ", object, ".", method, ", which doesn't exist");
    }
  });
}
