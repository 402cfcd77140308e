/*
 * Cuts requests out of the bytes received and builds the frames of replies, with the highest byte
 * of each number first. A reply's checksum is that of the plain body, while its length is that of
 * the body as sent, which may be compressed.
 */
#include "standin/Frames.h"

#include <zlib.h>

#include <stdexcept>

namespace {

constexpr size_t RequestHeader = 13;
constexpr uint16_t Magic = 0x0AAA;
// The client sums the two bytes of the magic number, not the body.
constexpr uint32_t RequestChecksum = 52;
constexpr uint32_t LargestRequest = 1024 * 1024;
constexpr size_t WorthCompressing = 512;

uint32_t ReadNumber(const std::string& bytes, size_t at, int width) {
  uint32_t value = 0;
  // Without the cast a byte from 0x80 on could be negative and spoil the higher bits.
  for (int i = 0; i < width; ++i) value = value << 8 | static_cast<uint8_t>(bytes[at + i]);
  return value;
}

void AppendNumber(std::string& bytes, uint32_t value, int width) {
  for (int shift = (width - 1) * 8; shift >= 0; shift -= 8) bytes += static_cast<char>(value >> shift);
}

// The client takes every body that starts like this for a compressed one.
bool LooksCompressed(const std::string& body) {
  return body.size() >= 2 && body[0] == '\x78' && (body[1] == '\x9C' || body[1] == '\xDA');
}

// Of the uncompressed body.
uint32_t Checksum(const std::string& body) {
  uint32_t sum = 0;
  for (char byte : body) sum += static_cast<uint8_t>(byte) & 0x7F;
  return sum & 0x7FFFFFFF;
}

std::string Compress(const std::string& body) {
  uLongf size = compressBound(body.size());
  std::string result(size, '\0');
  int error = compress2(reinterpret_cast<Bytef*>(result.data()), &size,
                        reinterpret_cast<const Bytef*>(body.data()), body.size(), Z_DEFAULT_COMPRESSION);
  if (error != Z_OK) throw std::runtime_error("a body can't be compressed");
  // compressBound gives only an upper limit; compress2 has put the true size in its place.
  result.resize(size);
  return result;
}

}  // namespace

std::optional<RequestFrame> TakeRequest(std::string& received) {
  if (received.size() < RequestHeader) return {};
  uint32_t length = ReadNumber(received, 9, 4);
  // The header holds the magic number at 0, a zero byte at 2, the opcode at 3, the checksum at 5
  // and the length at 9. It is checked before the body has arrived, so a wrong one doesn't keep
  // the caller waiting.
  if (ReadNumber(received, 0, 2) != Magic || received[2] != 0 ||
      ReadNumber(received, 5, 4) != RequestChecksum || length > LargestRequest) {
    throw std::runtime_error("not a request frame");
  }
  // Nothing is removed yet, so the next call reads the same header again.
  if (received.size() < RequestHeader + length) return {};
  RequestFrame frame{static_cast<int16_t>(ReadNumber(received, 3, 2)),
                     received.substr(RequestHeader, length)};
  received.erase(0, RequestHeader + length);
  return frame;
}

std::string ReplyFrame(int16_t opcode, int16_t status, const std::string& body) {
  std::string sent = body;
  // A short body that merely looks compressed must be compressed as well, or the client would try
  // to unpack plain bytes.
  if (body.size() >= WorthCompressing || LooksCompressed(body)) sent = Compress(body);
  std::string frame;
  AppendNumber(frame, Magic, 2);
  AppendNumber(frame, 0, 1);
  AppendNumber(frame, static_cast<uint16_t>(opcode), 2);
  AppendNumber(frame, static_cast<uint16_t>(status), 2);
  // Stands at bytes 7 to 10. ReplyChecksumAt depends on the order and widths of these fields.
  AppendNumber(frame, Checksum(body), 4);
  AppendNumber(frame, static_cast<uint32_t>(sent.size()), 4);
  return frame + sent;
}
