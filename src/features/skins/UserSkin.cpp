/*
 * Keeps the copies of skins and what is worn of each type as the server reports them, and works
 * out states and remaining times from these two maps. The request methods only send an id; nothing
 * changes here until a reply or a push arrives, whose handler updates the maps first and sends the
 * state message afterwards, so that listeners read the new state. The server deals in copies,
 * while the panels ask by skin or group, so lookups go from copy to skin to group.
 */
#include "features/skins/UserSkin.h"

#include <algorithm>

#include "core/AfterLogin.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "proto/SkinMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(UserSkin)

namespace {

template<class Request, class Reply>
void Send(Op<Request, Reply> opcode, int64_t copyId) {
  Request request;
  request.set_id(copyId);
  NetworkService::GameClientSend(opcode, request);
}

}  // namespace

// Times below 1 means for ever, once activated. Otherwise an end time of 1000 gives 60 at second
// 940 and 0 at 1010, so a copy stops being active by the clock, even before the server's push
// removes it.
int UserSkin::Copy::RemainTime() const {
  auto* row = ConfigLoader::Row<ConfPlayerSkin>(skinId);
  if (!row || activationTime <= 0) return 0;
  return row->Times < 1 ? kForEver : std::max(endTime - TimeUtils::GetCurrentTimeSec(), 0);
}

// ---- requests

const UserSkin::Copy* UserSkin::First(int skinId, bool isWaiting) const {
  // A copy that has run out keeps its activation time, so it doesn't pass as waiting.
  for (const auto& [id, copy] : copies) {
    if (copy.skinId == skinId && (!isWaiting || copy.activationTime <= 0)) return &copy;
  }
  return nullptr;
}

// One that has run out may still be here; the next one in line is meant.
void UserSkin::ActivateAndTakeOnRequest(int skinId) {
  const Copy* copy = First(skinId, true);
  // Without a waiting copy the first one of this skin is sent, whatever its state; without any
  // copy nothing is sent.
  if (!copy) copy = First(skinId, false);
  if (copy) Send(ProtoDef::USERSKIN_ACTIVATE_AND_TAKEON, copy->id);
}

void UserSkin::TakeOnRequest(int skinGroupId) {
  // The server wants the id of a copy, so the first active one whose skin gives this group stands
  // for the group.
  for (const auto& [id, copy] : copies) {
    if (Looks::GetSkinGroupId(copy.skinId) == skinGroupId && copy.IsActive())
      return Send(ProtoDef::USERSKIN_TAKEON, id);
  }
}

void UserSkin::TakeOffRequest(Type type) {
  if (auto* equip = worn.TryGetValue(type)) Send(ProtoDef::USERSKIN_TAKEOFF, equip->id);
}

void UserSkin::BuySkinByResourceRequest(int skinId) {
  pb::UserSkinBuyReq request;
  request.set_skinid(skinId);
  request.set_num(1);
  NetworkService::GameClientSend(ProtoDef::USERSKIN_BUY_BY_RESOURCE, request);
}

// ---- what is owned and worn

UserSkin::State UserSkin::GetSkinState(Type type, int skinId) const {
  auto* equip = worn.TryGetValue(type);
  // With nothing worn the comparison is with 0, so skin 0, the usual look, is Worn then and Usable
  // otherwise.
  if (skinId == (equip ? equip->skinId : 0)) return Worn;
  if (skinId == 0) return Usable;
  State state = NotOwned;
  for (const auto& [id, copy] : copies) {
    // Relies on the order of State: the best copy decides, so one waiting and one active copy give
    // Usable.
    if (copy.skinId == skinId) state = std::max(state, copy.IsActive() ? Usable : Waiting);
  }
  return state;
}

UserSkin::State UserSkin::GetSkinGroupState(Type type, int skinGroupId) const {
  // The usual look has no skins to go through; it is worn when no known skin is.
  if (skinGroupId == 0) return GetCurSkinGroupByType(type) == 0 ? Worn : Usable;
  State state = NotOwned;
  // Again the highest state wins: a group with one skin Waiting and another Worn is Worn.
  for (int skinId : GetSkinListByGroupId(skinGroupId)) state = std::max(state, GetSkinState(type, skinId));
  return state;
}

int UserSkin::GetSkinCount(int skinId) const {
  return static_cast<int>(std::ranges::count_if(
      copies, [&](auto& entry) { return entry.second.skinId == skinId && !entry.second.IsActive(); }));
}

int UserSkin::GetSkinGroupRemainTime(int skinGroupId) const {
  if (skinGroupId == 0) return kForEver;
  for (const auto& [id, copy] : copies) {
    // The times of several active copies aren't added up; the first one found counts.
    if (Looks::GetSkinGroupId(copy.skinId) == skinGroupId && copy.IsActive()) return copy.RemainTime();
  }
  return 0;
}

int UserSkin::GetCurSkinByType(Type type) const {
  auto* equip = worn.TryGetValue(type);
  // A worn skin that has no row in the table counts as the usual look.
  return equip && ConfigLoader::Row<ConfPlayerSkin>(equip->skinId) ? equip->skinId : 0;
}

int UserSkin::GetCurSkinGroupByType(Type type) const {
  return Looks::GetSkinGroupId(GetCurSkinByType(type));
}

// ---- the tables

const ConfPlayerSkinGroup::Item* UserSkin::GetSkinGroupExcel(int skinId) {
  auto* group = ConfigLoader::Row<ConfPlayerSkinGroup>(Looks::GetSkinGroupId(skinId));
  if (!group) Log::Error(Concat(skinId, "皮肤id的group填错了"));
  return group;
}

