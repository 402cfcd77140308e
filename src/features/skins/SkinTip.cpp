// What the tip of a look tells.
#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "data/RewardIds.h"
#include "data/tables/PlayerTables.h"
#include "player/tips/TipKind.h"

namespace {

// The effects belong to the group, not the skin; without a group row or with an empty list the
// card gets nothing.
void TellLooks(TipCard& card, int id, bool) {
  auto* group = ConfigLoader::Row<ConfPlayerSkinGroup>(Looks::GetSkinGroupId(id));
  if (group && !group->EffectBuff.empty()) card.AddEffects(group->EffectBuff);
}
const TipKind looks{RewardIds::RewardType::GENERAL_SKIN, TellLooks};

}  // namespace
