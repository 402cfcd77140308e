// The account's roles, the kingdoms, and what the server tells a player who is away.
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/Roles.h"
#include "standin/mail/Mails.h"
#include "standin/throne/Throne.h"

namespace {

// The list itself travels as a push.
pb::EmptyResp Servers(Player& player, const pb::EmptyReq&) {
  pb::ServerListResp list;
  for (int id = 1; id <= Roles::kKingdoms; ++id) {
    pb::SeverInfo& server = *list.add_servers() = Roles::Kingdom(player, id);
    if (id != player.state.serverid()) continue;
    const pb::KingdomInfoResp& own = Throne::Kingdom(player);
    *server.mutable_king() = own.kinginfo().kinginfo();
    if (!own.name().empty()) server.set_name(own.name());
    server.set_flag(own.flag());
  }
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

// Each player is rewarded once, whatever his account is linked to later.
pb::EmptyResp LinkAccount(Player& player, const pb::StringPairMsg& account) {
  const bool isFirst = player.Kept<pb::StringPairMsg>("account").key().empty();
  player.Kept<pb::StringPairMsg>("account") = account;
  if (isFirst && !account.key().empty()) Mails::SendGift(player, {{Player::Gold, 500}});
  return {};
}

const Requests requests{
    {ProtoDef::BIND_ACCOUNT, LinkAccount},    {ProtoDef::ServerList, Servers},
    {ProtoDef::RoleList, RoleList},           {ProtoDef::LOGIN_SUCCESSFUL, PushToken},
    {ProtoDef::FBTOKEN_ON_OFF, PushSwitches},
};

}  // namespace

// ---- the tester's commands

namespace {

// Features by their numbers, from the next login on.
std::string Switch(Player& player, std::istringstream& words) {
  int id = 0;
  std::string state;
  words >> id >> state;
  auto& all = *player.Kept<pb::SwitchList>().mutable_switchlist();
  auto known = std::ranges::find(all, id, [](auto& one) { return one.switchid(); });
  pb::SwitchMsg& one = known == all.end() ? *all.Add() : *known;
  one.set_switchid(id);
  one.set_isopen(state == "on");
  return "ok";
}

const Command switchCommand{"switch", "switch 28 on: a feature, from the next login on; or off", Switch};

}  // namespace
