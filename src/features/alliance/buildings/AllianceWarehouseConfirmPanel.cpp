/*
 * Shows the chosen goods once more and, on confirmation, sends the march that stores or fetches
 * them. The order counts in steps of kStep, so both the display and the request multiply by it.
 */
#include "features/alliance/buildings/AllianceWarehouseConfirmPanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "features/alliance/buildings/WarehouseGoods.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(AllianceWarehouseConfirmPanel)

void AllianceWarehouseConfirmPanel::Show(const AllianceWarehouseOrder& wanted) {
  order = wanted;
  desLabel->SetText(Language::GetLang(order.isStored ? "alliance_warehouse_2" : "alliance_warehouse_3"));
  btnLabel->SetText(Language::GetLang(order.isStored ? "point_store" : "alliance_warehouse_8"));
  for (size_t i = 0; i < amounts.size(); ++i) {
    // Widened before multiplying, so a large choice doesn't overflow an int here.
    amounts[i]->SetText(NumberUtils::GetNumberFormatKMBT(int64_t{order.goods[i]} * WarehouseGoods::kStep));
  }
}

void AllianceWarehouseConfirmPanel::OnBtnClick() {
  pb::WorldMarchReq request;
  request.set_marchtype(order.isStored ? pb::WorldMarchReq::WAREHOUSE_STORE
                                       : pb::WorldMarchReq::WAREHOUSE_FETCH);
  request.mutable_targetpoint()->set_x(order.tile.pointMsg->point().x());
  request.mutable_targetpoint()->set_y(order.tile.pointMsg->point().y());
  for (size_t i = 0; i < order.goods.size(); ++i) {
    // All kinds go into the request, those with an amount of zero too. The position in goods
    // selects the id in kKinds, so both must keep the same order.
    pb::ItemSpecMsg& goods = *request.mutable_reward()->add_itemlist();
    goods.set_itemid(WarehouseGoods::kKinds[i].id);
    goods.set_itemcount(order.goods[i] * WarehouseGoods::kStep);
  }
  WorldMap::instance().SendReqMarch(request);
  // The panel the order was chosen in is closed as well, since its choice has now been sent.
  UIManager::instance().CloseUI(UIConst::allianceWarehouseDetailPanel);
  CloseSelf();
}
