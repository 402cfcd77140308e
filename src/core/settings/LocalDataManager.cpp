/*
 * Stores small values in Preferences under two kinds of keys. Functions without "Cur" put the
 * current player's id before the key, so players on one device don't share values; those with
 * "Cur" use the key as given. Booleans are kept as texts under a key with "Bool" behind it, and
 * both kinds read and write them through the same helpers.
 */
#include "core/settings/LocalDataManager.h"

#include <cctype>
#include <optional>

#include "core/Login.h"
#include "engine/files/Preferences.h"
#include "engine/text/Text.h"
#include "engine/values/Concat.h"

namespace {

int64_t GameUid() {
  return Login::instance().UserID();
}

// For player 42, "SpendGold" becomes "42SpendGold", and as a boolean "42SpendGoldBool". The id is
// asked for at each call, so the same key leads elsewhere after a change of account.
std::string OwnKey(std::string_view key) {
  return Concat(GameUid(), key);
}

void WriteBool(const std::string& key, bool value) {
  Preferences::SetString(key + "Bool", value ? "True" : "False");
}

std::optional<bool> ReadBool(const std::string& key) {
  std::string stored = Preferences::GetString(key + "Bool");
  // The cast is needed because std::tolower is undefined for negative values, which a plain char
  // may have.
  for (char& letter : stored) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  const std::string_view text = Text::Trim(stored);
  if (text == "true") return true;
  if (text == "false") return false;
  // Anything else, an empty text included, counts as not stored.
  return std::nullopt;
}

// The first reading fixes the value.
bool ReadBool(const std::string& key, bool defaultValue) {
  if (auto stored = ReadBool(key)) return *stored;
  // This also replaces a text that is neither true nor false.
  WriteBool(key, defaultValue);
  return defaultValue;
}

}  // namespace

void LocalDataManager::SetBool(std::string_view key, bool value) {
  WriteBool(OwnKey(key), value);
}
bool LocalDataManager::GetBool(std::string_view key) {
  // Writes nothing, so a later reading with a default can still fix the value.
  return ReadBool(OwnKey(key)).value_or(false);
}
bool LocalDataManager::GetBool(std::string_view key, bool defaultValue) {
  return ReadBool(OwnKey(key), defaultValue);
}
// Texts, floats and integers get no ending for their type as booleans do, so use a name for one of
// these types only.
void LocalDataManager::SetString(std::string_view key, std::string_view value) {
  Preferences::SetString(OwnKey(key), value);
}
std::string LocalDataManager::GetString(std::string_view key) {
  return Preferences::GetString(OwnKey(key));
}
void LocalDataManager::SetFloat(std::string_view key, float value) {
  Preferences::SetFloat(OwnKey(key), value);
}
float LocalDataManager::GetFloat(std::string_view key) {
  return Preferences::GetFloat(OwnKey(key));
}
void LocalDataManager::SetInt(std::string_view key, int value) {
  Preferences::SetInt(OwnKey(key), value);
}
int LocalDataManager::GetInt(std::string_view key) {
  return Preferences::GetInt(OwnKey(key));
}

// Texts, since the store's own integers have 32 bits.
void LocalDataManager::SetCurInt(std::string_view key, int64_t value) {
  Preferences::SetString(key, std::to_string(value));
}
int64_t LocalDataManager::GetCurInt(std::string_view key, int64_t defaultValue) {
  // A text that isn't a number gives the default too. Unlike with booleans the default isn't
  // stored, so two callers with different defaults get different answers.
  return Text::Parse<int64_t>(Preferences::GetString(key)).value_or(defaultValue);
}
void LocalDataManager::SetCurString(std::string_view key, std::string_view value) {
  Preferences::SetString(key, value);
}
std::string LocalDataManager::GetCurString(std::string_view key, std::string_view defaultValue) {
  std::string stored = Preferences::GetString(key);
  return stored.empty() ? std::string(defaultValue) : stored;
}
void LocalDataManager::SetCurBool(std::string_view key, bool value) {
  WriteBool(std::string(key), value);
}
bool LocalDataManager::GetCurBool(std::string_view key) {
  return ReadBool(std::string(key)).value_or(false);
}
bool LocalDataManager::GetCurBool(std::string_view key, bool defaultValue) {
  return ReadBool(std::string(key), defaultValue);
}

bool LocalDataManager::HasKey(std::string_view key, bool withUID) {
  // Without a player, at id 0, the bare key is looked up even if withUID is set. No "Bool" is
  // added: a stored boolean is found only if the caller's key ends with it.
  return Preferences::Has(withUID && GameUid() != 0 ? OwnKey(key) : std::string(key));
}
void LocalDataManager::ClearData() {
  // Empties the whole store, so options read with a default afterwards start from that default
  // again.
  Preferences::DeleteAll();
}
