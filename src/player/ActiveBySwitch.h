// On an object of a layout: it shows only while the server has switched a feature on.
//
// For layouts, also downloaded ones. Code asks SwitchServerData.
#pragma once

#include "engine/scene/Component.h"

class ActiveBySwitch : public Component {
  COMPONENT(ActiveBySwitch, Component, switchID)
 protected:
  void OnCreate() override;

 private:
  int switchID = 0;  // 0: always
};
