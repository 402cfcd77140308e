/*
 * Checks a store of named values that takes changes in memory, writes them to a JSON file later
 * and reads them back when that file is opened. The store is reached through static calls, so
 * opening the file again does for a restart. A posted write needs RunPosted and then Finish before
 * the file is there.
 */
#include "engine/files/Preferences.h"

#include <gtest/gtest.h>

#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/scene/MainThread.h"
#include "tests/TestFolder.h"

TEST(Preferences, KindsStayApartAndSurviveARestart) {
  auto file = TestFolder() / "preferences.json";
  Preferences::SetString("name", "领主 \"q\"");
  Preferences::SetInt("level", -5);
  Preferences::SetFloat("volume", 2);
  Preferences::SetInt("gone", 1);
  Preferences::Delete("gone");
  EXPECT_FALSE(Files::Exists(file));
  MainThread::RunPosted();  // one write for all of them
  FileWorker::Finish();
  EXPECT_TRUE(Files::Exists(file));

  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetString("name"), "领主 \"q\"");
  EXPECT_EQ(Preferences::GetInt("level"), -5);
  EXPECT_EQ(Preferences::GetFloat("volume"), 2);
  // Stored as a float, so an int by that name counts as missing.
  EXPECT_EQ(Preferences::GetInt("volume", 7), 7);
  EXPECT_EQ(Preferences::GetString("level", "x"), "x");
  EXPECT_FALSE(Preferences::Has("gone"));

  Preferences::DeleteAll();
  Preferences::Save();
  Preferences::Open(file);
  EXPECT_FALSE(Preferences::Has("name"));
}

TEST(Preferences, ADamagedFileIsKeptAsideAndTheStoreStartsEmpty) {
  auto file = TestFolder() / "preferences.json";
  // Cut off inside a key; not even the complete level = 3 is taken from it.
  Files::Write(file, "{\"level\": 3, \"na");
  EXPECT_EQ(Preferences::GetInt("level", 1), 1);
  Preferences::SetInt("level", 4);
  Preferences::Save();
  EXPECT_EQ(Files::Read(TestFolder() / "preferences.json.damaged"), "{\"level\": 3, \"na");
  Preferences::Open(file);
  EXPECT_EQ(Preferences::GetInt("level"), 4);
}
