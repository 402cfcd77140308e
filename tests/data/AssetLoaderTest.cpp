/*
 * Loads assets from bundles that a local server hands out and checks what the callbacks get, for
 * loads that must answer at once and for those that may wait. A test serves bundles, runs an
 * update that brings them into the cache, then loads; Load notes each answer as a text, and Await
 * or RunUntil turns frames until the answers are in. Reference counts and frames of chosen length
 * show when assets and bundles are let go.
 */
#include <gmock/gmock.h>

#include "data/bundles/AssetComponents.h"
#include "engine/drawing/Canvas.h"
#include "engine/widgets/Widget.h"
#include "tests/data/BundleFixture.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct AssetLoaderTest : BundleFixture {
  // The text of an asset, or "none", for each time that the load called back.
  std::vector<std::string> answers;
  void Load(const std::string& key, bool async) {
    AssetLoader::LoadAsset<TextAsset>(
        key, [this](const auto& text) { answers.emplace_back(text ? text->Text() : "none"); }, async);
  }
  // The condition is never met, so this runs exactly that many frames, each 0.2 seconds long.
  static void Wait(int frames = 1) {
    RunUntil([] { return false; }, frames);
  }
  // Gives up after RunUntil's limit of frames, so an answer that never comes fails the next check
  // instead of hanging the test.
  void Await(size_t count) {
    RunUntil([&] { return answers.size() >= count; });
  }
  // One frame of any length, without the requests and AssetLoader::UpdateBundle that RunUntil
  // handles; what these must do shows only after a Wait.
  static void Pass(double seconds) { FrameLoop::Step(static_cast<float>(seconds)); }
};

}  // namespace

TEST_F(AssetLoaderTest, EveryLoadCallsBackOnce) {
  Serve("one", {{"a", Kind::Text, "A"}, {"b", Kind::Text, "B"}, {"table", Kind::Data, "T"}});
  Update();
  Load("a", true);
  EXPECT_THAT(answers, IsEmpty());
  Await(1);
  Load("a", true);
  EXPECT_THAT(answers, ElementsAre("A", "A")) << "it is here already";
  answers.clear();

  Load("b", false);
  Load("nothing", true);
  Load("", false);
  Load("table", false);
  EXPECT_THAT(answers, ElementsAre("B", "none", "none", "none"));
  answers.clear();

  // Whoever can't wait finishes what has begun.
  Serve("two", {{"c", Kind::Text, "C"}});
  Update();
  Load("c", true);
  // One frame lets the asynchronous load get under way before the immediate one overtakes it.
  Wait();
  Load("c", false);
  EXPECT_THAT(answers, ElementsAre("C", "C"));
  // More frames, in case the load that was overtaken answers a second time.
  Wait(3);
  EXPECT_EQ(answers.size(), 2u);
}

TEST_F(AssetLoaderTest, AHandlerThatFailsHarmsNoOther) {
  Serve("one", {{"a", Kind::Text, "A"}});
  Update();
  // Three loads wait for one asset: the first handler throws, the second is null, and the third
  // must still get its text.
  AssetLoader::LoadAsset<TextAsset>(
      "a", [](auto) { throw std::runtime_error("no room"); }, true);
  AssetLoader::LoadAsset<TextAsset>("a", nullptr, true);
  Load("a", true);
  Await(1);
  EXPECT_THAT(answers, ElementsAre("A"));
}

TEST_F(AssetLoaderTest, WhatNobodyUsesGoesAfterTwoMinutes) {
  Serve("one", {{"a", Kind::Text, "A"}}, {"base"});
  Serve("base", {{"b", Kind::Text, "B"}});
  Update();
  Load("a", false);
  Load("a", false);
  auto asset = AssetLoader::GetAssetByName("a");
  EXPECT_EQ(asset->GetRefCount(), 2);
  // A weak pointer, so that the test itself doesn't keep the bundle alive when it checks that it
  // is gone.
  std::weak_ptr<Bundle> base = Bundles::Find("base");
  EXPECT_EQ(base.lock()->GetRefCount(), 1);
  asset = nullptr;

  Pass(60);
  AssetLoader::UnloadAsset("a");
  Pass(70);
  Wait();
  EXPECT_TRUE(AssetLoader::GetAssetByName("a")) << "one still uses it";
  AssetLoader::UnloadAsset("a");
  // 60 + 70 seconds have passed since the loads, more than the two minutes, so one frame after the
  // last release is enough; the time doesn't start at the release.
  Wait();
  EXPECT_FALSE(AssetLoader::GetAssetByName("a"));
  Wait(2);
  EXPECT_FALSE(Bundles::Find("one"));
  EXPECT_TRUE(base.expired());
}

