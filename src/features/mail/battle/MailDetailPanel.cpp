/*
 * Flattens a battle into one list of rows, attackers before defenders. Add makes the rows of a
 * side, and the list shows each through a MailDetailPlayer, which turns on the parts that its kind
 * needs. Rows only point into the report, and the list gets the address of `rows`, so the panel
 * holds both as members.
 */
#include "features/mail/battle/MailDetailPanel.h"

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"
#include "proto/Report.pb.h"
#include "ui/ModelSprites.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(MailDetailHeroItem)
REGISTER_COMPONENT(MailDetailArmyItem)
REGISTER_COMPONENT(MailDetailPlayer)
REGISTER_COMPONENT(MailDetailPanel)

void MailDetailHeroItem::SetData(const pb::DBReportHeroFightUnit& hero) {
  worldMapHeroItem->InitHero(hero.hero());
  killed->SetText(NumberUtils::GetNumberFormatComma(hero.kill()));
}

void MailDetailArmyItem::SetData(const pb::DBReportFightUnit& unit) {
  auto* row = ConfigLoader::Row<ConfArmy>(unit.id());
  uiName->SetText(row ? WorldMapMarch::GetSoldierName(unit.id()) : "unknown Army");
  armyIcon->SetSprite(row ? ModelSprites::Of(row->Icon) : "");
  uiKilling->SetText(NumberUtils::GetNumberFormatComma(unit.realkill()));
  uiInjured->SetText(NumberUtils::GetNumberFormatComma(unit.hospitaldead()));
  uiKilled->SetText(NumberUtils::GetNumberFormatComma(unit.realdead()));
  uiSurplus->SetText(NumberUtils::GetNumberFormatComma(unit.alive()));
}

// One layout serves the four kinds, so each part is switched on or off here; one left alone could
// stay from a row shown before.
void MailDetailPlayer::Show(const MailDetailRow& row) {
  const bool hasHeroes = row.kind == MailDetailRow::Heroes, isUnit = row.kind == MailDetailRow::Unit;
  head->SetActive(row.kind == MailDetailRow::Player);
  captions->SetActive(row.kind == MailDetailRow::Captions);
  attacker->SetActive(row.isOffensive);
  defender->SetActive(!row.isOffensive);
  uiPlayerName->SetText(row.player->user().name());
  heroRow->SetActive(hasHeroes);
  for (int i = 0; i < std::ssize(heroes); ++i) {
    // For five heroes the second row has first = 3: slots 0 and 1 show heroes 3 and 4, slot 2 is
    // hidden.
    const int hero = row.first + i;
    const bool isThere = hasHeroes && hero < row.player->heros_size();
    heroes[i]->SetActive(isThere);
    if (isThere) heroes[i]->SetData(row.player->heros(hero));
  }
  army->SetActive(isUnit);
  if (isUnit) army->SetData(row.player->armys(row.first));
}

void MailDetailPanel::Show(const BattleDetails& details) {
  report = details.report;
  rows.clear();
  Add(report->pvpreport().attacker(), true);
  Add(report->pvpreport().defender(), false);
  players->CreateScrollView<MailDetailPlayer>(&rows);
}

void MailDetailPanel::Add(const pb::DBReportMarch& side, bool isOffensive) {
  using Row = MailDetailRow;
  // Follows the order of MailDetailRow::Kind, so a new kind needs its height at the same place.
  constexpr int kHeights[] = {60, 176, 38, 76};  // by kind, as the layout has them
  auto add = [&](const pb::DBReportJoiner& player, Row::Kind kind, int first = 0) {
    Row row;
    row.Height = kHeights[kind];
    row.kind = kind;
    row.player = &player;
    row.isOffensive = isOffensive;
    row.first = first;
    rows.push_back(row);
  };
  // Four heroes and two units give Player, Heroes from 0, Heroes from 3, Captions, Unit 0 and Unit
  // 1: six rows, 602 high together.
  for (const pb::DBReportJoiner& player : side.joiners()) {
    add(player, Row::Player);
    for (int hero = 0; hero < player.heros_size(); hero += MailDetailPlayer::kHeroes)
      add(player, Row::Heroes, hero);
    if (player.armys_size() > 0) add(player, Row::Captions);
    for (int unit = 0; unit < player.armys_size(); ++unit) add(player, Row::Unit, unit);
  }
}
