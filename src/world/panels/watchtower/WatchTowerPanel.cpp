/*
 * Fills the tabs of the watch tower with rows of marches and buildings, and puts a count on the
 * tabs that have a badge. RowsOf turns the manager's data into rows for a panel index, and each
 * page builds its list from it again when opened and when the manager's messages arrive. The
 * badges listen to messages of their own and count straight from the manager. Panel indexes run
 * from 1, while the tab bar and the pages run from 0.
 */
#include "world/panels/watchtower/WatchTowerPanel.h"

#include "city/CityManager.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "player/PlayerInfo.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "world/watchtower/WatchTowerManager.h"

REGISTER_COMPONENT(WatchTowerTip)
REGISTER_COMPONENT(WatchTowerPanelPage)
REGISTER_COMPONENT(WatchTowerPanel)

namespace {

// Only indexes 1, 2 and 4 have rows and a count; for 3 both RowsOf and Count come out empty.
constexpr int kTabs = 4;

using Rows = std::vector<WatchTowerPanelGridData>;

// Takes a plain function pointer, so a lambda passed here can't capture anything.
void AddMarches(Rows& rows, const std::vector<int64_t>& ids, int (*height)(int64_t)) {
  for (int64_t id : ids) {
    rows.push_back({{.Height = height(id)}, WatchTowerPanelGridData::MARCH, id});
  }
}

// Among the alliance's rows, some are as high as those of its buildings.
int HeightAmongAlliance(int64_t id) {
  constexpr int kMarch = 157, kBuilding = 179;
  const WatchTowerManager& tower = WatchTowerManager::instance();
  // at() throws for an unknown id, so each id given here must still be in watchTowerData.
  switch (tower.GetItemType(tower.watchTowerData.at(id), true)) {
    case WatchTowerManager::ItemType::WITHOUT_MY_INFO:
      return kMarch;
    case WatchTowerManager::ItemType::ALLIANCE_BUILDING_SUPER_ENCAMP:
      return kBuilding;
    default:
      return tower.GetItemHeight(id);
  }
}

Rows RowsOf(int panelIndex) {
  const WatchTowerManager& tower = WatchTowerManager::instance();
  Rows rows;
  if (panelIndex == 1) {
    AddMarches(rows, tower.GetPanel1Data(), [](int64_t) { return 150; });
  } else if (panelIndex == 2) {
    constexpr int kBuilding = 179;
    // Buildings come before the marches. Their id is 0, and each row holds its own copy of the
    // building, so it doesn't depend on the manager's list afterwards.
    for (const pb::WatchTowerBuild& build : tower.GetBuildingData()) {
      rows.push_back({{.Height = kBuilding},
                      WatchTowerPanelGridData::BUILDING,
                      0,
                      std::make_shared<pb::WatchTowerBuild>(build)});
    }
    AddMarches(rows, tower.GetPanel2Data(), HeightAmongAlliance);
  } else if (panelIndex == 4) {
    AddMarches(rows, tower.GetPanel4Data(), [](int64_t) { return 178; });
  }
  return rows;
}

}  // namespace

// ---- a badge

int WatchTowerTip::Count(int panelIndex) {
  // Has to count the same lists that RowsOf turns into rows, or the badge and the page would
  // disagree.
  const WatchTowerManager& tower = WatchTowerManager::instance();
  const size_t count = panelIndex == 1   ? tower.GetPanel1Data().size()
                       : panelIndex == 2 ? tower.GetBuildingData().size() + tower.GetPanel2Data().size()
                       : panelIndex == 4 ? tower.GetPanel4Data().size()
                                         : 0;
  return static_cast<int>(count);
}

// Both fields must be set before RefreshData, which writes to num without checking it. The badge
// recounts on a change in any of the three lists, not just its own.
void WatchTowerTip::Init(int newPanelIndex, RedPoint* newNum) {
  panelIndex = newPanelIndex;
  num = newNum;
  Refresher::On(this,
                {MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE, MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE,
                 MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE},
                &WatchTowerTip::RefreshData);
  RefreshData();
}

