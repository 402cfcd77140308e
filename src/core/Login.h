// Who plays, as the game server's login reply tells it, and the hand-over of that reply to every manager. The
// game's own code asks player/PlayerInfo.h who the player is.
//
// A successful reply first makes every manager forget its data. In the same delivery the clock and the
// player's ids are set, and "login_connection_success" follows, or "LOGIN_RELOGIN_SUCCESS" when he was logged
// in already: what other managers hold is not to be relied on then. "MSG_LOGIN_SUCCESS_DATA" carries the
// whole reply one update later, and each manager takes its part of it.
#pragma once

#include <memory>

#include "core/RectPoint.h"
#include "core/Singleton.h"
#include "engine/scene/Event.h"

namespace pb {
class LoginResponseMsg;
}

class Login : public BaseGameSingleton<Login> {
  COMPONENT(Login, BaseGameSingleton<Login>, havedLogin, zoneID, userID)
 public:
  Login();
  ~Login() override;

  // The last successful reply, empty before the first.
  const pb::LoginResponseMsg& loginMsg() const { return *reply; }
  bool havedLogin = false;  // since the start-up began; the next reply is a relogin

  int ZoneID() const { return zoneID; }      // the server that the player is on
  int64_t UserID() const { return userID; }  // of the player on that server, 0 before the first login
  void SetUserID(int64_t value) { userID = value; }
  Vector2Int city;  // his tile on the world map, which keeps it up to date

  // Counters that others read while they take their part are filled here, before all events.
  inline static Event<const pb::LoginResponseMsg&> fillCounters;

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void OnRecv(const Message& message);
  void RoleHander(const Message&) { havedLogin = false; }

  std::unique_ptr<pb::LoginResponseMsg> reply;
  int zoneID = 0;
  int64_t userID = 0;
};
