// Keeps one connection alive: an empty request every 10 seconds. Too many of them unanswered mean that the
// server is gone. The game connection's replies also set the server clock.
#pragma once

#include <atomic>
#include <cstdint>

namespace GameBase {

class Network;
struct Packet;

class HeartBeat {
 public:
  static constexpr int LIMIT_TIMES = 10;  // unanswered requests after which no further one is sent
  static constexpr int TIME_SPAN = 10;    // seconds

  explicit HeartBeat(Network& net) : net(net) { InitTime(); }

  // The connection is new.
  void InitTime();
  void Update();
  // Every packet, on the socket worker.
  void Recv(const Packet& packet);

 private:
  void Send();

  Network& net;
  int64_t updateTime = 0;
  std::atomic<int> delayTimes = 0;  // sent and not answered yet
};

}  // namespace GameBase
