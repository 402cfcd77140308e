#include "features/alliance/buildings/AllianceWarehouseConfirmPanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "features/alliance/buildings/AllianceWarehouseDetailPanel.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(AllianceWarehouseConfirmPanel)

void AllianceWarehouseConfirmPanel::OnShow(const Args& args) {
  chosen = NumberList(args[0].ToText(), '|');
  chosen.resize(WarehouseGoods::kKinds.size());
  state = static_cast<int>(args[1].ToInt());
  gridInfo = args[2].Or(GridClickInfo());
  const bool isStored = state == AllianceWarehouseDetailPanel::Store;
  if (isStored || state == AllianceWarehouseDetailPanel::Fetch) {
    desLabel->SetText(Language::GetLang(isStored ? "alliance_warehouse_2" : "alliance_warehouse_3"));
    btnLabel->SetText(Language::GetLang(isStored ? "point_store" : "alliance_warehouse_8"));
  }
  for (size_t i = 0; i < amounts.size(); ++i) {
    amounts[i]->SetText(NumberUtils::GetNumberFormatKMBT(int64_t{chosen[i]} * WarehouseGoods::kStep));
  }
}

void AllianceWarehouseConfirmPanel::OnBtnClick() {
  const bool isStored = state == AllianceWarehouseDetailPanel::Store;
  if (gridInfo.pointMsg && (isStored || state == AllianceWarehouseDetailPanel::Fetch)) {
    pb::WorldMarchReq order;
    order.set_marchtype(isStored ? pb::WorldMarchReq::WAREHOUSE_STORE : pb::WorldMarchReq::WAREHOUSE_FETCH);
    order.mutable_targetpoint()->set_x(gridInfo.pointMsg->point().x());
    order.mutable_targetpoint()->set_y(gridInfo.pointMsg->point().y());
    for (size_t i = 0; i < chosen.size(); ++i) {
      pb::ItemSpecMsg& goods = *order.mutable_reward()->add_itemlist();
      goods.set_itemid(WarehouseGoods::kKinds[i].id);
      goods.set_itemcount(chosen[i] * WarehouseGoods::kStep);
    }
    WorldMap::instance().SendReqMarch(order);
  }
  UIManager::instance().CloseUI(UIConst::allianceWarehouseDetailPanel);
  CloseSelf();
}
