/*
 * Holds the one script environment, runs its main module and calls the scripts' global functions
 * through Try, so that an error ends there. Env creates the environment on first use, with the
 * classes of ScriptClasses in place before any script runs.
 */
#include "scripts/LuaManager.h"

#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "engine/scene/Dispatcher.h"
#include "engine/scene/Time.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"
#include "scripts/ScriptClasses.h"

REGISTER_COMPONENT(LuaManager)
SCRIPT_CLASS(LuaManager, instance)
REGISTER_COMPONENT(LuaInitComponent)

Script& LuaManager::Env() {
  // Never closed: objects that go at the end of the game still hold parts of it.
  static Script* mEnv = [] {
    auto* created = new Script(AssetLoader::LuaAssetCustomLoader);
    ScriptClasses::Open(*created);
    return created;
  }();
  return *mEnv;
}

void LuaManager::InitLuaMain() {
  // The flag keeps the result, so a main module that failed is run again at the next call.
  if (!hasInitLuaEnv) hasInitLuaEnv = Try([] { Env().Run("require 'frameworks.luamain'", "LuaMain"); });
}

void LuaManager::LoadLua() {
  InitLuaMain();
  Dispatcher::Send(MsgDef::MSG_LOAD_LUA_COMPLETE);
}

void LuaManager::Call(std::string_view function, const Value& argument) {
  Try([&] { Env().Call(function, Args(argument)); });
}

bool LuaManager::Has(std::string_view function) {
  return Env().Globals()[function].As<ScriptFunction>() != nullptr;
}

void LuaManager::OnFrame() {
  // Unlike a LuaBehaviour's Update, this one gets the current time, not the length of the frame.
  Call("Update", static_cast<float>(Time::Now()));
}
