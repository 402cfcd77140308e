// Frames of the game connection. All numbers in them are big-endian.
//
//   request: magic 2, command 1, opcode 2,           checksum 4, length 4, body
//   reply:   magic 2, command 1, opcode 2, status 2, checksum 4, length 4, body
//
// The checksum of a request is always 52, that of a reply is taken over the inflated body. Bodies of replies
// may travel as a zlib stream.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "net/Packet.h"

namespace google::protobuf {
class Message;
}

namespace GameBase {

// Cuts the bytes of one connection into packets, and builds requests. Every failure is an exception; the
// connection can't be read on after one.
class PacketParser {
 public:
  static constexpr size_t kRequestHeader = 13;
  static constexpr size_t kReplyHeader = 15;
  // Longer bodies count as bad frames, so that no server can exhaust the memory.
  static constexpr int32_t kLongestBody = 16 << 20;

  static std::string Serialize(int16_t cmdId, std::string_view body);

  // Reads at most one frame from the `count` bytes at `index` and moves both past what it used up. False when
  // more bytes are needed.
  bool Parse(const char* buffer, int& index, int& count);
  // After Parse has returned true.
  Packet GetPacket() const { return curPacket; }
  // Forgets a frame that was begun.
  void Reset() { curPacket = {}; }

  static int32_t calcSum(std::string_view data);
  static void checkSum(std::string_view data, int32_t sum);

 private:
  Packet curPacket;
};

class DataHelper {
 public:
  static constexpr size_t kLongestInflated = 32 << 20;

  // Whether a body looks like a zlib stream.
  static bool ChcekUnpress(std::string_view bytes);
  // The inflated bytes; valid until this thread's next call. Throws when they are no zlib stream.
  static std::string_view Uncompress(std::string_view bytes);
};

// Encodes messages into one buffer, which the next call overwrites.
class ProtoParser {
 public:
  std::string_view Serialize(const google::protobuf::Message& message);

 private:
  std::string buffer;
};

}  // namespace GameBase
