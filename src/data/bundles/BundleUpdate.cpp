/*
 * Runs the update as a routine spread over many frames: it fetches the signed manifest, finds what
 * the cache lacks, downloads that and opens the bundles needed at the start. Run starts the chain
 * and tells the result in one message; TryAgainAndAgain repeats Attempt, which does the work. The
 * routines hand their result up through a pointer to the outcome, which stays Failed unless a
 * later step sets it. Progress goes into the two totals of AssetManifest, and retryCount is shared
 * by the attempts.
 */
#include "data/bundles/BundleUpdate.h"

#include <deque>

#include "core/ErrorHandle.h"
#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "data/bundles/BundleSignature.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/scene/Dispatcher.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraSettings.h"

namespace {

constexpr float kMegabyte = 1 << 20;
// Downloads on their way at the same time: most bundles are small, and one after the other would each wait
// for the way to the server, and for the frame that asks for the next.
constexpr int kAtOnce = 4;
constexpr std::chrono::seconds kManifestStall{10};  // each attempt; the player waits for all of them

// The store's archive beside an Android app, with bundles in it.
std::shared_ptr<ZipArchive> GetObbFile() {
  Files::Path folder = Files::ExternalFolder();
  if (folder.empty()) return nullptr;
  std::string name = Concat("main.", NuvraSettings::androidVersionCode, ".", NuvraSettings::package, ".obb");
  Files::Path file = folder / "Android/obb" / NuvraSettings::package / name;
  Log::Warning("#OBB path:", file.native());
  auto archive = ZipArchive::Open(file);
  if (!archive) Log::Warning("#OBB path not exists");
  return archive;
}

}  // namespace

void BundleUpdate::Start() {
  // The old run is stopped before the count is reset, since both would use the same count and
  // totals.
  running.Stop();
  retryCount = 0;
  running = Routines::Start(nullptr, Run());
}

Routine BundleUpdate::Run() {
  Outcome outcome = Outcome::Failed;
  // An exception from any routine below ends up here, so that the listeners still get a message of
  // failure.
  try {
    co_await TryAgainAndAgain(&outcome);
  } catch (const std::exception& error) {
    Log::Error("the update of the bundles failed: ", error.what());
    outcome = Outcome::Failed;
  }
  if (outcome == Outcome::Whole) {
    Dispatcher::Send(MsgDef::MSG_BUNDLE_INITSUCCESS, {}, -1);
  } else {
    Log::Warning("load bundle version fail", retryCount);
    MsgDef::MSG_BUNDLE_INITFAIL.Send(outcome == Outcome::DiskFull, -1);
  }
}

Routine BundleUpdate::TryAgainAndAgain(Outcome* outcome) {
  const UpdateHooks& hooks = AssetManifest::hooks;
  while (true) {
    *outcome = Outcome::Failed;
    co_await Attempt(outcome);
    if (*outcome == Outcome::Whole) break;
    // A full disk or an unreadable bundle ends it at once. Otherwise the waits are 1, 2, 3 and 4
    // seconds, and the fifth failure in a row gives up; a bundle that arrives sets the count back
    // to 0.
    if (*outcome != Outcome::Failed || retryCount > RETRY_LOAD_VERSION_COUNT) co_return;
    ++retryCount;
    hooks.setLoginState("ReTryGetAsset");
    co_await Seconds(static_cast<float>(retryCount));
  }
  hooks.passPoint("downloading_complete");
}

