#include "data/bundles/AssetRef.h"

#include "data/bundles/Assets.h"

AssetRef::AssetRef(std::string key, std::string bundleName)
    : Reference(key), assetName(key.substr(key.rfind('@') + 1)), assetBundleName(std::move(bundleName)) {}

AssetRef::~AssetRef() {
  if (bundle) Bundles::Unload(bundle);
}

void AssetRef::Load(bool async) {
  loadState = LoadState::LoadAssetBundle;
  std::shared_ptr<Bundle> before = std::move(bundle);
  bundle = Bundles::Load(assetBundleName, async);
  if (before) Bundles::Unload(before);
  if (!async || bundle->IsWholeDone()) Finish();
}

void AssetRef::Step() {
  if (!IsDone() && bundle->IsWholeDone()) Finish();
}

void AssetRef::Finish() {
  const AssetBundle::Asset* found = bundle->IsWhole() ? bundle->assetBundle->Find(assetName) : nullptr;
  asset = found ? ReadAsset(bundle->assetBundle, *found) : Value();
  error = !bundle->IsWhole() ? "assetBundle == null" : asset.IsNone() ? "it can't be read" : "";
  loadState = LoadState::Loaded;
  std::vector<Handler> waiting = std::move(completed);
  completed.clear();
  for (Handler& handler : waiting) handler(asset);
}

void AssetRef::WhenDone(Handler handler) {
  if (IsDone()) return handler(asset);
  completed.push_back(std::move(handler));
}

// Most of the way is the bundle's.
float AssetRef::Progress() const {
  if (IsDone()) return 1;
  if (!bundle) return 0;
  float sum = bundle->Progress();
  for (auto& dep : bundle->deps) sum += dep->Progress();
  return 0.7f * sum / static_cast<float>(bundle->deps.size() + 1);
}
