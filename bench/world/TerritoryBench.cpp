// The land of alliances: what a frame costs while it is worked out anew.
#include "bench/world/EnterWorld.h"
#include "engine/scene/FrameLoop.h"
#include "net/GameSocketClient.h"
#include "net/ProtoDef.h"
#include "proto/WorldMsg.pb.h"
#include "world/territory/WorldMapAllianceTerritory.h"

namespace {

// The longest frame, in milliseconds, while the land of 200 alliance buildings is worked out and drawn anew.
// Other programs may interrupt any single frame, so the best of several counts.
RATIO(FrameOfTracingAllianceLand, 4) {
  WorldMapAllianceTerritory::instance();
  EnterWorld();
  double best = 1;
  for (int round = 0; round < 9; ++round) {
    pb::WorldPushAllianceBuilds push;
    for (int i = 0; i < 200; ++i) {
      pb::PushAllianceBuild& build = *push.add_builds();
      build.set_x(280 + i % 14 * 12 + round);
      build.set_y(320 + i / 14 * 12);
      build.set_buildid(1220200);
      build.set_time(i);
      build.set_aid(1 + i / 70);
    }
    GameBase::Packet packet;
    packet.PacketCmdID = ProtoDef::PUSH_ALLIANCE_BUILD_LIST;
    packet.data = GameBase::Bytes(push.SerializeAsString());
    GameSocketClient::instance().RecieveData(packet);
    double longest = 0;
    for (int i = 0; i < 20; ++i) longest = std::max(longest, Seconds([] { FrameLoop::Step(0.1f); }));
    best = std::min(best, longest);
    if (WorldMapAllianceTerritory::instance().Land().allTerritories.size() != 3) return -1;
    packet.PacketCmdID = ProtoDef::PUSH_REMOVE_ALLIANCE_BUILD;
    GameSocketClient::instance().RecieveData(packet);
    for (int i = 0; i < 20; ++i) FrameLoop::Step(0.1f);
  }
  return best * 1000;
}

}  // namespace
