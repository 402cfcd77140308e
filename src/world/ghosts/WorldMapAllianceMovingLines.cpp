/*
 * Draws a fixed square outline and a second one that grows to it over and over, both in the colour
 * of the last verdict. SetLineData gives the size and draws the outline at once, while OnFrame
 * redraws the growing square each time and so picks up a new size by itself.
 */
#include "world/ghosts/WorldMapAllianceMovingLines.h"

#include <algorithm>

#include "engine/scene/Time.h"

REGISTER_COMPONENT(WorldMapAllianceMovingLines)

namespace {
constexpr int kOrder = -59;
constexpr float kHeight = 0.05f, kMovingHeight = 0.01f;
constexpr double kGrowth = 5;  // seconds
}  // namespace

void WorldMapAllianceMovingLines::OnCreate() {
  auto line = [this](const char* name, float width) {
    auto* square = SceneObject::Create(name, object)->Add<LineRenderer>();
    square->isFlat = square->isClosed = true;
    square->width = width;
    square->SetSortingOrder(kOrder);
    return square;
  };
  lineRenderer = line("outline", 0.2f);
  lineRendererMoving = line("growing", 0.12f);
  DrawColor();
}

void WorldMapAllianceMovingLines::SetLineData(int length, int size) {
  lineLength = std::max(lineLength, length);
  buildSize = std::max(buildSize, size);
  DrawSquare(*lineRenderer, 1, kHeight);
  DrawColor();
}

void WorldMapAllianceMovingLines::UpdatePosition(Vector3 place, bool isOccupy) {
  // Sets the place in the scene, not the one relative to the ghost above it, so that the border
  // can lie between tiles.
  object->SetPosition(place);
  occupy = isOccupy;
  DrawColor();
}

void WorldMapAllianceMovingLines::DrawColor() {
  const Color& color = occupy ? red : green;
  lineRenderer->SetColor(color.WithAlpha(0.95f));
  lineRendererMoving->SetColor(color.WithAlpha(0.55f));
}

void WorldMapAllianceMovingLines::DrawSquare(LineRenderer& line, float scale, float height) const {
  // With size 2 and length 5 the middle is 1, and the square runs from -4 to 6.
  const float middle = static_cast<float>(buildSize) / 2, half = static_cast<float>(lineLength) * scale;
  const float low = middle - half, high = middle + half;
  line.points = {{low, height, low}, {high, height, low}, {high, height, high}, {low, height, high}};
}

void WorldMapAllianceMovingLines::OnFrame() {
  const double now = Time::UnscaledNow();
  // Starts over after five seconds, so the scale stays between 0 and 1: 2.5 seconds in, the square
  // has half its size.
  if (now - startEffectTime > kGrowth) startEffectTime = now;
  DrawSquare(*lineRendererMoving, static_cast<float>((now - startEffectTime) / kGrowth), kMovingHeight);
}
