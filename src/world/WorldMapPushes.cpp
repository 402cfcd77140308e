// What the game server tells about the world map, and the events that pass it on.
#include "core/Login.h"
#include "core/MsgDef.h"
#include "data/Language.h"
#include "engine/values/Log.h"
#include "features/events/littlewar/LittleWarManager.h"
#include "net/ProtoDef.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/ArtifactMsg.pb.h"
#include "proto/LoginMsg.pb.h"
#include "proto/Report.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManageMessager.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"
#include "world/bookmarks/WorldMapScout.h"
#include "world/marches/MarchKinds.h"

namespace {

// The overload is picked at compile time by the type of the reply that Raise has read. Only the
// count and the asked tile are logged, not the points themselves.
void LogArrival(const pb::WorldPointLoadResp& points) {
  const pb::PointMsg& asked = points.reqpoint();
  Log::Info("#world# Worldpoints:", points.worldpoints_size(), " req:", asked.x(), ",", asked.y());
}
void LogArrival(const pb::WorldMarchLoadResp& marches) {
  const pb::PointMsg& asked = marches.reqpoint();
  Log::Info("~!load marches:", marches.marchs_size(), " req:", asked.x(), ",", asked.y());
}
void LogArrival(const pb::WorldPointMsg& point) {
  Log::Info("10551地图点信息更新：：：", point.ShortDebugString());
}
void LogArrival(const pb::ScoutReprot& report) {
  Log::Info("#world# march army:", report.ShortDebugString());
}
// Takes the replies without an overload above and logs nothing. Where both fit, C++ prefers the
// ordinary function, so one more overload above Raise is enough to have another message logged.
template<class Reply>
void LogArrival(const Reply&) {}

// Login's city changes only if the place lies within 0 to 1199 on both axes: (1199, 5) is taken,
// while (1200, 5) is logged as an error and leaves the old city. Callers must stop on false, or
// they would announce a move that didn't happen.
bool MoveCity(const pb::PointMsg& place) {
  const bool isPossible = WorldMapUtils::IsInKingdom(place.x(), place.y());
  if (isPossible) Login::instance().city = {place.x(), place.y()};
  if (!isPossible) Log::Error(Concat("no city can stand at ", place.x(), ',', place.y()));
  return isPossible;
}

}  // namespace

// One instance for each event. The event's Carried type decides how the packet is read, so a row
// in kPushes names the event alone, and its opcode must bring that very message. As a template
// argument by reference, the event has to be an object with static storage.
template<const auto& event>
void WorldMap::Raise(const Message& message) {
  auto reply = GameBase::Packet::Read<typename std::remove_cvref_t<decltype(event)>::Carried>(message);
  // Logging comes before Send, since the reply is moved away there and may be empty afterwards.
  if (Log::Enabled(Log::Level::Info)) LogArrival(reply);
  event.Send(std::move(reply));
}

