/*
 * Lists what can be built, by tab, and starts the placing of a chosen building. OpenUI picks tab
 * and row, and Show fills the list, hands it to the scroll view and points at the row if there is
 * one. City changes sort the list anew and refresh the grid. Each card takes its counts from
 * CityManager in Show, then displays either the cost or the reason for the lock. A click on an
 * open card passes its row to HomeMap and closes the panel.
 */
#include "city/panels/BuildingListPanel.h"

#include <utility>

#include "city/CityManager.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/CoroutineTool.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/tutorial/GuidePanel.h"
#include "player/UserResource.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(BuildingListPanel)
REGISTER_COMPONENT(BuildingListPanelItem)

namespace {

constexpr int TAB_COUNT = 3;

bool CanBuildMore(int rowId) {
  const CityManager& city = CityManager::instance();
  auto* row = CityManager::GetBuildData(rowId);
  return row &&
         city.GetBuildingCountByType(row->BuildingType) < city.GetAllowBuildCountByType(row->BuildingType);
}

// The first tab with something to build, else the last one looked at.
int UsualTab() {
  const CityManager& city = CityManager::instance();
  for (int tab : {1, 2}) {
    if (city.GetBuildingListRedPoint(tab) > 0) return tab;
  }
  // The stored tab may be below 1, which no tab has.
  return std::max(1, city.LastShowBuildingListTab);
}

}  // namespace

void BuildingListPanel::OpenUI(int buildingType) {
  // Type 0 asks for no building in particular. That, an unknown type and one that is in no tab all
  // lead to the usual tab, with nothing pointed at.
  auto* row = buildingType != 0 ? CityManager::GetBuildingByTypeAndLevelInExcel(buildingType, 1) : nullptr;
  int tab = row ? CityManager::GetBuildingListTabById(row->Id) : 0;
  if (row) Log::Info("#BuildingList=>>>#", tab, "..", row->Id, "==>>>", buildingType);
  const bool isListed = tab > 0;
  UIManager::Open(BuildMenu{isListed ? tab : UsualTab(), isListed ? row->Id : 0});
}

void BuildingListPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_BUILD_UPDATEBYSERVER, MsgDef::MSG_BUILD_NEW}, &BuildingListPanel::OnCityChange);
}

// A new level of the castle, for one, lets more be built.
void BuildingListPanel::OnCityChange() {
  ShowRedPoints();
  RefreshList();
  // The grid reads buildingList through a pointer, so the list must be in its new order first.
  GridBuilding->RefreshData();
}

void BuildingListPanel::ShowRedPoints() {
  constexpr int kRoads = 3;  // and ornaments, of which there is always one more to build
  // Tabs count from 1, the vector from 0.
  for (int tab = 1; tab <= std::ssize(RedPoints); ++tab) {
    RedPoints[tab - 1]->SetNumber(tab == kRoads ? 0 : CityManager::instance().GetBuildingListRedPoint(tab));
  }
}

void BuildingListPanel::Show(const BuildMenu& menu) {
  CityManager& city = CityManager::instance();
  // Keeps the index below within Tabs: 0 becomes 1, and 5 becomes 3.
  showTab = std::clamp(menu.tab, 1, TAB_COUNT);
  ShowRedPoints();
  Tabs[showTab - 1]->SetValue(true);
  city.LastShowBuildingListTab = showTab;
  RefreshList();
  // The grid is given the address of the member, which therefore has to stay in place while the
  // panel lives.
  GridBuilding->CreateScrollView<BuildingListPanelItem>(&buildingList);
  if (menu.rowId > 0) PointAt(menu.rowId);
}

void BuildingListPanel::PointAt(int rowId) {
  constexpr float kFrames = -10;  // until the cards stand
  constexpr int kStrength = 13;
  // Searched in the sorted list, so the index is the card's actual position. A row that isn't in
  // this tab is ignored.
  auto place = std::find(buildingList.begin(), buildingList.end(), rowId);
  if (place == buildingList.end()) return;
  const auto index = static_cast<int>(place - buildingList.begin());
  // The panel can be closed before the delay or the scrolling ends, so both callbacks hold a Ref
  // and test it.
  CoroutineTool::DoActionDelay(kFrames, [panel = Ref<BuildingListPanel>(this), index] {
    if (!panel) return;
    panel->GridBuilding->MoveToIndex(index, kStrength, [panel, index] {
      SceneObject* card = panel ? panel->GridBuilding->GetIndexTr(index) : nullptr;
      if (card) GuidePanel::ShowGuid(card, true);
    });
  });
}

// What can be built comes first.
void BuildingListPanel::RefreshList() {
  buildingList = CityManager::GetBuildingListByTab(showTab);
  std::sort(buildingList.begin(), buildingList.end());
  // Stable, so both groups keep their order by id: 10, 20, 30 with 10 at its limit becomes 20, 30,
  // 10.
  std::stable_partition(buildingList.begin(), buildingList.end(), CanBuildMore);
}

