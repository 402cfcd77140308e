// A question with two answers. Each button runs its action, if it has one, and closes the dialog.
#pragma once

#include "ui/dialogs/QuestionPanel.h"

class ConfirmPanelTwoBtn : public QuestionPanel {
  COMPONENT(ConfirmPanelTwoBtn, QuestionPanel, LabBtnRight, LabBtnLeft, BtnRightClick, BtnLeftClick)
 public:
  static void OpenConfirmPanelTwoBtn(Action actionRight, Action actionLeft, const std::string& title,
                                     const std::string& des, const std::string& btnTextRight,
                                     const std::string& btnTextLeft);
  void OnShow(const Args& args) override;
  void BtnRightClick() { Answer(rightAction); }
  void BtnLeftClick() { Answer(leftAction); }

 private:
  Label* LabBtnRight = nullptr;
  Label* LabBtnLeft = nullptr;
  Action rightAction, leftAction;
};
