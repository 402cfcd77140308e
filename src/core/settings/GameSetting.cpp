/*
 * Keeps the options in two ways: those of the device are read from the preferences at each call,
 * while the push switches are members filled by the server's PUSH_FB_ON_OFF. Server and role lists
 * are asked for by packet, stored when they arrive and then announced by message. ClearData is
 * empty, so all this outlasts a login, and pushOwner tells whose switches are held.
 */
#include "core/settings/GameSetting.h"

#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "core/settings/Settings.h"
#include "data/bundles/AssetLoader.h"
#include "engine/device/Device.h"
#include "engine/device/Display.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIDataInfo.h"

REGISTER_COMPONENT(GameSetting)

namespace {

constexpr int kLittleMemory = 1200;  // megabytes; below it closed panels are not kept
constexpr double kUnloadInterval = 60;

struct PushSwitch {
  bool GameSetting::*wanted;
  bool (pb::FBtokenOnOff::*isOff)() const;
  void (pb::FBtokenOnOff::*setOff)(bool);
};
// In the order of PushSetting, because PushWanted takes a place in that list as its index here. A
// new switch needs a line at the same place in both.
constexpr PushSwitch kPushSwitches[] = {
    {&GameSetting::BattleMsg, &pb::FBtokenOnOff::battle, &pb::FBtokenOnOff::set_battle},
    {&GameSetting::Ignorereconnaissance, &pb::FBtokenOnOff::scout, &pb::FBtokenOnOff::set_scout},
    {&GameSetting::PrivateMsg, &pb::FBtokenOnOff::chat, &pb::FBtokenOnOff::set_chat},
    {&GameSetting::MassMsg, &pb::FBtokenOnOff::mass, &pb::FBtokenOnOff::set_mass},
    {&GameSetting::BattleMassMsg, &pb::FBtokenOnOff::battleactive, &pb::FBtokenOnOff::set_battleactive},
    {&GameSetting::DevelopmentMsg, &pb::FBtokenOnOff::resource, &pb::FBtokenOnOff::set_resource},
    {&GameSetting::ActivityMsg, &pb::FBtokenOnOff::active, &pb::FBtokenOnOff::set_active},
};

}  // namespace

// Defined here and not in the header, where the element types of the two vectors are only
// declared.
GameSetting::GameSetting() = default;
GameSetting::~GameSetting() = default;

void GameSetting::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::RoleList), &GameSetting::OnRoleList);
  Listen(Packet(ProtoDef::PUSH_SERVER_LIST), &GameSetting::OnServerList);
  Listen(Packet(ProtoDef::PUSH_FB_ON_OFF), &GameSetting::OnPushSwitches);
  CurSystemMemory = Device::MemoryMegabytes();
  // With 1000 megabytes closed panels are cleared, with exactly 1200 they are kept.
  UIDataInfo::clearMemory = CurSystemMemory < kLittleMemory;
  Device::LowMemory().Add(this, &GameSetting::OnLowMemory);
}

bool GameSetting::Music() const {
  return LocalDataManager::GetCurBool(CommonSetting[0], true);
}
bool GameSetting::Sound() const {
  return LocalDataManager::GetCurBool(CommonSetting[1], true);
}
bool GameSetting::HD_Quality() const {
  return LocalDataManager::GetCurBool(CommonSetting[2], true);
}
bool GameSetting::Savepower() const {
  // The first reading stores this default, so a later change of DeviceLOD doesn't alter the
  // option.
  return LocalDataManager::GetCurBool(CommonSetting[3], Settings::DeviceLOD() == Settings::eLOD::Low);
}
bool GameSetting::Priorityselection() const {
  return LocalDataManager::GetCurBool(CommonSetting[4], false);
}
bool GameSetting::Dalton() const {
  return LocalDataManager::GetCurBool(CommonSetting[5], false);
}

void GameSetting::SavePowerOptionChange() const {
  Display::SetFrameRate(Savepower() ? 30 : 60);
}

// The list comes back as PUSH_SERVER_LIST, not as a reply under ServerList.
void GameSetting::GetServerList() {
  NetworkService::GameClientSend(ProtoDef::ServerList, pb::EmptyReq());
}

void GameSetting::GetRoleList() {
  NetworkService::GameClientSend(ProtoDef::RoleList, pb::EmptyReq());
}

int GameSetting::GetRoleCount(int id) const {
  // Gives 0 until a role list has arrived.
  return static_cast<int>(
      std::ranges::count_if(RoleList, [id](auto& role) { return role.server().serverid() == id; }));
}

void GameSetting::OnRoleList(const Message& message) {
  auto reply = GameBase::Packet::Read<pb::RoleChangeResp>(message);
  RoleList.clear();
  for (pb::RoleCountOfServer& role : *reply.mutable_roles()) {
    // Entries lacking the player or the server are left out. The others can be moved, as the reply
    // is a local copy.
    if (role.has_player() && role.has_server()) RoleList.push_back(std::move(role));
  }
  MsgDef::MSG_ROLELIST.Send(RoleList);
}

void GameSetting::OnServerList(const Message& message) {
  auto push = GameBase::Packet::Read<pb::ServerListResp>(message);
  ServerList.assign(push.servers().begin(), push.servers().end());
  MsgDef::MSG_SERVERLIST.Send(ServerList);
}

// The server keeps what it shall be silent about.
void GameSetting::OnPushSwitches(const Message& message) {
  auto push = GameBase::Packet::Read<pb::FBtokenOnOff>(message);
  // The server's flags mean "off", so each is turned round: battle = true makes BattleMsg false.
  for (const PushSwitch& line : kPushSwitches) this->*line.wanted = !(push.*line.isOff)();
  pushOwner = Login::instance().UserID();
}

bool GameSetting::IsPushKnown() const {
  // After a change of account the ids differ, so the former player's switches count as unknown
  // until the next push.
  return pushOwner == Login::instance().UserID();
}

bool& GameSetting::PushWanted(size_t index) {
  return this->*kPushSwitches[index].wanted;
}

pb::FBtokenOnOff GameSetting::ToServer() const {
  // All seven flags are set, not just a changed one. Before the server's push every switch is
  // false, and the message would turn everything off; ask IsPushKnown first.
  pb::FBtokenOnOff message;
  for (const PushSwitch& line : kPushSwitches) (message.*line.setOff)(!(this->*line.wanted));
  return message;
}

void GameSetting::OnLowMemory() {
  // Warnings may come in quick succession. After unloading at 100, unloadTime is 160, and calls up
  // to and including 160 do nothing.
  if (unloadTime >= Time::Now()) return;
  unloadTime = Time::Now() + kUnloadInterval;
  AssetLoader::UnloadUnused();
  Log::Error("Unload Asset Auto!");
}
