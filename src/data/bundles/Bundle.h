// A bundle of the cache, open while its assets are used.
//
// It is checked against the manifest as it is read. One that is missing or damaged is fetched from the server
// anew, as long as that is worth a try; meanwhile it counts as loading.
#pragma once

#include <atomic>
#include <memory>
#include <string>
#include <vector>

#include "data/bundles/BundleDownload.h"
#include "data/bundles/Reference.h"
#include "engine/files/AssetBundle.h"
#include "engine/files/FileWorker.h"

enum class LoadState { Init, LoadAssetBundle, LoadAsset, Loaded, Unload };

class Bundle : public Reference {
 public:
  explicit Bundle(const std::string& name) : Reference(name) {}
  ~Bundle() override;  // gives back those that it depends on

  void Load();    // begins to read on the file worker
  void Finish();  // reads now, whatever has begun; what fails here is fetched anew for those who ask later
  void Step();    // moves on; called once a frame while it isn't done
  // For some seconds after a failure nobody tries again.
  bool IsWorthTrying() const { return !assetBundle && !download && Time::UnscaledNow() >= nextTry; }

  LoadState loadState = LoadState::Init;
  bool IsDone() const { return loadState == LoadState::Loaded; }
  // The same of it and all that it depends on.
  bool IsWholeDone() const;
  bool IsWhole() const;
  float Progress() const;
  std::string error;  // why there is no asset bundle
  std::shared_ptr<const AssetBundle> assetBundle;
  std::vector<std::shared_ptr<Bundle>> deps;

  struct File {
    std::filesystem::path path;
    std::optional<int32_t> hash;               // of its plain bytes; none: what its own header says
    std::optional<BundleCache::Time> checked;  // when it was written, as it was checked last
  };
  struct Reading {
    std::shared_ptr<const AssetBundle> bundle;
    std::string error;
    BundleCache::Time written;
    std::atomic<float> progress{0};
  };
  // Opens a stored bundle. A task that is cancelled meanwhile ends it early.
  static void Read(const File& file, Reading& reading, const FileTask* task = nullptr);

 private:
  File Known() const;
  void Take(Reading& done);
  void FetchAnew();

  static constexpr int kRetries = 3;
  int retryCount = kRetries;
  double nextTry = 0;
  std::shared_ptr<Reading> reading;
  std::shared_ptr<FileTask> task;
  std::unique_ptr<BundleDownload> download;
};

// All bundles in use.
class Bundles {
 public:
  static constexpr size_t MAX_LOAD_SIZE_PERFREME = 5;  // bundles that load at the same time

  // The bundle and those it depends on, with one use more of each.
  static std::shared_ptr<Bundle> Load(const std::string& name, bool async);
  static void Unload(const std::shared_ptr<Bundle>& bundle);
  static std::shared_ptr<Bundle> Find(std::string_view name);
  // Another file has come for it.
  static void Forget(std::string_view name);
  static void UnLoadAll();
  static void DropUnused(bool isShort = false);

  // Once a frame.
  static void Update();

 private:
  struct State;
  static State& The();
  static void Begin(const std::shared_ptr<Bundle>& bundle, bool async);
};
