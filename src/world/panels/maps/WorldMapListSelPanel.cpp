/*
 * Fills a list with the known kingdoms and lets the player mark, find or visit one. The panel owns
 * the selection: a tapped item reports its number to OnClickItem, the grid refreshes, and each
 * item that is shown again asks the panel whether it is the marked one. Going to a kingdom clears
 * the popups and sends the camera to its throne.
 */
#include "world/panels/maps/WorldMapListSelPanel.h"

#include <algorithm>

#include "data/Language.h"
#include "engine/text/Text.h"
#include "proto/LoginMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"

REGISTER_COMPONENT(WorldMapListSelPanel)
REGISTER_COMPONENT(WorldMapListSelItem)

void WorldMapListSelPanel::OnShow(const Args&) {
  types = WorldMap::instance().worldServerlist.sortedServerInfos;
  selected = 0;
  loopGrid->CreateScrollView<WorldMapListSelItem>(&types);
}

void WorldMapListSelPanel::OnClickItem(int kingdom) {
  selected = kingdom;
  loopGrid->RefreshData();
}

void WorldMapListSelPanel::OnClickSearch() {
  constexpr int kStrength = 8;
  // Text that is no number parses to an empty optional, which equals no serverid, so it ends in
  // the same message as an unknown kingdom.
  const auto wanted = Text::Parse<int>(input->Text());
  auto found = std::ranges::find_if(types, [&](auto& kingdom) { return kingdom->serverid() == wanted; });
  if (found == types.end()) return UIManager::Tell("world_map_search_failed");
  loopGrid->MoveToIndex(static_cast<int>(found - types.begin()), kStrength);
}

void WorldMapListSelItem::Show(const std::shared_ptr<const pb::SeverInfo>& kingdom) {
  serverId = kingdom->serverid();
  text->SetText(Text::Format(Language::GetLang("world_map_state_name"), serverId));
  auto* panel = handleUI<WorldMapListSelPanel>();
  selected->SetActive(panel && panel->Selected() == serverId);
}

void WorldMapListSelItem::OnClick() {
  if (auto* panel = handleUI<WorldMapListSelPanel>()) panel->OnClickItem(serverId);
}

void WorldMapListSelItem::OnClickGoto() {
  // Copied first, since clearing the popups may take this item down along with its panel.
  const int kingdom = serverId;
  UIManager::instance().ClearPopUI();
  constexpr Vector2Int kThrone = WorldMapDef::WorldThronePos;
  if (WorldMapCamera* camera = WorldMapCamera::Instance)
    camera->QuickLocatePoint(kThrone.x, kThrone.y, kingdom);
}
