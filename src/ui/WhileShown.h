// Messages that a component hears only while it is enabled. In its OnCreate:
//
//   WhileShown::Listen(this, MsgDef::MSG_GIRL_PAPA, &NewGirlPanelPanel4::OnRecvGirlPapa);
//
// What only refreshes the view is a matter for Refresher, which waits for the end of the frame.
#pragma once

#include "engine/scene/Component.h"

class WhileShown : public Component {
  COMPONENT(WhileShown, Component)
 public:
  template<class T>
  static void Listen(T* owner, std::string_view type, void (T::*method)(const Message&)) {
    owner->object->template GetOrAdd<WhileShown>()->Add(
        [owner, type = std::string(type), method](bool hears) {
          hears ? Dispatcher::Add(type, owner, method) : Dispatcher::Remove(type, owner, method);
        });
  }

 protected:
  void OnEnable() override { Switch(true); }
  void OnDisable() override { Switch(false); }

 private:
  using Listener = std::function<void(bool hears)>;
  void Add(Listener listener);
  void Switch(bool hears);

  std::vector<Listener> listeners;
};
