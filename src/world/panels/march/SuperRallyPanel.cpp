/*
 * Holds a copy of a prepared rally order until the player chooses, then sets its rally type to 0
 * or 1, sends it and closes both this panel and the camp panel.
 */
#include "world/panels/march/SuperRallyPanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "player/GoldPrices.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(SuperRallyPanel)

namespace {
constexpr int kPrice = 2000;
}

void SuperRallyPanel::Show(const pb::WorldMarchReq& order) {
  req = order;
  SetNeedGold(true);
  moneyLabel->SetText(NumberUtils::GetNumberFormatComma(kPrice));
}

void SuperRallyPanel::OnRallyBtnClick() {
  req.set_rallytype(0);
  WorldMap::instance().SendReqMarch(req);
  Leave();
}

void SuperRallyPanel::OnSuperRallyBtnClick() {
  req.set_rallytype(1);
  // The order is captured by value because Leave closes the panel right after this call.
  GoldPrices::SpendGold([order = req] { WorldMap::instance().SendReqMarch(order); }, kPrice);
  Leave();
}

void SuperRallyPanel::Leave() {
  UIManager::instance().CloseUI(UIConst::newWorldMapCampPanel);
  CloseSelf();
}
