// Lua for the game's scripts: one environment with one module loader.
//
// Scripts get the plain libraries only: no files, processes, native modules or bytecode. Values cross as
// engine Values: nil is none, an integer comes out as int32_t when it fits and else as int64_t, tables and
// functions as the references below. Scene objects and components are reached through the class registry:
//
//   local panel = Find("BagPanel")           -- by class, in the loaded scenes
//   panel.btnUse:SetActive(panel.count > 0)  -- listed fields and methods
//   panel:GetComponent("Label").text = "..."
//
// How a feature opens more of itself is told in ScriptClass.h.
//
// Main thread only. An error inside a script reaches the caller as a ScriptError. One that runs on for
// seconds is ended the same way; what does so again gets less time from then on, since it may be called every
// frame.
#pragma once

#include <chrono>
#include <functional>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/values/Value.h"

struct lua_State;
struct ScriptCore;

// What went wrong, with the script's own stack.
struct ScriptError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// Keeps something of the environment alive. Does nothing once the environment is gone.
class ScriptReference {
 public:
  ScriptReference() = default;
  explicit operator bool() const;
  // Whether both are the same table or function.
  bool operator==(const ScriptReference& other) const;

 protected:
  friend struct ScriptCore;
  struct Slot;
  std::shared_ptr<Slot> slot;
};

class ScriptFunction : public ScriptReference {
 public:
  // All results; none from a function of an environment that is gone.
  Args operator()(const Args& args = {}) const;
};

class ScriptTable : public ScriptReference {
 public:
  Value operator[](const Value& key) const;
  void Set(const Value& key, const Value& value);
  int Length() const;
  // Calls the function of that name with these arguments alone. Nothing when there is none.
  Args Call(std::string_view function, const Args& args = {}) const;
  void Each(const std::function<void(const Value& key, const Value& value)>& visit) const;
};

class Script {
 public:
  // The source of the module that a script requires; none when there is no such module.
  using Loader = std::function<std::optional<std::string>(const std::string& module)>;
  explicit Script(Loader loader);
  ~Script();
  Script(const Script&) = delete;
  Script& operator=(const Script&) = delete;

  // Runs a text in the global scope and gives what it returned. Errors name the chunk.
  Args Run(std::string_view source, const std::string& chunkName);
  // Calls a global function. Nothing when there is none.
  Args Call(std::string_view function, const Args& args = {});

  ScriptTable Globals() const;
  ScriptTable NewTable() const;
  // Runs something of a script; false, with a log line, when it fails. What fails at the same place again and
  // again is told once.
  static bool Try(const std::function<void()>& run);
  inline static std::chrono::milliseconds longestRun{5000};

  // A function of ours for scripts. An exception in it becomes the script's error.
  ScriptFunction Bind(std::function<Value(const Args& args)> function) const;

 private:
  std::shared_ptr<ScriptCore> core;
};
