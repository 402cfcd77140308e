/*
 * Stores received bytes behind those not parsed yet, and makes room by moving the unparsed ones to
 * the front or into a larger array.
 */
#include "net/FrameBuffer.h"

#include "engine/values/Log.h"

namespace GameBase {

void FrameBuffer::Append(std::string_view bytes) {
  const int size = static_cast<int>(bytes.size());
  if (bufferIndex + bufferCount + size > capacity) {
    const char* unparsed = bytesBuffer.get() + bufferIndex;
    // With a capacity of 1048576, an index of 1000000, a count of 8576 and 50000 new bytes, the
    // end would be 1058576, but only 58576 bytes are needed, so moving is enough.
    if (bufferCount + size < capacity) {
      Log::Info("~~超出buffer最大值: index=", bufferIndex, ", count=", bufferCount, ", size=", size);
      std::memmove(bytesBuffer.get(), unparsed, bufferCount);
    } else {
      Log::Warning("~~扩容:", bufferIndex, ", count=", bufferCount, ", size=", size);
      capacity *= 2;
      auto larger = std::make_unique_for_overwrite<char[]>(capacity);
      std::memcpy(larger.get(), unparsed, bufferCount);
      bytesBuffer = std::move(larger);
    }
    bufferIndex = 0;
  }
  std::memcpy(bytesBuffer.get() + bufferIndex + bufferCount, bytes.data(), size);
  bufferCount += size;
}

}  // namespace GameBase
