// Requests whose replies must not be taken for one another's.
//
//   RequestsInTurn::Send(ProtoDef::C2S_ITEM_USE, request, [item](bool success, const auto& packet) { ... });
//
// Replies are matched to requests by opcode alone. So of these requests only one of an opcode is under way:
// the next is sent when the one before it has been answered.
#pragma once

#include "net/Packet.h"

namespace google::protobuf {
class Message;
}

class RequestsInTurn {
 public:
  static void Send(int cmdId, const google::protobuf::Message& data, GameBase::ReplyCallback callBack = {});
};
