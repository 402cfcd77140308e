/*
 * Edits one bookmark, new or existing, in a single form. Show fills kingdom, place, kind and title
 * from the given bookmark or else from the tile, and only then draws the toggles and captions,
 * which read those fields. Saving sends the fields to Collect, whose callback closes the panel.
 */
#include "world/panels/bookmarks/WorldMapCollectPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldServerList.h"
#include "world/bookmarks/Collect.h"
#include "world/points/PointName.h"

REGISTER_COMPONENT(WorldMapCollectPanel)

void WorldMapCollectPanel::OnCreate() {
  RefreshOn({Packet(ProtoDef::COLLECT_REP)}, &WorldMapCollectPanel::ShowWhetherKept);
}

void WorldMapCollectPanel::Show(const PlaceToKeep& asked) {
  const GridClickInfo& tile = asked.tile;
  curType = 1;
  if (const auto& bookmark = asked.bookmark) {
    kingdom = bookmark->k();
    place = {bookmark->x(), bookmark->y()};
    // A kind without a toggle falls back to 1: with three toggles, 0 or 4 would open as 1.
    if (bookmark->type() >= 1 && bookmark->type() <= std::ssize(toggles)) curType = bookmark->type();
    inputLabel->SetText(bookmark->title());
  } else {
    kingdom = tile.k;
    place = tile.pointMsg ? Vector2Int{tile.pointMsg->point().x(), tile.pointMsg->point().y()}
                          : Vector2Int{tile.x, tile.y};
    // Only a tile's position is converted. A bookmark is saved from the converted place, so its x
    // and y are used as they are.
    place = WorldServerList::ResizeToMapPos(place.x, place.y);
    inputLabel->SetText(PointName::Of(tile));
  }
  infoLabel->SetText(Text::Format(Language::GetLang("collect_pos_k_x_y"), kingdom, place.x, place.y));
  ShowKind();
  ShowWhetherKept();
}

void WorldMapCollectPanel::ShowWhetherKept() {
  // Asks Collect and not the caller, so a tile that is already bookmarked gets the captions for
  // editing too.
  const bool isKept = Collect::instance().At(kingdom, place) != nullptr;
  popup->SetTitle(Language::GetLang(isKept ? "collect_panel_edit_title" : "collect_add_title"));
  btnLabel->SetText(Language::GetLang(isKept ? "collect_panel_save_btn" : "collect_add"));
}

void WorldMapCollectPanel::ShowKind() {
  for (int i = 0; i < std::ssize(toggles); ++i) toggles[i]->SetValue(i + 1 == curType);
}

void WorldMapCollectPanel::SetCurrentKind(const std::string& kind) {
  // Text that is no number selects kind 1.
  curType = Text::Parse<int>(kind).value_or(1);
  ShowKind();
}

void WorldMapCollectPanel::OnBtnCollectClick() {
  if (inputLabel->Text().empty()) return UIManager::Tell("uilog_7");
  pb::PBPointCollect bookmark;
  bookmark.set_k(kingdom);
  bookmark.set_x(place.x);
  bookmark.set_y(place.y);
  bookmark.set_title(inputLabel->Text());
  bookmark.set_type(curType);
  // The server knows one by its place, so this changes it too.
  Collect::instance().SendCollectAdd(bookmark, {this, [this] { CloseSelf(); }});
}
