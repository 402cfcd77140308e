// The one registry for everything reached by name: layouts bind widgets to fields and taps to methods,
// scripts and the phone's side call methods, list rows notify their ancestors.
//
//   class BagPanel : public BasePanel {
//     COMPONENT(BagPanel, BasePanel, bagGrid, btnUse, UseItem)
//
// names the class, its base, and its members that can be reached by name; its source file adds
// REGISTER_COMPONENT(BagPanel). Fields and methods are listed alike. A copied object gets the values of its
// listed fields; references inside the copied part point into the copy. Whatever isn't listed starts anew.
// The classes that listed fields point to are included, not only declared.
#pragma once

#include <map>
#include <string>
#include <string_view>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/values/Log.h"
#include "engine/values/Math.h"
#include "engine/values/Value.h"

class Component;
class SceneObject;
class ClassInfo;

// From the originals to their copies, while a part of the scene is being copied.
using CopyMap = std::unordered_map<const Entity*, Entity*>;

struct BoundCall;

struct FieldInfo {
  std::string_view name;
  // The class of component that the field refers to; none for values, lists and scene objects.
  const ClassInfo* (*componentClass)();
  bool isReference;  // to a component or scene object
  bool isList;       // of such references
  // Each returns false when the text or value doesn't suit the field's type.
  bool (*parse)(Component& owner, std::string_view text);
  bool (*assign)(Component& owner, const Value& value);
  Value (*read)(const Component& owner);
  void (*copy)(const Component& from, Component& to, const CopyMap& copies);
  void (*bind)(Component& owner, const BoundCall& call);  // none unless the field is an event
};

struct MethodInfo {
  std::string_view name;
  int parameters;
  Value (*call)(Component& owner, const Args& args);
};

// Which per-frame hooks a class overrides.
struct FrameHooks {
  bool frame, lateFrame, fixedFrame;
};

class ClassInfo {
 public:
  std::string_view name;
  const ClassInfo* base = nullptr;
  Component* (*create)() = nullptr;  // none for abstract classes
  FrameHooks hooks{};

  bool IsA(const ClassInfo& other) const {
    return other.depth < ancestors.size() && ancestors[other.depth] == &other;
  }
  // Looks through the bases too; none when there is no such member.
  const FieldInfo* Field(std::string_view name) const;
  const MethodInfo* Method(std::string_view name) const;
  // All fields, those of the bases first.
  const std::vector<const FieldInfo*>& Fields() const { return allFields; }

  // The class of that name, or none.
  static const ClassInfo* Find(std::string_view name);
  static std::vector<const ClassInfo*> All();

  // Used by the macro below.
  ClassInfo(std::string_view name, const ClassInfo* base, Component* (*create)(), FrameHooks hooks,
            void (*describe)(ClassInfo&));
  static bool Register(std::string_view name, const ClassInfo& (*get)());
  template<auto member>
  void Add(std::string_view name);

 private:
  size_t depth = 0;
  std::vector<const ClassInfo*> ancestors;
  std::map<std::string_view, FieldInfo> fields;
  std::map<std::string_view, MethodInfo> methods;
  std::vector<const FieldInfo*> allFields;
  std::vector<std::string_view> order;
};

#include "engine/scene/RegistryMembers.h"  // IWYU pragma: export

// In the class. Its source file says REGISTER_COMPONENT(Type), so that the members are described in one place
// and not again wherever the header is included.
#define COMPONENT(Type, Base, ...)         \
 public:                                   \
  static const ClassInfo& StaticClass();   \
  const ClassInfo& Class() const override; \
                                           \
 private:                                  \
  using ComponentBase = Base;              \
  REGISTRY_DESCRIBE(__VA_ARGS__)

#define REGISTER_COMPONENT(Type)             \
  const ClassInfo& Type::StaticClass() {     \
    REGISTRY_CLASS_INFO(Type, ComponentBase) \
  }                                          \
  const ClassInfo& Type::Class() const {     \
    return StaticClass();                    \
  }                                          \
  [[maybe_unused]] static const bool is##Type##Registered = ClassInfo::Register(#Type, &Type::StaticClass);

// For class templates: not found by name, else alike. They need no line in a source file.
#define COMPONENT_TEMPLATE(Type, Base, ...) \
 public:                                    \
  static const ClassInfo& StaticClass() {   \
    REGISTRY_CLASS_INFO(Type, Base)         \
  }                                         \
  const ClassInfo& Class() const override { \
    return StaticClass();                   \
  }                                         \
                                            \
 private:                                   \
  REGISTRY_DESCRIBE(__VA_ARGS__)

#define REGISTRY_CLASS_INFO(Type, Base)                                                \
  static const ClassInfo info(                                                         \
      #Type, &Base::StaticClass(), detail::CreatorOf<Type>(),                          \
      {detail::IsOverridden(&Type::OnFrame), detail::IsOverridden(&Type::OnLateFrame), \
       detail::IsOverridden(&Type::OnFixedFrame)},                                     \
      &Type::template DescribeMembers<Type>);                                          \
  return info;

// A template, so that it costs nothing until it is used.
#define REGISTRY_DESCRIBE(...)                                    \
  template<class Self>                                            \
  static void DescribeMembers([[maybe_unused]] ClassInfo& info) { \
    __VA_OPT__(REGISTRY_EACH(REGISTRY_MEMBER, __VA_ARGS__))       \
  }

#define REGISTRY_MEMBER(member) info.Add<&Self::member>(#member);

// Applies a macro to each argument (up to some 340 of them).
#define REGISTRY_EACH(macro, ...) __VA_OPT__(REGISTRY_EXPAND(REGISTRY_STEP(macro, __VA_ARGS__)))
#define REGISTRY_STEP(macro, first, ...) \
  macro(first) __VA_OPT__(REGISTRY_AGAIN REGISTRY_PARENS(macro, __VA_ARGS__))
#define REGISTRY_AGAIN() REGISTRY_STEP
#define REGISTRY_PARENS ()
#define REGISTRY_EXPAND(...) \
  REGISTRY_EXPAND4(REGISTRY_EXPAND4(REGISTRY_EXPAND4(REGISTRY_EXPAND4(__VA_ARGS__))))
#define REGISTRY_EXPAND4(...) \
  REGISTRY_EXPAND3(REGISTRY_EXPAND3(REGISTRY_EXPAND3(REGISTRY_EXPAND3(__VA_ARGS__))))
#define REGISTRY_EXPAND3(...) \
  REGISTRY_EXPAND2(REGISTRY_EXPAND2(REGISTRY_EXPAND2(REGISTRY_EXPAND2(__VA_ARGS__))))
#define REGISTRY_EXPAND2(...) \
  REGISTRY_EXPAND1(REGISTRY_EXPAND1(REGISTRY_EXPAND1(REGISTRY_EXPAND1(__VA_ARGS__))))
#define REGISTRY_EXPAND1(...) __VA_ARGS__
