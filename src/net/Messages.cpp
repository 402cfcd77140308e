/*
 * Makes protocol messages from opcodes and converts them from bytes and to and from JSON. ProtoDef
 * gives the type name for an opcode, and protobuf's generated pool turns that name into an empty
 * message. Both readers fill a fresh message and swap it in only on success. LogText masks a copy
 * and prints it through the same JSON path.
 */
#include "net/Messages.h"

#include <google/protobuf/util/json_util.h>

#include <algorithm>
#include <vector>

#include "engine/values/Log.h"
#include "net/ProtoDef.h"

namespace Messages {
namespace {

using google::protobuf::FieldDescriptor;

std::unique_ptr<Message> New(std::string_view type) {
  if (type.empty()) return nullptr;
  auto* descriptor =
      google::protobuf::DescriptorPool::generated_pool()->FindMessageTypeByName(std::string(type));
  // The pool knows only the types compiled into the program, so an unknown name gives null as an
  // empty one does.
  if (!descriptor) return nullptr;
  auto* prototype = google::protobuf::MessageFactory::generated_factory()->GetPrototype(descriptor);
  // The factory keeps the prototype; the caller owns only the new instance.
  return std::unique_ptr<Message>(prototype->New());
}

// Swap needs both messages to be of one type, which holds because the callers make the second with
// message.New(). It leaves the old content in the second.
void Replace(Message& message, Message& by) {
  message.GetReflection()->Swap(&message, &by);
}

bool IsSecret(const std::string& field) {
  static constexpr std::string_view kSecrets[] = {"token", "pushToken", "pftoken", "sign", "password"};
  return std::ranges::find(kSecrets, field) != std::end(kSecrets);
}

void MaskSecrets(Message& message) {
  auto* reflection = message.GetReflection();
  std::vector<const FieldDescriptor*> fields;
  // Lists only fields that are set, so an absent token doesn't show up as "***" in the log.
  reflection->ListFields(message, &fields);
  for (auto* field : fields) {
    if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING) {
      if (!field->is_repeated() && IsSecret(field->name())) reflection->SetString(&message, field, "***");
    } else if (field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE) {
      if (!field->is_repeated()) MaskSecrets(*reflection->MutableMessage(&message, field));
      // The check for a repeated field comes first because FieldSize may not be asked of a
      // singular one.
      for (int i = 0; field->is_repeated() && i < reflection->FieldSize(message, field); ++i) {
        MaskSecrets(*reflection->MutableRepeatedMessage(&message, field, i));
      }
    }
  }
}

}  // namespace

std::unique_ptr<Message> NewRequest(int opcode) {
  auto* found = ProtoDef::Find(opcode);
  return found ? New(found->request) : nullptr;
}

std::unique_ptr<Message> NewReply(int opcode) {
  auto* found = ProtoDef::Find(opcode);
  return found ? New(found->reply) : nullptr;
}

bool Parse(int opcode, std::string_view body, Message& message) {
  std::unique_ptr<Message> read(message.New());
  if (!read->ParseFromArray(body.data(), static_cast<int>(body.size()))) {
    Log::Error("#NET#opcode ", opcode, ": ", body.size(), " bytes are no ", message.GetTypeName());
    return false;
  }
  read->DiscardUnknownFields();
  Replace(message, *read);
  return true;
}

std::string ToJson(const Message& message) {
  std::string json;
  // A failed conversion may leave half a text, so the caller gets an empty string instead.
  if (!google::protobuf::util::MessageToJsonString(message, &json).ok()) json.clear();
  return json;
}

bool FromJson(std::string_view json, Message& message) {
  google::protobuf::util::JsonParseOptions options;
  options.ignore_unknown_fields = true;
  std::unique_ptr<Message> read(message.New());
  if (!google::protobuf::util::JsonStringToMessage({json.data(), json.size()}, read.get(), options).ok())
    return false;
  Replace(message, *read);
  return true;
}

}  // namespace Messages

LogText::operator std::string_view() const {
  std::unique_ptr<google::protobuf::Message> shown(message.New());
  // The masking overwrites fields, and the original may still have to be sent.
  shown->CopyFrom(message);
  Messages::MaskSecrets(*shown);
  // The returned view points into this member, so it is valid only while the LogText lives and
  // until the next conversion.
  text = Messages::ToJson(*shown);
  return text;
}
