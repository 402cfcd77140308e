/*
 * Finds a stored object by name, in a bundle or among the model templates, and places a copy of
 * it; the stored one stays as it is.
 */
#include "data/bundles/FigureAsset.h"

#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "engine/models/Models.h"

SceneObject* FigureAsset::Place(const std::string& name, SceneObject* parent) {
  SceneObject* stored = nullptr;
  const bool isBundled = AssetManifest::IsInBundle(name);
  if (isBundled) {
    // The callback fills a local variable that is read right afterwards, so it has to run before
    // this call returns.
    AssetLoader::LoadAsset<SceneObject>(
        name, [&](SceneObject* loaded) { stored = loaded; }, false);
  } else if (!name.empty()) {
    stored = Models::Template(name);
  }
  if (!stored) return nullptr;
  SceneObject* figure = stored->Copy(parent);
  figure->SetName(name);
  figure->SetLocalPosition({});
  if (isBundled) figure->GetOrAdd<BundleRequire>()->Init(name);
  return figure;
}
