/*
 * Runs whole updates against the local server and checks which files were asked for, which closing
 * event came and what the cache holds. Tests spoil the served files, the cache, the manifest or
 * its signature, run Update, then put things right and expect the next start to succeed without
 * fetching more than it must. The fixture begins with two served bundles, tables and texts, so a
 * first update asks for both beside manifest.bin.
 */
#include <gmock/gmock.h>
#include <signal.h>
#include <sys/wait.h>

#include <thread>

#include "data/bundles/BundleCache.h"
#include "data/bundles/Version.h"
#include "tests/data/BundleFixture.h"

using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

struct BundleUpdateTest : BundleFixture {
  BundleUpdateTest() {
    Serve("tables", {{"ConfItem", Kind::Data, "items"}});
    Serve("texts", {{"ConfLanguage", Kind::Data, "words"}});
  }
  // Texts of equal length and equal 32-bit sum
  static constexpr char kGenuine[] = "Aa", kOther[] = "BB";
  // Two bundles that differ in content but not in their 32-bit hash. Both are checked here, so a
  // change of the packing or the hash fails at this spot and not in a puzzling way later.
  static std::string Forged(const char* asset) {
    std::string genuine = Stored({{asset, Kind::Data, kGenuine}}),
                forged = Stored({{asset, Kind::Data, kOther}});
    EXPECT_NE(genuine, forged);
    EXPECT_EQ(BundleCache::HashOf(genuine), BundleCache::HashOf(forged));
    return forged;
  }
  // What the cache must hold in the end, whatever happened before.
  void ExpectWholeCache() {
    for (const AssetBundleMeta& bundle : manifest.bundleLibList) {
      auto stored = Files::Read(cache / bundle.name);
      EXPECT_EQ(stored ? BundleCache::HashOf(*stored) : 0, bundle.hashValue) << bundle.name;
    }
  }
};

}  // namespace

TEST_F(BundleUpdateTest, EachStartFetchesWhatHasChangedAndNoMore) {
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, UnorderedElementsAre("manifest.bin", "tables", "texts"));
  ExpectWholeCache();
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin"));

  Serve("texts", {{"ConfLanguage", Kind::Data, "other words"}});
  manifest.ResVersion = 77;
  ServeManifest();
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin", "texts"));
  EXPECT_EQ(Version::resVersion, "77");

  Files::Delete(cache / "tables");
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin", "tables"));
  ExpectWholeCache();
}

TEST_F(BundleUpdateTest, NamesOfAnyKindReachTheServer) {
  // Space, # and % must be escaped in the address; a bare # would end the path there.
  Serve("my tables#1%", {{"ConfArmy", Kind::Data, "armies"}});
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  ExpectWholeCache();
  NuvraSettings::accountHosts.fill("https://accounts.example");
  AssetManifest::bundleServerManifestUrl = "bundles.example/";
  EXPECT_EQ(AssetManifest::ServerAddress("assets/a b"),
            "https://bundles.example/bundles/android/140/assets/a%20b");
}

TEST_F(BundleUpdateTest, BundlesOfUnknownSizeComeToo) {
  // Size 0 means unknown here, so it mustn't be held against the length of what arrives.
  for (AssetBundleMeta& bundle : manifest.bundleLibList) bundle.size = 0;
  ServeManifest();
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  ExpectWholeCache();
}

TEST_F(BundleUpdateTest, ALostListOfHashesCostsNoDownload) {
  Update();
  // Cut short, of the wrong type, for another version, and empty: whichever it is, the bundles in
  // the cache still count and only the manifest is fetched.
  for (const char* damaged : {"{\"version\":140,\"tab", "[]", "{\"version\":139}", ""}) {
    Files::Write(cache / "hash.json", damaged);
    EXPECT_EQ(Update(), "msg_bundle_initsuccess");
    EXPECT_THAT(asked, ElementsAre("manifest.bin")) << damaged;
  }
}

TEST_F(BundleUpdateTest, BadFilesEndInOneFailureAndTheNextStartGoesOn) {
  const std::string good = *Files::Read(served / "assets/texts");
  std::string altered = good;
  // The length stays the same, so the size check passes and the content has to give it away.
  altered.back() ^= 1;
  struct {
    const char* what;
    std::function<void()> spoil;
    const char* line;
  } cases[] = {
      {"truncated", [&] { Files::Write(served / "assets/texts", good.substr(0, 20)); },
       "::size not right: 20"},
      {"altered", [&] { Files::Write(served / "assets/texts", altered); },
       "::it isn't what the manifest tells"},
      {"missing", [&] { Files::Delete(served / "assets/texts"); }, "::the server answered with status 404"},
      {"no manifest", [&] { Files::Write(served / "manifest.bin", "<html>"); }, "manifest.bin::"},
  };
  for (auto& [what, spoil, line] : cases) {
    spoil();
    LogLines log;
    double start = Time::Now();
    EXPECT_EQ(Update(), "msg_bundle_initfail") << what;
    EXPECT_EQ(log.Count(line), 5) << what << testing::PrintToString(log.lines);
    EXPECT_GE(Time::Now() - start, 10) << "it waits between its tries";
    RunUntil([] { return false; }, 100);
    EXPECT_EQ(ended.size(), 1u);
    Files::Write(served / "assets/texts", good);
    ServeManifest();
    EXPECT_EQ(Update(), "msg_bundle_initsuccess") << what;
    // Without this the next case would find good texts in the cache and never ask for the spoiled
    // ones.
    Files::Delete(cache / "texts");
  }
}

