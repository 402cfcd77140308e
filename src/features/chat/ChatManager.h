// Chat over the game's own connection: the login to it, what arrives, and all that is asked and said.
//
//   ChatManager::instance().SendMessageToUser(uid, name, photo);   // opens the window on a private talk
//
// It follows each login to the game. What arrives goes to the ChatCache, and events tell of it:
// "MSG_APPEND" of lines, "MSG_CHAT_TYPE_APPEND" of a conversation, "MSG_FRIEND_APPEND" of contacts,
// "chat_read_success" of unread marks and "CHAT_CONNECT_SUCCESS" of the login.
#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "core/Singleton.h"
#include "features/chat/ChatCache.h"
#include "net/Granted.h"

namespace google::protobuf {
class Message;
template<class T>
class RepeatedPtrField;
}  // namespace google::protobuf
namespace pb {
class AllianceBasicInfo;
class AllianceNotifyParams;
class ChatLoginReq;
class ChatLoginResq;
class ReportFightResp;
class SendMessage2PlayerAllianceResp;
class UserMailMsg;
}  // namespace pb

class ChatManager : public BaseGameSingleton<ChatManager> {
  COMPONENT(ChatManager, BaseGameSingleton<ChatManager>, isConnect, CurrentTypeId)
 public:
  static constexpr int CHAT_WAIT_TIME_WORLD = 5, CHAT_WAIT_TIME_OTHER = 1;  // seconds between two lines

  bool isConnect = false;     // logged in to the chat
  int64_t CurrentTypeId = 0;  // the conversation that the window shows and writes to
  void LoginChatServer();

  // Asks for the lines before the oldest one that is held. `then` runs once they are in the cache, or with
  // false when the server refuses.
  void ReqChatListByType(int64_t typeId, Granted<bool> then);
  void ReadChatType(int64_t typeId);
  void ClearChatById(int64_t typeId);  // forgets a private conversation, here and on the server
  // Begins one, if there is none yet, and makes it the current one.
  void AppendTempPersonalChatType(const ChatPlayerVO& partner);

  // The channel that the bar on the main screen shows.
  static ChatType CurrentChatBarType();
  static void SetCurrentChatBarType(ChatType type);

  // --- Speaking (ChatSpeaking.cpp) ---

  // False, with a notice, when he has written a moment ago. Otherwise the moment counts from now.
  bool CheckChat();
  static std::string FilterEmoji(std::string_view text);  // without what the game has no pictures for
  void SendMessage(const std::string& text);              // to the current conversation
  void SendBroadCast(bool buyAndUse, const std::string& text);
  // What he wrote to this conversation and nobody may have heard. The event tells of it.
  static constexpr std::string_view CHAT_UNSAID = "chat_unsaid";
  std::string TakeUnsaid(int64_t conversation);
  static void ChatReport(const ChatVO& line);  // to the keepers of order
  bool isBroadCastState = false;               // what is typed into the world goes over everybody's screen

  // Notices to the alliance; the type is a NewAllianceManager::Notice.
  void SendAlliancePosToMessage(int type, const std::string& playerName, const std::string& leaderName,
                                const std::string& officerName);
  void SendEquipmentToAlliance(int equipmentId);
  // Ask for the channel first.
  void ShareReport(const pb::UserMailMsg& mail, const pb::ReportFightResp& report);
  void ShareBookMarks(int kingdom, int x, int y);

  // --- Contacts (ChatContacts.cpp) ---

  void ReqChatFriendsList();
  void AddFriend(int64_t uid);
  void AcceptFriend(int64_t uid);
  void DeleteFriend(int64_t uid);
  void BlockFriend(const ChatPlayerVO& player, bool isOn);
  void ClearChatPlayerRequestById(int64_t uid);  // ignores his wish to be a friend
  void SearchFriends(const std::string& name);   // "CHAT_SEARCH_RESULT"
  std::vector<ChatPlayer> searchPlayers;
  // "Friends(2/5)": of those whose names hold this text, and how many of them are online.
  static std::string GetFriendTypeTitle(ChatPlayerType type, std::string_view name);

