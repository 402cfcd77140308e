// The camera of the city, and what fingers do there: a tap selects a building, a drag moves the selected one
// or the view, a pinch zooms.
//
//   CityCameraController::Instance->MoveToTransCenter(building->GetPos(), true, 0.2f);
//
// The view never leaves the ground of the layer "CityBound": a step after which one of its edges would see
// beyond is taken back. The camera's parent is turned as the view is, so that local x and y run along the
// screen.
#pragma once

#include "city/BaseBuilding.h"
#include "engine/drawing/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/motion/Tween.h"

class CityCameraController : public Component, public GestureListener {
  COMPONENT(CityCameraController, Component, maxSize, minSize, maxSize_ani, minSize_ani, defaultPos,
            defaultSize, ResetPosSize)
 public:
  inline static Ref<CityCameraController> Instance;  // while the city is on the screen

  void ResetPosSize();
  // How far it is zoomed out: 0 to 1, beyond that during a pinch.
  float CameraOrthographicSize() const;

  // Brings a point of the scene to the middle, as far as the view may go, and comes nearer if wanted.
  void MoveToTransCenter(Vector3 tarPos, bool moveSize, float duration);
  void MoveToSize(float size);
  bool IsInBound() const;  // as it stands now

  Ref<BaseBuilding> CurDragBuilding, CurTapBuilding;  // where the last drag and tap began

  std::vector<const ClassInfo*> Companions() const override { return {&Camera::StaticClass()}; }

 protected:
  void OnCreate() override;
  void OnEnable() override { Gestures::Add(this, this); }
  void OnStart() override;
  void OnLateFrame() override;

  void OnTap(const TapGesture& tap) override;
  void OnDrag(const DragGesture& drag) override;
  void OnPinch(const PinchGesture& pinch) override;
  void OnFingerDown(Vector2 position) override;

 private:
  void ShowMainUI();  // what waits for the player's arrival
  void ResetDragBuild(const BaseBuilding* value);
  void MoveCamera(Vector2 step);
  void UpdateCameraPosition(Vector3 hitPoint, Vector3 centerPoint);
  void EndDrag();
  void EndPinch();
  void Glide(Vector3 localStep, Vector2 edge);
  Vector2 ClampViewTrInRange(Vector2 screen) const;
  Vector2 ScreenSize() const { return MyCamera->PixelSize(); }
  std::optional<Vector3> BoundAt(Vector2 screen) const;

  float maxSize = 24, minSize = 10;         // after a gesture
  float maxSize_ani = 23, minSize_ani = 5;  // during a pinch
  Vector3 defaultPos{10, -28, -100};
  int defaultSize = 20;

  Camera* MyCamera = nullptr;
  bool pinching = false, draging = false;
  TweenHandle pinchTween, sizeTween;
  double dragOnPressTs = -1;  // when the view was last dragged
  bool needAutoMove = false;  // it glides on after a fling
  float curSpeed = 0;
  Vector2 velocity;  // of the finger, when it lifted
};
