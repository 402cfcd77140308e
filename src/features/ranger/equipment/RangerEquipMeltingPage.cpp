/*
 * Gives the melting page its ranger side: the pieces that may go, what each has cost, the details
 * of the chosen one and the request itself. Pieces and requests go through RangerManager, costs
 * and details come from the equipment table.
 */
#include "features/ranger/equipment/RangerEquipMeltingPage.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "features/ranger/RangerManager.h"
#include "proto/RangerMsg.pb.h"
#include "ui/Refresher.h"

REGISTER_COMPONENT(RangerEquipMeltingPage)

void RangerEquipMeltingPage::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_RANGER_EQUIP_MELTING_UPDATE}, &RangerEquipMeltingPage::Rebuild);
  Refresher::On<MeltingPage>(this, {MsgDef::MSG_RANGER_EQUIP_HAS_CHANGE}, &RangerEquipMeltingPage::EquUpdate);
}

std::vector<EquipmentMetingGridItemData> RangerEquipMeltingPage::Pieces() const {
  std::vector<EquipmentMetingGridItemData> pieces;
  for (const RangerPiece& piece : RangerManager::instance().GetEquipMeltingInfos()) {
    // The first id names the owned piece and is what Melt sends; the second names its table row,
    // by which CostsOf and Select look it up.
    pieces.push_back({piece->equipid(), piece->modelid()});
  }
  return pieces;
}

std::vector<MeltingPage::Cost> RangerEquipMeltingPage::CostsOf(int itemId) const {
  std::vector<Cost> costs;
  auto* row = ConfigLoader::Row<ConfRangerEquipment>(itemId);
  if (!row) return costs;
  // A piece has cost its own level and those below it, so one of level 2 brings the costs of 0, 1
  // and 2. The entries point into the table's rows.
  for (auto* reached : RangerManager::GetEquipByGroupMinLevel(row->Group, row->Parts, row->Level)) {
    costs.push_back({&reached->CostResource, &reached->CostItem});
  }
  return costs;
}

void RangerEquipMeltingPage::Select(const EquipmentMetingGridItemData* entry) {
  auto* row = entry ? ConfigLoader::Row<ConfRangerEquipment>(entry->itemId) : nullptr;
  // Without an entry or a row the details stay as they were.
  if (row) detail->Init(*row);
}

void RangerEquipMeltingPage::Melt(const std::vector<int64_t>& equipIds) {
  RangerManager::instance().RangerEquip_Melting(equipIds);
}

std::string RangerEquipMeltingPage::Question() const {
  return Language::GetLang("ranger_equip_tips_29");
}