TEST_F(AssetLoaderTest, AssetsLastAsLongAsTheirHolders) {
  Serve("one", {{"Row", Kind::Layout, "<Widget width=\"30\"><Widget name=\"inner\"/></Widget>"}});
  Update();
  SceneObject* holder = SceneObject::Create("holder");
  holder->Add<LoadAsnycAssetByName>()->assetName = "Row";
  Wait();
  ASSERT_EQ(holder->ChildCount(), 1);
  EXPECT_TRUE(holder->Child(0)->Child("inner"));
  auto row = AssetLoader::GetAssetByName("Row");
  AssetLoaderExt::Require("Row", *holder);
  // One use is the component's and one is Require's; both end with the holder.
  EXPECT_EQ(row->GetRefCount(), 2);
  holder->DestroyNow();
  EXPECT_EQ(row->GetRefCount(), 0);

  auto* loader = SceneObject::Create("holder")->Add<AutoLoader>();
  loader->nodeFile = "Row";
  Wait();
  EXPECT_EQ(loader->Node()->Get<Widget>()->Width(), 30);
  loader->RemoveNodeImmediate();
  EXPECT_EQ(loader->object->ChildCount(), 0);
}

TEST_F(AssetLoaderTest, ABundleThatWasDamagedHereIsFetchedAnew) {
  Serve("one", {{"a", Kind::Text, "A"}});
  Update();
  const std::string good = *Files::Read(cache / "one");
  std::string altered = good;
  // One flipped bit leaves the size as it was, so only a look at the content can tell.
  altered[altered.size() - 1] ^= 4;
  Files::Write(cache / "one", altered);

  LogLines log;
  Load("a", false);
  EXPECT_THAT(answers, ElementsAre("none")) << "it can't wait";
  Load("a", true);
  Await(2);
  EXPECT_THAT(answers, ElementsAre("none", "A"));
  EXPECT_EQ(Files::Read(cache / "one"), good);
  EXPECT_EQ(log.lines.size(), 1u) << testing::PrintToString(log.lines);
  // Drops what is in memory, so that the next load has to go back to the cache, where the file is
  // deleted below.
  AssetLoader::ClearData();
  Bundles::UnLoadAll();

  // Without a server it gives up, and the next start fetches it.
  Files::Delete(cache / "one");
  server.FailWith(500);
  Load("a", true);
  Await(3);
  EXPECT_EQ(answers.back(), "none");
  server.FailWith(0);
  Update();
  EXPECT_THAT(asked, ElementsAre("manifest.bin", "one"));
}

TEST_F(AssetLoaderTest, AnUpdateReachesWhoLoadsAfterIt) {
  Serve("one", {{"a", Kind::Text, "A"}, {"Row", Kind::Layout, "<Widget width=\"30\"/>"}});
  Update();
  SceneObject* before = nullptr;
  // Returning a local that the callback fills works only because the load isn't asynchronous and
  // calls back before LoadAsset returns.
  auto width = [] {
    float width = 0;
    AssetLoader::LoadAsset<SceneObject>(
        "Row", [&](auto* row) { width = row->template Get<Widget>()->Width(); }, false);
    return width;
  };
  AssetLoader::LoadAsset<SceneObject>(
      "Row", [&](SceneObject* row) { before = row; }, false);
  Load("a", false);
  Serve("one", {{"a", Kind::Text, "A2"}, {"Row", Kind::Layout, "<Widget width=\"40\"/>"}});
  Update();
  Load("a", false);
  EXPECT_THAT(answers, ElementsAre("A", "A2"));
  EXPECT_EQ(width(), 40);
  // The object made before the update keeps its old width; only later loads see the new layout.
  EXPECT_EQ(before->Get<Widget>()->Width(), 30);
}