void BuildingListPanel::BtnPageClick(const std::string& pageIndex) {
  // Text that is no number counts as the current tab, so nothing happens.
  const int tab = Text::Parse<int>(pageIndex).value_or(showTab);
  if (tab == showTab) return;
  showTab = CityManager::instance().LastShowBuildingListTab = tab;
  RefreshList();
  // The new tab starts at its top, not where the former one was scrolled to.
  GridBuilding->ResetToBegin();
}

// ---- a card

void BuildingListPanelItem::OnCreate() {
  // These messages change what the player can afford, not the counts, so RefreshUI works with
  // those that Show took.
  Refresher::On(this, {MsgDef::MSG_USERRESOURCE_UPDATE, MsgDef::MSG_USERITEM_UPDATE},
                &BuildingListPanelItem::RefreshUI);
}

void BuildingListPanelItem::Show(const int& id) {
  // Keeps the former row for the comparison below: a card refreshed with the same building doesn't
  // drop in again.
  const ConfBuilding::Item* before = std::exchange(data, CityManager::GetBuildData(id));
  if (!data) return;
  const CityManager& city = CityManager::instance();
  curCount = city.GetBuildingCountByType(data->BuildingType);
  maxCount = city.GetAllowBuildCountByType(data->BuildingType);
  RefreshUI();
  Bg->object->SetName(Concat("buildtype_", data->BuildingType));
  if (data != before) DropIn();
}

void BuildingListPanelItem::DropIn() {
  SceneObject* card = Bg->object;
  // Pending layout is settled first, because the place read below is the one to which the card
  // returns.
  Widget::ArrangePending();
  // Without this, a place in the middle of the drop would be taken for the resting place.
  Tween::CompleteAll(card);  // filled again while it still drops
  const float rest = card->LocalPosition().y;
  card->SetLocalPosition(card->LocalPosition() + Vector3(0, 30));
  // With a rest at 100, the card starts at 130, passes to 95 and settles at 100.
  Sequence()
      .Append(Tween::MoveLocalAxis(card, Tween::Y, rest - 5, 0.16f))
      .Append(Tween::MoveLocalAxis(card, Tween::Y, rest, 0.08f))
      .Play();
}

void BuildingListPanelItem::RefreshUI() {
  if (!data) return;
  const bool canBuild = curCount < maxCount;
  TrUnlock->SetActive(canBuild);
  TrLock->SetActive(!canBuild);
  LabName->SetText(Language::GetLang(data->Name));
  LabDes->SetText(Language::GetLang(data->Desc));
  Icon->SetSprite(ModelSprites::Of(data->Model));
  Icon->SetGrey(!canBuild);
  canBuild ? ShowCost() : ShowLock();
}

void BuildingListPanelItem::ShowCost() {
  LabTime->SetText(TimeUtils::GetTimeDesc(CityManager::GetBuildTime(*data)));
  LabBuilt->SetText(Concat(curCount, "/", maxCount));
  // The building itself may be owned as an item, under the same id as its row. Then no resources
  // are listed.
  const int owned = UserResource::instance().GetItemAmout(data->Id);
  Lab_havedItem->SetActive(owned > 0);
  Lab_havedItem->SetText(Text::Format(Language::GetLang("bag_tip_haved_1"), owned));
  // Comes before the early return, so that no costs remain from an earlier filling.
  UiUtils::Clear(GridRes->object);
  if (owned > 0) return;
  for (auto [resource, amount] : CityManager::GetBuildingCostResource(data->CostResource)) {
    SceneObject* cell = PrefabRes->Copy(GridRes->object);
    cell->SetActive(true);
    cell->Child("Icon")->Get<Image>()->SetSprite(RewardIds::GetResourceIconByType(resource));
    auto* number = cell->Child("LabNum")->Get<Label>();
    number->SetText(NumberUtils::GetNumberFormatKMBT(amount));
    // Having exactly the amount is enough: 500 of 500 is not marked.
    const bool isShort = UserResource::instance().GetResourceByType(resource) < amount;
    number->SetColor(isShort ? Theme::kWarning : Theme::kText);
  }
  GridRes->Reposition();
}

void BuildingListPanelItem::ShowLock() {
  const int castle = CityManager::instance().GetNeedCastleLevelByType(data->BuildingType);
  // A limit of 2 with no castle level to raise it is final. With a level of 8 the third text names
  // 8, and with a limit of 0 the first text does.
  const bool isOver = maxCount > 0 && castle < 1;  // there will never be more
  LabLock->SetColor(isOver ? Color{202 / 255.0f, 75 / 255.0f, 75 / 255.0f, 1} : Color());
  LabLock->SetText(
      isOver ? Language::GetLang("buildingList_tip_2")
             : Text::Format(Language::GetLang(maxCount == 0 ? "buildingList_tip_1" : "buildingList_tip_3"),
                            castle));
}

void BuildingListPanelItem::Click() {
  // Locked cards can be clicked too, so the limit is checked here as well. Without a home map
  // there is nowhere to place the building.
  if (!data || curCount >= maxCount || !HomeMap::instance) return;
  HomeMap::instance->NewBuild(data->Id);
  UIManager::instance().CloseUI(UIConst::buildingListPanel);
}
