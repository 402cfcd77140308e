/*
 * Edits one text by tap, key and typed input, and shows it through a label with a caret and a
 * selection mark. Edits by the player set the caret and then go through Change, which stores the
 * text, shows it and tells the handlers. Show picks the part of the text that the label has room
 * for, and the frame step places the marks relative to that part. The caret is a byte offset into
 * the text, not into what is shown, which may hold dots or letters still being composed. A
 * selection covers the whole text or nothing.
 */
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
const Color kSelectionTint = Color::Rgb(0x2f5f9e);

// Where a line of a text begins, from the top.
size_t StartOf(const TextLayout& lines, int line) {
  const float height = lines.Caret(0).height + lines.Style().spacing;
  const float top = lines.Caret(0).y - height * (static_cast<float>(line) - 0.5f);
  size_t low = 0, high = lines.GetText().size();
  while (low < high) {
    const size_t middle = (low + high) / 2;
    lines.Caret(middle).y < top ? high = middle : low = middle + 1;
  }
  return low;
}
}  // namespace

void TextInput::OnEnable() {
  Get<Collider>()->onClick.Add(this, &TextInput::OnTapped);
  Show();
}

void TextInput::OnDisable() {
  if (IsSelected()) Input::Select(nullptr);
}

bool TextInput::IsSelected() const {
  // The first test keeps a missing collider from matching when nothing is selected.
  return Input::Selected() && Input::Selected() == Get<Collider>();
}

void TextInput::Select(bool value) {
  if (value != IsSelected()) Input::Select(value ? Get<Collider>() : nullptr);
}

void TextInput::OnTapped(Collider* area) {
  if (!IsEnabled()) return;
  // What lies under the finger now; the field may show another part of its text once it is selected.
  size_t touched = text.size();
  Camera* view = Camera::OfLayer(object->Layer());
  if (view && label && !text.empty()) {
    const Vector2 pointer = Input::PointerPosition();
    const Vector3 place = view->ScreenToWorld({pointer.x, pointer.y, 0});
    const size_t wanted = shownStart + label->Lines().PositionAt(label->ToText(place));
    // Turns a place in the shown text into one in the real text by moving the caret until its
    // shown place gets there. In a password each dot takes 3 bytes, so a tap after the second dot
    // gives 6 and stops after the second letter.
    for (caret = 0; caret < text.size() && ShownCaret() < wanted;) caret = InPieces(text).Next(caret);
    touched = caret;
  }
  const bool wasAllSelected = isAllSelected;
  Input::Select(area);
  // Selecting may have moved the caret and the selection through OnSelected, so both are set again
  // from what was found before.
  caret = std::min(touched, text.size());
  isAllSelected = false;
  // A first tap selects everything; a further tap on the selected text puts the caret under the
  // finger.
  if ((selectsAll || digitsOnly) && !wasAllSelected) SelectAll();
  blinkSince = Time::UnscaledNow();
  Show();
}

void TextInput::OnPulled(Collider*, Vector2 way) {
  const float height = label->Lines().Caret(0).height + label->Lines().Style().spacing;
  pulled += way.y;
  const int lines = static_cast<int>(pulled / height);
  if (lines == 0) return;
  // The rest below a whole line is kept for the next pull: with lines of 20, two pulls of 15 move
  // one line and leave 10.
  pulled -= static_cast<float>(lines) * height;
  firstLine += lines;
  // Without this, FitLines would scroll straight back to the caret.
  followsCaret = false;
  Show();
}

void TextInput::SelectAll() {
  isAllSelected = !text.empty();
  caret = text.size();
}

