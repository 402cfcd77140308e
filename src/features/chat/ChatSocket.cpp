/*
 * Keeps one client connected to the chat server and hands its packets on as events. Connect stores
 * the address and opens the connection; success or failure comes back through callbacks. A failure
 * sends CHAT_CONNECT_ERROR, to which this class listens itself, and that leads to the next
 * attempt. The connecting flag keeps attempts from overlapping, and a periodic check renews the
 * login or raises the same event when the connection is gone.
 */
#include "features/chat/ChatSocket.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/values/Log.h"
#include "features/chat/ChatManager.h"
#include "net/Network.h"
#include "net/NetworkService.h"

REGISTER_COMPONENT(ChatSocket)

namespace {
constexpr float kFirstWait = 5, kLongerBy = 5, kLongest = 60;
constexpr std::chrono::seconds kLoginEvery{15};
}  // namespace

void ChatSocket::OnStart() {
  connectCD = kFirstWait;
  HeartbeatManager::Instance().Subscribe(this);
  Listen(MsgDef::CHAT_CONNECT_ERROR, &ChatSocket::OnChatNetError);
}

void ChatSocket::OnDestroy() {
  HeartbeatManager::Instance().Unsubscribe(this);
  if (!client) return;
  client->OnDestroy();
  NetworkService::RemoveClient(client);
}

void ChatSocket::Connect(const std::string& newIp, int newPort) {
  ip = newIp;
  port = newPort;
  // During an attempt only the address is stored, and the next attempt uses it. A live connection
  // isn't reopened either, just announced again.
  if (connecting) return;
  NetConnectState() ? ConnectSuccess() : ConnectChatServer();
}

bool ChatSocket::NetConnectState() const {
  return client && client->ConnectState();
}

bool ChatSocket::ContainCMD(int cmd) const {
  return client && client->ContainCMD(cmd);
}

void ChatSocket::ConnectChatServer() {
  constexpr int kNumber = 1;
  connecting = true;
  Dispatcher::Send(MsgDef::CHAT_CONNECTING);
  Ref<ChatSocket> self = this;
  // The client is made once and used again for later attempts, so its handlers are registered a
  // single time.
  if (!client) {
    client = NetworkService::CreateClient(kNumber);
    client->Register(
        [self](const GameBase::Packet& packet) {
          if (self) self->OnPacket(packet);
        },
        [self](const std::string& text) {
          if (self) self->OnError(text);
        });
  }
  client->Connect(ip, port, [self] {
    if (self) self->ConnectSuccess();
  });
}

void ChatSocket::ConnectSuccess() {
  connecting = false;
  connectCD = kFirstWait;
  Dispatcher::Send(MsgDef::CHAT_CONNECT_SUCCESS, {}, -1);
}

// Refusals reach the opcode's listeners too.
void ChatSocket::OnPacket(const GameBase::Packet& packet) {
  // Heartbeats are kept from the general event, but the opcode's own listeners still get them
  // below.
  if (packet.PacketCmdID != ProtoDef::HEARTBEAT)
    Dispatcher::Send(MsgDef::MSG_CHAT_RECEIVE_PROTOCOL, packet, -1);
  if (packet.Status != 0) MsgDef::CHAT_NET_STATUSERROR.Send(Language::GetLang(packet.Status), -1);
  Dispatcher::Send(Packet(packet.PacketCmdID), packet, -1);
}

void ChatSocket::OnError(const std::string& text) {
  Log::Error("the chat server: ", text);
  // An error outside an attempt is only logged; the periodic check notices if the connection was
  // lost.
  if (!connecting) return;
  connecting = false;
  // Failures in a row give 10, 15, 20 and so on up to 60; a success sets it back to 5.
  connectCD = std::min(connectCD + kLongerBy, kLongest);
  Dispatcher::Send(MsgDef::CHAT_CONNECT_ERROR, {}, connectCD);
}

void ChatSocket::OnChatNetError(const Message&) {
  if (ip.empty() || connecting || NetConnectState()) return;
  ChatManager::instance().isConnect = false;  // the next connection logs in again
  ConnectChatServer();
}

void ChatSocket::OnHeartbeatUpdate(std::chrono::microseconds diff) {
  sinceLogin += diff;
  if (sinceLogin < kLoginEvery) return;
  sinceLogin = {};
  if (NetConnectState()) {
    ChatManager::instance().LoginChatServer();
  } else if (client && !connecting) {
    // Without a client nobody has called Connect yet, so there is nothing to restore.
    Dispatcher::Send(MsgDef::CHAT_CONNECT_ERROR);
  }
}
