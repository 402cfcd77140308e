/*
 * Drives one game connection from connecting through login to its loss. Connect leads to
 * ConnectServer, whose success callback resumes the session or, by way of OnConnect, logs in anew;
 * connectLogin decides which. Packets enter at RecieveData, which raises their events, handles
 * refusals and then hands the reply to Asking. Losses arrive as MSG_CONNECT_ERROR, and OnError
 * then reconnects, waits or asks the player. ReLogin drops everything and leaves it to the
 * listeners of MSG_RELOGIN_CLIENT to call Connect again.
 */
#include "net/GameSocketClient.h"

#include <algorithm>
#include <charconv>

#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/device/Device.h"
#include "engine/files/Preferences.h"
#include "engine/values/Clock.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/Messages.h"
#include "net/Network.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "proto/CommonMsg.pb.h"
#include "proto/ConfigMsg.pb.h"
#include "proto/LoginMsg.pb.h"

REGISTER_COMPONENT(GameSocketClient)

namespace {

constexpr int16_t kNeedsNewRole = 1030;
constexpr int16_t kNeedsOtherRole = 1031;
constexpr int64_t kLate = 2;  // seconds without an answer before the player sees that one is awaited

double RealSeconds() {
  return std::chrono::duration<double>(Clock::RealNow()).count();
}

}  // namespace

void GameSocketClient::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(std::string(MsgDef::MSG_CONNECT_SUCCESS), &GameSocketClient::OnConnect);
  Listen(std::string(MsgDef::MSG_CONNECT_ERROR), &GameSocketClient::OnError);
  Listen(std::string(MsgDef::MSG_ROLE_CREATE), &GameSocketClient::RoleCreateHander);
  Listen(std::string(MsgDef::MSG_ROLE_CHANGE), &GameSocketClient::RoleChangeHander);
  Listen(std::string(MsgDef::MSG_RELOGIN_SERVER), &GameSocketClient::ReLoinByServer);
  // This also runs after a resumed session, because ConnectSuccessCallBack raises the same event
  // for it.
  Listen(Packet(ProtoDef::LOGINREQ), &GameSocketClient::OnLoginRecv);
}

void GameSocketClient::OnDestroy() {
  if (client) {
    client->OnDestroy();
    NetworkService::RemoveClient(client);
  }
  Hold(nullptr);
}

void GameSocketClient::ClearData() {
  // An empty list makes StatusList read its parameter again at the next use.
  errorQuit.clear();
  errorNeedLogin.clear();
}

// Changes of client go through here, so that connectionId, which other threads read, stays in step
// and requests waiting on the old connection are refused rather than left hanging.
void GameSocketClient::Hold(std::shared_ptr<GameBase::Network> connection) {
  client = std::move(connection);
  connectionId = client ? client->id : NoConnection;
  Asking::GiveUp();  // what the one before it left unanswered
}

bool GameSocketClient::ContainCMD(int cmd) const {
  return unknown.contains(cmd) || (client && client->ContainCMD(cmd));
}

bool GameSocketClient::NetConnectState() const {
  return client && client->ConnectState();
}

// ---- connecting

void GameSocketClient::Connect(const std::string& ip, int port, const std::string& account, int server) {
  _accont = account;
  serverId = server;
  // Ends the relogin that ReLogin began; until then OnError ignores losses.
  isRelogging = false;
  if (account.empty()) {
    MsgDef::MSG_LOG_UIMSG.Send(Language::GetLang("general_panel_26"));
    return;
  }
  if (NetConnectState()) {
    if (_ip == ip) return LoginServer();
    client->OnDestroy();
    NetworkService::RemoveClient(client);
    Hold(nullptr);
  }
  if (client && client->IsConnecting()) return;
  _ip = ip;
  _port = port;
  ConnectServer();
}

void GameSocketClient::ConnectServer() {
  hooks.passPoint("player_enter_start");
  // From kAttempts = 3 the count goes 2, 1, 0, -1, which makes four attempts before OnError asks
  // the player. An attempt the player confirms lowers it further, so its failure asks again at
  // once.
  --connectNum;
  if (NetConnectState()) return OnConnect({});
  if (!client) CreateClient();
  const bool isFirst = GameSocketConnectForPT == FirstConnect;
  GameSocketConnectForPT = Reconnect;
  hooks.setLoginState(isFirst ? "FirstConnect" : "ReConnect");
  client->Connect(_ip, _port, [self = Ref<GameSocketClient>(this)] {
    if (self) self->ConnectSuccessCallBack();
  });
}

