#include "ui/widgets/BasePopup.h"

#include <algorithm>
#include <utility>

#include "engine/widgets/Button.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/UiRoot.h"
#include "ui/BaseUI.h"

REGISTER_COMPONENT(BasePopup)
REGISTER_COMPONENT(BaseTitle)

namespace {
constexpr int kLowest = 260, kRoomAround = 70;
constexpr size_t kOwnButtons = 3;  // close, return and OK
}  // namespace

// Until its panel says otherwise, the frame closes the panel.
void BasePopup::OnCreate() {
  const Ref<BaseUI> panel = object->InParents<BaseUI>();
  const auto close = [panel] {
    if (panel) panel->CloseSelf();
  };
  BtnCloseAction = close;
  if (goesBack) {
    BtnCloseAction = [panel] {
      if (panel) panel->CloseSelfAndParents();
    };
    BtnReturnAction = close;
    BtnReturn->SetActive(true);
  }
  auto* frame = Get<Widget>();
  fitsContent = BtnOk && frame && frame->Height() == 0;
  if (!fitsContent) return;
  frame->SetHeight(Highest());  // lists that are filled before the first frame have room
  if (object->AllInChildren<Button>(true).size() > kOwnButtons) return;
  BtnOk->SetActive(true);
  BtnOk->Parent()->SetActive(true);
}

void BasePopup::OnLateFrame() {
  if (!fitsContent) return;
  // What scrolls may also have moved.
  const uint32_t changes = Widget::ChangesOfLayout();
  if (std::exchange(measuredAt, changes) != changes || Content->Get<ScrollView>()) FitContent();
}

int BasePopup::Highest() const {
  auto* screen = object->Parent() ? object->Parent()->Get<Widget>() : nullptr;
  return std::max(screen ? screen->Height() : 0, UiRoot::kDesignHeight) - kRoomAround;
}

void BasePopup::FitContent() {
  if (!fitsContent) return;
  Widget::ArrangePending();  // what fits its own content is measured as it is now
  auto* frame = Get<Widget>();
  if (auto* view = Content->Get<ScrollView>()) view->ForgetContentBounds();
  float wanted = frame->ContentHeight(static_cast<float>(frame->Width()));
  int height = std::clamp(static_cast<int>(std::lround(wanted)), kLowest, Highest());
  if (wanted > Highest() && !Content->object->InChildren<ScrollView>(true)) ScrollContent();
  if (height == frame->Height()) return;
  frame->SetHeight(height);
  Widget::ArrangePending();
  for (ScrollView* list : object->AllInChildren<ScrollView>()) list->ResetPosition();
}

void BasePopup::SetTitle(const std::string& title) {
  if (LabTitle) LabTitle->SetText(title);
}

void BasePopup::InitPopup(const std::string& title, std::function<void()> btnClose,
                          std::function<void()> btnReturn) {
  SetTitle(title);
  BtnCloseAction = std::move(btnClose);
  if (!BtnReturn) return;
  BtnReturn->SetActive(btnReturn != nullptr);
  BtnReturnAction = std::move(btnReturn);
}

// What filled the rest of the window is now as high as its own content.
void BasePopup::ScrollContent() {
  for (SceneObject* child : Content->object->Children()) {
    auto* widget = child->Get<Widget>();
    if (!widget || !widget->IsAnchored()) continue;
    widget->SetDock(Dock::None);
    if (auto* label = child->Get<Label>()) {
      label->SetFit(TextFit::Grow);
    } else {
      widget->SetHeight(static_cast<int>(widget->ContentHeight(static_cast<float>(widget->Width()))));
    }
  }
  Content->object->Add<Collider>();
  auto* view = Content->object->Add<ScrollView>();
  view->contentPivot = Pivot::Top;
  view->View().SetClips(true);
  if (auto* panel = object->InParents<BaseUI>()) panel->ResetPanelDepth();
  view->ResetPosition();
}

// Run from copies: an action may close the panel or fill the frame anew.
void BasePopup::BtnCloseClick() {
  if (auto action = BtnCloseAction) action();
}

void BasePopup::BtnReturnClick() {
  if (auto action = BtnReturnAction) action();
}
