// How the two halves of the script host share the Lua state. Included by them only.
//
// Lua leaves a failing call by a jump that runs no destructors. So nothing here lets Lua raise an error while
// C++ objects are alive: our functions throw, and Guarded turns the exception into Lua's error at the end;
// what may run script code goes through a protected call.
#pragma once

#include <lua.hpp>
#include <map>

#include "engine/script/Script.h"

struct ScriptReference::Slot {
  std::weak_ptr<ScriptCore> core;
  int number;
  ~Slot();
};

struct ScriptCore : std::enable_shared_from_this<ScriptCore> {
  lua_State* state;
  Script::Loader loader;

  explicit ScriptCore(Script::Loader loader);
  ~ScriptCore();
  static ScriptCore& Of(lua_State* L) { return **static_cast<ScriptCore**>(lua_getextraspace(L)); }

  void Push(lua_State* L, const Value& value);
  Value Read(lua_State* L, int index);
  // The reference's table or function; nil for another environment's.
  void Push(lua_State* L, const ScriptReference& reference);
  template<class T>
  T Keep(lua_State* L);  // takes the topmost value

  // The time of the script that runs. What our own functions take doesn't count: they may load something.
  using Clock = std::chrono::steady_clock;
  int depth = 0;  // of calls into scripts
  Clock::duration left{};
  Clock::time_point lastLook;
  void CountTime(lua_State* L);
  void StartClock(const void* function);
  void StopClock(lua_State* L, int function);
  // Functions that ran on for too long, and how much time the next call of each gets.
  struct Endless {
    ScriptFunction function;
    std::chrono::milliseconds allowed;
  };
  std::map<const void*, Endless> endless;

  // Calls the function that lies below its arguments, and takes both and the results off the stack.
  Args Call(lua_State* L, int arguments);

  void OpenObjects(lua_State* L);
};

// Who uses the stack of `L` leaves it as it was.
struct ScriptStack {
  lua_State* L;
  int top;
  explicit ScriptStack(lua_State* L, int needed = 16) : L(L), top(lua_gettop(L)) {
    if (!lua_checkstack(L, needed)) throw ScriptError("the script's stack is full");
  }
  ~ScriptStack() { lua_settop(L, top); }
};

template<int (*function)(lua_State*)>
int Guarded(lua_State* L) {
  int results = -1;
  try {
    results = function(L);
  } catch (const std::exception& error) {
    lua_settop(L, 0);
    luaL_where(L, 1);
    lua_pushstring(L, error.what());
  }
  if (results >= 0) return results;
  lua_concat(L, 2);
  return lua_error(L);
}

template<class T>
T ScriptCore::Keep(lua_State* L) {
  T reference;
  reference.slot = std::make_shared<ScriptReference::Slot>(weak_from_this(), luaL_ref(L, LUA_REGISTRYINDEX));
  return reference;
}
