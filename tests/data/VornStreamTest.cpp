/*
 * Checks that a bundle reads back the same from its scrambled and its plain form, and that the
 * hash behind the scrambling is exact. Scramble writes the mark "vorn", four bytes of hash and
 * then the content; VornStream has to undo this for reads of any size used here.
 */
#include "data/bundles/VornStream.h"

#include <gtest/gtest.h>

#include "engine/files/AssetBundle.h"
#include "engine/files/Files.h"
#include "tests/TestFolder.h"

using KUtils::FileUtils;
using KUtils::VornStream;

namespace {

std::string ReadInParts(const std::filesystem::path& file, size_t part) {
  VornStream stream(file);
  std::string all, buffer(part, '\0');
  while (size_t size = stream.Read(buffer.data(), part)) all.append(buffer, 0, size);
  return all;
}

}  // namespace

TEST(VornStream, GivesThePlainBundleWhateverIsStoredAndHoweverItIsRead) {
  std::string large(100000, 'x');
  std::string plain = AssetBundle::Pack({{"a", AssetBundle::Kind::Text, large}});
  ASSERT_NE(FileUtils::GetHash(plain) % 256, 0);
  // A key whose low byte is 0 changes nothing but the header.
  std::string zeroKey = plain + static_cast<char>(-31 * (FileUtils::GetHash(plain) % 256));
  // The added byte cancels the hash modulo 256: a low byte of 3 becomes 3 * 31 = 93, the byte is
  // -93 or 163, and 93 + 163 = 256 leaves 0.
  ASSERT_EQ(FileUtils::GetHash(zeroKey) % 256, 0);

  std::filesystem::path file = TestFolder() / "bundle";
  for (const std::string& bundle : {plain, zeroKey}) {
    std::string stored = FileUtils::Scramble(bundle);
    EXPECT_EQ(stored.substr(0, 4), "vorn");
    EXPECT_EQ(VornStream::ReadHeadHash(stored, 4), FileUtils::GetHash(bundle));
    EXPECT_EQ(stored.substr(8) == bundle.substr(8), bundle == zeroKey);
    for (const std::string& bytes : {stored, bundle}) {
      Files::Write(file, bytes);
      // Parts of 3 bytes split the 8 bytes of the header over several reads.
      for (size_t part : {3, 4096, 1 << 20}) EXPECT_EQ(ReadInParts(file, part), bundle);
    }
  }
  Files::Write(file, "vor");
  EXPECT_EQ(ReadInParts(file, 10), "vor");
  // The hash is stored with its highest byte first and read as signed: 0x80000001 is -2147483647.
  // The length 8 is given because the literal holds zeros.
  EXPECT_EQ(VornStream::ReadHeadHash(std::string_view("....\x80\0\0\x01", 8), 4), -2147483647);
}

TEST(FileUtils, HashesAsIfByteByByte) {
  std::string bytes;
  int32_t expected = 0;
  for (int i = 0; i < 3000; ++i) {
    EXPECT_EQ(FileUtils::GetHash(bytes), expected) << i;
    bytes += static_cast<char>(i * 7919 >> 3);
    // Unsigned arithmetic wraps where a signed overflow would be undefined.
    expected =
        static_cast<int32_t>(static_cast<uint32_t>(expected) * 31 + static_cast<uint8_t>(bytes.back()));
  }
  // A hash can be continued: that of the first 700 bytes is the start value for the rest.
  EXPECT_EQ(FileUtils::GetHash(std::string_view(bytes).substr(700), FileUtils::GetHash(bytes.substr(0, 700))),
            expected);
  EXPECT_EQ(FileUtils::ComputeHash("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(FileUtils, CopiesAFolderInItsStoredForm) {
  std::filesystem::path source = TestFolder() / "plain", copy = TestFolder() / "stored";
  Files::Write(source / "a/b.bundle", "12345678 and more");
  Files::Write(source / "a/notes.txt", "no");
  FileUtils::CopyDir(source, copy, {".txt"});
  EXPECT_EQ(*Files::Read(copy / "a/b.bundle"), FileUtils::Scramble("12345678 and more"));
  EXPECT_FALSE(Files::Exists(copy / "a/notes.txt"));
  EXPECT_THROW(FileUtils::CopyDir(source, copy), std::exception) << "nothing is written over";
  EXPECT_THROW(FileUtils::CopyDir(TestFolder() / "none", copy), std::exception);
}
