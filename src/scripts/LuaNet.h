#pragma once

#include <cstdint>

namespace google::protobuf {
class Message;
}

struct LuaNet {
  // Sends a script's request to the game server. The reply comes as an event.
  static void Send(int16_t cmdId, const google::protobuf::Message& data);
};
