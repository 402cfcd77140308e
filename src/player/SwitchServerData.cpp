/*
 * Holds the ids of the open switches from the last login, so a closed switch and an unknown one
 * both read as off.
 */
#include "player/SwitchServerData.h"

#include "core/MsgDef.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(SwitchServerData)

void SwitchServerData::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &SwitchServerData::OnLogin);
}

void SwitchServerData::OnLogin(const Message& message) {
  // Cleared before the check, so a login without data leaves everything switched off.
  open.clear();
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  for (const pb::SwitchMsg& entry : login->switchlist().switchlist()) {
    if (entry.isopen()) open.insert(entry.switchid());
  }
}
