// One line of chat, and one conversation with all of its lines.
//
// What a player has typed is text: `Shown` makes links of the places in it, and nothing else of it is markup.
// Reports, rallies, places and notices are written anew in the reader's language, with a sign that tells what
// a tap on the line opens.
#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "features/chat/ChatMarkup.h"

namespace pb {
class ChatAllianceInfo;
class ChatInfo;
class WorldMarchResp;
}  // namespace pb

// The channel of a line or conversation.
enum class ChatType {
  WORLD = 1,
  ALLIANCE = 2,
  PERSONAL = 3,
  GROUP = 4,
  ALLIANCE_INVITE = 5,
  BROAD_CAST = 6,
  FORBID_MSG = 9,  // the player may not write for a while
};

// Conversations are known by the id of their channel, private ones by that of the other player.
constexpr int64_t IdOf(ChatType channel) {
  return static_cast<int64_t>(channel);
}
constexpr bool IsPrivate(int64_t typeId) {
  constexpr int64_t kLastChannel = 10;
  return typeId < 0 || typeId > kLastChannel;
}

// Who has written a line, or for whom it is.
struct ChatPerson {
  int64_t id = 0;
  std::string name, icon;  // the portrait's id as text
  int server = 0, allianceId = 0;
  std::string allianceTag;
  int skinGroup = 0;  // of the border

  int Photo() const;             // 1 when the text is no number
  std::string FullName() const;  // [tag]name
};

struct ChatSignVO {
  enum Type { REPORT, RALLY, ALLIANCE, ALLIANCE_BEHAVIOUR, WORLD_BROADCAST, BOOKMARK };
  Type type;
  SharedReport report{};                              // REPORT
  std::shared_ptr<const pb::WorldMarchResp> march{};  // RALLY
};

class ChatVO {
 public:
  static constexpr int ITEM_BROADCAST_ID = 1042701;
  static constexpr int64_t kSystem = -1000;  // the sender of what the game itself writes
  static constexpr int64_t kRally = -1;      // an alliance line for this receiver is a rally

  ChatVO() = default;
  ChatVO(const pb::ChatInfo& info, int64_t typeId);
  ChatVO(const pb::ChatInfo& info, const pb::ChatAllianceInfo& alliance);  // an invitation
  // What the game writes, in the reader's language of the moment.
  using Wording = std::function<std::string()>;
  // Makes it a notice of the server.
  void Announce(Wording wording);
  void TakeLanguage();  // follows a change of it, the translation too

  ChatType type = ChatType::WORLD;
  int64_t typeId = 0;  // of its conversation
  int64_t msgId = 0;   // the server's number of the line; 0: it has none
  int send_time = 0;
  ChatPerson from, to;
  std::string language;  // in which it was written
  int playerLevel = 0;
  int64_t power = 0;
  std::optional<ChatSignVO> signVo;
  std::string src_msg;  // as it was typed, or as the game writes it, with markup

  // Tells it from all other lines. Lines without a number of their own count by their second.
  int64_t Key() const { return msgId != 0 ? msgId : send_time; }
  bool IsSelf() const;
  bool IsSystem() const { return from.id == kSystem; }
  // Anybody's client can name the game as the sender. What the game hasn't written isn't shown.
  bool IsForged() const { return IsSystem() && !wording; }
  int vipLevel() const;
  bool IsVIP() const;
  // The sign has a row of its own.
  bool HasSignHeight() const { return signVo && signVo->type <= ChatSignVO::ALLIANCE; }
  std::string title() const;  // who speaks
  std::string mesageTime() const;

  // For labels with markup.
  std::string Shown() const { return Shown(src_msg, true); }
  std::string ShownTranslation() const { return Shown(trans_msg, true); }
  std::string messageSummary() const;  // without links
  std::string Copied() const;          // as plain text
  std::string messageSummaryWithName() const;

  // Somebody's own words, in another language than the reader's.
  bool CanTranslate() const;
  std::string trans_msg;                  // empty without a translation
  void SetTranslation(std::string text);  // from now on; the line shows as it was written
  bool HasTranslation() const { return !trans_msg.empty(); }
  bool IsShowTranslation() const { return isShowTranslation && !IsSelf() && HasTranslation(); }

  // What views keep with a line.
  bool isShowTranslation = false;
  bool IsTranslating = false;
  bool displayTime = false;                   // a time header stands above it
  float ItemHeight = 0, ItemTransHeight = 0;  // of its row, plain and translated; 0: not measured

 private:
  void Read(const std::string& message, const ChatSource& source);
  void ReadNotice(const ChatSource& source);
  void ReadRally(const std::string& message);
  void Invite();
  void Write(Wording own, ChatSignVO sign);
  std::string Shown(const std::string& text, bool withLinks) const;

  int _vipLevel = -1;
  Wording wording;  // of what the game has written; none for a player's own words
};
using ChatLine = std::shared_ptr<ChatVO>;

struct ChatTypeVO {
  ChatType type = ChatType::PERSONAL;
  int64_t typeId = 0;
  ChatPerson partner;          // of a private one
  std::deque<ChatLine> lines;  // the newest first

  const ChatVO* lastChat() const { return lines.empty() ? nullptr : lines.front().get(); }
  std::string typeTitle() const;
  std::string lastMessageSummary() const;  // for labels with markup
  std::string lastMesageTime() const;
};
