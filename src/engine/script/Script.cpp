/*
 * Runs Lua code for the engine under a time limit and turns its failures into ScriptErrors.
 * Script::Run, ScriptFunction and ScriptTable all end in ScriptCore::Call: Run compiles a chunk
 * for it, a function is pushed with its arguments, and table lookups, writes and lengths are
 * wrapped in small C functions so that they are protected too. The outermost call starts and stops
 * the clock, which the count hook reads while the script runs. References hold a registry number
 * and a weak pointer to the core, so they may outlive it.
 */
#include "engine/script/Script.h"

#include <set>

#include "engine/script/ScriptClass.h"
#include "engine/script/ScriptCore.h"
#include "engine/values/Log.h"

namespace {

int Traceback(lua_State* L) {
  const char* text = luaL_tolstring(L, 1, nullptr);
  luaL_traceback(L, L, text, 1);
  return 1;
}

int Print(lua_State* L) {
  std::string line;
  // The count is taken once, as each luaL_tolstring below pushes a string of its own. print(1,
  // nil, {}) logs "1 nil table".
  for (int i = 1, count = lua_gettop(L); i <= count; ++i) {
    if (i > 1) line += ' ';
    size_t length = 0;
    // A failing __tostring would jump over `line`, so only plain values go through it.
    bool isPlain = lua_type(L, i) != LUA_TTABLE;
    const char* text = isPlain ? luaL_tolstring(L, i, &length) : "table";
    line.append(text, isPlain ? length : 5);
  }
  Log::Info(line);
  return 0;
}

// Finds a module for `require`.
int Search(lua_State* L) {
  std::string name = lua_tostring(L, 1);
  auto source = ScriptCore::Of(L).loader(name);
  if (!source) {
    // Lua's require takes a lone string as the reason why this searcher found nothing, while a
    // loader with its extra value ends the search. A module that doesn't compile throws, so the
    // script sees the syntax error.
    lua_pushstring(L, Concat("no script ", name).c_str());
    return 1;
  }
  if (luaL_loadbufferx(L, source->data(), source->size(), ("=" + name).c_str(), "t") != LUA_OK) {
    throw ScriptError(lua_tostring(L, -1));
  }
  lua_pushstring(L, name.c_str());
  return 2;
}

// What is left of the standard libraries.
constexpr char kPlainLibraries[] = R"(
dofile, loadfile, string.dump = nil, nil, nil
local load = load
_G.load = function(chunk, name, mode, ...) return load(chunk, name, "t", ...) end
os = {time = os.time, clock = os.clock, date = os.date, difftime = os.difftime}
package.loaded.os = os
package.loadlib, package.searchpath, package.path, package.cpath = nil, nil, "", ""
package.searchers = {package.searchers[1], ...}
debug = {traceback = debug.traceback}
package.loaded.debug = debug
)";

void OpenLibraries(lua_State* L) {
  constexpr luaL_Reg kLibraries[] = {
      {LUA_GNAME, luaopen_base},          {LUA_LOADLIBNAME, luaopen_package}, {LUA_TABLIBNAME, luaopen_table},
      {LUA_STRLIBNAME, luaopen_string},   {LUA_MATHLIBNAME, luaopen_math},    {LUA_UTF8LIBNAME, luaopen_utf8},
      {LUA_COLIBNAME, luaopen_coroutine}, {LUA_OSLIBNAME, luaopen_os},        {LUA_DBLIBNAME, luaopen_debug}};
  for (auto& library : kLibraries) {
    luaL_requiref(L, library.name, library.func, 1);
    lua_pop(L, 1);
  }
  lua_register(L, "print", &Guarded<Print>);
  // The text above runs as a chunk with Search as its `...`, which becomes the second searcher
  // after Lua's own for preloaded modules. It needs the libraries open, since it cuts them down in
  // place.
  luaL_loadstring(L, kPlainLibraries);
  lua_pushcfunction(L, &Guarded<Search>);
  lua_call(L, 1, 0);
}

constexpr int kInstructions = 100'000;  // between two looks at the clock: a millisecond or so

void Watch(lua_State* L, lua_Debug*) {
  ScriptCore::Of(L).CountTime(L);
}