void GameSocketClient::CreateClient() {
  // A new connection object has no session to resume, so ConnectSuccessCallBack must not try to.
  connectLogin = true;
  Hold(NetworkService::CreateClient(0));
  client->serverCmd = [self = Ref<GameSocketClient>(this)](const GameBase::Packet& packet) {
    if (self) self->RecieveData(packet);
  };
  client->onError = [self = Ref<GameSocketClient>(this)](const std::string& text) {
    if (!self) return;
    Log::Error("#NET#IP:", self->_ip, "socket error:", text);
    MsgDef::MSG_CONNECT_ERROR.Send(text, -1);
  };
  // Whoever waits through Asking is told at once, while the opcodes stay in unknown, so that
  // ContainCMD keeps reporting them until a login is accepted.
  client->onGivenUp = [self = Ref<GameSocketClient>(this)](const std::vector<int16_t>& opcodes) {
    for (int16_t opcode : opcodes) Asking::GiveUp(opcode);
    if (self) self->unknown.insert(opcodes.begin(), opcodes.end());
  };
  client->onConfirmReconnectTime = [self = Ref<GameSocketClient>(this)] {
    if (self) self->ReloginTimeOut();
  };
}

void GameSocketClient::ConnectSuccessCallBack() {
  Log::Info("ConnectSuccessCallBack");
  if (!connectLogin) {
    // The first steps of the tutorial can't be resumed in the middle.
    if (hooks.isFirstTutorial()) return ReLogin("ConnectSuccessCallBack");
    // The resume repeats the last login request, which may have asked for a new role; it must not
    // ask for another one.
    curLoginData->set_isnew(false);
    client->ReLogin(*curLoginData,
                    [self = Ref<GameSocketClient>(this)](bool success, const GameBase::Packet& packet) {
                      if (success) {
                        // To all others a resumed session is a new login.
                        Dispatcher::Send(Packet(ProtoDef::LOGINREQ), packet, -1);
                      } else if (self) {
                        // LoginServer sends nothing while this is false, so the new login that
                        // follows a refused resume depends on it.
                        self->connectLogin = true;  // the server has forgotten the session
                      }
                    });
  }
  // Raised while the answer to a resume may still be awaited; OnConnect then finds connectLogin
  // false and sends no login.
  MsgDef::MSG_CONNECT_SUCCESS.Send(_accont, -1);
}

void GameSocketClient::OnConnect(const Message&) {
  Log::Info("#NET#OnConnect Success!!", client ? "False" : "True");
  // A loss since then has been reported, and is met by OnError.
  if (!NetConnectState()) return;
  client->SendDataQueuAdded = [self = Ref<GameSocketClient>(this)] {
    if (self) self->SendDataEnQueue(self);
  };
  if (connectLogin) LoginServer();
}

void GameSocketClient::LoginServer() {
  hooks.showLoginStep();
  // Without a connection the stored values go back through Connect, and OnConnect returns here
  // once it stands.
  if (!NetConnectState()) return Connect(_ip, _port, _accont, serverId);
  auto request = std::make_shared<pb::LoginReq>();
  request->set_lang(std::to_string(static_cast<int>(Language::instance().Type())));
  request->set_phonemodel(Device::Model());
  hooks.describePlayer(*request);
  request->set_isnew(NewRole);
  request->set_serverid(serverId);
  request->set_gameuid(curGameUid);
  // The server expects the device's local time here.
  auto now = std::chrono::floor<std::chrono::seconds>(Clock::LocalNow().time_since_epoch());
  request->set_timestamp(std::to_string(now.count()));
  Preferences::SetString("serverID", std::to_string(serverId));
  // Connect, OnConnect and OnRefused all lead here, so a login that is done or under way must not
  // be sent twice.
  if (!connectLogin || client->IsLoggingIn()) return;

  Log::Info("LoginServer 5");
  curLoginData = request;
  client->Send(ProtoDef::LOGINREQ, *request,
               [self = Ref<GameSocketClient>(this)](bool success, const GameBase::Packet&) {
                 if (!success || !self) return;
                 // From now on a lost connection resumes this session, using the request kept in
                 // curLoginData.
                 self->connectLogin = false;
                 hooks.passPoint("loading_player_data_complete");
                 Log::Info("gameServerLogin 成功");
                 Dispatcher::Send(MsgDef::MSG_LOADING_OK);
               });
}

