/*
 * Collects the visible texts of a panel and describes those that are cut, broken, too small,
 * overlapping or outside their frame. Read() goes through the drawn panels first, adding texts and
 * removing those that a later picture covers; the checks start when this is complete, since a text
 * may still be covered by the last widget. Places are converted to the panel's units beforehand,
 * so that areas from differently scaled objects can be compared.
 */
#include "tests/ui/TextFaults.h"

#include <algorithm>
#include <vector>

#include "engine/text/Text.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

namespace {

constexpr float kTouching = 3;  // units that nobody sees

// What two areas share; its size is below 0 when they lie apart.
Rect Common(const Rect& a, const Rect& b) {
  const float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.Right(), b.Right()) - x, std::min(a.Top(), b.Top()) - y};
}
float Smaller(const Rect& area) {
  // The lesser side decides, so areas that overlap in one direction but lie apart in the other
  // give a value below 0 and count as apart.
  return std::min(area.width, area.height);
}

// All places are in the panel's own units.
class TextReader {
 public:
  explicit TextReader(const SceneObject& panel) : panel(panel) {
    const Camera& view = *Camera::OfLayer(panel.Layer());
    screen = Between(view.ScreenToWorld({}), view.ScreenToWorld(view.PixelSize()));
  }

  std::set<std::string> Faults() {
    for (Renderable* drawn : Renderable::All()) {
      if (auto* layer = dynamic_cast<Panel*>(drawn)) Read(*layer);
    }
    for (const ShownText& text : texts) {
      CheckLetters(text);
      CheckFrames(text);
      // Stops at the text itself, so a pair is compared once and the fault is told for the one
      // read later.
      for (const ShownText* other = texts.data(); other != &text; ++other) {
        if (Smaller(Common(text.letters, other->letters)) > kTouching)
          Note(text, Concat("lies over \"", other->label->Text(), '"'));
      }
    }
    return std::move(faults);
  }

 private:
  struct ShownText {
    const Label* label;
    Rect letters;  // as far as the lists and windows around it show them
  };

  // What a later picture covers isn't shown.
  void Read(Panel& layer) {
    for (Widget* widget : layer.Widgets()) {
      if (!widget->object->IsBelow(&panel) || widget->FinalAlpha() < 0.1f) continue;
      if (IsFrame(*widget) || IsCurtain(*widget)) {
        const Rect area = PlaceOf(*widget->object, widget->LocalRect());
        // The centre decides. Under a picture from 0 to 100, a text from 80 to 118 is dropped with
        // its centre at 99, while one from 80 to 122 stays.
        std::erase_if(texts, [&](const ShownText& text) { return area.Contains(text.letters.Center()); });
      }
      auto* label = dynamic_cast<Label*>(widget);
      if (!label || label->Text().empty()) continue;
      Rect letters = LettersOf(*label);
      for (const SceneObject* node = label->object; node; node = node->Parent()) {
        auto* window = node->Get<Panel>();
        if (!window || !window->Clips()) continue;
        // Cut to every clipping window on the way up, so that a row scrolled halfway out of a list
        // isn't blamed for passing a frame outside that list.
        letters = Common(letters, PlaceOf(*node, window->FinalClipRegion().Area()));
      }
      if (Smaller(letters) > 0 && Smaller(Common(letters, screen)) > 0) texts.push_back({label, letters});
    }
  }

  void CheckLetters(const ShownText& text) {
    const TextLayout& lines = text.label->Lines();
    if (lines.Fit() == TextFit::Ellipsis) return;  // meant to be cut
    if (text.label->FittedText() != text.label->Text()) {
      Note(text, "is cut off");
    } else if (BreaksWord(lines)) {
      Note(text, "is broken within a word");
    }
    const float scale = text.label->object->Scale().x / panel.Scale().x;
    const float size = static_cast<float>(lines.FinalSize()) * scale;
    if (size < Theme::kSmallestText - 0.5f) Note(text, Text::Format("is only {0:f0} units high", size));
  }

