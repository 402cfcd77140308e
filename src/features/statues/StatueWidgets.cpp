/*
 * Shows slots and statues as parts that can be tapped, and the details of the chosen statue. A tap
 * runs the callback that the part was given; StatueSelectBuilding uses it to send its slot's id.
 * The messages that select a drawing or a statue reach every listening part, which marks or
 * unmarks itself, and StatueItemDetail, which shows that row. The widgets thus share nothing but
 * these messages and the config tables.
 */
#include "features/statues/StatueWidgets.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "player/widgets/CostResItem.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "ui/WhileShown.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(StatueBuildingPart)
REGISTER_COMPONENT(StatueSelectBuilding)
REGISTER_COMPONENT(StatueItemDetail)

// ---- a statue or its slot

void StatueBuildingPart::Init() {
  // Both pictures go off first, so that a part filled a second time keeps nothing of its former
  // content.
  itemCommon->SetActive(false);
  iconGray->SetActive(false);
}

void StatueBuildingPart::InitData(const StatueManager::Slot* slot, StatueClick clickCall) {
  Init();
  if (!slot) return;
  iconGray->SetActive(true);
  iconGray->SetSprite(StatueManager::GetStatueIconByType(StatueManager::TypeOf(*slot)));
  statueClick = std::move(clickCall);
}

void StatueBuildingPart::InitData(StatueMapOrStatue statueType, const StatueManager::Statue* statue,
                                  StatueClick clickCall) {
  constexpr int kNoNumber = -1;
  statueMapOrStatue = statueType;
  Init();
  statueItem = statue;
  itemCommon->SetActive(statue != nullptr);
  if (statue) itemCommon->InitItem(statue->Id, kNoNumber);
  statueClick = std::move(clickCall);
}

void StatueBuildingPart::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_STATUE_MAIN_PANEL1_MAP_SELECT,
                     &StatueBuildingPart::RefreshMapSelected);
  WhileShown::Listen(this, MsgDef::MSG_STATUE_MAIN_PANEL1_STATUE_SELECT,
                     &StatueBuildingPart::RefreshStatueSelected);
}

// Each part hears both messages, and the kind must match as well as the id. Selecting drawing 12
// marks 12 among the drawings and clears the mark on statue 12, so the two grids don't show a
// choice at once. A part without a statue ignores them.
void StatueBuildingPart::Mark(const Message& message, StatueMapOrStatue selected) {
  if (statueItem) itemCommon->Sel(message.data.ToInt() == statueItem->Id && statueMapOrStatue == selected);
}

// ---- a building

void StatueSelectBuilding::RefreshData(const StatueManager::Slot& slot) {
  buildingRecord = &slot;
  constexpr int kStanding = 1;  // some have a ruin at level 0
  if (auto* row = CityManager::GetBuildingByTypeAndLevelInExcel(slot.BuildingType, kStanding)) {
    buildingIcon->SetSprite(ModelSprites::Of(row->Model));
  }
  // The tap is handed to the inner part, but the id sent is that of this building's slot, which
  // the page then moves to the front.
  statue->InitData(&slot, [this] { StatueClick(); });
}

void StatueSelectBuilding::StatueClick() {
  if (buildingRecord) MsgDef::MSG_STATUE_MAIN_PANEL1_BUILDING_SELECT.Send(buildingRecord->Id);
}

// ---- the chosen one

void StatueItemDetail::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_STATUE_MAIN_PANEL1_MAP_SELECT, &StatueItemDetail::RefreshMap);
  WhileShown::Listen(this, MsgDef::MSG_STATUE_MAIN_PANEL1_STATUE_SELECT, &StatueItemDetail::RefreshStatue);
}

void StatueItemDetail::RefreshMap(const Message& message) {
  Init(MsgDef::MSG_STATUE_MAIN_PANEL1_MAP_SELECT.In(message), true);
}
void StatueItemDetail::RefreshStatue(const Message& message) {
  Init(MsgDef::MSG_STATUE_MAIN_PANEL1_STATUE_SELECT.In(message), false);
}

void StatueItemDetail::Init(int id, bool isMap) {
  const auto& statues = ConfigLoader::Get<ConfWallDecor>().dict;
  const StatueManager::Statue *shown = statues.TryGetValue(id), *next = statues.TryGetValue(id + 1);
  // An unknown id leaves the statue shown before in place.
  if (!shown) return;
  card->InitStatue(id);

  // A drawing costs what it makes; a statue, what its next level does.
  const StatueManager::Statue& wanted = next && !isMap ? *next : *shown;
  needItemGrid->Clear();
  for (const sintint* costs : {&wanted.CostItem, &wanted.CostResource}) {
    for (auto [what, amount] : *costs) needItemGrid->AddItem<CostResItemMore>(false)->Init(what, amount);
  }
  ShowFromStart(*needItemGrid);

  BtnActive->SetActive(isMap);
  BtnMoveOut->SetActive(!isMap);
  BtnUpgrate->SetActive(!isMap);
  if (next) {
    UiUtils::enabledButton(BtnUpgrate);
  } else {
    UiUtils::disabledButton(BtnUpgrate);
  }
}

void StatueItemDetail::TellNotOpen() {
  UIManager::Tell("common_not_open");
}
