/*
 * Runs the tabs of the statue panel and fills the page of slots. TabClick switches on one page and
 * fills it. On the page of slots, Init puts the choice into buildingId and turns to the toggle of
 * its kind; InitBuilding then lists the slots of that kind and the statues that fit the chosen
 * one. Since buildingId carries the choice through these steps, it must be set before the toggle
 * moves.
 */
#include "features/statues/StatueMainPanel.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(StatueMainPanel)
REGISTER_COMPONENT(StatueMainPanelPage1)

// ---- the panel

void StatueMainPanel::Show(const StatueSlots& start) {
  defaultStatueId = start.slot;
  std::vector<BaseTabNewData> tabs;
  // The titles stand in the order of StatueSlots::Page, because TabClick compares the tab's index
  // with those values.
  for (auto title : {"statue_text_1", "statue_text_2", "statue_text_3"}) {
    tabs.push_back({Language::GetLang(title)});
  }
  baseTab->InitTab(
      "", Language::GetLang("statue_text_4"), tabs, start.page, [this](int tab) { TabClick(tab); },
      [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

void StatueMainPanel::TabClick(int page) {
  Panel1->SetActive(page == Slots);
  Panel2->SetActive(page == Smelting);
  Panel3->SetActive(page == Groups);
  // Each return to this tab starts again from the slot that the panel was opened with, not from
  // the last one tapped.
  if (page == Slots) Panel1->Init(defaultStatueId);
  if (page == Smelting) Panel2->Init();
  if (page == Groups) Panel3->Init<ConfWallDecorGroup, ConfWallDecor>(&ItemCard::InitStatue);
}

// ---- slots

void StatueMainPanelPage1::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_STATUE_MAIN_PANEL1_BUILDING_SELECT,
                     &StatueMainPanelPage1::RefreshData);
}

void StatueMainPanelPage1::Init(int slotId) {
  auto* slot = ConfigLoader::Row<ConfWallDecorBuildingType>(slotId);
  const int type = slot ? StatueManager::TypeOf(*slot) : 1;
  if (type < 1 || type > std::ssize(statueTypesList)) return;
  buildingId = slot ? slotId : 0;
  Toggle* toggle = statueTypesList[static_cast<size_t>(type) - 1];
  // A toggle that is already on has nothing to change, so the page is filled directly; otherwise
  // switching it on leads through ToggleClick.
  if (toggle->Value()) {
    InitBuilding(type);
  } else {
    toggle->SetValue(true);
  }
}

// Of a kind that the player chooses by hand, the first slot shows.
void StatueMainPanelPage1::ToggleClick(const std::string& index) {
  const int type = Text::Parse<int>(index).value_or(0) + 1;
  if (!statueTypesList[static_cast<size_t>(type) - 1]->Value()) return;  // it is the one that goes off
  auto* slot = ConfigLoader::Row<ConfWallDecorBuildingType>(buildingId);
  // A slot of another kind can't be in the list to come. One of the same kind is kept, which is
  // how a choice made by Init survives the toggle.
  if (slot && StatueManager::TypeOf(*slot) != type) buildingId = 0;
  InitBuilding(type);
}

void StatueMainPanelPage1::InitBuilding(int statueType) {
  auto slots = StatueManager::Slots(statueType);
  if (slots.empty()) return;
  auto chosen = std::ranges::find(slots, buildingId, &StatueManager::Slot::Id);
  // Slots A, B, C, D with C chosen become C, D, A, B. An id of 0 matches none, so the order stays
  // and the first is chosen.
  if (chosen != slots.end()) std::rotate(slots.begin(), chosen, slots.end());
  buildingId = slots[0]->Id;
  for (size_t i = 0; i < buildings.size(); ++i) {
    buildings[i]->SetActive(i < slots.size());
    if (i < slots.size()) buildings[i]->RefreshData(*slots[i]);
  }
  const int building = slots[0]->BuildingType;
  if (auto* row = CityManager::GetBuildDataByType(building)) {
    buildingName->SetText(Language::GetLang(row->Name));
  }
  buildLevel->SetText(
      Text::Format(Language::GetLang("statue_text_7"), CityManager::instance().GetBuildingLevel(building)));

  using Mode = StatueBuildingPart::StatueMapOrStatue;
  Fill(*mapGrid, Mode::Map, MsgDef::MSG_STATUE_MAIN_PANEL1_MAP_SELECT);
  Fill(*statueGrid, Mode::Statue, MsgDef::MSG_STATUE_MAIN_PANEL1_STATUE_SELECT);
  const std::vector<int> offered = NumberList(slots[0]->WallDecorGroup);
  // Sent after both grids are filled, so that the new parts can mark themselves. Only a drawing is
  // selected at the start, no statue.
  if (!offered.empty()) MsgDef::MSG_STATUE_MAIN_PANEL1_MAP_SELECT.Send(offered[0]);
}

void StatueMainPanelPage1::Fill(UIGrid_SLG& grid, StatueBuildingPart::StatueMapOrStatue mode,
                                const Told<int>& selected) {
  // Not checked for null: InitBuilding has just set buildingId from a slot in the table.
  auto* slot = ConfigLoader::Row<ConfWallDecorBuildingType>(buildingId);
  grid.Clear();
  for (int id : NumberList(slot->WallDecorGroup)) {
    auto* statue = ConfigLoader::Row<ConfWallDecor>(id);
    if (!statue) continue;
    grid.AddItem<StatueBuildingPart>(false)->InitData(mode, statue, [selected, id] { selected.Send(id); });
  }
  grid.Reposition();
}
