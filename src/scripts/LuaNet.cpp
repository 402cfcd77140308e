/*
 * Logs a script's request with the state of the game connection, then hands it to NetworkService
 * either way.
 */
#include "scripts/LuaNet.h"

#include "engine/values/Log.h"
#include "net/NetworkService.h"

void LuaNet::Send(int16_t cmdId, const google::protobuf::Message& data) {
  Log::Warning("send", cmdId, "::", NetworkService::GameClient() ? "game connection" : "no connection");
  NetworkService::SendAny(cmdId, data);
}
