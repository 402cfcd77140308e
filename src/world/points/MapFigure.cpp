/*
 * Draws a model as a flat picture chosen by the rotation of its object. Draw asks FindPicture each
 * time the figure is visible, and that looks for another picture only after a change of placement
 * or model.
 */
#include "world/points/MapFigure.h"

#include "engine/scene/Time.h"

REGISTER_COMPONENT(MapFigure)

namespace {

// Fine enough to be seen as a movement.
constexpr int kTurnStep = 15, kLeanStep = 10;

// To the nearest step: 37 by 15 gives 30, and -7 by 10 gives -10.
int Rounded(float degrees, int step) {
  const int steps = static_cast<int>(std::lround(degrees / static_cast<float>(step)));
  return steps * step;
}

// New pictures take time to draw, so that a figure keeps its last one until its turn comes.
bool MayDraw() {
  static double drawnAt = -1;
  const double now = Time::UnscaledNow();
  if (now == drawnAt) return false;
  drawnAt = now;
  return true;
}

}  // namespace

void MapFigure::SetModel(std::string name, float size) {
  if (name == model && size == scale) return;
  model = std::move(name);
  scale = size;
  // Without a picture, FindPicture doesn't wait for MayDraw, so the old model isn't shown again.
  picture = nullptr;
  isStale = true;
}

void MapFigure::FindPicture() {
  const uint32_t placement = object->PlacementVersion();
  if (placement == seenPlacement && !isStale) return;
  const Vector3 euler = object->Rotation().ToEuler();
  // The remainder turns a rounded 360 into 0; a lean of 350 counts as -10.
  const int turn = Rounded(euler.y + MapPicture::kTurned, kTurnStep) % 360,
            lean = Rounded(euler.x > 180 ? euler.x - 360 : euler.x, kLeanStep);
  if (picture && turn == turned && lean == leaning) {
    seenPlacement = placement;
    isStale = false;
    return;
  }
  std::shared_ptr<const MapPicture> wanted =
      MapPicture::Known(model, scale, static_cast<float>(turn), static_cast<float>(lean));
  if (!wanted && (!picture || MayDraw())) {
    wanted = MapPicture::Of(model, scale, static_cast<float>(turn), static_cast<float>(lean));
  }
  // Placement and isStale stay unmarked, so that the next Draw tries again.
  if (!wanted) return;
  picture = std::move(wanted);
  turned = turn;
  leaning = lean;
  seenPlacement = placement;
  isStale = false;
}

void MapFigure::Draw(Painter& painter) {
  const float visible = Clamp01(alpha * color.a);
  if (model.empty() || visible <= 0) return;
  FindPicture();
  picture->Draw(painter, *object, color.WithAlpha(visible));
}