void WatchTowerTip::RefreshData() {
  // 120 marches are shown as 99.
  constexpr int kHighest = 99;
  num->SetNumber(std::min(Count(panelIndex), kHighest));
}

// ---- a list

void WatchTowerPanelPage::OnCreate() {
  // Listens to one message more than the badges do: a change within a march leaves the count as it
  // is, but the row has to be drawn again.
  Refresher::On(this,
                {MsgDef::MSG_WATCH_TOWER_PANEL1_ADD_OR_REMOVE, MsgDef::MSG_WATCH_TOWER_PANEL2_ADD_OR_REMOVE,
                 MsgDef::MSG_WATCH_TOWER_PANEL4_ADD_OR_REMOVE, MsgDef::MSG_WATCH_TOWER_CHANGE},
                &WatchTowerPanelPage::RefreshData);
  // The index must be set by now, as it decides the class of the rows for good. Lists 2 and 4
  // share one class.
  if (panelIndex == 1) {
    Grid->CreateScrollView<WatchTowerPanelItemType1>(&loopData);
  } else {
    Grid->CreateScrollView<WatchTowerPanelPanel2GridItem>(&loopData);
  }
}

void WatchTowerPanelPage::List() {
  // Refills the same vector whose address the grid got in OnCreate.
  loopData = RowsOf(panelIndex);
  LabNoReport->SetActive(loopData.empty());
  if (BtnIgnoreAll) BtnIgnoreAll->SetUsable(!loopData.empty());
}

// Called when the tab is opened, so the list starts at its top.
void WatchTowerPanelPage::Init() {
  List();
  Grid->ResetToBegin();
}

// Called by messages while the page may be in use, so it doesn't send the list back to its top as
// Init does.
void WatchTowerPanelPage::RefreshData() {
  List();
  Grid->RefreshData();
}

void WatchTowerPanelPage::BtnIgnoreAllClick() {
  WatchTowerManager::instance().IgnoreAll();
  UIManager::Tell("tower_11");
}

void WatchTowerPanelPage::BtnClick() {
  // Without an alliance there is no history to ask for, so the player gets a notice and no request
  // goes out.
  if (!PlayerInfo::HasAlliance()) {
    return UIManager::Tell("tower_history_10");
  }
  WatchTowerManager::instance().WatchTowerHistoryRequest();
}

// ---- the panel

void WatchTowerPanel::OnShow(const Args& args) {
  std::vector<BaseTabNewData> tabs;
  for (int tab = 1; tab <= kTabs; ++tab) tabs.push_back({Language::GetLang(Concat("tower_tab_", tab))});
  auto* building = CityManager::GetBuildingByTypeAndLevelInExcel(BuildingType::WATCH_TOWER, 1);
  // Without arguments the first tab opens. An argument of 2 becomes tab index 1, while the badge
  // of that tab gets panel index 2 again.
  const int chosen = args.empty() ? 1 : static_cast<int>(args[0].ToInt());
  baseTab->InitTab(
      "", building ? Language::GetLang(building->Name) : "", tabs, chosen - 1,
      [this](int tab) { TabClick(tab); }, [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
  for (int tab = 0; tab < kTabs; ++tab) {
    SceneObject* object = baseTab->GetTabByIndex(tab);
    auto* item = object ? object->Get<BaseTabNewItem>() : nullptr;
    // GetOrAdd reuses the badge's component when the panel is shown again on the same tab.
    if (item && item->redNumber) object->GetOrAdd<WatchTowerTip>()->Init(tab + 1, item->redNumber);
  }
}

void WatchTowerPanel::TabClick(int index) {
  // An index without a page changes nothing, and the page shown before stays.
  if (index < 0 || index >= std::ssize(pages)) return;
  for (int tab = 0; tab < std::ssize(pages); ++tab) pages[static_cast<size_t>(tab)]->SetActive(tab == index);
  // A page without a list lacks this component and is only switched on.
  if (auto* page = pages[static_cast<size_t>(index)]->Get<WatchTowerPanelPage>()) page->Init();
}
