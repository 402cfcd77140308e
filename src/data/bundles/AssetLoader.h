// Every asset by its name: panels, pictures, sounds, tables, scripts.
//
//   AssetLoader::LoadAsset<SceneObject>("BagPanel", [](SceneObject* stored) { ... }, true);
//   AssetLoader::UnloadAsset("BagPanel");
//
// - Each load calls back exactly once; with none when there is no such asset, or it is of another type.
// - A synchronous load calls back before it returns, and so does one whose asset is here already.
//   Pictures that may wait are decoded beside the game.
// - Each load is one use of the asset and wants its UnloadAsset. What nobody uses is kept for two minutes.
// - What no bundle holds is looked for in the assets built into the app. Before the first update that is all.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/bundles/AssetRef.h"
#include "data/bundles/Assets.h"
#include "engine/scene/Layout.h"
#include "engine/script/Script.h"

class AssetLoader {
 public:
  // Begins the asset side of the start-up, at each login.
  static void BootStrap();
  // The bundle server is known: the bundles are brought up to date.
  static void SetBundlesServerUrl(int cachebreaker);
  // Once a frame.
  static void UpdateBundle();

  template<class T>
  static void LoadAsset(const std::string& key, std::function<void(AssetPointer<T>)> handler, bool async) {
    auto typed = [handler = std::move(handler)](const Value& asset) {
      if (handler) handler(AssetAs<T>(asset));
    };
    if (!LoadFromBundles(key, typed, async)) typed(LoadBuiltIn<T>(key));
  }
  // Out of the app itself. Of a path such as "loading/Panel" the last part counts.
  template<class T>
  static AssetPointer<T> LoadBuiltIn(std::string_view path) {
    path.remove_prefix(path.rfind('/') + 1);
    if constexpr (std::is_same_v<T, SceneObject>) {
      return Layout::Template(path);
    } else {
      return AssetAs<T>(BuiltIn(path));
    }
  }

  static void UnloadAsset(std::string_view name, bool immediate = false);
  // Memory is short: what nobody uses goes now.
  static void UnloadUnused();
  // To watch how far its load is; none when nobody has loaded it.
  static std::shared_ptr<AssetRef> GetAssetByName(std::string_view name);
  // Whoever loads from now on gets what the bundles hold now. Assets in use stay with their users.
  static void ClearData();

  static void LoadAssetForLua(const std::string& key, ScriptFunction handler, bool async);
  // A script's text by its path, "ui/login.lua".
  static std::optional<std::string> LoadLua(std::string_view path);
  // The same by the name of its module, "ui.login".
  static std::optional<std::string> LuaAssetCustomLoader(std::string_view module);

  // An address that the developers' login panel keeps here. Nothing loads from it.
  inline static std::string CDN_URL;

 private:
  struct Listeners;
  // False, without a call back, when no bundle holds it.
  static bool LoadFromBundles(const std::string& key, AssetRef::Handler handler, bool async);
  static Value BuiltIn(std::string_view name);
  static void DropUnused(bool isShort);
};
