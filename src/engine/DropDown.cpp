/*
 * Turns a tappable widget into a choice from a list. A tap opens a list below the button with a
 * row for each choice, or closes the one that is open; a tapped row closes the list and passes its
 * text to SetValue, which runs the choice's action and then tells the listeners of onChange. The
 * object needs a Collider by the time it is enabled.
 */
#include "engine/DropDown.h"

#include "engine/Boxes.h"
#include "engine/Image.h"

REGISTER_COMPONENT(DropDown)

namespace {
constexpr int kRowHeight = 48;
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
  // The first choice becomes the value unless one is set already, without running its action or
  // onChange.
  if (choices.size() == 1 && value.empty()) {
    value = choices[0].text;
    if (label) label->SetText(value);
  }
}

void DropDown::SetValue(const std::string& text) {
  value = text;
  if (label) label->SetText(text);
  // Copied out of the list, since the action may change the choices while it runs. Of choices with
  // equal texts the last one's action runs.
  std::function<void()> action;
  for (const Choice& choice : choices) {
    if (choice.text == text) action = choice.action;
  }
  // The action may destroy this component, so it is checked again before onChange.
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

void DropDown::Open() {
  auto* button = Get<Widget>();
  int width = button ? button->Width() : 200;
  list = SceneObject::Create("List", object);
  auto* back = list->Add<Image>();
  back->SetSprite("frame_popup_list");
  back->SetPivot(Pivot::Top);
  // Three rows make 3 * 48 + 8 = 152, which leaves 4 above the first row and 4 below the last.
  back->SetSize(width, kRowHeight * static_cast<int>(choices.size()) + 8);
  Rect rect = button ? button->LocalRect() : Rect{};
  list->SetLocalPosition({rect.Center().x, rect.y - 2});
  list->Add<Panel>()->SetDepth(Panel::Of(object)->Depth() + kListDepth);
  list->Add<Collider>();

  float y = -4;
  for (const Choice& choice : choices) {
    SceneObject* row = SceneObject::Create(choice.text, list);
    auto* text = row->Add<Label>();
    text->SetFontSize(24);
    text->SetText(choice.text);
    text->SetDepth(1);
    text->SetSize(width - 24, kRowHeight);
    row->SetLocalPosition({0, y - kRowHeight / 2.0f});
    y -= kRowHeight;
    // The text is copied, as a later Add may move the choices in memory while the list is open.
    row->Add<Collider>()->onClick.Add(this, [this, chosen = choice.text](Collider*) {
      Close();
      SetValue(chosen);
    });
  }
}
