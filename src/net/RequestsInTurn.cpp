/*
 * Passes a request on to Asking and turns its two outcomes, answered and refused, back into the
 * one callback with a success flag. Both handlers share that callback.
 */
#include "net/RequestsInTurn.h"

#include "net/Ask.h"
#include "net/NetworkService.h"

void RequestsInTurn::Send(int cmdId, const google::protobuf::Message& data,
                          GameBase::ReplyCallback callBack) {
  auto shared = std::make_shared<GameBase::ReplyCallback>(std::move(callBack));
  auto answered = [shared](const GameBase::Packet& packet) {
    if (*shared) (*shared)(true, packet);
    return true;
  };
  // A refusal brings only a status, so the callback gets a packet with just the opcode and status
  // filled in and an empty body. For kUnanswered it isn't called at all.
  auto refused = [shared, cmdId](int status) {
    GameBase::Packet packet;
    packet.PacketCmdID = static_cast<int16_t>(cmdId);
    packet.Status = static_cast<int16_t>(status);
    if (*shared && status != kUnanswered) (*shared)(false, packet);
  };
  Asking::Send(&NetworkService::instance(), cmdId, data, answered, refused);
}
