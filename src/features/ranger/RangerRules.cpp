/*
 * Answers questions about the ranger's growth from the configuration tables and keeps no state;
 * the player's stock and buffs are read anew at each call. For items the answers build on each
 * other: ExpItems turns a parameter into the experience per item, OwnedExp values what the player
 * holds of them, and ChooseExpItems turns a need into counts. Equipment is looked up by group and
 * part, and then by level.
 */
#include "features/ranger/RangerRules.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Parameters.h"
#include "data/tables/ItemTables.h"
#include "data/tables/SystemTables.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"

namespace {

using EquipmentRow = ConfRangerEquipment::Item;

template<class Table>
const auto& Rows() {
  return ConfigLoader::Get<Table>().dict;
}

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

float Fraction(int64_t part, int64_t whole) {
  // Where nothing is needed the bar is full, which also avoids a division by zero. The result
  // isn't capped: 150 of 100 gives 1.5.
  return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : 1;
}

// What is left of a skill's experience after the part that the player is spared.
int64_t Lightened(int64_t exp) {
  const float rate = UserBuff::instance().GetBuffValue(BuffDef::RANGER_SKILL_UPGRADE).GetRate();
  // The cast drops the fraction: at a rate of 0.25, 1001 becomes 750.
  return static_cast<int64_t>((1 - rate) * static_cast<float>(exp));
}

const std::vector<const EquipmentRow*>& LevelsOf(int group, int part) {
  return Rows<ConfRangerEquipment>().Where<&EquipmentRow::Group, &EquipmentRow::Parts>(group, part);
}

}  // namespace

int RangerRules::MaxRangerLevel() {
  // The number of rows stands for the highest level, so the table must count its levels from 1
  // without gaps.
  return static_cast<int>(Rows<ConfRangerLevel>().size());
}

int RangerRules::MaxRangerStar() {
  return static_cast<int>(Rows<ConfRanger>().size());
}

RangerRules::Progress RangerRules::GetRangerExp(int level, int64_t exp) {
  const auto& levels = Rows<ConfRangerLevel>();
  level = std::max(level, 1);  // the server may not have told of him yet
  // Experience counts from the start of the given level, and each level passed takes its share. If
  // levels 1 and 2 need 100 and 200, level 1 with 250 becomes level 2 with 150 / 200. The highest
  // level ends the walk without its row being read, and so does a missing row; both give a full
  // bar.
  while (auto* row = level < MaxRangerLevel() ? levels.TryGetValue(level) : nullptr) {
    if (exp < row->Exp) return {level, Fraction(exp, row->Exp), Comma(exp) + " / " + Comma(row->Exp)};
    exp -= row->Exp;
    ++level;
  }
  return {level, 1, Comma(exp) + " / ∞"};
}

RangerRules::StarStep RangerRules::GetNextStar(int curLevel) {
  for (const ConfRanger::Item& row : Rows<ConfRanger>()) {
    // Takes the first match, so the rows must be in rising order of Unlock. A star that opens at
    // exactly this level no longer counts as next.
    if (row.Unlock > curLevel) return {row.Star, row.Unlock};
  }
  return {};
}

sintint RangerRules::ExpItems(std::string_view parameter) {
  sintint items;
  for (int id : Parameters::Ints(parameter)) {
    auto* item = Rows<ConfItem>().TryGetValue(id);
    const std::vector<int> effect = item ? NumberList(item->EffectBuff) : std::vector<int>();
    // The second number of the effect is the experience. Items without a positive one are left
    // out, and ChooseExpItems relies on that when it divides.
    if (effect.size() > 1 && effect[1] > 0) items[id] = effect[1];
  }
  return items;
}

int64_t RangerRules::OwnedExp(const sintint& expItems) {
  int64_t sum = 0;
  // Widened before the multiplication, so that a large stock doesn't overflow an int.
  for (auto [id, exp] : expItems) sum += int64_t{exp} * UserResource::instance().GetItemAmout(id);
  return sum;
}

