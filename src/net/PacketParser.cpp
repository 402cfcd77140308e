/*
 * Builds request frames and cuts the received bytes into packets. Parse works in two stages that
 * may span several calls: it takes the header into curPacket, then waits there until the whole
 * body has arrived. A complete body is inflated if it looks compressed, checked against the
 * header's checksum and only then copied into curPacket. Inflating uses one stream and buffer per
 * thread, so its result has to be copied before the thread inflates again.
 */
#include "net/PacketParser.h"

#include <google/protobuf/message.h>
#include <zlib.h>

#include "engine/values/Log.h"

namespace GameBase {

namespace {

constexpr uint16_t kMagic = 0x0AAA;

// Takes big-endian numbers off the front.
class Reader {
 public:
  explicit Reader(const char* bytes) : next(reinterpret_cast<const uint8_t*>(bytes)) {}
  template<class T>
  void Take(T& value) {
    uint32_t bits = 0;
    // Collects the bytes unsigned and leaves the sign to the final cast: FF FF becomes 65535 and
    // then -1 as an int16_t. T can have four bytes at most, since bits holds no more.
    for (size_t i = 0; i < sizeof(T); ++i) bits = bits << 8 | *next++;
    value = static_cast<T>(bits);
  }

 private:
  const uint8_t* next;
};

template<class T>
void Put(std::string& frame, size_t at, T value) {
  // Fills from the last byte backwards, so 300 as four bytes becomes 00 00 01 2C. The frame must
  // already reach to at + sizeof(T).
  for (size_t i = sizeof(T); i-- > 0; value = static_cast<T>(value >> 8))
    frame[at + i] = static_cast<char>(value);
}

// One stream and one buffer for all bodies of a thread: setting up a stream costs more than inflating most
// bodies.
class Inflater {
 public:
  Inflater() {
    if (inflateInit(&stream) != Z_OK) throw std::runtime_error("no memory to inflate");
  }
  ~Inflater() { inflateEnd(&stream); }

  std::string_view Inflate(std::string_view bytes) {
    // Resetting at the start, not at the end, makes the stream usable again after a body that
    // threw halfway.
    inflateReset(&stream);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data()));
    stream.avail_in = static_cast<uInt>(bytes.size());
    // One large body makes the buffer grow; the next call brings it back to 256 KiB, so the thread
    // doesn't hold on to the memory.
    if (buffer.size() > kKept) buffer = std::string(kKept, '\0');
    size_t size = 0;
    for (;;) {
      stream.next_out = reinterpret_cast<Bytef*>(buffer.data() + size);
      stream.avail_out = static_cast<uInt>(buffer.size() - size);
      int result = inflate(&stream, Z_NO_FLUSH);
      size = buffer.size() - stream.avail_out;
      if (result == Z_STREAM_END) return {buffer.data(), size};
      // Z_OK with room left in the buffer means that the input ran out before the stream's end.
      // Only a full buffer is a reason to go on.
      if (result != Z_OK || stream.avail_out > 0) {
        throw std::runtime_error(stream.msg ? stream.msg : "incomplete compressed data");
      }
      if (buffer.size() >= DataHelper::kLongestInflated) throw std::runtime_error("compressed data too long");
      // Growing keeps what is inflated so far but can move it, which is why next_out is worked out
      // anew in each round.
      buffer.resize(buffer.size() * 2);
    }
  }

 private:
  static constexpr size_t kKept = 1 << 18;
  z_stream stream{};
  std::string buffer = std::string(kKept, '\0');
};

}  // namespace

std::string PacketParser::Serialize(int16_t cmdId, std::string_view body) {
  std::string frame(kRequestHeader, '\0');
  Put(frame, 0, kMagic);
  // Has to come before the opcode is put in, or that would count too. 0x0A gives 10 and 0xAA
  // without its top bit 42, together 52.
  int32_t checksum = calcSum(frame);  // of the magic number alone: the server expects it so
  Put(frame, 3, cmdId);
  Put(frame, 5, checksum);
  Put(frame, 9, static_cast<int32_t>(body.size()));
  return frame.append(body);
}

bool PacketParser::Parse(const char* buffer, int& index, int& count) {
  // Once the header is taken, a call that returned false is followed by one that starts at the
  // body. The caller must keep the bytes not used up and pass them again with the new ones.
  if (!curPacket.hasHeader) {
    if (count < static_cast<int>(kReplyHeader)) return false;
    Reader header(buffer + index);
    header.Take(curPacket.MagicNum);
    header.Take(curPacket.HeaderCMD);
    header.Take(curPacket.PacketCmdID);
    header.Take(curPacket.Status);
    header.Take(curPacket.CheckNum);
    header.Take(curPacket.PacketDataSize);
    index += kReplyHeader;
    count -= kReplyHeader;
    // Checked before the body is awaited: a negative length would pass the comparison with count
    // and move index backwards.
    if (curPacket.PacketDataSize < 0 || curPacket.PacketDataSize > kLongestBody) {
      throw std::runtime_error(Concat("a frame of ", curPacket.PacketDataSize, " bytes"));
    }
    curPacket.hasHeader = true;
  }
  const int size = curPacket.PacketDataSize;
  if (count < size) {
    Log::Info("RecieveData:===>>>  ", count, "....", size);
    return false;
  }
  std::string_view body(buffer + index, size);
  index += size;
  count -= size;
  curPacket.hasHeader = false;

  std::string_view plain = body;
  // The tag of field 15 as a varint is 15 << 3, which is 0x78, the first byte of a zlib stream. If
  // inflating fails but the raw bytes match the checksum, plain stays the raw body.
  if (DataHelper::ChcekUnpress(body)) {
    try {
      plain = DataHelper::Uncompress(body);
    } catch (const std::exception&) {
      // A message whose field 15 comes first can begin like a zlib stream.
      if (calcSum(body) != curPacket.CheckNum) throw;
    }
  }
  checkSum(plain, curPacket.CheckNum);
  // plain points into the caller's buffer or the thread's inflating buffer, so the packet takes
  // its own copy.
  curPacket.data = Bytes(plain);
  return true;
}

int32_t PacketParser::calcSum(std::string_view data) {
  uint32_t sum = 0;
  // Dropping the top bit makes the sum the same whether char is signed or not.
  for (char byte : data) sum += byte & 0x7F;
  return static_cast<int32_t>(sum & 0x7FFFFFFF);
}

void PacketParser::checkSum(std::string_view data, int32_t sum) {
  if (sum < 0 || sum != calcSum(data)) throw std::runtime_error("checek sum error!!");
}

bool DataHelper::ChcekUnpress(std::string_view bytes) {
  // 78 9C and 78 DA are the zlib headers for default and best compression. Streams with another
  // second byte are taken as plain.
  return bytes.size() >= 2 && bytes[0] == '\x78' && (bytes[1] == '\xDA' || bytes[1] == '\x9C');
}

std::string_view DataHelper::Uncompress(std::string_view bytes) {
  if (!ChcekUnpress(bytes)) return bytes;
  thread_local Inflater inflater;
  return inflater.Inflate(bytes);
}

std::string_view ProtoParser::Serialize(const google::protobuf::Message& message) {
  message.SerializeToString(&buffer);
  return buffer;
}

}  // namespace GameBase
