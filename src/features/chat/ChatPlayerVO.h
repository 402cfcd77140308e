// A contact: a friend, a member of the own alliance, a player who is blocked or who has been asked.
#pragma once

#include <cstdint>
#include <memory>
#include <string>

namespace pb {
class ChatPlayerInfo;
}
struct ChatPerson;

// What he is to the player. The numbers are the server's.
enum class ChatPlayerType {
  CHAT,        // nothing yet
  NEW_FRIEND,  // he has asked the player
  MY_FRIEND,
  ALLIANCE,
  BLACK_FRIEND,    // blocked
  REQUEST_FRIEND,  // the player has asked him
};

struct ChatPlayerVO {
  int64_t id = 0;
  ChatPlayerType type = ChatPlayerType::CHAT;
  std::string ico;  // the portrait's id
  std::string name;
  int serverId = 0;  // 0: not known
  std::string serverName, allianceTag;
  int64_t power = -1;  // -1: not known
  bool isOnline = false;
  int skinGroupId = 0;  // of the border; 0: not known

  ChatPlayerVO() = default;
  explicit ChatPlayerVO(const pb::ChatPlayerInfo& info);
  explicit ChatPlayerVO(const ChatPerson& person);

  int Photo() const;             // 1 without a portrait
  std::string fullName() const;  // server-[tag]name, the server only for strangers to the own one
};
using ChatPlayer = std::shared_ptr<ChatPlayerVO>;
