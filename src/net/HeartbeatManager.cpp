/*
 * Keeps a mutex-guarded list of subscribers and, once per OnUpdate, calls a copy of it with the
 * real time since the previous update.
 */
#include "net/HeartbeatManager.h"

#include <algorithm>
#include <exception>

#include "engine/values/Clock.h"

HeartbeatManager& HeartbeatManager::Instance() {
  if (!instance) instance = new HeartbeatManager;
  return *instance;
}

void HeartbeatManager::OnUpdate() {
  if (instance) instance->Update();
}

void HeartbeatManager::Subscribe(IHeartbeat* heartbeat) {
  std::lock_guard lock(mutex);
  if (std::find(heartbeats.begin(), heartbeats.end(), heartbeat) == heartbeats.end())
    heartbeats.push_back(heartbeat);
}

void HeartbeatManager::Unsubscribe(IHeartbeat* heartbeat) {
  std::lock_guard lock(mutex);
  std::erase(heartbeats, heartbeat);
}

void HeartbeatManager::Update() {
  const auto now = Clock::RealNow();
  const auto diff = now - lastUpdate.value_or(now);
  // The first update only sets the starting time, as there is no interval to report yet.
  if (!std::exchange(lastUpdate, now)) return;
  {
    std::lock_guard lock(mutex);
    // The calls run on this copy after the lock is released; a subscriber that unsubscribes inside
    // its call would otherwise lock the same mutex twice.
    called = heartbeats;
  }
  for (IHeartbeat* heartbeat : called) {
    try {
      heartbeat->OnHeartbeatUpdate(diff);
    } catch (const std::exception&) {
      // One subscriber's fault is not the others'.
    }
  }
}
