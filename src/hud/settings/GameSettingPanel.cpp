/*
 * Builds the settings menu from one table, kEntries. A row's index runs through everything: it
 * names the cell, picks the cell's sprite, and comes back through the cell's name on a tap, when
 * ClickBtn calls the row's function. That function opens a panel, a web page or something that the
 * scripts show. The signs on the sprites are drawn from the same table, so a picture stays with
 * its row. A change of language runs OnShow again, which rebuilds the cells with new texts.
 */
#include "hud/settings/GameSettingPanel.h"

#include "core/GameUtils.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/bundles/Version.h"
#include "engine/device/Device.h"
#include "engine/text/Text.h"
#include "engine/theme/ThemeIcons.h"
#include "proto/LoginMsg.pb.h"
#include "scripts/LuaManager.h"
#include "sdk/nuvra/NuvraSettings.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(GameSettingCell)
REGISTER_COMPONENT(GameSettingPanel)
REGISTER_COMPONENT(ContactUsPanel)

namespace {

// The panel is a template argument and not a parameter, so that each instance takes no arguments
// and fits the plain function pointer in Entry.
template<UIDataInfo& panel>
void Open() {
  UIManager::instance().OpenUI(panel);
}

bool OpenPage(const std::string& address) {
  if (address.starts_with("https://")) return Device::OpenAddress(address);
  Log::Warning("the address ", address, " isn't opened: only https is");
  return false;
}

// The page whose address stands in the parameters, or else what the scripts show.
void OpenPage(std::string_view parameter, std::string_view script) {
  const std::string_view address = Parameters::Text(parameter);
  if (address.empty() || !OpenPage(std::string(address))) LuaManager::Call(script);
}

struct Entry {
  const char *key, *sign;
  void (*open)();  // none: not listed
};
// A row's position is its number, and a row without a function still uses one up:
// "gamesetting_exchange" is 6 and gets no cell, while "gamesetting_callhelp" stays 7 with the
// sprite "index7".
constexpr Entry kEntries[] = {
    {"gamesetting_commonsetting", "gear", Open<UIConst::GameCommonSettingPanel>},
    {"gamesetting_account", "person", Open<UIConst::accountSettingPanel>},
    {"gamesetting_language", "globe", Open<UIConst::GameLanguageSettingPanel>},
    {"gamesetting_help", "question", [] { LuaManager::Call("GameSettingPanel_SDKPresentFAQView"); }},
    {"gamesetting_push", "bell", Open<UIConst::GamePushSettingPanel>},
    {"gamesetting_community", "people", [] { OpenPage("Community", "GameSettingPanel_Community"); }},
    {"gamesetting_exchange", "gift", nullptr},
    {"gamesetting_callhelp", "mail", Open<UIConst::ContactUsPanel>},
    {"gamesetting_service", "scroll", [] { OpenPage("TermOfService", "GameSettingPanel_TermOfService"); }},
    {"gamesetting_privacy", "lock", [] { OpenPage("PrivacyPolicy", "GameSettingPanel_PrivacyPolicy"); }},
    {"gamesetting_evaluation", "star", [] { OpenPage(GameUtils::GetAppStoreUrl()); }},
};

// The cells' sprites are "index0" to "index10".
const ThemeIcons::Sign kSigns[] = {{"index", " index ", [](SignBrush& brush) {
                                      // A number outside the table draws nothing; without this
                                      // check the next line would read past the end of kEntries.
                                      if (brush.number < 0 || brush.number >= std::ssize(kEntries)) return;
                                      brush.Sign(kEntries[brush.number].sign, {}, 1);
                                    }}};
// The constant is there for its initializer, which registers the signs when the program starts.
const bool kIsAdded = ThemeIcons::Add(kSigns);

}  // namespace

void GameSettingCell::Show(int entry, const std::string& text) {
  object->SetName(std::to_string(entry));
  icon->SetSprite(Concat("index", entry));
  caption->SetText(text);
}

void GameSettingCell::Click() {
  // The cell knows no panel of its own and looks for one among its parents. Outside a
  // GameSettingPanel a tap does nothing.
  if (auto* panel = object->InParents<GameSettingPanel>()) panel->ClickBtn(*object);
}

void GameSettingPanel::OnCreate() {
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &GameSettingPanel::OnLanguage);
}

void GameSettingPanel::OnShow(const Args&) {
  LabVer->SetText(NuvraSettings::clientVersion);
  ResVer->SetText(Version::resVersion);
  auto toLord = [this] {
    CloseSelf();
    UIManager::instance().OpenUI(UIConst::generalSelfPanel);
  };
  baseTitle->InitTitle(
      "icon_title_setting", Language::GetLang("gamesetting_setting"), [this] { CloseSelf(); }, toLord);
  IGrid_SLG->Clear();
  // The index counts the unlisted rows too, so the cell's name is the row's place in the table and
  // not the cell's place in the grid.
  for (int i = 0; i < std::ssize(kEntries); ++i) {
    if (kEntries[i].open) {
      IGrid_SLG->AddItem<GameSettingCell>(false)->Show(i, Language::GetLang(kEntries[i].key));
    }
  }
  IGrid_SLG->Reposition();
  // Shows the time at once, without waiting for the next regular call.
  SecUpdate();
  const Login& login = Login::instance();
  uuid->SetText(Concat("UID:", login.UserID()));
  mvfn->SetText(Concat("AID:", login.loginMsg().accountid()));
}

void GameSettingPanel::SecUpdate() {
  worldTime->SetText(TimeUtils::GetTimeSecondsDes(TimeUtils::GetCurrentTimeSec()));
}

void GameSettingPanel::ClickBtn(const SceneObject& cell) {
  // A name that isn't a number becomes -1 and fails the range check. The name "2" calls the third
  // row's function, which opens the languages.
  const int entry = Text::Parse<int>(cell.Name()).value_or(-1);
  if (entry >= 0 && entry < std::ssize(kEntries) && kEntries[entry].open) kEntries[entry].open();
}

void ContactUsPanel::OnShow(const Args&) {}
