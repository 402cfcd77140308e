/*
 * Lets the king change the name, flag or icon of his kingdom, with a tab for each. What he enters
 * goes through OnValueChange or Choose, which compare it with the stored info from Own() and set
 * the confirm button; OnCreateButtonClick sends the request that belongs to the current tab.
 * Nothing is stored here: when a kingdom update arrives, CheckChoice compares the choice with the
 * new values.
 */
#include "features/throne/hall/KingBattleSettingPanel.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(KingBattleSettingPanelItem)
REGISTER_COMPONENT(KingBattleSettingPanel)

namespace {

// Never none while the panel is open, since the hall has asked for it.
const pb::KingdomInfoResp& Own() {
  const auto& info = KingBattleManager::instance().KingdomOf().KingdomInfo;
  // The empty default lets callers chain getters without a null check.
  return info ? *info : pb::KingdomInfoResp::default_instance();
}

}  // namespace

void KingBattleSettingPanelItem::Show(const KingdomSign& sign) {
  Icon->SetSprite(sign.Icon);
  Select->SetActive(handleUI<KingBattleSettingPanel>()->Select() == sign.Id);
}

void KingBattleSettingPanelItem::ItemClick() {
  if (IsIndexExit()) handleUI<KingBattleSettingPanel>()->Choose(m_datas.At<KingdomSign>(m_index).Id);
}

void KingBattleSettingPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE}, &KingBattleSettingPanel::CheckChoice);
  LoopGrid->CreateScrollView<KingBattleSettingPanelItem>(&loopData);
}

void KingBattleSettingPanel::OnShow(const Args&) {
  const pb::SimpleUserProfileResp& king = Own().kinginfo().kinginfo();
  photo->Init(king);
  LabName->SetText(UiUtils::NameOf(king));
  tabs->InitTab({{Language::GetLang("king_setting_name")},
                 {Language::GetLang("king_setting_flag")},
                 {Language::GetLang("king_setting_icon")}},
                Name, [this](int tab) { ShowTab(tab); });
  ShowTab(Name);
}

void KingBattleSettingPanel::ShowTab(int tab) {
  // Set first, since ShowSigns and Choose go by it.
  curTab = tab;
  Panel1->SetActive(tab == Name);
  Panel2->SetActive(tab != Name);
  if (tab != Name) return ShowSigns();
  // Starts with the present name, which IsValid refuses as unchanged, so the button is off until
  // the text differs.
  Input->SetText(Own().name());
  OnValueChange();
}

// ---- the name

bool KingBattleSettingPanel::IsValid(std::string_view name, std::string_view current) {
  // Both bounds are included: lengths 3 and 20 pass, 2 and 21 don't.
  constexpr int kShortest = 3, kLongest = 20;
  const int length = Text::Length(name);
  return length >= kShortest && length <= kLongest && name != current;
}

void KingBattleSettingPanel::OnValueChange() {
  const bool isValid = IsValid(Input->Text(), Own().name());
  TipIconsYes->SetActive(isValid);
  TipIconsNo->SetActive(!isValid);
  BtnConfirm->SetUsable(isValid);
}

// ---- flags and icons

void KingBattleSettingPanel::ShowSigns() {
  loopData.clear();
  if (curTab == Flag) {
    std::vector<const ConfServerFlag::Item*> flags;
    for (const auto& flag : ConfigLoader::Get<ConfServerFlag>().dict) flags.push_back(&flag);
    // By Order, and by Id where that is equal: (2, 5), (1, 7), (2, 3) become (1, 7), (2, 3), (2,
    // 5). Icons keep the order of their table.
    std::ranges::sort(flags, {}, [](auto* flag) { return std::pair(flag->Order, flag->Id); });
    for (const auto* flag : flags) loopData.push_back({flag->Id, std::string(flag->Icon)});
  } else {
    for (const auto& icon : ConfigLoader::Get<ConfServerIcon>().dict) {
      loopData.push_back({icon.Id, std::string(icon.Icon)});
    }
  }
  LoopGrid->ResetToBegin();
  // Marks the sign in use, which also turns the button off until another one is tapped.
  Choose(curTab == Flag ? Own().flag() : Own().icon());
}

void KingBattleSettingPanel::Choose(int id) {
  // Set before the refresh, because the rows ask Select() which of them is marked.
  select = id;
  BtnConfirm->SetUsable(select != (curTab == Flag ? Own().flag() : Own().icon()));
  LoopGrid->RefreshData();
}

// What has been set can't be set again.
void KingBattleSettingPanel::CheckChoice() {
  // If 4 was chosen and the update turns the stored flag from 2 to 4, the repeated Choose(4)
  // switches the button off.
  curTab == Name ? OnValueChange() : Choose(select);
}

void KingBattleSettingPanel::OnCreateButtonClick() {
  KingBattleManager& manager = KingBattleManager::instance();
  // The callbacks are empty: the panel reacts to the kingdom update message instead.
  if (curTab == Name) return manager.SetKingdomNameRequest(Input->Text(), {});
  curTab == Flag ? manager.SetKingdomFlagRequest(select, {}) : manager.SetKingdomIconRequest(select, {});
}
