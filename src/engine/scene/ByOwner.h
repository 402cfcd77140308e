// What runs for each object, so that ending one object's work doesn't search everybody's.
#pragma once

#include <memory>
#include <unordered_map>
#include <vector>

template<class T>
class ByOwner {
 public:
  void Add(int owner, const std::shared_ptr<T>& item) {
    Group& group = groups[owner];
    if (group.items.size() > 2 * group.count + 8) {
      std::erase_if(group.items, [](const auto& known) { return known.expired(); });
    }
    group.items.push_back(item);
    ++group.count;
  }
  // One of the owner's items has ended, and who has added it lets it go.
  void Remove(int owner) {
    auto found = groups.find(owner);
    if (found != groups.end() && --found->second.count == 0) groups.erase(found);
  }
  // In the order in which they were added.
  std::vector<std::shared_ptr<T>> Of(int owner) const {
    std::vector<std::shared_ptr<T>> items;
    auto found = groups.find(owner);
    if (found == groups.end()) return items;
    for (const std::weak_ptr<T>& known : found->second.items) {
      if (auto item = known.lock()) items.push_back(std::move(item));
    }
    return items;
  }

 private:
  struct Group {
    std::vector<std::weak_ptr<T>> items;  // with those that have ended lately
    size_t count = 0;                     // without them
  };
  std::unordered_map<int, Group> groups;  // by instance
};
