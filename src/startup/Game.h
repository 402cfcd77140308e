// Brings up the managers of all features in their order, and hosts routines of those who have no component.
#pragma once

#include "engine/device/Device.h"
#include "engine/scene/Component.h"

class Game : public Component {
  COMPONENT(Game, Component)
 public:
  static Game& instance();
  // Development builds show more of what happens, and have the developers' tools.
  static bool IsDev() { return Device::IsDevelopmentBuild(); }

 protected:
  void OnCreate() override;
  void OnStart() override { GameInit(); }
  void OnFrame() override;
  void OnDestroy() override;

 private:
  void GameInit();
  inline static Ref<Game> current;
};
