/*
 * Formats the amount once for both the question and its label, then answers with the action that
 * belongs to the pressed button.
 */
#include "ui/dialogs/SpendGoldPanel.h"

#include "core/settings/LocalDataManager.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(SpendGoldPanel)

void SpendGoldPanel::OnShow(const Args& args) {
  action = args[0].Or(Action());
  actionCancel = args[2].Or(Action());
  std::string gold = NumberUtils::GetNumberFormatComma(args[1].ToInt());
  Ask(args[3].ToText(), Text::Format(Language::GetLang("corfirm_2"), gold));
  LabGold->SetText(gold);
}

void SpendGoldPanel::BtnConfirmClick() {
  // Only confirming saves the toggle; cancelling leaves the preference as it was.
  if (Toggle->Value()) LocalDataManager::SetBool(kUnasked, true);
  Answer(action);
}
