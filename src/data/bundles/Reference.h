// Counts the users of something loaded, which is kept for a while after its last use.
#pragma once

#include <algorithm>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/scene/Time.h"

class Reference {
 public:
  static constexpr double timeCD = 120;  // seconds of unscaled game time since it was last asked for

  explicit Reference(std::string name) : name(std::move(name)) {}
  virtual ~Reference() = default;
  const std::string name;

  void Retain() {
    ++refCount;
    timeUse = Time::UnscaledNow() + timeCD;
  }
  void Release() { refCount = std::max(0, refCount - 1); }
  int GetRefCount() const { return refCount; }
  double KeptUntil() const { return timeUse; }
  bool IsUnused() const { return refCount == 0 && Time::UnscaledNow() > timeUse; }

 private:
  int refCount = 0;
  double timeUse = 0;
};

// Loaded things by name. What nobody uses waits in a queue by the time at which it may go, so that a frame
// looks at nothing but what is due.
template<class Entry>
class ReferenceTable {
 public:
  using Pointer = std::shared_ptr<Entry>;

  Pointer Find(std::string_view name) const {
    auto found = entries.find(name);
    return found == entries.end() ? nullptr : found->second;
  }
  void Add(const Pointer& entry) { entries[entry->name] = entry; }
  // Its users keep it; whoever asks for the name next gets another.
  void Forget(std::string_view name) {
    if (auto found = entries.find(name); found != entries.end()) entries.erase(found);
  }
  void Release(const Pointer& entry) {
    entry->Release();
    if (entry->GetRefCount() == 0) idle.emplace(entry->KeptUntil(), entry);
  }
  // Once a frame. What has gone unused is forgotten and handed over; when memory is short, also what would
  // have been kept for a while.
  template<class F>
  void DropUnused(const F& dropped, bool isShort = false) {
    while (!idle.empty() && (isShort || idle.begin()->first < Time::UnscaledNow())) {
      Pointer entry = idle.extract(idle.begin()).mapped().lock();
      if (!entry || entry->GetRefCount() > 0 || (!isShort && !entry->IsUnused())) continue;
      if (Find(entry->name) == entry) Forget(entry->name);
      dropped(entry);
    }
  }
  const auto& All() const { return entries; }
  void Clear() { entries.clear(), idle.clear(); }

 private:
  struct Hash {
    using is_transparent = void;
    size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
  };
  std::unordered_map<std::string, Pointer, Hash, std::equal_to<>> entries;
  std::multimap<double, std::weak_ptr<Entry>> idle;
};
