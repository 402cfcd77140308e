/*
 * Two small parts for places on the world map. WorldPointIcon finds a sprite name for each sort of
 * place, mostly from a column of a table, and hands it to Show, which draws it on one of two
 * images. WorldPosSkip keeps a position, and a tap on it closes the current screen and asks the
 * main panel to go there.
 */
#include "player/widgets/WorldPointIcon.h"

#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "data/tables/AllianceTables.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "engine/values/Log.h"
#include "engine/widgets/Collider.h"
#include "features/throne/war/ThroneTower.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(WorldPointIcon)
REGISTER_COMPONENT(WorldPosSkip)

namespace {

// The text in a column of a row; empty when there is no such row.
template<class Table, auto column>
std::string_view IconOf(int id) {
  // The column is a pointer to a member given as a template argument, so one function serves
  // different tables.
  auto* row = ConfigLoader::Row<Table>(id);
  return row ? row->*column : std::string_view();
}

}  // namespace

void WorldPointIcon::Show(Image& shown, std::string_view name) {
  // Switches the other image off, so that a castle drawn on sprite2D and a sign on Sprite don't
  // lie over each other. An empty name still switches the image on, but sets no new sprite.
  for (Image* image : {Sprite, sprite2D}) image->SetActive(image == &shown);
  if (!name.empty()) shown.SetSprite(std::string(name));
}

void WorldPointIcon::InitCastleIcon(int castleLevel, int skinGroupId) {
  // A skin group goes before the level. Without one, the level picks the castle's own look, which
  // is drawn on the other image.
  if (skinGroupId != 0) {
    Show(*Sprite, IconOf<ConfPlayerSkinGroup, &ConfPlayerSkinGroup::Item::Icon>(skinGroupId));
  } else {
    Show(*sprite2D,
         IconOf<ConfCastleSkin, &ConfCastleSkin::Item::Texture>(Looks::GetCastleSkinId(castleLevel)));
  }
}

void WorldPointIcon::InitResIcon(int mapResourceType) {
  // Type 3 gives "icon_res_3".
  Show(*Sprite, Concat("icon_res_", mapResourceType));
}

void WorldPointIcon::InitSign(std::string_view sign) {
  Show(*Sprite, sign);
}

void WorldPointIcon::InitAllianceBuildingIcon(int allianceBuildingId) {
  auto name = IconOf<ConfAllianceBuilding, &ConfAllianceBuilding::Item::Icon>(allianceBuildingId);
  if (name.empty()) Log::Warning("???");
  Show(*Sprite, name);
}

void WorldPointIcon::InitWorldBuildingIcon(int x, int y) {
  // The position is passed through KnownTile first, and the lookup uses the tile that this
  // returns.
  const Vector2Int tile = ThroneTower::KnownTile({x, y});
  // Positions are matched as text: tile 10 and 20 looks for "10,20", so a row written with a space
  // or in another form isn't found.
  auto* building = ConfigLoader::Get<ConfWorldBuilding>().dict.First<&ConfWorldBuilding::Item::Position>(
      std::string_view(Concat(tile.x, ",", tile.y)));
  if (!building) Log::Warning("???");
  Show(*Sprite, building ? building->Icon : "");
}

void WorldPointIcon::InitKingBattle() {
  Show(*Sprite, "kingBattle");
}

void WorldPointIcon::InitBarbarian(int id) {
  // This and the two below differ only in the table that holds the SmallIcon.
  Show(*Sprite, IconOf<ConfEventGangMonster, &ConfEventGangMonster::Item::SmallIcon>(id));
}

void WorldPointIcon::InitAllianceBoss(int id) {
  Show(*Sprite, IconOf<ConfEventBossAlliance, &ConfEventBossAlliance::Item::SmallIcon>(id));
}

void WorldPointIcon::InitRookieBoss(int id) {
  Show(*Sprite, IconOf<ConfEventBossNewPlayer, &ConfEventBossNewPlayer::Item::SmallIcon>(id));
}

void WorldPosSkip::SetPos(int x, int y) {
  mX = x;
  mY = y;
  // The collider is added if the object has none, so any object can be made to lead to a place.
  object->GetOrAdd<Collider>()->onClick.Add(this, &WorldPosSkip::OnTapped);
}

void WorldPosSkip::SkipPos() {
  UIManager& ui = UIManager::instance();
  ui.CloseCurBackUI();
  // The screen is closed by now, even if there is no main panel and the position goes unused.
  if (BaseUI* main = ui.GetUI(UIConst::mainPanel)) {
    // The method is called by its name as text, so a change of that name has to be made here by
    // hand too.
    main->object->Call("FocusWorldPoint", {mX, mY, 0, false, true});
  }
}
