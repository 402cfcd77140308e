/*
 * Gives the test process its settings and a fresh temporary folder for what the program stores,
 * and clears up after the last test. TestFolder() returns an empty path until SetUp has run.
 */
#include "tests/TestFolder.h"

#include <gtest/gtest.h>
#include <stdlib.h>

#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/files/Preferences.h"

namespace {

class Folder : public testing::Environment {
 public:
  void SetUp() override {
    // The 0 keeps a driver that the environment already names, while LANG is replaced.
    setenv("SDL_VIDEODRIVER", "dummy", 0);
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    setenv("LANG", "en_US.UTF-8", 1);
    unsetenv("LANGUAGE");
    std::string name = (std::filesystem::temp_directory_path() / "marchland-test-XXXXXX").native();
    path = mkdtemp(name.data());
    Files::SetPersistentFolder(path);
  }
  void TearDown() override {
    Preferences::Save();
    // A write that came after the deletion would leave files behind.
    FileWorker::Finish();
    Files::Delete(path);
  }
  inline static std::filesystem::path path;
};
const auto* folder = testing::AddGlobalTestEnvironment(new Folder);

}  // namespace

std::filesystem::path TestFolder() {
  return Folder::path;
}