sintint RangerRules::ChooseExpItems(const sintint& expItems, int64_t need) {
  const UserResource& owned = UserResource::instance();
  sintint chosen;
  // Takes of each item as many as fit whole into what is still needed. For a need of 250 with one
  // item worth 100 and ten worth 20, that is 1 and then 7, which leaves 10; the step below makes
  // it 8. Unused items stay in the result with a count of 0.
  for (auto [id, exp] : expItems) {
    const auto count = static_cast<int>(std::min<int64_t>(need / exp, owned.GetItemAmout(id)));
    chosen[id] = count;
    need -= int64_t{exp} * count;
  }
  if (need <= 0) return chosen;
  // A last one brings more than is needed: the last in the list, as far as there is one.
  auto spare = std::find_if(std::reverse_iterator(chosen.end()), std::reverse_iterator(chosen.begin()),
                            [&](auto& one) { return owned.GetItemAmout(one.first) > one.second; });
  // When everything is used up there is nothing to add, and the result falls short of the need.
  if (spare != std::reverse_iterator(chosen.begin())) ++chosen[spare->first];
  return chosen;
}

const ConfRangerSkillLevel::Item* RangerRules::GetNextSkill(int curLevel) {
  using Row = ConfRangerSkillLevel::Item;
  const Row* next = nullptr;
  // The rows of level 1 stand for the skills. The lowest Unlock above the level wins, whatever the
  // order of the table.
  for (const Row* row : Rows<ConfRangerSkillLevel>().Where<&Row::Level>(1)) {
    if (row->Unlock > curLevel && (!next || row->Unlock < next->Unlock)) next = row;
  }
  return next;
}

const ConfRangerSkillLevel::Item* RangerRules::GetNextSkillLevel(const ConfRangerSkillLevel::Item& row) {
  // The levels of a skill have consecutive ids; comparing the type keeps the step from ending in
  // another skill.
  auto* next = row.Level < row.MaxLevel ? Rows<ConfRangerSkillLevel>().TryGetValue(row.Id + 1) : nullptr;
  return next && next->Type == row.Type ? next : nullptr;
}

int64_t RangerRules::GetNeedExpToSkillLevel(int level, int curLevel, int64_t curExp, int skillId) {
  int64_t sum = 0;
  for (int step = 0; curLevel + step < level; ++step) {
    auto* row = Rows<ConfRangerSkillLevel>().TryGetValue(skillId + step);
    if (!row) continue;
    // Only the first level is partly paid. From level 2 to 4, with rows of 100 and 150 and 30
    // gathered, the sum is 70 + 150 = 220 before the buff.
    sum += step == 0 ? std::max<int64_t>(row->SkillExp - curExp, 0) : row->SkillExp;
  }
  return Lightened(sum);
}

RangerRules::Bar RangerRules::GetRangerSkillExp(int skillId, int64_t addExp) {
  auto* row = Rows<ConfRangerSkillLevel>().TryGetValue(skillId);
  if (!row) return {};
  return {Fraction(addExp, row->SkillExp), PartOf(addExp, Lightened(row->SkillExp))};
}

int RangerRules::GetEquipMaxlevel(int grop, int part) {
  int highest = 0;
  for (const EquipmentRow* row : LevelsOf(grop, part)) highest = std::max(highest, row->Level);
  return highest;
}

const EquipmentRow* RangerRules::GetNextRangerEquip(int grop, int part, int nextLevel) {
  return Rows<ConfRangerEquipment>().First<&EquipmentRow::Group, &EquipmentRow::Parts, &EquipmentRow::Level>(
      grop, part, nextLevel);
}

std::vector<const EquipmentRow*> RangerRules::GetEquipByGroupMinLevel(int groupID, int parts, int level) {
  // A copy, since the lookup returns a reference to the table's own list, which must not lose
  // rows.
  std::vector<const EquipmentRow*> rows = LevelsOf(groupID, parts);
  std::erase_if(rows, [=](const EquipmentRow* row) { return row->Level > level; });
  return rows;
}
