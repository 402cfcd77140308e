#include "world/panels/errands/WorldMapHelpPanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldHooks.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(WorldMapHelpPanel)

using Point = pb::WorldPointMsg;

int WorldMapHelpPanel::PointType() const {
  return gridInfo.pointMsg ? gridInfo.pointMsg->pointtype() : Point::NONE;
}

void WorldMapHelpPanel::OnShow(const Args& args) {
  gridInfo = args[0].Or(GridClickInfo());
  if (!gridInfo.pointMsg) return CloseSelf();
  popup->InitPopup(Language::GetLang("help_title"), [this] { CloseSelf(); });
  const int type = PointType(), x = gridInfo.pointMsg->point().x(), y = gridInfo.pointMsg->point().y();
  const bool isOfThroneWar = type == Point::DARKNESS || type == Point::THRONE;
  WorldMapMarch& marches = WorldMapMarch::instance();
  const int64_t soldierNum = type == Point::DARKNESS ? marches.GetReinforceArmyCountByDarkness(x, y)
                             : type == Point::THRONE ? marches.GetReinforceArmyCountByThrone(x, y)
                                                     : marches.GetReinforceArmyCount(x, y);
  const int64_t allSoldierNum =
      isOfThroneWar ? gridInfo.pointMsg->rallymaxarmy() : gridInfo.pointMsg->reinforcemaxarmy();
  auto number = NumberUtils::GetNumberFormatComma;
  numLabel->SetText(Concat(number(soldierNum), "/", number(allSoldierNum)));
  marches.curReinforceCapacity = allSoldierNum - soldierNum;
  const bool isAnyThere = soldierNum >= 1;
  checkBtn->SetActive(isAnyThere && UIManager::HasPanel(UIConst::worldMapTroopsDetailsPanel));
  sendBtn->SetActive(isAnyThere);
  selfSendBtn->SetActive(!isAnyThere);
  bar->SetValue(allSoldierNum > 0 ? static_cast<float>(soldierNum) / static_cast<float>(allSoldierNum) : 0);
}

void WorldMapHelpPanel::OnSendBtnClick() {
  using March = pb::WorldMarchReq;
  WorldMapMarch& marches = WorldMapMarch::instance();
  if (marches.CheckMarchCount()) return;
  int marchType = March::ALLIANCE_REINFORCE;
  const bool isBattle = WorldHooks::Instance().throneState() == WorldHooks::ThroneState::KingBattle;
  if (PointType() == Point::THRONE || (PointType() == Point::DARKNESS && isBattle)) {
    marchType = March::KING_REINFORCE;
  } else if (PointType() == Point::DARKNESS) {
    constexpr int kReinforces = 2;
    marches.curRallyType = kReinforces;
    marchType = March::RALLY_KING_WAR_JOINER;
  }
  UIManager::instance().OpenUI(UIConst::worldMapMarchPanel, {marchType, gridInfo});
  CloseSelf();
}

void WorldMapHelpPanel::OnCheckBtnClick() {
  MarchArmyDetailParam army;
  if (gridInfo.pointMsg->has_owner()) {
    army.userUid = gridInfo.pointMsg->owner().uid();
  } else if (PointType() == Point::DARKNESS || PointType() == Point::THRONE) {
    army.marchId = gridInfo.pointMsg->marchid();
  } else {
    return;
  }
  UIManager::instance().OpenUI(UIConst::worldMapTroopsDetailsPanel, {army});
  CloseSelf();
}
