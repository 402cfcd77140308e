/*
 * Presents a place to search and sends a march there without choosing soldiers. Show keeps the
 * tile and fills the window from its config row; the energy cost is read from that row again
 * whenever it is drawn or checked. Pressing the button runs two checks before the order goes out.
 */
#include "world/panels/errands/WorldMapFindNpcPanel.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "proto/WorldMsg.pb.h"
#include "ui/ModelSprites.h"
#include "ui/UiUtils.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/HuntingEnergy.h"

REGISTER_COMPONENT(FindNpcItem)
REGISTER_COMPONENT(WorldMapFindNpcPanel)

namespace {

const ConfMapNpc::Item* RowOf(const GridClickInfo& tile) {
  // Null both for a tile without a message and for an id that the table lacks.
  return tile.pointMsg ? ConfigLoader::Row<ConfMapNpc>(tile.pointMsg->monsterid()) : nullptr;
}

}  // namespace

void FindNpcItem::InitItem(int id) {
  item->InitItem(id, -1);
  nameLabel->SetText(RewardIds::GetCommonItemName(id));
}

void WorldMapFindNpcPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_ENERGY_UPDATE}, &WorldMapFindNpcPanel::ShowEnergy);
}

void WorldMapFindNpcPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  const ConfMapNpc::Item* row = RowOf(gridInfo);
  // Nothing can be shown without a row. It also means that a window filled by Show has a point
  // message, which OnBtnMarchClick relies on.
  if (!row) return CloseSelf();
  costEnergyLabel->SetText(
      Text::Format(Language::GetLang("findnpc_des12"), gridInfo.pointMsg->amount(), row->Times));
  desLabel->SetText(Language::GetLang(row->Desc));
  model->SetSprite(ModelSprites::Of(row->Model));
  // Show may run again for another tile, and the old rewards would otherwise stay beside the new
  // ones.
  UiUtils::Clear(rewardGrid);
  for (int id : NumberList(row->RewardIconList)) {
    SceneObject* reward = item->object->Copy(rewardGrid);
    // The copy is switched on explicitly, so the pattern itself may stay hidden.
    reward->SetActive(true);
    reward->Get<FindNpcItem>()->InitItem(id);
  }
  // A march can be ordered only in the player's own kingdom.
  marchBtn->SetUsable(WorldServerList::IsMyMap(gridInfo.k));
  ShowEnergy();
}

int WorldMapFindNpcPanel::EnergyCost() const {
  const ConfMapNpc::Item* row = RowOf(gridInfo);
  return row ? row->EnergyCost : 0;
}

void WorldMapFindNpcPanel::ShowEnergy() {
  HuntingEnergy::Show(*btnLabel, static_cast<float>(EnergyCost()));
}

void WorldMapFindNpcPanel::OnBtnMarchClick() {
  // Either check can stop the order, and the window then stays open.
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  if (HuntingEnergy::IsShort(static_cast<float>(EnergyCost()))) return;
  pb::WorldMarchReq order;
  *order.mutable_targetpoint() = gridInfo.pointMsg->point();
  order.set_marchtype(pb::WorldMarchReq::NPC_VISIT);
  WorldMap::instance().SendReqMarch(order);
  CloseSelf();
}
