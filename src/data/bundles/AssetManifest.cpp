/*
 * Answers which bundle holds an asset and where a file lies on the server, using the manifest that
 * Accept took last. InitRes announces that the assets can start, and InitBundles hands over to
 * BundleUpdate. Until a manifest has come, lookups give empty names, no dependencies and size 0.
 */
#include "data/bundles/AssetManifest.h"

#include "core/MsgDef.h"
#include "data/bundles/BundleUpdate.h"
#include "data/bundles/Version.h"
#include "engine/network/Http.h"
#include "engine/scene/Dispatcher.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraNetUtils.h"

void AssetManifest::InitRes() {
  Log::Info("initRes");
  Dispatcher::Send(MsgDef::MSG_ASSET_INITSUCCESS, {}, -1);
}

void AssetManifest::InitBundles() {
  Log::Info("获取 bundle");
  BundleUpdate::Start();
}

void AssetManifest::Accept(std::shared_ptr<const BundleManifest> list) {
  manifest = std::move(list);
  // The manifest must be replaced first, since the version is read from the new one.
  Version::resVersion = std::to_string(manifest->list.ResVersion);
}

const AssetBundleMeta* AssetManifest::Find(std::string_view bundle) {
  return manifest ? manifest->Find(bundle) : nullptr;
}

std::string_view AssetManifest::GetBundleName(std::string_view asset) {
  const AssetBundleMeta* bundle = manifest ? manifest->HolderOf(asset) : nullptr;
  return bundle ? std::string_view(bundle->name) : std::string_view();
}

std::vector<std::string> AssetManifest::GetDepAssets(std::string_view bundle) {
  const AssetBundleMeta* found = Find(bundle);
  return found ? found->deps : std::vector<std::string>();
}

int64_t AssetManifest::GetSize(std::string_view bundle) {
  const AssetBundleMeta* found = Find(bundle);
  return found ? found->size : 0;
}

std::string AssetManifest::GetHttpSourcePath() {
  return Concat("bundles/android/", Version::BUNDLE_VERSION, "/");
}

std::string AssetManifest::ServerAddress(std::string_view file) {
  std::string address = NuvraNetUtils::ServiceUrl(bundleServerManifestUrl);
  if (!address.ends_with('/')) address += '/';
  address += GetHttpSourcePath();
  std::string_view separator;
  // Each folder is encoded by itself, so the slashes between them stay. The separator is empty for
  // the first part only: "a/b" adds "a", then "/b".
  for (std::string_view part : Text::Split(file, '/')) {
    address.append(std::exchange(separator, "/")).append(PercentEncode(part));
  }
  return address;
}
