#include "bench/Ratio.h"
#include "engine/text/Font.h"
#include "engine/text/TextLayout.h"
#include "engine/values/Concat.h"

namespace {

struct Labels {
  std::vector<TextLayout> layouts{300};
  int round = 0;

  void Change() {
    ++round;
    for (size_t i = 0; i < layouts.size(); ++i) {
      layouts[i].SetText(Concat("Archers ", 10000 + (i * 37 + round) % 90000, " / 5,000"));
      layouts[i].Width();
    }
  }
  void Draw() const {
    Canvas& canvas = Canvas::Main();
    for (size_t i = 0; i < layouts.size(); ++i) {
      Vector2 size{static_cast<float>(layouts[i].Width()), static_cast<float>(layouts[i].Height())};
      Vector2 corner{static_cast<float>(i % 6) * 220, static_cast<float>(i / 6) * 15};
      Vector2 corners[4] = {
          corner, {corner.x, corner.y + size.y}, corner + size, {corner.x + size.x, corner.y}};
      layouts[i].Draw(canvas, corners);
    }
  }
};

// Drawing 300 labels of 20 characters that haven't changed, against laying them out. Nothing is open for
// drawing, so that the canvas's own work stays out of it. No picture may be made twice.
RATIO(DrawUnchangedLabels, 0.2) {
  Labels labels, changing;
  labels.Change();
  labels.Draw();
  int made = Font::PicturesMade();
  double ratio = MeasureRatio([&] { labels.Draw(); }, [&] { changing.Change(); });
  return made == Font::PicturesMade() ? ratio : INFINITY;
}

// Setting the text that a label already has, against a new one.
RATIO(SetEqualText, 0.05) {
  Labels labels, changing;
  labels.Change();
  return MeasureRatio(
      [&] {
        for (TextLayout& layout : labels.layouts) {
          layout.SetText(layout.GetText());
          layout.Width();
        }
      },
      [&] { changing.Change(); });
}

}  // namespace
