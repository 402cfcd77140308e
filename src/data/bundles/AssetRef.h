// One asset of a bundle, shared by all who load it.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "data/bundles/Bundle.h"
#include "engine/values/Value.h"

class AssetRef : public Reference {
 public:
  // Keys of scripts carry a path, its folders joined with "@"; in its bundle the asset has the last part's
  // name.
  AssetRef(std::string key, std::string bundleName);
  ~AssetRef() override;  // gives the bundle back

  void Load(bool async);
  void Step();  // moves on; called once a frame while it isn't done
  // Calls back once, with none for a failure: now when it is done or must not wait, else as soon as it is
  // done.
  using Handler = std::function<void(const Value& asset)>;
  void Answer(Handler handler, bool async);

  bool IsDone() const { return loadState == LoadState::Loaded; }
  float Progress() const;  // 0 to 1
  const Value& Asset() const { return asset; }

  const std::string assetName;

 private:
  void Finish(bool async);
  void Keep(Value value);
  void Call(const Handler& handler);

  const std::string assetBundleName;
  std::shared_ptr<Bundle> bundle;
  LoadState loadState = LoadState::Init;
  Value asset;
  std::vector<Handler> completed;
  // Pictures that may wait are decoded by the file worker.
  std::shared_ptr<FileTask> task;
  std::shared_ptr<std::function<Value()>> prepared;
};
