// Calls its subscribers once a frame with the real time since the call before. They may come and go inside
// their calls, and from any thread; a change counts from the next frame on.
//
// For connections, which go on while no scene object does; so far for ChatSocket alone. Components take
// OnFrame.
#pragma once

#include <chrono>
#include <mutex>
#include <optional>
#include <vector>

class IHeartbeat {
 public:
  virtual void OnHeartbeatUpdate(std::chrono::microseconds diff) = 0;

 protected:
  ~IHeartbeat() = default;
};

class HeartbeatManager {
 public:
  static HeartbeatManager& Instance();
  // Does nothing until somebody has asked for the instance.
  static void OnUpdate();

  void Subscribe(IHeartbeat* heartbeat);
  void Unsubscribe(IHeartbeat* heartbeat);

 private:
  void Update();

  inline static HeartbeatManager* instance = nullptr;
  std::mutex mutex;
  std::vector<IHeartbeat*> heartbeats;
  std::vector<IHeartbeat*> called;  // kept, so that a frame allocates nothing
  std::optional<std::chrono::microseconds> lastUpdate;
};
