// Which bundles there are, what they hold, and the update that brings this device's bundles up to the
// server's.
//
// InitBundles ends with "msg_bundle_initsuccess", when all bundles are here, or with "msg_bundle_initfail"
// after five failures in a row; it carries true when the device's storage is the reason. Meanwhile the
// loading panel shows CurrentSize of TotalSize: bundles while those that came with the app are looked through
// (step 4), megabytes while others are downloaded (step 5).
#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/LoadingProgress.h"
#include "data/bundles/BundleManifest.h"

// What the start-up tells the update, and hears of it. Whoever shows or reports it fills these in.
struct UpdateHooks {
  // Assets without which the game can't begin. The update ends only once they can be read.
  std::vector<std::string> needed;
  std::function<void(LoadingProgress step)> showStep = [](auto) {};
  std::function<void(const char* point)> passPoint = [](auto) {};  // of the start-up, for analytics
  std::function<void(const char* state)> setLoginState = [](auto) {};
};

class AssetManifest {
 public:
  // The bundle server's address.
  inline static std::string bundleServerManifestUrl, bundleServerUrl;
  inline static int bundle_version_cachebreaker = 1;

  static void InitRes();  // sends "MSG_ASSET_INITSUCCESS"
  static void InitBundles();
  // From now on this is what the server has.
  static void Accept(std::shared_ptr<const BundleManifest> list);
  static bool IsKnown() { return manifest != nullptr; }

  // The bundle that holds an asset; empty when none does, or no manifest has come yet. Valid until the next
  // manifest, as is what Find gives.
  static std::string_view GetBundleName(std::string_view asset);
  static bool IsInBundle(std::string_view asset) { return !GetBundleName(asset).empty(); }
  static std::vector<std::string> GetDepAssets(std::string_view bundle);
  static int64_t GetSize(std::string_view bundle);
  static const AssetBundleMeta* Find(std::string_view bundle);

  static float CurrentSize() { return std::min(totalSize, currentTotal); }
  static float TotalSize() { return totalSize; }

  static std::string GetHttpSourcePath();  // "bundles/android/140/"
  static std::string ServerAddress(std::string_view file);

  inline static UpdateHooks hooks;

 private:
  friend class BundleUpdate;
  inline static std::shared_ptr<const BundleManifest> manifest;
  inline static float totalSize = 0, currentTotal = 0;
};
