// Keeps a part of the 3D interface over a point of the city or of the world map.
#pragma once

#include "engine/drawing/Camera.h"

class Pin {
 public:
  // The interface is drawn smaller as the player looks from farther away. Told by the scene's camera whenever
  // its zoom changes: 0 is the nearest, 1 the farthest.
  static void ShowZoom(float fraction);

  void SetTarget(SceneObject* value);
  SceneObject* Target() const { return target; }
  // Whether the target is there to be followed.
  bool Holds() const { return target && target->IsActive(); }
  bool HasCameras();
  // Moves the object over the target, if anything has changed since the last time.
  void Place(SceneObject* object);

 private:
  Camera* TCamera();  // sees the target
  Camera* MCamera();  // draws the interface

  Ref<SceneObject> target;
  Ref<Camera> tCamera, mCamera;
  struct Seen {
    uint32_t target = 0, tCamera = 0, mCamera = 0, object = 0;
    float tSize = 0, mSize = 0;
    Vector2 screen;
    bool operator==(const Seen&) const = default;
  } seen;
};
