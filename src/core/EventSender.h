// Callbacks under a key, called at once with up to four typed arguments.
//
//   EventSender<int> sender;
//   sender.Add(7, this, &Panel::OnMoved);  // void OnMoved(int x, int y)
//   sender.Send(7, 3, 4);
//
// All callbacks of one key take the same arguments; to mix them is an error, which is thrown. A send calls
// those who stood there when it began; an exception of one ends it. For events between features there is the
// Dispatcher.
#pragma once

#include <memory>
#include <stdexcept>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/scene/MethodKey.h"
#include "engine/text/Text.h"

template<class TKey>
class EventSender {
 public:
  // The same one may be added several times, and is then called as often.
  template<class T, class... Args>
  void Add(const TKey& eventType, T* object, void (T::*method)(Args...)) {
    static_assert(sizeof...(Args) <= 4);
    auto known = eventDict.find(eventType);
    auto list = std::make_shared<List<Args...>>();
    if (known != eventDict.end()) {
      *list = *Cast<Args...>(known->second, eventType,
                             "Add event [{0}] error! Can not add different event handler type with same key. "
                             "Can not cast eventHandler [{1}] to [{2}]");
    }
    list->push_back(Handler<Args...>::Of(object, method));
    eventDict.insert_or_assign(eventType, Entry{typeid(List<Args...>), std::move(list)});
  }

  // The one that was added last.
  template<class T, class... Args>
  void Remove(const TKey& eventType, T* object, void (T::*method)(Args...)) {
    auto known = eventDict.find(eventType);
    if (known == eventDict.end()) return;
    auto list = std::make_shared<List<Args...>>(*Cast<Args...>(
        known->second, eventType, "Remove event [{0}] error! Can not cast eventHandler [{1}] to [{2}]"));
    const auto removed = Handler<Args...>::Of(object, method);
    auto last = std::find(list->rbegin(), list->rend(), removed);
    if (last != list->rend()) list->erase(std::next(last).base());
    if (list->empty()) {
      eventDict.erase(known);
    } else {
      known->second.list = std::move(list);
    }
  }

  template<class... Args>
  void Send(const TKey& eventType, Args... args) const {
    auto known = eventDict.find(eventType);
    if (known == eventDict.end()) return;
    auto list = Cast<Args...>(known->second, eventType,
                              "Send event [{0}] error! Can not cast eventHandler [{1}] to [{2}]");
    for (const Handler<Args...>& handler : *list) handler.call(handler, args...);
  }

  void Clear() { eventDict.clear(); }

 private:
  template<class... Args>
  struct Handler {
    void* object;
    MethodKey method;
    void (*call)(const Handler&, Args...);

    template<class T>
    static Handler Of(T* object, void (T::*method)(Args...)) {
      return {object, MethodKey::Of(method), [](const Handler& self, Args... args) {
                void (T::*method)(Args...);
                std::memcpy(&method, self.method.bytes.data(), sizeof method);
                (static_cast<T*>(self.object)->*method)(args...);
              }};
    }
    bool operator==(const Handler& other) const { return object == other.object && method == other.method; }
  };
  template<class... Args>
  using List = std::vector<Handler<Args...>>;
  // A list never changes once it stands here.
  struct Entry {
    std::type_index type;
    std::shared_ptr<const void> list;
  };

  template<class... Args>
  static std::shared_ptr<const List<Args...>> Cast(const Entry& entry, const TKey& key, const char* error) {
    const std::type_index wanted = typeid(List<Args...>);
    if (entry.type == wanted) return std::static_pointer_cast<const List<Args...>>(entry.list);
    throw std::invalid_argument(Text::Format(error, key, entry.type.name(), wanted.name()));
  }

  std::unordered_map<TKey, Entry> eventDict;
};
