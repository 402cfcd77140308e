// Tells of a failure of the network or of the start-up. There is one way on: however it is closed, the action
// runs.
#pragma once

#include "ui/dialogs/QuestionPanel.h"

class NetConfirmPanel : public QuestionPanel {
  COMPONENT(NetConfirmPanel, QuestionPanel, LabBtn, BtnConfirmClick)
 public:
  // The button's text is that of ConfirmPanel.
  static void OpenConfirmPanel(Action action, const std::string& title, const std::string& des,
                               const std::string& btnText = "default_text");
  void OnShow(const Args& args) override;
  void BtnConfirmClick() { CloseSelf(); }
  void CloseSelf() override;

 private:
  Label* LabBtn = nullptr;
  Action confirmAction;
};
