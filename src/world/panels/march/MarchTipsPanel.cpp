#include "world/panels/march/MarchTipsPanel.h"

#include "city/CityManager.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldHooks.h"

REGISTER_COMPONENT(MarchTipsPanel)

void MarchTipsPanel::OnShow(const Args&) {
  const bool hasVipMarch = HasVipMarch();
  const bool canResearch = UIManager::HasPanel(UIConst::sciencePanel) &&
                           WorldHooks::Instance().marchesByResearch() < kMostByResearch;
  const bool isVipOpen =
      UserGeneral::IsVipOpen() && UIManager::HasPanel(UIConst::VipPanel) && (canResearch || !hasVipMarch);
  vipBtn->SetUsable(!hasVipMarch);
  vipBtn->object->InChildren<Label>()->SetText(
      Language::GetLang(hasVipMarch ? "effect_active" : "march_goto_vip_btn"));
  scienceNode->SetActive(canResearch);
  VipNode->SetActive(isVipOpen);
  if (canResearch || isVipOpen) return;
  CloseSelf();
  ConfirmPanel::OpenConfirmPanel(nullptr, Language::GetLang("corfirm_1"), Language::GetLang("march_des4"),
                                 Language::GetLang("button_confirm"));
}

bool MarchTipsPanel::HasVipMarch() {
  const UserGeneral& lord = UserGeneral::instance();
  const int level = Parameters::Int("VipTroop", 0);
  return lord.IsVipActive() && lord.UserGeneralMsg().viplevel() >= level;
}

void MarchTipsPanel::GotoScience() {
  if (!CityManager::instance().GetMaxBuildByType(BuildingType::RESEARCH_INSTITUTE)) {
    return UIManager::Tell("march_tip5");
  }
  UIManager::instance().OpenUI(UIConst::sciencePanel);
  CloseSelf();
}

void MarchTipsPanel::GotoVip() {
  UIManager::instance().OpenUI(UIConst::VipPanel);
  CloseSelf();
}
