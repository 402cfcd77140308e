// Components by which scene objects load assets and keep them.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Component.h"

// Gives back the assets that its object uses, when the object goes.
class BundleRequire : public Component {
  COMPONENT(BundleRequire, Component, Init)
 public:
  void Init(const std::string& assetName) { requireAssets.push_back(assetName); }

 protected:
  void OnDestroy() override;

 private:
  std::vector<std::string> requireAssets;
};

struct AssetLoaderExt {
  // Keeps a loaded asset as long as the holder lives. Nothing when nobody has loaded it.
  static void Require(const std::string& assetName, SceneObject& holder);
};

// Shows another layout inside its object: <AutoLoader nodeFile="ResourceBar"/>
class AutoLoader : public Component {
  COMPONENT(AutoLoader, Component, nodeFile, RemoveNodeImmediate)
 public:
  std::string nodeFile;
  SceneObject* Node() const { return go; }
  void RemoveNodeImmediate();

 protected:
  void OnStart() override;

 private:
  Ref<SceneObject> go;
};

// The same, placed at its object's origin, and the asset is given back with the copy.
class LoadAsnycAssetByName : public Component {
  COMPONENT(LoadAsnycAssetByName, Component, assetName)
 public:
  std::string assetName;

 protected:
  void OnStart() override;
};
