// Protocol messages as scripts see them: tables with the message's fields, lists counted from 1.
#pragma once

#include "engine/script/Script.h"

namespace google::protobuf {
class Message;
}

struct ScriptMessages {
  // An inner message that isn't there is left out; plain fields always have a value.
  static ScriptTable ToTable(const Script& script, const google::protobuf::Message& message);
  // Throws a ScriptError for a field that the message lacks.
  static void Fill(google::protobuf::Message& message, const ScriptTable& table);
};
