#include "ui/dialogs/QuestionPanel.h"

#include "data/Language.h"
#include "engine/widgets/Button.h"

REGISTER_COMPONENT(QuestionPanel)

void QuestionPanel::Ask(const std::string& title, const std::string& message) {
  ++questions;
  Popup->SetTitle(title.empty() ? Language::GetLang("corfirm_1") : title);
  LabDes->SetText(message);
  // The answer may lie under the finger that asked, and many can't be taken back.
  for (Button* button : object->AllInChildren<Button>(true)) button->lookTime = 1;
}

void QuestionPanel::Answer(Action action) {
  int answered = questions;
  if (action) action();
  if (questions == answered) CloseSelf();
}
