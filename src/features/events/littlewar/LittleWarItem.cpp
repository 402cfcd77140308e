/*
 * Fills a tower's row from two sources: the server tells the tile and the alliance, and the world
 * building table gives the name, icon and bonus found by that tile. Fill pairs rows with towers by
 * position, and SetData keeps the tile so that a later click can take the player there.
 */
#include "features/events/littlewar/LittleWarItem.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/Cells.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/UserBuff.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/AllianceMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/Travel.h"

REGISTER_COMPONENT(LittleWarItem)

void LittleWarItem::SetData(const pb::KingWarTowerOccupy& tower) {
  x = tower.point().x();
  y = tower.point().y();
  // The table is searched by position written as text, so x 500 and y 498 give "500,498". The same
  // text stands in for the name when no building is found.
  const std::string place = Concat(x, ',', y);
  const auto* row = ConfigLoader::Get<ConfWorldBuilding>().dict.First<&ConfWorldBuilding::Item::Position>(
      std::string_view(place));
  label_name->SetText(row ? Language::GetLang(row->Name) : place);
  icon->SetActive(row != nullptr);
  if (row) icon->InitWorldBuildingIcon(x, y);
  // The first list of the buff cell must hold two numbers for GetBuffContent. A missing building
  // or a shorter list empties the label, since the row may still show the bonus of an earlier
  // tower.
  const auto buffs = NumberLists(row ? row->Buff : "");
  if (!buffs.empty() && buffs[0].size() > 1) {
    const UserBuff::Content buff = UserBuff::GetBuffContent(buffs[0][0], buffs[0][1], true, true);
    label_bonus->SetText(Text::Format(Language::GetLang("common_caption"),
                                      Language::GetLang("little_war_lab2"),
                                      Concat(buff.name, "[aee75c] ", buff.value)));
  } else {
    label_bonus->SetText("");
  }
  label_alliance_name->SetActive(tower.has_alliance());
  label_alliance_name->SetText(
      Text::Format(Language::GetLang(tower.isoccupyed() ? "little_war_lab1" : "little_war_lab6"),
                   UiUtils::NameOf(tower.alliance())));
}

void LittleWarItem::Fill(const std::vector<LittleWarItem*>& rows, const pb::KingWarActivityUIResp& round) {
  // Towers beyond the number of rows are not shown.
  for (int i = 0; i < std::ssize(rows); ++i) {
    const bool isThere = i < round.alliances_size();
    rows[i]->SetActive(isThere);
    if (isThere) rows[i]->SetData(round.alliances(i));
  }
}

void LittleWarItem::OnClickGoTo() {
  // Both are 0 until SetData has run, so there is nowhere to go yet.
  if (x == 0 && y == 0) return;
  // Copied first, so that the journey does not depend on this row once its panel is closed.
  const int tileX = x, tileY = y;
  UIManager::instance().CloseUI(UIConst::littleWarFortresses);
  UIManager::instance().CloseUI(UIConst::activityMainPanel);
  Travel::ToTile(tileX, tileY);
}
