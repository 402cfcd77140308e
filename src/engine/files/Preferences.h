// What the device remembers between runs: one store of text keys, each with a text, an int32 or a float.
//
// It lives in memory, so reading is cheap, and saves itself some moments after a change: many changes make
// one write, which the file worker does. A damaged file is kept aside, gives one log line, and the store
// starts empty. Main thread only.
#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

class Preferences {
 public:
  // An absent key, or one that holds another kind of value, gives the fallback.
  static std::string GetString(std::string_view key, std::string_view fallback = "");
  static int32_t GetInt(std::string_view key, int32_t fallback = 0);
  static float GetFloat(std::string_view key, float fallback = 0);

  static void SetString(std::string_view key, std::string_view value);
  static void SetInt(std::string_view key, int32_t value);
  static void SetFloat(std::string_view key, float value);

  static bool Has(std::string_view key);
  static void Delete(std::string_view key);
  static void DeleteAll();

  // Writes what has changed and waits for it: when the app goes to the background, and at its end.
  static void Save();
  // Forgets what is in memory and reads this file from now on. Without it the first use opens
  // "preferences.json" in the persistent folder.
  static void Open(const std::filesystem::path& file);
};
