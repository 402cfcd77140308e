/*
 * Turns calls from the game into packets for the server. A request whose answer is handled right
 * here goes through Ask with a callback; the others go out through Send, and what comes back
 * arrives by way of the pushes that OnStart begins to listen to. Little state is kept: cityMove
 * holds the place proposed by SendCityMoveGetPoint until SendExcuteCityMove sends it back, so
 * these two have to be called in that order. Speeding a march up and calling it back also read the
 * march's line on the map, to tell the server where it stood.
 */
#include "world/WorldMap.h"

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/NetworkService.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/rewards/DestroyMonsterBuildingResult.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/Report.pb.h"
#include "proto/WorldMsg.pb.h"
#include "sdk/SDKManager.h"
#include "startup/Game.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapTerrain.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(WorldMap)

namespace {

// The body's type isn't deduced from the argument but taken from the opcode alone, so a body of
// another message type doesn't compile unless it converts, and a call without a body sends an
// empty Request.
template<class Request, class Reply>
void Send(Op<Request, Reply> opcode, const std::type_identity_t<Request>& body = {}) {
  NetworkService::GameClientSend(opcode, body);
}
// Request follows from the opcode, so this fits only operations whose message has x and y as its
// own fields. One that needs more, such as SendAllianceBuild with its building, fills its request
// itself.
template<class Request, class Reply>
void SendPlace(Op<Request, Reply> opcode, int x, int y) {
  Request request;
  request.set_x(x);
  request.set_y(y);
  Send(opcode, request);
}

}  // namespace

// Both are defined here and not in the header, because the header only declares the pb classes,
// and destroying cityMove and allianceBuildingPoints needs them complete.
WorldMap::WorldMap() = default;
WorldMap::~WorldMap() = default;

void WorldMap::OnStart() {
  BaseGameSingleton::OnStart();
  ListenToPushes();
}

// ---- points and marches

void WorldMap::SendReqPoint(int x, int y, int k, bool needLoadPoint, bool needPushMarch) {
  Log::Info("#world# SendReqPoint:", x, ",", y, " k=", k);
  pb::WorldPointLoadReq request;
  request.mutable_point()->set_x(x);
  request.mutable_point()->set_y(y);
  request.mutable_point()->set_k(k);
  request.set_pushpoint(needLoadPoint);
  request.set_pushmarch(needPushMarch);
  Send(ProtoDef::WORLDMAP_LOADPOINT, request);
}

// Sends the order for a march, after noting some kinds for tracking. Kinds without a case of their
// own go straight to the send at the end.
void WorldMap::SendReqMarch(const pb::WorldMarchReq& req) {
  auto track = [](const char* key, const char* type = SDKManager::TRACK_EVENT_TYPE_BATTLE) {
    SDKManager::instance().SDKTrackGameEvent(type, key, "1");
  };
  switch (req.marchtype()) {
    case pb::WorldMarchReq::DESTORY_MONSTER:
      // This kind has its own operation, and its answer opens the result panel. The return keeps
      // the order from going out a second time as a common march.
      return Ask(this, ProtoDef::C2S_MONSTER_BUILDING_DESTROY, req,
                 [](const auto& result) { UIManager::Open(MonsterBuildingResult{result}); });
    case pb::WorldMarchReq::RALLY_KING_WAR:
    case pb::WorldMarchReq::RALLY_KING_WAR_JOINER:
      track("attack_capitol");
      break;
    case pb::WorldMarchReq::BATTLE:
      track("attack_player");
      break;
    case pb::WorldMarchReq::RALLY_BOSS:
      track("rally_camp", SDKManager::TRACK_EVENT_TYPE_SOCIAL);
      break;
    default:
      break;
  }
  Send(ProtoDef::WORLDMAP_MARCH, req);
}

void WorldMap::SendReqMarchTime(const pb::WorldMarchTimeReq& req, Granted<pb::WorldMarchTimeResp> then) {
  Ask(this, ProtoDef::WORLDMAP_MARCH_TIME, req, then);
}
void WorldMap::SendWorldPointMoveReq(const pb::WorldPointMoveReq& req) {
  Send(ProtoDef::WORLDMAP_POINT_MOVE, req);
}
void WorldMap::SendCheckMyMarchIsOk(int64_t targetId, int marchType, int64_t teamId) {
  pb::ValidateMyMarchMsg request;
  request.set_targetid(static_cast<int>(targetId));
  request.set_marchtype(marchType);
  request.set_teamid(teamId);
  Send(ProtoDef::CHECK_MYMARCH_ISOK, request);
}
void WorldMap::SendCheckMyMarchIsRight(int64_t marchId) {
  Send(ProtoDef::CHECK_MYMARCH_ISRIGHT, Plain::Int64(marchId));
}
void WorldMap::SendMarchFormationReq(const pb::CampTemplate& req) {
  Send(ProtoDef::CAMP_TEMPLATE, req);
}
void WorldMap::SendMarchFormationReq() {
  Send(ProtoDef::CAMP_TEMPLATE_REQ);
}

