// The way to the game server for everything on the world map: one operation for each request, and the events
// in which its answers and pushes arrive.
//
//   WorldMap::instance().SendReqMarch(order);
//   Listen(MsgDef::MSG_SERVER_PUSH_MARCH, ...);   MsgDef::MSG_SERVER_PUSH_MARCH.In(message)
//
// An event carries the parsed message. Which packet raises which event is the table in WorldMapPushes.cpp.
#pragma once

#include <memory>
#include <vector>

#include "core/Singleton.h"
#include "net/Granted.h"
#include "net/Packet.h"
#include "world/WorldServerList.h"

namespace pb {
class AllianceBuildingPointResp;
class CampTemplate;
class EffectCostReq;
class Int64Req;
class ItemCityMoveExcuteReq;
class MarchSpeedUp;
class MultiInt64Req;
class ScoutReprot;
class WorldMarchReq;
class WorldMarchResp;
class WorldMarchTimeReq;
class WorldMarchTimeResp;
class WorldPointMoveReq;
class WorldPointMsg;
}  // namespace pb

class WorldMap : public BaseGameSingleton<WorldMap> {
  COMPONENT(WorldMap, BaseGameSingleton<WorldMap>)
 public:
  WorldMap();
  ~WorldMap() override;

  WorldServerList worldServerlist;
  // Around the buildings of the player's alliance: where his city may move to with it.
  std::vector<pb::AllianceBuildingPointResp> allianceBuildingPoints;
  int resourceLevel = 0;  // of the fields that the player may search for, as the server proposed last

  // Points and marches
  void SendReqPoint(int x, int y, int k, bool needLoadPoint, bool needPushMarch);
  void SendReqMarch(const pb::WorldMarchReq& req);
  void SendReqMarchTime(const pb::WorldMarchTimeReq& req, Granted<pb::WorldMarchTimeResp> then);
  void SendWorldPointMoveReq(const pb::WorldPointMoveReq& req);
  void SendCheckMyMarchIsOk(int64_t targetId, int marchType, int64_t teamId);
  void SendCheckMyMarchIsRight(int64_t marchId);
  void SendMarchFormationReq(const pb::CampTemplate& req);  // saves a formation
  void SendMarchFormationReq();                             // asks for all of them
  void SendWorldMarchSpeedup(const pb::EffectCostReq& req, int64_t marchId, bool isRally);
  void SendMarchCallbackReq(const pb::EffectCostReq& req, int64_t marchId, bool isRally);
  // Opens the army's panel once the march has its line on the map.
  Routine GotoArmy(pb::WorldMarchResp march);

  // Search and mini map
  void SendMonsterSearch(int type, int64_t level);
  void SendMiniMapReq();

  // Scouting and rallies
  void SendReqScoutList();
  void SendScoutMarch(int64_t marchId);
  void SendScoutReinforce(int64_t uid, int inCity, Granted<pb::ScoutReprot> then);
  void SendScoutRally(int64_t marchId, Granted<pb::ScoutReprot> then = {});
  void IsRallyCancel(int64_t marchId, Granted<bool> callback);
  void SendCampScoutRally(const pb::Int64Req& req);
  void SendThroneScoutRally(const pb::Int64Req& req);
  void SendRallyCallBack(int64_t leaderMarchId, int64_t playerUid);
  void SendRallyDissolve(int64_t id);
  // The point from which a rally sets out, with how many may join.
  void SendRallyLeaderPoint(int64_t leaderMarchId, Granted<pb::WorldPointMsg> then);
  // The reason decides who is told: 1 the watch tower, 3 the panel of camps.
  void SendRallyMarchReq(int64_t marchId, int reason);
  void SendAllianceCallBack(const pb::MultiInt64Req& req, Granted<> then = {});

  // Alliance buildings
  void SendAllianceBuild(int buildId, int x, int y);
  void SendScoutAllianceBuild(int x, int y);
  void SendAllianceGather(int x, int y);
  void SendSuperEncampment(int x, int y);
  void SendAllianceFortRecall(int64_t marchId);
  void SendAllianceBuildDis(int x, int y);
  void SendAllianceLeaderInfo(int allianceId);
  void SendAllianceFortList();
  void SendAllianceDefaultPosReq(int buildId);
  void SendGetWarehouseInfoList();
  void SendGetWarehouseFetch();

  // Moving the city, resources, artifacts, events and the throne's war
  // The server proposes a place for the city, to which this item moves it; the player sees it on the map.
  void SendCityMoveGetPoint(int itemId);
  void SendExcuteCityMove();  // there
  void SendGetResourceLevel();
  void SendGetArtifactInfo();
  void SendOpenFindNpcBox(int value, Granted<> then);
  void SendGetVisitNpcUIInfo();
  void SendGetVisitNpcRankInfo();
  void SendThroneOccupyTimeReq(int x, int y);
  void SendLittleThroneTowerOpenUI();
  void SendLittleThroneTowerGetReward(int value);
  void SendAwardAllocationReq();
  void SendAllocationInfo(int64_t uid, int reWard);

 protected:
  void OnStart() override;
  void ClearData() override {}  // the kingdoms stay known at a new login

 private:
  void ListenToPushes();
  template<const auto& event>
  void Raise(const Message& message);

  void OnTablesLoaded(const Message&);
  void OnMarchChanged(const Message& message);
  void OnNewCityPoint(const Message& message);
  void OnCityMoved(const Message& message);
  void OnResourceLevel(const Message& message);
  void OnFormationSaved(const Message& message);
  void OnServerList(const Message& message);
  void OnScoutList(const Message& message);
  void OnRallyMarch(const Message& message);
  void OnRallyDissolved(const Message& message);
  void OnAllianceDefaultPos(const Message& message);
  void OnAllianceRanges(const Message& message);
  void OnLittleThrone(const Message& message);

  std::unique_ptr<pb::ItemCityMoveExcuteReq> cityMove;  // that the server has proposed
};
