// Refreshes what is shown after something or the language has changed: once a frame, just before it is drawn,
// and not while it is hidden. Panels call RefreshOn; anything else, a cell for instance, calls
//
//   Refresher::On(this, {MsgDef::MSG_QUEUE_UPDATE}, &QueueItem::Refresh);
#pragma once

#include <initializer_list>

#include "engine/scene/Component.h"

class Refresher : public Component {
  COMPONENT(Refresher, Component)
 public:
  // The method belongs to a component. Named again, it hears of the further messages too.
  template<class T>
  static void On(T* owner, std::initializer_list<std::string_view> messages, void (T::*refresh)()) {
    auto call = [owner, refresh] { (owner->*refresh)(); };
    owner->object->template GetOrAdd<Refresher>()->Add(messages, MethodKey::Of(refresh), std::move(call));
  }
  // As if each of the messages had come.
  void Soon();

 protected:
  void OnLateFrame() override;

 private:
  struct Entry {
    MethodKey method;
    std::vector<std::string> messages;
    std::function<void()> refresh;
    bool isDue = false;
  };
  void Add(std::initializer_list<std::string_view> messages, MethodKey method, std::function<void()> refresh);
  void OnMessage(const Message& message);
  void OnLanguage(const Message&) { Soon(); }

  std::vector<Entry> entries;
};
