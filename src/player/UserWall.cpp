/*
 * Keeps the wall as the server last described it and sends the requests about it. Login data, wall
 * info, repair answers and pushes replace the whole record through SetWall, while the answer to
 * extinguishing changes only the fire. The requests themselves change nothing here; the record
 * follows when an answer comes in.
 */
#include "player/UserWall.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/UserEnergy.h"
#include "proto/BuildingMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(UserWall)

namespace {

void Send(Op<pb::BuildingReqMsg, pb::UserWallMsg> opcode, int itemID, bool isImmediately) {
  pb::BuildingReqMsg request;
  request.set_itemid(itemID);
  request.set_isimmediately(isImmediately);
  NetworkService::GameClientSend(opcode, request);
}

}  // namespace

void UserWall::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_LOGIN_SUCCESS_DATA, &UserWall::OnRecvLoginMsg);
  // These three messages carry the same complete record, so one handler serves them.
  for (int opcode : std::initializer_list<int>{ProtoDef::C2S_WALL_INFO, ProtoDef::C2S_WALL_REPAIR,
                                               ProtoDef::PUSH_USERWALL_MSG}) {
    Listen(Packet(opcode), &UserWall::OnGetWallInfoMsg);
  }
  Listen(Packet(ProtoDef::C2S_WALL_EXTINGUISHING), &UserWall::OnGetEXTINGUISHINGMsg);
}

void UserWall::OnRecvLoginMsg(const Message& message) {
  auto* login = MsgDef::MSG_LOGIN_SUCCESS_DATA.In(message);
  // Login data without a wall clears the record, and SetWall still tells the listeners.
  SetWall(login && login->has_userwall() ? &login->userwall() : nullptr);
}

void UserWall::OnGetWallInfoMsg(const Message& message) {
  auto wall = GameBase::Packet::Read<pb::UserWallMsg>(message);
  SetWall(&wall);
}

void UserWall::OnGetEXTINGUISHINGMsg(const Message& message) {
  // Only two fields are taken from this answer, so there must be a record to put them in.
  if (!wallData) return;
  auto wall = GameBase::Packet::Read<pb::UserWallMsg>(message);
  wallData->fireSpeed = wall.firespeed();
  wallData->fireTime = wall.firetime();
  Dispatcher::Send(this, MsgDef::MSG_WALL_UPDATE, {}, 0);
}

void UserWall::SetWall(const pb::UserWallMsg* wall) {
  wallData.reset();
  if (wall) {
    wallData = {.health = wall->health(),
                .repairTime = wall->repairtime(),
                .fireTime = wall->firetime(),
                .heroes = {wall->hero1(), wall->hero2(), wall->hero3(), wall->hero4()},
                .destoy = wall->destoy(),
                .fireSpeed = wall->firespeed()};
  }
  Dispatcher::Send(this, MsgDef::MSG_WALL_UPDATE, {}, 0);
  // Sent after the update, so listeners find the new record in place. It is sent again for each
  // record that arrives with the wall down.
  if (wallData && wallData->destoy == 1) Dispatcher::Send(MsgDef::MSG_WALL_DESTORY);
}

void UserWall::SetHero(int armyType, int heroId) {
  // Places count from 1 and the array from 0: types 1 to 4 go to indexes 0 to 3, while 0 and 5 are
  // ignored.
  if (!wallData || armyType < 1 || armyType > std::ssize(wallData->heroes)) return;
  wallData->heroes[armyType - 1] = heroId;
  Dispatcher::Send(this, MsgDef::MSG_WALL_UPDATE, {}, 0);
}

bool UserWall::CanRepairWall() const {
  // The limit is strict: with a repairTime of 500, repair is possible from 501.
  return wallData && wallData->health < UserEnergy::instance().GetMaxEnergy(UserEnergy::CityWall) &&
         wallData->repairTime < TimeUtils::GetCurrentTimeSec();
}

void UserWall::RepairWall(int itemID, bool isImmediately) {
  Send(ProtoDef::C2S_WALL_REPAIR, itemID, isImmediately);
}

void UserWall::ExtinguishingWall(int itemID, bool isImmediately) {
  Send(ProtoDef::C2S_WALL_EXTINGUISHING, itemID, isImmediately);
}

void UserWall::GetWallInfo() {
  Send(ProtoDef::C2S_WALL_INFO, 0, false);
}
