// The root of a set of panels, drawn by its own camera: "UI" lies over "3DUI", and both over the scene.
//
// The design is 1334 x 750 units. Wider screens keep the height, narrower ones the width.
#pragma once

#include "engine/drawing/Camera.h"
#include "engine/widgets/Widget.h"

class UiRoot : public Component {
  COMPONENT(UiRoot, Component)
 public:
  static constexpr int kDesignWidth = 1334;
  static constexpr int kDesignHeight = 750;

  // A root with its child "Camera". It stays when scenes change.
  static UiRoot& Create(const std::string& name, int layer, int cameraOrder);

  Camera& GetCamera() const { return *camera; }
  // What the screen shows, in units.
  int ActiveWidth() const { return area->Width(); }
  int ActiveHeight() const { return area->Height(); }
  static float PixelsPerUnit();
  // How much of each side of a long screen may be cut out or rounded off, in units.
  static float SideInset();
  // Above 1 everything on it is drawn smaller.
  void SetZoom(float value);

 protected:
  void OnFrame() override { FitScreen(); }

 private:
  void FitScreen();

  float zoom = 1;
  Camera* camera = nullptr;
  Widget* area = nullptr;  // as large as the screen; panels dock in it
};

// Keeps its content away from where the screen is cut out or round: for all that is read or tapped at the
// sides of the screen. Backgrounds stay outside of it and run on to the edge.
class SafeArea : public Widget {
  COMPONENT(SafeArea, Widget)
 public:
  void Arrange() override;
};
