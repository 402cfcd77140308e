/*
 * Holds the choices that its derived panels share and gathers them into one message in Choices.
 * While enabled, the form stands in instance, where the flag and language panels opened from here
 * find it and write their result. The setters for language and join condition store the value and
 * redraw its label together.
 */
#include "features/alliance/settings/AllianceForm.h"

#include <algorithm>
#include <limits>

#include "core/text/TextValidateUtility.h"
#include "engine/text/Text.h"
#include "engine/widgets/TextInput.h"
#include "features/alliance/NewAllianceManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceForm)

void AllianceForm::OnCreate() {
  BasePanel::OnCreate();
  // digits10 is 9 for int32_t, which makes 10 characters: enough for 2147483647. Larger numbers of
  // ten digits are cut down in OnPowerValueChange.
  powerInput->characterLimit = std::numeric_limits<int32_t>::digits10 + 1;
  powerInput->validate = [](const std::string&, char32_t typed) {
    return TextValidateUtility::IsNonegativeInteger(typed) ? typed : 0;
  };
  powerInput->SetPlaceholder("0");
  powerInput->onChange.Add(this, &AllianceForm::OnPowerValueChange);
}

void AllianceForm::OnEnable() {
  BasePanel::OnEnable();
  instance = this;
}

void AllianceForm::OnDisable() {
  // Another form may have been enabled in the meantime and stand here; clearing without the test
  // would remove that one.
  if (instance == this) instance = nullptr;
  BasePanel::OnDisable();
}

void AllianceForm::SetAllianceLanguage(int id) {
  languageType = id;
  languageRequirementLabel->SetText(NewAllianceManager::GetLanguageName(id));
}

void AllianceForm::SetJoinCondition(int condition) {
  joinCondition = condition;
  joinConditionLabel->SetText(NewAllianceManager::GetJoinConditionName(condition));
}

pb::AllianceBasicInfo AllianceForm::Choices() const {
  pb::AllianceBasicInfo choices;
  choices.set_condition(joinCondition);
  choices.set_flag(GetAllianceFlagData());
  choices.set_language(languageType);
  choices.set_powerlimit(Text::Parse<int32_t>(powerInput->Text()).value_or(0));  // no number is no limit
  return choices;
}

void AllianceForm::OnChooseFlagButtonClick() {
  UIManager::instance().OpenUI(UIConst::AllianceFlagPanel);
}

void AllianceForm::OnChooseLangugeButtonClick() {
  UIManager::instance().OpenUI(UIConst::AllianceLanguageSettingPanel);
}

// There are two conditions, so that both ways lead to the other one.
void AllianceForm::OnNextButtonClick() {
  // 1 - joinCondition turns 0 into 1 and 1 into 0. Any other value stays as it is.
  if (joinCondition == 0 || joinCondition == 1) SetJoinCondition(1 - joinCondition);
}

void AllianceForm::OnPowerValueChange(std::string typed, bool) {
  constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
  // Parsed as 64 bits, so that 9999999999 can be read and then lowered to 2147483647. Text that is
  // no number is left alone.
  if (auto number = Text::Parse<int64_t>(typed))
    powerInput->SetText(std::to_string(std::min(*number, kMost)));
}
