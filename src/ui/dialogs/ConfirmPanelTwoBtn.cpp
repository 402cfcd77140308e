/*
 * Opens and fills a dialog with two equal answers. The right button comes before the left one in
 * both the actions and the texts, and OnShow relies on that order when it reads the arguments by
 * position.
 */
#include "ui/dialogs/ConfirmPanelTwoBtn.h"

#include "ui/UIManager.h"
#include "ui/waiting/ButtonRequests.h"

REGISTER_COMPONENT(ConfirmPanelTwoBtn)

void ConfirmPanelTwoBtn::OpenConfirmPanelTwoBtn(Action actionRight, Action actionLeft,
                                                const std::string& title, const std::string& des,
                                                const std::string& btnTextRight,
                                                const std::string& btnTextLeft) {
  // Each action is wrapped separately, as only one button's action belongs to an answer.
  UIManager::instance().OpenUI(UIConst::confirmPanelTwoBtn, {ButtonRequests::Of(std::move(actionRight)),
                                                             ButtonRequests::Of(std::move(actionLeft)), title,
                                                             des, btnTextRight, btnTextLeft});
}

void ConfirmPanelTwoBtn::OnShow(const Args& args) {
  // A missing action becomes an empty one, so that button only closes the dialog.
  rightAction = args[0].Or(Action());
  leftAction = args[1].Or(Action());
  Ask(args[2].ToText(), Markup(args[3].ToText()));
  LabBtnRight->SetText(args[4].ToText());
  LabBtnLeft->SetText(args[5].ToText());
}
