#include "world/panels/errands/WorldMapFindNpcPanel.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/UserEnergy.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(FindNpcItem)
REGISTER_COMPONENT(WorldMapFindNpcPanel)

namespace {

const ConfMapNpc::Item* RowOf(const GridClickInfo& tile) {
  return tile.pointMsg ? ConfigLoader::Get<ConfMapNpc>().dict.TryGetValue(tile.pointMsg->monsterid())
                       : nullptr;
}

}  // namespace

void FindNpcItem::InitItem(int id) {
  item->InitItem(id, -1);
  nameLabel->SetText(UserResource::GetCommonItemName(id));
}

void WorldMapFindNpcPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_ENERGY_UPDATE}, &WorldMapFindNpcPanel::ShowEnergy);
}

void WorldMapFindNpcPanel::OnShow(const Args& args) {
  gridInfo = args[0].Or(GridClickInfo());
  popup->InitPopup(Language::GetLang("findnpc_des1"), [this] { CloseSelf(); });
  const ConfMapNpc::Item* row = RowOf(gridInfo);
  if (!row) return CloseSelf();
  costEnergyLabel->SetText(
      Text::Format(Language::GetLang("findnpc_des12"), gridInfo.pointMsg->amount(), row->Times));
  desLabel->SetText(Language::GetLang(row->Desc));
  model->SetSprite(ModelSprites::Of(row->Model));
  UiUtils::Clear(rewardGrid);
  for (int id : NumberList(row->RewardIconList)) {
    SceneObject* reward = item->object->Copy(rewardGrid);
    reward->SetActive(true);
    reward->Get<FindNpcItem>()->InitItem(id);
  }
  marchBtn->SetUsable(WorldServerList::IsMyMap(gridInfo.k));
  ShowEnergy();
}

int WorldMapFindNpcPanel::EnergyCost() const {
  const ConfMapNpc::Item* row = RowOf(gridInfo);
  return row ? row->EnergyCost : 0;
}

void WorldMapFindNpcPanel::ShowEnergy() {
  btnLabel->SetText(Concat(EnergyCost()));
  btnLabel->SetColor(UserEnergy::instance().CurPveEnergy() < EnergyCost() ? Theme::kWarning : Theme::kText);
}

void WorldMapFindNpcPanel::OnBtnMarchClick() {
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  if (UserEnergy::instance().CurPveEnergy() < EnergyCost()) {
    return ConfirmPanel::OpenConfirmPanel(GotoShop, Language::GetLang("corfirm_1"),
                                          Language::GetLang("monster_des2"),
                                          Language::GetLang("monster_goto_shop_btn"));
  }
  pb::WorldMarchReq order;
  *order.mutable_targetpoint() = gridInfo.pointMsg->point();
  order.set_marchtype(pb::WorldMarchReq::NPC_VISIT);
  WorldMap::instance().SendReqMarch(order);
  CloseSelf();
}

void WorldMapFindNpcPanel::GotoShop() {
  constexpr int kEnergy = 39;  // a kind of QuickShopPanel
  UIManager::instance().OpenUI(UIConst::generalQuickShopPanel, {kEnergy});
}
