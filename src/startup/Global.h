// The root object that lives for the whole process. Every service and every manager hangs under it; creating
// it creates the base services, once, in a fixed order.
#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Clock.h"

class Global : public Component {
  COMPONENT(Global, Component)
 public:
  static Global& instance();
  // Seconds since the player left the app, or since the start when he never has.
  int64_t FocusTime() const;

 protected:
  void OnCreate() override;
  void OnFocus(bool hasFocus) override;

 private:
  static void CreateAllBaseService();

  inline static Ref<Global> current;
  std::chrono::microseconds countTime{};
};