// ---- speeding a march up, and calling it back

namespace {

// Tells the server where the march stood when the player gave the order.
template<class Reply>
void SendMarchChange(Op<pb::WorldMarchSpeedUp, Reply> opcode, const pb::EffectCostReq& cost, int64_t marchId,
                     bool isRally, Vector2 place) {
  // The place and the server's time are written together, since a marching army's place means
  // something only with the moment at which it was there.
  pb::WorldMarchSpeedUp request;
  *request.mutable_speedup() = cost;
  request.set_marchid(marchId);
  request.set_isrally(isRally);
  request.mutable_speedpointmsg()->set_x(place.x);
  request.mutable_speedpointmsg()->set_y(place.y);
  request.mutable_speedpointmsg()->set_time(TimeUtils::ServerTime());
  Send(opcode, request);
}

// None while the march has no line on the map.
std::optional<Vector2> PlaceOnMap(int64_t marchId) {
  // Looked up anew at each call and not kept, as the line exists only while the march is drawn.
  const FootPrint* line = WorldMapFootManager::instance().GetFootPrint(marchId);
  if (!line) return std::nullopt;
  const Vector3 place = line->CurrentPos();
  // The ground is the x-z plane, so the map's y is the world's z.
  return Vector2(place.x, place.z);
}

}  // namespace

void WorldMap::SendWorldMarchSpeedup(const pb::EffectCostReq& req, int64_t marchId, bool isRally) {
  // Without a line the place goes out as (0, 0); unlike SendMarchCallbackReq this doesn't fall
  // back on the starting point.
  const Vector2 place = PlaceOnMap(marchId).value_or(Vector2());
  // Only for the player's own marches does the view go to the army and its panel open; the request
  // below is sent in either case.
  if (auto* march = WorldMapMarch::instance().GetMyMarchList().TryGetValue(marchId)) {
    const Vector2 present = PresentPlace(**march);
    if (WorldMapCamera::Instance) WorldMapCamera::Instance->QuickLocate(present.x, present.y);
    // GotoArmy takes the march by value, so the routine has its own copy and doesn't depend on the
    // list's entry while it waits.
    Game::instance().StartRoutine(GotoArmy(**march));
  }
  AudioManager::instance().PlayEffect("U_079");
  SendMarchChange(ProtoDef::WORLDMAP_MARCH_SPEEDUP, req, marchId, isRally, place);
}

void WorldMap::SendMarchCallbackReq(const pb::EffectCostReq& req, int64_t marchId, bool isRally) {
  Vector2 place = PlaceOnMap(marchId).value_or(Vector2());
  // (0, 0) stands for a place that isn't known. A march that set out from (120, 340) and has no
  // line yet is then reported at (120, 340); if the march isn't known either, (0, 0) is sent.
  if (auto march = WorldMapMarch::instance().GetMarchResp(marchId); march && place == Vector2()) {
    place = {static_cast<float>(march->startpoint().x()), static_cast<float>(march->startpoint().y())};
  }
  SendMarchChange(ProtoDef::WORLDMAP_MARCH_INT64REQ, req, marchId, isRally, place);
}

// Ends without a panel when the march is over or the player leaves the map.
Routine WorldMap::GotoArmy(pb::WorldMarchResp march) {
  constexpr float kPause = 0.1f;
  // The first look comes after a pause of 0.1 seconds and the conditions are checked after it, so
  // there is at least one try even for a march that is just ending. The end time is that of the
  // copy: a change to the march during the wait isn't seen here.
  do {
    co_await Seconds(kPause);
    if (const FootPrint* line = WorldMapFootManager::instance().GetFootPrint(march.marchid())) {
      UIManager::instance().OpenUI(UIConst::worldMapArmyPanel, {line->troop, march});
      UIManager::instance().ClearPopUI();
      co_return;
    }
  } while (WorldMapCamera::Instance && TimeUtils::ServerTime() < march.endtime());
}