TEST_F(BundleUpdateTest, WhatCameBeforeAFailureIsUsedAfterIt) {
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  const std::shared_ptr<Bundle> before = Bundles::Load("texts", false);
  // 8 MiB take longer to arrive than the few bytes of texts, so the texts are in the cache by the
  // time the tables fail.
  Serve("tables", {{"ConfItem", Kind::Data, std::string(8 << 20, 'x')}});  // comes after the texts
  Serve("texts", {{"ConfLanguage", Kind::Data, "other words"}});
  const std::string good = *Files::Read(served / "assets/tables");
  std::string altered = good;
  altered.back() ^= 1;
  Files::Write(served / "assets/tables", altered);
  EXPECT_EQ(Update(), "msg_bundle_initfail");
  Files::Write(served / "assets/tables", good);
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin", "tables"));
  const std::shared_ptr<Bundle> after = Bundles::Load("texts", false);
  // The old bundle is still in use, yet a load after the update gets the new one.
  EXPECT_NE(after, before);
  Bundles::Unload(before);
  Bundles::Unload(after);
}

TEST_F(BundleUpdateTest, NamesFromOutsideStayInTheCache) {
  Files::Write(TestFolder() / "preferences.json", "mine");
  // The first leaves the folder by its parent, the second is absolute and would replace the
  // cache's path when joined, hash.json is the cache's own file. Each is skipped with one line in
  // the log.
  for (const char* name : {"../preferences.json", "/tmp/x", "hash.json", "version"}) {
    AssetBundleMeta& bundle = manifest.bundleLibList.emplace_back();
    bundle.name = name;
    bundle.hashValue = 5;
  }
  ServeManifest();
  LogLines log;
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, UnorderedElementsAre("manifest.bin", "tables", "texts"));
  EXPECT_EQ(log.lines.size(), 4u);
  EXPECT_EQ(Files::Read(TestFolder() / "preferences.json"), "mine");
}

TEST_F(BundleUpdateTest, AFullDiskEndsTheUpdateAtOnce) {
  // Makes tables a folder, so writing a bundle of that name fails; it plays the part of a full
  // disk. Trying again wouldn't help, so there is one line in the log, not five.
  Files::Write(cache / "tables/in the way", "");  // no file can take this name
  LogLines log;
  EXPECT_EQ(Update(), "msg_bundle_initfail");
  EXPECT_EQ(log.Count("can't be written"), 1) << testing::PrintToString(log.lines);
  EXPECT_TRUE(isStorageFull);
  Files::Delete(cache / "tables");
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
}

TEST_F(BundleUpdateTest, DamagedLayoutsComeAnewBeforeTheyAreShown) {
  Serve("layouts", {{"BagPanel", Kind::Layout, "<BagPanel/>"}});
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  std::string damaged = *Files::Read(cache / "layouts");
  damaged.back() ^= 1;
  Files::Write(cache / "layouts", damaged);
  // Nothing loads the layout in between; the update itself has to notice the flipped bit.
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin", "layouts"));
  ExpectWholeCache();
}

