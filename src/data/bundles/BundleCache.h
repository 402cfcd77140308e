// The bundles on this device: one file each, as it was served, and "hash.json" with the hash of each.
//
// A file is written before its hash is noted. If the game is killed in between, the next start finds a hash
// that isn't the server's, and fetches that one bundle again.
#pragma once

#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/bundles/BundleManifest.h"
#include "engine/files/FileWorker.h"

class BundleCache {
 public:
  // Whether a bundle's name, which comes from outside, can be that of a file here. One log line when not.
  static bool CanHold(const std::string& bundle);
  static std::filesystem::path FileOf(const std::string& bundle);

  // Reads "hash.json". False when there is none that can be used, or it is that of an older kind of bundles.
  static bool Open();
  // Whether the bundle stands here as the manifest has it. The content of a large one is checked only when it
  // is opened. Layouts and scripts are small: a damaged one would be missed just when the game shows it.
  static bool Has(const AssetBundleMeta& bundle);
  // For a cache without "hash.json": reads a file of the right size on the file worker, and succeeds when it
  // is what the manifest has. None when there is no such file.
  static std::shared_ptr<FileTask> Recover(const AssetBundleMeta& bundle);

  // Takes a bundle's file from somewhere, checks that it is what the manifest has, and writes it here; all on
  // the file worker.
  using Source = std::function<std::optional<std::string>()>;
  using Time = std::filesystem::file_time_type;
  struct Storing {
    std::shared_ptr<FileTask> task;
    std::string error;       // empty after a success
    bool isWritable = true;  // false for a full disk
    Time written;
  };
  static std::shared_ptr<Storing> Store(const AssetBundleMeta& bundle, Source source);
  static void SetHash(const std::string& bundle, int32_t hash) { hashes[bundle] = hash; }
  // A file whose content was checked in this run needs no second check until it is written again.
  static void SetChecked(const std::string& bundle, Time written) { checked[bundle] = written; }
  static std::optional<Time> Checked(const std::string& bundle);
  static void Save();

  // The hash of the plain bundle in these stored bytes.
  static int32_t HashOf(std::string_view stored);

 private:
  static bool IsGood(const std::filesystem::path& file, const AssetBundleMeta& bundle);
  static std::filesystem::path Folder();
  static std::filesystem::path HashFile();
  inline static Json hashes = Json::object();
  inline static std::map<std::string, Time> checked;  // when they were written
};
