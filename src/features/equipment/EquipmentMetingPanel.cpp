/*
 * Fills the melting page with the lord's own pieces: it lists what can be melted, gathers what
 * each piece cost, and passes the choice and the melting on to the panel and UserEquipment.
 */
#include "features/equipment/EquipmentMetingPanel.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "features/equipment/EquipmentPanel.h"
#include "features/equipment/UserEquipment.h"

REGISTER_COMPONENT(EquipmentMetingPanel)

void EquipmentMetingPanel::OnCreate() {
  Refresher::On<MeltingPage>(this, {MsgDef::MSG_USEREQUIP_UPDATE}, &EquipmentMetingPanel::EquUpdate);
}

std::vector<EquipmentMetingGridItemData> EquipmentMetingPanel::Pieces() const {
  std::vector<EquipmentMetingGridItemData> pieces;
  for (const PieceRecord& piece : UserEquipment::instance().GetCompleteEquipment()) {
    // Worn pieces and those of the RESOURCE type aren't offered.
    if (piece->state == EquipmentPiece::Worn || piece->ConfigData()->Type == UserEquipment::RESOURCE)
      continue;
    pieces.push_back({piece->equipId, piece->itemId});
  }
  return pieces;
}

std::vector<MeltingPage::Cost> EquipmentMetingPanel::CostsOf(int itemId) const {
  std::vector<Cost> costs;
  auto* row = ConfigLoader::Row<ConfEquipment>(itemId);
  if (!row) return costs;
  for (auto* reached : UserEquipment::GetEquipByGroupMinLevel(row->Group, row->Parts, row->Level)) {
    // These are pointers into the config rows, not copies. One piece can bring several costs, one
    // for each row found.
    costs.push_back({&reached->CostResource, &reached->CostItem});
  }
  return costs;
}

void EquipmentMetingPanel::Select(const EquipmentMetingGridItemData* entry) {
  // Comes before the message, because the panel keeps a piece that fits the row sent and would
  // otherwise look one up by its place. No entry hides the selection.
  object->InParents<EquipmentPanel>()->ShowSelected(
      entry, entry ? UserEquipment::instance().Find(entry->equipId) : nullptr);
  if (entry) MsgDef::MSG_EQUIP_SEL.Send(ConfigLoader::Row<ConfEquipment>(entry->itemId));
}

void EquipmentMetingPanel::Melt(const std::vector<int64_t>& equipIds) {
  UserEquipment::instance().Equip_Melting(equipIds);
}

std::string EquipmentMetingPanel::Question() const {
  return Language::GetLang("equipMeting_tips_2");
}