// ---- search and mini map

void WorldMap::SendMonsterSearch(int type, int64_t level) {
  pb::WorldSearchReq request;
  request.set_type(type);
  request.set_level(static_cast<int>(level));
  Send(ProtoDef::WORLD_MONSTER_SEARCH, request);
}
void WorldMap::SendMiniMapReq() {
  Send(ProtoDef::MINIMAP_REQ);
}

// ---- scouting and rallies

void WorldMap::SendReqScoutList() {
  Send(ProtoDef::SCOUT_LIST);
}
void WorldMap::SendScoutMarch(int64_t marchId) {
  Send(ProtoDef::SCOUT_MARCHING, Plain::Int64(marchId));
}
void WorldMap::SendScoutReinforce(int64_t uid, int inCity, Granted<pb::ScoutReprot> then) {
  pb::WorldScoutCityReq request;
  request.set_incity(inCity);
  request.set_uid(uid);
  Ask(this, ProtoDef::SCOUT_REINFORCE_CITY, request, then);
}
void WorldMap::SendScoutRally(int64_t marchId, Granted<pb::ScoutReprot> then) {
  Ask(this, ProtoDef::WORLD_SCOUT_RALLY, Plain::Int64(marchId), then, then.Refused());
}
void WorldMap::IsRallyCancel(int64_t marchId, Granted<bool> callback) {
  // The answer is true when the report lists no players: with an empty list the callback gets
  // true, with two players false.
  SendScoutRally(marchId, {this, [callback](const auto& report) { callback(report.playerinfos().empty()); }});
}
void WorldMap::SendCampScoutRally(const pb::Int64Req& req) {
  Send(ProtoDef::CAMP_SCOUT_RALLY, req);
}
void WorldMap::SendThroneScoutRally(const pb::Int64Req& req) {
  Send(ProtoDef::THRONE_SCOUT_RALLY, req);
}
void WorldMap::SendRallyCallBack(int64_t leaderMarchId, int64_t playerUid) {
  pb::WorldRallyCallBackReq request;
  request.set_marchid(leaderMarchId);
  request.set_uid(playerUid);
  Send(ProtoDef::RALLY_CALLBACK, request);
}
void WorldMap::SendRallyDissolve(int64_t id) {
  Send(ProtoDef::RALLY_DISSOLVE, Plain::Int64(id));
}
void WorldMap::SendRallyLeaderPoint(int64_t leaderMarchId, Granted<pb::WorldPointMsg> then) {
  Ask(this, ProtoDef::RALLY_POINT_REQ, Plain::Int64(leaderMarchId), then, then.Refused());
}
void WorldMap::SendRallyMarchReq(int64_t marchId, int reason) {
  // The reason is captured by value because the answer comes after this call has returned. With a
  // reason other than 1 or 3 the answer raises no event.
  Ask(this, ProtoDef::RALLY_MARCH_REQ, Plain::Int64(marchId), [reason](const auto& march) {
    if (reason == 3) MsgDef::MSG_RALLY_CAMP_MARCH.Send(march);
    if (reason == 1) MsgDef::MSG_WATCH_TOWER_MARCH.Send(march);
  });
}
void WorldMap::SendAllianceCallBack(const pb::MultiInt64Req& req, Granted<> then) {
  Ask(this, ProtoDef::ALLIANCE_CALLBACK, req, then);
}

// ---- alliance buildings

