/*
 * Keeps the members that classes open to scripts and finds them again by name. Open only collects
 * them; OpenAll later gives one environment its tables of static members, while the others are
 * looked up through Find when a script touches a value. Fill and PathOf serve the conversion of
 * what scripts hand over.
 */
#include "engine/script/ScriptClass.h"

#include "engine/files/Files.h"

namespace {

struct State {
  std::vector<std::pair<std::string_view, std::vector<ScriptMember>>> classes;
  // Closures in scripts hold pointers to these entries, which stay where they are when the map
  // grows.
  std::unordered_multimap<std::string_view, ScriptMember> members;  // that aren't static
};

// Filled while static objects are built, in any order.
State& The() {
  static auto* state = new State;
  return *state;
}

}  // namespace

bool ScriptClass::Open(std::string_view name, std::vector<ScriptMember> members) {
  // For "ui::Panel" rfind gives 3 and "Panel" is left; without a colon npos + 1 is 0 and nothing
  // is cut.
  name.remove_prefix(name.rfind(':') + 1);  // without its namespace
  for (const ScriptMember& member : members) {
    if (!member.isStatic) The().members.emplace(member.name, member);
  }
  The().classes.emplace_back(name, std::move(members));
  return true;
}

const ScriptMember* ScriptClass::Find(const Value& self, std::string_view name) {
  if (name.starts_with('_')) name.remove_prefix(1);
  auto [first, last] = The().members.equal_range(name);
  auto found = std::find_if(first, last, [&](auto& entry) { return entry.second.owns(self); });
  return found == last ? nullptr : &found->second;
}

void ScriptClass::OpenAll(const Script& script) {
  ScriptTable globals = script.Globals();
  for (auto& [name, members] : The().classes) {
    if (globals[name].IsNone()) globals.Set(name, script.NewTable());
    ScriptTable table = globals[name].Or(ScriptTable());
    for (const ScriptMember& member : members) {
      if (!member.isStatic) continue;
      // Read once, when the environment is made, which is enough since OpenMember admits only
      // constants here.
      if (member.read) table.Set(member.name, member.read({}));
      if (member.call) {
        table.Set(member.name,
                  script.Bind([call = member.call](const Args& args) { return call({}, args); }));
      }
    }
  }
}

void ScriptClass::Fill(const Value& record, const ScriptTable& fields) {
  fields.Each([&](const Value& key, const Value& value) {
    const ScriptMember* field = Find(record, key.ToText());
    if (!field || !field->assign || !field->assign(record, value)) {
      throw ScriptError(Concat("there is no field \"", key.ToText(), "\" that takes this value"));
    }
  });
}

std::filesystem::path ScriptClass::PathOf(const Value& name) {
  auto path = Files::Join(Files::PersistentFolder() / "cache", name.ToText());
  if (!path) throw ScriptError(Concat("\"", name.ToText(), "\" can't be a file's name"));
  return *path;
}
