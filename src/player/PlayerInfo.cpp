#include "player/PlayerInfo.h"

#include "core/MsgDef.h"
#include "core/flow/Login.h"
#include "features/alliance/NewAllianceManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(PlayerInfo)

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
  return NewAllianceManager::IsDestroyed() ? 0 : NewAllianceManager::instance().AllianceId;
}

void PlayerInfo::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &PlayerInfo::OnLogin);
  Listen(Packet(ProtoDef::PUSH_USERGENERAL_UPDATE), &PlayerInfo::OnLordChanged);
}

void PlayerInfo::OnLogin(const Message& message) {
  if (auto* login = message.data.As<pb::LoginResponseMsg>())
    lordLevel = std::max(login->general().level(), 1);
}

void PlayerInfo::OnLordChanged(const Message& message) {
  lordLevel = GameBase::Packet::Read<pb::UserGeneralMsg>(message).level();
}
