#include "tests/monkey/Nonsense.h"

#include <google/protobuf/message.h>

#include <map>

#include "core/MsgDef.h"
#include "net/Messages.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "tests/monkey/Play.h"

namespace {

using Body = google::protobuf::Message;
using Field = google::protobuf::FieldDescriptor;

std::map<int, std::vector<std::string>> heard;  // by opcode

// One number in four is an ordinary one from -100 to 2899; the others come from the tables. Only
// isLong draws from the huge ones, as they wouldn't survive the cast to int32 in Set.
int64_t Number(bool isLong) {
  static constexpr int64_t small[]{0,     1,         -1,         2,           3,       7,       100,    1000,
                                   65536, 999999999, 2147483647, -2147483648, 1000000, 1020101, 1040005};
  static constexpr int64_t huge[]{9223372036854775807, -9223372036854775807, 1LL << 40, 4294967296};
  if (Play::Dice(4) == 0) return Play::Dice(3000) - 100;
  return isLong && Play::Dice(4) == 0 ? Play::OneOf(huge) : Play::OneOf(small);
}

std::string Words() {
  static const std::string texts[]{"",          "a",
                                   "[b]fat",    "[url=x]y[/url]",
                                   "1|2|3",     "1,2;3,4",
                                   "-1",        "%s%n{9}",
                                   "\n\n\n",    "../../etc/passwd",
                                   "{\"a\":1}", "&*,;[#]",
                                   "1000001:",  "\xE5\xA4\xA9'; DROP"};
  // One text in twelve is a run of 1 to 20000 letters.
  return Play::Dice(12) ? Play::OneOf(texts) : std::string(1 + Play::Dice(20000), 'W');
}

void Fill(Body& message, int depth);

void Set(Body& message, const Field& field, int depth) {
  const auto& access = *message.GetReflection();
  constexpr int kMany = 3000;
  int count = 1;
  if (field.is_repeated()) {
    // Without this, the new elements would join those of a parsed sample instead of replacing
    // them.
    access.ClearField(&message, &field);
    // Only at depth 0 can a list get its 3000 elements, one time in 25. Deeper lists have 0 to 3,
    // or long lists within long lists would multiply.
    count = depth == 0 && Play::Dice(25) == 0 ? kMany : Play::Dice(4);
  }
// Reflection insists on Add for repeated fields and Set for single ones; the wrong one of the two
// ends the process.
#define SET(Type, value) \
  field.is_repeated() ? access.Add##Type(&message, &field, value) : access.Set##Type(&message, &field, value)
  for (int i = 0; i < count; ++i) {
    switch (field.cpp_type()) {
      case Field::CPPTYPE_INT32:
        SET(Int32, static_cast<int32_t>(Number(false)));
        break;
      case Field::CPPTYPE_INT64:
        SET(Int64, Number(true));
        break;
      case Field::CPPTYPE_BOOL:
        SET(Bool, Play::Dice(2) == 1);
        break;
      case Field::CPPTYPE_FLOAT:
        SET(Float, static_cast<float>(Number(true)));
        break;
      case Field::CPPTYPE_DOUBLE:
        SET(Double, static_cast<double>(Number(true)));
        break;
      case Field::CPPTYPE_ENUM:
        // From 0 to 39, so it may well be a number that the enum doesn't declare.
        SET(EnumValue, Play::Dice(40));
        break;
      case Field::CPPTYPE_STRING:
        SET(String, Words());
        break;
      case Field::CPPTYPE_MESSAGE:
        // A single message counts as present from here on, even when Fill finds it too deep and
        // leaves it empty.
        Fill(field.is_repeated() ? *access.AddMessage(&message, &field)
                                 : *access.MutableMessage(&message, &field),
             depth + 1);
        break;
      default:
        break;
    }
  }
#undef SET
}

void Fill(Body& message, int depth) {
  constexpr int kDeepest = 4;
  // Message types can contain themselves; this is what ends the recursion between Fill and Set.
  if (depth > kDeepest) return;
  for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
    if (Play::Dice(4)) Set(message, *message.GetDescriptor()->field(i), depth);
  }
}

// One or two things in it are other than they should be.
void Spoil(Body& message) {
  const auto& type = *message.GetDescriptor();
  const auto& access = *message.GetReflection();
  for (int times = 1 + Play::Dice(2); times > 0 && type.field_count() > 0; --times) {
    const Field& field = *type.field(Play::Dice(type.field_count()));
    // Mostly a message is entered rather than refilled, so that the absurd value sits deep within
    // an otherwise sane body. An empty list of messages uses up the round without a change.
    if (field.cpp_type() != Field::CPPTYPE_MESSAGE || Play::Dice(5) == 0) {
      Set(message, field, 0);
    } else if (!field.is_repeated()) {
      Spoil(*access.MutableMessage(&message, &field));
    } else if (const int size = access.FieldSize(message, &field)) {
      Spoil(*access.MutableRepeatedMessage(&message, &field, Play::Dice(size)));
    }
  }
}

struct Memory : Entity {
  void OnPacket(const Message& message) {
    constexpr size_t kMost = 20, kLongest = 100'000;
    auto* packet = message.data.As<GameBase::Packet>();
    if (!packet || packet->Status != 0 || packet->data.size() > kLongest) return;
    if (packet->PacketCmdID <= ProtoDef::C2S_ReConnect || packet->PacketCmdID == ProtoDef::HEARTBEAT) return;
    // The first 20 bodies of each opcode are kept, and later ones are ignored.
    auto& bodies = heard[packet->PacketCmdID];
    if (bodies.size() < kMost) bodies.emplace_back(std::string_view(packet->data));
  }
};

}  // namespace

void Nonsense::Begin() {
  // Static, since the dispatcher is given its address and uses it after Begin has returned.
  static Memory memory;
  Dispatcher::Add(MsgDef::MSG_RECEIVE_PROTOCOL, &memory, &Memory::OnPacket);
}

void Nonsense::Tell() {
  int opcode = ProtoDef::C2S_ReConnect + 1 + Play::Dice(12'000);
  // Half the time an opcode that was really heard replaces the random one, as many random numbers
  // may have no reply type; for those NewReply gives null and nothing is sent.
  if (Play::Dice(2) && !heard.empty()) {
    opcode = std::next(heard.begin(), Play::Dice(static_cast<int>(heard.size())))->first;
  }
  const std::unique_ptr<Body> message = Messages::NewReply(opcode);
  if (!message || opcode == ProtoDef::HEARTBEAT) return;
  const auto sane = heard.find(opcode);
  // With samples at hand, 2 in 3 messages are spoilt ones, 1 in 4 are filled from nothing and 1 in
  // 12 stay empty.
  if (sane != heard.end() && Play::Dice(3)) {
    message->ParseFromString(Play::OneOf(sane->second));
    Spoil(*message);
  } else if (Play::Dice(4)) {
    Fill(*message, 0);
  }
  // Noted before the push, so that the deeds printed at a crash include the message that led to
  // it.
  Play::Note(Concat("nonsense in ", opcode, ": ", message->ShortDebugString().substr(0, 300)));
  Play::standin->game.Push(opcode, *message);
}
