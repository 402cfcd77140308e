/*
 * Answers from the login's data where it can, and keeps only two facts itself: the alliance id,
 * set from outside, and the lord's level, taken from the login and then from each push about the
 * lord.
 */
#include "player/PlayerInfo.h"

#include "core/Login.h"
#include "core/MsgDef.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(PlayerInfo)

namespace {
int64_t allianceId = 0;
}

int64_t PlayerInfo::Uid() {
  return Login::instance().UserID();
}

int PlayerInfo::Kingdom() {
  return Login::instance().loginMsg().serverid();
}

int PlayerInfo::Zone() {
  return Login::instance().ZoneID();
}

Vector2Int PlayerInfo::City() {
  return Login::instance().city;
}

int64_t PlayerInfo::AllianceId() {
  return allianceId;
}

void PlayerInfo::SetAllianceId(int64_t id) {
  allianceId = id;
}

void PlayerInfo::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &PlayerInfo::OnLogin);
  Listen(Packet(ProtoDef::PUSH_USERGENERAL_UPDATE), &PlayerInfo::OnLordChanged);
}

void PlayerInfo::OnLogin(const Message& message) {
  // Without login data the old level stays. A level below 1 is raised to 1, the value held before
  // any login.
  if (auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message))
    lordLevel = std::max(login->general().level(), 1);
}

void PlayerInfo::OnLordChanged(const Message& message) {
  lordLevel = GameBase::Packet::Read<pb::UserGeneralMsg>(message).level();
}
