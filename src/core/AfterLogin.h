// What managers tell open panels of changes, told after a login too, as answers may have been lost before it.
// In a manager's OnStart:
//
//   AfterLogin::Tell(this, MsgDef::MSG_SKIN_STATE_UPDATE);
//
// The message carries nothing then. It comes once all managers have their part of the login, its greeting
// included.
#pragma once

#include "engine/scene/Component.h"

class AfterLogin : public Component {
  COMPONENT(AfterLogin, Component)
 public:
  static void Tell(Component* manager, std::string_view message) {
    manager->object->GetOrAdd<AfterLogin>()->messages.push_back(message);
  }

 protected:
  void OnCreate() override;

 private:
  void OnGreeted(const Message& message);
  std::vector<std::string_view> messages;
};
