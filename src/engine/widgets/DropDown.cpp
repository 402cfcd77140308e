/*
 * Keeps a list of choices and builds a temporary list of rows for them on the root when the button
 * is tapped. Tapping a row closes the list and goes through SetValue, which runs the choice's
 * action and then fires the change event. Tapping elsewhere on the list's full-screen area,
 * clearing the choices or disabling the component closes it too.
 */
#include "engine/widgets/DropDown.h"

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/UiRoot.h"

REGISTER_COMPONENT(DropDown)

namespace {
constexpr int kRowHeight = 52, kRim = 5;
constexpr int kListDepth = 100;  // above the panel that the button is on
}  // namespace

void DropDown::OnEnable() {
  Get<Collider>()->onClick.Add(this, &DropDown::OnTapped);
}

void DropDown::Clear() {
  choices.clear();
  Close();
}

void DropDown::Add(std::string text, std::function<void()> action) {
  choices.push_back({std::move(text), std::move(action)});
  // The first choice becomes the value only if none is set, and neither its action nor onChange
  // runs.
  if (choices.size() == 1 && value.empty()) {
    value = choices[0].text;
    if (label) label->SetText(value);
  }
}

void DropDown::SetValue(const std::string& text) {
  value = text;
  if (label) label->SetText(text);
  std::function<void()> action;
  for (const Choice& choice : choices) {
    // No break, so among choices with equal text the last one's action counts. It is copied
    // because the action may call Clear, which would destroy the stored one while it runs.
    if (choice.text == text) action = choice.action;
  }
  // The action may destroy this drop-down; the event is then left out.
  Ref<DropDown> self = this;
  if (action) action();
  if (self) onChange(this, text);
}

void DropDown::OnTapped(Collider*) {
  list ? Close() : Open();
}

void DropDown::Close() {
  if (list) list->Destroy();
  list = nullptr;
}

// The list lies over everything, on the root, so that no scrolled panel around the button cuts it off.
void DropDown::Open() {
  auto* root = object->InParents<UiRoot>();
  auto* button = Get<Widget>();
  if (!root || !button || choices.empty()) return;
  list = SceneObject::Create("List", root->object);
  list->Add<Panel>()->SetDepth(Panel::Of(object)->Depth() + kListDepth);
  auto* screen = list->Add<Widget>();
  screen->SetSize(root->ActiveWidth(), root->ActiveHeight());
  // Covers the whole screen behind the rows, so a tap beside them closes the list.
  list->Add<Collider>()->onClick.Add(this, [this](Collider*) { Close(); });

  auto* frame = SceneObject::Create("Frame", list)->Add<Image>();
  int height = kRowHeight * static_cast<int>(choices.size()) + 2 * kRim;
  frame->SetSprite("tooltip");
  frame->SetSize(button->Width(), height);
  Vector3 corners[4];
  button->WorldCorners(corners);
  Vector2 low = list->ToLocal(corners[0]), high = list->ToLocal(corners[2]);
  // Below the button, or above it where the screen ends.
  bool hasRoom = low.y - height > -root->ActiveHeight() / 2.0f;
  // On a screen 720 high, a list of 166 below a button whose lower edge is at -250 would reach
  // -416, past -360, so it goes above.
  float middle = hasRoom ? low.y - height / 2.0f - 2 : high.y + height / 2.0f + 2;
  frame->object->SetLocalPosition({(low.x + high.x) / 2, middle});

  // Centre of the top row: three choices give a height of 166, and rows at 52, 0 and -52.
  float y = height / 2.0f - kRim - kRowHeight / 2.0f;
  for (const Choice& choice : choices) {
    auto* row = SceneObject::Create(choice.text, frame->object)->Add<Image>();
    if (choice.text == value) row->SetSprite("row_selected");
    row->SetSize(button->Width() - 2 * kRim, kRowHeight);
    row->object->SetLocalPosition({0, y});
    y -= kRowHeight;
    auto* text = SceneObject::Create("Text", row->object)->Add<Label>();
    text->SetFontSize(24);
    text->SetText(choice.text);
    text->SetMargin({14, 4, 14, 4});
    text->SetDock(Dock::Fill);
    row->object->Add<Collider>()->onClick.Add(this, [this, chosen = choice.text](Collider*) {
      Close();
      SetValue(chosen);
    });
  }
}
