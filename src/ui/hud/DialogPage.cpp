/*
 * Builds a button for each entry of a fixed table and runs the entry's function when it is
 * pressed. The first OnShow copies the template button into the grid and wires each copy to Open,
 * which finds the entry again by its name. The functions need no state of the page, so they are
 * plain function pointers.
 */
#include "ui/hud/DialogPage.h"

#include "data/Language.h"
#include "engine/Button.h"
#include "engine/Label.h"
#include "engine/Preferences.h"
#include "engine/Text.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "ui/dialogs/ConfirmPanelPropCommon.h"
#include "ui/dialogs/ConfirmPanelTwoBtn.h"
#include "ui/dialogs/NetConfirmPanel.h"
#include "ui/toasts/UILogPanel.h"
#include "ui/waiting/Indicator.h"

REGISTER_COMPONENT(DialogPage)

namespace {

std::string T(std::string_view key) {
  return Language::GetLang(key);
}

void Answered() {
  UIManager::ShowLog("OK");
}

// Goes from Chinese to English, and from any other language to Chinese. The enum value is stored
// as a decimal string before the dictionary is refreshed.
void SwitchLanguage() {
  bool isChinese = Language::instance().Type() == LanguageType::CN;
  Preferences::SetString("LanguageType",
                         std::to_string(static_cast<int>(isChinese ? LanguageType::EN : LanguageType::CN)));
  Language::instance().RefreshMyDict();
}

// By a descriptor of its own, since the connection closes its waiting panels whenever it waits for nothing.
void ShowForAWhile(const UIDataInfo& panel) {
  // A std::map never moves its elements, so the descriptor given to UIManager keeps its address. A
  // second press finds the same copy again, as emplace leaves an existing entry alone.
  static std::map<const UIDataInfo*, UIDataInfo> shown;
  UIDataInfo& own = shown.emplace(&panel, panel).first->second;
  UIManager::instance().OpenUI(own);
  UIManager::instance().CloseUI(own, 3);
}

// A name serves as the button's label, its object name and the key for Open. It has to be unique,
// because Open runs every entry that matches.
constexpr struct {
  const char* name;
  void (*open)();
} kSamples[] = {
    {"Language", SwitchLanguage},
    {"Confirm", [] { ConfirmPanel::OpenConfirmPanel(Answered, T("corfirm_1"), T("wall_destory_tip")); }},
    {"Cost",
     [] {
       ConfirmPanel::OpenConfirmPanel(Answered, T("corfirm_1"), Text::Format(T("queueSpeedUp_5"), 12),
                                      T("queueSpeedUp_1"), 1250, "icon_res_gold");
     }},
    {"Info", [] { ConfirmPanel::OpenConfirmInfoPanel(T("corfirm_1"), T("corfirm_5")); }},
    {"TwoButtons",
     [] {
       ConfirmPanelTwoBtn::OpenConfirmPanelTwoBtn(Answered, {}, T("corfirm_4"), T("corfirm_5"), T("corfirm_6"),
                                                  T("button_cancel"));
     }},
    {"GoldPrice",
     [] { ConfirmPanelPropCommon::OpenConfirmPanelProp(Answered, T("corfirm_1"), T("corfirm_5"), 12000); }},
    {"Network", [] { NetConfirmPanel::OpenConfirmPanel(Answered, T("neterror"), T("check.network")); }},
    {"Quit", [] { UIManager::instance().OpenUI(UIConst::BackButtonConfirmPanel); }},
    {"Toast", [] { UIManager::ShowLog(T("push_equip_tip")); }},
    {"LongToast", [] { UIManager::ShowLog(T("corfirm_5") + ' ' + T("wall_destory_tip") + ' ' + T("push_equip_tip")); }},
    {"Power", [] { UILogPanel::ShowPowerChange(12345); }},
    {"Experience", [] { UILogPanel::ShowExpChange(250); }},
    {"Well", [] { UILogPanel::ShowWellItemAni(1000001, 5000, 3); }},
    {"Connecting", [] { ShowForAWhile(UIConst::waitingPanel); }},
    {"Waiting", [] { ShowForAWhile(UIConst::UIRecieveWaitPanel); }},
};

}  // namespace

void DialogPage::OnShow(const Args&) {
  // One child is allowed for, as the template may itself stand in the grid. After the 15 samples
  // are added there are more, so a later showing doesn't add them twice.
  if (grid->object->ChildCount() > 1) return;
  for (auto& sample : kSamples) {
    SceneObject* shown = button->Copy(grid->object);
    shown->SetName(sample.name);
    shown->SetActive(true);
    shown->InChildren<Label>()->SetText(sample.name);
    // The captured sample lies in a static table, so the reference stays valid however long the
    // button lives.
    shown->Get<Button>()->onClick.Add(this, [this, &sample] { Open(sample.name); });
  }
  grid->Reposition();
}

void DialogPage::Open(const std::string& name) {
  for (auto& sample : kSamples) {
    if (name == sample.name) sample.open();
  }
}
