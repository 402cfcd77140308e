/*
 * Opens and fills a dialog with a price. The opener passes four arguments, which OnShow reads back
 * by position; the action then waits for the button.
 */
#include "ui/dialogs/ConfirmPanelPropCommon.h"

#include "core/text/NumberUtils.h"
#include "ui/UIManager.h"
#include "ui/waiting/ButtonRequests.h"

REGISTER_COMPONENT(ConfirmPanelPropCommon)

void ConfirmPanelPropCommon::OpenConfirmPanelProp(Action action, const std::string& title,
                                                  const std::string& des, int costNum) {
  UIManager::instance().OpenUI(UIConst::confirmPanelPropCommon,
                               {ButtonRequests::Of(std::move(action)), title, des, costNum});
}

void ConfirmPanelPropCommon::OnShow(const Args& args) {
  confirmAction = args[0].Or(Action());
  // The message is shown without Markup, so it keeps whatever colour the caller or the label gives
  // it.
  Ask(args[1].ToText(), args[2].ToText());
  LabCost->SetText(NumberUtils::GetNumberFormatComma(args[3].ToInt()));
}
