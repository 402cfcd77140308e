/*
 * Ask counts the questions; Answer compares the count before and after the action and closes only
 * if it is unchanged.
 */
#include "ui/dialogs/QuestionPanel.h"

#include "data/Language.h"

REGISTER_COMPONENT(QuestionPanel)

void QuestionPanel::Ask(const std::string& title, const std::string& message) {
  ++questions;
  Popup->SetTitle(title.empty() ? Language::GetLang("corfirm_1") : title);
  LabDes->SetText(message);
}

void QuestionPanel::Answer(Action action) {
  int answered = questions;
  if (action) action();
  if (questions == answered) CloseSelf();
}