void WorldMap::SendAllianceBuild(int buildId, int x, int y) {
  pb::WorldAllianceBuildingReq request;
  request.set_buildid(buildId);
  request.set_x(x);
  request.set_y(y);
  Send(ProtoDef::WORLD_ALLIANCE_BUILDING_REQ, request);
}
void WorldMap::SendScoutAllianceBuild(int x, int y) {
  SendPlace(ProtoDef::WORLD_SCOUT_ALLIANCE_BUILD_REQ, x, y);
}
void WorldMap::SendAllianceGather(int x, int y) {
  SendPlace(ProtoDef::ALLIANCE_GATHER_SCOUT, x, y);
}
void WorldMap::SendSuperEncampment(int x, int y) {
  SendPlace(ProtoDef::ALLIANCE_SUPER_ENCAMPING, x, y);
}
void WorldMap::SendAllianceFortRecall(int64_t marchId) {
  Send(ProtoDef::ALLIANCE_FORT_RECALL, Plain::Int64(marchId));
}
void WorldMap::SendAllianceBuildDis(int x, int y) {
  SendPlace(ProtoDef::ALLIANCE_BUILD_DISMISS_REQ, x, y);
}
void WorldMap::SendAllianceLeaderInfo(int allianceId) {
  Send(ProtoDef::ALLIANCE_LEADER_INFO_REQ, Plain::Int32(allianceId));
}
void WorldMap::SendAllianceFortList() {
  Send(ProtoDef::ALLIANCE_FORT_LIST);
}
void WorldMap::SendAllianceDefaultPosReq(int buildId) {
  Send(ProtoDef::ALLIANCE_DEFAULT_POS, Plain::Int32(buildId));
}
void WorldMap::SendGetWarehouseInfoList() {
  Send(ProtoDef::WAREHOUSE_INFO_LIST);
}
void WorldMap::SendGetWarehouseFetch() {
  Send(ProtoDef::WAREHOUSE_FETCH);
}

// ---- moving the city, resources, artifacts, events and the throne's war

void WorldMap::SendCityMoveGetPoint(int itemId) {
  // The item's id is captured for the answer, as it is both the type of the later move request and
  // what tells an alliance move from the others.
  Ask(this, ProtoDef::CITY_MOVE_GET_POINT, Plain::Int32(itemId), [=, this](const auto& place) {
    // A new proposal replaces the one before, so SendExcuteCityMove confirms the place that was
    // proposed last. It is stored before the map is opened, and so is ready when the ghost of the
    // city appears.
    cityMove = std::make_unique<pb::ItemCityMoveExcuteReq>();
    cityMove->set_type(itemId);
    *cityMove->mutable_point() = place;
    if (Travel::IsOnMap()) UIManager::instance().CloseUI(UIConst::bagPanel);
    // The place is copied into the action, which may run only after the map's scene has loaded,
    // when the answer itself may be gone.
    Travel::OnMap([place, isAlliance = itemId == WorldMapMarch::ALLIANCE_MOVE_CITY] {
      // The action needs both the camera and the terrain; if one of them is missing, the proposal
      // stays stored but nothing is shown.
      if (!WorldMapCamera::Instance || !WorldMapTerrain::Instance) return;
      const auto x = static_cast<float>(place.x()), y = static_cast<float>(place.y());
      WorldMapCamera::Instance->QuickLocateCity(x, y, 0);
      WorldMapTerrain::Instance->ShowMovingCity(place.x(), place.y(), isAlliance);
    });
  });
}
void WorldMap::SendExcuteCityMove() {
  // Without a proposal there is nothing to confirm, and no packet is sent.
  if (cityMove) Send(ProtoDef::ITEM_CITY_MOVE_EXCUTE, *cityMove);
}
void WorldMap::SendGetResourceLevel() {
  Send(ProtoDef::GET_RESOURCE_LEVEL);
}
void WorldMap::SendGetArtifactInfo() {
  Send(ProtoDef::GET_ARTIFACT_LIST);
}
void WorldMap::SendOpenFindNpcBox(int value, Granted<> then) {
  Ask(this, ProtoDef::VISIT_NPC_OPEN_BOX, Plain::Int32(value), then);
}
void WorldMap::SendGetVisitNpcUIInfo() {
  Send(ProtoDef::VISIT_NPC_OPEN_UI);
}
void WorldMap::SendGetVisitNpcRankInfo() {
  Send(ProtoDef::VISIT_NPC_RANK);
}
void WorldMap::SendThroneOccupyTimeReq(int x, int y) {
  SendPlace(ProtoDef::THRONE_OCCUPY_RANK, x, y);
}
void WorldMap::SendLittleThroneTowerOpenUI() {
  Send(ProtoDef::LITTLE_THRONE_TOWER_OPEN_UI);
}
void WorldMap::SendLittleThroneTowerGetReward(int value) {
  Send(ProtoDef::LITTLE_THRONE_TOWER_GET_REWARD, Plain::Int32(value));
}
void WorldMap::SendAwardAllocationReq() {
  Send(ProtoDef::GET_AWARD_ALLOCATION_INFO);
}
void WorldMap::SendAllocationInfo(int64_t uid, int reWard) {
  pb::KingWarBoxAppointExecuteReq request;
  request.set_uid(uid);
  request.set_rewardid(reWard);
  Send(ProtoDef::SEND_ALLOCATION_INFO, request);
}
