/*
 * Turns the server's compressed list into an index by bundle name and by asset. The keys and
 * pointers of both indexes point into the list itself, so it must neither change nor move once
 * they are built.
 */
#include "data/bundles/BundleManifest.h"

#include "data/bundles/BundleCache.h"
#include "engine/files/Zip.h"

std::shared_ptr<const BundleManifest> BundleManifest::Read(std::string_view compressed, std::string& error) {
  std::optional<std::string> text = Inflate(compressed, kInflateLimit, &error);
  if (!text) return nullptr;
  try {
    auto list = Json::parse(*text).get<AssetBundleJsonObject>();
    // Done before the constructor builds its indexes, since erasing moves the entries.
    std::erase_if(list.bundleLibList, [](auto& bundle) { return !BundleCache::CanHold(bundle.name); });
    return std::make_shared<BundleManifest>(std::move(list));
  } catch (const std::exception& fault) {
    error = fault.what();
    return nullptr;
  }
}

BundleManifest::BundleManifest(AssetBundleJsonObject theList) : list(std::move(theList)) {
  for (const AssetBundleMeta& bundle : list.bundleLibList) {
    if (!byName.emplace(bundle.name, &bundle).second) {
      // Read catches it and turns the whole list down.
      throw std::runtime_error(Concat("two bundles are called ", bundle.name));
    }
    // A key that is there already stays, so the first bundle in the list wins.
    for (const std::string& asset : bundle.assets) byAsset.emplace(asset, &bundle);
  }
}

const AssetBundleMeta* BundleManifest::In(const Index& index, std::string_view key) {
  auto found = index.find(key);
  return found == index.end() ? nullptr : found->second;
}
const AssetBundleMeta* BundleManifest::Find(std::string_view bundle) const {
  return In(byName, bundle);
}
const AssetBundleMeta* BundleManifest::HolderOf(std::string_view asset) const {
  return In(byAsset, asset);
}
