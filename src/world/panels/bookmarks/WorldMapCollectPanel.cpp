#include "world/panels/bookmarks/WorldMapCollectPanel.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/ThroneTower.h"
#include "world/WorldServerList.h"
#include "world/bookmarks/Collect.h"

REGISTER_COMPONENT(WorldMapCollectPanel)

namespace {

using Point = pb::WorldPointMsg;

constexpr struct {
  int pointType;
  const char* title;
} kTitles[] = {
    {Point::NONE, "collect_input_value1"},
    {Point::RALLY_BOSS, "worldmap_collect_camp_name"},
    {Point::ALLIANCE_TOWER, "alliance_fort_name"},
    {Point::ALLIANCE_FLAG, "alliance_btn_alliance_flag"},
    {Point::ALLIANCE_RESOURCE_FOOD, "alliance_resource_name"},
    {Point::ALLIANCE_RESOURCE_WOOD, "alliance_resource_name"},
    {Point::ALLIANCE_RESOURCE_STONE, "alliance_resource_name"},
    {Point::ALLIANCE_RESOURCE_ORE, "alliance_resource_name"},
    {Point::ALLIANCE_DEPOT, "alliance_depot_name"},
    {Point::ALLIANCE_HOSPITAL, "alliance_building_hospital"},
};

}  // namespace

void WorldMapCollectPanel::Show(const PlaceToKeep& asked) {
  const GridClickInfo& tile = asked.tile;
  curType = 1;
  if (const auto& bookmark = asked.bookmark) {
    kingdom = bookmark->k();
    place = {bookmark->x(), bookmark->y()};
    if (bookmark->type() >= 1 && bookmark->type() <= std::ssize(toggles)) curType = bookmark->type();
    inputLabel->SetText(bookmark->title());
    popup->SetTitle(Language::GetLang("collect_panel_edit_title"));
    btnLabel->SetText(Language::GetLang("collect_panel_save_btn"));
  } else {
    kingdom = tile.k;
    place = tile.pointMsg ? Vector2Int{tile.pointMsg->point().x(), tile.pointMsg->point().y()}
                          : Vector2Int{tile.x, tile.y};
    place = WorldServerList::ResizeToMapPos(place.x, place.y);
    SuggestTitle(tile);
    popup->SetTitle(Language::GetLang("collect_add_title"));
    btnLabel->SetText(Language::GetLang("collect_add"));
  }
  infoLabel->SetText(Text::Format(Language::GetLang("collect_pos_k_x_y"), kingdom, place.x, place.y));
  ShowKind();
}

void WorldMapCollectPanel::SuggestTitle(const GridClickInfo& tile) {
  const int type = tile.pointMsg ? tile.pointMsg->pointtype() : Point::NONE;
  if (type == Point::PLAYER_CITY) {
    inputLabel->SetText(tile.pointMsg->owner().name());
  } else if (type == Point::RESOURCE) {
    auto* row = ConfigLoader::Row<ConfMapResource>(tile.pointMsg->resourceid());
    if (row) inputLabel->SetText(Language::GetLang(row->Name));
  } else if (type == Point::DARKNESS) {
    if (auto* tower = ThroneTower::At(tile)) inputLabel->SetText(Language::GetLang(tower->name));
  }
  for (auto& known : kTitles) {
    if (known.pointType == type) inputLabel->SetText(Language::GetLang(known.title));
  }
}

void WorldMapCollectPanel::ShowKind() {
  for (int i = 0; i < std::ssize(toggles); ++i) toggles[i]->SetValue(i + 1 == curType);
}

void WorldMapCollectPanel::SetCurrentKind(const std::string& kind) {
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
  Collect::instance().SendCollectAdd(bookmark);  // the server knows one by its place, so this changes it too
  CloseSelf();
}
