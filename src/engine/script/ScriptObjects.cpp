// Values between the engine and Lua, and the scene as scripts see it.
#include <limits>

#include "engine/scene/Component.h"
#include "engine/script/ScriptClass.h"
#include "engine/script/ScriptCore.h"

namespace {

constexpr char kValueClass[] = "engine value";

// A value that Lua can only hold: a scene object, a component, a point, a record.
Value* Held(lua_State* L, int index) {
  // Null, not an error, for anything that isn't such a value, so callers check it or know what
  // lies there.
  return static_cast<Value*>(luaL_testudata(L, index, kValueClass));
}

// Lua frees the memory itself but knows no destructors, so its collector calls this to end the
// Value that Push built in place.
int Drop(lua_State* L) {
  Held(L, 1)->~Value();
  return 0;
}

// Members of every scene object, and of every component for the object it stands on.
struct ObjectMember {
  std::string_view name;
  Value (*call)(SceneObject& object, const Args& args);
};
const ClassInfo& ClassNamed(const Value& name) {
  const ClassInfo* info = ClassInfo::Find(name.ToText());
  if (!info) throw ScriptError(Concat("there is no class \"", name.ToText(), "\""));
  return *info;
}
constexpr ObjectMember kObjectMembers[] = {
    {"GetName", [](SceneObject& object, const Args&) { return Value(object.Name()); }},
    {"GetParent", [](SceneObject& object, const Args&) { return Value(object.Parent()); }},
    {"GetChild",  // by a path of names, or by its number from 0
     [](SceneObject& object, const Args& args) {
       // A digit in quotes is still a path: GetChild("2") looks for an object named 2, while
       // GetChild(2) asks for the child after 0 and 1.
       bool isPath = args[0].Is<std::string>();
       return Value(isPath ? object.Descendant(args[0].ToText()) : object.Child(int(args[0].ToInt(-1))));
     }},
    {"GetChildCount", [](SceneObject& object, const Args&) { return Value(object.ChildCount()); }},
    {"GetComponent",
     [](SceneObject& object, const Args& args) { return Value(object.Get(ClassNamed(args[0]))); }},
    {"AddComponent",
     [](SceneObject& object, const Args& args) {
       const ClassInfo& info = ClassNamed(args[0]);
       if (!info.create) throw ScriptError(Concat(info.name, " can't be added"));
       return Value(object.Add(info));
     }},
    {"IsActive", [](SceneObject& object, const Args&) { return Value(object.IsActive()); }},
    {"SetActive",
     [](SceneObject& object, const Args& args) { return object.SetActive(args[0].ToBool()), Value(); }},
    {"Copy",
     [](SceneObject& object, const Args& args) { return Value(object.Copy(args[0].As<SceneObject>())); }},
    {"Destroy", [](SceneObject& object, const Args&) { return object.Destroy(), Value(); }},
};

// Looks the entity up anew at each call, since a script may hold on to it after it was destroyed.
// Throws in place of giving null, so that callers can use the result at once.
Entity& Living(lua_State* L, int index) {
  Value* held = Held(L, index);
  Entity* entity = held ? held->As<Entity>() : nullptr;
  if (!entity) throw ScriptError("the object of this call is gone, or none was given before the ':'");
  return *entity;
}

Args Arguments(lua_State* L, int first) {
  Args args;
  for (int i = first, count = lua_gettop(L); i <= count; ++i) args.Add(ScriptCore::Of(L).Read(L, i));
  return args;
}

// The closure carries just the method's address; the object arrives with each call as the first
// argument. So a script can do `local f = a.Foo` and call f on something else, which is why the
// class is asked for the method again.
int CallMethod(lua_State* L) {
  auto* method = static_cast<const MethodInfo*>(lua_touserdata(L, lua_upvalueindex(1)));
  auto* component = dynamic_cast<Component*>(&Living(L, 1));
  // The method may have been taken from an object of another class.
  if (!component || component->Class().Method(method->name) != method) {
    throw ScriptError(Concat(method->name, " was called on an object that lacks it"));
  }
  ScriptCore::Of(L).Push(L, method->call(*component, Arguments(L, 2)));
  return 1;
}

int CallObjectMember(lua_State* L) {
  auto* member = static_cast<const ObjectMember*>(lua_touserdata(L, lua_upvalueindex(1)));
  Entity& entity = Living(L, 1);
  auto* component = dynamic_cast<Component*>(&entity);
  // An entity that is neither a component nor a scene object makes the cast throw, and Guarded
  // passes that on as the script's error.
  SceneObject& object = component ? *component->object : dynamic_cast<SceneObject&>(entity);
  ScriptCore::Of(L).Push(L, member->call(object, Arguments(L, 2)));
  return 1;
}

int CallOpenMember(lua_State* L) {
  auto* member = static_cast<const ScriptMember*>(lua_touserdata(L, lua_upvalueindex(1)));
  const Value* self = Held(L, 1);
  // The call itself follows the pointer it gets from `self` without a check, so owns has to come
  // first; it is false for an entity that is gone, too.
  if (!self || !member->owns(*self)) {
    throw ScriptError(Concat(member->name, " was called on what lacks it, or without the ':'"));
  }
  ScriptCore::Of(L).Push(L, member->call(*self, Arguments(L, 2)));
  return 1;
}

// Only the address of `info` goes into the closure, so it has to live as long as the environment.
// That holds for the table above and for the entries of ScriptClass, which are never removed.
template<class Info>
int PushCall(lua_State* L, const Info& info, lua_CFunction function) {
  lua_pushlightuserdata(L, const_cast<Info*>(&info));
  lua_pushcclosure(L, function, 1);
  return 1;
}

// The numbers of a point or colour by their usual letters.
std::optional<float> NumberOf(const Value& value, char letter) {
  // A letter that the type lacks, such as 'z' of a Vector2, ends at nullopt, and GetMember makes
  // nil of it.
  if (auto* point = value.As<Vector2>()) {
    if (letter == 'x') return point->x;
    if (letter == 'y') return point->y;
  } else if (auto* point = value.As<Vector3>()) {
    if (letter == 'x') return point->x;
    if (letter == 'y') return point->y;
    if (letter == 'z') return point->z;
  } else if (auto* color = value.As<Color>()) {
    if (letter == 'r') return color->r;
    if (letter == 'g') return color->g;
    if (letter == 'b') return color->b;
    if (letter == 'a') return color->a;
  }
  return std::nullopt;
}

int PushOpenMember(lua_State* L, const Value& self, const ScriptMember& member) {
  if (member.call) return PushCall(L, member, &Guarded<CallOpenMember>);
  return ScriptCore::Of(L).Push(L, member.read(self)), 1;
}

// Answers `value.name` in a script. For a component its own fields and methods come first, then
// "object", then listed members, and last those of the scene object; so a component's field named
// GetName would hide the object's.
int GetMember(lua_State* L) {
  ScriptCore& core = ScriptCore::Of(L);
  // lua_tostring would turn a number key into a string on the stack, so only real strings are
  // asked. The view stays valid while the key lies there.
  std::string_view name = lua_type(L, 2) == LUA_TSTRING ? lua_tostring(L, 2) : "";
  const Value* held = Held(L, 1);
  if (held && !held->Is<Ref<Entity>>()) {
    if (const ScriptMember* member = ScriptClass::Find(*held, name)) return PushOpenMember(L, *held, *member);
    auto number = name.size() == 1 ? NumberOf(*held, name[0]) : std::nullopt;
    return core.Push(L, number ? Value(*number) : Value()), 1;
  }
  // Throws if `held` is null, so `*held` needs no check below.
  Entity& entity = Living(L, 1);
  if (auto* component = dynamic_cast<Component*>(&entity)) {
    const ClassInfo& info = component->Class();
    if (const FieldInfo* field = info.Field(name)) return core.Push(L, field->read(*component)), 1;
    if (const MethodInfo* method = info.Method(name)) return PushCall(L, *method, &Guarded<CallMethod>);
    if (name == "object") return core.Push(L, component->object), 1;
  }
  if (const ScriptMember* member = ScriptClass::Find(*held, name)) return PushOpenMember(L, *held, *member);
  for (const ObjectMember& member : kObjectMembers) {
    if (member.name == name) return PushCall(L, member, &Guarded<CallObjectMember>);
  }
  return 0;
}

// Tries a component's own field first and a listed member only without one. A record is changed
// inside the script's own value, so a copy that was read from a field has to be assigned back to
// reach its object.
int SetMember(lua_State* L) {
  std::string_view name = lua_type(L, 2) == LUA_TSTRING ? lua_tostring(L, 2) : "";
  const Value* held = Held(L, 1);
  const bool isEntity = held && held->Is<Ref<Entity>>();
  auto* component = isEntity ? dynamic_cast<Component*>(&Living(L, 1)) : nullptr;
  const FieldInfo* field = component ? component->Class().Field(name) : nullptr;
  const ScriptMember* member = field || !held ? nullptr : ScriptClass::Find(*held, name);
  if (member && member->assign && member->assign(*held, ScriptCore::Of(L).Read(L, 3))) return 0;
  // Also reached when a listed member refuses the value or can't be set.
  if (!field) throw ScriptError(Concat("there is no field \"", name, "\" to set"));
  if (!field->assign(*component, ScriptCore::Of(L).Read(L, 3))) {
    throw ScriptError(Concat("the field \"", name, "\" holds another kind of value"));
  }
  component->OnFieldsChanged();
  return 0;
}

using BoundFunction = std::function<Value(const Args&)>;
int CallBound(lua_State* L) {
  // Bind put the value there, and scripts can't exchange an upvalue with what is left of the debug
  // library, so it needs no check for null.
  Value function = *Held(L, lua_upvalueindex(1));
  ScriptCore::Of(L).Push(L, (*function.As<BoundFunction>())(Arguments(L, 1)));
  return 1;
}

int FindByClass(lua_State* L) {
  const ClassInfo& info = ClassNamed(ScriptCore::Of(L).Read(L, 1));
  ScriptCore::Of(L).Push(L, SceneObject::FindOfType(info, true));
  return 1;
}
int FindObject(lua_State* L) {
  ScriptCore::Of(L).Push(L, SceneObject::Find(ScriptCore::Of(L).Read(L, 1).ToText()));
  return 1;
}
// Unlike Living it doesn't throw for what is no entity: numbers, nil and records give false just
// as a destroyed object does.
int IsAlive(lua_State* L) {
  const Value* held = Held(L, 1);
  lua_pushboolean(L, held && held->As<Entity>());
  return 1;
}

template<class T, size_t... index>
int MakeOf(lua_State* L, std::index_sequence<index...>) {
  Args args = Arguments(L, 1);
  ScriptCore::Of(L).Push(L, T{static_cast<float>(args[index].ToDouble())...});
  return 1;
}
int MakeVector2(lua_State* L) {
  return MakeOf<Vector2>(L, std::make_index_sequence<2>());
}
int MakeVector3(lua_State* L) {
  return MakeOf<Vector3>(L, std::make_index_sequence<3>());
}
int MakeColor(lua_State* L) {
  // The last number may be left out: Color(1, 0, 0) becomes (1, 0, 0, 1).
  if (lua_gettop(L) == 3) lua_pushnumber(L, 1);
  return MakeOf<Color>(L, std::make_index_sequence<4>());
}

constexpr char kObjects[] = "engine objects";  // by instance id, as long as a script holds them

}  // namespace

