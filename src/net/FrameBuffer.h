// The bytes of one connection that are no packets yet. Frames may be cut anywhere between two reads.
#pragma once

#include <memory>
#include <string_view>

#include "net/PacketParser.h"

namespace GameBase {

class FrameBuffer {
 public:
  // Hands on every packet that these bytes complete. Throws for a bad frame, after which the connection can't
  // be read on.
  template<class F>
  void Receive(std::string_view bytes, F&& onPacket) {
    Append(bytes);
    while (parser.Parse(bytesBuffer.get(), bufferIndex, bufferCount)) onPacket(parser.GetPacket());
  }
  // Forgets what an earlier connection has left.
  void Reset() {
    parser.Reset();
    bufferIndex = bufferCount = 0;
  }

 private:
  void Append(std::string_view bytes);

  PacketParser parser;
  int capacity = 0x100000;  // grows for longer frames
  std::unique_ptr<char[]> bytesBuffer = std::make_unique_for_overwrite<char[]>(capacity);
  int bufferIndex = 0;  // the first byte not parsed yet
  int bufferCount = 0;
};

}  // namespace GameBase