  void SendInvitePlayer(int64_t uid, const std::string& name, int photo,
                        const pb::AllianceBasicInfo& alliance);
  void AcceptAlliance(const ChatVO& invitation);
  static int GetAllianceInviteCount();
  static void SendMessageToUser(int64_t uid, const std::string& name, const std::string& photo);
  // The border that a player wears; 0: none. Asked for once a login.
  void GetUserSkinInfo(int64_t uid, Granted<int> then);
  static int GetChatSkinID(int skinGroup);  // how his lines look; -1: as usual

 protected:
  void OnStart() override;
  void OnDestroy() override;
  void OnQuit() override;
  void ClearData() override;

 private:
  using Infos = google::protobuf::RepeatedPtrField<pb::ChatInfo>;
  using Parameters = google::protobuf::RepeatedPtrField<pb::AllianceNotifyParams>;

  void OnLoginSuccess(const Message& message);
  void OnRecvLoginPush(const Message& message);
  void OnLanguage(const Message& message);
  void OnConnectChatSuccess(const Message&) { LoginChatServer(); }
  void OnChatLoginSuccess(const pb::ChatLoginResq& reply);
  void OnReceiveWorldChatList(const Message& message);
  void OnReceiveAllianceChatList(const Message& message);
  void OnReceivePersonalChatList(const Message& message);
  void OnReceiveBroadCastChatList(const Message& message);
  void Introduce(pb::ChatLoginReq& request) const;
  void TakePage(int64_t typeId, const pb::ChatLoginResq& page);
  void Append(int64_t typeId, std::vector<ChatLine> lines, bool isFilter = true);
  void AppendPersonal(const Infos& infos, bool isLogin);
  // Those that may stand there. The server's notice takes the place of what they say.
  static std::vector<ChatLine> ParseChatInfo(const Infos& infos, int64_t typeId,
                                             const ChatVO::Wording& notice = nullptr);
  static bool ForbidMessage(const Infos& infos);
  // The text of a notice of the server; none without a key.
  static ChatVO::Wording ParseMessage(const std::string& languageKey, const Parameters& parameters);
  int& GetChatTimeId(int64_t typeId);

  static pb::ChatInfo Speak(ChatType type, std::string text, ChatSource source = {});
  static ChatSource PackSource();
  void Post(ChatType channel, pb::ChatInfo info, std::function<void(int status)> refused = {});
  std::function<void(int status)> TakeBack(const std::string& text);
  void SendSystemMessage(const ChatSystemMessage& notice);
  void StartRally(const Message& message);
  void Share(int& lastTime, const std::string& texts, ChatType channel, const std::function<void()>& post);

  void OnFriendList(const Message& message);
  void OnAddPlayerRecv(const Message& message);
  void AcceptFriendRecv(const Message& message);
  void OnDeletePlayerRecv(const Message& message);
  void OnPushAddFriend(const Message& message);
  void OnPushAcceptFriend(const Message& message);
  void AppendChatPlayerList(const std::vector<ChatPlayer>& players);
  void MoveFriend(const Message& message, std::initializer_list<ChatPlayerType> from, ChatPlayerType to);
  void AddAllianceMembers();
  void SendFriendCount();
  std::map<std::pair<int64_t, int64_t>, std::string> unsaid;  // by who wrote it, and the conversation
  void OnPushFriendCount(const Message&) { SendFriendCount(); }
  void OnChangeName(const Message& message);
  void OnChangeIco(const Message& message);
  void OnChangeAlliance(const Message&);
  void TellAlliance();
  void GetAllianceInviteList();
  void OnReceiveAllianceInvite(const Message& message);
  void AddInvitations(const std::vector<pb::SendMessage2PlayerAllianceResp>& invitations);

  bool isLoggingIn = false;
  std::unordered_map<int64_t, int> chatTimeDic;  // server times from which older lines are asked for
  int lastChatTime = 0;
  int lastShareTime = 0, lastShareBookmark = 0;
  int64_t postedRally = 0;
  int toldAllianceId = 0;                    // that the chat knows
  std::unordered_map<int64_t, int> borders;  // of players who were asked about
  int sendFriendCount = -1;
  bool hasSend = false;
};
