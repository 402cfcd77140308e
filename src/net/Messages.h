// What every sender and reader of protocol messages needs beside their generated classes.
#pragma once

#include <google/protobuf/message.h>

#include <memory>
#include <string>
#include <string_view>

namespace Messages {

using Message = google::protobuf::Message;

// A new, empty message of the type that the opcode's request or reply has; null where it has none.
std::unique_ptr<Message> NewRequest(int opcode);
std::unique_ptr<Message> NewReply(int opcode);

// Reads a frame's body. Fields that the schema doesn't know are dropped, numbers that an enum doesn't name
// are kept. A malformed body leaves the message as it was and is reported in the log.
bool Parse(int opcode, std::string_view body, Message& message);

// The JSON form, in which players share marches in chat.
std::string ToJson(const Message& message);
bool FromJson(std::string_view json, Message& message);

}  // namespace Messages

// A message in a log line, its secrets masked. The text is made only if the line is written.
//
//   Log::Info("#NET#send ", opcode, ' ', LogText(request));
class LogText {
 public:
  explicit LogText(const google::protobuf::Message& message) : message(message) {}
  explicit operator std::string_view() const;

 private:
  const google::protobuf::Message& message;
  mutable std::string text;
};
