#include <gmock/gmock.h>

#include "data/bundles/legacy/AssetBundleCaches.h"
#include "data/bundles/legacy/AssetDownload.h"
#include "data/bundles/legacy/CoroutineSystem.h"
#include "data/bundles/legacy/ResourceDB.h"
#include "engine/scene/MainThread.h"
#include "tests/data/BundleFixture.h"

using testing::ElementsAre;

using LegacyAssetsTest = BundleFixture;

TEST_F(LegacyAssetsTest, DownloadsAnswerInAnyCase) {
  Files::Write(served / "note.txt", "hello");
  AssetManifest::bundleServerManifestUrl = NuvraSettings::updateUrl;
  auto* system = SceneObject::Create("downloads")->Add<CoroutineSystem>();
  SceneObject::Create("another")->Add<CoroutineSystem>();
  EXPECT_EQ(CoroutineSystem::Instance(), system);
  std::vector<DownLoadResponse> answers;
  auto hear = [&](const DownLoadResponse& response) { answers.push_back(response); };
  system->SyncDownload(AssetManifest::ServerAddress("note.txt"), hear, {"a", DownLoadType::TXT});
  RunUntil([&] { return answers.size() == 1; });
  EXPECT_EQ(answers[0].result, 1);
  EXPECT_EQ(answers[0].data.ToText(), "hello");
  EXPECT_EQ(answers[0].headers["content-length"], "5");
  system->SyncDownload(AssetManifest::ServerAddress("none"), hear, {"b", DownLoadType::TXT});
  RunUntil([&] { return answers.size() == 2; });
  EXPECT_EQ(answers[1].result, 0);
  EXPECT_EQ(answers[1].tag, "b");
}

TEST_F(LegacyAssetsTest, ABrokenDownloadIsDoneAgainWhole) {
  Files::Write(served / "large", std::string(100'000, 'x') + "end");
  Files::Write(TestFolder() / "saved", std::string(40'000, 'x'));
  AssetManifest::bundleServerManifestUrl = NuvraSettings::updateUrl;
  AutoDownload queue;
  queue.Add(AssetManifest::ServerAddress("large"), TestFolder() / "saved");
  queue.Add(AssetManifest::ServerAddress("large"), TestFolder() / "saved");
  queue.Start();
  RunUntil([&] {
    queue.Step();
    return queue.state != AutoDownload::Downloading;
  });
  EXPECT_EQ(queue.state, AutoDownload::Done);
  EXPECT_EQ(Files::Read(TestFolder() / "saved"), Files::Read(served / "large"));

  DownloadVersions::set("large", "3");
  DownloadVersions::Save();
  DownloadVersions::Clear();
  DownloadVersions::Load();
  EXPECT_EQ(DownloadVersions::get("large"), "3");
}

TEST_F(LegacyAssetsTest, TheOldCacheKnowsFilesByTheirHash) {
  AssetBundleCaches& caches = AssetBundleCaches::instance();
  AssetBundleLoadOperationFull load("ui/main", {}, caches);
  EXPECT_FALSE(load.IsDone());
  caches.WriteToCache("ui/main", "abc", Stored({{"a", Kind::Text, "A"}}), AssetBundleCaches::Whole);
  FileWorker::Finish();
  MainThread::RunPosted();
  EXPECT_EQ(caches.GetCachePath("ui/main", "abc", AssetBundleCaches::Whole).filename(), "abc-ui__main");
  EXPECT_EQ(caches.GetCachePath("ui/main", "abd", AssetBundleCaches::Whole), "");
  EXPECT_TRUE(load.IsDone());
  EXPECT_EQ(load.assetBundle()->Find("a")->bytes, "A");
}

TEST(ResourceDB, FindsAssetsByNameAndPath) {
  using Type = ResourceItem::Type;
  constexpr auto kDb = ResourceDB::DBType::RES;
  ResourceDB& index = ResourceDB::GetInstance(kDb);
  for (auto [file, path] : {std::pair{"a.b.png", "ui/icons"}, {".hidden", "ui"}, {"a.b.txt", "texts"}}) {
    index.Add(std::make_unique<ResourceItem>(file, path, Type::Asset, ""));
  }
  ResourceDB::Init(kDb);
  EXPECT_EQ(ResourceDB::GetFolder("ui/icons", kDb)->GetChild("a.b", Type::Any)->Ext(), "png");
  EXPECT_EQ(ResourceDB::GetFolder("ui/none", kDb), nullptr);
  EXPECT_EQ(ResourceDB::GetAllAssets("a.b", kDb).size(), 2u);
  EXPECT_EQ(index.GetItem(".hidden")->ResourcesPath(), "ui/.hidden");
  EXPECT_EQ(index.PathOf("a.b"), "ui/icons");
}
