/*
 * Keeps two maps from type to value, one for lasting data and one for the day's counts. The login
 * fills each anew through Login::fillCounters; pushes then overwrite only the types they carry.
 * Only the day's counts announce a change.
 */
#include "player/RoleData.h"

#include "core/AfterLogin.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "engine/values/Log.h"
#include "net/Messages.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(RoleData)
REGISTER_COMPONENT(DayCount)

void RoleData::OnStart() {
  BaseGameSingleton::OnStart();
  Login::fillCounters.Add(this, &RoleData::Init);
  Listen(Packet(ProtoDef::PUSH_ROLE_DATA), &RoleData::OnRecvRoleData);
}

void RoleData::Init(const pb::LoginResponseMsg& msg) {
  // Types that the new login doesn't list must not survive from the last one, as ClearData leaves
  // the map alone.
  dict.clear();
  for (const pb::RoleDataMsg& entry : msg.roledatas()) dict[entry.type()] = entry.value();
}

void RoleData::OnRecvRoleData(const Message& message) {
  auto changed = GameBase::Packet::Read<pb::MultiRoleDataMsg>(message);
  Log::Info("#NET# OnRecvRoleData:", LogText(changed));
  // The push carries the new value, not a difference: 5 followed by a push of 7 reads 7.
  for (const pb::RoleDataMsg& entry : changed.roledatas()) dict[entry.type()] = entry.value();
}

int64_t RoleData::GetValue(int type) {
  auto found = instance().dict.find(type);
  if (found != instance().dict.end()) return found->second;
  Log::Error("服务器说RoleData不应该取不到值");
  return 0;
}

void DayCount::OnStart() {
  BaseGameSingleton::OnStart();
  Login::fillCounters.Add(this, &DayCount::Init);
  Listen(Packet(ProtoDef::PUSH_DAY_COUNT), &DayCount::OnRecvDayCount);
  AfterLogin::Tell(this, MsgDef::MSG_DAY_COUNT_UPDATE);
}

void DayCount::Init(const pb::LoginResponseMsg& msg) {
  dict.clear();
  for (const pb::DayCountMsg& entry : msg.daycounts()) dict[entry.type()] = entry.value();
}

void DayCount::OnRecvDayCount(const Message& message) {
  auto changed = GameBase::Packet::Read<pb::MultiDayCountMsg>(message);
  for (const pb::DayCountMsg& entry : changed.daycounts()) dict[entry.type()] = entry.value();
  // Sent once the whole push is stored, so that listeners don't read half of it.
  Dispatcher::Send(MsgDef::MSG_DAY_COUNT_UPDATE);
}

// A missing type reads 0 like a stored 0, but logs an error; Has tells them apart beforehand.
int64_t DayCount::GetValue(int type) {
  auto found = instance().dict.find(type);
  if (found != instance().dict.end()) return found->second;
  Log::Error("DayCount获取不到，type=", type);
  return 0;
}
