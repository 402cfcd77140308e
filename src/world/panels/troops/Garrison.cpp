/*
 * Turns a scout report into list rows and troop totals. Players without a march are left out;
 * those whose march isn't encamped get a row but don't count towards members, soldiers or load.
 * OfferPlace is a separate step after construction, because it needs the final hasPlayer and its
 * row has to follow the sorted ones.
 */
#include "world/panels/troops/Garrison.h"

#include <algorithm>

#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"
#include "player/PlayerInfo.h"
#include "proto/Report.pb.h"

namespace {

int64_t LoadOf(const pb::ArmyInfo& troops) {
  int64_t load = 0;
  for (const pb::ArmyMsg& army : troops.armymsgs()) {
    auto* soldier = ConfigLoader::Row<ConfArmy>(army.armyid());
    // Widened before the multiplication, so that the product is worked out in 64 bits; ids without
    // a ConfArmy row add nothing.
    if (soldier) load += int64_t{soldier->Load} * army.armynum();
  }
  return load;
}

}  // namespace

Garrison::Garrison(const pb::ScoutReprot& report, const GridClickInfo& tile) {
  auto leads = [&](const pb::WorldMarchResp& march) { return march.marchid() == tile.pointMsg->marchid(); };
  for (const pb::ScoutReprotPlayerInfo& player : report.playerinfos()) {
    if (!player.has_march()) continue;
    const pb::WorldMarchResp& march = player.march();
    const bool isThere = march.marchstate() == pb::WorldMarchResp::ENCAMPING;
    const bool isPlayer = player.userprofile().uid() == PlayerInfo::Uid();
    hasPlayer |= isPlayer;
    isLedByPlayer |= isPlayer && isThere && march.teamid() == 0;
    if (isThere) {
      ++members;
      (leads(march) ? ledByLeader : soldiers) += player.armyinfo().totalnum();
      load += LoadOf(player.armyinfo());
    }
    rows.push_back(RallyUIItem::Member(std::make_shared<const pb::ScoutReprotPlayerInfo>(player), tile));
  }
  std::ranges::stable_sort(rows, {}, [&](const RallyUIItem& row) {
    // False sorts before true, so the negated test puts the leader's march first; equal arrival
    // times keep the report's order.
    return std::pair(!leads(row.data->march()), row.data->march().arrivaltime());
  });
}

void Garrison::OfferPlace(int64_t taken, const GridClickInfo& tile) {
  // With a rallymaxtroop of 4 there are 5 places, so the row is offered while at most 4 are taken.
  if (!hasPlayer && taken < tile.pointMsg->rallymaxtroop() + 1) rows.push_back(RallyUIItem::Join(tile));
}
