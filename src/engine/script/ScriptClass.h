// Opens a class to scripts: one line in its source file lists what they may use.
//
//   SCRIPT_CLASS(BaseBuilding, id, level, GetPos, Click)
//   SCRIPT_CLASS(BuildingType, CASTLE, GATE)
//   SCRIPT_CLASS(CityManager, instance, GetCastleLevel, BuildingUpgradeRequest)
//
// Fields, methods, static functions, constants and enumerators are listed alike:
//
//   CityManager.instance():GetCastleLevel()        -- static ones by the class's name
//   building.level > 3 and building:GetPos().x     -- the others on what a script was given
//
// What a COMPONENT line lists is open already. A component needs this line only for static functions, for
// members of a base that is no component, and for methods that take a function.
//
// A script's function can be given wherever a std::function is wanted, and a table of fields for a record
// that is open itself. A path that a script names lies in the game's cache folder. Records are copied on
// their way; entities are referred to. Overloaded methods can't be listed.
#pragma once

#include <filesystem>
#include <map>

#include "engine/scene/Registry.h"
#include "engine/script/Script.h"

struct ScriptMember {
  std::string_view name;
  bool isStatic = false;
  bool (*owns)(const Value& self) = nullptr;
  // Those of a field or constant; none for functions.
  Value (*read)(const Value& self) = nullptr;
  bool (*assign)(const Value& self, const Value& value) = nullptr;  // none for what can't be set
  Value (*call)(const Value& self, const Args& args) = nullptr;     // none for fields
};

class ScriptClass {
 public:
  // The member of that name that this value has, or none. Names that the protocol begins with "_", which C++
  // keeps for itself, are listed without it.
  static const ScriptMember* Find(const Value& self, std::string_view name);
  // Gives the environment a table with the static members of each class.
  static void OpenAll(const Script& script);

  // Used by the line above and by the conversions below.
  static bool Open(std::string_view name, std::vector<ScriptMember> members);
  static void Fill(const Value& record, const ScriptTable& fields);
  static std::filesystem::path PathOf(const Value& name);
};

namespace detail {

using ScriptHeaders = std::map<std::string, std::string>;

template<class T>
struct FunctionType {
  static constexpr bool is = false;
};
template<class R, class... A>
struct FunctionType<std::function<R(A...)>> {
  static constexpr bool is = true;
  static std::function<R(A...)> Of(const ScriptFunction& call);
};

template<class T>
struct ListType {
  static constexpr bool is = false;
};
template<class T>
struct ListType<std::vector<T>> {
  static constexpr bool is = true;
};

template<class T>
Value ToScript(const T& value) {
  if constexpr (ListType<T>::is) {
    Args list;
    for (auto& item : value) list.Add(ToScript(item));
    return list;
  } else if constexpr (std::is_base_of_v<Entity, T>) {
    return Value(&value);
  } else if constexpr (std::is_same_v<T, std::filesystem::path>) {
    return value.native();
  } else {
    static_assert(!std::is_pointer_v<T> || Reference<T>::is, "a script could keep it for too long");
    return ToValue(value);
  }
}

template<class T>
bool FromScript(const Value& value, T& out) {
  constexpr bool isRecord = std::is_class_v<T> && std::is_copy_constructible_v<T> &&
                            std::is_default_constructible_v<T> && !std::is_same_v<T, Value> &&
                            !std::is_same_v<T, std::string> && !Reference<T>::is;
  if constexpr (FunctionType<T>::is) {
    auto* call = value.As<ScriptFunction>();
    if (call) out = FunctionType<T>::Of(*call);
    return call || value.IsNone();
  } else if constexpr (std::is_same_v<T, std::filesystem::path>) {
    out = ScriptClass::PathOf(value);
    return true;
  } else if constexpr (std::is_same_v<T, ScriptHeaders>) {
    value.Or(ScriptTable()).Each([&](auto& key, auto& text) { out[key.ToText()] = text.ToText(); });
    return true;
  } else if constexpr (!std::is_same_v<T, std::string> && std::is_constructible_v<T, std::string_view>) {
    std::string text = value.ToText();
    out = T(std::string_view(text));
    return true;
  } else {
    if constexpr (isRecord) {
      if (auto* fields = value.As<ScriptTable>()) {
        Value record{T()};
        ScriptClass::Fill(record, *fields);
        out = *record.As<T>();
        return true;
      }
    }
    return Convert(value, out);
  }
}

template<class R, class... A>
std::function<R(A...)> FunctionType<std::function<R(A...)>>::Of(const ScriptFunction& call) {
  return [call](A... given) -> R {
    Args args, results;
    (args.Add(ToScript(given)), ...);
    Script::Try([&] { results = call(args); });
    if constexpr (!std::is_void_v<R>) {
      R result{};
      FromScript(results[0], result);
      return result;
    }
  };
}

// How an argument is kept until the call, and handed over.
template<class P>
struct ScriptArgument {
  using Plain = std::remove_cvref_t<P>;
  static constexpr bool isEntity = std::is_base_of_v<Entity, Plain>;
  using Stored =
      std::conditional_t<isEntity, Plain*,
                         std::conditional_t<std::is_same_v<Plain, std::string_view>, std::string, Plain>>;
  Stored stored{};