Routine BundleUpdate::Attempt(Outcome* outcome) {
  const UpdateHooks& hooks = AssetManifest::hooks;
  float &total = AssetManifest::totalSize, &current = AssetManifest::currentTotal;
  Manifest manifest;
  co_await FetchManifest(&manifest);
  if (!manifest) co_return;
  bool hasNews = !AssetManifest::IsKnown();  // until now only what is built into the app was used
  AssetManifest::Accept(manifest);

  hooks.showStep(LoadingProgress::COPY_FILE);
  hooks.passPoint("parse_asset_start");
  co_await NextFrame();  // the list took most of this one
  if (retryCount > 0) {  // what the last attempt has stored may still be on its way to the disk
    // The empty task is done when the worker has come past the work queued before it, which rests
    // on tasks being taken in order. Open would otherwise read "hash.json" before the last Save
    // has reached it.
    auto earlier = FileWorker::Start([](auto&) { return true; });
    while (!earlier->IsDone()) co_await NextFrame();
  }
  if (!BundleCache::Open()) co_await TakeShippedBundles(manifest);
  hooks.passPoint("parse_asset_complete");

  hooks.showStep(LoadingProgress::DOWNLOAD);
  total = current = 0;
  // The pointers lead into the manifest's list, which the local `manifest` keeps alive across the
  // frames.
  std::vector<const AssetBundleMeta*> missing;
  constexpr int kLooksAtOnce = 30;  // small files are read for it
  int looks = 0;
  float megabytes = 0;  // told at once, or the total would grow before the player's eyes
  for (const AssetBundleMeta& bundle : manifest->list.bundleLibList) {
    if (++looks % kLooksAtOnce == 0) co_await NextFrame();
    if (BundleCache::Has(bundle)) continue;
    missing.push_back(&bundle);
    megabytes += static_cast<float>(bundle.size) / kMegabyte;
  }
  total = megabytes;
  std::deque<std::unique_ptr<BundleDownload>> coming;
  // Downloads that are being checked and stored don't count, so `coming` can hold more than
  // kAtOnce.
  auto onTheirWay = [&] {
    return std::ranges::count_if(coming, [](auto& download) { return !download->HasArrived(); });
  };
  size_t asked = 0;
  // Downloads are asked for and taken off in the order of `missing`, so the front of `coming` is
  // the one for this bundle. If the second arrives before the first, a fifth is started, and the
  // second waits in the queue until its turn.
  for (const AssetBundleMeta* bundle : missing) {
    const float before = current;
    while (true) {
      while (asked < missing.size() && onTheirWay() < kAtOnce) {
        coming.push_back(std::make_unique<BundleDownload>(*missing[asked++]));
      }
      int64_t received = 0;
      for (auto& download : coming) {
        download->IsDone();  // moves on
        received += download->ReceivedBytes();
      }
      if (coming.front()->IsDone()) break;
      // `before` holds the finished bundles, the rest is under way: 2 megabytes done, with 1 and
      // 0.5 received by two downloads, shows 3.5.
      current = before + static_cast<float>(received) / kMegabyte;
      co_await NextFrame();
    }
    const std::unique_ptr<BundleDownload> download = std::move(coming.front());
    coming.pop_front();
    if (!download->Error().empty()) {
      Log::Warning("下载更新文件失败：", download->Url());
      // Otherwise the outcome stays Failed and the attempt is repeated. Bundles whose hash is
      // noted by then are passed over by Has.
      if (!download->IsWorthRepeating()) *outcome = Outcome::DiskFull;
      co_return;
    }
    // Drops the share of the others for a moment, but no frame passes before the next round adds
    // it again.
    current = before + static_cast<float>(bundle->size) / kMegabyte;
    retryCount = 0;
    hasNews = true;
  }
  if (hasNews) {
    AssetLoader::ClearData();
    Layout::Renew();
    SpriteLibrary::Renew();
  }
  co_await OpenNeeded(outcome);
}

