/*
 * Keeps the running scout reports in two maps. A push from the server replaces both, while the
 * answer to the player's own request goes through TakeScouts and replaces the players alone.
 */
#include "world/bookmarks/WorldMapScout.h"

#include "core/MsgDef.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(WorldMapScout)

WorldMapScout::WorldMapScout() = default;
WorldMapScout::~WorldMapScout() = default;

void WorldMapScout::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_SCOUT_LIST), &WorldMapScout::OnRecvScout);
  Listen(MsgDef::LOGIN_RELOGIN_SUCCESS, &WorldMapScout::OnRelogin);
}

void WorldMapScout::ClearData() {
  // wasListed is kept, as OnRelogin needs it to know that the list must be fetched again.
  scoutDic.clear();
  allianceBuildDic.clear();
}

// A new login has cleared the list, for which the main screen asks only once.
void WorldMapScout::OnRelogin(const Message&) {
  if (wasListed) WorldMap::instance().SendReqScoutList();
}

void WorldMapScout::TakeScouts(const pb::WorldScoutStateListResp& list) {
  wasListed = true;
  scoutDic.clear();
  // Should a player appear twice, the later entry wins.
  for (const pb::WorldScoutState& scout : list.scouts()) scoutDic[scout.targetuid()] = scout;
}

void WorldMapScout::OnRecvScout(const Message& message) {
  const auto list = GameBase::Packet::Read<pb::WorldScoutStateListResp>(message);
  TakeScouts(list);
  // Cleared here and not in TakeScouts, whose other callers bring no alliance buildings and would
  // wipe these.
  allianceBuildDic.clear();
  for (const pb::WorldScoutState& scout : list.alliancescouts()) allianceBuildDic[scout.buildid()] = scout;
}