void ScriptCore::OpenObjects(lua_State* L) {
  luaL_newmetatable(L, kValueClass);
  constexpr luaL_Reg kMembers[] = {{"__gc", &Drop},
                                   {"__index", &Guarded<GetMember>},
                                   {"__newindex", &Guarded<SetMember>},
                                   {nullptr, nullptr}};
  luaL_setfuncs(L, kMembers, 0);
  lua_pushboolean(L, false);
  lua_setfield(L, -2, "__metatable");  // scripts can't reach it, and so not __gc
  lua_pop(L, 1);

  luaL_getsubtable(L, LUA_REGISTRYINDEX, kObjects);
  lua_newtable(L);
  // With "v" the table's values are weak: an entry goes once no script holds the object's value.
  // Strong ones would pile up for each object that a script ever saw.
  lua_pushstring(L, "v");
  lua_setfield(L, -2, "__mode");
  lua_setmetatable(L, -2);
  lua_pop(L, 1);

  lua_register(L, "Find", &Guarded<FindByClass>);
  lua_register(L, "FindObject", &Guarded<FindObject>);
  lua_register(L, "IsAlive", &Guarded<IsAlive>);
  lua_register(L, "Vector2", &Guarded<MakeVector2>);
  lua_register(L, "Vector3", &Guarded<MakeVector3>);
  lua_register(L, "Color", &Guarded<MakeColor>);
}

