/*
 * Reads bundles from the device, checks their hashes, fetches bad ones anew and counts their uses.
 * Bundles::Load makes a bundle with its dependencies, and Begin queues it or, for a synchronous
 * load, reads it on the spot. Update starts queued bundles, and Step moves each one from reading
 * to Take, or through a download back to reading. Read can run on the file worker, so it works
 * only with the file and the arguments it is handed.
 */
#include "data/bundles/Bundle.h"

#include "data/bundles/AssetManifest.h"
#include "data/bundles/VornStream.h"
#include "engine/files/Files.h"
#include "engine/values/Log.h"

constexpr double kPause = 10;

Bundle::~Bundle() {
  for (auto& dep : deps) Bundles::Unload(dep);
}

Bundle::File Bundle::Known() const {
  const AssetBundleMeta* meta = AssetManifest::Find(name);
  std::optional<int32_t> hash;
  if (meta) hash = meta->hashValue;
  return {BundleCache::FileOf(name), hash, BundleCache::Checked(name)};
}

void Bundle::Load() {
  loadState = LoadState::LoadAssetBundle;
  // Shared with the task, so a cancelled one that still runs writes into its own Reading.
  auto begun = reading = std::make_shared<Reading>();
  task = FileWorker::Start([begun, file = Known()](const FileTask& self) {
    Read(file, *begun, &self);
    return true;
  });
}

void Bundle::Finish() {
  if (task) task->Cancel();
  task = nullptr;
  Reading now;
  // Reads from the start on the calling thread. If that fails, Take may begin a download, and the
  // bundle isn't done yet.
  Read(Known(), now);
  Take(now);
}

void Bundle::Step() {
  if (task && task->IsDone()) {
    task = nullptr;
    Take(*reading);
  } else if (download && download->IsDone()) {
    error = download->Error();
    download = nullptr;
    if (error.empty()) {
      Load();
    } else {
      FetchAnew();
    }
  }
}

void Bundle::Take(Reading& done) {
  assetBundle = std::move(done.bundle);
  error = std::move(done.error);
  if (assetBundle) {
    loadState = LoadState::Loaded;
    // The file's time is kept, so that the next reading of the unchanged file skips the hash.
    BundleCache::SetChecked(name, done.written);
    Log::Info("#bundle# Load: ", name, " url:", BundleCache::FileOf(name).native());
    return;
  }
  std::filesystem::path url = BundleCache::FileOf(name);
  if (Files::Exists(url)) {
    Log::Error("加载bundle失败:", url.native(), ": ", error);
  } else {
    Log::Error("加载bundle不存在:", url.native());
  }
  BundleCache::SetHash(name, 0);  // so that the next start fetches it if this one can't
  BundleCache::Save();
  FetchAnew();
}

void Bundle::FetchAnew() {
  const AssetBundleMeta* known = AssetManifest::Find(name);
  if (known && retryCount > 0) {
    --retryCount;
    loadState = LoadState::LoadAssetBundle;
    download = std::make_unique<BundleDownload>(*known);
  } else {
    // Out of tries, or unknown to the manifest: the bundle counts as done without content, so
    // those who wait get their answer. The tries are refilled for after the pause.
    loadState = LoadState::Loaded;
    retryCount = kRetries;
    nextTry = Time::UnscaledNow() + kPause;
  }
}

// Done includes failed; IsWhole asks whether the bundle and its dependencies were really opened.
bool Bundle::IsWholeDone() const {
  return IsDone() && std::all_of(deps.begin(), deps.end(), [](auto& dep) { return dep->IsDone(); });
}
bool Bundle::IsWhole() const {
  return assetBundle && std::all_of(deps.begin(), deps.end(), [](auto& dep) { return dep->assetBundle; });
}

float Bundle::Progress() const {
  return IsDone() ? 1 : reading ? reading->progress.load(std::memory_order_relaxed) : 0;
}

