// What the tip of a piece of the ranger's tells.
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/EquipmentTables.h"
#include "engine/text/Text.h"
#include "player/tips/TipKind.h"

namespace {

// Writes the quality text and the buffs of a ranger piece on a tip card. The TipKind below ties
// the function to its reward type; an id without a row leaves the card untouched.
void TellRangerEquipment(TipCard& card, int id, bool isBeside) {
  auto* row = ConfigLoader::Row<ConfRangerEquipment>(id);
  if (!row) return;
  card.SetDescription(Text::Format(Language::GetLang("ranger_equip_level_tips"), row->Quality));
  card.AddEffects(row->EffectBuff, isBeside);
}
const TipKind rangerEquipment{RewardIds::RewardType::RANGER_EQUIPMENT, TellRangerEquipment};

}  // namespace
