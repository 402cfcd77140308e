// What all dialogs that ask something share: a title, a message, and buttons that run an action and then
// close the dialog.
#pragma once

#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class QuestionPanel : public BasePanel {
  COMPONENT(QuestionPanel, BasePanel, Popup, LabDes)
 public:
  // The colour of most messages.
  static std::string Markup(const std::string& message) { return Concat("[D2C4AB]", message, "[-]"); }

 protected:
  // The close button closes the dialog and does nothing else.
  void Ask(const std::string& title, const std::string& message);
  // An action may open the same dialog with another question; that one stays.
  void Answer(Action action);

  BasePopup* Popup = nullptr;
  Label* LabDes = nullptr;

 private:
  int questions = 0;
};
