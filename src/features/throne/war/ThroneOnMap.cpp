// What can be done at the throne and its towers on the world map.
#include "city/CityManager.h"
#include "core/time/TimeUtils.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/hall/KingBattleHallPanel.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/PointActions.h"

namespace {

using Point = pb::WorldPointMsg;
using Names = PointKind::Names;
using War = KingBattleManager::KingBattleState;

// Also when the march of who stands there isn't known here.
bool IsHeldByUs(const PointState& at) {
  return at.IsGarrisoned() || at.IsOfMyAlliance();
}

// Gives the names of the buttons for a tower in the small battle. The tests go from the narrowest
// case to the widest, and the first that fits decides.
Names SmallWarTower(const PointState& at) {
  // A shield counts through its last second, since an equal time still passes. While it lasts even
  // the player's own troops get no button here.
  if (at.point.shieldtime() >= TimeUtils::GetCurrentTimeSec()) return {"BtnRanking"};
  // Must come before the test for the alliance: a player whose own troops stand there needs
  // BtnBack, not BtnReinforce.
  if (at.IsStationed()) return {"BtnTroopsDetail", "BtnBack", "BtnRanking"};
  if (IsHeldByUs(at)) return {"BtnTroopsDetail", "BtnReinforce", "BtnRanking"};
  // Decides on BtnSpy, as an unheld tower has nobody to spy on. BtnMass depends on canRally alone.
  const bool isHeld = at.point.allianceid() >= 1;
  if (!at.canRally) return isHeld ? Names{"BtnSpy", "BtnRanking"} : Names{"BtnRanking"};
  return isHeld ? Names{"BtnSpy", "BtnMass", "BtnRanking"} : Names{"BtnRanking", "BtnMass"};
}

Names Tower(const PointState& at) {
  const War war = KingBattleManager::instance().CurState();
  // The small battle has its own rules, with its own shield test, so it leaves before the ones
  // below.
  if (war == War::SmallBattle) return SmallWarTower(at);
  // The great battle hasn't begun, so neither holder nor shield matters yet.
  if (war == War::OnBigBattle) return {"BtnTowerDetail"};
  if (at.point.shieldtime() >= TimeUtils::GetCurrentTimeSec()) return {"BtnTowerDetail"};
  const bool isStationed = at.IsStationed();
  // Both cases of a friendly tower are built in one branch, so that the extra button below can be
  // added to either.
  if (isStationed || IsHeldByUs(at)) {
    Names names = isStationed ? Names{"BtnTroopsDetail", "BtnBack", "BtnTowerDetail"}
                              : Names{"BtnTowerDetail", "BtnTroopsDetail", "BtnReinforce"};
    // Level 1 adds nothing; from level 2 on the button is put last, as the fourth.
    if (at.point.expandinfo().currtowerbufflevel() > 1) names.push_back("BtnGarrisonGain");
    return names;
  }
  const bool isHeld = at.point.allianceid() > 0;
  if (!at.canRally) return isHeld ? Names{"BtnSpy", "BtnTowerDetail"} : Names{"BtnTowerDetail"};
  return isHeld ? Names{"BtnTowerDetail", "BtnMass", "BtnSpy"} : Names{"BtnTowerDetail", "BtnMass"};
}

// Serves both the player's own kingdom and others, unlike the towers. The phase settles most of
// it, and garrison, holder and rally are looked at only during the great battle.
Names Throne(const PointState& at) {
  const War war = KingBattleManager::instance().CurState();
  if (war == War::KingSetting) return {"BtnThroneState", "BtnRanking"};
  if (war == War::King) return {"BtnThroneState", "BtnKingHall", "BtnRanking"};
  // Catches the phases before the great battle, the small one among them, when the throne offers
  // just its time.
  if (war != War::BigBattle) return {"BtnThroneTime"};
  // As with the towers, the player's own troops are asked about before those of the alliance.
  if (at.IsStationed()) {
    return {"BtnTroopsDetail", "BtnBack", "BtnThroneState", "BtnActivityDetail", "BtnRanking"};
  }
  if (IsHeldByUs(at)) {
    return {"BtnTroopsDetail", "BtnReinforce", "BtnThroneState", "BtnActivityDetail", "BtnRanking"};
  }
  const bool isHeld = at.point.allianceid() >= 1;
  if (!at.canRally) {
    return isHeld ? Names{"BtnThroneState", "BtnSpy", "BtnActivityDetail", "BtnRanking"}
                  : Names{"BtnThroneState", "BtnActivityDetail", "BtnRanking"};
  }
  return isHeld ? Names{"BtnThroneState", "BtnSpy", "BtnMass", "BtnRanking"}
                : Names{"BtnThroneState", "BtnMass", "BtnActivityDetail", "BtnRanking"};
}

Names ForeignTower(const PointState& at) {
  // The state is const, so a copy is changed. With canRally off Tower can't return BtnMass: a held
  // tower without a shield or friendly troops gives BtnSpy and BtnTowerDetail during the great
  // battle.
  PointState alone = at;
  alone.canRally = false;
  return Tower(alone);
}

// Returns the text key of the first obstacle, or nullptr when a rally may go ahead. The order of
// the tests decides which reason the player reads when several apply.
const char* WhyNoRally(const GridClickInfo& tile) {
  const WorldMapMarch& marches = WorldMapMarch::instance();
  if (marches.CheckHasMyMarch()) return "alliance_troops_detail_tips1";
  const bool isBattle = KingBattleManager::instance().IsKingBattle();
  // Holding a place elsewhere is an obstacle only outside the great battle; during it
  // CheckOccupyState isn't asked.
  if (!isBattle && marches.CheckOccupyState()) return "king_war_alliance_occupy_des";
  // A tower is done here. Having an alliance and a HORN_TOWER is asked for only at the throne.
  if (tile.pointMsg->pointtype() != Point::THRONE) return nullptr;
  if (!PlayerInfo::HasAlliance()) return "alliance_need_tips";
  return CityManager::instance().GetMaxBuildByType(BuildingType::HORN_TOWER) ? nullptr : "camp_panel_tips2";
}

// Towers come as points of type DARKNESS. Each range covers a single type, and the two kinds
// differ in their button functions and building but share the troops' panel and the rally test.
const PointKinds kinds{{.first = Point::DARKNESS,
                        .last = Point::DARKNESS,
                        .own = Tower,
                        .other = ForeignTower,
                        .troops = &UIConst::throneTroopsDetailPanel,
                        .building = 1000006,
                        .whyNoRally = WhyNoRally},
                       {.first = Point::THRONE,
                        .last = Point::THRONE,
                        .own = Throne,
                        .other = Throne,
                        .troops = &UIConst::throneTroopsDetailPanel,
                        .building = 1000007,
                        .whyNoRally = WhyNoRally}};

// The panel is a template argument, so each use yields a plain function of the same signature, fit
// for the table below.
template<UIDataInfo& panel>
bool Open(const GridClickInfo&) {
  UIManager::instance().OpenUI(panel);
  return true;
}
// For panels that need to know the tile; those opened by Open get nothing of it.
template<PanelAbout<GridClickInfo>& panel>
bool OpenAt(const GridClickInfo& tile) {
  UIManager::Open(panel, tile);
  return true;
}
// The hall opens by itself once the kingdom's record has come.
bool OpenHall(const GridClickInfo&) {
  KingBattleHallPanel::OpenUI(PlayerInfo::Kingdom());
  return true;
}

// The first string is the name that the functions above return, so both must be spelt alike.
// BtnThroneTime and BtnThroneState open the same panel and differ in name and sign.
const PointActions actions{
    {"BtnRanking", "ranking", "worldmap_btn25", OpenAt<UIConst::worldMapThroneRankingPanel>,
     &UIConst::worldMapThroneRankingPanel},
    {"BtnTowerDetail", "tower", "point_details", OpenAt<UIConst::kingBattleTowerPanel>,
     &UIConst::kingBattleTowerPanel},
    {"BtnGarrisonGain", "power", "worldmap_btn27", Open<UIConst::kingBattleBuffsPanel>,
     &UIConst::kingBattleBuffsPanel},
    {"BtnThroneTime", "clock", "point_throne", Open<UIConst::KingBattleWaitingPanel>,
     &UIConst::KingBattleWaitingPanel},
    {"BtnThroneState", "throne", "point_throne", Open<UIConst::KingBattleWaitingPanel>,
     &UIConst::KingBattleWaitingPanel},
    {"BtnKingHall", "crown", "point_king", OpenHall, &UIConst::KingBattleHallPanel},
    {"BtnActivityDetail", "scroll", "point_rules", Open<UIConst::KingBattleIntroUIPanel>,
     &UIConst::KingBattleIntroUIPanel},
};

}  // namespace
