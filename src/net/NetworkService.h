// The live connections, pumped once a frame, and the way to send a request:
//
//   NetworkService::GameClientSend(ProtoDef::TRAIN_ARMY, request);
//
// The reply is an event, see Packet.h. Who needs the answer to this very request calls Ask (Ask.h) instead.
// The callback is the login's own: it gets the next packet of this opcode before the event is raised, and a
// newer request's callback replaces it. While there is no game connection a request is dropped.
#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/scene/Component.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"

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

  template<class Request, class Reply>
  static void GameClientSend(Op<Request, Reply> cmdId, const std::type_identity_t<Request>& data,
                             GameBase::ReplyCallback callBack = {}) {
    SendAny(cmdId, data, std::move(callBack));
  }
  // For scripts, which name opcode and message while they run.
  static void SendAny(int cmdId, const google::protobuf::Message& data,
                      GameBase::ReplyCallback callBack = {});

  // Carries what Ask runs behind a packet's event.
  static constexpr std::string_view kAnswered = "MSG_REQUEST_ANSWERED";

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
  void OnAnswered(const Message& message);

  inline static Ref<NetworkService> current;
  std::vector<Client> clients;
  std::vector<int> steps;  // of the frame loop
};
