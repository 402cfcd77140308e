/*
 * Opens and fills confirmation dialogs. The openers pack the action and texts into a list of
 * arguments without names, and OnShow reads them back by position, so both sides must keep the
 * same order. The confirm button later hands the stored action to Answer.
 */
#include "ui/dialogs/ConfirmPanel.h"

#include "data/Language.h"
#include "ui/UIManageMessager.h"
#include "ui/waiting/ButtonRequests.h"

REGISTER_COMPONENT(ConfirmPanel)

std::string ConfirmPanel::ButtonText(const std::string& btnText) {
  return btnText == "default_text" ? Language::GetLang("button_confirm") : btnText;
}

void ConfirmPanel::OpenConfirmPanel(Action action, const std::string& title, const std::string& des,
                                    const std::string& btnText) {
  UIManager::instance().OpenUI(UIConst::confirmPanel,
                               {ButtonRequests::Of(std::move(action)), title, des, ButtonText(btnText)});
}

void ConfirmPanel::OpenConfirmPanel(Action action, const std::string& title, const std::string& des,
                                    const std::string& btnText, int itemValue, const std::string& itemIcon) {
  UIManager::instance().OpenUI(UIConst::confirmPanel, {ButtonRequests::Of(std::move(action)), title, des,
                                                       btnText, itemValue, itemIcon});
}

void ConfirmPanel::OpenNotice(const std::string& des) {
  // The text is captured by value, since the caller's string may be gone when the queue gets to
  // it. The empty title makes Ask use its default one.
  UIManageMessager::instance().EqueueMainUI([des] { OpenConfirmPanel({}, "", des); });
}

void ConfirmPanel::OpenConfirmInfoPanel(const std::string& title, const std::string& des) {
  UIManager::instance().OpenUI(UIConst::confirmInfoPanel, {Action(), title, des, ""});
}

void ConfirmPanel::OnShow(const Args& args) {
  // Without an action the confirm button just closes the dialog.
  confirmAction = args[0].Or(Action());
  Ask(args[1].ToText(), Markup(args[2].ToText()));
  for (Label* label : {LabBtn, LabBtn2}) {
    if (label) label->SetText(args[3].ToText());
  }
  // Layouts may lack these two buttons; they are then finished here.
  if (!BtnFree || !BtnIcon) return;
  // The openers pass six arguments with a cost and four without.
  bool hasCost = args.size() >= 6;
  BtnFree->SetActive(!hasCost);
  BtnIcon->SetActive(hasCost);
  if (!hasCost) return;
  LabBtnValue->SetText(args[4].ToText());
  itemIcon->SetSprite(args[5].ToText());
}
