// A connection to a chat server of its own, for kingdoms that have one: downloaded scripts connect it. The
// chat runs over the game's connection until then.
//
// It connects again by itself, each time a little later, and sees to it that the player is logged in.
#pragma once

#include <memory>
#include <string>

#include "core/Singleton.h"
#include "net/HeartbeatManager.h"

namespace GameBase {
class Network;
struct Packet;
}  // namespace GameBase

class ChatSocket : public CM_Singleton<ChatSocket>, private IHeartbeat {
  COMPONENT(ChatSocket, CM_Singleton<ChatSocket>, Connect, NetConnectState, ContainCMD)
 public:
  void Connect(const std::string& newIp, int newPort);
  bool NetConnectState() const;
  bool ContainCMD(int cmd) const;

 protected:
  void OnStart() override;
  void OnDestroy() override;

 private:
  void ConnectChatServer();
  void ConnectSuccess();
  void OnPacket(const GameBase::Packet& packet);
  void OnError(const std::string& text);
  void OnChatNetError(const Message&);
  void OnHeartbeatUpdate(std::chrono::microseconds diff) override;

  std::shared_ptr<GameBase::Network> client;
  std::string ip;
  int port = 0;
  bool connecting = false;
  float connectCD = 0;  // seconds until the next attempt
  std::chrono::microseconds sinceLogin{};
};
