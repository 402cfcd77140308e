/*
 * Feeds login replies in as packets and records the order in which other managers hear of them,
 * then checks how saved values are kept per player. A reply passes from the dispatcher to Login,
 * which fills the counters, announces a first or repeated login, has managers clear their data and
 * sends the reply on. The second test sets the player's id directly, since saved keys depend on
 * it.
 */
#include "core/Login.h"

#include <gmock/gmock.h>

#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "engine/scene/FrameLoop.h"
#include "net/GameSocketClient.h"
#include "net/Packet.h"
#include "proto/LoginMsg.pb.h"
#include "startup/SceneLoader.h"

using testing::ElementsAre;

namespace {

// A manager that writes down what it hears.
class Listening : public BaseGameSingleton<Listening> {
  COMPONENT(Listening, BaseGameSingleton<Listening>)
 public:
  std::vector<std::string> heard;

  void Fill(const pb::LoginResponseMsg&) { heard.push_back("counters"); }

 protected:
  void OnStart() override {
    BaseGameSingleton::OnStart();
    // Both announcements and the data message go to one handler, so heard shows their order
    // relative to the counters and ClearData.
    for (std::string_view type : std::initializer_list<std::string_view>{MsgDef::LOGIN_CONNECTION_SUCCESS,
                                                                         MsgDef::LOGIN_RELOGIN_SUCCESS,
                                                                         MsgDef::MSG_LOGIN_SUCCESS_DATA}) {
      Listen(type, &Listening::Hear);
    }
    Login::fillCounters.Add(this, &Listening::Fill);
  }
  void ClearData() override { heard.push_back("clear"); }

 private:
  void Hear(const Message& message) {
    // The two announcements carry no login reply, so As gives null and their type is noted alone.
    auto* reply = message.data.As<pb::LoginResponseMsg>();
    heard.push_back(Concat(message.type, reply ? Concat(' ', reply->gameuid()) : ""));
  }
};
REGISTER_COMPONENT(Listening)

std::vector<std::string> Reply(int status, int64_t player) {
  pb::LoginResponseMsg reply;
  reply.set_gameuid(player);
  reply.set_currentserver(3);
  reply.set_serverid(2);
  GameBase::Packet packet;
  packet.PacketCmdID = 1;
  packet.Status = static_cast<int16_t>(status);
  packet.data = GameBase::Bytes(reply.SerializeAsString());
  Dispatcher::Send("MSGP_1", packet, -1);
  // Login handles the packet in a later frame. Clearing here, after the send, leaves the list with
  // just what the three frames bring.
  Listening::instance().heard.clear();
  for (int i = 0; i < 3; ++i) FrameLoop::Step(0.01f);
  return Listening::instance().heard;
}

}  // namespace

TEST(Login, TellsTheFirstLoginFromLaterOnesAndHandsTheReplyOn) {
  Login& login = Login::instance();
  Listening::instance();
  // Listening registers itself in OnStart, so it needs a frame before the first reply.
  FrameLoop::Step(0.01f);
  // A status other than 0 is a refused login: nothing is announced and havedLogin stays false.
  EXPECT_THAT(Reply(5, 100), ElementsAre());
  EXPECT_FALSE(login.havedLogin);

  // Set to a value that the login has to wipe. The server for new roles comes from serverid, 2,
  // while the zone is currentserver, 3.
  GameSocketClient::CreateRoleIP = "other.host";
  // Managers forget before the data comes, whatever the order in which they stand.
  EXPECT_THAT(Reply(0, 100),
              ElementsAre("counters", "login_connection_success", "clear", "MSG_LOGIN_SUCCESS_DATA 100"));
  EXPECT_EQ(login.UserID(), 100);
  EXPECT_EQ(login.ZoneID(), 3);
  EXPECT_EQ(login.loginMsg().gameuid(), 100);
  EXPECT_EQ(GameSocketClient::CreateRoleIP, "");
  EXPECT_EQ(GameSocketClient::CreateRoleServerId, 2);
  EXPECT_THAT(Reply(0, 100),
              ElementsAre("counters", "LOGIN_RELOGIN_SUCCESS", "clear", "MSG_LOGIN_SUCCESS_DATA 100"));
  // After a change of role, the next reply counts as a first login again, not as a relogin.
  MsgDef::MSG_ROLE_CHANGE.Send({});
  EXPECT_THAT(Reply(0, 200),
              ElementsAre("counters", "login_connection_success", "clear", "MSG_LOGIN_SUCCESS_DATA 200"));
}

TEST(LocalDataManager, KeepsEachPlayersOwnValuesApart) {
  using Local = LocalDataManager;
  Login& login = Login::instance();
  EXPECT_TRUE(Local::GetBool("tip", true));  // the first reading fixes it
  EXPECT_TRUE(Local::GetBool("tip", false));
  // The key is made of the player's id, the name and the type. Nobody has logged in here, so the
  // id is 0.
  EXPECT_TRUE(Local::HasKey("0tipBool", false));
  login.SetUserID(123456);
  EXPECT_FALSE(Local::GetBool("tip"));
  Local::SetBool("SpendGold", true);
  Local::SetInt("level", 7);
  Local::SetFloat("share", 0.5f);
  Local::SetString("name", "Ann");
  EXPECT_TRUE(Local::HasKey("123456SpendGoldBool", false));
  // With true, the key is looked up under the current player, with false exactly as written.
  EXPECT_TRUE(Local::HasKey("level", true));
  EXPECT_FALSE(Local::HasKey("level", false));
  login.SetUserID(9);
  EXPECT_EQ(Local::GetInt("level"), 0);
  EXPECT_EQ(Local::GetFloat("share"), 0);
  EXPECT_EQ(Local::GetString("name"), "");

  EXPECT_EQ(Local::GetCurInt("serverID", 1), 1);
  // Unlike GetBool above, GetCurInt does not store the default it returns.
  EXPECT_FALSE(Local::HasKey("serverID", false));
  Local::SetCurInt("AccountID", -5'000'000'000);
  EXPECT_EQ(Local::GetCurInt("AccountID"), -5'000'000'000);
  // Numbers and texts share one key here. "12ab" is not a number as a whole, so the default 3
  // comes back rather than 12.
  Local::SetCurString("AccountID", "12ab");
  EXPECT_EQ(Local::GetCurInt("AccountID", 3), 3);
  // The text is read without regard to case or the spaces around it.
  Local::SetCurString("soundBool", " FALSE ");
  EXPECT_FALSE(Local::GetCurBool("sound", true));
  // An empty text counts as no value, so the default is used.
  Local::SetCurString("account", "");
  EXPECT_EQ(Local::GetCurString("account", "none"), "none");
  Local::ClearData();
  EXPECT_TRUE(Local::GetCurBool("sound", true));
  EXPECT_EQ(Local::GetCurInt("AccountID"), 0);
}
