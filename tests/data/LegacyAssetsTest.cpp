/*
 * Runs downloads, the cache of bundles stored by hash and the index of resources, and checks what
 * each leaves behind. Most tests put a file below the served folder, point the manifest at the
 * test server, start a download and pump RunUntil until an answer or an end state shows. The
 * manifest address has to be set before ServerAddress is asked for an address. The index test at
 * the end needs no server, so it goes without the fixture.
 */
#include <gmock/gmock.h>

#include "data/bundles/legacy/AssetBundleCaches.h"
#include "data/bundles/legacy/AssetDownload.h"
#include "data/bundles/legacy/CoroutineSystem.h"
#include "data/bundles/legacy/ResourceDB.h"
#include "engine/scene/MainThread.h"
#include "scripts/LuaManager.h"
#include "tests/data/BundleFixture.h"

using testing::ElementsAre;

using LegacyAssetsTest = BundleFixture;

// A failed download calls the callback too, with result 0 and the tag of its request, so a caller
// can wait for an answer without a separate path for errors.
TEST_F(LegacyAssetsTest, DownloadsAnswerInAnyCase) {
  Files::Write(served / "note.txt", "hello");
  AssetManifest::bundleServerManifestUrl = NuvraSettings::updateUrl;
  auto* system = SceneObject::Create("downloads")->Add<CoroutineSystem>();
  // A second system doesn't take over: Instance still gives the one that was added first.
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

// Each case leaves a file of some length on disk, downloads onto it, then lets the server refuse a
// second attempt on the same path.
TEST_F(LegacyAssetsTest, ABrokenDownloadGoesOnWhereItEnded) {
  AssetManifest::bundleServerManifestUrl = NuvraSettings::updateUrl;
  const std::string whole = std::string(100'000, 'x') + "end";
  Files::Write(served / "large", whole);
  // What lies there is kept, so it can be told from what the server sends.
  struct {
    // The served text has 100,003 bytes. With 40,000 on disk those stay and the server's bytes
    // from 40,000 on follow. A file of exactly 100,003 stays as it is and counts as success. One
    // of 200,000 is longer than the served text, so nothing of it is kept and it is written anew.
    size_t have, kept;
  } cases[] = {{0, 0}, {40'000, 40'000}, {whole.size(), whole.size()}, {200'000, 0}};
  for (auto [have, kept] : cases) {
    const Files::Path file = TestFolder() / "part";
    Files::Write(file, std::string(have, 'o'));
    AssetDownload download(AssetManifest::ServerAddress("large"), file);
    download.Start();
    // The download moves on only through Step, and the comma makes each pass step before it reads
    // isDone.
    RunUntil([&] { return download.Step(), download.isDone; });
    EXPECT_EQ(download.error, "");
    EXPECT_TRUE(Files::Read(file) == std::string(kept, 'o') + whole.substr(kept)) << have;

    AssetDownload refused(AssetManifest::ServerAddress("large"), file);
    Files::Write(file, "half");
    // Counted before Start, so that the first request of this download can be told from those of
    // earlier cases.
    const size_t before = server.Seen().size();
    refused.Start();
    RunUntil([&] {
      // This holds from the first new request until a second one is seen, so the same answer may
      // be set on several passes.
      if (server.Seen().size() == before + 1) {
        server.Answer("/bundles/android/140/large", {404, "<html>gone</html>", "text/html"});
      }
      return refused.Step(), refused.isDone;
    });
    EXPECT_NE(refused.error, "");
    // The page that comes with the 404 must not be added to the file, and the part already there
    // stays for a later attempt.
    EXPECT_EQ(Files::Read(file), "half");
    // The next case downloads from the same address, so the full text has to be served again.
    server.Answer("/bundles/android/140/large", {200, whole, "text/plain"});
  }
}

TEST_F(LegacyAssetsTest, ADownloadThatCantBeStoredIsNoSuccess) {
  AssetManifest::bundleServerManifestUrl = NuvraSettings::updateUrl;
  Files::Write(served / "note.txt", "hello");
  // On Linux each write to this device fails as if the disk were full. The server answers well, so
  // the error can only come from storing. Five bytes may fit into a write buffer, in which case
  // the failure shows only when it is flushed or closed.
  AssetDownload download(AssetManifest::ServerAddress("note.txt"), "/dev/full");
  download.Start();
  RunUntil([&] { return download.Step(), download.isDone; });
  EXPECT_EQ(download.error, "/dev/full can't be written");
}

TEST_F(LegacyAssetsTest, ScriptsDownloadIntoTheCacheFolder) {
  Files::Write(served / "note.txt", "hello");
  AssetManifest::bundleServerManifestUrl = NuvraSettings::updateUrl;
  SceneObject::Create("downloads")->Add<CoroutineSystem>();
  Script& script = LuaManager::Env();
  script.Globals().Set("url", AssetManifest::ServerAddress("note.txt"));
  // The script steps its own queue in IsOver, while the other download reports through the
  // callback. Until that has run, answer is nil and IsOver gives no true value.
  script.Run(R"(
    queue = AutoDownload.Create()
    queue:Add(url, "notes/a.txt")
    queue:Start()
    CoroutineSystem.Instance():SyncDownload(url, function(response) answer = response end,
                                            {tag = "x", Type = DownLoadType.TXT})
    function IsOver() queue:Step() return answer and queue.state == 3 end
  )",
             "test");
  RunUntil([&] { return script.Call("IsOver")[0].ToBool(); });
  // The script names a path relative to the cache folder, and the test makes no notes folder
  // beforehand.
  EXPECT_EQ(Files::Read(TestFolder() / "cache/notes/a.txt"), "hello");
  auto told =
      script.Run("return answer.tag .. answer.result .. answer.data .. answer.headers['content-length']", "");
  EXPECT_EQ(told[0].ToText(), "x1hello5");
  // A path that would lead out of the cache folder is refused by Add itself, before the queue is
  // started again.
  EXPECT_THROW(script.Run("queue:Add(url, '../preferences.json')", ""), ScriptError);
}

TEST_F(LegacyAssetsTest, DownloadsFollowOneAnother) {
  Files::Write(served / "large", std::string(100'000, 'x') + "end");
  AssetManifest::bundleServerManifestUrl = NuvraSettings::updateUrl;
  AutoDownload queue;
  queue.Add(AssetManifest::ServerAddress("large"), TestFolder() / "saved");
  // Both entries write to one path, so they must run in turn. The second finds the whole file
  // there and must leave its length at 100,003.
  queue.Add(AssetManifest::ServerAddress("large"), TestFolder() / "saved");
  queue.Start();
  RunUntil([&] {
    queue.Step();
    // Waiting for the end of Downloading, not for Done, lets a failed queue end the loop too.
    return queue.state != AutoDownload::Downloading;
  });
  EXPECT_EQ(queue.state, AutoDownload::Done);
  EXPECT_EQ(Files::Read(TestFolder() / "saved"), Files::Read(served / "large"));

  DownloadVersions::set("large", "3");
  DownloadVersions::Save();
  // Emptied between Save and Load, so the 3 can only come from what was saved.
  DownloadVersions::Clear();
  DownloadVersions::Load();
  EXPECT_EQ(DownloadVersions::get("large"), "3");
}

TEST_F(LegacyAssetsTest, TheOldCacheKnowsFilesByTheirHash) {
  AssetBundleCaches& caches = AssetBundleCaches::instance();
  // The load is made while the cache lacks the bundle, and it becomes done once the bundle has
  // been written.
  AssetBundleLoadOperationFull load("ui/main", {}, caches);
  EXPECT_FALSE(load.IsDone());
  caches.WriteToCache("ui/main", "abc", Stored({{"a", Kind::Text, "A"}}), AssetBundleCaches::Whole);
  // The file work ends first, then what was posted to the main thread runs. The other way round,
  // the posted part could still be missing.
  FileWorker::Finish();
  MainThread::RunPosted();
  // The file name is the hash, a dash and the bundle name with its slash turned into two
  // underscores.
  EXPECT_EQ(caches.GetCachePath("ui/main", "abc", AssetBundleCaches::Whole).filename(), "abc-ui__main");
  // Another hash of the same bundle is a miss and gives an empty path, so outdated content isn't
  // taken for current.
  EXPECT_EQ(caches.GetCachePath("ui/main", "abd", AssetBundleCaches::Whole), "");
  EXPECT_TRUE(load.IsDone());
  EXPECT_EQ(load.assetBundle()->Find("a")->bytes, "A");
}

TEST(ResourceDB, FindsAssetsByNameAndPath) {
  using Type = ResourceItem::Type;
  constexpr auto kDb = ResourceDB::DBType::RES;
  ResourceDB& index = ResourceDB::GetInstance(kDb);
  // The last dot parts name and extension, so a.b.png is a.b with png. A dot at the very start
  // parts nothing, and .hidden keeps its full name.
  for (auto [file, path] : {std::pair{"a.b.png", "ui/icons"}, {".hidden", "ui"}, {"a.b.txt", "texts"}}) {
    index.Add(std::make_unique<ResourceItem>(file, path, Type::Asset, ""));
  }
  ResourceDB::Init(kDb);
  EXPECT_EQ(ResourceDB::GetFolder("ui/icons", kDb)->GetChild("a.b", Type::Any)->Ext(), "png");
  EXPECT_EQ(ResourceDB::GetFolder("ui/none", kDb), nullptr);
  // Both a.b.png and a.b.txt answer to this name, though they lie in different folders.
  EXPECT_EQ(ResourceDB::GetAllAssets("a.b", kDb).size(), 2u);
  EXPECT_EQ(index.GetItem(".hidden")->ResourcesPath(), "ui/.hidden");
  // Of the two items with this name, the one added first gives the folder.
  EXPECT_EQ(index.PathOf("a.b"), "ui/icons");
}
