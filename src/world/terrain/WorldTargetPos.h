// A mark around a place of the map, one tile wide: what the player touched, or what was found for him.
#pragma once

#include "engine/drawing/MeshRenderer.h"
#include "engine/motion/Tween.h"

class WorldTargetPos : public Component {
  COMPONENT(WorldTargetPos, Component)
 public:
  // `width`: of the frame around one tile. What stands there may hide a narrow one.
  static WorldTargetPos* Create(const char* name, SceneObject* parent, Color color, float width = 1);

  // Around a square so many tiles wide.
  void Place(Vector2 middle, float width);
  void Hide();
  // The mark closes in on its place once more.
  void ReplayAnim();

 private:
  Ref<MeshRenderer> frame;
  float frameWidth = 1;
  TweenHandle motion;
};