UserSkin::Type UserSkin::GetTypeByExcelId(int skinId) {
  auto* group = GetSkinGroupExcel(skinId);
  return group ? static_cast<Type>(group->Type) : NONE;
}

std::vector<int> UserSkin::GetSkinGroupListByType(Type type) {
  std::vector<const ConfPlayerSkinGroup::Item*> rows;
  for (const auto& row : ConfigLoader::Get<ConfPlayerSkinGroup>().dict) {
    if (row.Type == type) rows.push_back(&row);
  }
  // Stable, so that groups of equal Rank keep the order of the table.
  std::ranges::stable_sort(rows, {}, &ConfPlayerSkinGroup::Item::Rank);
  std::vector<int> groups;
  for (auto* row : rows) groups.push_back(row->Id);
  return groups;
}

std::vector<int> UserSkin::GetSkinListByGroupId(int skinGroupId) {
  std::vector<int> skins;
  for (const auto& row : ConfigLoader::Get<ConfPlayerSkin>().dict) {
    if (row.SkinType == skinGroupId) skins.push_back(row.Id);
  }
  return skins;
}

// ---- what the server says

void UserSkin::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::LOGINREQ), &UserSkin::OnRecvLoginPush);
  Listen(Packet(ProtoDef::USERSKIN_ACTIVATE_AND_TAKEON), &UserSkin::OnRecvActivateAndTakeOn);
  Listen(Packet(ProtoDef::USERSKIN_TAKEON), &UserSkin::OnRecvTakeOn);
  Listen(Packet(ProtoDef::USERSKIN_TAKEOFF), &UserSkin::OnRecvTakeOff);
  Listen(Packet(ProtoDef::PUSH_USERSKIN_DEAD), &UserSkin::OnRecvPushDead);
  Listen(Packet(ProtoDef::PUSH_USERSKIN_ADD), &UserSkin::OnRecvPushAdd);
  AfterLogin::Tell(this, MsgDef::MSG_SKIN_STATE_UPDATE);
}

void UserSkin::ClearData() {
  copies.clear();
  worn.clear();
}

template<class Record>
void UserSkin::Own(const Record& record) {
  // A record with a known id replaces the old one, so a copy that comes again with new times isn't
  // doubled.
  copies[record.id()] = {record.id(), record.skinid(), record.activation_time(), record.end_time()};
}

void UserSkin::Wear(const Copy& copy) {
  // One entry for each type, so putting a skin on displaces the one worn there before.
  worn[GetTypeByExcelId(copy.skinId)] = {copy.id, copy.skinId};
}

// The key of worn is the server's skin_type here but the group's Type in Wear, so both have to use
// the numbers of Type. Adds to the maps without emptying them; ClearData does that.
void UserSkin::OnRecvLoginPush(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::LoginResponseMsg>(message);
  for (const pb::UserSkinMsg& record : reply.userskins()) Own(record);
  for (const pb::UserSkinEquipMsg& equip : reply.userskinequips())
    worn[equip.skin_type()] = {equip.id(), equip.skinid()};
}

void UserSkin::OnRecvActivateAndTakeOn(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::ActivateUserSkinResp>(message);
  if (!reply.has_userskinmsg()) return;
  Own(reply.userskinmsg());
  // Own has to come first: without its entry, the index would create an empty copy with skin 0.
  Wear(copies[reply.userskinmsg().id()]);
  UIManager::instance().CloseUI(UIConst::GeneralSkinShopPanel);
  Dispatcher::Send(MsgDef::MSG_SKIN_STATE_UPDATE);
}

void UserSkin::OnRecvTakeOn(const Message& message) {
  auto* copy = copies.TryGetValue(GameBase::Packet::Read<pb::UserSkinPutOnResp>(message).id());
  if (!copy) return;
  Wear(*copy);
  Dispatcher::Send(MsgDef::MSG_SKIN_STATE_UPDATE);
}

void UserSkin::OnRecvTakeOff(const Message& message) {
  auto* copy = copies.TryGetValue(GameBase::Packet::Read<pb::UserSkinTakeOffResp>(message).id());
  if (!copy) return;
  // Goes by type: the slot is emptied whichever copy is in it.
  worn.erase(GetTypeByExcelId(copy->skinId));
  Dispatcher::Send(MsgDef::MSG_SKIN_STATE_UPDATE);
}

void UserSkin::OnRecvPushDead(const Message& message) {
  const int64_t id = GameBase::Packet::Read<pb::UserSkinTimeOutResp>(message).id();
  auto* copy = copies.TryGetValue(id);
  if (!copy) return;
  // Read while the copy still exists; the pointer is no longer valid after the erase below.
  const Type type = GetTypeByExcelId(copy->skinId);
  auto* equip = worn.TryGetValue(type);
  // Compared by copy and not by skin, since another copy of the same skin may be the one worn.
  if (equip && equip->id == id) {
    worn.erase(type);
    // Sent after the erase, so that the group told is no longer that of the dead copy.
    if (type == CASTLE) MsgDef::MSG_MY_CASTLE_SKIN_UPDATE.Send(GetCurSkinGroupByType(CASTLE));
  }
  copies.erase(id);
  Dispatcher::Send(MsgDef::MSG_SKIN_STATE_UPDATE);
}

void UserSkin::OnRecvPushAdd(const Message& message) {
  auto push = GameBase::Packet::Read<pb::AddUserSkinsResp>(message);
  for (const pb::UserSkinMsg& record : push.userskinmsg()) Own(record);
  Dispatcher::Send(MsgDef::MSG_SKIN_STATE_UPDATE);
}
