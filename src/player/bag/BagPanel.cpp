/*
 * Shows the owned items by tab, with details of the selected one and a bar for how many to use.
 * ShowItems and RefreshData both rebuild the id list from UserResource, then the tab numbers, the
 * selection, the detail and the grid. Cells report a tap through Select, and UseItem hands the
 * selected id and the bar's value to UseFromBag. The marks for new items live in UserResource, so
 * the badge, the tabs and the cells read the same state.
 */
#include "player/bag/BagPanel.h"

#include <algorithm>

#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "hud/HudEntry.h"
#include "player/BuffDef.h"
#include "player/UserResource.h"
#include "player/bag/UseFromBag.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(BagPanel)
REGISTER_COMPONENT(BagItem)

namespace {

constexpr int kTabs = 5;  // the first lists everything, the others the types 1 to 4

// Items without a table row or with an amount of 0 are on no tab. The first tab takes only types
// below kTabs, so an item of type 5 is neither listed nor counted as new.
bool IsOnTab(const UserItem& item, int tab) {
  auto* row = item.ItemData();
  return row && item.ItemAmout != 0 && (tab == 0 ? row->BagType < kTabs : row->BagType == tab);
}

const HudEntry bag{{
    .name = "BtnBag",
    .order = 20,
    .icon = "bag",
    .caption = "main_btn_4",
    .open =
        [] {
          if (HomeMap::instance && HomeMap::instance->IsPlacing()) HomeMap::instance->ClearOnBuilding();
          UIManager::instance().OpenUI(UIConst::bagPanel);
        },
    .badge = [] { return BagPanel::CountNew(); },
    .isInTotal = true,
    .changedBy = {MsgDef::MSG_USERITEM_UPDATE},
}};

}  // namespace

int64_t BagPanel::CountNew(int bagType) {
  int64_t count = 0;
  for (auto& [id, item] : UserResource::instance().Items()) {
    if (item.NewAdd && IsOnTab(item, bagType)) ++count;
  }
  return count;
}

void BagPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &BagPanel::RefreshData);
  bagGrid->CreateScrollView<BagItem>(&items);
}

void BagPanel::OnShow(const Args&) {
  items.clear();
  // With -1, the first ShowItems isn't taken for a repeat of the current tab, even for tab 0.
  // Until then RefreshData does nothing.
  shownTab = -1;
  std::vector<BaseTabNewData> tabs;
  for (const char* key : {"collect_all_btn", "bag_tap_1", "bag_tap_2", "bag_tap_3", "bag_tap_4"}) {
    tabs.push_back({Language::GetLang(key)});
  }
  baseTab->InitTab(
      "icon_title_bag", Language::GetLang("main_btn_4"), tabs, 0, [this](int tab) { ShowItems(tab); },
      [this] { CloseSelf(); });

  constexpr float kFrom = 300;
  Widget::ArrangePending();
  // A slide still running from an earlier opening is completed before the position is read;
  // otherwise a place halfway would become the resting place. If that is at x = 40, the panel
  // starts at 340 and moves back to 40.
  Tween::CompleteAll(tweenTr);
  const Vector3 place = tweenTr->LocalPosition();
  tweenTr->SetLocalPosition(place + Vector3(kFrom, 0));
  Tween::MoveLocalAxis(tweenTr, Tween::X, place.x, UiUtils::tweenTime).Play();
}

// The main screen's badge follows.
void BagPanel::OnDisable() {
  BasePanel::OnDisable();
  // The marks must go before the message is sent, because the badge is counted from them.
  ForgetNew();
  Dispatcher::Send(MsgDef::MSG_USERITEM_UPDATE);
}

void BagPanel::ForgetNew() {
  for (int id : items) {
    if (auto* item = UserResource::instance().Items().TryGetValue(id)) item->NewAdd = false;
  }
}

void BagPanel::ShowNewOnTabs() {
  for (int tab = 0; tab < kTabs; ++tab) baseTab->ShowNumber(tab, CountNew(tab));
}

void BagPanel::ListItems() {
  items.clear();
  for (auto& [id, item] : UserResource::instance().Items()) {
    if (IsOnTab(item, shownTab)) items.push_back(id);
  }
  // Items of equal Rank keep the order in which they were collected. The row can be read without a
  // check because IsOnTab let in only items that have one.
  std::ranges::stable_sort(items, {}, [](int id) { return UserResource::GetItemData(id)->Rank; });
  noItems->SetActive(items.empty());
  itemDetail->SetActive(!items.empty());
}

