#include "world/bookmarks/WorldMapScout.h"

#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"

REGISTER_COMPONENT(WorldMapScout)

WorldMapScout::WorldMapScout() = default;
WorldMapScout::~WorldMapScout() = default;

void WorldMapScout::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_SCOUT_LIST), &WorldMapScout::OnRecvScout);
}

void WorldMapScout::ClearData() {
  scoutDic.clear();
  allianceBuildDic.clear();
}

void WorldMapScout::TakeScouts(const pb::WorldScoutStateListResp& list) {
  scoutDic.clear();
  for (const pb::WorldScoutState& scout : list.scouts()) scoutDic[scout.targetuid()] = scout;
}

void WorldMapScout::OnRecvScout(const Message& message) {
  const auto list = GameBase::Packet::Read<pb::WorldScoutStateListResp>(message);
  TakeScouts(list);
  allianceBuildDic.clear();
  for (const pb::WorldScoutState& scout : list.alliancescouts()) allianceBuildDic[scout.buildid()] = scout;
}
