/*
 * Carries one asset from its bundle to the handlers that wait for it. Load asks for the bundle,
 * and once that is complete Load or Step calls Finish, which reads the asset at once or hands it
 * to the file worker. Keep stores the value and answers. A failure also ends in Loaded, with an
 * empty value.
 */
#include "data/bundles/AssetRef.h"

#include "data/bundles/Assets.h"
#include "engine/values/Log.h"

AssetRef::AssetRef(std::string key, std::string bundleName)
    : Reference(key), assetName(key.substr(key.rfind('@') + 1)), assetBundleName(std::move(bundleName)) {}

AssetRef::~AssetRef() {
  if (bundle) Bundles::Unload(bundle);
}

void AssetRef::Load(bool async) {
  // An empty result doesn't count as here, so loading again after a failure tries anew.
  bool isHere = IsDone() && !asset.IsNone();
  bool isComing = async && (loadState == LoadState::LoadAssetBundle || loadState == LoadState::LoadAsset);
  if (isHere || isComing) return;
  loadState = LoadState::LoadAssetBundle;
  // The new use is taken before the old one is given back, so the count can't drop to zero in
  // between.
  std::shared_ptr<Bundle> before = std::exchange(bundle, Bundles::Load(assetBundleName, async));
  if (before) Bundles::Unload(before);
  if (bundle->IsWholeDone()) Finish(async);
}

void AssetRef::Step() {
  if (loadState == LoadState::LoadAssetBundle && bundle->IsWholeDone()) Finish(true);
  if (loadState == LoadState::LoadAsset && task->IsDone()) Keep(task->IsSuccess() ? (*prepared)() : Value());
}

void AssetRef::Finish(bool async) {
  const AssetBundle::Asset* found = bundle->IsWhole() ? bundle->assetBundle->Find(assetName) : nullptr;
  if (!found && bundle->IsWhole()) Log::Error("the bundle ", assetBundleName, " has no ", assetName);
  if (!found || !async || !(CanPrepare(found->kind) || found->kind == AssetBundle::Kind::Sound)) {
    Keep(found ? ReadAsset(bundle->assetBundle, *found) : Value());
    return;
  }
  loadState = LoadState::LoadAsset;
  prepared = std::make_shared<AssetMaker>();
  // The task holds its own share of prepared and of the bundle that found points into, so both
  // outlive a cancelled load.
  task = FileWorker::Start([to = prepared, from = bundle->assetBundle, found](const FileTask&) {
    *to = PrepareAsset(from, *found);
    return true;
  });
}

void AssetRef::Keep(Value value) {
  if (task) task->Cancel();
  task = nullptr;
  prepared = nullptr;
  asset = std::move(value);
  loadState = LoadState::Loaded;
  for (const Handler& handler : std::exchange(completed, {})) Call(handler);
}

void AssetRef::Answer(Handler handler, bool async) {
  if (IsDone() || !async) {
    Call(handler);
  } else {
    completed.push_back(std::move(handler));
  }
}

void AssetRef::Call(const Handler& handler) {
  try {
    handler(IsDone() ? asset : Value());
  } catch (const std::exception& error) {
    Log::Error("what ", name, " was loaded for failed: ", error.what());
  }
}

// Most of the way is the bundle's.
float AssetRef::Progress() const {
  if (IsDone()) return 1;
  float sum = bundle->Progress();
  for (auto& dep : bundle->deps) sum += dep->Progress();
  // With one dependency, the bundle read and the other half read, this is 0.7 * 1.5 / 2 = 0.525.
  return 0.7f * sum / static_cast<float>(bundle->deps.size() + 1);
}
