/*
 * Sums up the player's troops, lists those at home by kind and opens a march in one of the
 * formations. Init does all the drawing and runs on showing as well as on each army or buff
 * message, so it has to rebuild everything from the current data. It ends with ListTroops, which
 * empties the tables and fills them anew. Both skip troops that have no config row.
 */
#include "world/panels/march/DefaultFormationPanel.h"

#include <algorithm>
#include <array>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(DefaultFormationArmyItemData)
REGISTER_COMPONENT(DefaultFormationPanel)

namespace {

int64_t AllOf(const UserArmyMsg& army) {
  return army.freeCount + army.march + army.wounded;
}

}  // namespace

void DefaultFormationArmyItemData::Init(const UserArmyMsg& army) {
  nameLabel->SetText(WorldMapMarch::GetSoldierName(army.armyId));
  numLabel->SetText(PartOf(army.freeCount, AllOf(army)));
}

void DefaultFormationPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERARMY_UPDATE, MsgDef::MSG_BUFF_UPDATE}, &DefaultFormationPanel::Init);
}

void DefaultFormationPanel::OnShow(const Args&) {
  // Only a request. Init draws at once from what is already known and doesn't wait for the answer.
  WorldMap::instance().SendMarchFormationReq();
  Init();
}

void DefaultFormationPanel::Init() {
  auto number = NumberUtils::GetNumberFormatComma;
  int64_t all = 0, free = 0, wounded = 0;
  std::vector<int64_t> byKind(armyNumLabels.size());
  for (auto& [id, army] : UserResource::instance().Armys()) {
    auto* row = army.ArmyConfig();
    if (!row) continue;
    all += AllOf(army);
    free += army.freeCount;
    wounded += army.wounded;
    // Kinds count from 1 and the labels from 0. A kind without a label is still part of the
    // overall sums, so the labels by kind may add up to less than the total.
    if (row->ArmyType >= 1 && row->ArmyType <= std::ssize(byKind)) byKind[row->ArmyType - 1] += AllOf(army);
  }
  for (size_t i = 0; i < byKind.size(); ++i) armyNumLabels[i]->SetText(number(byKind[i]));
  numLabel->SetText(number(all));
  cityArmyNumLabel->SetText(number(free));
  woundedLabel->SetText(number(wounded));
  const auto upkeep = static_cast<int64_t>(WorldMapMarch::GetCurrentUpKeep());
  foodCostLabel->SetText(Text::Format(Language::GetLang("general_detail_other_1"), number(upkeep)));
  const BuffValue& beds = UserBuff::instance().GetBuffValue(BuffDef::Buff_HOSPITAL_CAPACITY);
  // The rate comes on top of the base value: 1000 beds at a rate of 0.25 make 1250.
  hospitalNumLabel->SetText(
      number(static_cast<int64_t>((1 + beds.GetRate()) * static_cast<float>(beds.GetValue()))));
  const int64_t marches = UserBuff::instance().GetBuffValue(BuffDef::Buff_MARCH_AMOUNT).GetValue();
  troopsNumLabel->SetText(Concat(WorldMapMarch::instance().GetMarchNum(), "/", marches));
  for (int i = 0; i < std::ssize(formations); ++i) {
    formations[i]->Init(!WorldMapMarchPanel::IsFormationOpen(i));
  }
  ListTroops();
}

void DefaultFormationPanel::ListTroops() {
  std::vector<const UserArmyMsg*> armies;
  for (auto& [id, army] : UserResource::instance().Armys()) {
    if (army.freeCount >= 1 && army.ArmyConfig()) armies.push_back(&army);
  }
  // Sorted once across all kinds. Since the armies are then dealt out in this order, each table is
  // sorted as well, highest Order first.
  std::ranges::stable_sort(armies, std::greater(), [](auto* army) { return army->ArmyConfig()->Order; });
  for (UITable_SLG* table : tables) table->Clear();
  for (const UserArmyMsg* army : armies) {
    // A kind of 0 wraps around to the largest size_t, so the single comparison below turns away
    // both ends of the range.
    const size_t kind = static_cast<size_t>(army->ArmyConfig()->ArmyType) - 1;
    if (kind < tables.size()) tables[kind]->AddItem<DefaultFormationArmyItemData>(false)->Init(*army);
  }
  for (UITable_SLG* table : tables) {
    table->Reposition();
    table->object->InParents<ScrollView>()->ResetPosition();
  }
}

void DefaultFormationPanel::OnClickFormationBtn(const std::string& name) {
  // Names count from 1, so "2" becomes index 1. Text that is no number becomes -1 and is turned
  // away by the range check.
  const int formation = Text::Parse<int>(name).value_or(0) - 1;
  if (formation < 0 || formation >= std::ssize(formations)) return;
  if (formations[formation]->GetIsLock()) return UIManager::Tell("formation_des");
  UIManager::Open(MarchGoal{.formation = formation});
}