void GameSocketClient::OnLoginRecv(const Message& message) {
  if (GameBase::Packet::Of(message).Status != 0) return;
  connectNum = kAttempts;
  // Both wishes are fulfilled by the accepted login. If they stayed, the next one would ask for a
  // new role or this special role again.
  NewRole = false;
  curGameUid = 0;
  // What the player sees from now on is true.
  std::set<int> lost = std::exchange(unknown, {});
  lost.erase(ProtoDef::WIDE_SHOOTING_RESULT);  // a duel's victory is reported again by itself
  // The exchange above has emptied unknown in any case, so ContainCMD no longer reports these
  // opcodes, whether or not the player is told.
  if (lost.empty()) return;
  MsgDef::MSG_LOG_UIMSG.Send(Language::GetLang("request_unanswered"), -1);
}

// ---- packets

void GameSocketClient::RecieveData(const GameBase::Packet& packet) {
  // The general event goes out for every packet, the packet's own event only for status 0. Asking
  // comes last, since its callbacks are to run behind these events.
  Dispatcher::Send(MsgDef::MSG_RECEIVE_PROTOCOL, packet, -1);
  if (packet.Status == 0) {
    Dispatcher::Send(this, Packet(packet.PacketCmdID), packet, -1);
  } else if (packet.PacketCmdID != ProtoDef::HEARTBEAT) {
    OnRefused(packet);
  }
  Asking::Answer(packet);
}

void GameSocketClient::OnRefused(const GameBase::Packet& packet) {
  const std::string key = std::to_string(packet.Status);
  auto isIn = [&](const std::vector<int16_t>& list) {
    return std::find(list.begin(), list.end(), packet.Status) != list.end();
  };
  // The configured lists are checked first: if 1030 were in one of them, the player would get a
  // plain relogin and NewRole would not be set.
  if (isIn(ErrorQuit()) || isIn(ErrorNeedLogin())) {
    AskForReLogin(Language::GetLang(key), "ReTryLogin", "ReTryLogin");
  } else if (packet.Status == kNeedsOtherRole) {
    pb::Int64Resp role;
    Messages::Parse(packet.PacketCmdID, packet.data, role);
    // The refusal itself carries the role to use; LoginServer sends it as gameuid after the
    // relogin.
    curGameUid = role.param();
    GameSocketConnectForPT = FirstConnect;
    AskForReLogin(Language::GetLang("role_locked"), "ReloginByServer", "ReloginByServer2");
  } else if (packet.Status == kNeedsNewRole) {
    NewRole = true;
    GameSocketConnectForPT = FirstConnect;
    AskForReLogin(Language::GetLang("role_locked"), "ReloginByServer", "ReloginByServer1");
  } else {
    // A status without a text of its own gets the text of key "1".
    const bool hasText = Language::IsHaveLanguageKey(key);
    std::string text = Language::GetLang(hasText ? key : "1");
    if (Device::IsDevelopmentBuild() && hasText) text = Concat("Error Code #", key, text);
    // Nothing goes on by itself after a refused login.
    if (packet.PacketCmdID == ProtoDef::LOGINREQ) return AskForReLogin(text, "ReTryLogin", "ReTryLogin");
    MsgDef::MSG_NET_STATUSERROR.Send(text, -1);
    // The session that was to be resumed is gone.
    if (packet.PacketCmdID == ProtoDef::C2S_ReConnect) LoginServer();
  }
}

void GameSocketClient::AskForReLogin(const std::string& text, const char* loginState, const char* reason) {
  hooks.setLoginState(loginState);
  // The dialog keeps only the pointer to reason, so callers must pass text that outlives it, such
  // as the literals used here.
  hooks.openConfirm(Language::GetLang("corfirm_1"), text, [self = Ref<GameSocketClient>(this), reason] {
    if (self) self->ReLogin(reason);
  });
}

const std::vector<int16_t>& GameSocketClient::StatusList(std::vector<int16_t>& list, const char* parameter) {
  // The parsed list is kept until ClearData; one that came out empty is parsed again at each call.
  if (!list.empty()) return list;
  const std::string_view value = Parameters::Text(parameter);
  for (size_t begin = 0; begin < value.size();) {
    const size_t end = std::min(value.find(',', begin), value.size());
    int16_t status = 0;
    auto [stop, error] = std::from_chars(value.data() + begin, value.data() + end, status);
    // A piece counts only if all of it is a number that fits int16_t: "12,ab,,40000,7" gives 12
    // and 7. A space before a number also rules it out, as from_chars skips none.
    if (error == std::errc() && stop == value.data() + end) list.push_back(status);
    begin = end + 1;
  }
  return list;
}

// ---- losses

