/*
 * Offers up to two ways to another march, research and VIP, and leads the player to the one he
 * picks. OnShow works out which of them still help; when neither does, it closes the panel and
 * shows a plain notice in its place. Both ways out close this panel too.
 */
#include "world/panels/march/MarchTipsPanel.h"

#include "city/CityManager.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "features/research/ScienceResearchPanel.h"
#include "hud/AssistantManager.h"
#include "player/BuffDef.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"

REGISTER_COMPONENT(MarchTipsPanel)

void MarchTipsPanel::OnShow(const Args&) {
  const bool hasVipMarch = HasVipMarch();
  const bool canResearch = UserScience::instance().GetScienceMarchQueueCount() < kMostByResearch;
  // An active VIP march stays in view, with its button disabled, only while research is offered
  // beside it. With research at its limit of 3 and the VIP march active, both are hidden and the
  // notice follows.
  const bool isVipOpen = UserGeneral::IsVipOpen() && (canResearch || !hasVipMarch);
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
  CloseSelf();
  UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
  // Looked up again after the journey rather than kept as a pointer. Without an institute the
  // player is told, still travels home, and nothing opens there.
  auto institute = [] { return CityManager::instance().GetMaxBuildByType(BuildingType::RESEARCH_INSTITUTE); };
  if (!institute()) UIManager::Tell("march_tip5");
  Travel::Home([institute] {
    BaseBuilding* building = institute();
    auto* next = UserScience::instance().NextWith(BuffDef::Buff_MARCH_AMOUNT);
    if (!building || !next) return;
    AssistantManager::ShowBuilding(*building, false);
    UIManager::instance().OpenUI(UIConst::sciencePanel);
    UIManager::Open(ResearchToShow{next->Id});
  });
}

void MarchTipsPanel::GotoVip() {
  UIManager::instance().OpenUI(UIConst::VipPanel);
  CloseSelf();
}
