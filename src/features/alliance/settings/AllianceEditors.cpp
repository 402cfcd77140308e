/*
 * Runs three dialogs that each hand an edited value back. The name and announcement dialogs keep
 * the callback they were opened with until the player confirms: the name dialog calls it once its
 * server request has been answered, the announcement dialog calls it at once. The language dialog
 * has no callback and writes its choice to AllianceForm::instance.
 */
#include "features/alliance/settings/AllianceEditors.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "engine/widgets/Button.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/settings/AllianceForm.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceSettingNamePanel)
REGISTER_COMPONENT(AllianceSettingAnnouncemenPanel)
REGISTER_COMPONENT(AllianceLanguageSettingPanel)

void AllianceSettingNamePanel::Show(const AllianceNameEditor& editor) {
  const bool isTag = editor.isTag;
  action = editor.taken;
  basePopup->SetTitle(Language::GetLang(isTag ? "alliance_label_modify_tag" : "alliance_label_modify_name"));
  LabDes->SetText(
      Language::GetLang(isTag ? "alliance_label_input_letters_tip" : "alliance_label_input_letters_tip_2"));
  const Parameters::Price price = Parameters::Cost(isTag ? "AllianceChangeAbbr" : "AllianceChangeName");
  LabCost->SetText(NumberUtils::GetNumberFormatComma(price.count));
  // Init picks the length limit, the letter filter and the placeholder by isTag, so isTag has to
  // be set first.
  input->isTag = isTag;
  input->Init(editor.text);
}

void AllianceSettingNamePanel::OnCreateButtonClick() {
  NewAllianceManager& manager = NewAllianceManager::instance();
  // Rank comes first, so a player below R4 is told about his rank and not about his text. A null
  // refusal lets the request go out.
  const char* refusal = manager.IsAtLeastR4() ? input->Refusal() : "alliance_common_permission_denied";
  if (refusal) return UIManager::Tell(refusal);
  // The text is copied at the click. What is typed while the request is on its way doesn't change
  // what the callback hears.
  auto changed = [this, text = input->Text()] {
    if (action) action(text);
    CloseSelf();
  };
  manager.ModifyAllianceNameRequest(input->isTag ? "1" : "2", input->Text(), {this, changed});
}

void AllianceSettingAnnouncemenPanel::OnCreate() {
  input->characterLimit = AllianceForm::kMessageLength;
  input->onChange.Add(this, &AllianceSettingAnnouncemenPanel::OnValueChange);
}

void AllianceSettingAnnouncemenPanel::Show(const AllianceAnnouncementEditor& editor) {
  action = editor.taken;
  input->SetText(editor.text);
  mark->Show(true);
}

void AllianceSettingAnnouncemenPanel::OnValueChange(std::string typed, bool) {
  mark->Show(Text::Length(typed) <= AllianceForm::kMessageLength);
}

void AllianceSettingAnnouncemenPanel::OnCreateButtonClick() {
  if (action) action(input->Text());
  CloseSelf();
}

void AllianceLanguageSettingPanel::OnShow(const Args&) {
  // These point at rows of the config table, so sorting moves pointers and leaves the table alone.
  // Rows with the same Order keep the table's order.
  std::vector<const ConfLanguageType::Item*> rows;
  for (const auto& row : ConfigLoader::Get<ConfLanguageType>().dict) rows.push_back(&row);
  std::ranges::stable_sort(rows, {}, &ConfLanguageType::Item::Order);
  const AllianceForm* form = AllianceForm::instance;
  grid->Clear();
  std::vector<Toggle*> chosen;
  for (const auto* row : rows) {
    SceneObject* cell = grid->AddItem<Widget>(false)->object;
    // The cell's name carries the row's Id; OnConfirmButtonClick reads it back from there.
    cell->SetName(std::to_string(row->Id));
    cell->InChildren<Label>(true)->SetText(NewAllianceManager::GetLanguageName(row->Id));
    auto* toggle = cell->InChildren<Toggle>(true);
    toggle->SetValue(false);
    if (form && form->GetAllianceLanguage() == row->Id) chosen.push_back(toggle);
  }
  // Ticked after the loop, when the last cell has already been reset to false.
  for (Toggle* toggle : chosen) toggle->SetValue(true);
  grid->Reposition();
}

void AllianceLanguageSettingPanel::OnConfirmButtonClick() {
  AllianceForm* form = AllianceForm::instance;
  for (SceneObject* cell : grid->ChildList()) {
    // With no form open or nothing ticked, the dialog closes and changes nothing.
    if (!form || !cell->InChildren<Toggle>()->Value()) continue;
    form->SetAllianceLanguage(Text::Parse<int>(cell->Name()).value_or(0));
  }
  CloseSelf();
}