TEST_F(BundleUpdateTest, ItEndsOnlyWhenTheGameCanBegin) {
  Serve("tables",
        {{"ConfItem", Kind::Data, std::string(100'000, 'x')}});  // too large to be read at each start
  // The needed ConfLanguage lies in texts, which depends on tables, so damage to tables keeps the
  // game from beginning too.
  Serve("texts", {{"ConfLanguage", Kind::Data, "words"}}, {"tables"});
  AssetManifest::hooks.needed = {"ConfLanguage"};
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  const std::string good = *Files::Read(cache / "tables");
  std::string damaged = good;
  damaged.back() ^= 1;

  Files::Write(cache / "tables", damaged);
  Bundles::UnLoadAll();  // as after a new start
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin", "tables"));
  EXPECT_EQ(Files::Read(cache / "tables"), good);

  Files::Write(cache / "tables", damaged);
  Files::Delete(served / "assets/tables");
  Bundles::UnLoadAll();
  EXPECT_EQ(Update(), "msg_bundle_initfail");

  // Signed correctly, but without any bundle: the needed asset is nowhere.
  ServeList(Deflate("{}"));
  EXPECT_EQ(Update(), "msg_bundle_initfail");
  AssetManifest::hooks.needed.clear();
}

TEST_F(BundleUpdateTest, AnUnexpectedFailureEndsItToo) {
  // Thrown in the middle of an update, and still a closing event has to come, or the game would
  // wait for ever.
  AssetManifest::hooks.passPoint = [](const char*) { throw std::runtime_error("no analytics"); };
  EXPECT_EQ(Update(), "msg_bundle_initfail");
  AssetManifest::hooks.passPoint = [](const char*) {};
}

TEST_F(BundleUpdateTest, WhatThePublisherDidNotSignIsRefused) {
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  const std::string before = *Files::Read(cache / "texts");
  Serve("texts", {{"ConfLanguage", Kind::Data, kGenuine}});
  const std::string good = *Files::Read(served / "assets/texts"), forged = Forged("ConfLanguage");
  const std::string list = *Files::Read(served / "manifest.bin");
  // A well-formed but empty list, which the signature of the real one doesn't cover.
  const std::string otherList = Deflate(ToJson(AssetBundleJsonObject()));
  struct {
    const char* what;
    std::function<void()> forge;
    const char* line;
  } cases[] = {
      {"a bundle with the same sum", [&] { Files::Write(served / "assets/texts", forged); },
       "::it isn't what the manifest tells"},
      {"a list", [&] { Files::Write(served / "manifest.bin", otherList); },
       "manifest.bin::it isn't signed by who made this app"},
      {"a signature",
       [&] { Files::Write(served / "manifest.sig", SigningKey(TestFolder() / "other.pem").Sign(list)); },
       "manifest.bin::it isn't signed by who made this app"},
      {"no signature", [&] { Files::Delete(served / "manifest.sig"); },
       "manifest.bin::it comes without its signature"},
  };
  for (auto& [what, forge, line] : cases) {
    forge();
    LogLines log;
    EXPECT_EQ(Update(), "msg_bundle_initfail") << what;
    EXPECT_EQ(log.Count(line), 5) << what << testing::PrintToString(log.lines);
    // The bundle from the last good update stays in the cache; refused bytes don't take its place.
    EXPECT_EQ(Files::Read(cache / "texts"), before) << what;
    Files::Write(served / "assets/texts", good);
    ServeManifest();
  }
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_EQ(Files::Read(cache / "texts"), good);
}

TEST_F(BundleUpdateTest, BundlesThatCameWithTheAppAreTaken) {
  Serve("texts", {{"ConfLanguage", Kind::Data, kGenuine}});
  Files::Write(TestFolder() / "packaged/assets/tables", *Files::Read(served / "assets/tables"));
  // Has the hash that the manifest gives, but other content, so it must be left aside and texts
  // fetched from the server.
  Files::Write(TestFolder() / "packaged/assets/texts", Forged("ConfLanguage"));
  float most = 0;
  AssetManifest::hooks.showStep = [&](LoadingProgress step) {
    if (step == LoadingProgress::DOWNLOAD) most = AssetManifest::CurrentSize();
  };
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin", "texts"));
  EXPECT_EQ(most, 2) << "bundles looked through";
  ExpectWholeCache();
}

// Real processes, killed while a bundle travels and while a file is being written, in turn.
TEST_F(BundleUpdateTest, KilledAtAnyMomentTheNextStartGoesOn) {
  std::string large(3 << 20, 'x');
  for (int i = 0; i < 6; ++i)
    Serve("bundle" + std::to_string(i), {{"asset", Kind::Data, large + char('a' + i)}});
  // A folder that doesn't exist yet counts as empty: the error code makes the iterator equal to
  // its end.
  auto filesHere = [this] {
    std::error_code none;
    return std::distance(std::filesystem::directory_iterator(cache, none), {});
  };
  for (int turn = 0; turn < 12; ++turn) {
    size_t requests = server.Seen().size();
    // The child has only the forking thread; the server goes on in the parent and answers it.
    pid_t game = fork();
    if (game == 0) {
      RunUpdate();
      // Leaves without destructors and exit handlers, since the test run and its folder belong to
      // the parent.
      _exit(0);
    }
    // Even turns wait for the second request, odd ones for a growing number of files: more than 1
    // in turn 1, more than 6 in turn 11. The loop also stops if the child ends first.
    auto isMoment = [&] {
      return turn % 2 ? filesHere() > 1 + turn / 2 : server.Seen().size() >= requests + 2;
    };
    while (!isMoment() && waitpid(game, nullptr, WNOHANG) == 0) std::this_thread::yield();
    kill(game, SIGKILL);
    waitpid(game, nullptr, 0);
  }
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  ExpectWholeCache();
  EXPECT_EQ(Update(), "msg_bundle_initsuccess");
  EXPECT_THAT(asked, ElementsAre("manifest.bin"));
}
