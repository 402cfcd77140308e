// One frame received from the game server, and the events that carry it.
//
//   Listen(Packet(ProtoDef::TRAIN_ARMY), &UserArmy::OnTrained);
//
//   void UserArmy::OnTrained(const Message& message) {
//     auto reply = GameBase::Packet::Read<pb::TrainArmyResp>(message);
#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/scene/Dispatcher.h"
#include "engine/values/Concat.h"

namespace GameBase {

// Bytes that never change, shared by all copies.
class Bytes {
 public:
  Bytes() = default;
  explicit Bytes(std::string_view source) : length(source.size()) {
    if (source.empty()) return;
    auto copy = std::make_shared_for_overwrite<char[]>(length);
    std::memcpy(copy.get(), source.data(), length);
    bytes = std::move(copy);
  }
  const char* data() const { return bytes.get(); }
  size_t size() const { return length; }
  bool empty() const { return length == 0; }
  operator std::string_view() const { return {bytes.get(), length}; }

 private:
  std::shared_ptr<const char[]> bytes;
  size_t length = 0;
};

struct Packet {
  bool hasHeader = false;  // the parser's own: the header is read, the body still awaited
  uint16_t MagicNum = 0;
  uint8_t HeaderCMD = 0;
  int16_t PacketCmdID = 0;  // the opcode
  int16_t Status = 0;       // 0: success
  int32_t CheckNum = 0;
  int32_t PacketDataSize = 0;  // of the body as it travelled
  Bytes data;                  // the body, inflated

  // The body as a message of this type. Throws when it is none.
  template<class M>
  M Read() const {
    M message;
    if (!message.ParseFromArray(data.data(), static_cast<int>(data.size()))) {
      throw std::runtime_error(Concat("the body of packet ", PacketCmdID, " can't be read"));
    }
    return message;
  }

  // The packet of a packet event. Throws when the message carries none.
  static const Packet& Of(const Message& message) {
    if (auto* packet = message.data.As<Packet>()) return *packet;
    throw std::runtime_error(Concat(message.type, " carries no packet"));
  }
  template<class M>
  static M Read(const Message& message) {
    return Of(message).Read<M>();
  }
};

// Success means status 0.
using ReplyCallback = std::function<void(bool success, const Packet& packet)>;

}  // namespace GameBase

// The event raised for every successful packet of an opcode.
inline std::string Packet(int opcode) {
  return Concat("MSGP_", opcode);
}
