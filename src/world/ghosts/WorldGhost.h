// What the player moves over the map to choose a place: his city, a boss, a building of his alliance.
//
// A drag that begins on a ghost moves it; a tap elsewhere hides it, which it tells by the tag of its
// colliders.
#pragma once

#include "engine/scene/SceneObject.h"

class WorldGhost : public Component {
  COMPONENT(WorldGhost, Component)
 public:
  // `kind`: the boss's type or the building's row; a city is there to be moved when it isn't 0.
  virtual void Show(int /*worldX*/, int /*worldY*/, int /*kind*/) {}
  virtual void UpdatePosition(float /*x*/, float /*y*/) {}
  virtual void Hide() { SetActive(false); }
  bool IsShow() const { return object->IsActive(); }
  // What the panel that asks for its place is held to.
  virtual SceneObject* Anchor() const { return object; }
};
