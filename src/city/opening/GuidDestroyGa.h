// On an object of the scene that only the beginning of the tutorial needs: it goes once the main tutorial has
// come to this step, and also when none runs.
//
// For scenes that are downloaded; no scene that comes with the game has such an object.
#pragma once

#include "engine/scene/Component.h"

class GuidDestroyGa : public Component {
  COMPONENT(GuidDestroyGa, Component, destroyGuidID)
 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void ROLEGUIDUpdate(const Message& message);
  int destroyGuidID = 0;
};
