// Asks before the game ends, when the back key finds nothing to close.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"

class BackButtonConfirmPanel : public BasePanel {
  COMPONENT(BackButtonConfirmPanel, BasePanel, lblDesc, btnOK, btnCancel, OnConfirm, OnCancel)
 public:
  void OnShow(const Args& args) override;
  void OnConfirm();
  void OnCancel() { CloseSelf(); }

 private:
  Label* lblDesc = nullptr;
  Label* btnOK = nullptr;
  Label* btnCancel = nullptr;
};
