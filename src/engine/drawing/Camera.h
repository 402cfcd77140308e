// How a part of the scene lands on the screen, or on a texture.
//
// Screen points are pixels from the lower left corner. The camera looks along its object's z axis. Far things
// are as large as near ones, and half its height in world units is `orthographicSize`; with a `fieldOfView`
// they shrink into the distance. Cameras draw in order of `order`, the highest on top.
#pragma once

#include <limits>
#include <memory>

#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"

class Canvas;
class Texture;

// A line from a point on the screen into the scene.
struct Ray {
  Vector3 origin, direction;
  // Where it meets the horizontal plane y = height; false when it never does.
  bool MeetsGround(Vector3& point, float height = 0) const;
};

class Camera : public Component {
  COMPONENT(Camera, Component, orthographicSize, fieldOfView, order, layers)
 public:
  float orthographicSize = 5;
  float fieldOfView = 0;  // degrees from the lower edge to the upper one; 0: parallel
  int order = 0;
  uint32_t layers = AllLayers;
  // None: the screen.
  std::shared_ptr<Texture> target;

  Vector2 PixelSize() const;  // of the screen or the target
  float Aspect() const;
  float HalfHeight(float distance) const;  // of what it sees there, in world units
  static constexpr float kNearest = 0.2f;  // what is nearer isn't drawn by one with a field of view

  // x and y in pixels, z the distance along the view.
  Vector3 WorldToScreen(Vector3 world) const;
  Vector3 ScreenToWorld(Vector3 screen) const;
  // 0 to 1 over the view.
  Vector3 WorldToViewport(Vector3 world) const;
  Ray ScreenRay(Vector2 screen) const;

  // The camera of the scene itself: the first that draws the default layer.
  static Camera* Main();
  // The one that draws a layer, else the main one.
  static Camera* OfLayer(int layer);
  static const std::vector<Camera*>& All();  // in drawing order

  // Cameras of a lower order don't draw on the screen: what they show is hidden by others.
  static constexpr int kDrawAll = std::numeric_limits<int>::min();
  inline static int lowestDrawn = kDrawAll;
  // And on those that draw, nothing whose sorting order is lower.
  inline static int lowestSorting = kDrawAll;

  // Draws all cameras, lowest order first.
  static void DrawAll();
  void Draw();

 protected:
  void OnEnable() override;
  void OnDisable() override;
};
