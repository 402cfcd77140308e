/*
 * Opens and fills a dialog whose action runs on closing. The button and other ways of closing meet
 * in CloseSelf, which runs the action through Answer.
 */
#include "ui/dialogs/NetConfirmPanel.h"

#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(NetConfirmPanel)

void NetConfirmPanel::OpenConfirmPanel(Action action, const std::string& title, const std::string& des,
                                       const std::string& btnText) {
  UIManager::instance().OpenUI(UIConst::NetConfirmPanel,
                               {std::move(action), title, des, ConfirmPanel::ButtonText(btnText)});
}

void NetConfirmPanel::OnShow(const Args& args) {
  confirmAction = args[0].Or(Action());
  Ask(args[1].ToText(), Markup(args[2].ToText()));
  LabBtn->SetText(args[3].ToText());
}

void NetConfirmPanel::CloseSelf() {
  // The action is taken out first because Answer calls CloseSelf again; that second call finds
  // none and really closes the dialog.
  if (Action action = std::exchange(confirmAction, nullptr)) {
    Answer(std::move(action));
  } else {
    QuestionPanel::CloseSelf();
  }
}
