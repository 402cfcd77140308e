#include "net/FrameBuffer.h"

#include "engine/values/Log.h"

namespace GameBase {

void FrameBuffer::Append(std::string_view bytes) {
  const int size = static_cast<int>(bytes.size());
  const int capacity = static_cast<int>(bytesBuffer.size());
  if (bufferIndex + bufferCount + size > capacity) {
    const char* unparsed = bytesBuffer.data() + bufferIndex;
    if (bufferCount + size < capacity) {
      Log::Info("~~超出buffer最大值: index=", bufferIndex, ", count=", bufferCount, ", size=", size);
      std::memmove(bytesBuffer.data(), unparsed, bufferCount);
    } else {
      Log::Warning("~~扩容:", bufferIndex, ", count=", bufferCount, ", size=", size);
      std::vector<char> larger(bytesBuffer.size() * 2);
      std::memcpy(larger.data(), unparsed, bufferCount);
      bytesBuffer = std::move(larger);
    }
    bufferIndex = 0;
  }
  std::memcpy(bytesBuffer.data() + bufferIndex + bufferCount, bytes.data(), size);
  bufferCount += size;
}

}  // namespace GameBase
