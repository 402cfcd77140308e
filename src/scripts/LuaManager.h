// The host of the game's scripts, which come with the bundles: one environment for the whole run, whose
// modules are assets. The main module is "frameworks.luamain".
//
// A script that fails costs one log line with its trace, and the game goes on.
#pragma once

#include <functional>
#include <string_view>

#include "core/Singleton.h"
#include "engine/script/Script.h"

class LuaManager : public BaseGameSingleton<LuaManager> {
  COMPONENT(LuaManager, BaseGameSingleton<LuaManager>, InitLuaMain, LoadLua)
 public:
  static Script& Env();

  // Runs the main module, once.
  void InitLuaMain();
  // The same as a step of the start-up: "MSG_LOAD_LUA_COMPLETE" follows in any case.
  void LoadLua();

  // Calls a global function of the scripts. Nothing when they have none of that name.
  static void Call(std::string_view function, const Value& argument = {});
  static bool Has(std::string_view function);
  static bool Try(const std::function<void()>& run) { return Script::Try(run); }

 protected:
  void OnFrame() override;
  void ClearData() override {}  // the scripts live on through a new login

 private:
  inline static bool hasInitLuaEnv = false;
};

// On an object that needs the scripts: their main module runs before it.
class LuaInitComponent : public Component {
  COMPONENT(LuaInitComponent, Component)
 protected:
  void OnCreate() override { LuaManager::instance().InitLuaMain(); }
};
