/*
 * Keeps a text, its layout and the widget's size in step. Changes to the text, font size, fit or
 * emoji source go through Update, which measures the text and resizes the label, while a resize
 * from outside comes back through OnResize and lays the text out again. A text key is translated
 * on enabling. On the first draw after that the label looks for the frame behind it, and passes
 * that ground to the layout as part of its paint.
 */
#include "engine/widgets/Label.h"

#include <algorithm>

#include "engine/input/Input.h"
#include "engine/widgets/Image.h"

REGISTER_COMPONENT(Label)

std::function<std::string(const std::string&)> Label::translate;

std::span<const std::string_view> EnumNames(TextFit) {
  static constexpr std::string_view names[] = {"free", "grow", "ellipsis", "shrink"};
  return names;
}

bool ParseValue(std::string_view text, TextSize& out) {
  static constexpr std::pair<std::string_view, int> kNamed[] = {{"small", Theme::kSmallText},
                                                                {"plain", Theme::kPlainText},
                                                                {"button", Theme::kButtonText},
                                                                {"title", Theme::kTitleText}};
  for (const auto& [name, units] : kNamed) {
    if (name == text) {
      out.units = units;
      return true;
    }
  }
  if (!detail::ParseValue(text, out.units)) return false;
  // Only numbers are raised to the smallest size; the named sizes return before this.
  out.units = std::max(out.units, Theme::kSmallestText);
  return true;
}

void Label::SetText(std::string_view value) {
  // Without a key, a later Translate can't replace this text. Translate itself calls ShowText,
  // which leaves the key in place.
  key.clear();
  ShowText(value);
}

void Label::ShowText(std::string_view value) {
  if (text == value) return;
  text = value;
  Update();
}

void Label::SetFontSize(int value) {
  size.units = value;
  Update();
}

void Label::SetGradient(const Color& top, const Color& bottom) {
  gradientTop = top;
  gradientBottom = bottom;
}

void Label::SetFit(TextFit value) {
  fit = value;
  Update();
}

void Label::SetEmoji(EmojiSource* source) {
  layout.SetEmoji(source);
  Update();
}

int Label::HeightAt(int asked) const {
  if (askedWidth != asked) {
    // Measures on a copy, so the box that is drawn stays as it is. The answer is kept for the last
    // width asked, until Update resets it.
    TextLayout wide = layout;
    wide.SetBox(TextFit::Grow, asked);
    heightAtIt = wide.Height();
    askedWidth = asked;
  }
  return heightAtIt;
}

void Label::Update() {
  constexpr int kGiven = -1, kUsual = 100;
  askedWidth = -1;
  NoteChangeOfLayout();
  layout.SetText(text);
  layout.SetStyle(
      {.size = size.units, .bold = bold, .markup = markup, .spacing = spacing, .align = PivotPoint(align)});
  // A size that differs from the one the label last gave itself came from elsewhere, and is kept
  // from now on. If it chose 120 and a layout sets 200, ownWidth becomes -1 and longer texts no
  // longer change the 200.
  if (width != ownWidth) ownWidth = kGiven;
  if (height != ownHeight) ownHeight = kGiven;
  const bool isFree = fit == TextFit::Free;
  const bool isWidthGiven = ownWidth == kGiven, isHeightGiven = ownHeight == kGiven;
  // Must come before Width and Height are read below, so that they measure the text without a box.
  if (isFree) layout.SetBox(TextFit::Free);
  // A label that isn't free can't take its width from the text: it keeps a positive width it
  // already has, else it starts with 100.
  if (!isWidthGiven) ownWidth = isFree ? layout.Width() : width > 0 ? width : kUsual;
  if (!isHeightGiven) ownHeight = isFree ? layout.Height() : height > 0 ? height : kUsual;
  int newWidth = isWidthGiven ? width : ownWidth, newHeight = isHeightGiven ? height : ownHeight;
  if (!isFree || isWidthGiven || isHeightGiven) {
    // A free label with a given side no longer has all the room it wants, so it is cut with an
    // ellipsis.
    layout.SetBox(isFree ? TextFit::Ellipsis : fit, newWidth, newHeight);
  }
  // Growing follows the laid out lines, so it replaces even a height given from elsewhere.
  if (fit == TextFit::Grow) newHeight = ownHeight = layout.Height();
  // Keeps OnResize from starting Update again while the label sets its own size.
  isSizing = true;
  SetSize(newWidth, newHeight);
  isSizing = false;
}

