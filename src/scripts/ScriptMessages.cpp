/*
 * Translates between protobuf messages and script tables by reflection, so a new message type
 * needs no code here. ToTable goes through the fields of a message and Read fetches their values;
 * Fill goes through the keys of a table and Write sets or appends the values. For fields that are
 * messages themselves, Read and Write call back into ToTable and Fill, which is how nesting is
 * followed. PLAIN_FIELDS lists the other kinds once for both directions.
 */
#include "scripts/ScriptMessages.h"

#include <google/protobuf/message.h>

#include "engine/scene/Registry.h"

namespace {

using google::protobuf::FieldDescriptor;
using google::protobuf::Message;
using google::protobuf::Reflection;

// The plain kinds of fields: their name in the accessors, their type, and the type that scripts get.
#define PLAIN_FIELDS(X)                \
  X(INT32, Int32, int32_t, int32_t)    \
  X(INT64, Int64, int64_t, int64_t)    \
  X(UINT32, UInt32, uint32_t, int64_t) \
  X(UINT64, UInt64, uint64_t, int64_t) \
  X(FLOAT, Float, float, float)        \
  X(DOUBLE, Double, double, double)    \
  X(BOOL, Bool, bool, bool)            \
  X(ENUM, EnumValue, int, int)         \
  X(STRING, String, std::string, std::string)

// An item of the field's list, or the field's only value (-1).
Value Read(const Script& script, const Message& message, const FieldDescriptor* field, int item) {
  const Reflection& at = *message.GetReflection();
  // Unsigned 32-bit values are widened to int64_t, so 4294967295 stays positive. Enums pass as
  // their numbers.
  switch (field->cpp_type()) {
#define READ(kind, name, type, scriptType)                                 \
  case FieldDescriptor::CPPTYPE_##kind:                                    \
    return static_cast<scriptType>(item < 0 ? at.Get##name(message, field) \
                                            : at.GetRepeated##name(message, field, item));
    PLAIN_FIELDS(READ)
#undef READ
    case FieldDescriptor::CPPTYPE_MESSAGE:
      return ScriptMessages::ToTable(
          script, item < 0 ? at.GetMessage(message, field) : at.GetRepeatedMessage(message, field, item));
  }
  return {};
}

// Sets the field, or adds to its list.
void Write(Message& message, const FieldDescriptor* field, const Value& value) {
  const Reflection& at = *message.GetReflection();
  switch (field->cpp_type()) {
#define WRITE(kind, name, type, scriptType)                \
  case FieldDescriptor::CPPTYPE_##kind: {                  \
    type converted{};                                      \
    detail::Convert(value, converted);                     \
    if (field->is_repeated()) {                            \
      at.Add##name(&message, field, std::move(converted)); \
    } else {                                               \
      at.Set##name(&message, field, std::move(converted)); \
    }                                                      \
    return;                                                \
  }
    PLAIN_FIELDS(WRITE)
#undef WRITE
    case FieldDescriptor::CPPTYPE_MESSAGE:
      // Either accessor makes sure the inner message exists, so even an empty table marks the
      // field as present, or adds an empty item to the list.
      ScriptMessages::Fill(
          field->is_repeated() ? *at.AddMessage(&message, field) : *at.MutableMessage(&message, field),
          value.Or(ScriptTable()));
  }
}

}  // namespace

ScriptTable ScriptMessages::ToTable(const Script& script, const Message& message) {
  ScriptTable table = script.NewTable();
  const Reflection& at = *message.GetReflection();
  for (int i = 0; i < message.GetDescriptor()->field_count(); ++i) {
    const FieldDescriptor* field = message.GetDescriptor()->field(i);
    if (field->is_repeated()) {
      // Protobuf counts items from 0, script lists from 1. A field without items still gives an
      // empty table.
      ScriptTable list = script.NewTable();
      for (int item = 0; item < at.FieldSize(message, field); ++item) {
        list.Set(item + 1, Read(script, message, field, item));
      }
      table.Set(field->name(), list);
    } else if (!field->has_presence() || at.HasField(message, field)) {
      // A field that tracks presence is left out of the table while unset; one that doesn't track
      // it is given with its default, such as 0.
      table.Set(field->name(), Read(script, message, field, -1));
    }
  }
  return table;
}

void ScriptMessages::Fill(Message& message, const ScriptTable& table) {
  table.Each([&](const Value& key, const Value& value) {
    const FieldDescriptor* field = message.GetDescriptor()->FindFieldByName(key.ToText());
    // A misspelt key raises an error instead of being dropped; fields written before it keep their
    // values.
    if (!field) throw ScriptError(Concat(message.GetTypeName(), " has no field ", key.ToText()));
    if (!field->is_repeated()) return Write(message, field, value);
    ScriptTable list = value.Or(ScriptTable());
    // Items are appended in order, so a message that already has some keeps them in front.
    for (int i = 1; i <= list.Length(); ++i) Write(message, field, list[i]);
  });
}