void ScriptCore::Push(lua_State* L, const Value& value) {
  // Asked anew on each level, since lists may hold lists and each of them leaves its table on the
  // stack meanwhile.
  if (!lua_checkstack(L, 8)) throw ScriptError("the script's stack is full");
  if (value.IsNone()) return lua_pushnil(L);
  if (auto* v = value.As<bool>()) return lua_pushboolean(L, *v);
  if (auto* v = value.As<int32_t>()) return lua_pushinteger(L, *v);
  if (auto* v = value.As<int64_t>()) return lua_pushinteger(L, *v);
  if (auto* v = value.As<float>()) return lua_pushnumber(L, *v);
  if (auto* v = value.As<double>()) return lua_pushnumber(L, *v);
  if (auto* v = value.As<std::string>()) return (void)lua_pushlstring(L, v->data(), v->size());
  if (auto* v = value.As<ScriptTable>()) return Push(L, static_cast<const ScriptReference&>(*v));
  if (auto* v = value.As<ScriptFunction>()) return Push(L, static_cast<const ScriptReference&>(*v));
  if (auto* v = value.As<std::map<std::string, std::string>>()) {
    lua_createtable(L, 0, static_cast<int>(v->size()));
    for (auto& [key, text] : *v) {
      lua_pushlstring(L, text.data(), text.size());
      lua_setfield(L, -2, key.c_str());
    }
    return;
  }
  if (auto* v = value.As<Args>()) {
    lua_createtable(L, static_cast<int>(v->size()), 0);
    for (size_t i = 0; i < v->size(); ++i) {
      // Element 0 becomes t[1], as Lua counts from 1. A none leaves a hole, at which `#t` may
      // stop.
      Push(L, (*v)[i]);
      lua_rawseti(L, -2, static_cast<lua_Integer>(i + 1));
    }
    return;
  }
  const Entity* entity = value.As<Entity>();
  if (!entity && value.Is<Ref<Entity>>()) return lua_pushnil(L);  // it is gone
  if (entity) {
    // One Lua value for each object, so that it can be compared and be the key of a table.
    lua_getfield(L, LUA_REGISTRYINDEX, kObjects);
    // When found, the value stays and the table below it goes. Otherwise the table remains on the
    // stack for the entry made at the end.
    if (lua_rawgeti(L, -1, entity->InstanceId()) != LUA_TNIL) return lua_remove(L, -2);
    lua_pop(L, 1);
  }
  new (lua_newuserdatauv(L, sizeof(Value), 0)) Value(value);
  // Set only now, for from here on the collector calls Drop, which needs a complete Value; one
  // whose copying threw must not get there.
  luaL_setmetatable(L, kValueClass);
  if (entity) {
    lua_pushvalue(L, -1);
    lua_rawseti(L, -3, entity->InstanceId());
    lua_remove(L, -2);
  }
}