void Label::OnResize() {
  if (!isSizing) Update();
}

void Label::OnFieldsChanged() {
  Update();
  Widget::OnFieldsChanged();
}

void Label::OnEnable() {
  Widget::OnEnable();
  // The frames behind may have changed while it was disabled, so the next draw searches again.
  isGroundKnown = false;
  Translate();
}

void Label::Translate() {
  if (!key.empty() && translate) ShowText(translate(key));
}

Vector2 Label::ToText(Vector3 world) const {
  Rect rect = LocalRect();
  Vector2 point = object->ToLocal(world);
  // The layout counts from the lower left corner of the rectangle: with rect.x at -60, a local x
  // of -10 becomes 50.
  return {point.x - rect.x, point.y - rect.y};
}

std::string Label::UrlAt(Vector3 world) const {
  return std::string(layout.LinkAt(ToText(world)));
}

std::string Label::UrlAtLastTouch() const {
  Camera* view = Camera::OfLayer(object->Layer());
  Vector2 pointer = Input::PointerPosition();
  return view ? UrlAt(view->ScreenToWorld({pointer.x, pointer.y, 0})) : "";
}

Theme::Ground Label::FindGround() const {
  auto of = [](const SceneObject* node) {
    auto* image = node->Get<Image>();
    return image ? Theme::GroundOf(image->SpriteName()) : Theme::Ground::Unknown;
  };
  // Kept in world units, because each sibling tests it in its own local space.
  Vector3 middle = object->World() * Vector3(LocalRect().Center());
  for (const SceneObject* node = object; node->Parent(); node = node->Parent()) {
    // What its parent has drawn before it, the last first, and then the parent itself.
    const auto& siblings = node->Parent()->Children();
    // Starts just before the node itself: from index 3 it looks at 2, 1 and 0. A sibling counts
    // only if it is active, its ground is known and it covers the label's middle.
    for (size_t i = std::ranges::find(siblings, node) - siblings.begin(); i-- > 0;) {
      if (!siblings[i]->IsActiveSelf()) continue;
      Theme::Ground found = of(siblings[i]);
      if (found == Theme::Ground::Unknown) continue;
      if (siblings[i]->Get<Image>()->LocalRect().Contains(siblings[i]->ToLocal(middle))) return found;
    }
    // A parent's frame is taken without testing whether it covers the middle.
    if (Theme::Ground found = of(node->Parent()); found != Theme::Ground::Unknown) return found;
  }
  return Theme::Ground::Unknown;
}

void Label::Draw(Painter& painter) {
  float visible = DrawnAlpha();
  if (text.empty() || visible <= 0.001f) return;
  if (!isGroundKnown) {
    ground = FindGround();
    isGroundKnown = true;
  }
  layout.SetPaint(
      {color, outline, gradientTop, gradientBottom, outline.a > 0 ? Theme::Ground::Unknown : ground});
  Vector3 world[4];
  WorldCorners(world);
  Vector2 corners[4];
  for (int i = 0; i < 4; ++i) corners[i] = painter.ToPixels(world[i]);
  layout.Draw(painter.canvas, corners, Color{1, 1, 1, visible});

  for (const TextLayout::Emoji& emoji : layout.Emojis()) {
    Rect rect = LocalRect();
    DrawSprite(painter, *object,
               {rect.x + emoji.area.x, rect.y + emoji.area.y, emoji.area.width, emoji.area.height},
               emoji.sprite, Color{1, 1, 1, visible});
  }
}
