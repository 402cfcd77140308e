// One bookmark in the list, and the way to its place.
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/chat/ChatManager.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/bookmarks/Collect.h"
#include "world/panels/bookmarks/CollectPanel.h"
#include "world/panels/bookmarks/WorldMapCollectPanel.h"
#include "world/points/WorldMapPoints.h"

REGISTER_COMPONENT(CollectItem)

namespace {

// Shows what can be done at a tile that the camera flies to. What stands there is asked for on the way, and
// the player may have gone on before the answer is there.
Routine ShowPlace(Vector2Int tile, Vector2Int focus) {
  constexpr float kFlight = 0.35f, kPause = 0.05f;
  constexpr int kTries = 100;
  co_await Seconds(kFlight);
  // Waits up to 100 times 0.05 seconds, so about 5 seconds after the flight, and stops as soon as
  // the tile is known.
  for (int i = 0; i < kTries && !WorldMapPoints::instance().IsKnown(tile.x, tile.y); ++i) {
    co_await Seconds(kPause);
  }
  // Looked up after the waiting and not before, as the map may have been left meanwhile.
  WorldMapCamera* camera = WorldMapCamera::Instance;
  WorldMapTerrain* terrain = WorldMapTerrain::Instance;
  // Another focus means that the player has moved the map on, and buttons popping up would disturb
  // him.
  if (!camera || !terrain || camera->GetFocusPoint() != focus) co_return;
  // The loop also ends when its tries run out, so whether the tile is known must be asked again.
  if (!UIManager::instance().CanDragMap() || !WorldMapPoints::instance().IsKnown(tile.x, tile.y)) co_return;
  const GridClickInfo found = terrain->GetGridInfo(tile.x, tile.y);
  UIManager::instance().OpenUI(UIConst::worldMapInfoPanel, {found});
  // The marks follow the panel, whose OnShow resets the target effect. Empty ground counts as
  // width 0 and gets none.
  const int width = found.pointMsg ? found.pointMsg->width() : 0;
  if (width == 4) camera->ChangeTargetPosPrefabPosByFour(tile.x, tile.y);
  if (width == 2) camera->ChangeTargetPosPrefabPosByTwo(tile.x, tile.y);
  if (width == 1) camera->ChangeTargetPosPrefabPos(tile.x, tile.y);
}

}  // namespace

void CollectItem::Show(const PBPointCollectUIItem& row) {
  point = row.Data;
  curSelect->SetValue(row.seled);
  nameLabel->SetText(point->title());
  posLabel->SetText(Text::Format("[u]K:{0:d} X:{1:d} Y:{2:d}", point->k(), point->x(), point->y()));
  static constexpr const char* kSigns[] = {"blueIcon", "coordinateIcon", "redIcon"};
  const int kind = point->type();
  // Types start at 1 and the signs at 0, so type 3 shows "redIcon". Any other type leaves the
  // picture as it was.
  if (kind >= 1 && kind <= std::ssize(kSigns)) head->SetSprite(kSigns[kind - 1]);
}

void CollectItem::OnToggleClick() {
  // The panel gets the row's index with the new value; Show takes the state back from the row's
  // data.
  if (auto* panel = handleUI<CollectPanel>()) panel->Select(m_index, curSelect->Value());
}

void CollectItem::OnBtnGotoClick() {
  WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!camera) return;
  WorldServerList& kingdoms = WorldMap::instance().worldServerlist;
  // The player's own kingdom needs no check; another must be open, or he is told and the list
  // stays.
  if (!WorldServerList::IsMyMap(point->k()) && !kingdoms.IsServerIdOpened(point->k())) {
    return UIManager::Tell("change_pos_panel_tips1");
  }
  const Vector2Int offset = kingdoms.GetMapOffset(point->k());
  const Vector2Int corner{offset.x * WorldMapDef::WorldMapSize.x, offset.y * WorldMapDef::WorldMapSize.y};
  Vector2Int place{point->x(), point->y()};
  // Taken before the throne's place is changed below: the point is looked up where the bookmark
  // says, though the camera looks elsewhere.
  const Vector2Int tile{corner.x + place.x, corner.y + place.y};
  // The throne is kept under the server's position, while the camera is sent to the tile beside
  // its position on the map.
  if (place == WorldMapDef::WorldThronePosByServer) {
    place = {WorldMapDef::WorldThronePos.x - 1, WorldMapDef::WorldThronePos.y};
  }
  // The camera takes coordinates within the kingdom, the routine takes them on the plane of all
  // kingdoms. Were a kingdom 1000 tiles wide, x 30 at offset 1 would be 1030 there.
  camera->LocatePosByAnim(static_cast<float>(place.x), static_cast<float>(place.y), point->k());
  // Runs on the camera because the list, and this row with it, closes on the next line. The focus
  // must be the spot flown to, or ShowPlace gives up.
  camera->StartRoutine(ShowPlace(tile, {corner.x + place.x, corner.y + place.y}));
  UIManager::instance().CloseUI(UIConst::collectPanel);
}

void CollectItem::OnBtnEditorClick() {
  UIManager::Open(PlaceToKeep{.bookmark = point});
}

void CollectItem::OnBtnShareClick() {
  ChatManager::instance().ShareBookMarks(point->k(), point->x(), point->y());
}

void CollectItem::OnBtnDelClick() {
  ConfirmPanel::OpenConfirmPanel(
      [bookmark = point] {
        pb::WorldCollectDeleteReq request;
        *request.add_points() = *bookmark;
        Collect::instance().SendCollectDel(request);
      },
      Language::GetLang("collect_del_title"), Language::GetLang("collect_del_des"));
}
