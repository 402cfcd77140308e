/*
 * Keeps chat translations and reading times in an SQLite file for each kingdom and player, and
 * answers lookups from memory. InitDB opens the file and ReadTranslations fills the map for the
 * current language. Changes gather in two maps until Flush writes them in one transaction, called
 * by the timer or directly. Flush must run before the database or the language is replaced, as it
 * writes with whichever is set.
 */
#include "features/chat/ChatDB.h"

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/files/Files.h"
#include "features/chat/ChatVO.h"
#include "features/chat/DbAccess.h"
#include "player/PlayerInfo.h"

namespace {

constexpr float kWriteAfter = 5;  // seconds

std::string CurrentLanguage() {
  return std::string(Language::LocaleOf(Language::instance().Type()));
}

}  // namespace

ChatDB& ChatDB::instance() {
  static auto* db = new ChatDB;
  return *db;
}

void ChatDB::InitDB() {
  Flush();
  const auto folder = Files::PersistentFolder() / Concat("server_", PlayerInfo::Kingdom()) /
                      Concat("user_", PlayerInfo::Uid());
  // Closed before the folder is tried, so that after a failure nothing goes into the former
  // player's file.
  db.reset();
  if (!Files::CreateFolder(folder)) return ReadTranslations();
  db = std::make_unique<DbAccess>(folder / "v02_chat.sqdb");
  db->Execute(
      "CREATE TABLE IF NOT EXISTS chatsummary (id integer, type integer, typeid integer, trans_msg text, "
      "read_at integer, var_1 text, var_2 text)");
  db->Execute("CREATE UNIQUE INDEX IF NOT EXISTS index_on_chatsummary_id_and_chat_type ON chatsummary (id)");
  ReadTranslations();
}

void ChatDB::ReadTranslations() {
  Flush();
  translations.clear();
  language = CurrentLanguage();
  if (!db) return;
  db->Execute(
      "SELECT id, trans_msg FROM chatsummary WHERE trans_msg != '' AND var_1 = ? ORDER BY id DESC LIMIT 1000",
      {language}, [this](const DbAccess::Row& row) { translations.emplace(row.Number(0), row.Text(1)); });
}

const std::string& ChatDB::Translation(int64_t key) const {
  // A static string, because the method returns a reference.
  static const std::string none;
  auto found = translations.find(key);
  return found == translations.end() ? none : found->second;
}

void ChatDB::UpdateChatById(const ChatVO& line) {
  translations[line.Key()] = line.trans_msg;
  translated[line.Key()] = {static_cast<int>(line.type), line.typeId, line.trans_msg};
  WriteSoon();
}

void ChatDB::ReadChatType(int64_t typeId) {
  read[typeId] = TimeUtils::ServerTime();
  WriteSoon();
}

void ChatDB::WriteSoon() {
  // A running timer isn't restarted, so steady changes can't put off the writing.
  if (timer.WasDestroyed()) timer = Timer::Countdown(kWriteAfter, [this] { Flush(); });
}

void ChatDB::Flush() {
  timer.Destroy();
  if (db && !(translated.empty() && read.empty())) {
    db->Transaction([this] {
      bool isDone = true;
      for (auto& [key, line] : translated) {
        isDone =
            isDone && db->Execute(
                          "REPLACE INTO chatsummary (id, type, typeid, trans_msg, read_at, var_1, var_2) "
                          "VALUES (?, ?, ?, ?, 0, ?, '')",
                          {key, int64_t{line.type}, line.typeId, line.translation, language});
      }
      // After the translations, whose new rows start with read_at 0 and get their time here.
      for (auto& [typeId, time] : read) {
        isDone = isDone &&
                 db->Execute("UPDATE chatsummary SET read_at = ? WHERE typeid = ?", {int64_t{time}, typeId});
      }
      return isDone;
    });
  }
  // Also without a database or after a failed transaction; nothing is tried twice.
  translated.clear();
  read.clear();
}
