// Bundle files as they are stored on the server, in the app package and in the cache:
//
//   "vorn" | key, 4 bytes, big-endian | the bundle's bytes from the 8th on, each XORed with the key's low
//   byte
//
// The key is the hash of the plain bundle. The first 8 bytes of every bundle are the same, so they aren't
// stored. A plain bundle file reads as it is.
#pragma once

#include <cstdint>
#include <filesystem>
#include <fstream>
#include <string>
#include <string_view>
#include <vector>

namespace KUtils {

class VornStream : public std::ifstream {
 public:
  // The header is read at once, so that reads may begin anywhere.
  explicit VornStream(const std::filesystem::path& file);

  // Up to so many bytes of the plain bundle, from where the stream stands. The number delivered.
  size_t Read(char* buffer, size_t count);

  // The big-endian number in these bytes from the offset on; 0 when there are too few.
  static int32_t ReadHeadHash(std::string_view bytes, size_t offset);

  int32_t hash = 0;
  bool isEcode = false;  // scrambled
};

struct FileUtils {
  // The hash by which bundles are told apart: for each byte, 31 times the hash so far plus the byte. `start`
  // is the hash of what went before.
  static int32_t GetHash(std::string_view data, int32_t start = 0);

  static void Decode(char* data, size_t length, int32_t key);
  static void EcodeData(std::string& data, int32_t key) { Decode(data.data(), data.size(), key); }
  // A plain bundle in its stored form.
  static std::string Scramble(std::string bundle);

  // Every file of the folder in its stored form, under its name in another folder, where it must not exist
  // yet. Extensions are given with their dot. Throws what std::filesystem throws.
  using Path = std::filesystem::path;
  static void CopyDir(const Path& source, const Path& destination,
                      const std::vector<std::string>& excluded = {}, bool withSubFolders = true);
  static void CopyDirWithNoEncode(const Path& source, const Path& destination,
                                  const std::vector<std::string>& excluded = {}, bool withSubFolders = true);

  static int32_t CalcFileHashValue(const Path& file, int64_t& size);
  // MD5 in lower-case hexadecimal digits; "" for nothing.
  static std::string ComputeHash(std::string_view bytes);
  static std::string ComputeSha256(std::string_view bytes);  // the same digits
  static std::string ComputeFileHash(const Path& file);
  static std::string ComputeContentHash(std::string_view text) { return ComputeHash(text); }
  static bool CompareFileWithHash(const Path& a, const Path& b);  // by SHA-1
};

}  // namespace KUtils