void BagPanel::ShowItems(int tab) {
  if (tab == shownTab) return;
  // At this point the list still holds the tab being left, so its marks are the ones removed.
  // After ListItems, the new tab would lose its marks before its cells could show them.
  ForgetNew();
  shownTab = tab;
  ListItems();
  ShowNewOnTabs();
  selected = items.empty() ? 0 : items[0];
  // Emptying this makes ShowItemDetail draw again, and reset the bar, even if the same item is
  // selected with the same amount.
  shown = {};
  ShowItemDetail();
  bagGrid->ResetToBegin();
}

// After the last of an item the one that takes its place is selected.
void BagPanel::RefreshData() {
  if (shownTab < 0) return;
  // The position is taken from the old list, before it is rebuilt. If 8 is selected in 7, 8, 9 and
  // runs out, position 1 now holds 9. If 9 runs out instead, position 2 is limited to 1 and 8 is
  // selected.
  const auto place = std::ranges::find(items, selected) - items.begin();
  ForgetNew();
  ListItems();
  ShowNewOnTabs();
  if (std::ranges::count(items, selected) == 0) {
    const auto last = std::ssize(items) - 1;
    selected = last < 0 ? 0 : items[std::min(place, last)];
  }
  ShowItemDetail();
  bagGrid->RefreshData();
}

void BagPanel::Select(int id) {
  // This comes before the early return because SelItem may just have removed a mark, even on the
  // item that is already selected.
  ShowNewOnTabs();
  if (id == selected) return;
  selected = id;
  ShowItemDetail();
  bagGrid->RefreshData();
}

void BagPanel::ShowItemDetail() {
  auto* row = UserResource::GetItemData(selected);
  const int owned = UserResource::instance().GetItemAmout(selected);
  // A count that the player has chosen stays while other items change.
  if (!row || (selected == shown.ItemID && owned == shown.ItemAmout)) return;
  // The exchange stores the new pair and returns the old one, so the input is dropped when the
  // item changes but not when only its amount does.
  if (std::exchange(shown, {selected, owned}).ItemID != selected) Input::Drop(useRow);
  selItemIcon->InitItem(selected, -1);
  selItemName->SetText(RewardIds::GetItemNameById(selected));
  selItemName->SetColor(RewardIds::GetItemColorByQuality(row->Quality));
  selItemDes->SetText(RewardIds::GetItemDesByID(selected));
  havedtemValue->SetText(Text::Format(Language::GetLang("bag_tip_haved_1"), owned));

  const bool isUsable = row->Usage == 1;
  canbatchuse->SetActive(isUsable && row->Batch == 1 && row->KeyId == 0);
  baseBar->SetActive(isUsable && row->Batch != 0);
  btnMax->SetActive(isUsable && row->Batch != 0);
  // The upper end never falls below 1, the bar's lower end.
  baseBar->Init(1, std::max(owned, 1), 1, nullptr);
  useRow->SetActive(isUsable);
  const std::vector<int> effect = NumberList(row->EffectBuff);
  const bool isRecipe = !effect.empty() && effect[0] == BuffDef::USERITEM_COMPOSE;
  btnUseLabel->SetText(Language::GetLang(isRecipe ? "girl_panel_39" : "queueSpeedUp_4"));
}

void BagPanel::MaxNum() {
  const int owned = UserResource::instance().GetItemAmout(selected);
  // Acts as a switch: with 12 owned and the bar at 5 it goes to 12, and the next press brings it
  // back to 1.
  baseBar->SetValue(baseBar->GetValue() < owned ? owned : 1);
}

void BagPanel::UseItem() {
  UseFromBag::Use(selected, static_cast<int>(baseBar->GetValue()));
}

// ---- a cell

void BagItem::Show(const int& id) {
  const UserItem* owned = UserResource::instance().Items().TryGetValue(id);
  if (!owned) return;
  item->InitItem(*owned);
  object->SetName(std::to_string(id));
  newAdd->SetActive(owned->NewAdd);
  auto* panel = handleUI<BagPanel>();
  item->Sel(panel && panel->IsSelected(id));
}

void BagItem::SelItem() {
  if (!IsIndexExit()) return;
  const int id = m_datas.At<int>(m_index);
  if (auto* owned = UserResource::instance().Items().TryGetValue(id)) owned->NewAdd = false;
  newAdd->SetActive(false);
  if (auto* panel = handleUI<BagPanel>()) panel->Select(id);
}
