/*
 * Shows the account's roles and the game servers in two panels that work alike: OnShow asks
 * GameSetting for a list, and RoleHandler fills the grids when the message about it arrives. A tap
 * on another role sends MSG_ROLE_CHANGE, and the last cell, which has no role, leads to the
 * servers. There a tap checks the limit, asks for confirmation and sends MSG_ROLE_CREATE. Both
 * messages carry the whole record, and the panels themselves do nothing further to enter or create
 * a role.
 */
#include "hud/settings/RoleManagerPanel.h"

#include <algorithm>
#include <tuple>

#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(RoleManagerItem)
REGISTER_COMPONENT(RoleManagerPanel)
REGISTER_COMPONENT(ServerListItem)
REGISTER_COMPONENT(ServerListPanel)

namespace {

// How many roles an account may have on each server, as a text.
std::string_view RolesAllowed() {
  // A missing parameter reads as "0", and with that limit AddNewRole refuses every server. The
  // value stays a text because InitData prints it; AddNewRole parses it.
  const std::string_view allowed = Parameters::Text("ServerRoleAmount");
  return allowed.empty() ? "0" : allowed;
}

// The most developed role first.
bool IsBefore(const pb::RoleCountOfServer& a, const pb::RoleCountOfServer& b) {
  auto rank = [](const pb::RoleCountOfServer& role) {
    return std::tuple(role.player().buildlevel(), role.server().serverid(), role.player().uid());
  };
  // Tuples compare field by field, so the server's id and then the uid decide only between equal
  // levels. Level 12 on server 3 comes before level 12 on server 2, and both before level 11 on
  // server 9. The comparison must stay strict, as std::sort requires.
  return rank(a) > rank(b);
}

}  // namespace

// ---- roles

void RoleManagerItem::InitData(const pb::RoleCountOfServer* role) {
  // The role is copied, so a later tap doesn't depend on the list that the pointer leads into.
  // Null makes this the cell for a new role.
  mRole = role ? std::optional(*role) : std::nullopt;
  playerInfo->SetActive(role);
  NewPlayer->SetActive(!role);
  if (!role) {
    createRoleInfo->SetText(
        Text::Format(Language::GetLang("gamesetting_create_account_info"), RolesAllowed()));
    return;
  }
  playerName->SetText(role->player().name());
  serverName->SetText(role->server().name());
  generalPhoto->Init(role->player());
  mainBuildLevel->SetText(
      Text::Format(Language::GetLang("role_manage_mainbuildlevel"), role->player().buildlevel()));
  curPlayer->SetActive(role->player().uid() == PlayerInfo::Uid());
}

void RoleManagerItem::ClickGameOject() {
  // A tap on the role that is playing now falls through both branches and does nothing.
  if (!mRole) {
    UIManager::instance().OpenUI(UIConst::serverListPanel);
  } else if (mRole->player().uid() != PlayerInfo::Uid()) {
    MsgDef::MSG_ROLE_CHANGE.Send(*mRole);
  }
}

void RoleManagerPanel::OnCreate() {
  Listen(MsgDef::MSG_ROLELIST, &RoleManagerPanel::RoleHandler);
}

void RoleManagerPanel::OnShow(const Args&) {
  GameSetting::instance().GetRoleList();
}

void RoleManagerPanel::RoleHandler(const Message&) {
  // This is a reference, so the sorting below reorders the list in GameSetting itself.
  auto& roles = GameSetting::instance().RoleList;
  // An empty list is reported, but the work goes on: the cell for a new role is still added.
  if (roles.empty()) UIManager::Tell("get_serverdata_error");
  std::sort(roles.begin(), roles.end(), IsBefore);
  IGrid_SLG->Clear();
  for (const pb::RoleCountOfServer& role : roles) IGrid_SLG->AddItem<RoleManagerItem>(false)->InitData(&role);
  IGrid_SLG->AddItem<RoleManagerItem>(false)->InitData(nullptr);
  IGrid_SLG->Reposition();
}

// ---- servers

void ServerListItem::Show(const pb::SeverInfo& server) {
  mSerVer = server;
  Log::Info("server ", server.serverid(), " port ", server.port());
  serverName->SetText(server.name());
  kingName->SetText(server.king().name());
  const int roles = GameSetting::instance().GetRoleCount(server.serverid());
  playerCount->SetText(std::to_string(roles));
  // The number's parent is switched, so what surrounds the number is hidden with it where the
  // account has no role.
  playerCount->object->Parent()->SetActive(roles > 0);
}

void ServerListItem::AddNewRole() {
  const int allowed = Text::Parse<int>(RolesAllowed()).value_or(0);
  // The limit is the highest count allowed: with a limit of 2, a server with one role passes and
  // one with two is refused. A limit that can't be parsed counts as 0.
  if (GameSetting::instance().GetRoleCount(mSerVer.serverid()) >= allowed) {
    return UIManager::Tell("server_role_max");
  }
  // The callback holds its own copy of the server, so the confirmation creates the role on the
  // server that was asked about, whatever this cell shows by then.
  ConfirmPanel::OpenConfirmPanel(
      [server = mSerVer] { MsgDef::MSG_ROLE_CREATE.Send(server); }, Language::GetLang("gamesetting_role_new"),
      Text::Format(Language::GetLang("gamesetting_server_create_ask"), mSerVer.name()),
      Language::GetLang("gamesetting_server_create"));
}

void ServerListPanel::OnCreate() {
  Listen(MsgDef::MSG_SERVERLIST, &ServerListPanel::RoleHandler);
}

void ServerListPanel::OnShow(const Args&) {
  // The grids keep pointers to the two member vectors, which RoleHandler refills in place. They
  // are set up before the list is asked for, so they are ready when the answer comes.
  IGrid_SLG->CreateScrollView<ServerListItem>(&Severs);
  PGrid_SLG->CreateScrollView<ServerListItem>(&PlayerSevers);
  GameSetting::instance().GetServerList();
}

void ServerListPanel::RoleHandler(const Message&) {
  Severs = GameSetting::instance().ServerList;
  // copy_if appends, so without the clearing a second answer would list these servers twice.
  PlayerSevers.clear();
  std::ranges::copy_if(Severs, std::back_inserter(PlayerSevers),
                       [](const pb::SeverInfo& server) { return server.has_king(); });
  if (Severs.empty()) UIManager::Tell("get_serverdata_error");
  IGrid_SLG->RefreshData();
  PGrid_SLG->RefreshData();
}