void WorldMap::ListenToPushes() {
  struct Push {
    int opcode;
    void (WorldMap::*hear)(const Message&);
  };
  // Raise serves where a message is just passed on, a method of its own where state changes or
  // other steps are needed. Several opcodes may lead to one event: all three rally scouts raise
  // MSG_SCOUT_RALLY.
  static constexpr Push kPushes[] = {
      // Points and marches
      {ProtoDef::RALLY_MARCH_REQ, &WorldMap::OnRallyMarch},
      {ProtoDef::PUSH_MAP_LAOD_WORLDPOINTS, &WorldMap::Raise<MsgDef::MSG_WORLD_LOAD_POINTS>},
      {ProtoDef::PUSH_MAP_LOAD_WORLDMARCHES, &WorldMap::Raise<MsgDef::MSG_SERVER_PUSH_MARCHES>},
      {ProtoDef::WORLDMAP_MARCH, &WorldMap::Raise<MsgDef::MSG_WORLD_MARCH>},
      {ProtoDef::PUSH_WORLDMARCHRESP, &WorldMap::Raise<MsgDef::MSG_SERVER_PUSH_MARCH>},
      {ProtoDef::PUSH_CHANGEWORLDMARCHRESP, &WorldMap::OnMarchChanged},
      {ProtoDef::PUSH_MAP_MARCH_RALLY_JOINER, &WorldMap::Raise<MsgDef::MSG_MARCH_RALLY_JOINE>},
      {ProtoDef::PUSH_WORLDPOINTMSG, &WorldMap::Raise<MsgDef::MSG_SERVER_PUSH_POINT>},
      {ProtoDef::PUSH_NEW_CITY_POINT, &WorldMap::OnNewCityPoint},
      {ProtoDef::PUSH_CITY_MOVE, &WorldMap::OnCityMoved},
      {ProtoDef::WORLDMAP_MARCH_TIME, &WorldMap::Raise<MsgDef::MSG_WORLD_MARCH_TIME>},
      {ProtoDef::CHECK_MYMARCH_ISOK, &WorldMap::Raise<MsgDef::MSG_CHECK_MY_MARCH_IS_OK>},
      {ProtoDef::CAMP_TEMPLATE, &WorldMap::OnFormationSaved},
      {ProtoDef::CAMP_TEMPLATE_REQ, &WorldMap::Raise<MsgDef::MSG_WORLD_CAMP_TEMPLATES_RESP>},
      {ProtoDef::PUSH_SERVER_ERROR_CODE, &WorldMap::Raise<MsgDef::MSG_SERVER_PUSH_TIP>},
      {ProtoDef::PUSH_SERVER_LIST, &WorldMap::OnServerList},
      // Search and mini map
      {ProtoDef::WORLD_MONSTER_SEARCH, &WorldMap::Raise<MsgDef::MSG_WORLD_MONSTER_SEARCH>},
      {ProtoDef::MINIMAP_REQ, &WorldMap::Raise<MsgDef::MSG_MINIMAP_LIST>},
      // Scouting and rallies
      {ProtoDef::SCOUT_LIST, &WorldMap::OnScoutList},
      {ProtoDef::SCOUT_MARCHING, &WorldMap::Raise<MsgDef::MSG_PLAYER_ARMY_DETAIL>},
      {ProtoDef::SCOUT_REINFORCE_CITY, &WorldMap::Raise<MsgDef::MSG_PLAYER_REINFORCE_ARMY_DETAIL>},
      {ProtoDef::WORLD_SCOUT_RALLY, &WorldMap::Raise<MsgDef::MSG_SCOUT_RALLY>},
      {ProtoDef::CAMP_SCOUT_RALLY, &WorldMap::Raise<MsgDef::MSG_SCOUT_RALLY>},
      {ProtoDef::THRONE_SCOUT_RALLY, &WorldMap::Raise<MsgDef::MSG_SCOUT_RALLY>},
      {ProtoDef::RALLY_POINT_REQ, &WorldMap::Raise<MsgDef::MSG_LEADER_POINT>},
      {ProtoDef::RALLY_DISSOLVE, &WorldMap::OnRallyDissolved},
      // Alliance buildings
      {ProtoDef::WORLD_SCOUT_ALLIANCE_BUILD_REQ, &WorldMap::Raise<MsgDef::MSG_SCOUT_ALLIANCE_BUILD>},
      {ProtoDef::ALLIANCE_GATHER_SCOUT, &WorldMap::Raise<MsgDef::MSG_SCOUT_ALLIANCE_BUILD>},
      {ProtoDef::ALLIANCE_LEADER_INFO_REQ, &WorldMap::Raise<MsgDef::MSG_ALLIANCE_LEADER_INFO>},
      {ProtoDef::ALLIANCE_DEFAULT_POS, &WorldMap::OnAllianceDefaultPos},
      {ProtoDef::PUSH_ALLIANCE_RANGE_POINTS, &WorldMap::OnAllianceRanges},
      {ProtoDef::WAREHOUSE_INFO_LIST, &WorldMap::Raise<MsgDef::MSG_WAREHOUSE_INFO_LIST>},
      {ProtoDef::WAREHOUSE_FETCH, &WorldMap::Raise<MsgDef::MSG_WAREHOUSE_FETCH>},
      // Moving the city, resources, artifacts, events and the throne's war
      {ProtoDef::CITY_MOVE_GET_POINT, &WorldMap::Raise<MsgDef::MSG_CITY_MOVE_GET_POINT>},
      {ProtoDef::GET_RESOURCE_LEVEL, &WorldMap::OnResourceLevel},
      {ProtoDef::GET_ARTIFACT_LIST, &WorldMap::Raise<MsgDef::MSG_GET_GENERAL_ARTIFACT_EQUIP_INFO>},
      {ProtoDef::VISIT_NPC_OPEN_UI, &WorldMap::Raise<MsgDef::MSG_VISIT_NPC_OPEN_UI>},
      {ProtoDef::VISIT_NPC_RANK, &WorldMap::Raise<MsgDef::MSG_VISIT_NPC_RANK>},
      {ProtoDef::VISIT_NPC_OPEN_BOX, &WorldMap::Raise<MsgDef::MSG_VISIT_NPC_OPEN_BOX>},
      {ProtoDef::LITTLE_THRONE_TOWER_OPEN_UI, &WorldMap::OnLittleThrone},
      {ProtoDef::LITTLE_THRONE_TOWER_GET_REWARD,
       &WorldMap::Raise<MsgDef::MSG_ACTIVITY_LITTLE_THRONE_GET_REWARD>},
      {ProtoDef::GET_AWARD_ALLOCATION_INFO, &WorldMap::Raise<MsgDef::MSG_AWARD_ALLOCATION_INFO>},
      {ProtoDef::SEND_ALLOCATION_INFO, &WorldMap::Raise<MsgDef::MSG_AWARD_ALLOCATION_RESP>},
  };
  for (const Push& push : kPushes) Listen(Packet(push.opcode), push.hear);
  // This is an event and not an opcode, so it stands outside the table and needs no Packet.
  Listen(MsgDef::MSG_CONFIG_LOAD_COMPLETE, &WorldMap::OnTablesLoaded);
}

