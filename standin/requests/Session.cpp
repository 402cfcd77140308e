// What the client asks for right after its login.
#include "net/ProtoDef.h"
#include "standin/Requests.h"

namespace {

pb::SeverInfo Kingdom(const Player& player) {
  pb::SeverInfo server;
  server.set_serverid(player.state.serverid());
  server.set_ip("127.0.0.1");
  server.set_port(player.port);
  server.set_name("Marchland");
  return server;
}

// The list itself travels as a push.
pb::EmptyResp Servers(Player& player, const pb::EmptyReq&) {
  pb::ServerListResp list;
  *list.add_servers() = Kingdom(player);
  player.Push(ProtoDef::PUSH_SERVER_LIST, list);
  return {};
}

pb::RoleChangeResp Roles(Player& player, const pb::EmptyReq&) {
  constexpr int Castle = 1;
  pb::RoleChangeResp roles;
  pb::RoleCountOfServer& role = *roles.add_roles();
  *role.mutable_server() = Kingdom(player);
  pb::SimpleUserProfileResp& profile = *role.mutable_player();
  profile.set_k(player.state.serverid());
  profile.set_uid(player.state.gameuid());
  profile.set_level(player.state.general().level());
  profile.set_power(player.state.power());
  profile.set_head(player.state.general().photo());
  profile.set_name(player.state.general().name());
  profile.set_x(player.state.x());
  profile.set_y(player.state.y());
  profile.set_buildlevel(player.BuildingLevel(Castle));
  return roles;
}

pb::EmptyResp PushToken(Player&, const pb::LoginFBtoken&) {
  return {};
}

pb::EmptyResp PushSwitches(Player& player, const pb::FBtokenOnOff& request) {
  player.Push(ProtoDef::PUSH_FB_ON_OFF, request);
  return {};
}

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

const Requests requests{
    {ProtoDef::ServerList, Servers},
    {ProtoDef::RoleList, Roles},
    {ProtoDef::LOGIN_SUCCESSFUL, PushToken},
    {ProtoDef::FBTOKEN_ON_OFF, PushSwitches},
    {ProtoDef::GUID_GETRECORD_ROLE, GuideRecords},
    {ProtoDef::GUID_GETRECORD_ACCOUNT, GuideRecords},
    {ProtoDef::GUID_FUNCTION_SETTING, KeepGuideRecord},
    {ProtoDef::NOVICE_GUID_GROUP_SETTING, KeepGuideStep},
    {ProtoDef::WORDLMAP_CLOSEMAP, LeaveMap},
};

}  // namespace
