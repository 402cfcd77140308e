// What the tests of the connection share.
#pragma once

#include <chrono>
#include <set>
#include <string>
#include <vector>

#include "engine/scene/FrameLoop.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Frames.h"
#include "standin/Server.h"

// Runs frames until the condition holds; false when it doesn't within half a minute,
// which is long enough for a busy machine.
template<class F>
bool StepUntil(F&& condition) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(30);
  while (!condition()) {
    if (std::chrono::steady_clock::now() > end) return false;
    FrameLoop::Step(0.001f);
    std::this_thread::yield();
  }
  return true;
}

// A server that answers only the opcodes it is told to: a login with a player, all others with an empty
// success.
class FarEnd : public Server {
 public:
  explicit FarEnd(std::set<int> answered) : Server("far end"), answered(std::move(answered)) { Start(); }
  ~FarEnd() override { Stop(); }

  void Answer(std::set<int> opcodes) {
    Do([&] { answered = std::move(opcodes); });
  }
  // Bytes to whoever spoke last.
  void Send(const std::string& bytes) {
    Do([&] {
      if (last) last->Send(bytes);
    });
  }
  void SendAndClose(const std::string& bytes) {
    Do([&] {
      if (!last) return;
      last->Send(bytes);
      last->Finish();
    });
  }
  std::vector<int> Seen() {
    return Do([&] { return seen; });
  }
  int Seen(int opcode) {
    return Do([&] { return static_cast<int>(std::count(seen.begin(), seen.end(), opcode)); });
  }

 protected:
  void OnData(Connection& connection) override {
    last = &connection;
    while (auto request = TakeRequest(connection.received)) {
      seen.push_back(request->opcode);
      if (answered.contains(request->opcode)) connection.Send(Reply(request->opcode));
    }
  }
  void OnClosed(Connection& connection) override {
    if (last == &connection) last = nullptr;
  }

 private:
  static std::string Reply(int16_t opcode) {
    pb::LoginResponseMsg player;
    if (opcode == ProtoDef::LOGINREQ || opcode == ProtoDef::C2S_ReConnect) player.set_gameuid(1);
    return ReplyFrame(opcode, 0, player.SerializeAsString());
  }

  std::set<int> answered;
  std::vector<int> seen;
  Connection* last = nullptr;
};