  explicit ScriptArgument(const Value& value) {
    bool suits = FromScript(value, stored);
    if constexpr (isEntity) suits = suits && stored;
    if (!suits) throw ScriptError("an argument is of another type");
  }
  decltype(auto) Give() {
    if constexpr (isEntity) {
      return static_cast<Plain&>(*stored);
    } else {
      return static_cast<Stored&>(stored);
    }
  }
};

template<class R, class... P, class F>
Value CallFromScript(const F& function, const Args& args) {
  auto given = [&]<size_t... index>(std::index_sequence<index...>) {
    return std::tuple<ScriptArgument<P>...>{ScriptArgument<P>(args[index])...};
  }
  (std::index_sequence_for<P...>());
  return std::apply(
      [&](auto&... argument) -> Value {
        if constexpr (std::is_void_v<R>) {
          function(argument.Give()...);
          return {};
        } else {
          return ToScript<std::remove_cvref_t<R>>(function(argument.Give()...));
        }
      },
      given);
}

template<class T>
T* ScriptSelf(const Value& value) {
  if constexpr (std::is_base_of_v<Entity, T>) {
    return value.As<T>();
  } else {
    if (auto* shared = value.As<std::shared_ptr<T>>()) return shared->get();
    return const_cast<T*>(value.As<T>());
  }
}

template<class T, auto method, class C, class R, class... P>
Value CallScriptMethod(const Value& self, const Args& args) {
  C* object = ScriptSelf<T>(self);
  return CallFromScript<R, P...>([&](auto&... a) -> R { return (object->*method)(a...); }, args);
}
template<class T, auto method, class C, class R, class... P>
auto ScriptCallOf(R (C::*)(P...)) {
  return &CallScriptMethod<T, method, C, R, P...>;
}
template<class T, auto method, class C, class R, class... P>
auto ScriptCallOf(R (C::*)(P...) const) {
  return &CallScriptMethod<T, method, C, R, P...>;
}
template<auto function, class R, class... P>
auto ScriptCallOf(R (*)(P...)) {
  return +[](const Value&, const Args& args) {
    return CallFromScript<R, P...>([](auto&... a) -> R { return function(a...); }, args);
  };
}

template<class T, auto member>
ScriptMember OpenMember(std::string_view name) {
  using M = decltype(member);
  ScriptMember open{.name = name, .owns = [](const Value& self) { return ScriptSelf<T>(self) != nullptr; }};
  if constexpr (std::is_member_function_pointer_v<M>) {
    open.call = ScriptCallOf<T, member>(member);
  } else if constexpr (std::is_member_object_pointer_v<M>) {
    open.read = [](const Value& self) { return ToScript(ScriptSelf<T>(self)->*member); };
    if constexpr (!std::is_const_v<std::remove_reference_t<decltype(std::declval<T&>().*member)>>) {
      open.assign = [](const Value& self, const Value& value) {
        return FromScript(value, ScriptSelf<T>(self)->*member);
      };
    }
  } else {
    open.isStatic = true;
    if constexpr (std::is_function_v<std::remove_pointer_t<M>>) {
      open.call = ScriptCallOf<member>(member);
    } else {
      static_assert(std::is_const_v<std::remove_pointer_t<M>>, "scripts would see its first value for ever");
      open.read = [](const Value&) { return ToScript(*member); };
    }
  }
  return open;
}

template<auto value>
ScriptMember OpenConstant(std::string_view name) {
  return {.name = name, .isStatic = true, .read = [](const Value&) { return ToScript(value); }};
}

}  // namespace detail

#define SCRIPT_CLASS(Type, ...)                                                    \
  [[maybe_unused]] static const bool SCRIPT_JOIN(isOpenToScripts, __LINE__) = [] { \
    auto list = []<class Opened>(std::type_identity<Opened>) {                     \
      return std::vector<ScriptMember>{REGISTRY_EACH(SCRIPT_MEMBER, __VA_ARGS__)}; \
    };                                                                             \
    return ScriptClass::Open(#Type, list(std::type_identity<Type>()));             \
  }();

#define SCRIPT_MEMBER(member)                                      \
  [] {                                                             \
    if constexpr (std::is_enum_v<Opened>) {                        \
      return detail::OpenConstant<Opened::member>(#member);        \
    } else if constexpr (requires { &Opened::member; }) {          \
      return detail::OpenMember<Opened, &Opened::member>(#member); \
    } else {                                                       \
      return detail::OpenConstant<Opened::member>(#member);        \
    }                                                              \
  }(),

#define SCRIPT_JOIN(a, b) SCRIPT_JOIN_NOW(a, b)
#define SCRIPT_JOIN_NOW(a, b) a##b
