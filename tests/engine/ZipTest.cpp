/*
 * Checks that packed data comes back unchanged and that damaged or oversized data is refused with
 * a telling reason. It does so first for bare streams, then for a single entry of an archive. That
 * archive is written with libzip itself, so the reader isn't measured against a writer of its own.
 */
#include "engine/files/Zip.h"

#include <gtest/gtest.h>
#include <zip.h>

#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "tests/TestFolder.h"

TEST(Zip, InflateRefusesDamagedAndOversizedStreams) {
  std::string text(100000, 'a');
  std::string packed = Deflate(text);
  EXPECT_LT(packed.size(), 1000u);
  EXPECT_EQ(Inflate(packed), text);
  EXPECT_EQ(Inflate(packed, text.size()), text);
  EXPECT_EQ(Inflate(Deflate("")), "");

  std::string error;
  // One byte under the real size must already fail, while the exact size above passes: the limit
  // is inclusive.
  EXPECT_FALSE(Inflate(packed, text.size() - 1, &error));
  EXPECT_EQ(error, "it grows beyond its limit");
  EXPECT_FALSE(Inflate(packed.substr(0, packed.size() - 1), kInflateLimit, &error));
  EXPECT_EQ(error, "it ends too early");
  EXPECT_FALSE(Inflate("no stream", kInflateLimit, &error));
  EXPECT_EQ(error, "incorrect header check");
  EXPECT_FALSE(Inflate(""));
}

TEST(Zip, OneEntryComesOutOfAnArchive) {
  auto file = TestFolder() / "main.obb";
  EXPECT_FALSE(ZipArchive::Open(file));
  std::string text(50000, 'b');
  zip_t* archive = zip_open(file.c_str(), ZIP_CREATE, nullptr);
  // The last 0 leaves the buffer with the caller. libzip reads it no sooner than in zip_close, so
  // text has to live until then.
  zip_file_add(archive, "ui", zip_source_buffer(archive, text.data(), text.size(), 0), 0);
  zip_close(archive);

  auto opened = ZipArchive::Open(file);
  ASSERT_TRUE(opened);
  EXPECT_TRUE(opened->Has("ui"));
  EXPECT_FALSE(opened->Has("UI"));
  EXPECT_EQ(opened->Read("ui"), text);
  EXPECT_FALSE(opened->Read("ui", text.size() - 1));
  EXPECT_FALSE(opened->Read("absent"));

  // As the first start unpacks it: on the worker, into the cache.
  auto task = FileWorker::Start([&](const FileTask& task) {
    auto bytes = opened->Read("ui", kInflateLimit, &task);
    return bytes && Files::Write(TestFolder() / "assets/ui", *bytes);
  });
  // The task borrows opened by reference and writes the file read below, so it has to be done
  // first.
  FileWorker::Finish();
  EXPECT_TRUE(task->IsSuccess());
  EXPECT_EQ(Files::Read(TestFolder() / "assets/ui"), text);
}
