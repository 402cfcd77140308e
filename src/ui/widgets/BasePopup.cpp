#include "ui/widgets/BasePopup.h"

#include "ui/BaseUI.h"

REGISTER_COMPONENT(BasePopup)
REGISTER_COMPONENT(BaseTitle)

// Until its panel says otherwise, the frame closes the panel.
void BasePopup::OnCreate() {
  BtnCloseAction = [panel = Ref<BaseUI>(object->InParents<BaseUI>())] {
    if (panel) panel->CloseSelf();
  };
}

void BasePopup::InitPopup(const std::string& title, std::function<void()> btnClose,
                          std::function<void()> btnReturn) {
  if (LabTitle) LabTitle->SetText(title);
  BtnCloseAction = std::move(btnClose);
  if (!BtnReturn) return;
  BtnReturn->SetActive(btnReturn != nullptr);
  BtnReturnAction = std::move(btnReturn);
}

// Run from copies: an action may close the panel or fill the frame anew.
void BasePopup::BtnCloseClick() {
  if (auto action = BtnCloseAction) action();
}

void BasePopup::BtnReturnClick() {
  if (auto action = BtnReturnAction) action();
}
