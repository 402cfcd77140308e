// How the registry reads, writes, copies and calls members of each type. Included by Registry.h only.
#pragma once

#include <charconv>
#include <span>

namespace detail {

// Yields a function that makes a T with new, or null when T is abstract or lacks a default
// constructor; SceneObject::Add tests for that null before it calls.
template<class T>
Component* (*CreatorOf())() {
  if constexpr (std::is_abstract_v<T> || !std::is_default_constructible_v<T>) {
    return nullptr;
  } else {
    return []() -> Component* { return new T; };
  }
}

// A hook's member pointer names the class that declares it last: Component itself when nobody overrides it.
template<class Declared>
constexpr bool IsOverridden(void (Declared::*)()) {
  return !std::is_same_v<Declared, Component>;
}

// Splits a member pointer's type into its class and the member's type. Anything else fails to
// compile, as the general template has no body.
template<class M>
struct MemberPointer;
template<class C, class T>
struct MemberPointer<T C::*> {
  using Owner = C;
  using Type = T;
};

template<class T>
struct Reference {
  static constexpr bool is = false;
};
template<class T>
struct Reference<T*> {
  // A raw pointer is a reference only if it points to an Entity or a class derived from it. The
  // test ignores const, so Target may be const, which is why Convert strips it.
  static constexpr bool is = std::is_base_of_v<Entity, T>;
  using Target = T;
};
template<class T>
struct Reference<Ref<T>> {
  static constexpr bool is = true;
  using Target = T;
};

template<class T>
struct List {
  static constexpr bool is = false;
};
template<class T>
struct List<std::vector<T>> {
  static constexpr bool is = Reference<T>::is;
  using Item = T;
};

bool ParseValue(std::string_view text, bool& out);
bool ParseValue(std::string_view text, std::string& out);
bool ParseValue(std::string_view text, Vector2& out);  // "x,y"
bool ParseValue(std::string_view text, Vector3& out);  // "x,y,z"
bool ParseValue(std::string_view text, Color& out);    // "#RRGGBB" or a name of the theme's palette
// The whole text must be one number: "12px" stops before its end and fails, as do empty text and
// 300 for an 8-bit type. Failure leaves out as it was.
template<class T>
requires(std::is_arithmetic_v<T> && !std::is_same_v<T, bool>) bool ParseValue(std::string_view text, T& out) {
  T parsed;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
  if (error != std::errc() || end != text.data() + text.size()) return false;
  out = parsed;
  return true;
}
// Enumerations that layouts set offer a function EnumNames(E) with the names of 0, 1, 2 ...
template<class E>
concept NamedEnum = std::is_enum_v<E> && requires(E e) {
  std::span<const std::string_view>(EnumNames(e));
};
// The position in EnumNames is the value, so the names must follow the enumerators from 0 without
// gaps: the third name gives 2. An unknown name leaves out as it was.
template<NamedEnum E>
bool ParseValue(std::string_view text, E& out) {
  std::span<const std::string_view> names = EnumNames(out);
  for (size_t i = 0; i < names.size(); ++i) {
    if (names[i] == text) {
      out = static_cast<E>(i);
      return true;
    }
  }
  return false;
}
template<class T>
concept Parsable = requires(std::string_view text, T& out) {
  ParseValue(text, out);
};

// Turns an argument into what a method or field wants. False when it can't be.
template<class T>
bool Convert(const Value& value, T& out) {
  if constexpr (std::is_same_v<T, Value>) {
    out = value;
  } else if constexpr (Reference<T>::is) {
    using Target = std::remove_const_t<typename Reference<T>::Target>;
    Target* target = value.As<Target>();
    // None passes and clears the reference; any other value that yields no Target is refused.
    if (!target && !value.IsNone()) return false;
    out = target;
  } else if constexpr (std::is_same_v<T, bool>) {
    // Has to stand before the integral branch, as bool is an integral type too and would go
    // through ToInt.
    out = value.ToBool();
  } else if constexpr (std::is_same_v<T, std::string>) {
    out = value.ToText();
  } else if constexpr (std::is_floating_point_v<T>) {
    out = static_cast<T>(value.ToDouble());
  } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    out = static_cast<T>(value.ToInt());
  } else if constexpr (std::is_copy_constructible_v<T>) {
    const T* exact = value.As<T>();
    if (!exact) return false;
    out = *exact;
  } else {
    return false;
  }
  return true;
}

template<class T>
Value ToValue(const T& value) {
  if constexpr (Reference<T>::is) {
    return Value(static_cast<typename Reference<T>::Target*>(value));
  } else if constexpr (std::is_enum_v<T>) {
    return Value(static_cast<int32_t>(value));
  } else if constexpr (std::is_copy_constructible_v<T>) {
    return Value(value);
  } else {
    return {};
  }
}

// Points a reference into the copy when its target was copied too, as the map leads from originals
// to copies. A target outside the copied part isn't in the map, so both share it; null stays null.
template<class T>
void CopyReference(const T& from, T& to, const CopyMap& copies) {
  using Target = typename Reference<T>::Target;
  Target* target = from;
  if (target) {
    if (auto found = copies.find(target); found != copies.end()) target = static_cast<Target*>(found->second);
  }
  to = target;
}