Routine BundleUpdate::OpenNeeded(Outcome* outcome) {
  std::vector<std::string> names;  // with all that they depend on
  auto add = [&](std::string_view name) {
    if (std::find(names.begin(), names.end(), name) == names.end()) names.emplace_back(name);
  };
  for (const std::string& asset : AssetManifest::hooks.needed) add(AssetManifest::GetBundleName(asset));
  // By index, since `add` lengthens the list while it is walked, which brings in the dependencies
  // of dependencies. Names already there aren't added again, so two bundles that need each other
  // end the walk too.
  for (size_t i = 0; i < names.size(); ++i) {
    for (const std::string& dep : AssetManifest::GetDepAssets(names[i])) add(dep);
  }
  *outcome = Outcome::Whole;
  std::vector<std::shared_ptr<Bundle>> bundles;
  // Loading is begun for the whole list before the first wait, so that the bundles needn't wait
  // for one another to start.
  for (const std::string& name : names) bundles.push_back(Bundles::Load(name, true));
  for (auto& bundle : bundles) {
    while (!bundle->IsDone()) co_await NextFrame();
    // The loop goes on after a failure, because each Load has to be matched by its Unload.
    if (!bundle->assetBundle) *outcome = Outcome::Unreadable;
    Bundles::Unload(bundle);
  }
}

Routine BundleUpdate::FetchManifest(Manifest* manifest) {
  AssetManifest::hooks.passPoint("downloading_start");
  std::string url = AssetManifest::ServerAddress("manifest.bin");
  Log::Info("获取manifest：", url);
  HttpOptions options;
  options.stall = kManifestStall;
  HttpRequest request = HttpRequest::Get(url, options);
  // Both requests are on their way before the wait, so it lasts as long as the slower one.
  HttpRequest signature = HttpRequest::Get(AssetManifest::ServerAddress("manifest.sig"), options);
  while (!request.IsDone() || !signature.IsDone()) co_await NextFrame();
  std::string error = request.Error();
  // The signature is checked over the bytes as received, before they are inflated or parsed. An
  // error of the manifest's own request is the one that gets reported.
  if (error.empty() && !signature.IsSuccess()) {
    error = "it comes without its signature: " + signature.Error();
  } else if (error.empty() && !BundleSignature::IsGenuine(request.Body(), signature.Body())) {
    error = "it isn't signed by who made this app";
  }
  if (error.empty()) *manifest = BundleManifest::Read(request.Body(), error);
  for (const std::string& asset : AssetManifest::hooks.needed) {
    // Once one needed asset is missing the manifest is dropped, so the error names the first one
    // that it lacks.
    if (!*manifest || (*manifest)->HolderOf(asset)) continue;
    error = Concat("it lacks ", asset);
    *manifest = nullptr;
  }
  if (*manifest) co_return;
  ErrorHandleManager::HandleGlobalError({ErrorHandle::BUNDLE, Concat(url, "::", error)});
  Log::Info("getbundleManifestFail");
}

Routine BundleUpdate::TakeShippedBundles(Manifest manifest) {
  // Counts bundles here, not megabytes; Attempt sets both totals to 0 before the downloads.
  AssetManifest::totalSize = static_cast<float>(manifest->list.bundleLibList.size());
  AssetManifest::currentTotal = 0;
  std::shared_ptr<ZipArchive> archive = GetObbFile();
  for (const AssetBundleMeta& bundle : manifest->list.bundleLibList) {
    ++AssetManifest::currentTotal;
    // A file already in the cache goes first, then the archive, then the packaged folder. What
    // none of them has gets no hash, and is downloaded later.
    if (auto recovered = BundleCache::Recover(bundle)) {
      while (!recovered->IsDone()) co_await NextFrame();
      if (recovered->IsSuccess()) {
        BundleCache::SetHash(bundle.name, bundle.hashValue);
        continue;
      }
    }
    // The task holds the archive and a copy of the name, so both last until the worker has read
    // them.
    auto storing = BundleCache::Store(bundle, [archive, name = bundle.name] {
      if (archive && archive->Has(name)) return archive->Read(name);
      return Files::Read(Files::PackagedFolder() / "assets" / name);
    });
    while (!storing->task->IsDone()) co_await NextFrame();
    if (storing->error.empty()) BundleCache::SetHash(bundle.name, bundle.hashValue);
    if (!storing->isWritable) break;
  }
  // Written once at the end. A run that is killed before this finds no usable table next time, but
  // Recover takes up the files already stored.
  BundleCache::Save();
}
