// A value of any type: an event's data, an argument from a layout or a script, a panel's parameters.
//
// int32_t and int64_t stay apart, and handlers may test for either; who asks for a number accepts both.
// Texts are std::string whatever they were given as, and enumerations are their numbers. A scene object or
// component is kept as a reference, also when a Ref to it is given, and whatever takes and gives nothing when
// it is called as an Action.
#pragma once

#include <any>
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "engine/scene/Ref.h"

using Action = std::function<void()>;

class Value {
 public:
  Value() = default;
  Value(std::nullptr_t) {}
  template<class T>
  requires(!std::is_same_v<std::remove_cvref_t<T>, Value>) Value(T&& value) {
    using Plain = std::remove_cvref_t<T>;
    if constexpr (std::is_same_v<Plain, std::string>) {
      data = std::forward<T>(value);
    } else if constexpr (std::is_convertible_v<T, std::string_view>) {
      data = std::string(std::string_view(value));
    } else if constexpr (std::is_enum_v<Plain>) {
      *this = Value(static_cast<std::underlying_type_t<Plain>>(value));
    } else if constexpr (IsRef<Plain>::value) {
      if (auto* entity = value.Get()) *this = Value(entity);
    } else if constexpr (IsEntityPointer<Plain>()) {
      if (value) data = Ref<Entity>(const_cast<std::remove_cv_t<std::remove_pointer_t<Plain>>*>(value));
    } else if constexpr (std::is_integral_v<Plain> && !std::is_same_v<Plain, bool>) {
      if constexpr (sizeof(Plain) > 4) {
        data = static_cast<int64_t>(value);
      } else {
        data = static_cast<int32_t>(value);
      }
    } else if constexpr (IsAction<Plain>()) {
      data = Action(std::forward<T>(value));
    } else {
      data = std::forward<T>(value);
    }
  }

  bool IsNone() const { return !data.has_value(); }
  template<class T>
  bool Is() const {
    return data.type() == typeid(T);
  }

  // The value when it has exactly this type, else none. For a scene object or component type: the object
  // when it still lives and is of that type.
  template<class T>
  auto As() const {
    static_assert(!std::is_enum_v<T>, "enumerations are kept as numbers: use Or or ToInt");
    if constexpr (std::is_base_of_v<Entity, T>) {
      auto* entity = std::any_cast<Ref<Entity>>(&data);
      return entity ? dynamic_cast<T*>(entity->Get()) : static_cast<T*>(nullptr);
    } else {
      return std::any_cast<T>(&data);
    }
  }
  // The value when it has exactly this type, or is a number for an enumeration; else the fallback.
  template<class T>
  T Or(T fallback) const {
    if constexpr (std::is_enum_v<T>) return static_cast<T>(ToInt(static_cast<int64_t>(fallback)));
    const T* value = std::any_cast<T>(&data);
    return value ? *value : fallback;
  }

  // Any number, or a text that reads as one; anything else gives the fallback.
  int64_t ToInt(int64_t fallback = 0) const;
  double ToDouble(double fallback = 0) const;
  bool ToBool() const;
  // Numbers in their shortest form; none gives "".
  std::string ToText() const;

 private:
  template<class T>
  struct IsRef : std::false_type {};
  template<class T>
  struct IsRef<Ref<T>> : std::true_type {};
  template<class F>
  static constexpr bool IsAction() {
    if constexpr (std::is_invocable_v<F&>) {
      return std::is_void_v<std::invoke_result_t<F&>>;
    } else {
      return false;
    }
  }
  template<class P>
  static constexpr bool IsEntityPointer() {
    if constexpr (std::is_pointer_v<P>) {
      return std::is_base_of_v<Entity, std::remove_cv_t<std::remove_pointer_t<P>>>;
    } else {
      return false;
    }
  }
  std::any data;
};

// A panel's parameters: Args{3, "title"}. Reading past the end gives none.
class Args {
 public:
  Args() = default;
  template<class... T>
  requires(!(sizeof...(T) == 1 && (std::is_same_v<std::remove_cvref_t<T>, Args> && ...))) explicit(false)
      Args(T&&... values) {
    (items.emplace_back(std::forward<T>(values)), ...);
  }

  const Value& operator[](size_t index) const;
  size_t size() const { return items.size(); }
  bool empty() const { return items.empty(); }
  void Add(Value value) { items.push_back(std::move(value)); }
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }

 private:
  std::vector<Value> items;
};
