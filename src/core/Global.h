// The root object that lives for the whole process. Every service and every manager hangs under it; creating
// it creates the base services, once, in a fixed order.
#pragma once

#include "engine/Component.h"

class Global : public Component {
  COMPONENT(Global, Component)
 public:
  static constexpr int64_t FOCUS_TIME_OUT = 1200;  // seconds away after which coming back means a new login

  static Global& instance();

 protected:
  void OnCreate() override;

 private:
  static void CreateAllBaseService();

  inline static Ref<Global> current;
};
