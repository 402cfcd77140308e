// JSON shapes of earlier bundle layouts, and their settings.
//
// For tools that read bundles of earlier versions, and for the rest of this folder.
#pragma once

#include <filesystem>
#include <map>

#include "data/bundles/BundleManifest.h"
#include "engine/files/Files.h"

// Only `cdn_url` can change at run time; it is empty until set, and shared by the whole program.
// The paths have no slash at either end, so whoever joins them adds it.
struct AssetBundleDef {
  inline static std::string cdn_url;
  static constexpr int MAX_DOWNLOAD_THREAD = 1;
  static constexpr int RETRY_COUNT = 3;
  static constexpr char ROOT_PATH[] = "StreamingAssets/AssetBundles/android";
  static constexpr char ResManifestPath[] = "assets/manifest.json";
  static constexpr char SplitResManifestPath[] = "split/manifest.json";
  static constexpr char BundleVersionPath[] = "bundle/version.json";
  // With its dot, so it is appended to a name directly.
  static constexpr char Bundle_FILE_SUFFIX[] = ".ab";
  static constexpr char ManifestFileName[] = "manifest.txt";
  // ROOT_PATH without its first folder.
  static std::string GetAssetBundlesPath() { return "AssetBundles/android"; }
};

// One patch with its bundles. `bundleLib` holds a single AssetBundleMeta for each key.
struct AssetBundlePatchObject {
  int patch = 0, bVer = 0;
  std::string gVer;
  int platform = 0;
  std::map<std::string, AssetBundleMeta> bundleLib;
  JSON_RECORD(AssetBundlePatchObject, patch, bVer, gVer, platform, bundleLib)
};

struct AssetBundlePatchVersion {
  std::vector<AssetBundlePatchObject> patchs;
  JSON_RECORD(AssetBundlePatchVersion, patchs)
};

// Version lists under two kinds of lookup: `dic` needs one key to reach a list, `cfg` needs two.
// Look them up with find, since operator[] would add an empty list for an unknown key.
struct AssetBundleVersionObject {
  struct AssetbundleVersion {
    // Version 0 with crc 0 is also what an entry holds that was never filled.
    int version = 0;
    uint32_t crc = 0;
    JSON_RECORD(AssetbundleVersion, version, crc)
  };
  struct AssetbundleVersionList {
    AssetbundleVersion newVersion;
    std::vector<AssetbundleVersion> oldVersions;
    JSON_RECORD(AssetbundleVersionList, newVersion, oldVersions)
  };
  int maxBundleVersion = 0;
  std::string maxGameVersion, maxPackVersion;
  std::map<std::string, AssetbundleVersionList> dic;
  std::map<std::string, std::map<std::string, AssetbundleVersionList>> cfg;
  JSON_RECORD(AssetBundleVersionObject, maxBundleVersion, maxGameVersion, maxPackVersion, dic, cfg)
};

// Small files of features, by name.
struct FileUtils {
  static std::filesystem::path CacheFileDir(const std::string& name) {
    std::filesystem::path folder = Files::PersistentFolder() / "cache" / name;
    // Asking for the path already creates the folder, so a file can be written there right away.
    Files::CreateFolder(folder);
    return folder;
  }
  static std::filesystem::path CacheFilePath(const std::string& name, const std::string& fileName) {
    // The name comes without an extension: "mail" and "list" give cache/mail/list.json in the
    // persistent folder. The file itself isn't created.
    return CacheFileDir(name) / (fileName + ".json");
  }
  static bool IsFileExists(const std::filesystem::path& file) { return Files::Exists(file); }
};
