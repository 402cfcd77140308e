// Asks before the game ends, when the back key finds nothing to close.
#pragma once

#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class BackButtonConfirmPanel : public BasePanel {
  COMPONENT(BackButtonConfirmPanel, BasePanel, Popup, lblDesc, btnOK, btnCancel, OnConfirm, OnCancel)
 public:
  void OnShow(const Args& args) override;
  void OnConfirm();
  void OnCancel() { CloseSelf(); }

 private:
  BasePopup* Popup = nullptr;
  Label* lblDesc = nullptr;
  Label* btnOK = nullptr;
  Label* btnCancel = nullptr;
};
