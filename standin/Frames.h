// The server's end of the game connection's frames: requests with a header of 13 bytes, replies with one
// of 15.
#pragma once

#include <cstdint>
#include <optional>
#include <string>

struct RequestFrame {
  int16_t opcode = 0;
  std::string body;
};

// Takes one whole request off the front of the bytes received, none while it isn't complete. Throws for bytes
// that are no request.
std::optional<RequestFrame> TakeRequest(std::string& received);

// A reply or push. Bodies that gain by it travel compressed.
std::string ReplyFrame(int16_t opcode, int16_t status, const std::string& body);

// Where the last byte of a reply's checksum stands.
constexpr size_t ReplyChecksumAt = 10;
