/*
 * Checks writing, reading and deleting in a test folder, joining a name from outside to a folder,
 * and the worker that runs file tasks one after another.
 */
#include "engine/files/Files.h"

#include <gtest/gtest.h>

#include "engine/files/FileWorker.h"
#include "tests/TestFolder.h"

TEST(Files, WritesWithParentsReplacesAndDeletesTrees) {
  auto file = TestFolder() / "a/b/c.bin";
  EXPECT_FALSE(Files::Read(file));
  ASSERT_TRUE(Files::Write(file, "a longer first text"));
  // Shorter than the first text and starting with a zero byte: nothing of the old text may remain,
  // and the length must not end at the zero.
  ASSERT_TRUE(Files::Write(file, std::string_view("\0x", 2)));
  EXPECT_EQ(Files::Read(file), std::string("\0x", 2));
  auto entries = std::filesystem::directory_iterator(file.parent_path());
  EXPECT_EQ(std::distance(begin(entries), end(entries)), 1) << "nothing is left beside the file";

  EXPECT_FALSE(Files::Read(file.parent_path())) << "a folder is no file";
  EXPECT_FALSE(Files::Write(file.parent_path(), "x"));
  EXPECT_FALSE(Files::Write(file / "below a file", "x"));
  EXPECT_TRUE(Files::Delete(TestFolder() / "a"));
  EXPECT_FALSE(Files::Exists(TestFolder() / "a"));
  // Deleting what is already gone counts as success.
  EXPECT_TRUE(Files::Delete(TestFolder() / "a"));
}

TEST(Files, ANameFromOutsideStaysInItsFolder) {
  // "a/.." doesn't climb out, but it names the folder itself and no file in it, so it is refused
  // like the others.
  for (const char* name : {"", ".", "..", "../x", "a/../../x", "/etc/passwd", "a/.."}) {
    EXPECT_FALSE(Files::Join("/data", name)) << name;
  }
  EXPECT_FALSE(Files::Join("/data", std::string_view("a\0b", 3)));
  EXPECT_EQ(Files::Join("/data", "ui/bag.ab"), "/data/ui/bag.ab");
  // Two dots are refused only as a whole part of the path, not as the start of a name.
  EXPECT_EQ(Files::Join("/data", "..bag"), "/data/..bag");
}

TEST(FileWorker, RunsTasksInOrderAndSkipsCancelledOnes) {
  std::atomic<bool> mayGo{false};
  std::string order;
  auto first = FileWorker::Start([&](const FileTask&) {
    // Holds the worker here until the other tasks are queued and one is cancelled, so the
    // cancelled one can't have started.
    mayGo.wait(false);
    order += "1";
    return true;
  });
  auto cancelled = FileWorker::Start([&](const FileTask&) {
    order += "2";
    return true;
  });
  // An exception counts as a failed task and doesn't leave the worker.
  auto failing =
      FileWorker::Start([&](const FileTask&) -> bool { throw std::runtime_error("disk on fire"); });
  cancelled->Cancel();
  EXPECT_TRUE(cancelled->IsDone());
  EXPECT_FALSE(first->IsDone());
  mayGo = true;
  mayGo.notify_all();
  // Waits for the queue to empty; only after that may order be read here without a lock.
  FileWorker::Finish();
  EXPECT_EQ(order, "1");
  EXPECT_TRUE(first->IsSuccess());
  EXPECT_FALSE(cancelled->IsSuccess());
  EXPECT_TRUE(failing->IsDone());
  EXPECT_FALSE(failing->IsSuccess());
}
