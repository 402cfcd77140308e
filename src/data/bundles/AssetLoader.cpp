/*
 * Finds assets by name, loads them from their bundles and counts their uses. LoadFromBundles puts
 * a new AssetRef in the shared table and, while it isn't done, in the loading list. UpdateBundle
 * steps that list once a frame until the handlers have been answered, then lets unused assets and
 * bundles go. Names that no bundle holds are left to the built-in assets. BootStrap must come
 * first at each login, since it adds the listeners that start the bundle update and serve atlases.
 */
#include "data/bundles/AssetLoader.h"

#include "core/MsgDef.h"
#include "data/bundles/AssetManifest.h"
#include "data/bundles/BuiltInAssets.h"
#include "data/bundles/BundleUpdate.h"
#include "engine/scene/Dispatcher.h"
#include "engine/values/Log.h"
#include "sdk/nuvra/NuvraSettings.h"

namespace {

struct State {
  ReferenceTable<AssetRef> assets;
  std::vector<std::shared_ptr<AssetRef>> loading;
  std::map<std::string, std::string, std::less<>> keys;  // of assets whose name is only the end of their key
  std::vector<std::string> loadAtlas;                    // since the last change of scenes
};

State& The() {
  static auto* state = new State;
  return *state;
}

// An asset is found by its full key or by the last part of it: once "ui@login" is loaded, "login"
// misses in the table, but keys leads it to "ui@login".
std::shared_ptr<AssetRef> Find(std::string_view name) {
  if (auto asset = The().assets.Find(name)) return asset;
  auto key = The().keys.find(name);
  return key == The().keys.end() ? nullptr : The().assets.Find(key->second);
}

// Gives both ways of naming a script one key: "ui/Login" with '/' and "ui.Login" with '.' become
// "ui@login".
std::string ScriptKey(std::string_view path, char separator) {
  std::string key(path);
  for (char& letter : key) letter = letter == separator ? '@' : static_cast<char>(std::tolower(letter));
  return key;
}

std::optional<std::string> ScriptText(const std::string& key) {
  std::optional<std::string> text;
  // The load is synchronous, so text is filled before UnloadAsset gives the use back. It is a
  // copy, because the script's bytes belong to the bundle.
  AssetLoader::LoadAsset<TextAsset>(
      key,
      [&](const auto& script) {
        if (script) text = script->Text();
      },
      false);
  AssetLoader::UnloadAsset(key);
  return text;
}

// The bytes of an asset of that kind, without loading it; none when no bundle has one.
std::optional<std::string> BytesOf(std::string_view name, AssetBundle::Kind kind) {
  std::optional<std::string> bytes;
  std::string bundleName(AssetManifest::GetBundleName(name));
  if (bundleName.empty()) return bytes;
  std::shared_ptr<Bundle> bundle = Bundles::Load(bundleName, false);
  const AssetBundle::Asset* asset = bundle->assetBundle ? bundle->assetBundle->Find(name) : nullptr;
  // Copied before Unload, after which the bundle may go.
  if (asset && asset->kind == kind) bytes = asset->bytes;
  Bundles::Unload(bundle);
  return bytes;
}

// Layouts include each other, so they are taken as texts.
std::optional<std::string> LayoutText(std::string_view name) {
  auto text = BytesOf(name, AssetBundle::Kind::Layout);
  return text ? text : BuiltInAssets::LayoutText(name);
}

// Asked for while layouts are built, so it must not load the layout of that name.
std::shared_ptr<const Sprite> Picture(std::string_view name) {
  const std::shared_ptr<AssetRef> loaded = Find(name);
  if (auto sprite = loaded && loaded->IsDone() ? AssetAs<Sprite>(loaded->Asset()) : nullptr) return sprite;
  auto bytes = BytesOf(name, AssetBundle::Kind::Picture);
  return bytes ? AssetAs<Sprite>(ReadPicture(*bytes, name)) : nullptr;
}

// Initialising this constant is what runs both calls; its value isn't needed.
const bool isSource = (Layout::SetSource(LayoutText), SpriteLibrary::SetSource(Picture), true);

}  // namespace

struct AssetLoader::Listeners {
  void InitAssetSucces(const Message&) { SpriteLibrary::SetAtlasHandler(&RequestAtlas); }
  void InitAssetBundles(const Message&) {
    // Taken off first, so a repeated message doesn't begin a second update; the next BootStrap
    // adds it again.
    Dispatcher::Remove(MsgDef::MSG_INIT_ASSET_BUNDLES, this, &Listeners::InitAssetBundles);
    AssetManifest::InitBundles();
  }
  void InitBundleSuccess(const Message&) {
    Dispatcher::Remove(MsgDef::MSG_BUNDLE_INITSUCCESS, this, &Listeners::InitBundleSuccess);
    Log::Info("文件更新完成");
  }
  void OnPreSceneGame(const Message&) {
    // The list holds a tag once for each successful request, so each of them gets its own release.
    for (const std::string& atlas : std::exchange(The().loadAtlas, {})) UnloadAsset(atlas);
  }
  void OnGameExit(const Message&) {
    Each([this](std::string_view type, auto method) { Dispatcher::Remove(type, this, method); });
    SpriteLibrary::SetAtlasHandler(nullptr);
    ClearData();
  }