Value ScriptCore::Read(lua_State* L, int index) {
  switch (lua_type(L, index)) {
    case LUA_TBOOLEAN:
      return lua_toboolean(L, index) != 0;
    case LUA_TNUMBER: {
      // 2.0 stays a double though it is whole. Of the integers, 2147483647 comes out as int32_t
      // and 2147483648 as int64_t.
      if (!lua_isinteger(L, index)) return lua_tonumber(L, index);
      int64_t number = lua_tointeger(L, index);
      return std::in_range<int32_t>(number) ? Value(static_cast<int32_t>(number)) : Value(number);
    }
    case LUA_TSTRING: {
      size_t length = 0;
      const char* text = lua_tolstring(L, index, &length);
      return std::string(text, length);
    }
    case LUA_TTABLE:
      lua_pushvalue(L, index);
      return Keep<ScriptTable>(L);
    case LUA_TFUNCTION:
      lua_pushvalue(L, index);
      return Keep<ScriptFunction>(L);
    case LUA_TUSERDATA: {
      const Value* held = Held(L, index);
      return held ? *held : Value();
    }
    default:
      return {};
  }
}

ScriptFunction Script::Bind(BoundFunction function) const {
  lua_State* L = core->state;
  // Push has no Lua form for a std::function and wraps it as a held value. The closure keeps that
  // as its upvalue, so the function is destroyed once scripts and references have let go of the
  // closure.
  core->Push(L, Value(std::move(function)));
  lua_pushcclosure(L, &Guarded<CallBound>, 1);
  return core->Keep<ScriptFunction>(L);
}
