// The login layer of the game connection. It connects to the chosen server, logs in, resumes the session
// after a loss, turns refusals into texts and dialogs, and raises every packet as an event (see Packet.h).
//
// A lost connection is reconnected by itself, up to four times at least a second apart; then the player is
// asked. Only an accepted login or resume allows four more. "MSG_RELOGIN_CLIENT" asks the start-up chain to
// begin anew; it ends in Connect.
#pragma once

#include <atomic>
#include <functional>
#include <limits>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "core/Singleton.h"
#include "engine/scene/Event.h"
#include "net/LoginHooks.h"
#include "net/Packet.h"

namespace GameBase {
class Network;
}
namespace pb {
class LoginReq;
}

class GameSocketClient : public BaseGameSingleton<GameSocketClient> {
  COMPONENT(GameSocketClient, BaseGameSingleton<GameSocketClient>)
 public:
  static constexpr int64_t FOCUS_TIME_OUT = 1200;  // seconds away after which coming back means a new login
  enum SocketConnectState { FirstConnect, Reconnect };

  inline static LoginHooks hooks;

  inline static SocketConnectState GameSocketConnectForPT = FirstConnect;
  inline static bool NewRole = false;      // the next login asks for a new role
  inline static int64_t curGameUid = 0;    // the role to log in with, 0 for the account's usual one
  inline static std::string CreateRoleIP;  // where a new or other role lives, while it is being entered
  inline static int CreateRolePort = 0;
  inline static int CreateRoleServerId = 0;

  // The next connect logs in anew instead of resuming the session.
  bool connectLogin = false;
  // None between a relogin and the next connect.
  std::shared_ptr<GameBase::Network> client;
  // After every request that was queued.
  Event<> SendDataEnQueue;

  void Connect(const std::string& ip, int port, const std::string& account, int serverId);
  // Drops the connection and starts the login from its beginning.
  void ReLogin(const std::string& message);
  // Whether a request of this opcode waits to be sent or answered. One whose answer was lost waits for the
  // next login, which brings what has come of it.
  bool ContainCMD(int cmd) const;
  bool NetConnectState() const;
  // Raises the events of a packet, and turns a refusal into a text or a dialog.
  void RecieveData(const GameBase::Packet& packet);

  const std::string& Ip() const { return _ip; }
  const std::string& UserId() const { return _accont; }
  int ServerId() const { return serverId; }
  // The statuses that force a relogin.
  const std::vector<int16_t>& ErrorQuit() { return StatusList(errorQuit, "ErrorCodeQuit"); }
  const std::vector<int16_t>& ErrorNeedLogin() { return StatusList(errorNeedLogin, "ErrorCodeRelogin"); }

  // The number of the connection held, or NoConnection; callable from any thread.
  static constexpr int NoConnection = std::numeric_limits<int>::min();
  static int ConnectionId() { return connectionId; }

 protected:
  void OnStart() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;
  void OnDestroy() override;
  void ClearData() override;

 private:
  void Hold(std::shared_ptr<GameBase::Network> connection);
  void CreateClient();
  void ConnectServer();
  void ConnectSuccessCallBack();
  void LoginServer();
  void ReloginTimeOut();
  void OnRefused(const GameBase::Packet& packet);
  void AskForReLogin(const std::string& text, const char* loginState, const char* reason);
  void AskForReconnect();
  void StartRoleChange(const char* loginState, const char* reason);
  const std::vector<int16_t>& StatusList(std::vector<int16_t>& list, const char* parameter);

  void OnConnect(const Message& message);
  void OnError(const Message& message);
  void OnLoginRecv(const Message& message);
  void RoleCreateHander(const Message& message);
  void RoleChangeHander(const Message& message);
  void ReLoinByServer(const Message& message);

  static constexpr int kAttempts = 3;     // after the first one
  static constexpr double connectCD = 1;  // seconds between two automatic attempts

  inline static std::atomic<int> connectionId = NoConnection;
  std::string _ip, _accont;
  int _port = 0;
  int serverId = 0;
  int connectNum = kAttempts;
  double netErrorTime = 0;  // no automatic attempt before it
  double focusLost = 0;     // when the player left, 0 while he is here
  bool isRelogging = false;
  std::shared_ptr<pb::LoginReq> curLoginData;
  std::set<int> unknown;  // opcodes of requests whose answers were lost since the last login
  std::vector<int16_t> errorQuit, errorNeedLogin;
};
