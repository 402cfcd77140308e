#include "engine/widgets/TextInput.h"

#include "engine/device/Device.h"
#include "engine/input/InputDevice.h"
#include "engine/scene/Time.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(TextInput)

namespace {
constexpr double kBlinkSeconds = 0.5;
constexpr std::string_view kDot = "•";  // for each letter of a password
constexpr float kCaretRoom = 4;
const Color kPlaceholderTint{1, 1, 1, 0.65f};

bool IsContinuation(char byte) {
  return (static_cast<unsigned char>(byte) & 0xC0) == 0x80;
}

size_t Next(const std::string& text, size_t position) {
  if (position >= text.size()) return text.size();
  do {
    ++position;
  } while (position < text.size() && IsContinuation(text[position]));
  return position;
}

size_t Previous(const std::string& text, size_t position) {
  if (position == 0) return 0;
  do {
    --position;
  } while (position > 0 && IsContinuation(text[position]));
  return position;
}
}  // namespace

void TextInput::OnEnable() {
  Get<Collider>()->onPress.Add(this, &TextInput::OnPressed);
  Show();
}

void TextInput::OnDisable() {
  if (IsSelected()) Input::Select(nullptr);
}

bool TextInput::IsSelected() const {
  return Input::Selected() && Input::Selected() == Get<Collider>();
}

void TextInput::Select(bool value) {
  if (value != IsSelected()) Input::Select(value ? Get<Collider>() : nullptr);
}

void TextInput::OnPressed(Collider* area) {
  if (!IsEnabled()) return;
  Input::Select(area);
  if (!label || text.empty()) return;
  Vector2 pointer = Input::PointerPosition();
  if (Camera* view = Camera::OfLayer(object->Layer())) {
    size_t place = label->Lines().PositionAt(label->ToText(view->ScreenToWorld({pointer.x, pointer.y, 0})));
    size_t wanted = hiddenStart + place;
    caret = 0;
    while (caret < text.size() && ShownCaret() < wanted) caret = Next(text, caret);
  }
  blinkSince = Time::UnscaledNow();
}

void TextInput::OnSelected(bool isSelected) {
  hasFocus = isSelected;
  if (isSelected) caret = text.size();
  composing.clear();
  blinkSince = Time::UnscaledNow();
  isSelected ? OpenKeyboard() : InputDevice::StopText();
  Show();
  onSelect(this, isSelected);
}

// The phone's keyboard, or the desktop's input method, which keep clear of the field.
void TextInput::OpenKeyboard() const {
  auto* field = Get<Widget>();
  Camera* view = Camera::OfLayer(object->Layer());
  if (!field || !view) return InputDevice::StartText({});
  Vector3 corners[4];
  field->WorldCorners(corners);
  Vector2 low = view->WorldToScreen(corners[0]), high = view->WorldToScreen(corners[2]);
  InputDevice::StartText({low.x, low.y, high.x - low.x, high.y - low.y});
}

void TextInput::SetPlaceholder(std::string value) {
  placeholder = std::move(value);
  Show();
}

void TextInput::Change(std::string value, bool byPlayer) {
  if (characterLimit > 0) value = Text::Start(value, characterLimit);
  if (value == text) return;
  text = std::move(value);
  caret = byPlayer ? std::min(caret, text.size()) : text.size();
  Show();
  if (isChanging) return;
  size_t typedAt = caret;
  isChanging = true;
  Log::Guard("the answer to a changed text", [&] { onChange(this, text, byPlayer); });
  isChanging = false;
  if (!byPlayer || caret == typedAt) return;
  // A handler has corrected the text: the player goes on typing in the same place.
  caret = std::min(typedAt, text.size());
  while (caret < text.size() && IsContinuation(text[caret])) --caret;
  Show();
}

void TextInput::Insert(const std::string& typed) {
  std::string taken;
  std::string_view rest = typed;
  while (!rest.empty()) {
    char32_t character = Text::TakeCharacter(rest);
    if (character == '\r' || character == '\t') continue;
    if (character == '\n' && !multiline) continue;
    bool isSign = character == '-' && caret == 0 && taken.empty() && !text.starts_with('-');
    if (digitsOnly && (character < '0' || character > '9') && !isSign) continue;
    if (validate) character = validate(text, character);
    if (character == 0) continue;
    std::string one;
    Text::Append(one, character);
    if (characterLimit > 0 && Text::Length(text) + Text::Length(taken + one) > characterLimit) break;
    taken += one;
  }
  if (taken.empty()) return;
  std::string value = text;
  value.insert(caret, taken);
  caret += taken.size();
  Change(std::move(value), true);
}

