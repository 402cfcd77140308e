/*
 * Fills the icon, the coloured name and the requirement line from one table row. The two public
 * methods differ only in the table and in the text key of the requirement.
 */
#include "player/widgets/ItemNameAndDes.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EquipmentTables.h"
#include "engine/text/Text.h"

REGISTER_COMPONENT(ItemNameAndDes)

template<class Row>
void ItemNameAndDes::Init(int id, const Row* row, const char* requirement) {
  constexpr int kNoNumber = -1;
  // Done before the check of the row, so the icon follows the id even when the labels are left as
  // they are.
  Icon->InitItem(id, kNoNumber);
  if (!row) return;
  LabName->SetText(Language::GetLang(row->Name));
  LabName->SetColor(RewardIds::GetItemColorByQuality(row->Quality));
  LabDes->SetText(Text::Format(Language::GetLang(requirement), row->Condition));
}

void ItemNameAndDes::InitStatue(int id) {
  Init(id, ConfigLoader::Row<ConfWallDecor>(id), "statue_text_14");
}

void ItemNameAndDes::InitGem(int id) {
  Init(id, ConfigLoader::Row<ConfGem>(id), "equipment_tip_1");
}
