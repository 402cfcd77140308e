#include "world/panels/march/MarchTipsPanel.h"

#include "core/flow/SceneLoader.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/SystemTables.h"
#include "engine/text/Text.h"
#include "features/hero/UserGeneral.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MarchTipsPanel)

void MarchTipsPanel::OnShow(const Args&) {
  popup->InitPopup(Language::GetLang("corfirm_1"), [this] { CloseSelf(); });
  const UserGeneral& lord = UserGeneral::instance();
  auto* row = ConfigLoader::Get<ConfParameter>().dict.TryGetValue("VipTroop");
  const int level = row ? Text::Parse<int>(row->Value).value_or(0) : 0;
  const bool hasVipMarch = lord.IsVipActive() && lord.UserGeneralMsg().viplevel() >= level;
  const bool isVipOpen = UserGeneral::IsVipOpen() && UIManager::HasPanel(UIConst::VipPanel);
  const bool canResearch = UIManager::HasPanel(UIConst::sciencePanel);
  vipBtn->SetUsable(!hasVipMarch);
  vipBtn->object->InChildren<Label>()->SetText(
      Language::GetLang(hasVipMarch ? "effect_active" : "march_goto_vip_btn"));
  scienceNode->SetActive(canResearch);
  VipNode->SetActive(isVipOpen);
  allOut->SetActive(!canResearch && !isVipOpen);
}

void MarchTipsPanel::GotoScience() {
  UIManager::instance().OpenUI(UIConst::sciencePanel);
  CloseSelf();
}

void MarchTipsPanel::GotoVip() {
  UIManager::instance().OpenUI(UIConst::VipPanel);
  CloseSelf();
}
