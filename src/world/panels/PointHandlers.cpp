/*
 * Carries out a press on one of the buttons over a map tile. A handler first checks what stands in
 * the way and answers false after the player has been told; otherwise it opens a panel, starts a
 * march through SendMarch or passes the request on, and answers true, upon which WorldMapInfoPanel
 * closes the buttons. Where the player's shield is at stake, the real step is handed to
 * WithoutShield and may run much later, after the handler has returned. Such steps therefore hold
 * their own copy of the tile. What differs by kind of point is looked up in PointKinds.
 */
#include "world/panels/PointHandlers.h"

#include "city/CityManager.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/values/Log.h"
#include "features/alliance/buildings/AllianceWarehouseDetailPanel.h"
#include "features/hero/UserGeneral.h"
#include "player/UserState.h"
#include "proto/CommonMsg.pb.h"
#include "proto/GeneralMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "sdk/SDKManager.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapTerrain.h"
#include "world/bookmarks/Collect.h"
#include "world/marches/MarchItems.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/PointActions.h"
#include "world/panels/bookmarks/WorldMapCollectPanel.h"
#include "world/panels/march/AssemblyChooseTimePanel.h"
#include "world/panels/march/MarchGoal.h"

namespace {

using Point = pb::WorldPointMsg;
using March = pb::WorldMarchReq;

// The result is true whatever becomes of the panel, so that a handler can open it and report
// success in one expression.
bool Open(UIDataInfo& panel, Args args = {}) {
  UIManager::instance().OpenUI(panel, std::move(args));
  return true;
}

// The counterpart of Open: tells the reason and gives the false that keeps the buttons in place.
bool Refuse(const char* key) {
  UIManager::Tell(key);
  return false;
}

// Empty ground has no point message and counts as NONE, so callers can compare types without a
// null check of their own.
int TypeOf(const GridClickInfo& tile) {
  return tile.pointMsg ? tile.pointMsg->pointtype() : Point::NONE;
}

bool IsFort(int type) {
  return type == Point::ALLIANCE_TOWER || type == Point::ALLIANCE_FLAG;
}
bool IsAllianceField(int type) {
  // Relies on the order of the enum: a type put between these two values would count as a field as
  // well.
  return type >= Point::ALLIANCE_RESOURCE_FOOD && type <= Point::ALLIANCE_RESOURCE_ORE;
}
bool IsOfThroneWar(int type) {
  return type == Point::THRONE || type == Point::DARKNESS;
}

bool IsShielded(const GridClickInfo& tile) {
  // Both times are in seconds. A shield that ends in this very second no longer protects, and
  // empty ground has none.
  return tile.pointMsg && tile.pointMsg->shieldtime() > TimeUtils::GetCurrentTimeSec();
}
bool HasHornTower() {
  return CityManager::instance().GetMaxBuildByType(BuildingType::HORN_TOWER) != nullptr;
}
// Told by a panel of its own.
bool IsEveryMarchOut() {
  return WorldMapMarch::instance().CheckMarchCount();
}

// An attack ends the player's own shield, so he is asked first.
void WithoutShield(std::function<void()> action, const char* question = "info_act_btn") {
  // Without a shield the action runs at once, before this returns; with one it waits for the
  // player's consent and is dropped if he gives none. Callers can't tell the two apart, so they
  // answer true either way.
  if (!UserState::instance().IsShield()) return action();
  ConfirmPanel::OpenConfirmPanel(std::move(action), Language::GetLang("corfirm_1"),
                                 Language::GetLang(question), Language::GetLang("button_confirm"));
}

bool SendMarch(int marchType, const GridClickInfo& tile) {
  UIManager::Open(MarchGoal{.marchType = marchType, .tile = tile});
  return true;
}

}  // namespace

// ---- the player's own city, and other players

bool PointHandlers::MyDetail(const GridClickInfo&) {
  return Open(UIConst::generalSelfPanel);
}

bool PointHandlers::IntoCity(const GridClickInfo&) {
  Travel::Home();
  return true;
}

bool PointHandlers::BuffCity(const GridClickInfo&) {
  return Open(UIConst::mainCityEffectPanel);
}

bool PointHandlers::LordDetail(const GridClickInfo& tile) {
  SDKManager::instance().SDKTrackGameEvent(SDKManager::TRACK_EVENT_TYPE_SOCIAL, "visit_behavior", "1");
  // Needs a point on the tile, as the owner is read from its message unchecked.
  UserGeneral::instance().GeneralOtherViewRequest(tile.pointMsg->owner().uid());
  return true;
}

