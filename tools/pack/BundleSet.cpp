/*
 * Collects assets into named bundles, then writes these with a signed manifest for the server and
 * a smaller package for the app. Assets and connections have to be in place before Write, which
 * only reads them. The bundles are kept in a sorted map, so the manifest lists them in the same
 * order whatever order they were added in.
 */
#include "BundleSet.h"

#include <algorithm>

#include "ContentPacker.h"
#include "data/bundles/BundleManifest.h"
#include "data/bundles/BundleSignature.h"
#include "data/bundles/VornStream.h"
#include "engine/files/Zip.h"

namespace fs = std::filesystem;

void BundleSet::Connect(const std::string& bundle, const std::string& needed) {
  std::vector<std::string>& deps = bundles[bundle].deps;
  bool isKnown = std::find(deps.begin(), deps.end(), needed) != deps.end();
  // Bundles that needed each other would never be unloaded. What one then lacks is loaded when it is asked
  // for.
  if (!isKnown && !Needs(needed, bundle)) deps.push_back(needed);
}

// Follows the dependencies to any depth and counts a bundle as needing itself, so Connect refuses
// that as well. The recursion ends because Connect never lets a circle arise.
bool BundleSet::Needs(const std::string& bundle, const std::string& other) const {
  if (bundle == other) return true;
  auto found = bundles.find(bundle);
  if (found == bundles.end()) return false;
  const std::vector<std::string>& deps = found->second.deps;
  return std::any_of(deps.begin(), deps.end(), [&](auto& dep) { return Needs(dep, other); });
}

void BundleSet::BuildIn(const std::string& bundle, const std::string& key) {
  // The asset is copied from the bundle, so it must have been added before.
  for (const Asset& asset : bundles[bundle].assets) {
    if (asset.key == key) builtIn.push_back(asset);
  }
}

void BundleSet::Check(std::vector<std::string>& faults) const {
  std::map<std::string, fs::path> files;
  for (const auto& [name, bundle] : bundles) {
    for (const Asset& asset : bundle.assets) {
      // emplace keeps the first file of a key, so each later one is reported against it, across
      // all bundles.
      auto [known, isNew] = files.emplace(asset.key, asset.file);
      if (isNew) continue;
      faults.push_back(asset.file.string() + ": " + known->second.string() + " has the same name");
    }
  }
}

std::string BundleSet::Pack(const std::vector<Asset>& assets) {
  std::vector<AssetBundle::Asset> parts;
  for (const Asset& asset : assets) {
    std::string_view name = asset.key;
    // Without an "@" rfind gives npos, and adding 1 wraps to 0, which keeps the whole key. "a@b"
    // becomes "b".
    parts.push_back({name.substr(name.rfind('@') + 1), asset.kind, asset.bytes});
  }
  return AssetBundle::Pack(std::move(parts));
}

void BundleSet::Write(const fs::path& served, const fs::path& packaged, const SigningKey& key) const {
  AssetBundleJsonObject list;
  for (const auto& [name, bundle] : bundles) {
    // The hash, size and checksum below are taken from the scrambled bytes, since those are what
    // is served.
    std::string stored = KUtils::FileUtils::Scramble(Pack(bundle.assets));
    AssetBundleMeta& meta = list.bundleLibList.emplace_back();
    meta.name = name;
    meta.hashValue = KUtils::VornStream::ReadHeadHash(stored, 4);
    meta.size = static_cast<int64_t>(stored.size());
    meta.sha256 = KUtils::FileUtils::ComputeSha256(stored);
    meta.deps = bundle.deps;
    for (const Asset& asset : bundle.assets) meta.assets.push_back(asset.key);
    ContentPacker::WriteFile(served / "assets" / name, stored);
  }
  // Bundles left from an earlier packing are removed, as their names are no longer in the set.
  for (const auto& file : fs::directory_iterator(served / "assets")) {
    if (!bundles.count(file.path().filename().string())) fs::remove(file);
  }
  // Equal content has an equal number, on whatever machine it was packed.
  list.ResVersion = static_cast<uint32_t>(KUtils::FileUtils::GetHash(ToJson(list))) % 1000000;
  const std::string manifest = Deflate(ToJson(list));
  // The signature covers the compressed bytes exactly as they are served.
  ContentPacker::WriteFile(served / "manifest.bin", manifest);
  ContentPacker::WriteFile(served / "manifest.sig", key.Sign(manifest));
  ContentPacker::WriteFile(packaged / BundleSignature::kKeyFile, key.PublicKey());
  ContentPacker::WriteFile(packaged / "built-in", Pack(builtIn));
}
