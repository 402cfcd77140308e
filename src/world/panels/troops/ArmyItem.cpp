/*
 * Lays out the soldiers of one level as a grid with one cell per army id, and works out how high
 * that is. Init and HeightOf share PerLine, so a height asked for beforehand matches the one that
 * Init sets, provided that both get the same width and the count is of distinct ids.
 */
#include "world/panels/troops/ArmyItem.h"

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/PlayerTables.h"
#include "engine/text/Text.h"
#include "engine/values/OrderedMap.h"
#include "proto/CommonMsg.pb.h"
#include "ui/ModelSprites.h"

REGISTER_COMPONENT(ArmySoldierItem)
REGISTER_COMPONENT(ArmyItem)

void ArmySoldierItem::Init(int id, int64_t num) {
  numLabel->SetText(NumberUtils::GetNumberFormatComma(num));
  auto* army = ConfigLoader::Row<ConfArmy>(id);
  if (!army) return;
  levelLabel->SetText(NumberUtils::GetRomanNumerals(army->Level));
  headIcon->SetSprite(ModelSprites::Of(army->Icon));
  if (army->ArmyType >= 1 && army->ArmyType <= 4) typeIcon->SetSprite(Concat("ic_army_", army->ArmyType));
}

namespace {
size_t PerLine(int width) {
  constexpr int kKind = 211;  // as the layout has it
  // At least 1, since HeightOf divides by it; a width of 844 gives 844 / 211 = 4.
  return static_cast<size_t>(std::max(width / kKind, 1));
}
}  // namespace

int ArmyItem::HeightOf(size_t kinds, int width) {
  constexpr int kHeading = 34, kLine = 74;
  // Rounds up to whole lines: 5 kinds at 4 per line take (5 + 3) / 4 = 2 lines, so 34 + 2 * 74 =
  // 182.
  return kHeading + static_cast<int>((kinds + PerLine(width) - 1) / PerLine(width)) * kLine;
}

int ArmyItem::Init(int level, std::span<const pb::ArmyMsg* const> list, int width) {
  levelLabel->SetText(Text::Format(Language::GetLang("soldier_name"), level, ""));
  OrderedMap<int, int64_t> kinds;
  for (const pb::ArmyMsg* army : list) kinds[army->armyid()] += army->armynum();
  grid->maxPerLine = static_cast<int>(PerLine(width));
  grid->Clear();
  for (auto& [id, num] : kinds) grid->AddItem<ArmySoldierItem>(false)->Init(id, num);
  grid->Reposition();
  const int height = HeightOf(kinds.size(), width);
  Get<Widget>()->SetSize(width, height);
  return height;
}