bool PointHandlers::MoveCity(const GridClickInfo& tile) {
  if (WorldMapTerrain* terrain = WorldMapTerrain::Instance) terrain->ShowMovingCity(tile.x, tile.y, false);
  return true;
}

// ---- marches

bool PointHandlers::Attack(const GridClickInfo& tile) {
  // The march count comes first and has already told the player, so plain false is returned here;
  // Refuse would tell him twice.
  if (IsEveryMarchOut()) return false;
  if (IsShielded(tile)) return Refuse("scout_tip1");
  // Towers and flags are attacked with an alliance march, which takes a horn tower, and go without
  // the question about the shield.
  if (IsFort(TypeOf(tile))) {
    return HasHornTower() ? SendMarch(March::ALLIANCE_BUILDING, tile) : Refuse("camp_panel_tips2");
  }
  // The tile is captured by value: the reference belongs to the panel, which closes while the
  // question may still be open.
  WithoutShield([tile] { SendMarch(March::BATTLE, tile); });
  return true;
}

bool PointHandlers::Occupy(const GridClickInfo& tile) {
  if (IsEveryMarchOut()) return false;
  // The same kind of march as Gather sends to an ordinary resource, but with the question about
  // the shield before it.
  WithoutShield([tile] { SendMarch(March::GATHER_RESOURCE, tile); });
  return true;
}

bool PointHandlers::Camp(const GridClickInfo& tile) {
  if (IsEveryMarchOut()) return false;
  // On empty ground nobody is attacked, so the shield isn't at stake and the march panel opens
  // directly.
  if (!tile.pointMsg) return SendMarch(March::ENCAMPMENT, tile);
  WithoutShield([tile] { SendMarch(March::ENCAMPMENT, tile); });
  return true;
}

bool PointHandlers::Gather(const GridClickInfo& tile) {
  if (IsEveryMarchOut()) return false;
  if (WorldMapMarch::instance().HasGatherMarch(tile)) return Refuse("gather_tips");
  // Fields of the alliance take the march for its buildings, other resources the gathering one.
  return SendMarch(IsAllianceField(TypeOf(tile)) ? March::ALLIANCE_BUILDING : March::GATHER_RESOURCE, tile);
}

bool PointHandlers::Build(const GridClickInfo& tile) {
  if (IsEveryMarchOut()) return false;
  // A horn tower is needed just for the first march to the site: once the point carries a march id
  // of 1 or more, the player can join without one.
  if (tile.pointMsg->marchid() < 1 && !HasHornTower()) return Refuse("alliance_troops_detail_des1");
  return SendMarch(March::ALLIANCE_BUILDING, tile);
}

bool PointHandlers::Rally(const GridClickInfo& tile) {
  const int type = TypeOf(tile);
  const PointKind* kind = PointKinds::Of(type);
  if (IsShielded(tile)) return Refuse("scout_tip1");
  if (IsEveryMarchOut()) return false;
  // A kind may be unregistered or have no such rule; both mean that nothing speaks against the
  // rally.
  if (const char* refusal = kind && kind->whyNoRally ? kind->whyNoRally(tile) : nullptr)
    return Refuse(refusal);
  // The look for a rally already under way against this tile sits inside, so it is made when the
  // player has agreed and not when he pressed. By then Rally's own result is settled, and Refuse
  // serves for its message alone.
  auto choose = [tile, type] {
    if (WorldMapMarch::instance().CheckTargetIsAssembly(tile)) {
      Refuse("assembly_tip1");
    } else if (type == Point::RALLY_BOSS) {
      Open(UIConst::newWorldMapCampPanel, {tile});
    } else {
      UIManager::Open(RallyTarget{tile});
    }
  };
  // A rally against this boss skips the question about the shield.
  if (type == Point::RALLY_BOSS) {
    choose();
  } else {
    WithoutShield(choose);
  }
  return true;
}

bool PointHandlers::Scout(const GridClickInfo& tile) {
  // Level 2 is the least that will do. The dialog has no action to confirm; it merely shows the
  // warning.
  if (CityManager::instance().GetBuildingLevel(BuildingType::WATCH_TOWER) <= 1) {
    ConfirmPanel::OpenConfirmPanel(nullptr, "", Language::GetLang("btn_spy_warning"));
    return false;
  }
  if (IsEveryMarchOut()) return false;
  if (IsShielded(tile)) return Refuse("scout_tip1");
  WithoutShield([tile] { Open(UIConst::worldMapSpyPanel, {tile}); }, "info_scout_btn");
  return true;
}

