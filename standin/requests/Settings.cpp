// The account's roles, the kingdoms, and what the server tells a player who is away.
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Roles.h"

namespace {

// The list itself travels as a push.
pb::EmptyResp Servers(Player& player, const pb::EmptyReq&) {
  pb::ServerListResp list;
  for (int id = 1; id <= Roles::kKingdoms; ++id) *list.add_servers() = Roles::Kingdom(player, id);
  player.Push(ProtoDef::PUSH_SERVER_LIST, list);
  return {};
}

pb::RoleChangeResp RoleList(Player& player, const pb::EmptyReq&) {
  return Roles::Of(player);
}

// The player is in his city.
pb::EmptyResp PushToken(Player& player, const pb::LoginFBtoken&) {
  player.Push(ProtoDef::PUSH_FB_ON_OFF, player.Kept<pb::FBtokenOnOff>());
  return {};
}

pb::EmptyResp PushSwitches(Player& player, const pb::FBtokenOnOff& request) {
  player.Kept<pb::FBtokenOnOff>() = request;
  player.Push(ProtoDef::PUSH_FB_ON_OFF, request);
  return {};
}

const Requests requests{
    {ProtoDef::ServerList, Servers},
    {ProtoDef::RoleList, RoleList},
    {ProtoDef::LOGIN_SUCCESSFUL, PushToken},
    {ProtoDef::FBTOKEN_ON_OFF, PushSwitches},
};

}  // namespace
