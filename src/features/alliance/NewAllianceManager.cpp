#include "features/alliance/NewAllianceManager.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(NewAllianceManager)

void NewAllianceManager::OnStart() {
  BaseGameSingleton::OnStart();
  PlayerInfo::hooks.allianceId = [] {
    return IsDestroyed() ? int64_t{0} : int64_t{NewAllianceManager::instance().AllianceId};
  };
  Listen(Packet(ProtoDef::PUSH_LOGIN_PUSH), &NewAllianceManager::OnRecvLoginPush);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED), &NewAllianceManager::OnRecvApplyAccepted);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_BE_KICKED), &NewAllianceManager::OnRecvAllianceBeKicked);
}

void NewAllianceManager::Tell() {
  Dispatcher::Send(this, MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, AllianceId, 0);
}

void NewAllianceManager::EnterAllianceData(const pb::AllianceBasicInfo& alliance, bool isCreat) {
  constexpr int kMember = 10, kLeader = 60;
  AllianceId = alliance.allianceid();
  AllianceTag = alliance.tag();
  AllianceName = alliance.name();
  AllianceLevel = alliance.level();
  MyRank = isCreat ? kLeader : kMember;
  Tell();
}

void NewAllianceManager::LeaveAllianceData() {
  AllianceId = AllianceLevel = MyRank = 0;
  AllianceTag.clear();
  AllianceName.clear();
  Tell();
}

void NewAllianceManager::OnRecvLoginPush(const Message& message) {
  // Without an alliance the push has none of this, which reads as empty.
  const auto push = GameBase::Packet::Read<pb::LoginPushMsg>(message);
  const pb::LoginPushAllianceMsg& own = push.allianceinfo();
  AllianceId = own.allianceid();
  AllianceTag = own.tag();
  AllianceName = own.name();
  AllianceLevel = own.level();
  MyRank = own.rank();
  Tell();
}

void NewAllianceManager::OnRecvApplyAccepted(const Message& message) {
  const auto accepted = GameBase::Packet::Read<pb::AllianceCreateResp>(message);
  EnterAllianceData(accepted.info(), false);
  UIManager::ShowLog(
      Text::Format(Language::GetLang("alliance_panel_2"), Concat('[', AllianceTag, ']', AllianceName)));
}

void NewAllianceManager::OnRecvAllianceBeKicked(const Message&) {
  LeaveAllianceData();
  UIManager::ShowLog(Language::GetLang("alliance_label_self_kicked_out"));
}
