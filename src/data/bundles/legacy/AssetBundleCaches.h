// An older cache of bundles: files named by their hash, of two types.
//
// For tools that read such a cache. The game keeps its bundles in BundleCache.
#pragma once

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/files/AssetBundle.h"

class AssetBundleCaches {
 public:
  enum Type { Whole, Split };
  using CacheMap = std::map<std::string, std::string>;  // bundle to hash

  static AssetBundleCaches& instance();

  static std::filesystem::path cacheDir(int type);
  CacheMap& getCacheMap(int type) { return type == Split ? splitCacheMap : bundleCacheMap; }
  bool IsCached(const std::string& bundle, const std::string& hash, int type);
  // Empty while it isn't cached with this hash.
  std::filesystem::path GetCachePath(const std::string& bundle, const std::string& hash, int type);
  // On the file worker. It counts as cached from a later frame on.
  void WriteToCache(const std::string& bundle, const std::string& hash, std::string bytes, int type);

  static std::string BundleNameToFileName(const std::string& bundle);  // "/" is "__" there
  static std::string FileNameToBundleName(const std::string& file);

 private:
  static std::filesystem::path FileOf(const std::string& bundle, const std::string& hash, int type);
  CacheMap splitCacheMap, bundleCacheMap;
};

// Something that a routine waits for: co_await Until([&] { return operation.IsDone(); })
class AssetBundleOpertion {
 public:
  virtual ~AssetBundleOpertion() = default;
  virtual bool IsDone() = 0;
};

// A bundle out of that cache, as soon as it and what it depends on are there.
class AssetBundleLoadOperationFull : public AssetBundleOpertion {
 public:
  AssetBundleLoadOperationFull(std::string mainBundleName, std::vector<std::string> dependencies,
                               AssetBundleCaches& abCaches)
      : mainBundleName(std::move(mainBundleName)),
        dependencies(std::move(dependencies)),
        abCaches(abCaches) {}
  bool IsDone() override;
  const std::shared_ptr<const AssetBundle>& assetBundle() const { return ab; }

 private:
  std::string mainBundleName;
  std::vector<std::string> dependencies;
  AssetBundleCaches& abCaches;
  std::shared_ptr<const AssetBundle> ab;
};