void Bundle::Read(const File& file, Reading& reading, const FileTask* task) {
  std::error_code missing;
  auto size = static_cast<size_t>(std::filesystem::file_size(file.path, missing));
  if (missing) {
    reading.error = "it is missing";
    return;
  }
  reading.written = std::filesystem::last_write_time(file.path, missing);
  bool isChecked = file.checked == reading.written;

  KUtils::VornStream stream(file.path);
  auto bytes = std::make_unique_for_overwrite<char[]>(size);
  int32_t found = 0;
  for (size_t done = 0; done < size;) {
    constexpr size_t kPart = 4 << 20;
    size_t part = task && task->IsCancelled() ? 0 : stream.Read(&bytes[done], std::min(kPart, size - done));
    if (part == 0) break;
    // Each part's hash continues from the one before. When reads are filled, a file of 10 MiB
    // comes in parts of 4, 4 and 2, with progress 0.4, 0.8 and 1.
    if (!isChecked) found = KUtils::FileUtils::GetHash({&bytes[done], part}, found);
    done += part;
    reading.progress.store(static_cast<float>(done) / static_cast<float>(size), std::memory_order_relaxed);
  }
  // The manifest's hash counts first, then the one the stream carries. With neither, wanted equals
  // found and the file passes this test.
  int32_t wanted = file.hash.value_or(stream.isEcode ? stream.hash : found);
  if (!isChecked && found != wanted) {
    reading.error = "it is damaged";
  } else {
    reading.bundle = AssetBundle::Open(std::move(bytes), size, reading.error);
  }
}

struct Bundles::State {
  ReferenceTable<Bundle> bundles;
  std::vector<std::shared_ptr<Bundle>> ready2Load, loading;
};

// Never destroyed, since assets that go at the end of the game still give theirs back.
Bundles::State& Bundles::The() {
  static auto* state = new State;
  return *state;
}

std::shared_ptr<Bundle> Bundles::Load(const std::string& name, bool async) {
  std::shared_ptr<Bundle> bundle = Find(name);
  if (!bundle) {
    bundle = std::make_shared<Bundle>(name);
    // Added before its dependencies are loaded, so bundles that depend on each other find it here
    // instead of recursing forever.
    The().bundles.Add(bundle);
    for (const std::string& dep : AssetManifest::GetDepAssets(name)) bundle->deps.push_back(Load(dep, async));
  }
  bundle->Retain();
  Begin(bundle, async);
  // The dependencies were retained once, when the bundle was made; here they are only started
  // again if need be.
  for (auto& dep : bundle->deps) Begin(dep, async);
  return bundle;
}

void Bundles::Begin(const std::shared_ptr<Bundle>& bundle, bool async) {
  if (!bundle->IsWorthTrying()) return;
  if (async) {
    if (bundle->loadState != LoadState::LoadAssetBundle) The().ready2Load.push_back(bundle);
    return;
  }
  bundle->Finish();
  auto& loading = The().loading;
  bool isWatched = std::find(loading.begin(), loading.end(), bundle) != loading.end();
  // Finish may have begun a download, which wants a Step once a frame.
  if (!bundle->IsDone() && !isWatched) loading.push_back(bundle);
}

void Bundles::Unload(const std::shared_ptr<Bundle>& bundle) {
  The().bundles.Release(bundle);
}
std::shared_ptr<Bundle> Bundles::Find(std::string_view name) {
  return The().bundles.Find(name);
}
void Bundles::Forget(std::string_view name) {
  The().bundles.Forget(name);
}

void Bundles::Update() {
  auto& [bundles, ready2Load, loading] = The();
  while (!ready2Load.empty() && loading.size() < MAX_LOAD_SIZE_PERFREME) {
    std::shared_ptr<Bundle> next = std::move(ready2Load.front());
    ready2Load.erase(ready2Load.begin());
    bool isNeeded = next->loadState != LoadState::LoadAssetBundle && next->IsWorthTrying();
    if (!isNeeded) continue;  // it was asked for twice
    next->Load();
    loading.push_back(std::move(next));
  }
  for (auto& bundle : loading) bundle->Step();
  std::erase_if(loading, [](auto& bundle) { return bundle->IsDone(); });
  DropUnused();
}

void Bundles::DropUnused(bool isShort) {
  The().bundles.DropUnused([](auto& bundle) { Log::Info("#bundle# UnLoad: ", bundle->name); }, isShort);
}

void Bundles::UnLoadAll() {
  // Bundles still in use live on through their users' pointers; the next Load finds none here and
  // makes a new one.
  The() = {};
}
