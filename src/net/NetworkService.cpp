/*
 * Holds the list of connections and hooks two steps into the frame loop, one that updates each
 * connection and one that drives the heartbeats. Requests go the other way, through SendAny to the
 * game connection. The component is found or created on first use.
 */
#include "net/NetworkService.h"

#include "engine/scene/FrameLoop.h"
#include "net/GameSocketClient.h"
#include "net/HeartbeatManager.h"
#include "net/Network.h"

REGISTER_COMPONENT(NetworkService)

std::function<void(int)> NetworkService::onRequest;

NetworkService& NetworkService::instance() {
  if (!current) current = SceneObject::FindOfType<NetworkService>();
  if (!current) current = SceneObject::Create("NetworkService")->Add<NetworkService>();
  return *current;
}

void NetworkService::OnCreate() {
  Listen(kAnswered, &NetworkService::OnAnswered);
  steps = {FrameLoop::Add(FrameLoop::Stage::Packets, [this] { Pump(); }),
           FrameLoop::Add(FrameLoop::Stage::Timers, &HeartbeatManager::OnUpdate)};
}

void NetworkService::OnDestroy() {
  for (int step : steps) FrameLoop::Remove(step);
  // Other holders may keep a connection alive, so clearing the list alone wouldn't close it.
  for (const Client& client : clients) client->OnDestroy();
  clients.clear();
}

void NetworkService::OnAnswered(const Message& message) {
  if (auto* run = message.data.As<Action>()) (*run)();
}

void NetworkService::Pump() {
  // A connection may remove itself or others, or add new ones, which wait for the next frame.
  for (size_t i = 0, count = clients.size(); i < count && i < clients.size(); ++i) {
    // This reference keeps the connection alive if it removes itself during Update. With two
    // connections, a third added by the first leaves count at 2; if the first removes the second,
    // the size check ends the loop.
    Client client = clients[i];
    client->Update();
  }
}

NetworkService::Client NetworkService::CreateClient(int id) {
  auto client = std::make_shared<GameBase::Network>();
  client->id = id;
  // Init passes the id to the socket client, so the id must be set before.
  client->Init();
  instance().clients.push_back(client);
  return client;
}

void NetworkService::RemoveClient(const Client& client) {
  std::erase(instance().clients, client);
}

NetworkService::Client NetworkService::GameClient() {
  return GameSocketClient::instance().client;
}

void NetworkService::SendAny(int cmdId, const google::protobuf::Message& data,
                             GameBase::ReplyCallback callBack) {
  Client client = GameClient();
  // Without a connection the callback is dropped too and onRequest isn't told.
  if (!client) return;
  client->Send(static_cast<int16_t>(cmdId), data, std::move(callBack));
  if (onRequest) onRequest(cmdId);
}
