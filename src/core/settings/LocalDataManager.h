// What this device remembers between runs, under keys of each player's own or for the whole device.
//
//   LocalDataManager::SetBool("SpendGold", true);                 // this player's
//   LocalDataManager::GetCurInt("LanguageType", deviceLanguage);  // the device's
//
// A reading of a boolean with a default keeps the default, so that it stays whatever later readers ask for.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

class LocalDataManager {
 public:
  static void SetBool(std::string_view key, bool value);
  static bool GetBool(std::string_view key);
  static bool GetBool(std::string_view key, bool defaultValue);
  static void SetString(std::string_view key, std::string_view value);
  static std::string GetString(std::string_view key);
  static void SetFloat(std::string_view key, float value);
  static float GetFloat(std::string_view key);
  static void SetInt(std::string_view key, int value);
  static int GetInt(std::string_view key);

  static void SetCurInt(std::string_view key, int64_t value);
  static int64_t GetCurInt(std::string_view key, int64_t defaultValue = 0);
  static void SetCurString(std::string_view key, std::string_view value);
  static std::string GetCurString(std::string_view key,
                                  std::string_view defaultValue);  // also for an empty one
  static void SetCurBool(std::string_view key, bool value);
  static bool GetCurBool(std::string_view key);
  static bool GetCurBool(std::string_view key, bool defaultValue);

  static bool HasKey(std::string_view key, bool withUID);
  static void ClearData();  // of all players and the device
};