void GameSocketClient::OnError(const Message&) {
  // A relogin connects by itself at its end.
  if (isRelogging || NetConnectState() || (client && client->IsConnecting()) || hooks.isConfirmOpen()) return;
  if (connectNum < 0) return AskForReconnect();
  const double now = RealSeconds();
  // Too early for another attempt, so the event is raised again and every condition above is
  // checked anew when it arrives.
  if (now < netErrorTime) return MsgDef::MSG_CONNECT_ERROR.Send("ReConnect", 1);
  // Who comes back after so long logs in anew.
  if (focusLost > 0 && now - focusLost > FOCUS_TIME_OUT) return;
  // After a loss at second 100 the next automatic attempt may start at 101; a failure at 100.3 has
  // to wait.
  netErrorTime = now + connectCD;
  ConnectServer();
}

void GameSocketClient::OnFocus(bool hasFocus) {
  focusLost = hasFocus ? 0 : RealSeconds();
}

void GameSocketClient::AskForReconnect() {
  hooks.openConfirm(Language::GetLang("neterror"), Language::GetLang("check.network"),
                    [self = Ref<GameSocketClient>(this)] {
                      if (self) self->ConnectServer();
                    });
}

void GameSocketClient::ReloginTimeOut() {
  // With no client left, a confirmed reconnect creates a new one, which sets connectLogin and so
  // logs in anew instead of resuming.
  NetworkService::RemoveClient(client);
  Hold(nullptr);
  AskForReconnect();
}

void GameSocketClient::ReLogin(const std::string& message) {
  if (client) {
    client->Disconnect();
    NetworkService::RemoveClient(client);
    Hold(nullptr);
  }
  connectNum = kAttempts;
  connectLogin = true;
  // Keeps OnError from reconnecting to the old address while the start-up chain is on its way to
  // Connect.
  isRelogging = true;
  MsgDef::MSG_RELOGIN_CLIENT.Send(message, -1);
}

void GameSocketClient::ReLoinByServer(const Message&) {
  Log::Info("ReLogin By Server~~");
  StartRoleChange("ReloginByServer", "ReLoinByServer");
}

void GameSocketClient::RoleCreateHander(const Message& message) {
  auto* server = MsgDef::MSG_ROLE_CREATE.In(message);
  if (!server) return;
  // The role and server must be stored before StartRoleChange, which raises the relogin event at
  // its end. NewRole then stays set until a login is accepted.
  NewRole = true;
  CreateRoleIP = server->ip();
  CreateRolePort = server->port();
  CreateRoleServerId = server->serverid();
  StartRoleChange("CreateRole", "RoleCreateHander");
}

void GameSocketClient::RoleChangeHander(const Message& message) {
  auto* role = MsgDef::MSG_ROLE_CHANGE.In(message);
  if (!role) return;
  CreateRoleIP = role->server().ip();
  CreateRolePort = role->server().port();
  CreateRoleServerId = role->server().serverid();
  curGameUid = role->player().uid();
  StartRoleChange("ChangeRole", "RoleChangeHander");
}

void GameSocketClient::StartRoleChange(const char* loginState, const char* reason) {
  hooks.setLoginState(loginState);
  // Makes the next ConnectServer report "FirstConnect" rather than "ReConnect" as the login state.
  GameSocketConnectForPT = FirstConnect;
  ReLogin(reason);
}

// ---- waiting panels

void GameSocketClient::OnFrame() {
  // An open dialog or a missing connection hides both panels; connecting shows the first one, and
  // a standing connection can only show the second.
  if (hooks.isConfirmOpen() || !client || (!client->ConnectState() && !client->IsConnecting())) {
    hooks.showWaiting(false);
    hooks.showReceiveWaiting(false);
  } else if (!client->ConnectState()) {
    hooks.showWaiting(true);
  } else {
    hooks.showWaiting(false);
    const auto& pending = client->RecieveTimeOut();
    const int64_t now = GameBase::Network::Seconds();
    const bool isLate = std::any_of(pending.begin(), pending.end(), [=](auto& request) {
      // A request without a sendTime counts as sent just now, so its age is 0. One sent at second
      // 100 is late from 102 on, and a repeated one at once.
      return request->timeNum > 1 || request->reconnect > 1 || now - request->sendTime.value_or(now) >= kLate;
    });
    // While requests are pending but none is late, the panel stays as it is. Once shown, it
    // therefore goes only when nothing is pending, and doesn't flicker between answers.
    if (pending.empty() || isLate) hooks.showReceiveWaiting(isLate);
  }
}
