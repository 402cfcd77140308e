#include "engine/widgets/Label.h"

#include "engine/input/Input.h"
#include "engine/widgets/Image.h"

REGISTER_COMPONENT(Label)

std::function<std::string(const std::string&)> Label::translate;

std::span<const std::string_view> EnumNames(TextFit) {
  static constexpr std::string_view names[] = {"free", "grow", "ellipsis", "shrink"};
  return names;
}

void Label::SetText(std::string_view value) {
  if (text == value) return;
  text = value;
  Update();
}

void Label::SetFontSize(int value) {
  size = value;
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

void Label::Update() {
  layout.SetText(text);
  layout.SetStyle(
      {.size = size, .bold = bold, .markup = markup, .spacing = spacing, .align = PivotPoint(align)});
  bool isFree = fit == TextFit::Free && !isBoxed;
  layout.SetBox(isFree ? TextFit::Free : fit == TextFit::Free ? TextFit::Ellipsis : fit, width, height);
  if (!isFree && fit != TextFit::Grow) return;
  isSizing = true;
  SetSize(isFree ? layout.Width() : width, layout.Height());
  isSizing = false;
}

void Label::OnResize() {
  if (isSizing) return;
  isBoxed = true;
  Update();
}

void Label::OnFieldsChanged() {
  Update();
  Widget::OnFieldsChanged();
}

void Label::OnEnable() {
  Widget::OnEnable();
  Translate();
}

void Label::Translate() {
  if (!key.empty() && translate) SetText(translate(key));
}

Vector2 Label::ToText(Vector3 world) const {
  Rect rect = LocalRect();
  Vector2 point = object->ToLocal(world);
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

void Label::Draw(Painter& painter) {
  float visible = DrawnAlpha();
  if (text.empty() || visible <= 0.001f) return;
  layout.SetPaint({color, outline, gradientTop, gradientBottom});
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