  void CheckFrames(const ShownText& text) {
    for (const SceneObject* node = text.label->object->Parent(); node; node = node->Parent()) {
      auto* widget = node->Get<Widget>();
      if (!widget || !IsFrame(*widget)) continue;
      const Rect frame = PlaceOf(*node, widget->LocalRect());
      // A text wholly outside an ancestor's frame is taken to stand beside it, as a caption does,
      // and isn't held to that frame.
      const bool isBeside = Smaller(Common(frame, text.letters)) <= 0;
      if (!isBeside && !Holds(frame, text.letters)) return Note(text, Concat("passes ", node->Name()));
    }
    if (!Holds(screen, text.letters)) Note(text, "passes the screen");
  }

  // One that may shrink does so for a word wider than its box. Made four times as large, it can.
  static bool BreaksWord(TextLayout lines) {
    if (lines.Fit() == TextFit::Free) return false;
    TextStyle style = lines.Style();
    style.size = 4 * lines.FinalSize();
    const int width = 4 * lines.Width();
    lines.SetStyle(style);
    // The height is ample, so only a word that is too wide can force shrinking. With size 20 and
    // width 100 the trial has size 80 and width 400: a word 110 wide becomes 440 and shrinks, one
    // of 90 becomes 360 and keeps the 80.
    lines.SetBox(TextFit::Shrink, width, 100 * style.size);
    return lines.FinalSize() < style.size;
  }

  static bool IsFrame(const Widget& widget) {
    auto* image = dynamic_cast<const Image*>(&widget);
    return image && Theme::GroundOf(image->SpriteName()) != Theme::Ground::Unknown;
  }
  static bool IsCurtain(const Widget& widget) {
    auto* image = dynamic_cast<const Image*>(&widget);
    return image && image->SpriteName() == "solid" && image->GetColor().a > 0.9f;
  }
  static bool Holds(const Rect& frame, const Rect& area) {
    const Rect inside = Common(frame, area);
    // The tolerance covers both sides together. In a frame from 0 to 100, letters from 10 to 102
    // share 90 of their 92 and are held; up to 104 they share 90 of 94 and aren't.
    return inside.width >= area.width - kTouching && inside.height >= area.height - kTouching;
  }

  Rect Between(Vector3 lowerLeft, Vector3 upperRight) const {
    const Vector2 low = panel.ToLocal(lowerLeft), high = panel.ToLocal(upperRight);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  Rect PlaceOf(const SceneObject& object, const Rect& area) const {
    return Between(object.ToWorld(Vector2{area.x, area.y}),
                   object.ToWorld(Vector2{area.Right(), area.Top()}));
  }
  // Without the room that lines have for accents.
  Rect LettersOf(const Label& label) const {
    const Rect box = label.LocalRect();
    const Vector2 printed = label.PrintedSize(), align = label.Lines().Style().align;
    // Taken off below and above: at size 20 it is 5, so a print 28 high counts as 18 and begins 5
    // higher.
    const float room = 0.25f * static_cast<float>(label.Lines().FinalSize());
    return PlaceOf(*label.object,
                   {box.x + (box.width - printed.x) * align.x,
                    box.y + (box.height - printed.y) * align.y + room, printed.x, printed.y - 2 * room});
  }

  void Note(const ShownText& text, std::string_view what) {
    std::string path;
    // Read() keeps only widgets below the panel, so this walk is sure to meet it; the path starts
    // with the panel's own name.
    for (const SceneObject* node = text.label->object; node != panel.Parent(); node = node->Parent())
      path = Concat(node->Name(), path.empty() ? "" : "/", path);
    faults.insert(Concat(path, ": \"", text.label->Text(), "\" ", what));
  }

  const SceneObject& panel;
  Rect screen;
  std::vector<ShownText> texts;
  std::set<std::string> faults;
};

}  // namespace

std::set<std::string> TextFaults(const SceneObject& panel) {
  return TextReader(panel).Faults();
}