void TextInput::Erase(bool forwards) {
  size_t from = forwards ? caret : Previous(text, caret);
  size_t to = forwards ? Next(text, caret) : caret;
  if (from == to) return;
  std::string value = text;
  value.erase(from, to - from);
  caret = from;
  Change(std::move(value), true);
}

void TextInput::OnText(const std::string& typed) {
  if (!IsEnabled()) return;
  composing.clear();
  Insert(typed);
}

void TextInput::OnComposing(const std::string& value) {
  composing = value;
  Show();
}

void TextInput::OnKey(Key key) {
  if (!IsEnabled()) return;
  blinkSince = Time::UnscaledNow();
  switch (key) {
    case Key::Backspace:
      Erase(false);
      break;
    case Key::Delete:
      Erase(true);
      break;
    case Key::Left:
      caret = Previous(text, caret);
      break;
    case Key::Right:
      caret = Next(text, caret);
      break;
    case Key::Home:
      caret = 0;
      break;
    case Key::End:
      caret = text.size();
      break;
    case Key::Paste:
      Insert(Device::Clipboard());
      break;
    case Key::Copy:
      if (!password) Device::CopyToClipboard(text);
      break;
    case Key::Cut:
      if (!password) Device::CopyToClipboard(text);
      caret = 0;
      Change("", true);
      break;
    case Key::Return:
      if (multiline) {
        Insert("\n");
      } else {
        Submit();
      }
      break;
    default:
      break;
  }
  Show();
}

std::string TextInput::Shown() const {
  if (password) {
    std::string dots;
    for (size_t i = 0; i < text.size(); i = Next(text, i)) dots += kDot;
    return dots;
  }
  std::string shown = text;
  return shown.insert(caret, composing);
}

size_t TextInput::ShownCaret() const {
  if (!password) return caret + composing.size();
  size_t dots = 0;
  for (size_t i = 0; i < caret; i = Next(text, i)) ++dots;
  return dots * kDot.size();
}

// A line that is too long for its field shows the part around the caret.
size_t TextInput::HiddenStart(const std::string& shown) const {
  if (multiline || !hasFocus) return 0;
  TextLayout whole;
  whole.SetText(shown);
  whole.SetStyle(label->Lines().Style());
  size_t start = 0;
  float end = whole.Caret(ShownCaret()).x + kCaretRoom;
  while (start < ShownCaret() && end - whole.Caret(start).x > label->Width()) start = Next(shown, start);
  return start;
}

void TextInput::Show() {
  if (!label) return;
  bool isEmpty = text.empty() && composing.empty();
  std::string shown = isEmpty ? "" : Shown();
  hiddenStart = isEmpty ? 0 : HiddenStart(shown);
  label->SetText(isEmpty ? placeholder : shown.substr(hiddenStart));
  label->SetAlpha(isEmpty ? kPlaceholderTint.a : 1);
}

void TextInput::OnFrame() {
  bool shows =
      label && IsSelected() && std::fmod(Time::UnscaledNow() - blinkSince, 2 * kBlinkSeconds) < kBlinkSeconds;
  Image* mark = caretMark;
  if (!mark) {
    if (!shows) return;
    mark = SceneObject::Create("Caret", label->object)->Add<Image>();
    mark->SetSprite("white");
    mark->SetDepth(label->Depth() + 1);
    caretMark = mark;
  }
  mark->object->SetActive(shows);
  if (!shows) return;
  bool isEmpty = text.empty() && composing.empty();
  Rect place = label->Lines().Caret(isEmpty ? 0 : ShownCaret() - hiddenStart);
  Rect box = label->LocalRect();
  mark->SetSize(2, static_cast<int>(place.height));
  mark->SetColor(label->GetColor());
  mark->object->SetLocalPosition({box.x + place.x + 1, box.y + place.y + place.height / 2});
}
