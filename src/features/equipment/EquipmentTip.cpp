/*
 * Fills tip cards for equipment, gems and artifacts. For a bare table id, each TipKind constant
 * ties a reward type to the function that writes its card, and an unknown id adds nothing. Explain
 * instead describes one actual piece from its message, with the gems in it, and opens and ends the
 * card itself. Both ways share AddSetBonus, which gets the number of worn pieces from its caller.
 */
#include "features/equipment/EquipmentTip.h"

#include <algorithm>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/EquipmentTables.h"
#include "engine/text/Text.h"
#include "features/equipment/UserEquipment.h"
#include "player/tips/TipKind.h"
#include "proto/GeneralMsg.pb.h"

namespace {

// What a set gives for two, four and six pieces; grey for more than the player wears.
void AddSetBonus(TipCard& card, int group, int worn) {
  auto* set = ConfigLoader::Row<ConfEquipmentGroup>(group);
  if (!set) return;
  const std::pair<int, const sintint*> tiers[] = {
      {2, &set->EffectBuff_2}, {4, &set->EffectBuff_4}, {6, &set->EffectBuff_6}};
  // Without this check, a set with no bonus would leave a title with nothing under it.
  if (std::ranges::all_of(tiers, [](auto& tier) { return tier.second->empty(); })) return;
  card.AddTitle(Language::GetLang("equipgroup_tips_2"));
  for (auto [pieces, effects] : tiers) {
    // With 4 worn, the effects for two and four pieces are bright and those for six grey.
    for (auto [id, value] : *effects) card.AddEffect(id, value, pieces, worn < pieces);
  }
}

void TellEquipment(TipCard& card, int id, bool isBeside) {
  auto* row = ConfigLoader::Row<ConfEquipment>(id);
  if (!row) return;
  card.SetNeededLevel(row->Condition);
  card.AddEffects(row->EffectBuff, isBeside);
  AddSetBonus(card, row->Group, UserEquipment::instance().EquipGroupCount(*row));
}
const TipKind equipment{RewardIds::RewardType::EQUIPMENT, TellEquipment};

void TellGems(TipCard& card, int id, bool isBeside) {
  auto* row = ConfigLoader::Row<ConfGem>(id);
  if (!row) return;
  card.SetNeededLevel(row->Condition);
  card.AddEffects(row->EffectBuff, isBeside);
}
const TipKind gems{RewardIds::RewardType::GEM, TellGems};

void TellArtifacts(TipCard& card, int id, bool) {
  auto* row = ConfigLoader::Row<ConfArtifact>(id);
  if (!row) return;
  card.AddTimedText(Language::GetLang(row->SkillDesc));
  for (const std::vector<int>& effect : NumberLists(row->EffectBuff)) {
    // The first number is the effect and the second its value; shorter lists are skipped and
    // further numbers ignored.
    if (effect.size() > 1) card.AddEffect(effect[0], effect[1]);
  }
}
const TipKind artifacts{RewardIds::RewardType::ARTIFACT, TellArtifacts};

}  // namespace

void EquipmentTip::Explain(TipCard& card, const pb::UserEquipmentMsg& piece,
                           const std::vector<pb::UserEquipmentMsg>& all) {
  // The same number as EquipmentPiece::Worn.
  constexpr int kWorn = 3;
  card.Begin(piece.itemid());
  sintint gemEffects;
  bool hasGems = false;
  for (int id : {piece.part1(), piece.part2(), piece.part3()}) {
    auto* gem = id > 0 ? ConfigLoader::Row<ConfGem>(id) : nullptr;
    if (!gem) continue;
    // exchange returns the old value, so the title comes once, before the first gem that the
    // tables know; with none there is no title.
    if (!std::exchange(hasGems, true)) card.AddTitle(Language::GetLang("btn_gem"));
    card.AddLine(std::string(gem->Icon), Language::GetLang(gem->Name),
                 Text::Format(Language::GetLang("mail_detect_lv"), gem->Level));
    // Summed over the sockets: two gems that give 10 and 15 of one effect make a single line of
    // 25, below the gems' own lines.
    for (auto [effect, value] : gem->EffectBuff) gemEffects[effect] += value;
  }
  for (auto [effect, value] : gemEffects) card.AddEffect(effect, value);
  // For a piece that the tables don't know, the gems are still told and the card is still ended.
  if (auto* row = ConfigLoader::Row<ConfEquipment>(piece.itemid())) {
    card.SetNeededLevel(row->Condition);
    card.AddEffects(row->EffectBuff);
    AddSetBonus(card, row->Group,
                static_cast<int>(std::ranges::count(all, kWorn, &pb::UserEquipmentMsg::state)));
  }
  card.End();
}
