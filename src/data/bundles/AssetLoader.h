// Every asset by its name: panels, pictures, sounds, tables, scripts.
//
//   AssetLoader::LoadAsset<SceneObject>("BagPanel", [](SceneObject* stored) { ... }, true);
//   AssetLoader::UnloadAsset("BagPanel");
//
// - Each load calls back exactly once; with none when there is no such asset, or it is of another type.
// - A synchronous load calls back before it returns, and so does one whose asset is already here.
// - Each load is one use of the asset, and each wants its UnloadAsset. What nobody uses is kept for two minutes.
// - Before the bundles are there, and for what they lack, come the assets built into the app.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "data/bundles/AssetRef.h"
#include "data/bundles/Assets.h"
#include "engine/Dispatcher.h"

class ScriptFunction;

class AssetLoader {
 public:
  // Without it the update of the bundles is skipped.
  inline static bool loadFromAB = true;
  // An address that the developers' login panel keeps here. Nothing loads from it.
  inline static std::string CDN_URL;

  // Begins the asset side of the start-up. May be called again for a new login.
  static void BootStrap();
  // The bundle server is known now: the bundles are brought up to date.
  static void SetBundlesServerUrl(int cachebreaker);
  static void UpdateBundle();  // once a frame

  template<class T>
  static void LoadAsset(const std::string& key, std::function<void(AssetPointer<T>)> handler, bool async) {
    LoadAsset(key, [handler = std::move(handler)](const Value& asset) {
      if (handler) handler(AssetAs<T>(asset));
    }, async);
  }
  // The asset as it is.
  static void LoadAsset(const std::string& key, AssetRef::Handler handler, bool async);
  // What is built into the app; none when there is no such asset. "loading/Panel" names a "Panel".
  template<class T>
  static AssetPointer<T> LoadBuiltIn(std::string_view path) {
    return AssetAs<T>(BuiltIn(path));
  }

  static void UnloadAsset(std::string_view name, bool immediate = false);
  // To watch how far its load is; none when nobody has loaded it.
  static std::shared_ptr<AssetRef> GetAssetByName(std::string_view name);

  // A new file has come for the bundle: who loads from now on gets its assets out of that one.
  static void Renew(const std::string& bundle);
  static void ClearData();

  static void LoadAssetForLua(const std::string& key, const ScriptFunction& handler, bool async);
  // The text of a script by its path, "ui/login.lua", or by the name of its module, "ui.login".
  static std::optional<std::string> LoadLua(std::string_view path);
  static std::optional<std::string> LuaAssetCustomLoader(const std::string& module);
