// Compressed bytes and archives. What comes from outside may claim to be small and grow without end, so
// everything that inflates has a limit.
#pragma once

#include <cstddef>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

class FileTask;

constexpr size_t kInflateLimit = size_t(512) << 20;

// A zlib stream (RFC 1950).
std::string Deflate(std::string_view bytes);
// None, with the reason in `error` when given, for a damaged or incomplete stream and for one that grows
// beyond the limit.
std::optional<std::string> Inflate(std::string_view bytes, size_t limit = kInflateLimit,
                                   std::string* error = nullptr);

// A zip archive opened for reading. One thread at a time may use it.
class ZipArchive {
 public:
  // None, without a log line, when there is no readable archive.
  static std::shared_ptr<ZipArchive> Open(const std::filesystem::path& file);
  ~ZipArchive();
  ZipArchive(const ZipArchive&) = delete;
  ZipArchive& operator=(const ZipArchive&) = delete;

  bool Has(const std::string& entry) const;  // by its exact name
  // The entry's inflated bytes. None when it is missing, damaged or too large, or the task was cancelled
  // meanwhile.
  std::optional<std::string> Read(const std::string& entry, size_t limit = kInflateLimit,
                                  const FileTask* task = nullptr) const;

 private:
  explicit ZipArchive(void* archive) : archive(archive) {}
  void* archive;
};
