#include "ui/dialogs/QuestionPanel.h"

REGISTER_COMPONENT(QuestionPanel)

void QuestionPanel::Ask(const std::string& title, const std::string& message) {
  ++questions;
  Popup->InitPopup(title, [this] { CloseSelf(); });
  LabDes->SetText(message);
}

void QuestionPanel::Answer(Action action) {
  int answered = questions;
  if (action) action();
  if (questions == answered) CloseSelf();
}