// This and the two below run through ScriptCore::Call, since a metamethod may run script code and
// a bad key raises an error.
int GetItem(lua_State* L) {
  lua_gettable(L, 1);
  return 1;
}
int SetItem(lua_State* L) {
  lua_settable(L, 1);
  return 0;
}
int GetLength(lua_State* L) {
  lua_pushinteger(L, luaL_len(L, 1));
  return 1;
}

}  // namespace

ScriptReference::Slot::~Slot() {
  // While the core is being destroyed the lock already fails, so the references kept in `endless`
  // don't touch the closed state.
  if (auto owner = core.lock()) luaL_unref(owner->state, LUA_REGISTRYINDEX, number);
}

ScriptReference::operator bool() const {
  return slot && !slot->core.expired();
}

bool ScriptReference::operator==(const ScriptReference& other) const {
  auto core = slot ? slot->core.lock() : nullptr;
  if (!core || !other) return !*this && !other;
  ScriptStack stack(core->state);
  core->Push(core->state, *this);
  core->Push(core->state, other);
  return lua_rawequal(core->state, -1, -2);
}

ScriptCore::ScriptCore(Script::Loader moduleLoader)
    : state(luaL_newstate()), loader(std::move(moduleLoader)) {
  *static_cast<ScriptCore**>(lua_getextraspace(state)) = this;  // every coroutine starts with a copy of it
  OpenLibraries(state);
  OpenObjects(state);
  lua_sethook(state, &Watch, LUA_MASKCOUNT, kInstructions);  // coroutines inherit it
}

ScriptCore::~ScriptCore() {
  lua_close(state);
}

void ScriptCore::Push(lua_State* L, const ScriptReference& reference) {
  // Registry numbers mean something only in their own state; the same number here could be another
  // table.
  if (reference.slot && reference.slot->core.lock().get() == this) {
    lua_rawgeti(L, LUA_REGISTRYINDEX, reference.slot->number);
  } else {
    lua_pushnil(L);
  }
}

void ScriptCore::CountTime(lua_State* L) {
  constexpr Clock::duration kLongest = std::chrono::milliseconds(50);
  Clock::time_point now = Clock::now();
  // A look comes after each 100,000 instructions, so a long gap points to one of our own
  // functions: 2 s of loading cost the script only 50 ms.
  left -= std::min(now - std::exchange(lastLook, now), kLongest);
  if (left > Clock::duration::zero()) return;
  // From here on each instruction fails, so that no script can catch this and go on.
  lua_sethook(L, &Watch, LUA_MASKCOUNT, 1);
  // `L` may be a coroutine, whose error merely ends it; the main thread that resumed it has to
  // stop as well.
  lua_sethook(state, &Watch, LUA_MASKCOUNT, 1);
  luaL_error(L, "it ran for too long");
}

void ScriptCore::StartClock(const void* function) {
  auto known = endless.find(function);
  left = known == endless.end() ? Script::longestRun : known->second.allowed;
  lastLook = Clock::now();
}

void ScriptCore::StopClock(lua_State* L, int function) {
  const void* key = lua_topointer(L, function);
  if (left > Clock::duration::zero()) {
    // One call that ends in time is enough to get the full limit back.
    if (!endless.empty()) endless.erase(key);
    return;
  }
  lua_sethook(state, &Watch, LUA_MASKCOUNT, kInstructions);
  lua_pushvalue(L, function);
  // The kept reference holds the function in memory, so that its address can't become that of
  // another function, which would inherit the shorter time.
  auto [known, isNew] = endless.try_emplace(key, Endless{Keep<ScriptFunction>(L), Script::longestRun});
  // From 5000 ms the next calls get 500, 50 and then 20 ms for as long as they overrun.
  known->second.allowed = std::max(known->second.allowed / 10, std::chrono::milliseconds(20));
}

Args ScriptCore::Call(lua_State* L, int arguments) {
  int function = lua_gettop(L) - arguments;
  lua_pushvalue(L, function);  // for StopClock
  lua_pushcfunction(L, &Traceback);
  // Turns f a b f' T into f' T f a b, where f' is the copy and T the traceback handler: lua_pcall
  // takes f, a and b, and its results begin right above T.
  lua_rotate(L, function, 2);
  int handler = function + 1;
  bool isFirst = depth++ == 0;  // those inside it share its time
  if (isFirst) StartClock(lua_topointer(L, function));
  int result = lua_pcall(L, arguments, LUA_MULTRET, handler);
  --depth;
  if (isFirst) StopClock(L, function);
  if (result != LUA_OK) {
    std::string text = lua_tostring(L, -1) ? lua_tostring(L, -1) : "a script failed";
    lua_settop(L, function - 1);
    throw ScriptError(text);
  }
  Args results;
  for (int i = handler + 1; i <= lua_gettop(L); ++i) results.Add(Read(L, i));
  lua_settop(L, function - 1);
  return results;
}

