// Tells of a failure of the network or of the start-up. There is one way on: the close button runs the action
// too.
#pragma once

#include "ui/dialogs/QuestionPanel.h"

class NetConfirmPanel : public QuestionPanel {
  COMPONENT(NetConfirmPanel, QuestionPanel, LabBtn, BtnConfirmClick)
 public:
  // The button's text is that of ConfirmPanel.
  static void OpenConfirmPanel(Action action, const std::string& title, const std::string& des,
                               const std::string& btnText = "default_text");
  void OnShow(const Args& args) override;
  void BtnConfirmClick() { Answer(confirmAction); }

 private:
  Label* LabBtn = nullptr;
  Action confirmAction;
};
