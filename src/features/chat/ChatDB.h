// What this device remembers of a player's chats between runs: translations, and when he has last read their
// conversations.
//
// It is held in memory and written some moments after a change, many changes at once. Translations are those
// into the language that he plays in.
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <unordered_map>

#include "core/time/Timer.h"

class ChatVO;
class DbAccess;

class ChatDB {
 public:
  static ChatDB& instance();

  void InitDB();            // for the player who has logged in
  void Flush();             // writes what waits
  void ReadTranslations();  // also after a change of the language

  // Of the line with this key; empty without one.
  const std::string& Translation(int64_t key) const;
  void UpdateChatById(const ChatVO& line);  // keeps its translation
  void ReadChatType(int64_t typeId);

 private:
  struct Change {
    int type = 0;
    int64_t typeId = 0;
    std::string translation;
  };
  void WriteSoon();

  std::unique_ptr<DbAccess> db;
  std::string language;  // of the translations
  std::unordered_map<int64_t, std::string> translations;
  std::map<int64_t, Change> translated;  // since the last writing
  std::map<int64_t, int> read;           // conversations, with the time
  Timer timer;
};
