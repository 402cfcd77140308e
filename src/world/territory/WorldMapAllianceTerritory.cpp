/*
 * Feeds the server's news of alliance buildings into the grid and has one routine work it off in
 * steps. The handlers change `atGrid` and call `StartProcessing`, which puts up `needProcess`. The
 * routine takes the flag down, claims, traces, renews the lines of the player's alliance and then
 * sends the land round. Requests that come meanwhile put the flag up again and together cause one
 * more round.
 */
#include "world/territory/WorldMapAllianceTerritory.h"

#include "core/MsgDef.h"
#include "engine/values/Log.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/territory/WorldMapMyLineEfx.h"

REGISTER_COMPONENT(WorldMapAllianceTerritory)

namespace {

bool IsSound(const pb::PushAllianceBuild& build) {
  // The grid takes 0 for free land and negative owners for traced sides, so an id has to be above
  // 0.
  if (WorldMapUtils::IsInKingdom(build.x(), build.y()) && build.aid() > 0) return true;
  Log::Warning("no alliance ", build.aid(), " can have land at ", build.x(), ",", build.y());
  return false;
}

}  // namespace

void WorldMapAllianceTerritory::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_BUILD_LIST), &WorldMapAllianceTerritory::OnRecvAllianceList);
  Listen(Packet(ProtoDef::PUSH_REMOVE_ALLIANCE_BUILD), &WorldMapAllianceTerritory::OnRecvRemoveAlliance);
  Listen(MsgDef::MSG_POSTLOAD_SCENE, &WorldMapAllianceTerritory::OnEnterWorld);
  Listen(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &WorldMapAllianceTerritory::OnMyAllianceChanged);
  Listen(MsgDef::LOGIN_RELOGIN_SUCCESS, &WorldMapAllianceTerritory::OnRelogin);
}

// What was built or lost meanwhile is told by nobody, so the whole list has to come again.
void WorldMapAllianceTerritory::ClearData() {
  // The routine must not go on with a grid that is being emptied. `wasListed` stays set, so that a
  // relogin asks for the list again.
  job.Stop();
  needProcess = false;
  atGrid.Clear();
}

void WorldMapAllianceTerritory::OnRelogin(const Message&) {
  if (wasListed) WorldMap::instance().SendAllianceFortList();
}

// ---- what the server tells

void WorldMapAllianceTerritory::OnRecvAllianceList(const Message& message) {
  auto push = GameBase::Packet::Read<pb::WorldPushAllianceBuilds>(message);
  for (const pb::PushAllianceBuild& build : push.builds()) {
    if (IsSound(build)) atGrid.Add({build.x(), build.y(), build.buildid(), build.time(), build.aid()});
  }
  wasListed = true;
  if (atGrid.IsChanged()) StartProcessing();
  // Has to come before the send, which moves the push away.
  Log::Info("#line# recv count:", push.builds_size());
  MsgDef::MSG_ALLIANCE_BUILD_LIST.Send(std::move(push));
}

void WorldMapAllianceTerritory::OnRecvRemoveAlliance(const Message& message) {
  auto push = GameBase::Packet::Read<pb::WorldPushAllianceBuilds>(message);
  for (const pb::PushAllianceBuild& build : push.builds()) atGrid.Remove(build.x(), build.y());
  if (atGrid.IsChanged()) StartProcessing();
  if (Log::Enabled(Log::Level::Info)) Log::Info("#line# OnRecvRemoveAlliance:", push.ShortDebugString());
  MsgDef::MSG_REMOVE_ALLIANCE_BUILD.Send(std::move(push));
}

void WorldMapAllianceTerritory::OnMyAllianceChanged(const Message& message) {
  const auto mine = MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE.In(message);
  if (mine < 1) return Dispatcher::Send(MsgDef::MSG_WT_MOVINGLINE_REMOVE);
  // If no building changed, this round skips claiming and tracing, and only renews the lines and
  // the message.
  if (atGrid.allTerritories.contains(mine)) StartProcessing();
}

void WorldMapAllianceTerritory::OnEnterWorld(const Message&) {
  if (!atGrid.allTerritories.empty() || atGrid.IsChanged()) StartProcessing();
}

// ---- working it off

void WorldMapAllianceTerritory::StartProcessing() {
  needProcess = true;
  // One routine at a time, as two would work on the same grid.
  if (!job.IsRunning()) job = StartRoutine(ProcessAllTerritoryBorder());
}

Routine WorldMapAllianceTerritory::ProcessAllTerritoryBorder() {
  constexpr float kPause = 1.3f;
  while (needProcess) {
    // First everybody hears of what has changed.
    co_await NextFrame();
    // Taken down before the work, not after it: a building that comes during the steps or the
    // pause sets it again and isn't forgotten.
    needProcess = false;
    if (atGrid.IsChanged()) {
      // Sorts a copy of the buildings, so one that is added before the tracing in the next frame
      // can't get mixed into it.
      atGrid.ClaimTiles();
      co_await NextFrame();
      atGrid.TraceBorders();
      co_await NextFrame();
    }
    WorldMapMyLineEfx::instance().Init(atGrid, PlayerInfo::AllianceId());
    co_await NextFrame();
    MsgDef::MSG_WORLD_TERRITORY_CHANGED.Send(static_cast<const WorldMapATGrid*>(&atGrid));
    co_await Seconds(kPause);
  }
}

// ---- placing

bool WorldMapAllianceTerritory::IsPosConstructValid(int x, int y, int buildId) const {
  if (WorldMapMarch::IsBlackPoint(x, y)) return false;
  // An alliance id below 1 matches no owner, which leaves only forts on free land.
  return atGrid.IsPosConstructValid(x, y, buildId, PlayerInfo::AllianceId());
}
