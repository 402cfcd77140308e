#include "tests/net/FrameFuzz.h"

#include <algorithm>
#include <cstdlib>
#include <exception>
#include <string>

#include "engine/values/Log.h"
#include "net/PacketParser.h"

// The first byte decides the length of the reads.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  if (size == 0) return 0;
  Log::SetLevel(Log::Level::Warning);  // each frame that is still incomplete writes a line
  const size_t step = data[0] + 1;
  const std::string received(reinterpret_cast<const char*>(data) + 1, size - 1);
  GameBase::PacketParser parser;
  int index = 0;
  size_t arrived = 0;
  try {
    while (arrived < received.size()) {
      arrived = std::min(arrived + step, received.size());
      // A copy of exactly what has arrived, so that a read beyond it is caught.
      std::string unparsed = received.substr(index, arrived - index);
      int begin = 0, count = static_cast<int>(unparsed.size());
      while (parser.Parse(unparsed.data(), begin, count)) {
        const GameBase::Packet packet = parser.GetPacket();
        if (GameBase::PacketParser::calcSum(packet.data) != packet.CheckNum) std::abort();
      }
      if (begin + count != static_cast<int>(unparsed.size())) std::abort();
      index += begin;
    }
  } catch (const std::exception&) {
    // A bad frame, refused.
  }
  return 0;
}