bool PointHandlers::Reinforce(const GridClickInfo& tile) {
  auto open = [tile] { Open(UIConst::worldMapHelpPanel, {tile}); };
  // Outside the throne war the help panel opens at once. At the throne and at DARKNESS it may be
  // refused, and the shield is asked about first.
  if (!IsOfThroneWar(TypeOf(tile))) {
    open();
    return true;
  }
  if (WorldMapMarch::instance().IsShowBuildBtn(tile)) return Refuse("march_panel_tips");
  WithoutShield(open);
  return true;
}

bool PointHandlers::Transport(const GridClickInfo& tile) {
  // The order matters: the panel opens only if the march count lets it.
  return !IsEveryMarchOut() && Open(UIConst::worldMapResTransportPanel, {tile});
}

bool PointHandlers::Return(const GridClickInfo& tile) {
  // The march is sought by the point's own coordinates, which for a large point can differ from
  // the tapped tile.
  const auto& place = tile.pointMsg->point();
  auto march = WorldMapMarch::instance().GetMarchRespByXY(place.x(), place.y());
  // With no march left to call back there is nothing to refuse: it is logged, and true lets the
  // buttons close.
  if (!march) {
    Log::Info("no own march stands at ", place.x(), ",", place.y());
    return true;
  }
  MarchItems::CallBack(march->marchid());
  return true;
}

// ---- what there is to know

const UIDataInfo* PointHandlers::ExplainPanelOf(int type) {
  // Takes in all types from tower to hospital by their enum values. Keep this in step with
  // Explain, which chooses the panel to open by itself and sends the types not named there to the
  // fort panel.
  if (type >= Point::ALLIANCE_TOWER && type <= Point::ALLIANCE_HOSPITAL)
    return &UIConst::allianceFortFunctionPanel;
  const bool isExplained = type == Point::RALLY_BOSS || type == Point::RESOURCE;
  return isExplained ? &UIConst::worldMapExplainPanel : nullptr;
}

bool PointHandlers::Explain(const GridClickInfo& tile) {
  enum Page { Gathering = 1, Barbarians = 6 };
  const int type = TypeOf(tile);
  if (type == Point::RESOURCE) return Open(UIConst::worldMapExplainPanel, {Gathering});
  if (type == Point::RALLY_BOSS) return Open(UIConst::worldMapExplainPanel, {Barbarians});
  return Open(UIConst::allianceFortFunctionPanel, {tile});
}

bool PointHandlers::GatherDetail(const GridClickInfo& tile) {
  return Open(UIConst::worldMapResourceDetailsPanel, {tile});
}

const UIDataInfo* PointHandlers::TroopsPanelOf(int type) {
  const PointKind* kind = PointKinds::Of(type);
  // Kinds without a panel of their own share the general one, the same fallback as in
  // TroopsDetail.
  return kind && kind->troops ? kind->troops : &UIConst::worldMapTroopsDetailsPanel;
}

bool PointHandlers::TroopsDetail(const GridClickInfo& tile) {
  const int type = TypeOf(tile);
  // This case goes by the level too, which TroopsPanelOf doesn't see, and must come before the
  // lookup by kind.
  if (type == Point::ALLIANCE_DEPOT && tile.pointMsg->level() == 1) {
    return Open(UIConst::allianceWarehouseDetailPanel, {AllianceWarehouse{AllianceWarehouse::View, tile}});
  }
  const PointKind* kind = PointKinds::Of(type);
  if (kind && kind->troops) return Open(*kind->troops, {tile, kind->building});
  return Open(UIConst::worldMapTroopsDetailsPanel,
              {MarchArmyDetailParam{.marchId = tile.pointMsg->marchid()}});
}

bool PointHandlers::CheckSoldier(const GridClickInfo& tile) {
  // Finds the troops by their owner, where TroopsDetail goes by the march.
  return Open(UIConst::worldMapTroopsDetailsPanel,
              {MarchArmyDetailParam{.userUid = tile.pointMsg->owner().uid()}});
}

bool PointHandlers::Bookmark(const GridClickInfo& tile) {
  const pb::PBPointCollect* known = Collect::instance().At(tile);
  // The panel gets a copy of the bookmark, so it doesn't depend on the list in Collect staying
  // unchanged while it is open. Null stands for a place not yet kept.
  UIManager::Open(PlaceToKeep{tile, known ? std::make_shared<const pb::PBPointCollect>(*known) : nullptr});
  return true;
}

bool PointHandlers::WarehouseSave(const GridClickInfo& tile) {
  return Open(UIConst::allianceWarehouseDetailPanel, {AllianceWarehouse{AllianceWarehouse::Store, tile}});
}

bool PointHandlers::WarehouseOut(const GridClickInfo& tile) {
  return Open(UIConst::allianceWarehouseDetailPanel, {AllianceWarehouse{AllianceWarehouse::Fetch, tile}});
}
