/*
 * Decides when a manager's player data is dropped: on a reply with status 0, or in the scene
 * "Login".
 */
#include "core/Singleton.h"

#include "engine/scene/Scenes.h"
#include "net/Packet.h"

bool LoginCleared::IsSuccessfulReply(const Message& message) {
  return GameBase::Packet::Of(message).Status == 0;
}

bool LoginCleared::IsLoginScene() {
  return Scenes::Current() == "Login";
}