Args ScriptFunction::operator()(const Args& args) const {
  // The locked pointer keeps the environment alive until the call returns, even if its owner lets
  // go of it meanwhile.
  auto core = slot ? slot->core.lock() : nullptr;
  if (!core) return {};
  ScriptStack stack(core->state, static_cast<int>(args.size()) + 16);
  core->Push(core->state, *this);
  for (const Value& value : args) core->Push(core->state, value);
  return core->Call(core->state, static_cast<int>(args.size()));
}

Value ScriptTable::operator[](const Value& key) const {
  auto core = slot ? slot->core.lock() : nullptr;
  if (!core) return {};
  ScriptStack stack(core->state);
  lua_pushcfunction(core->state, &GetItem);
  core->Push(core->state, *this);
  core->Push(core->state, key);
  return core->Call(core->state, 2)[0];
}

void ScriptTable::Set(const Value& key, const Value& value) {
  auto core = slot ? slot->core.lock() : nullptr;
  if (!core) return;
  ScriptStack stack(core->state);
  lua_pushcfunction(core->state, &SetItem);
  core->Push(core->state, *this);
  core->Push(core->state, key);
  core->Push(core->state, value);
  core->Call(core->state, 3);
}

int ScriptTable::Length() const {
  auto core = slot ? slot->core.lock() : nullptr;
  if (!core) return 0;
  ScriptStack stack(core->state);
  lua_pushcfunction(core->state, &GetLength);
  core->Push(core->state, *this);
  return static_cast<int>(core->Call(core->state, 1)[0].ToInt());
}

Args ScriptTable::Call(std::string_view function, const Args& args) const {
  Value found = (*this)[function];
  auto* callable = found.As<ScriptFunction>();
  return callable ? (*callable)(args) : Args();
}

void ScriptTable::Each(const std::function<void(const Value& key, const Value& value)>& visit) const {
  auto core = slot ? slot->core.lock() : nullptr;
  if (!core) return;
  std::vector<std::pair<Value, Value>> items;  // the visitor may change the table
  {
    ScriptStack stack(core->state);
    lua_State* L = core->state;
    core->Push(L, *this);
    lua_pushnil(L);
    while (lua_next(L, -2)) {
      items.emplace_back(core->Read(L, -2), core->Read(L, -1));
      lua_pop(L, 1);
    }
  }
  for (auto& [key, value] : items) visit(key, value);
}

Script::Script(Loader loader) : core(std::make_shared<ScriptCore>(std::move(loader))) {
  // Not done in ScriptCore's constructor: the references made here need weak_from_this, which
  // works only once the shared pointer exists.
  ScriptClass::OpenAll(*this);
}
Script::~Script() = default;

Args Script::Run(std::string_view source, const std::string& chunkName) {
  lua_State* L = core->state;
  ScriptStack stack(L);
  if (luaL_loadbufferx(L, source.data(), source.size(), ("=" + chunkName).c_str(), "t") != LUA_OK) {
    throw ScriptError(lua_tostring(L, -1));
  }
  return core->Call(L, 0);
}

Args Script::Call(std::string_view function, const Args& args) {
  return Globals().Call(function, args);
}

ScriptTable Script::Globals() const {
  lua_pushglobaltable(core->state);
  return core->Keep<ScriptTable>(core->state);
}

ScriptTable Script::NewTable() const {
  lua_newtable(core->state);
  return core->Keep<ScriptTable>(core->state);
}

bool Script::Try(const std::function<void()>& run) {
  static auto* told = new std::set<std::string, std::less<>>;  // by the place, since the text may change
  try {
    run();
    return true;
  } catch (const ScriptError& error) {
    std::string_view text = error.what();
    // An error that passed through nested calls holds several traces; the last is that of the
    // outermost. "no item 7" and "no item 8" from the same place differ only before the trace, so
    // they are logged once.
    size_t trace = text.rfind("\nstack traceback:");
    if (told->emplace(text.substr(trace == text.npos ? 0 : trace)).second) Log::Error(text);
    return false;
  }
}
