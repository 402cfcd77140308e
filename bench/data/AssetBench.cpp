/*
 * Measures what bundles cost beyond reading their bytes, and what a frame costs while many assets
 * are loaded. The first two benchmarks open a bundle and read each asset in it, against a plain
 * read and unscrambling of the same file. The third puts the same bytes in the bundle cache, loads
 * every asset and then times the update done in each frame. Each benchmark runs in its own
 * process, so each writes the bundle file anew on first use.
 */
#include "bench/Ratio.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "data/bundles/VornStream.h"
#include "engine/files/Files.h"

namespace {

constexpr int kAssets = 2000;

Files::Path BundleFile() {
  static const Files::Path file = [] {
    std::vector<std::string> names, texts;
    for (int i = 0; i < kAssets; ++i) {
      names.push_back("asset" + std::to_string(i));
      // Lengths run from 500 to 6499 characters in a scattered order: asset 1 gets 500 + 7919 %
      // 6000 = 2419.
      texts.emplace_back(500 + i * 7919 % 6000, static_cast<char>('a' + i % 26));
    }
    std::vector<AssetBundle::Asset> assets;
    for (int i = 0; i < kAssets; ++i) assets.push_back({names[i], AssetBundle::Kind::Text, texts[i]});
    Files::Path path = std::filesystem::temp_directory_path() / "marchland_bench_bundle";
    Files::Write(path, KUtils::FileUtils::Scramble(AssetBundle::Pack(assets)));
    return path;
  }();
  return file;
}

void ReadAndUnscramble() {
  KUtils::VornStream stream(BundleFile());
  stream.seekg(0, std::ios::end);
  auto size = static_cast<size_t>(stream.tellg());
  stream.seekg(0);
  // Left without initial values, so that the base doesn't pay for zeroing memory that the read
  // fills anyway.
  auto bytes = std::make_unique_for_overwrite<char[]>(size);
  benchmark::DoNotOptimize(stream.Read(bytes.get(), size));
}

void OpenAndTakeAll(std::optional<BundleCache::Time> checked) {
  Bundle::Reading reading;
  Bundle::Read({BundleFile(), std::nullopt, checked}, reading);
  for (const AssetBundle::Asset& asset : reading.bundle->Assets()) {
    benchmark::DoNotOptimize(ReadAsset(reading.bundle, *reading.bundle->Find(asset.name)));
  }
}

}  // namespace

RATIO(OpeningABundleAndTakingItsAssetsToReadingIt, 1.5) {
  // Also builds the file, before any timing starts.
  auto written = std::filesystem::last_write_time(BundleFile());
  return MeasureRatio([&] { OpenAndTakeAll(written); }, ReadAndUnscramble, 101);
}

// A file that comes from an earlier run is checked as it is opened first.
RATIO(OpeningAndCheckingABundleToReadingIt, 3) {
  // Here the file is built in the first call of the work, which MeasureRatio leaves untimed.
  return MeasureRatio([] { OpenAndTakeAll(std::nullopt); }, ReadAndUnscramble, 101);
}

// Assets in use are looked at when something happens to them, not in every frame.
RATIO(FrameWith2000LiveAssetsToOneUnheardMessage, 8) {
  Files::SetPersistentFolder(std::filesystem::temp_directory_path() / "marchland_bench");
  AssetBundleJsonObject list;
  AssetBundleMeta& bundle = list.bundleLibList.emplace_back();
  bundle.name = "live";
  for (int i = 0; i < kAssets; ++i) bundle.assets.push_back("asset" + std::to_string(i));
  std::string stored = *Files::Read(BundleFile());
  // The manifest is made from this list, so the name, assets and hash must be in it before Accept.
  bundle.hashValue = KUtils::VornStream::ReadHeadHash(stored, 4);
  Files::Write(BundleCache::FileOf("live"), stored);
  AssetManifest::Accept(std::make_shared<BundleManifest>(list));
  int loaded = 0;
  for (const std::string& asset : list.bundleLibList[0].assets) {
    AssetLoader::LoadAsset<TextAsset>(
        asset, [&](const auto& text) { loaded += text != nullptr; }, false);
  }
  // Counts just those assets whose callback has run by now. A figure far above the limit marks the
  // run as failed, since frames without all the assets would look cheap.
  if (loaded != kAssets) return 1e9;

  constexpr int kFrames = 10'000;
  return MeasureRatio(
      [] {
        for (int i = 0; i < kFrames; ++i) AssetLoader::UpdateBundle();
      },
      [] {
        for (int i = 0; i < kFrames; ++i) Dispatcher::Send("nobody hears it");
      });
}
