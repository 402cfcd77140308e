/*
 * Turns a login reply into the client's state and tells the others of it. The clock, the ids and
 * the counters are set before the events go out, since listeners read them. Role messages clear
 * the logged-in flag, which makes the next reply a first login again.
 */
#include "core/Login.h"

#include <utility>

#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "core/settings/LocalDataManager.h"
#include "core/time/TimeUtils.h"
#include "engine/device/Reports.h"
#include "engine/files/FileWorker.h"
#include "engine/values/Log.h"
#include "net/GameSocketClient.h"
#include "net/Messages.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "sdk/SDKManager.h"

REGISTER_COMPONENT(Login)

namespace {

void TellAnalytics(const pb::LoginResponseMsg& reply) {
  AnalyticsAttr& attr = SDKManager::analyticsAttr();
  attr.cpAccountId = reply.accountid();
  Analytics::Current().LogIn(std::to_string(reply.gameuid()));
  attr.accountLevel = reply.general().level();
  attr.vipLevel = reply.general().viplevel();
  SDKManager::instance().AnalyticsSendLogin();
}

}  // namespace

Login::Login() : reply(std::make_unique<pb::LoginResponseMsg>()) {}
// Defined here, where the reply's type is complete; the header merely declares it, and unique_ptr
// needs the full type to delete it.
Login::~Login() = default;

void Login::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::LOGINREQ), &Login::OnRecv);
  Listen(MsgDef::MSG_ROLE_CREATE, &Login::RoleHander);
  Listen(MsgDef::MSG_ROLE_CHANGE, &Login::RoleHander);
}

void Login::OnRecv(const Message& message) {
  Log::Info("onRecv::0");
  const GameBase::Packet& packet = GameBase::Packet::Of(message);
  // A refused login leaves the last reply and the ids as they were.
  if (packet.Status != 0) {
    if (!havedLogin) Log::Error("gameserverLoginFail 失败");
    return;
  }
  *reply = packet.Read<pb::LoginResponseMsg>();
  if (Log::Enabled(Log::Level::Info)) {  // it is long, and no frame waits for it
    // The worker gets its own copy, as the next reply may overwrite the member while the text is
    // being written.
    FileWorker::Start([text = *reply](auto&) {
      Log::Info("#NET#收到服务器登录协议:", LogText(text));
      return true;
    });
  }
  TellAnalytics(*reply);

  TimeUtils::SetServerTime(reply->servertime());
  zoneID = reply->currentserver();
  userID = reply->gameuid();
  city = {reply->x(), reply->y()};
  GameSocketClient::CreateRoleServerId = reply->serverid();
  GameSocketClient::CreateRoleIP.clear();
  GameSocketClient::CreateRolePort = 0;
  LocalDataManager::SetCurInt("AccountID", reply->accountid());
  fillCounters(this, *reply);

  // Reads the old flag and sets the new one in one step, so listeners to the event below already
  // see the player as logged in.
  const bool isRelogin = std::exchange(havedLogin, true);
  Dispatcher::Send(isRelogin ? MsgDef::LOGIN_RELOGIN_SUCCESS : MsgDef::LOGIN_CONNECTION_SUCCESS);
  // Sent one update later, so that what listeners clear on the event above is not data they have
  // just taken from the reply.
  MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(*reply, -1);
  GameSetting::instance().GetServerList();
}