void TextInput::OnSelected(bool isSelected) {
  // Set before Show, which fits the text around the caret only with focus.
  hasFocus = isSelected;
  if (isSelected) caret = text.size();
  isAllSelected = false;
  if (isSelected && (selectsAll || digitsOnly)) SelectAll();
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

// An equal value ends here, without an event. The player's edits keep the caret their caller has
// set; text from code puts it at the end.
void TextInput::Change(std::string value, bool byPlayer) {
  if (characterLimit > 0) value = InPieces(value).Start(characterLimit);
  if (value == text) return;
  text = std::move(value);
  caret = byPlayer ? std::min(caret, text.size()) : text.size();
  isAllSelected = false;
  followsCaret = true;
  Show();
  // A handler that changes the text comes back in here: its text is stored and shown, but the
  // handlers aren't called a second time.
  if (isChanging) return;
  size_t typedAt = caret;
  isChanging = true;
  Log::Guard("the answer to a changed text", [&] { onChange(this, text, byPlayer); });
  isChanging = false;
  if (!byPlayer || caret == typedAt) return;
  // A handler has corrected the text: the player goes on typing in the same place.
  typedAt = std::min(typedAt, text.size());
  // Goes to the last boundary between pieces at or before the old place, so that the caret can't
  // land inside a letter. The second condition ends the loop at the end of the text.
  for (caret = 0; InPieces(text).Next(caret) <= typedAt && caret < typedAt;)
    caret = InPieces(text).Next(caret);
  Show();
}

void TextInput::Insert(const std::string& typed) {
  std::string value = isAllSelected ? "" : text;
  size_t place = isAllSelected ? 0 : caret;
  std::string taken;
  std::string_view rest = typed;
  while (!rest.empty()) {
    char32_t character = Text::TakeCharacter(rest);
    if (character == '\r' || character == '\t') continue;
    if (character == '\n' && !multiline) continue;
    // A minus passes in a digits field only as the very first character, and only when there is
    // none yet.
    bool isSign = character == '-' && place == 0 && taken.empty() && !value.starts_with('-');
    if (digitsOnly && (character < '0' || character > '9') && !isSign) continue;
    // The check may swap the character or drop it by returning 0. It is given the text without
    // what has been taken so far.
    if (validate) character = validate(value, character);
    if (character != 0) Text::Append(taken, character);
  }
  if (characterLimit > 0) {
    // Cuts the new part to the room that is left: with a limit of 5 and 4 there, one piece goes
    // in. Left to Change, the cut would fall on the end of the old text.
    taken = InPieces(taken).Start(std::max(characterLimit - InPieces(value).Length(), 0));
  }
  // Input that was dropped entirely leaves a selected text untouched.
  if (taken.empty()) return;
  value.insert(place, taken);
  caret = place + taken.size();
  isAllSelected = false;
  Change(std::move(value), true);
}

void TextInput::Erase(bool forwards) {
  size_t from = forwards ? caret : InPieces(text).ErasedTo(caret);
  size_t to = forwards ? InPieces(text).Next(caret) : caret;
  if (isAllSelected) {
    from = 0;
    to = text.size();
  }
  // Nothing lies on that side of the caret.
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
  // Composed letters are only shown at the caret; they enter the text when OnText delivers them.
  composing = value;
  Show();
}

void TextInput::OnKey(Key key) {
  if (!IsEnabled()) return;
  blinkSince = Time::UnscaledNow();
  followsCaret = true;
  // Kept from before the key, as Insert and Change clear the flag themselves.
  const bool wasAllSelected = isAllSelected;
  switch (key) {
    case Key::Backspace:
      Erase(false);
      break;
    case Key::Delete:
      Erase(true);
      break;
    case Key::Left:
      caret = InPieces(text).Previous(caret);
      break;
    case Key::Right:
      caret = InPieces(text).Next(caret);
      break;
    case Key::Up:
      MoveCaret(-1);
      break;
    case Key::Down:
      MoveCaret(1);
      break;
    case Key::Home:
      caret = 0;
      break;
    case Key::End:
      caret = text.size();
      break;
    case Key::Paste:
      // Pasted text passes the same filters and limit as typing.
      Insert(Device::Clipboard());
      break;
    case Key::Copy:
      if (!password) Device::CopyToClipboard(text);
      break;
    case Key::Cut:
      if (!password) Device::CopyToClipboard(text);
      // Copy and cut take the whole text, whatever is selected.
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
    case Key::SelectAll:
      SelectAll();
      // Returns early, or the line after the switch would drop a selection that was already there.
      return Show();
    default:
      break;
  }
  if (wasAllSelected && key != Key::Copy) isAllSelected = false;
  Show();
}

std::string TextInput::Shown() const {
  if (password) {
    std::string dots;
    for (size_t i = 0; i < text.size(); i = InPieces(text).Next(i)) dots += kDot;
    return dots;
  }
  std::string shown = text;
  return shown.insert(caret, composing);
}

// Has to agree with Shown: behind the composed letters in plain text, and a whole number of dots
// in a password, where composed letters don't show.
size_t TextInput::ShownCaret() const {
  if (!password) return caret + composing.size();
  size_t dots = 0;
  for (size_t i = 0; i < caret; i = InPieces(text).Next(i)) ++dots;
  return dots * kDot.size();
}

// A line that is too long for its field shows the part around the caret.
void TextInput::FitLine(const std::string& shown) {
  shownStart = 0;
  shownEnd = shown.size();
  if (!hasFocus) return;
  TextLayout whole = label->Lines();
  whole.SetText(shown);
  whole.SetBox(TextFit::Free);
  const Pieces pieces(shown, whole.GetEmoji());
  const float end = whole.Caret(ShownCaret()).x;
  const float room = static_cast<float>(label->Width()) - kCaretRoom;
  // Some texts are read leftwards.
  while (shownStart < ShownCaret() && std::abs(end - whole.Caret(shownStart).x) > room) {
    shownStart = pieces.Next(shownStart);
  }
}

TextLayout TextInput::AllLines(const std::string& shown) const {
  TextLayout whole = label->Lines();
  whole.SetText(shown);
  whole.SetBox(TextFit::Grow, label->Width());
  return whole;
}

void TextInput::MoveCaret(int lines) {
  if (!multiline || !label) return;
  const TextLayout whole = AllLines(text);
  const Rect place = whole.Caret(caret);
  const float way = static_cast<float>(lines) * (place.height + whole.Style().spacing);
  // Aims from the middle of the caret's line, at the same x. Heights grow upwards, so moving down
  // subtracts.
  caret = whole.PositionAt({place.x, place.Center().y - way});
}

// And a text of too many lines those around it, unless a finger has pulled others into sight.
void TextInput::FitLines(const std::string& shown) {
  const TextLayout whole = AllLines(shown);
  const Rect first = whole.Caret(0);
  const float spacing = whole.Style().spacing, height = first.height + spacing;
  // The last line needs no spacing below it: five lines of 18 with gaps of 2 take 98, and (98 + 2)
  // / 20 gives 5. At least one line is shown.
  const int room = std::max(static_cast<int>((static_cast<float>(label->Height()) + spacing) / height), 1);
  if (hasFocus && followsCaret) {
    const int line = static_cast<int>(std::lround((first.y - whole.Caret(ShownCaret()).y) / height));
    firstLine = std::clamp(firstLine, line - room + 1, line);
  }
  const int hidden = std::max(whole.LineCount() - room, 0);
  firstLine = std::clamp(firstLine, 0, hidden);
  shownStart = firstLine > 0 ? StartOf(whole, firstLine) : 0;
  shownEnd = firstLine < hidden ? StartOf(whole, firstLine + room) : shown.size();
  // The line break at the cut would otherwise add an empty line to the label.
  if (firstLine < hidden && shownEnd > shownStart && shown[shownEnd - 1] == '\n') --shownEnd;
  auto* area = Get<Collider>();
  if (hidden > 0) {
    area->onDrag.Add(this, &TextInput::OnPulled);
  } else {
    // A field with nothing hidden takes no drags, which leaves them to the scroll views around it.
    area->onDrag.Remove(this, &TextInput::OnPulled);
  }
}

void TextInput::Show() {
  if (!label) return;
  bool isEmpty = text.empty() && composing.empty();
  std::string shown = isEmpty ? "" : Shown();
  // Runs for an empty text too, so that the bounds of the shown part never outlive the text they
  // were made for.
  multiline ? FitLines(shown) : FitLine(shown);
  label->SetText(isEmpty ? placeholder : shown.substr(shownStart, shownEnd - shownStart));
  label->SetAlpha(isEmpty ? kPlaceholderTint.a : 1);
}

void TextInput::ShowMark(Ref<Picture>& mark, bool isShown, const Rect& place, const Color& color) {
  if (!mark) {
    if (!isShown) return;
    // Before the text in the tree, and so behind it.
    mark = SceneObject::Create("Mark", label->object->Parent())->Add<Picture>();
    // Taking over the label's index puts the mark before it; the depth is equal, so the order in
    // the tree decides.
    mark->object->MoveTo(label->object->Index());
    mark->SetTexture(Texture::White());
    mark->SetDepth(label->Depth());
  }
  mark->object->SetActive(isShown);
  if (!isShown) return;
  const Rect box = label->LocalRect();
  mark->SetSize(static_cast<int>(place.width), static_cast<int>(place.height));
  mark->SetColor(color);
  // The mark shares the label's parent, so the label's own position is added to the place inside
  // it.
  mark->object->SetLocalPosition(label->object->LocalPosition() +
                                 Vector3(box.x + place.Center().x, box.y + place.Center().y));
}

void TextInput::OnFrame() {
  if (!label) return;
  // Visible for the first half of each second. Keys and taps restart the count, so the caret shows
  // right after them.
  const bool blinks = std::fmod(Time::UnscaledNow() - blinkSince, 2 * kBlinkSeconds) < kBlinkSeconds;
  const bool isEmpty = text.empty() && composing.empty();
  const size_t place = isEmpty ? 0 : ShownCaret();
  // A caret outside the shown part is hidden, as after pulling other lines into sight.
  const bool shows = hasFocus && blinks && !isAllSelected && place >= shownStart && place <= shownEnd;
  Rect line = shows || isAllSelected ? label->Lines().Caret(isEmpty ? 0 : place - shownStart) : Rect();
  line.width = 2;
  ShowMark(caretMark, shows, line, label->GetColor());
  const float width = isAllSelected ? label->Lines().PrintedSize().x : 0;
  // Selecting everything puts the caret at the end, so the band reaches back from there by the
  // printed width.
  ShowMark(selectionMark, isAllSelected, {line.x - width, line.y, width, line.height}, kSelectionTint);
}
