/*
 * Lets scene objects load layouts and hold on to assets. A load or a Require counts as one use.
 * BundleRequire::OnDestroy releases one use for each name that Init has listed, so a name listed
 * twice is released twice.
 */
#include "data/bundles/AssetComponents.h"

#include "core/ExtraMethods.h"
#include "data/bundles/AssetLoader.h"

REGISTER_COMPONENT(BundleRequire)
REGISTER_COMPONENT(AutoLoader)
REGISTER_COMPONENT(LoadAsnycAssetByName)

void BundleRequire::OnDestroy() {
  for (const std::string& asset : requireAssets) AssetLoader::UnloadAsset(asset);
}

void AssetLoaderExt::Require(const std::string& assetName, SceneObject& holder) {
  auto asset = AssetLoader::GetAssetByName(assetName);
  if (!asset) return;
  // Adds the use that the holder's BundleRequire later releases; one without the other would upset
  // the count.
  asset->Retain();
  holder.GetOrAdd<BundleRequire>()->Init(assetName);
}

void AutoLoader::OnStart() {
  if (go || nodeFile.empty()) return;
  AssetLoader::LoadAsset<SceneObject>(
      nodeFile, [this](SceneObject* stored) { go = stored ? stored->Copy(object) : nullptr; }, false);
}

void AutoLoader::RemoveNodeImmediate() {
  if (go) go->DestroyNow();
  go = nullptr;
}

void LoadAsnycAssetByName::OnStart() {
  if (assetName.empty()) return;
  auto show = [this](SceneObject* stored) {
    if (!stored) return;
    SceneObject* copy = stored->Copy(object);
    ExtraMethods::Reset(*copy);
    copy->GetOrAdd<BundleRequire>()->Init(assetName);
  };
  AssetLoader::LoadAsset<SceneObject>(assetName, show, false);
}
