/*
 * Makes what the assistant shows out of the table of hints, which is sorted by firstRow: the ids
 * of the list, the row behind an id, and the bubble's sentence. ResetBubbleTime lowers
 * isShowBubble, and a timer raises it again and sends MSG_ASSISTANT_BUBBLE. The remaining methods
 * choose a building for a free builder and lead the player to it.
 */
#include "hud/AssistantManager.h"

#include <algorithm>

#include "city/CityManager.h"
#include "city/panels/BuildingListPanel.h"
#include "city/ring/BuildingFunctionPanel.h"
#include "city/view/BaseUIBuilding.h"
#include "city/view/CityCameraController.h"
#include "core/MsgDef.h"
#include "features/tutorial/GuidePanel.h"
#include "player/UserQueue.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AssistantManager)

namespace {

constexpr int kSection = 1000, kRow = 10;

int CountRows(const AssistantHints& hints) {
  // Hints without look have no rows, even if they bring a count; these may still have a bubble.
  return !hints.look ? 0 : hints.count ? hints.count() : 1;
}

// The first kind of building on the menu's tab that the city may have more of; 0: none.
int MissingType(const CityManager& city, int tab) {
  for (int id : CityManager::GetBuildingListByTab(tab)) {
    auto* row = CityManager::GetBuildData(id);
    if (!row || row->BuildingType == BuildingType::HORN_TOWER) continue;
    const int type = row->BuildingType;
    if (city.GetBuildingCountByType(type) < city.GetAllowBuildCountByType(type)) return type;
  }
  return 0;
}

bool CanRaise(const CityManager& city, const BaseBuilding& building) {
  auto* row = building.BuildData();
  // A ruin has to be opened first.
  if (!row || row->Level < 1 || row->BuildingType == BuildingType::HORN_TOWER) return false;
  if (row->Level >= CityManager::GetBuildingMaxLevelInExcel(row->BuildingType)) return false;
  auto* queue = UserQueue::instance().GetUserQueueMsgByBaseBuilding(&building);
  if (queue && queue->GetState() != UserQueueMsg::QueueState::DIE) return false;
  return city.GetPreBuildingListById(building.buildingConfigID).empty();
}

}  // namespace

// ---- the list

std::vector<int> AssistantManager::GetAssistantList() {
  std::vector<int> list;
  for (const AssistantHints& hints : AssistantHint::All()) {
    for (int i = 0, count = CountRows(hints); i < count; ++i) {
      const int id = hints.firstRow + i * kRow, title = id / kSection * kSection;
      // Rows 6010 and 6020 become 6000, 6010, 6011, 6020: the first opens its section with a
      // title, and the second finds 6010 above 6000 and gets a line before it. This needs the
      // table in ascending order, or a section's title would be left out.
      if (!list.empty() && list.back() > title) {
        list.push_back(list.back() + 1);
      } else {
        list.push_back(title);
      }
      list.push_back(id);
    }
    if (hints.endsWithLine && hints.endsWithLine()) list.push_back(list.back() + 1);
  }
  return list;
}

AssistantRow AssistantManager::Look(int id) {
  const AssistantHints* found = nullptr;
  for (const AssistantHints& hints : AssistantHint::All()) {
    // The last match wins, which is the highest firstRow that isn't above the id. With hints at
    // 6010 and 6100, the id 6120 belongs to the second, as its row 2.
    if (hints.look && hints.firstRow <= id && hints.firstRow / kSection == id / kSection) found = &hints;
  }
  if (!found) return {};
  const int row = (id - found->firstRow) / kRow;
  // The count is asked afresh, since a row may have gone after the list was made; its id then
  // gives an empty row.
  return row < CountRows(*found) ? found->look(row) : AssistantRow();
}

// ---- the bubble

std::string AssistantManager::GetBubbleText() {
  std::vector<const AssistantHints*> speakers;
  for (const AssistantHints& hints : AssistantHint::All()) {
    if (hints.bubble) speakers.push_back(&hints);
  }
  // The sort is stable, so equal ranks keep the order of their rows. Sentences are then asked for
  // one by one, and those after the first that isn't empty aren't made at all.
  std::stable_sort(speakers.begin(), speakers.end(),
                   [](auto* a, auto* b) { return a->bubbleRank < b->bubbleRank; });
  for (const AssistantHints* hints : speakers) {
    if (std::string text = hints->bubble(); !text.empty()) return text;
  }
  return {};
}

void AssistantManager::ResetBubbleTime() {
  isShowBubble = false;
  // Stopping the earlier timer lets the 60 seconds start anew with each call.
  StopRepeating(&AssistantManager::ShowBubble);
  Repeat(&AssistantManager::ShowBubble, HIDE_BUBBLE_TIME, 0);
}

void AssistantManager::ShowBubble() {
  isShowBubble = true;
  Dispatcher::Send(MsgDef::MSG_ASSISTANT_BUBBLE);
}

void AssistantManager::ClearData() {
  isShowBubble = true;
  StopRepeating(&AssistantManager::ShowBubble);
}

// ---- what to build next

void AssistantManager::BuildingAssistantFunction() {
  const CityManager& city = CityManager::instance();
  // Buildings still missing come before upgrades, those of tab 1 before those of tab 2.
  int type = MissingType(city, 1);
  if (type == 0) type = MissingType(city, 2);
  if (type > 0) return BuildingListPanel::OpenUI(type);

  BaseBuilding* next = nullptr;
  auto comesBefore = [](const BaseBuilding& a, const BaseBuilding& b) {
    // Level 3 with id 9 comes before level 4 with id 2; the id settles equal levels, so the choice
    // doesn't hang on the order of the map.
    return std::pair(a.BuildData()->Level, a.id) < std::pair(b.BuildData()->Level, b.id);
  };
  for (auto& [id, building] : city.MyAllBuildings()) {
    // Buildings without data must drop out here, because comesBefore reads their level unchecked.
    // Comparing first also saves CanRaise for those that would win.
    if (!building->BuildData() || (next && !comesBefore(*building, *next))) continue;
    if (CanRaise(city, *building)) next = building.get();
  }
  if (next) ShowUpgrade(*next);
}

void AssistantManager::ShowUpgrade(BaseBuilding& building) {
  ShowBuilding(building, true);
  // Looked up after the tap, which is what brings up the ring. If the button can't be found, the
  // finger points at the building instead.
  auto* ring = UIManager::instance().Get<BuildingFunctionPanel>(UIConst::buildingFunctionPanel);
  Button* upgrade = ring ? ring->ButtonOf("BtnUpgrade") : nullptr;
  if (upgrade) {
    GuidePanel::ShowGuid(upgrade->object, true);
  } else if (building.UICompent) {
    GuidePanel::ShowGuid(building.UICompent->object, true);
  }
}

void AssistantManager::ShowBuilding(BaseBuilding& building, bool isTapped) {
  constexpr float kSeconds = 0.2f;
  if (CityCameraController* camera = CityCameraController::Instance) {
    camera->MoveToTransCenter(building.GetMovingPos(), true, kSeconds);
  }
  if (isTapped) building.Click();
}
