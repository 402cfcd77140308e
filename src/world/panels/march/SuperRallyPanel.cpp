#include "world/panels/march/SuperRallyPanel.h"

#include "data/Language.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(SuperRallyPanel)

namespace {
constexpr int kPrice = 2000;
}

void SuperRallyPanel::OnShow(const Args& args) {
  auto* order = args[0].As<pb::WorldMarchReq>();
  if (!order) return CloseSelf();
  req = *order;
  req.set_rallybossid(WorldMapMarch::instance().curBossId);
  req.set_rallytime(WorldMapMarch::instance().curTimeValue);
  SetNeedGold(true);
  popup->InitPopup(Language::GetLang("rally_popup_title"), [this] { CloseSelf(); });
  moneyLabel->SetText(std::to_string(kPrice));
}

void SuperRallyPanel::OnRallyBtnClick() {
  req.set_rallytype(0);
  WorldMap::instance().SendReqMarch(req);
  Leave();
}

void SuperRallyPanel::OnSuperRallyBtnClick() {
  req.set_rallytype(1);
  UserResource::SpendGold([order = req] { WorldMap::instance().SendReqMarch(order); }, kPrice);
  Leave();
}

void SuperRallyPanel::Leave() {
  UIManager::instance().CloseUI(UIConst::newWorldMapCampPanel);
  CloseSelf();
}
