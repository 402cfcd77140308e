// What a line of chat carries besides its text: facts about its sender, shared reports and places, and
// notices that each reader sees in his own language.
//
// All of it travels as text that other players' clients have written, so every part is checked when it is
// read. What doesn't fit is no link, and the line stays plain text.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/Json.h"

// A name in the colour of its quality.
std::string InItsColour(int quality, std::string_view name);
std::string InItsColour(int itemId);

// The facts about the sender, joined by "&" in this order.
struct ChatSource {
  std::string language;  // "en", "zh-CN"
  int vipLevel = -1;     // -1: not active, or no player
  int64_t power = 0;
  int skinGroup = -1;  // of the border that he wears
  bool isBroadCast = false;
  bool isBookMark = false;
  std::string notice;  // a ChatSystemMessage, marked as such
  int playerLevel = 0;

  static ChatSource Read(std::string_view text);
  std::string Write() const;
};

// A notice that the game itself writes for the alliance. A member's client sends it, so that readers take
// from it only which notice it is, and names.
struct ChatSystemMessage {
  enum Type {  // PackChatJsonType on the wire
    NONE,
    ALLIANCE_JOIN,
    ALLIANCE_PROMOTE,
    ALLIANCE_DEMOTE,
    ALLIANCE_TRANSFER,
    ALLIANCE_REPLACE,
    EQUIPMENT,
  };
  std::string key;
  std::vector<std::string> pars;       // as the sender reads them
  std::vector<std::string> otherPars;  // from which a reader makes those that differ by language
  int type = NONE;
  JSON_RECORD(ChatSystemMessage, key, pars, otherPars, type)

  std::string Pack() const;
  static std::optional<ChatSystemMessage> Unpack(const std::string& notice);
  // In the reader's language; none when it is none of these, or a parameter is missing or can't be right.
  std::optional<std::string> Shown() const;
};

// A battle that somebody shares. Readers see the report of that number: the sharer only says which one it is,
// and on which side he was.
struct SharedReport {
  static constexpr int kAttackerWon = 2;  // a result

  int64_t id = 0;
  bool isAttacker = false;  // who shares it
  std::string opponent;
  int result = 0;
  int mailType = 0;
  int sendTime = 0;
  // The mail's texts travel for clients that show them; this one writes its own.
  std::string title{}, subTitle{}, content{};
  std::vector<std::pair<std::string, std::string>> pars{};

  std::string Link() const;
  static std::optional<SharedReport> Read(std::string_view message);
  std::string Shown() const;
};

// A place on the world map that somebody shares.
struct SharedPlace {
  int kingdom = 0, x = 0, y = 0;

  std::string Message() const;  // as it is sent
  static std::optional<SharedPlace> Read(std::string_view message);
  std::string Shown() const;  // with its link, in the reader's language
  std::string Plain() const;  // without

 private:
  std::string Name() const;
  std::string Written(std::string_view before, std::string_view after) const;
};