  // The one list of messages and handlers. BootStrap walks it to add them and OnGameExit to remove
  // them, so the two can't drift apart.
  template<class F>
  void Each(const F& visit) {
    visit(MsgDef::MSG_ASSET_INITSUCCESS, &Listeners::InitAssetSucces);
    visit(MsgDef::MSG_INIT_ASSET_BUNDLES, &Listeners::InitAssetBundles);
    visit(MsgDef::MSG_BUNDLE_INITSUCCESS, &Listeners::InitBundleSuccess);
    visit(MsgDef::MSG_PRELOAD_SCENE, &Listeners::OnPreSceneGame);
    visit(MsgDef::MSG_GAME_EXIT, &Listeners::OnGameExit);
  }

  static std::shared_ptr<Atlas> RequestAtlas(const std::string& tag) {
    Log::Info("#Atlas# Load Atlas:", tag);
    std::shared_ptr<Atlas> atlas;
    LoadAsset<Atlas>(
        tag, [&](const auto& loaded) { atlas = loaded; }, false);
    if (atlas) The().loadAtlas.push_back(tag);
    return atlas;
  }
};

void AssetLoader::BootStrap() {
  BundleUpdate::Stop();  // of the login before this one
  static auto* listeners = new Listeners;
  // Must precede InitRes, which sends the message that makes InitAssetSucces set the atlas
  // handler.
  listeners->Each([](std::string_view type, auto method) { Dispatcher::Add(type, listeners, method); });
  AssetManifest::hooks.showStep(LoadingProgress::LOAD_BUNDLE_CONFIG);
  Log::Info("InitLocalConfig");
  AssetManifest::InitRes();
}

void AssetLoader::SetBundlesServerUrl(int cachebreaker) {
  AssetManifest::bundle_version_cachebreaker = cachebreaker;
  AssetManifest::bundleServerManifestUrl = AssetManifest::bundleServerUrl = NuvraSettings::updateUrl;
  // The addresses are set before this, as its listener starts the bundle update.
  Dispatcher::Send(MsgDef::MSG_INIT_ASSET_BUNDLES, {}, -1);
}

bool AssetLoader::LoadFromBundles(const std::string& key, AssetRef::Handler handler, bool async) {
  State& state = The();
  std::shared_ptr<AssetRef> asset = state.assets.Find(key);
  if (!asset) {
    std::string bundle(AssetManifest::GetBundleName(key));
    if (bundle.empty()) return false;
    asset = std::make_shared<AssetRef>(key, bundle);
    state.assets.Add(asset);
    if (asset->assetName != key) state.keys.emplace(asset->assetName, key);
  }
  asset->Retain();
  asset->Load(async);
  bool isKnown = std::find(state.loading.begin(), state.loading.end(), asset) != state.loading.end();
  // Listed once only, or it would be stepped twice a frame. Even a synchronous load can leave it
  // unfinished, when its bundle must be downloaded; the handler then gets none at once and the
  // load goes on.
  if (!asset->IsDone() && !isKnown) state.loading.push_back(asset);
  asset->Answer(std::move(handler), async);
  return true;
}

Value AssetLoader::BuiltIn(std::string_view name) {
  return BuiltInAssets::Load(name);
}

std::shared_ptr<AssetRef> AssetLoader::GetAssetByName(std::string_view name) {
  return Find(name);
}

void AssetLoader::UnloadAsset(std::string_view name, bool /*immediate*/) {
  if (auto asset = Find(name)) The().assets.Release(asset);
}

void AssetLoader::UpdateBundle() {
  State& state = The();
  // Handlers may load more.
  for (auto& asset : std::vector(state.loading)) asset->Step();
  std::erase_if(state.loading, [](auto& asset) { return asset->IsDone(); });
  if (Dispatcher::IsHeard(MsgDef::MSG_ASSET_LOAD_PERCENT)) {
    for (auto& [key, asset] : state.assets.All()) {
      Dispatcher::Send(MsgDef::MSG_ASSET_LOAD_PERCENT, asset, -1);
    }
  }
  // Assets go before bundles, here and in UnloadUnused, because an AssetRef gives its bundle back
  // when it is destroyed.
  DropUnused(false);
  Bundles::Update();
}

void AssetLoader::DropUnused(bool isShort) {
  The().assets.DropUnused([](auto& asset) { The().keys.erase(asset->assetName); }, isShort);
}

void AssetLoader::UnloadUnused() {
  DropUnused(true);
  Bundles::DropUnused(true);
}

// The loading list stays, so loads under way are still stepped and answer their handlers.
void AssetLoader::ClearData() {
  The().assets.Clear();
  The().keys.clear();
}

void AssetLoader::LoadAssetForLua(const std::string& key, ScriptFunction handler, bool async) {
  LoadAsset<SceneObject>(
      key, [handler = std::move(handler)](SceneObject* stored) { handler({stored}); }, async);
}

std::optional<std::string> AssetLoader::LoadLua(std::string_view path) {
  // Without the ending, the path gives the same key as the module's name.
  if (path.ends_with(".lua")) path.remove_suffix(4);
  return ScriptText(ScriptKey(path, '/'));
}

std::optional<std::string> AssetLoader::LuaAssetCustomLoader(std::string_view module) {
  return ScriptText(ScriptKey(module, '.'));
}
