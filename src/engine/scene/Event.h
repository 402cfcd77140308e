// A list of callbacks: what a widget or manager calls when something happens to it.
//
// Adding the same method of the same object twice has no effect, and objects that were destroyed are never
// called. A call goes over the list as it was when the call began; whoever was removed meanwhile is skipped.
// Calls that a layout binds by name follow their targets when the widget is copied; those added from code
// stay with the original.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/MethodKey.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Registry.h"

// A method that a layout binds by name, with one fixed text or the widget itself as its argument.
struct BoundCall {
  Ref<Component> target;
  const MethodInfo* method = nullptr;
  std::string text;
  bool hasText = false;

  void operator()(Component* source) const;
};

template<class... Parameters>
class Event {
 public:
  template<class T>
  void Add(T* object, void (T::*method)(Parameters...)) {
    for (const auto& known : Live()) {
      if (known->object == object && known->method == MethodKey::Of(method)) return;
    }
    auto entry = std::make_shared<Entry>();
    entry->object = object;
    entry->method = MethodKey::Of(method);
    if constexpr (std::is_base_of_v<Entity, T>) {
      entry->owner = object;
      entry->hasOwner = true;
    }
    entry->call = [object, method](Parameters... parameters) { (object->*method)(parameters...); };
    entries.push_back(std::move(entry));
  }
  // A function that is never called again once its owner is gone.
  void Add(Ref<Entity> owner, std::function<void(Parameters...)> call) {
    auto entry = std::make_shared<Entry>();
    entry->owner = owner;
    entry->hasOwner = owner.WasSet();
    entry->call = std::move(call);
    entries.push_back(std::move(entry));
  }
  template<class T>
  void Remove(T* object, void (T::*method)(Parameters...)) {
    std::erase_if(entries, [&](auto& entry) {
      bool isIt = entry->object == object && entry->method == MethodKey::Of(method);
      if (isIt) entry->isRemoved = true;
      return isIt;
    });
  }
  // Makes this the only callback.
  void Set(Ref<Entity> owner, std::function<void(Parameters...)> call) {
    Clear();
    Add(owner, std::move(call));
  }
  void Clear() {
    for (auto& entry : entries) entry->isRemoved = true;
    entries.clear();
    bound.clear();
  }
  bool IsEmpty() const { return entries.empty() && bound.empty(); }

  void Bind(const BoundCall& call) { bound.push_back(call); }

  // The source is handed to bound methods that take an argument.
  void operator()(Component* source, Parameters... parameters) const {
    auto calls = bound;
    auto current = entries;
    for (const BoundCall& call : calls) call(source);
    for (const auto& entry : current) {
      if (!entry->isRemoved && entry->IsAlive()) entry->call(parameters...);
    }
  }

  void CopyFrom(const Event& other, const CopyMap& copies) {
    bound = other.bound;
    for (BoundCall& call : bound) detail::CopyReference(Ref<Component>(call.target), call.target, copies);
  }

 private:
  struct Entry {
    const void* object = nullptr;
    MethodKey method;
    Ref<Entity> owner;
    bool hasOwner = false;
    bool isRemoved = false;
    std::function<void(Parameters...)> call;
    bool IsAlive() const { return !hasOwner || owner != nullptr; }
  };
  std::vector<std::shared_ptr<Entry>>& Live() {
    std::erase_if(entries, [](auto& entry) { return !entry->IsAlive(); });
    return entries;
  }

  std::vector<std::shared_ptr<Entry>> entries;
  std::vector<BoundCall> bound;
};
