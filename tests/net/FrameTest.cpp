/*
 * Holds the frame parser to the wire format: the bytes of a request, replies taken from a stream
 * that is cut anywhere, and frames that must throw. Frame builds replies whose checksum and length
 * may be wrong on purpose, while ReplyFrame builds right ones and compresses long bodies. The last
 * test damages good streams at random and passes them to the fuzz function, which aborts the
 * process when the parser breaks a rule.
 */
#include <gtest/gtest.h>

#include <random>

#include "engine/values/Log.h"
#include "net/PacketParser.h"
#include "standin/Frames.h"
#include "tests/net/FrameFuzz.h"

namespace {

using GameBase::PacketParser;

// A reply as its parts say, right or wrong.
std::string Frame(std::string_view body, int32_t checksum, int32_t length) {
  // A reply without a body is just the 15-byte header. The checksum starts at 7 and the length at
  // 11, highest byte first, so a length of 5 becomes 00 00 00 05.
  std::string frame = ReplyFrame(7, -1, "");
  for (int i = 0; i < 4; ++i) {
    frame[7 + i] = static_cast<char>(checksum >> (24 - 8 * i));
    frame[11 + i] = static_cast<char>(length >> (24 - 8 * i));
  }
  return frame.append(body);
}
std::string Frame(std::string_view body) {
  return Frame(body, PacketParser::calcSum(body), static_cast<int32_t>(body.size()));
}

TEST(Frames, RequestHeader) {
  // The size is given because the header holds zero bytes: 13 of header and 2 of body. The literal
  // is split since the letters a and b would otherwise be read as part of the last hex escape.
  EXPECT_EQ(PacketParser::Serialize(0x0102, "ab"),
            std::string("\x0A\xAA\x00\x01\x02\x00\x00\x00\x34\x00\x00\x00\x02"
                        "ab",
                        15));
}

TEST(Frames, ArriveWholeHoweverTheyAreCut) {
  const std::string large(5000, 'x');
  const std::string likeZlib = "\x78\x9C\x01";  // a message whose only field is number 15
  const std::vector<std::string> bodies = {"", "plain", large, "\x78\x01 not compressed", likeZlib, "last"};
  std::string stream = Frame("") + Frame("plain") + ReplyFrame(7, -1, large) + Frame(bodies[3]) +
                       Frame(likeZlib) + Frame("last");
  // 14 and 16 end the first read one byte before and one byte after the end of a header.
  for (size_t step : {size_t{1}, size_t{2}, size_t{14}, size_t{16}, size_t{31}, stream.size()}) {
    PacketParser parser;
    std::vector<std::string> received;
    int index = 0;
    for (size_t arrived = 0; arrived < stream.size();) {
      arrived = std::min(arrived + step, stream.size());
      int count = static_cast<int>(arrived) - index;
      // Parse moves index and count past each whole frame and returns false when the rest is
      // incomplete; the next read offers that rest again from its beginning.
      while (parser.Parse(stream.data(), index, count)) {
        auto packet = parser.GetPacket();
        EXPECT_EQ(packet.PacketCmdID, 7);
        EXPECT_EQ(packet.Status, -1);
        received.emplace_back(packet.data);
      }
    }
    EXPECT_EQ(received, bodies) << "in reads of " << step;
  }
}

TEST(Frames, BadOnesAreRefused) {
  std::string bomb = ReplyFrame(7, 0, std::string(GameBase::DataHelper::kLongestInflated + 1, '\0'));
  std::string cut = ReplyFrame(7, 0, std::string(5000, 'x')).substr(15, 20);
  const std::pair<const char*, std::string> frames[] = {
      {"checksum off by one", Frame("ab", PacketParser::calcSum("ab") + 1, 2)},
      {"negative checksum", Frame("", INT32_MIN, 0)},
      {"negative length", Frame("", 0, -1)},
      {"two gigabytes", Frame("", 0, INT32_MAX)},
      {"compressed by its own account only", Frame("\x78\xDA nothing of it", 0, 16)},
      {"compressed and cut off", Frame(cut, 0, 20)},
      {"more than any message when inflated", bomb},
  };
  for (auto& [what, frame] : frames) {
    PacketParser parser;
    int index = 0, count = static_cast<int>(frame.size());
    // It has to throw, since false would mean that more bytes are awaited.
    EXPECT_THROW(parser.Parse(frame.data(), index, count), std::exception) << what;
  }
}

// Good streams with a few bytes changed, removed or doubled.
TEST(FrameFuzz, NoBytesBreakTheParser) {
  const char* wanted = std::getenv("FUZZ_SECONDS");
  const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(wanted ? std::atoi(wanted) : 0);
  // Without FUZZ_SECONDS the end has already come, so exactly 20000 rounds run from a fixed seed;
  // with it each run differs.
  std::mt19937 random(wanted ? std::random_device()() : 1);
  auto below = [&](size_t limit) { return std::uniform_int_distribution<size_t>(0, limit - 1)(random); };
  const std::string good =
      Frame("plain") + ReplyFrame(98, 0, std::string(600, 'x')) + Frame("\x78\x9C\x01") + Frame("");
  for (int round = 0; round < 20000 || std::chrono::steady_clock::now() < end; ++round) {
    std::string bytes = static_cast<char>(below(256)) + good;
    for (size_t changes = below(4); changes > 0; --changes) {
      size_t at = below(bytes.size());
      switch (below(3)) {
        case 0:
          bytes[at] = static_cast<char>(below(256));
          break;
        case 1:
          bytes.erase(at, below(20));
          break;
        case 2:
          bytes.insert(at, bytes.substr(at, below(20)));
          break;
      }
      // The next change calls below with the size, and a limit of 0 would wrap around to the
      // largest number.
      if (bytes.empty()) bytes = "x";
    }
    LLVMFuzzerTestOneInput(reinterpret_cast<const uint8_t*>(bytes.data()), bytes.size());
  }
  Log::SetLevel(Log::Level::Info);
}

}  // namespace
