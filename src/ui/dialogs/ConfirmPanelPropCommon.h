// Asks whether to pay a price in gold.
#pragma once

#include "ui/dialogs/QuestionPanel.h"

// Only displays the price: this class neither compares it with what the player owns nor deducts
// it.
class ConfirmPanelPropCommon : public QuestionPanel {
  COMPONENT(ConfirmPanelPropCommon, QuestionPanel, LabCost, BtnClick)
 public:
  static void OpenConfirmPanelProp(Action action, const std::string& title, const std::string& des,
                                   int costNum);
  void OnShow(const Args& args) override;
  void BtnClick() { Answer(confirmAction); }

 private:
  Label* LabCost = nullptr;
  // May be empty, in which case the button just closes the dialog.
  Action confirmAction;
};
