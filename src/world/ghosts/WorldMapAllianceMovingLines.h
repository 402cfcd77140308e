// The land that a flag or fort will claim, while the player looks for its place: a square, and a second one
// that grows to it from the middle again and again.
#pragma once

#include "engine/drawing/SceneRenderers.h"

class WorldMapAllianceMovingLines : public Component {
  COMPONENT(WorldMapAllianceMovingLines, Component, red, green)
 public:
  Color red = Color::Rgb(0xFF5A48), green = Color::Rgb(0x5CFF9C);

  // Half the square's side and the building's, in tiles. Neither ever shrinks.
  void SetLineData(int length, int size);
  void UpdatePosition(Vector3 place, bool isOccupy);

 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void DrawColor();
  void DrawSquare(LineRenderer& line, float scale, float height) const;

  LineRenderer *lineRenderer = nullptr, *lineRendererMoving = nullptr;
  int lineLength = 3, buildSize = 1;
  bool occupy = false;
  double startEffectTime = 0;
};
