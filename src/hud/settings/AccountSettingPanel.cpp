/*
 * Fills the account page from the player's own lord record and the castle that the city manager
 * returns, and hands its three buttons on to the SDK or to the role list. The offer to bind is
 * drawn on each show and again when the SDK reports a successful binding, so it disappears while
 * the panel is still open.
 */
#include "hud/settings/AccountSettingPanel.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "proto/GeneralMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AccountSettingPanel)

void AccountSettingPanel::OnCreate() {
  Listen(MsgDef::MSG_SDK_BIND_SUCCEED, &AccountSettingPanel::OnBound);
}

void AccountSettingPanel::OnShow(const Args&) {
  const pb::UserGeneralMsg& lord = UserGeneral::instance().UserGeneralMsg();
  generalPhoto->Init(lord);
  playerName->SetText(lord.name());
  serverName->SetText(Text::Format(Language::GetLang("account_setting_panel_lab2"), lord.servername()));
  // Without a castle the level label is left as it is.
  if (const BaseBuilding* castle = CityManager::instance().GetMaxBuildByType(BuildingType::CASTLE)) {
    worldLevel->SetText(Text::Format(Language::GetLang("account_setting_panel_lab1"), castle->level));
  }
  bindingReward->SetText(Language::GetLang("gamesetting_bindingreward"));
  UpdateBindState();
}

void AccountSettingPanel::UpdateBindState() {
  // The account type is a text, not a number. Only "0" counts as a guest, who alone gets the bind
  // button and the note on its reward.
  const bool isGuest = SDKManager::instance().accountType == "0";
  accountBind->SetActive(isGuest);
  bindGo->SetActive(isGuest);
  accountManage->SetActive(true);
}

void AccountSettingPanel::AcountManage() {
  SDKManager::instance().SDKUserSwitch();
}
void AccountSettingPanel::AcountBind() {
  SDKManager::instance().SDKUserProfile();
}
void AccountSettingPanel::RoleChange() {
  UIManager::instance().OpenUI(UIConst::roleManagerPanel);
}