template<class T>
void CopyField(const T& from, T& to, const CopyMap& copies) {
  // A type's own CopyFrom goes before the other ways. A type that fits no branch is left
  // untouched.
  if constexpr (requires { to.CopyFrom(from, copies); }) {
    to.CopyFrom(from, copies);
  } else if constexpr (Reference<T>::is) {
    CopyReference(from, to, copies);
  } else if constexpr (List<T>::is) {
    to.resize(from.size());
    for (size_t i = 0; i < from.size(); ++i) CopyReference(from[i], to[i], copies);
  } else if constexpr (std::is_copy_assignable_v<T>) {
    to = from;
  }
}

template<class T>
const ClassInfo* ComponentClass() {
  if constexpr (Reference<T>::is) {
    using Target = typename Reference<T>::Target;
    if constexpr (!std::is_same_v<Target, SceneObject>) return &Target::StaticClass();
  } else if constexpr (List<T>::is) {
    return ComponentClass<typename List<T>::Item>();
  }
  return nullptr;
}

// The member is a template argument, so the functions below need no capture. They cast the owner
// without a test: the caller must pass a component of class Owner.
template<auto member>
FieldInfo DescribeField(std::string_view name) {
  using Owner = typename MemberPointer<decltype(member)>::Owner;
  using T = typename MemberPointer<decltype(member)>::Type;
  FieldInfo field;
  field.name = name;
  // Stores the function, not its result, so the target's StaticClass runs when somebody asks and
  // not while this field is described.
  field.componentClass = &ComponentClass<T>;
  field.isReference = Reference<T>::is;
  field.isList = List<T>::is;
  field.parse = [](Component& owner, std::string_view text) {
    if constexpr (Parsable<T>) {
      return ParseValue(text, static_cast<Owner&>(owner).*member);
    } else {
      (void)owner, (void)text;
      return false;
    }
  };
  field.assign = [](Component& owner, const Value& value) {
    T& target = static_cast<Owner&>(owner).*member;
    if constexpr (List<T>::is) {
      // Assigning to a list appends one item, so three assignments in a row add three; a refused
      // value adds nothing.
      typename List<T>::Item item{};
      if (!Convert(value, item)) return false;
      target.push_back(item);
      return true;
    } else {
      return Convert(value, target);
    }
  };
  field.read = [](const Component& owner) { return ToValue(static_cast<const Owner&>(owner).*member); };
  field.copy = [](const Component& from, Component& to, const CopyMap& copies) {
    CopyField(static_cast<const Owner&>(from).*member, static_cast<Owner&>(to).*member, copies);
  };
  field.bind = nullptr;
  if constexpr (requires(T & event, const BoundCall& call) { event.Bind(call); }) {
    field.bind = [](Component& owner, const BoundCall& call) {
      (static_cast<Owner&>(owner).*member).Bind(call);
    };
  }
  return field;
}

// Holds the arguments in a tuple of plain values, so a method that takes a reference gets the
// tuple's own copy, and what it writes there is gone after the call. Each parameter type must be
// default constructible.
template<auto method, class Owner, class Result, class... Parameters>
MethodInfo DescribeMethod(std::string_view name) {
  MethodInfo info;
  info.name = name;
  info.parameters = sizeof...(Parameters);
  info.call = [](Component& owner, const Args& args) -> Value {
    std::tuple<std::remove_cvref_t<Parameters>...> converted;
    size_t index = 0;
    bool suits = true;
    // The comma fold runs left to right, so index keeps step with the parameters. Convert stands
    // before suits, so the rest are still converted after a refusal.
    std::apply([&](auto&... parameter) { ((suits = Convert(args[index++], parameter) && suits), ...); },
               converted);
    if (!suits) {
      Log::Warning("a call by name was refused: its argument is of another type");
      return {};
    }
    return std::apply(
        [&](auto&... parameter) -> Value {
          if constexpr (std::is_void_v<Result>) {
            (static_cast<Owner&>(owner).*method)(parameter...);
            return {};
          } else {
            return ToValue<std::remove_cvref_t<Result>>((static_cast<Owner&>(owner).*method)(parameter...));
          }
        },
        converted);
  };
  return info;
}
// The unnamed pointer only lets the compiler deduce class, result and parameters. Const methods
// have another pointer type, hence the second overload.
template<auto method, class Owner, class Result, class... Parameters>
MethodInfo DescribeMethod(std::string_view name, Result (Owner::*)(Parameters...)) {
  return DescribeMethod<method, Owner, Result, Parameters...>(name);
}
template<auto method, class Owner, class Result, class... Parameters>
MethodInfo DescribeMethod(std::string_view name, Result (Owner::*)(Parameters...) const) {
  return DescribeMethod<method, Owner, Result, Parameters...>(name);
}

}  // namespace detail

template<auto member>
void ClassInfo::Add(std::string_view name) {
  if constexpr (std::is_member_function_pointer_v<decltype(member)>) {
    methods.emplace(name, detail::DescribeMethod<member>(name, member));
  } else {
    fields.emplace(name, detail::DescribeField<member>(name));
    // Keeps the sequence in which fields were added; methods have no such list.
    order.push_back(name);
  }
}
