/*
 * Lists the languages as toggles, one grid cell each, and switches the game to the chosen one when
 * the player confirms. A cell's name carries its language's id from OnShow to SureChangeLanage,
 * which reads it back. Use makes the change and stores it; it is static, so other code can call it
 * without the panel. When MSG_LANGUAGE_CHANGE arrives, the popup is set up anew with its title in
 * the language that holds by then.
 */
#include "hud/settings/GameLanguageSettingPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/settings/LocalDataManager.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "engine/widgets/Button.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GameLanguageSettingPanel)

void GameLanguageSettingPanel::OnCreate() {
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &GameLanguageSettingPanel::OnLanguage);
}

void GameLanguageSettingPanel::OnShow(const Args&) {
  const int current = static_cast<int>(Language::instance().Type());
  const std::vector<int> whole = Parameters::Ints("WholeLanguages");
  IGrid_SLG->Clear();
  // The toggles are only collected in the loop and get their values once all cells are in the
  // grid.
  std::vector<std::pair<Toggle*, bool>> toggles;
  for (const ConfLanguageType::Item& language : ConfigLoader::Get<ConfLanguageType>().dict) {
    // An empty parameter offers every language. The current one is listed even when it isn't
    // offered, so its toggle can be on: with 1 and 3 offered and 2 current, cells 1, 2 and 3
    // appear.
    const bool isOffered = whole.empty() || std::ranges::count(whole, language.Id) > 0;
    if (language.Id < 1 || (!isOffered && language.Id != current)) continue;
    SceneObject* cell = IGrid_SLG->AddItem<Widget>(false)->object;
    cell->SetName(std::to_string(language.Id));
    cell->InChildren<Label>(true)->SetText(language.Name);
    toggles.emplace_back(cell->InChildren<Toggle>(true), language.Id == current);
  }
  for (auto [toggle, isOn] : toggles) toggle->SetValue(isOn);
  IGrid_SLG->Reposition();
}

void GameLanguageSettingPanel::Use(LanguageType language) {
  // RefreshMyDict is told no language, so the new type has to be set before it.
  Language::instance().SetType(language);
  LocalDataManager::SetInt("LanguageType", static_cast<int>(language));
  LocalDataManager::SetCurInt("LanguageType", static_cast<int>(language));
  Language::instance().RefreshMyDict();
}

void GameLanguageSettingPanel::SureChangeLanage() {
  for (SceneObject* cell : IGrid_SLG->ChildList()) {
    if (!cell->InChildren<Toggle>()->Value()) continue;
    auto chosen = static_cast<LanguageType>(Text::Parse<int>(cell->Name()).value_or(0));
    // Confirming the language already in use ends here, with no message and nothing stored.
    if (chosen == LanguageType::NONE || chosen == Language::instance().Type()) return;
    Use(chosen);
    return UIManager::Tell("gamesetting_languagechange_success");
  }
}

// Who has changed the language is done with the settings.
void GameLanguageSettingPanel::OnLanguage(const Message&) {
  // The first callback closes this panel and the settings behind it, the second this panel alone.
  basePopup->InitPopup(
      Language::GetLang("gamesetting_language"),
      [this] {
        CloseSelf();
        UIManager::instance().CloseUI(UIConst::GameSettingPanel);
      },
      [this] { CloseSelf(); });
}