TEST_F(AssetLoaderTest, PicturesAndAtlases) {
  Canvas::Main().SavePicture((TestFolder() / "red.png").string());
  std::string png = *Files::Read(TestFolder() / "red.png");
  Serve("pictures",
        {{"red", Kind::Picture, png}, {"icons", Kind::Atlas, "red\nmissing\n"}, {"bad", Kind::Picture, "x"}});
  EXPECT_NE(SpriteLibrary::Find("red"), nullptr) << "drawn, as long as there is no picture";
  Update();
  int width = Canvas::Main().Width();
  std::shared_ptr<Texture> texture, bad;
  std::shared_ptr<const Sprite> sprite;
  AssetLoader::LoadAsset<Texture>(
      "red", [&](auto loaded) { texture = loaded; }, false);
  AssetLoader::LoadAsset<Sprite>(
      "red", [&](auto loaded) { sprite = loaded; }, false);
  AssetLoader::LoadAsset<Texture>(
      "bad", [&](auto loaded) { bad = loaded; }, false);
  EXPECT_EQ(texture->Width(), width);
  EXPECT_EQ(sprite->texture, texture);
  EXPECT_FALSE(bad);
  EXPECT_EQ(SpriteLibrary::Find("red")->size.x, width);
  EXPECT_EQ(SpriteLibrary::FindAtlas("icons")->Find("red")->size.x, width);
}

// Decoding takes longer than a frame has.
TEST_F(AssetLoaderTest, PicturesThatMayWaitAreDecodedBesideTheGame) {
  Canvas::Main().SavePicture((TestFolder() / "red.png").string());
  std::string png = *Files::Read(TestFolder() / "red.png");
  Serve("pictures", {{"red", Kind::Picture, png},
                     {"blue", Kind::Picture, png},
                     {"icons", Kind::Atlas, "red\nblue\n"},
                     {"bad", Kind::Picture, "x"},
                     {"a", Kind::Text, "A"}});
  Update();
  Load("a", false);  // the bundle is open now
  std::vector<std::shared_ptr<Texture>> textures;
  auto load = [&](const char* name, bool async) {
    AssetLoader::LoadAsset<Texture>(
        name, [&](auto loaded) { textures.push_back(loaded); }, async);
  };
  load("red", true);
  load("red", true);
  EXPECT_THAT(textures, IsEmpty());
  RunUntil([&] { return textures.size() == 2; });
  ASSERT_EQ(textures.size(), 2u);
  EXPECT_EQ(textures[0]->Pixels(), Texture::FromFileBytes(png, "red")->Pixels());
  EXPECT_EQ(textures[0], textures[1]);

  // Whoever can't wait decodes it now, for all.
  load("blue", true);
  // Answers both loads of blue before it returns, so 2 + 2 = 4 without another frame.
  load("blue", false);
  EXPECT_EQ(textures.size(), 4u);
  load("bad", true);
  RunUntil([&] { return textures.size() == 5; });
  EXPECT_EQ(textures.back(), nullptr);
  std::shared_ptr<Atlas> atlas;
  AssetLoader::LoadAsset<Atlas>(
      "icons", [&](auto loaded) { atlas = loaded; }, true);
  RunUntil([&] { return atlas != nullptr; });
  EXPECT_THAT(atlas->Names(), ElementsAre("red", "blue"));
  Wait(3);
  EXPECT_EQ(textures.size(), 5u);
}

TEST_F(AssetLoaderTest, ScriptsAreFoundByPathAndByModule) {
  Serve("scripts_ui", {{"login", Kind::Text, "return 1"}});
  // Serve has listed the asset by its plain name; the path is put in its place, and the list must
  // be written and signed again.
  manifest.bundleLibList.back().assets = {"ui@login"};
  ServeManifest();
  Update();
  EXPECT_EQ(AssetLoader::LoadLua("ui/Login.lua"), "return 1");
  EXPECT_EQ(AssetLoader::LuaAssetCustomLoader("UI.login"), "return 1");
  // The name without its folder isn't enough, though the asset in the bundle is called just that.
  EXPECT_EQ(AssetLoader::LuaAssetCustomLoader("login"), std::nullopt);
  EXPECT_EQ(AssetLoader::GetAssetByName("login")->GetRefCount(), 0);
}