void WorldMap::OnTablesLoaded(const Message&) {
  StartRoutine(worldServerlist.Init());
}

void WorldMap::OnServerList(const Message& message) {
  worldServerlist.RecvServerListInfo(GameBase::Packet::Read<pb::ServerListResp>(message));
}

// ---- marches

void WorldMap::OnMarchChanged(const Message& message) {
  auto march = GameBase::Packet::Read<pb::WorldMarchResp>(message);
  // An assembled march that doesn't lead a rally, or a leading one in another state, raises only
  // the general event below.
  if (march.marchstate() == pb::WorldMarchResp::RALLY_ASSEMBLED && MarchKinds::LeadsRally(march.type())) {
    Log::Info("startRallychat2::", march.marchid());
    // Sent without a move because the same march goes out once more below.
    MsgDef::MSG_RALLY_START.Send(march);
  }
  MsgDef::MSG_SERVER_PUSH_CHANGE_MARCH.Send(std::move(march));
}

void WorldMap::OnRallyMarch(const Message& message) {
  MsgDef::MSG_RALLY_MARCH_REQ.Send(GameBase::Packet::Read<pb::WorldMarchResp>(message));
}

void WorldMap::OnRallyDissolved(const Message&) {
  // The packet isn't read, and the event carries nothing from it.
  Dispatcher::Send(this, MsgDef::MSG_RALLY_DISSOLVE_MAECH, {}, 0);
}

void WorldMap::OnFormationSaved(const Message& message) {
  auto formations = GameBase::Packet::Read<pb::WorldCampTemplatesResp>(message);
  UIManager& panels = UIManager::instance();
  panels.OpenUI(UIConst::uiLogPanel, {Language::GetLang("formation_succeed")});
  if (panels.Opening(UIConst::worldMapMarchPanel)) panels.CloseUI(UIConst::worldMapMarchPanel);
  // The same event as for CAMP_TEMPLATE_REQ, so listeners take formations after a save as they do
  // after a request. By now the march panel has been told to close.
  MsgDef::MSG_WORLD_CAMP_TEMPLATES_RESP.Send(std::move(formations));
}

void WorldMap::OnScoutList(const Message& message) {
  WorldMapScout::instance().TakeScouts(GameBase::Packet::Read<pb::WorldScoutStateListResp>(message));
}

// ---- the player's city

void WorldMap::OnNewCityPoint(const Message& message) {
  auto place = GameBase::Packet::Read<pb::PointMsg>(message);
  if (!MoveCity(place)) return;
  // The city is already changed, while the view waits in the queue. The player may leave the map
  // in between, so IsOnMap is asked when the step runs and not when it is queued. The lambda
  // captures nothing and so doesn't depend on the packet.
  UIManageMessager::instance().EqueueMainUI([] {
    if (Travel::IsOnMap()) Travel::ToOwnTile();
  });
}

void WorldMap::OnCityMoved(const Message& message) {
  auto move = GameBase::Packet::Read<pb::WorldMapTeleportResp>(message);
  if (!MoveCity(move.curpoint())) return;
  // MoveCity has already set the new place, so both Travel and the listeners of MSG_CITY_MOVE can
  // find it in Login. An impossible place reaches neither.
  Travel::ToMovedCity();
  MsgDef::MSG_CITY_MOVE.Send(std::move(move));
}

void WorldMap::OnResourceLevel(const Message& message) {
  auto level = GameBase::Packet::Read<pb::Int32Resp>(message);
  // Stored before the event goes out, so a listener that reads resourceLevel gets the new value,
  // and before the reply is moved away.
  resourceLevel = level.param();
  MsgDef::MSG_RESOURCE_LEVEL.Send(std::move(level));
}

// ---- alliance buildings and events

void WorldMap::OnAllianceDefaultPos(const Message& message) {
  auto proposed = GameBase::Packet::Read<pb::BuildPositionResp>(message);
  // Without the terrain the proposal is dropped and not kept for the next visit.
  if (!WorldMapTerrain::Instance) return;  // the player has left the map
  WorldMapTerrain::Instance->ShowMovingAllianceBuild(proposed.point().x(), proposed.point().y(),
                                                     proposed.buildid());
}

void WorldMap::OnAllianceRanges(const Message& message) {
  auto ranges = GameBase::Packet::Read<pb::AllianceRangePointsResp>(message);
  // Replaces the whole list, so each push must carry all ranges, and an empty one clears them. No
  // event is sent here; readers see the change when they next look at allianceBuildingPoints.
  allianceBuildingPoints.assign(ranges.points().begin(), ranges.points().end());
}

void WorldMap::OnLittleThrone(const Message& message) {
  auto state = GameBase::Packet::Read<pb::KingWarActivityUIResp>(message);
  // Take comes first so that the manager is up to date when listeners hear the event. It gets the
  // state without a move, as the event still has to carry it.
  LittleWarManager::instance().Take(state);
  MsgDef::MSG_ACTIVITY_LITTLE_THRONE_OPEN_UI.Send(std::move(state));
}
