#include "bench/Ratio.h"
#include "engine/text/Font.h"
#include "engine/text/Text.h"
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

// Laying out 300 texts that change in each round.
class ChangingTexts {
 public:
  explicit ChangingTexts(std::string_view words) {
    for (int i = 0; i < 300; ++i) texts.push_back(Concat(10000 + i * 37, words));
  }
  void LayOut() {
    ++round;
    for (size_t i = 0; i < texts.size(); ++i) {
      labels.layouts[i].SetText(texts[(i + round) % texts.size()]);
      labels.layouts[i].Width();
    }
  }
  void Read() const {
    char32_t sum = 0;
    for (const std::string& text : texts) {
      for (std::string_view rest = text; !rest.empty();) sum += Text::TakeCharacter(rest);
    }
    benchmark::DoNotOptimize(sum);
  }

 private:
  Labels labels;
  std::vector<std::string> texts;
  size_t round = 0;
};

// Texts that need no joining, against only reading their characters.
RATIO(LayOutPlainTexts, 14) {
  ChangingTexts texts(" Archers / 5,000 城市 Отряд");
  return MeasureRatio([&] { texts.LayOut(); }, [&] { texts.Read(); });
}

RATIO(LayOutJoinedTextsToPlainOnes, 20) {
  ChangingTexts joined(" جندي يهاجمون القلعة الآن"), plain(" archers attack the castle");
  return MeasureRatio([&] { joined.LayOut(); }, [&] { plain.LayOut(); });
}

}  // namespace
