/*
 * Passes the id to the head and then lists the effects found in the table row of that id.
 */
#include "player/widgets/ItemCard.h"

#include "data/ConfigLoader.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EquipmentTables.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(ItemCard)

template<class Table>
void ItemCard::ShowEffects(int id) {
  // Emptied before the lookup, so an id without a row leaves no lines from the last one.
  Effects->Clear();
  if (auto* row = ConfigLoader::Row<Table>(id)) {
    for (auto [buff, value] : row->EffectBuff) Effects->AddItem<BuffCommon>(false)->Init(buff, value);
  }
  ShowFromStart(*Effects);
}

void ItemCard::InitStatue(int id) {
  Head->InitStatue(id);
  ShowEffects<ConfWallDecor>(id);
}

void ItemCard::InitGem(int id) {
  Head->InitGem(id);
  ShowEffects<ConfGem>(id);
}
