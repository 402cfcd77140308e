// A bundle server with bundles of a test's own making, reached over a real connection.
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "data/bundles/AssetManifest.h"
#include "data/bundles/BundleSignature.h"
#include "data/bundles/VornStream.h"
#include "engine/files/FileWorker.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "engine/network/Http.h"
#include "engine/scene/Dispatcher.h"
#include "engine/scene/FrameLoop.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "standin/WebServices.h"
#include "tests/TestFolder.h"
#include "tools/pack/SigningKey.h"

// Collects what is logged while it lives. The subscription holds a pointer to this object, so the
// destructor has to end it.
struct LogLines {
  LogLines()
      : subscription(Log::Subscribe([this](auto& text, auto&, auto level) {
          if (level != Log::Level::Info) lines.push_back(text);
        })) {}
  ~LogLines() { Log::Unsubscribe(subscription); }
  int Count(std::string_view part) const {
    return static_cast<int>(std::count_if(lines.begin(), lines.end(),
                                          [&](auto& line) { return line.find(part) != std::string::npos; }));
  }
  std::vector<std::string> lines;  // warnings and errors
  int subscription;
};

// Starts a server on a folder of the test's own, points the game at it and listens for both
// closing events. served is the folder for one platform and version; Serve fills it and Update
// plays a start of the game.
struct BundleFixture : testing::Test {
  using Kind = AssetBundle::Kind;
  const Files::Path served;
  const Files::Path cache = TestFolder() / "assets";
  HttpServer server;
  AssetBundleJsonObject manifest;

  // Bundles of the test's own, for an app that trusts its key.
  BundleFixture() : BundleFixture(TestFolder() / "served") {
    const Files::Path app = TestFolder() / "packaged";
    // The app's key belongs to the private key that ServeList signs with; with another one every
    // list would be refused.
    Files::Write(app / BundleSignature::kKeyFile, SigningKey(KeyFile()).PublicKey());
    // Has to come before SetPackagedFolder: afterwards PackagedFolder() is the new folder, and the
    // link would lead to itself.
    std::filesystem::create_symlink(Files::PackagedFolder() / "built-in", app / "built-in");
    Files::SetPackagedFolder(app);
  }
  explicit BundleFixture(const Files::Path& root)
      : served(root / "android/140"), server("bundle server", BundleRoutes(root)) {
    server.Start();
    NuvraSettings::updateUrl = "http://" + server.Address();
    Dispatcher::Add(MsgDef::MSG_BUNDLE_INITSUCCESS, this, &BundleFixture::OnEnd);
    Dispatcher::Add(MsgDef::MSG_BUNDLE_INITFAIL, this, &BundleFixture::OnEnd);
  }
  ~BundleFixture() override {
    Dispatcher::Remove(MsgDef::MSG_BUNDLE_INITSUCCESS, this, &BundleFixture::OnEnd);
    Dispatcher::Remove(MsgDef::MSG_BUNDLE_INITFAIL, this, &BundleFixture::OnEnd);
  }

  static std::string Stored(const std::vector<AssetBundle::Asset>& assets) {
    return KUtils::FileUtils::Scramble(AssetBundle::Pack(assets));
  }
  // Puts a bundle on the server, in the place of one of that name.
  void Serve(const std::string& name, const std::vector<AssetBundle::Asset>& assets,
             std::vector<std::string> deps = {}) {
    // Hash, size and SHA-256 are those of the stored, scrambled bytes, since these are what
    // travels and lies in the cache.
    std::string stored = Stored(assets);
    AssetBundleMeta meta;
    meta.name = name;
    meta.hashValue = KUtils::VornStream::ReadHeadHash(stored, 4);
    meta.size = static_cast<int64_t>(stored.size());
    meta.sha256 = KUtils::FileUtils::ComputeSha256(stored);
    meta.deps = std::move(deps);
    for (auto& asset : assets) meta.assets.emplace_back(asset.name);
    // The new entry goes to the end of the list, so back() is the bundle served last.
    std::erase_if(manifest.bundleLibList, [&](auto& known) { return known.name == name; });
    manifest.bundleLibList.push_back(std::move(meta));
    Files::Write(served / "assets" / name, stored);
    ServeManifest();
  }
  // Needed after a direct change of manifest, since the server hands out the file, not the object.
  void ServeManifest() { ServeList(Deflate(ToJson(manifest))); }
  // Signs any bytes, so that a test can serve a bad list that still has a good signature. The
  // signature covers the deflated bytes as they travel.
  void ServeList(const std::string& bytes) {
    Files::Write(served / "manifest.bin", bytes);
    Files::Write(served / "manifest.sig", SigningKey(KeyFile()).Sign(bytes));
  }
  static Files::Path KeyFile() { return TestFolder() / "signing-key.pem"; }

  // What a start of the game does for its bundles, up to the closing event.
  void RunUpdate() {
    ended.clear();
    AssetLoader::BootStrap();
    AssetLoader::SetBundlesServerUrl(1);
    RunUntil([this] { return !ended.empty(); });
    FileWorker::Finish();
  }
  // The same, and what was asked for beside the list's signature.
  std::string_view Update() {
    asked.clear();
    // The server's record grows over the whole test; what comes after this count belongs to this
    // update.
    size_t before = server.Seen().size();
    RunUpdate();
    auto seen = server.Seen();
    for (size_t i = before; i < seen.size(); ++i)
      asked.push_back(seen[i].path.substr(seen[i].path.rfind('/') + 1));
    std::erase(asked, "manifest.sig");
    return ended.empty() ? "no end" : ended[0];
  }
  // Asks isDone before each frame, then serves the network, steps 0.2 seconds and lets the loader
  // work. When the frames run out it returns without a word, so the caller has to check the
  // result; 100 frames are 20 seconds.
  static void RunUntil(const std::function<bool()>& isDone, int frames = 400000) {
    while (!isDone() && frames-- > 0) {
      HttpRequest::UpdateAll(std::chrono::milliseconds(1));
      FrameLoop::Step(0.2f);
      AssetLoader::UpdateBundle();
    }
  }

  void OnEnd(const Message& message) {
    ended.push_back(message.type);
    isStorageFull = message.data.ToBool();
  }
  bool isStorageFull = false;  // as the last update told
  std::vector<std::string_view> ended;
  std::vector<std::string> asked;  // files, in the last update
};
