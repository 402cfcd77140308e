// The curtain's velvet, in soft folds.
#include "engine/drawing/Sketch.h"
#include "engine/theme/Theme.h"

namespace {

void Velvet(Sketch& sketch, const Rect& area) {
  constexpr float kStrip = 2, kFold = 24;
  constexpr Color kDark = Color::Rgb(0x4a0f1e), kLight = Color::Rgb(0xb23a48);
  for (float x = area.x; x < area.Right(); x += kStrip) {
    // The inner sine shifts the phase by up to 0.9, so the folds are not all equally wide. At x =
    // 0 fold is 0.5, and its square of 0.25 keeps the colour nearer to the dark end.
    const float fold = 0.5f + 0.5f * std::sin(2 * kPi * x / kFold + 0.9f * std::sin(x / 31));
    const Color color = Lerp(kDark, kLight, fold * fold);
    // Each strip is 3 wide at steps of 2, so neighbours overlap and no seams show.
    sketch.Fill(Shape::Box({x - 0.5f, area.y, kStrip + 1, area.height}), color, (color * 0.72f).WithAlpha(1));
  }
  for (float x : {area.x, area.Right() - 5}) {
    sketch.Fill(Shape::Box({x, area.y, 5, area.height}), Color::Rgb(0xf0c878), Color::Rgb(0xb07a2c));
    sketch.Fill(Shape::Box({x + 1.5f, area.y, 1, area.height}), Color::Rgb(0x7a4a18, 0.6f));
  }
}

constexpr Theme::Recipe kLooks[] = {{"velvet", {250, 325}, 0, 0, Velvet}};
const bool kIsAdded = Theme::Add(kLooks);

}  // namespace
