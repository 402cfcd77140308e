// The live connections, pumped once a frame, and the one way for every feature to send a request:
//
//   NetworkService::GameClientSend(ProtoDef::TRAIN_ARMY, request);
//
// The reply is an event, see Packet.h. A callback, where one is given, gets the next packet of this opcode
// before the event is raised; a newer request's callback replaces it. While there is no game connection a
// request is dropped and its callback never runs, so no panel may wait for one.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "net/Packet.h"

namespace google::protobuf {
class Message;
}
namespace GameBase {
class Network;
}

class NetworkService : public Component {
  COMPONENT(NetworkService, Component)
 public:
  using Client = std::shared_ptr<GameBase::Network>;

  static NetworkService& instance();

  static void GameClientSend(int cmdId, const google::protobuf::Message& data,
                             GameBase::ReplyCallback callBack = {});

  // Told of every request once it has been handed to the connection, or waits its turn.
  static std::function<void(int cmdId)> onRequest;

  // Number 0 is the game connection.
  static Client CreateClient(int id);
  // Stops pumping it; closing it is the owner's business.
  static void RemoveClient(const Client& client);
  // None while the game-server client holds no connection.
  static Client GameClient();
  static Client ChatClient() { return GameClient(); }

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void Pump();

  inline static Ref<NetworkService> current;
  std::vector<Client> clients;
  std::vector<int> steps;  // of the frame loop
};
