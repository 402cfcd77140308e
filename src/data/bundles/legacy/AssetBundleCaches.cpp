/*
 * Keeps files in two cache folders, with a map from bundle to hash for each, and opens a bundle
 * from there once its dependencies are cached too. WriteToCache writes the file on the worker and
 * enters it in the map afterwards; IsCached, GetCachePath and the load operation go by the map,
 * not by the disk.
 */
#include "data/bundles/legacy/AssetBundleCaches.h"

#include <algorithm>

#include "data/bundles/Bundle.h"
#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/scene/MainThread.h"
#include "engine/script/ScriptClass.h"

SCRIPT_CLASS(AssetBundleCaches, instance, IsCached, GetCachePath, WriteToCache, BundleNameToFileName,
             FileNameToBundleName)

static std::string Replaced(std::string text, std::string_view what, std::string_view by) {
  // The search goes on behind the inserted text, so a replacement that contains `what` can't make
  // it loop forever.
  for (size_t at = 0; (at = text.find(what, at)) != std::string::npos; at += by.size()) {
    text.replace(at, what.size(), by);
  }
  return text;
}

AssetBundleCaches& AssetBundleCaches::instance() {
  // Never destroyed, so the `this` held by work on the file worker stays valid until the program
  // ends.
  static auto* caches = new AssetBundleCaches;
  return *caches;
}

std::filesystem::path AssetBundleCaches::cacheDir(int type) {
  return Files::PersistentFolder() / "cache/assets" / (type == Split ? "split" : "bundle");
}

std::string AssetBundleCaches::BundleNameToFileName(const std::string& bundle) {
  return Replaced(bundle, "/", "__");
}
std::string AssetBundleCaches::FileNameToBundleName(const std::string& file) {
  return Replaced(file, "__", "/");
}

std::filesystem::path AssetBundleCaches::FileOf(const std::string& bundle, const std::string& hash,
                                                int type) {
  // Hash "abc" and bundle "ui/main" give "abc-ui__main", a single file name without subfolders.
  return cacheDir(type) / BundleNameToFileName(hash + "-" + bundle);
}

bool AssetBundleCaches::IsCached(const std::string& bundle, const std::string& hash, int type) {
  auto known = getCacheMap(type).find(bundle);
  return known != getCacheMap(type).end() && known->second == hash;
}

std::filesystem::path AssetBundleCaches::GetCachePath(const std::string& bundle, const std::string& hash,
                                                      int type) {
  return IsCached(bundle, hash, type) ? FileOf(bundle, hash, type) : "";
}

void AssetBundleCaches::WriteToCache(const std::string& bundle, const std::string& hash, std::string bytes,
                                     int type) {
  FileWorker::Start([=, this, file = FileOf(bundle, hash, type), bytes = std::move(bytes)](auto&) {
    if (!Files::Write(file, bytes)) return false;
    // The map is changed on the main thread only after the write succeeded; a failed write leaves
    // the earlier entry.
    MainThread::Post([=, this] { getCacheMap(type)[bundle] = hash; });
    return true;
  });
}

bool AssetBundleLoadOperationFull::IsDone() {
  if (ab) return true;
  auto& cached = abCaches.getCacheMap(AssetBundleCaches::Whole);
  bool isWhole =
      std::all_of(dependencies.begin(), dependencies.end(), [&](auto& name) { return cached.count(name); });
  auto known = cached.find(mainBundleName);
  // Dependencies only have to be cached; they aren't opened here. If opening the main bundle
  // fails, `ab` stays null and the next call tries again.
  if (!isWhole || known == cached.end()) return false;
  Bundle::Reading reading;
  Bundle::Read({abCaches.GetCachePath(mainBundleName, known->second, AssetBundleCaches::Whole), {}, {}},
               reading);
  ab = reading.bundle;
  return ab != nullptr;
}
