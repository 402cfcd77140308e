// The lines of every conversation since the login, and the player's contacts.
//
//   for (const ChatLine& line : ChatCache::instance().GetChatListByType(typeId)) ...   // the newest first
//
// Adding lines takes as long for a long conversation as for a short one. After a reconnection a conversation
// goes on with the lines that it had, if none is missing in between; otherwise it begins anew.
#pragma once

#include <unordered_map>

#include "engine/values/OrderedMap.h"
#include "features/chat/ChatPlayerVO.h"
#include "features/chat/ChatVO.h"

class ChatCache {
 public:
  using Lines = std::deque<ChatLine>;
  static constexpr int kMany = 1000;  // the server's count of a conversation until it has told the end

  static ChatCache& instance();
  void InitCache();  // begins anew, with the world and the alliance

  const Lines& GetChatListByType(int64_t typeId) const;
  const ChatTypeVO* GetChatTypeById(int64_t typeId) const { return conversations.TryGetValue(typeId); }
  // Those with other players: the ones without a line first, then by the newest.
  std::vector<const ChatTypeVO*> GetPrivateChatTypeList() const;
  const ChatVO* GetChatVOByUid(int64_t uid) const;  // a line of his

  // Lines of one conversation, in any order; those that it has already are left out. Live ones come with the
  // number of those that are new.
  void AppendLoginChatList(int64_t typeId, std::vector<ChatLine> lines);
  int AppendChatList(int64_t typeId, std::vector<ChatLine> lines, bool isFilter = true);
  void AppendHistoryChatList(int64_t typeId, std::vector<ChatLine> lines);
  bool AppendTempChatType(const ChatPlayerVO& partner);  // opens an empty one
  void ClearChatById(int64_t typeId);
  void TakeLanguage();  // after a change of it and of the ChatDB
  void RemoveLines(int64_t typeId, const std::function<bool(const ChatVO&)>& isGone);

  // How many lines the server is taken to hold. Older ones are asked for while there are fewer here.
  int GetCountByType(int64_t typeId) const;
  void SetCountByType(int64_t typeId, int count);

  // Unread marks outlast the program.
  bool HaveNewChatByTypeId(int64_t typeId) const;
  bool HasNewPrivateChat() const;
  bool ReadChatType(int64_t typeId);  // false when it was read already
  void MarkUnread(int64_t typeId);
  int64_t openTypeId = -1;  // of the private conversation that the player looks at, which stays read

  // Contacts.
  void AppendPlayerList(const std::vector<ChatPlayer>& players);
  const std::vector<ChatPlayer>& GetChatPlayerListByType(ChatPlayerType type) const;
  ChatPlayer GetChatPlayerById(int64_t uid) const;  // in any list
  bool IsFriendRelation(int64_t uid, ChatPlayerType type) const;
  void RemovePlayerByType(int64_t uid, ChatPlayerType type);
  void RemovePlayerListByType(ChatPlayerType type) { players[type].clear(); }

 private:
  struct Conversation : ChatTypeVO {
    int count = kMany;
    int headerTime = 0;                              // of the newest line with a time above it
    std::unordered_multimap<int, ChatVO*> bySecond;  // all of its lines

    bool Has(const ChatVO& line) const;
    void Keep(const std::vector<ChatLine>& added);
    void Forget(const ChatVO& line);
  };
  static std::string MarkOf(int64_t typeId);
  static int MarkTimes(const std::vector<ChatLine>& lines, int headerTime);
  Conversation& Open(int64_t typeId);

  OrderedMap<int64_t, Conversation> conversations;
  OrderedMap<int64_t, Conversation> former;  // before the reconnection
  int64_t owner = 0;
  OrderedMap<ChatPlayerType, std::vector<ChatPlayer>> players;
};
