// The server's list of all bundles. It counts only with the signature that lies beside it; see
// BundleSignature.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/values/Json.h"

struct AssetBundleMeta {
  std::string name;                 // also of its file, on the server and in the cache
  int32_t hashValue = 0;            // tells versions apart, and damage; anybody can make a file that has it
  int64_t size = 0;                 // of the file
  std::string sha256;               // of the file, in lower-case hexadecimal digits
  std::vector<std::string> deps;    // bundles that it needs, in this order
  std::vector<std::string> assets;  // the keys of what it holds
  bool operator==(const AssetBundleMeta& other) const {
    return hashValue == other.hashValue && size == other.size;
  }
  JSON_RECORD(AssetBundleMeta, name, hashValue, size, sha256, deps, assets)
};

struct AssetBundleJsonObject {
  int32_t type = 0, platform = 0;
  int64_t ResVersion = 0;
  std::vector<AssetBundleMeta> bundleLibList;
  JSON_RECORD(AssetBundleJsonObject, type, platform, ResVersion, bundleLibList)
};

class BundleManifest {
 public:
  // From the compressed text that the server gives. None, with the reason in `error`, when it can't be used.
  // Bundles whose names can't be file names are left out.
  static std::shared_ptr<const BundleManifest> Read(std::string_view compressed, std::string& error);
  explicit BundleManifest(AssetBundleJsonObject list);
  BundleManifest(const BundleManifest&) = delete;

  const AssetBundleJsonObject list;
  const AssetBundleMeta* Find(std::string_view bundle) const;
  // The first bundle that lists the asset; none when there is no such one.
  const AssetBundleMeta* HolderOf(std::string_view asset) const;

 private:
  using Index = std::unordered_map<std::string_view, const AssetBundleMeta*>;
  static const AssetBundleMeta* In(const Index& index, std::string_view key);
  Index byName, byAsset;
};
