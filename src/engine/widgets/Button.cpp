/*
 * Turns collider events into button clicks, toggle changes and slider values, and shows the
 * resulting state. Each control subscribes to the Collider on its own object when enabled, so one
 * must be there. Button and Toggle redraw through ShowState and ShowValue after a change, while
 * Slider hands its value to ProgressBar.
 */
#include "engine/widgets/Button.h"

#include "engine/input/Input.h"
#include "engine/widgets/UiRoot.h"

REGISTER_COMPONENT(Button)
REGISTER_COMPONENT(Toggle)
REGISTER_COMPONENT(Slider)

std::function<void(Button&)> Button::onAnyClick;
std::function<void(Button&, const std::function<void()>&)> Button::aroundTap;

Image* Button::Face() const {
  return target ? target : Get<Image>();
}

void Button::OnEnable() {
  auto* area = Get<Collider>();
  area->onPress.Add(this, &Button::OnPressed);
  area->onRelease.Add(this, &Button::OnReleased);
  area->onClick.Add(this, &Button::OnTapped);
  ShowState();
}

void Button::OnDisable() {
  // The look is not refreshed here; OnEnable does that.
  isPressed = false;
}

void Button::SetUsable(bool value) {
  if (isUsable == value) return;
  isUsable = value;
  ShowState();
  if (onUsableChanged) onUsableChanged(value);
}

void Button::SetSprites(std::string normal, std::string pressed, std::string disabled) {
  normalSprite = std::move(normal);
  pressedSprite = std::move(pressed);
  disabledSprite = std::move(disabled);
  ShowState();
}

void Button::ShowState() {
  Image* face = object ? Face() : nullptr;
  if (!face) return;
  // Disabled outranks pressed. A state without a sprite falls back to the normal one and is told
  // apart by its shade.
  const std::string& wanted = !isUsable ? disabledSprite : isPressed ? pressedSprite : normalSprite;
  if (!wanted.empty()) {
    face->SetSprite(wanted);
  } else if (!normalSprite.empty()) {
    face->SetSprite(normalSprite);
  }
  // Without a picture of its own the state shows by colour.
  bool isPlain = wanted.empty();
  Color shade = !isPlain ? Color() : !isUsable ? disabledColor : isPressed ? pressedColor : Color();
  // The second argument is true only for a disabled button without a sprite for that state.
  face->SetShade(shade, !isUsable && isPlain);
}

void Button::OnPressed(Collider*) {
  isPressed = true;
  ShowState();
}

void Button::OnReleased(Collider*) {
  isPressed = false;
  ShowState();
}

void Button::OnTapped(Collider*) {
  if (!isUsable || !IsEnabled()) return;
  auto tap = [this] {
    // A button that nobody listens to stays silent.
    if (onAnyClick && !onClick.IsEmpty()) onAnyClick(*this);
    Click();
  };
  // The hook, when set, decides whether the tap runs at all.
  aroundTap ? aroundTap(*this, tap) : tap();
}

void Button::Click() {
  // Calls from code skip the usable check and both static hooks that a tap goes through.
  onClick(this);
}

void Toggle::OnEnable() {
  Get<Collider>()->onClick.Add(this, &Toggle::OnTapped);
  ShowValue();
}

Toggle* Toggle::OtherOn() const {
  if (group == 0) return nullptr;
  // Within one panel: others may use the same number.
  const SceneObject* top = object;
  while (top->Parent() && !top->Parent()->Get<UiRoot>()) top = top->Parent();
  for (Toggle* other : top->AllInChildren<Toggle>(true)) {
    if (other != this && other->group == group && other->value) return other;
  }
  return nullptr;
}

void Toggle::SetValue(bool newValue) {
  if (value == newValue) return;
  Toggle* other = newValue ? OtherOn() : nullptr;
  // Both values are set before any handler runs, so no handler sees two toggles of the pair on.
  value = newValue;
  if (other) other->value = false;
  ShowValue();
  if (other) {
    other->ShowValue();
    other->onChange(other, false);
  }
  // The other's handler may have changed this one again, and told so.
  if (value == newValue) onChange(this, newValue);
}

void Toggle::OnTapped(Collider*) {
  // A toggle that is on in a group ignores taps altogether, so onClick stays quiet too.
  if (!IsEnabled() || (value && group != 0)) return;
  // A change handler may destroy this toggle; the reference then turns empty and onClick is not
  // touched.
  Ref<Toggle> self = this;
  SetValue(!value);
  if (self) onClick(this);
}

void Toggle::ShowValue() {
  if (activeSprite) activeSprite->object->SetActive(value);
  if (inactiveSprite) inactiveSprite->object->SetActive(!value);
}

void Slider::OnEnable() {
  ProgressBar::OnEnable();
  auto* area = Get<Collider>();
  area->onPress.Add(this, &Slider::OnPressed);
  area->onDrag.Add(this, &Slider::OnDragged);
}

void Slider::OnPressed(Collider*) {
  FollowPointer();
}

void Slider::OnDragged(Collider*, Vector2) {
  FollowPointer();
}

void Slider::FollowPointer() {
  Camera* view = Camera::OfLayer(object->Layer());
  if (!view || !IsEnabled()) return;
  Vector2 pointer = Input::PointerPosition();
  // From screen to world to the slider's own space, where ContentRect lies.
  Vector2 place = object->ToLocal(view->ScreenToWorld({pointer.x, pointer.y, 0}));
  Rect area = ContentRect();
  // The lower limit of 1 prevents a division by zero in an empty area.
  float wanted = vertical ? (place.y - area.y) / std::max(area.height, 1.0f)
                          : (place.x - area.x) / std::max(area.width, 1.0f);
  // Steps count both ends: with 5 steps, 0.6 becomes 2.4, rounds to 2 and gives 0.5. A single step
  // would divide by zero.
  if (steps > 1) wanted = std::round(Clamp01(wanted) * (steps - 1)) / (steps - 1);
  Change(wanted, true);
}

void Slider::ShowValue() {
  ProgressBar::ShowValue();
  if (!thumb) return;
  Rect area = ContentRect();
  // The same mapping as in FollowPointer, backwards: the value runs from the left or from the
  // bottom, with the thumb centred across.
  Vector2 place = vertical ? Vector2{area.Center().x, area.y + value * area.height}
                           : Vector2{area.x + value * area.width, area.Center().y};
  thumb->object->SetLocalPosition(place);
}
