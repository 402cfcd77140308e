/*
 * Shows the player's bookmarks by kind, deletes the ticked ones in one request and leads to a
 * typed tile. The HUD entry asks the server for the list and opens the panel; each COLLECT_REP
 * packet then rebuilds it. Points holds the filtered rows with their ticks, and the grid, the
 * captions and the delete request are all drawn from it. After a tick changes, CalCurSelectNum has
 * to run so that count, button and toggle agree with the rows.
 */
#include "world/panels/bookmarks/CollectPanel.h"

#include <algorithm>
#include <set>

#include "data/Language.h"
#include "engine/text/Text.h"
#include "hud/HudEntry.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/bookmarks/Collect.h"

REGISTER_COMPONENT(CollectPanel)
REGISTER_COMPONENT(WorldMapStateListItem)

namespace {

const HudEntry bookmarks{{
    .name = "BtnCollect",
    .place = HudPlace::Map,
    .order = 30,
    .icon = "star",
    .caption = "collect_title",
    .open =
        [] {
          // The panel doesn't wait for the answer: it first shows what Collect already holds, and
          // the packet redraws it.
          Collect::instance().SendCollectRep();
          UIManager::instance().OpenUI(UIConst::collectPanel);
        },
    .changedBy = {},
}};

}  // namespace

void CollectPanel::OnCreate() {
  RefreshOn({Packet(ProtoDef::COLLECT_REP)}, &CollectPanel::ShowList);
}

void CollectPanel::OnShow(const Args&) {
  std::vector<BaseSimpleTabItemData> tabs;
  // The order matters, as a tab's index is the kind given to ShowKind: 0 for all, 1 to 3 compared
  // with the bookmark's type.
  for (const char* key : {"collect_kind_0", "collect_kind_1", "collect_kind_2", "collect_kind_3"}) {
    tabs.push_back({Language::GetLang(key)});
  }
  kinds->InitTab(tabs, 0, [this](int kind) { ShowKind(kind); });
  ShowKind(0);  // the list may be another one now

  const WorldServerList& kingdoms = WorldMap::instance().worldServerlist;
  Vector2Int focus;
  if (WorldMapCamera* camera = WorldMapCamera::Instance) focus = camera->GetFocusPoint();
  focus = WorldServerList::ResizeToMapPos(focus.x, focus.y);
  inputX->SetText(std::to_string(focus.x));
  inputY->SetText(std::to_string(focus.y));
  inputK->SetText(std::to_string(kingdoms.curFocusId));
  OpenKingdoms(false);
}

// The server's list may come while the player is choosing.
void CollectPanel::ShowKind(int kind) {
  // Kingdom, x and y identify a bookmark across a rebuild, because each rebuild makes new Data
  // pointers. One ticked at (5, 100, 200) stays ticked even if its title has changed.
  auto tileOf = [](const pb::PBPointCollect& point) { return std::tuple(point.k(), point.x(), point.y()); };
  // Must be gathered before Points is cleared. Only rows on show are looked at, so a tick is lost
  // when its row is filtered out by another tab.
  std::set<std::tuple<int, int, int>> chosen;
  for (const PBPointCollectUIItem& row : Points) {
    if (row.seled) chosen.insert(tileOf(*row.Data));
  }
  Points.clear();
  for (const pb::PBPointCollect& bookmark : Collect::instance().GetCollectList()) {
    if (kind != 0 && bookmark.type() != kind) continue;
    Points.push_back(
        {std::make_shared<const pb::PBPointCollect>(bookmark), chosen.contains(tileOf(bookmark))});
  }
  // The grid gets the address of Points, not a copy, which is why the rows live in a member.
  loopGrid->CreateScrollView<CollectItem>(&Points);
  CalCurSelectNum();
}

// ---- those to delete

void CollectPanel::CalCurSelectNum() {
  count = static_cast<int>(std::ranges::count(Points, true, &PBPointCollectUIItem::seled));
  const std::string caption = Language::GetLang("mail_btn_5");
  delLabel->SetText(count > 0 ? Text::Format("{0} ({1})", caption, count) : caption);
  deleteBtn->SetUsable(count > 0);
  // On for 3 of 3, off for 2 of 3; the test for count > 0 keeps it off when the list is empty,
  // where 0 equals 0.
  selectToggle->SetValue(count > 0 && count == std::ssize(Points));
  noCollectLabel->SetActive(Points.empty());
}

void CollectPanel::Select(int row, bool isSelected) {
  // With four rows only 0 to 3 are taken; any other index is ignored.
  if (row < 0 || row >= std::ssize(Points)) return;
  Points[static_cast<size_t>(row)].seled = isSelected;
  CalCurSelectNum();
}

void CollectPanel::OnSelelctAllClick() {
  for (PBPointCollectUIItem& row : Points) row.seled = selectToggle->Value();
  // The ticks were changed in the rows, behind the cells' backs, so the cells must be drawn again.
  loopGrid->RefreshData();
  CalCurSelectNum();
}

void CollectPanel::OnDeleteClick() {
  // The callback holds a Ref and tests it, as the panel may be gone by the time the player
  // confirms. What is deleted is decided then, from the ticks of that moment.
  ConfirmPanel::OpenConfirmPanel(
      [panel = Ref<CollectPanel>(this)] {
        if (panel) panel->DeleteFun();
      },
      Language::GetLang("mail_btn_5"), Language::GetLang("collect_delete_describe"));
}

void CollectPanel::DeleteFun() {
  pb::WorldCollectDeleteReq request;
  for (const PBPointCollectUIItem& row : Points) {
    if (row.seled) *request.add_points() = *row.Data;
  }
  // Rows aren't taken out here; they leave Points only when ShowKind rebuilds it.
  if (request.points_size() > 0) Collect::instance().SendCollectDel(request);
}

// ---- to any tile

void CollectPanel::OpenKingdoms(bool isOpen) {
  stateList->SetActive(isOpen);
  // A y scale of -1 turns the button upside down while the list is closed.
  stateBtn->SetLocalScale({1, isOpen ? 1.0f : -1.0f, 1});
  if (!isOpen) return;
  types = WorldMap::instance().worldServerlist.sortedServerInfos;
  loopGridState->CreateScrollView<WorldMapStateListItem>(&types);
}

void CollectPanel::UpdateStateName(int kingdom) {
  inputK->SetText(std::to_string(kingdom));
  OpenKingdoms(false);
}

void CollectPanel::BtnSearchClick() {
  // If the typed values lead nowhere, the panel stays open with them.
  if (Travel::ToTypedTile(inputX->Text(), inputY->Text(), inputK->Text())) CloseSelf();
}

void WorldMapStateListItem::Show(const std::shared_ptr<const pb::SeverInfo>& kingdom) {
  serverId = kingdom->serverid();
  text->SetText(Text::Format(Language::GetLang("world_map_state_name"), serverId));
}

void WorldMapStateListItem::OnClick() {
  if (auto* panel = handleUI<CollectPanel>()) panel->UpdateStateName(serverId);
}
