/*
 * Shows how full a garrison is and opens the march window to reinforce it. Show picks the count
 * and limit by the kind of point and keeps the free room, which OnSendBtnClick hands on with the
 * march type.
 */
#include "world/panels/errands/WorldMapHelpPanel.h"

#include "core/text/PartOf.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/march/MarchGoal.h"

REGISTER_COMPONENT(WorldMapHelpPanel)

using Point = pb::WorldPointMsg;

int WorldMapHelpPanel::PointType() const {
  return gridInfo.pointMsg ? gridInfo.pointMsg->pointtype() : Point::NONE;
}

void WorldMapHelpPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  // Later code reads the point message without asking, so a tile that has none closes the window
  // at once.
  if (!gridInfo.pointMsg) return CloseSelf();
  const int type = PointType(), x = gridInfo.pointMsg->point().x(), y = gridInfo.pointMsg->point().y();
  const bool isOfThroneWar = type == Point::DARKNESS || type == Point::THRONE;
  const WorldMapMarch& marches = WorldMapMarch::instance();
  const int64_t soldierNum = type == Point::DARKNESS ? marches.GetReinforceArmyCountByDarkness(x, y)
                             : type == Point::THRONE ? marches.GetReinforceArmyCountByThrone(x, y)
                                                     : marches.GetReinforceArmyCount(x, y);
  // A tower or the throne is limited by its rally size, other points by their reinforcement size.
  const int64_t allSoldierNum =
      isOfThroneWar ? gridInfo.pointMsg->rallymaxarmy() : gridInfo.pointMsg->reinforcemaxarmy();
  numLabel->SetText(PartOf(soldierNum, allSoldierNum));
  // With 30000 of 100000 soldiers there, 70000 still fit in.
  room = allSoldierNum - soldierNum;
  const bool isAnyThere = soldierNum >= 1;
  checkBtn->SetActive(isAnyThere);
  sendBtn->SetActive(isAnyThere);
  // Just one of the two send buttons shows: sendBtn beside checkBtn when soldiers are there,
  // selfSendBtn when there are none.
  selfSendBtn->SetActive(!isAnyThere);
  bar->SetPart(soldierNum, allSoldierNum);
}

void WorldMapHelpPanel::OnSendBtnClick() {
  using March = pb::WorldMarchReq;
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  MarchGoal goal{.marchType = March::ALLIANCE_REINFORCE, .tile = gridInfo, .reinforceRoom = room};
  const bool isBattle = KingBattleManager::instance().IsKingBattle();
  // The throne takes KING_REINFORCE at all times, a tower only during the battle. Outside it a
  // tower is joined as a rally, and any other point keeps ALLIANCE_REINFORCE.
  if (PointType() == Point::THRONE || (PointType() == Point::DARKNESS && isBattle)) {
    goal.marchType = March::KING_REINFORCE;
  } else if (PointType() == Point::DARKNESS) {
    constexpr int kReinforces = 2;
    goal.rallyType = kReinforces;
    goal.marchType = March::RALLY_KING_WAR_JOINER;
  }
  UIManager::Open(std::move(goal));
  CloseSelf();
}

void WorldMapHelpPanel::OnCheckBtnClick() {
  MarchArmyDetailParam army;
  // An owner comes first and is looked up by uid. A tower or throne without one is looked up by
  // its march; for other points nothing opens and the window stays.
  if (gridInfo.pointMsg->has_owner()) {
    army.userUid = gridInfo.pointMsg->owner().uid();
  } else if (PointType() == Point::DARKNESS || PointType() == Point::THRONE) {
    army.marchId = gridInfo.pointMsg->marchid();
  } else {
    return;
  }
  UIManager::Open(UIConst::worldMapTroopsDetailsPanel, army);
  CloseSelf();
}
