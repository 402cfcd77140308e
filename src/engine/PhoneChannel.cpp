/*
 * Passes texts between the program and a connected phone, addressed by object and method name.
 * Send calls the receiver at once on the caller's thread and returns false without one, while
 * Deliver looks up the scene object later, on the main thread.
 */
#include "engine/PhoneChannel.h"

#include "engine/Log.h"
#include "engine/MainThread.h"
#include "engine/SceneObject.h"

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
  // Captures copies, as the caller's strings may be gone when this runs.
  MainThread::Post([=] {
    SceneObject* target = SceneObject::Find(object);
    if (!target || !target->Call(method, Args{text})) {
      Log::Warning("the phone called ", object, ".", method, ", which doesn't exist");
    }
  });
}
