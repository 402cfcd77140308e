/*
 * Keeps the timed effects in a map by effect id and tells which of them still last. The login data
 * refills the map after clearing it, while later pushes change single entries through UpdateState;
 * listeners are told once per message. No timer removes an effect that runs out, so the queries
 * compare its end with the current time whenever they are asked. Two amounts of recoverable power
 * are kept beside the map, and IsAlive needs them for the two effects that depend on them.
 */
#include "player/UserState.h"

#include <algorithm>
#include <limits>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(UserState)

int UserStateMsg::GetEndTime() const {
  // The subtraction is done in 64 bits so that it can't overflow an int. An effect that is over
  // gives 0 and not a negative number: with an end of 1000 and a time of 1030, the -30 becomes 0.
  const int64_t left = int64_t{endTime} - TimeUtils::GetCurrentTimeSec();
  return static_cast<int>(std::clamp<int64_t>(left, 0, std::numeric_limits<int>::max()));
}

std::string UserStateMsg::GetEndTimeStr() const {
  return TimeUtils::GetTimeTwoDesc(GetEndTime());
}

float UserStateMsg::GetProcess() const {
  // This also keeps the division below from having a zero or negative length. From 100 to 200, a
  // time of 150 gives 50 / 100 = 0.5.
  if (endTime <= startTime) return 0;
  return static_cast<float>(endTime - TimeUtils::GetCurrentTimeSec()) /
         static_cast<float>(endTime - startTime);
}

bool UserStateMsg::IsAlive() const {
  // Time is tested first and holds for all effects. The two recovery effects must also have power
  // left, so they can end before their time does.
  if (GetEndTime() < 1) return false;
  if (effectId == UserState::POWER_RECOVERY_2_ID) return UserState::instance().PowerRecovery2Value() > 0;
  if (effectId == UserState::POWER_RECOVERY_ID) return UserState::instance().PowerRecoveryValue() > 0;
  return true;
}

void UserState::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserState::OnRecvLoginMsg);
  Listen(Packet(ProtoDef::PUSH_USERSTATE), &UserState::OnPushStateMsg);
  Listen(Packet(ProtoDef::PUSH_USERSTATE_LIST), &UserState::OnPushStateList);
  Listen(Packet(ProtoDef::PUSH_POWER_RECOVERY), &UserState::OnPushPowerRecoveryUpdate);
  Listen(Packet(ProtoDef::PUSH_POWER_RECOVERY_2), &UserState::OnPushPowerRecovery2Update);
}

void UserState::ClearData() {
  stateValues.clear();
  powerRecoveryValue = 0;
  powerRecovery2Value = 0;
}

void UserState::OnRecvLoginMsg(const Message& message) {
  // Clearing comes before the check, so nothing from an earlier login stays even when the message
  // has no login data.
  ClearData();
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  if (!login) return;
  powerRecoveryValue = login->losspower();
  powerRecovery2Value = login->kingskillefficienttrainpower();
  if (!login->has_statelist()) return;
  for (const pb::UserStateMsg& state : login->statelist().userstatelist()) UpdateState(state);
  StatesChanged();
}

void UserState::OnPushStateMsg(const Message& message) {
  UpdateState(GameBase::Packet::Read<pb::UserStateMsg>(message));
  StatesChanged();
}

void UserState::OnPushStateList(const Message& message) {
  auto list = GameBase::Packet::Read<pb::UserStateList>(message);
  for (const pb::UserStateMsg& state : list.userstatelist()) UpdateState(state);
  StatesChanged();
}

void UserState::OnPushPowerRecoveryUpdate(const Message& message) {
  powerRecoveryValue = GameBase::Packet::Read<pb::Int64Resp>(message).param();
  StatesChanged();
}

void UserState::OnPushPowerRecovery2Update(const Message& message) {
  powerRecovery2Value = GameBase::Packet::Read<pb::Int64Resp>(message).param();
  StatesChanged();
}

// The server ends a state early by sending it with an end in the past.
void UserState::UpdateState(const pb::UserStateMsg& state) {
  const int id = state.effectid();
  // The comparison is strict: a known state with an end of 500 is erased at 501 but still stored
  // at 500.
  if (stateValues.contains(id) && state.endtime() < TimeUtils::GetCurrentTimeSec()) {
    stateValues.erase(id);
  } else {
    stateValues[id] = {id, state.effectvalue(), state.starttime(), state.endtime(), state.original()};
  }
}

void UserState::StatesChanged() {
  Dispatcher::Send(this, MsgDef::MSG_USERSTATE_UPDATE, {}, 0);
}

std::vector<UserStateMsg> UserState::Alive(std::initializer_list<int> originals) const {
  std::vector<UserStateMsg> alive;
  for (auto& [id, state] : stateValues) {
    // An empty list of origins means no filter, which GetAllAliveUserState relies on.
    bool isMeant = originals.size() == 0 || std::ranges::find(originals, state.original) != originals.end();
    if (isMeant && state.IsAlive()) alive.push_back(state);
  }
  std::ranges::sort(alive, {}, &UserStateMsg::effectId);
  return alive;
}

std::vector<UserStateMsg> UserState::GetAllAliveUserState() const {
  return Alive({});
}
std::vector<UserStateMsg> UserState::GetKindomAliveUserState() const {
  // States of the origins FOUR and FIVE are listed together with those of the kingdom.
  return Alive({KINGDOM, FOUR, FIVE});
}
std::vector<UserStateMsg> UserState::GetAllianceAliveUserState() const {
  return Alive({ALLIANCE});
}
std::vector<UserStateMsg> UserState::GetPersonalAliveUserState() const {
  return Alive({PERSONAGE});
}

bool UserState::IsShield() const {
  const auto& buffs = ConfigLoader::Get<ConfEffectBuff>().dict;
  return std::any_of(stateValues.begin(), stateValues.end(), [&](auto& entry) {
    // The map's key is the effect id, which is also the row in ConfEffectBuff. Effects without a
    // row can't count as a shield.
    auto* buff = buffs.TryGetValue(entry.first);
    return buff && buff->Type == BuffDef::PROTECTED_SHIELD &&
           entry.second.endTime >= TimeUtils::GetCurrentTimeSec();
  });
}
