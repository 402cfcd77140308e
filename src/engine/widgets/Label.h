// A text on a panel.
//
// Its size is right as soon as the text is set, also while it is hidden. A free label is as large as its
// text; a width or height that a layout or code gives it stays, and the text keeps to it. Markup is
// TextLayout's.
#pragma once

#include <functional>

#include "engine/text/TextLayout.h"
#include "engine/theme/Theme.h"
#include "engine/widgets/Widget.h"

std::span<const std::string_view> EnumNames(TextFit);

// Layouts name it: "small", "plain", "button" or "title". A number is for what has no like, such as the
// game's name.
struct TextSize {
  int units = Theme::kPlainText;
};
bool ParseValue(std::string_view text, TextSize& out);

class Label : public Widget {
  COMPONENT(Label, Widget, text, key, size, bold, outline, gradientTop, gradientBottom, fit, align, spacing,
            markup, ownWidth, ownHeight)
 public:
  Label() {
    color = Theme::kText;
    width = height = 0;
  }

  const std::string& Text() const { return text; }
  void SetText(std::string_view value);  // instead of the text of its key
  int FontSize() const { return size.units; }
  void SetFontSize(int value);
  const Color& Outline() const { return outline; }
  void SetOutline(const Color& value) { outline = value; }
  void SetGradient(const Color& top, const Color& bottom);
  void SetFit(TextFit value);
  void SetEmoji(EmojiSource* source);  // must outlive the label

  // How high it is when its lines are that wide and nothing shrinks.
  int HeightAt(int width) const;
  // What of the text shows, with an ellipsis where it is cut.
  std::string FittedText() const { return layout.FittedText(); }
  Vector2 PrintedSize() const { return layout.PrintedSize(); }
  // The address of the link at a point of the world; empty when there is none.
  std::string UrlAt(Vector3 world) const;
  std::string UrlAtLastTouch() const;
  const TextLayout& Lines() const { return layout; }
  // A world point in the layout's own units.
  Vector2 ToText(Vector3 world) const;

  // Turns a text key into the player's language; layouts name keys by `key`.
  static std::function<std::string(const std::string& key)> translate;
  // Shows the text of its key, while it has one. Done on enabling, and for all when the language changes.
  void Translate();

  void Draw(Painter& painter) override;
  void OnFieldsChanged() override;

 protected:
  void OnEnable() override;
  void OnResize() override;

 private:
  void ShowText(std::string_view value);
  void Update();
  // By the frames drawn behind it. An outlined text can be read on everything.
  Theme::Ground FindGround() const;

  std::string text, key;
  TextSize size;
  bool bold = false;
  Color outline{0, 0, 0, 0};
  Color gradientTop, gradientBottom;
  TextFit fit = TextFit::Free;
  Pivot align = Pivot::Left;  // of the text in its box
  float spacing = 0;
  bool markup = true;

  TextLayout layout;
  mutable int askedWidth = -1, heightAtIt = 0;
  Theme::Ground ground = Theme::Ground::Unknown;
  bool isGroundKnown = false;
  int ownWidth = 0, ownHeight = 0;  // that it gave itself; another size was given by somebody else, and stays
  bool isSizing = false;            // it gives itself its size right now
};
