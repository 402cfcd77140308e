// The requests whose answers are late: past a time-out, or held up by a lost connection.
#pragma once

#include "engine/values/Log.h"
#include "net/GameSocketClient.h"
#include "net/Messages.h"
#include "net/Network.h"

// Logs each after `prefix`. Returns the opcode of the last one, 0 when there is none.
inline int LogRepeatedRequests(std::string_view prefix) {
  int opcode = 0;
  auto& connection = GameSocketClient::instance().client;
  if (!connection || !connection->ConnectState()) return opcode;
  for (auto& request : connection->RecieveTimeOut()) {
    if (request->reconnect <= 1 && request->timeNum <= 1) continue;
    opcode = request->cmdID;
    Log::Warning(prefix, "CMD:", opcode, "  Content:", LogText(*request->data_editor));
  }
  return opcode;
}
