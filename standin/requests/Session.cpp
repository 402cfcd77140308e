// What the client asks for right after its login, and the wall.
#include "net/ProtoDef.h"
#include "proto/BuildingMsg.pb.h"
#include "standin/Buffs.h"
#include "standin/Requests.h"

namespace {

pb::UserItemList GuideRecords(Player& player, const pb::Int32Req&) {
  return player.state.functioninfo();
}

pb::EmptyResp KeepGuideRecord(Player& player, const pb::ItemSpecMsg& request) {
  *player.state.mutable_functioninfo()->add_itemlist() = request;
  return {};
}

pb::EmptyResp KeepGuideStep(Player& player, const pb::MultiInt32Req& request) {
  if (request.params_size() != 2) throw Refusal("a guide step has two numbers");
  player.state.set_guidestep(request.params(0));
  player.state.set_guidestepmask(request.params(1));
  return {};
}

pb::EmptyResp LeaveMap(Player&, const pb::EmptyReq&) {
  return {};
}

pb::UserWallMsg Wall(Player& player, const pb::BuildingReqMsg&) {
  return player.state.userwall();
}

pb::UserWallMsg RepairWall(Player& player, const pb::BuildingReqMsg& request) {
  constexpr int Repaired = 100;
  constexpr int Pause = 1800;
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  if (wall.repairtime() > player.now) throw Refusal("the wall was repaired just now");
  if (request.itemid() != 0) player.PayItem(request.itemid(), request.isimmediately());
  wall.set_health(std::min(wall.health() + Repaired, Buffs::WallHealth(player)));
  wall.set_repairtime(static_cast<int32_t>(player.now) + Pause);
  return wall;
}

pb::UserWallMsg PutFireOut(Player& player, const pb::BuildingReqMsg& request) {
  if (request.itemid() != 0) player.PayItem(request.itemid(), request.isimmediately());
  player.state.mutable_userwall()->set_firetime(0);
  player.state.mutable_userwall()->set_firespeed(0);
  return player.state.userwall();
}

const Requests requests{
    {ProtoDef::GUID_GETRECORD_ROLE, GuideRecords},
    {ProtoDef::GUID_GETRECORD_ACCOUNT, GuideRecords},
    {ProtoDef::GUID_FUNCTION_SETTING, KeepGuideRecord},
    {ProtoDef::NOVICE_GUID_GROUP_SETTING, KeepGuideStep},
    {ProtoDef::WORDLMAP_CLOSEMAP, LeaveMap},
    {ProtoDef::C2S_WALL_INFO, Wall},
    {ProtoDef::C2S_WALL_REPAIR, RepairWall},
    {ProtoDef::C2S_WALL_EXTINGUISHING, PutFireOut},
};

}  // namespace
