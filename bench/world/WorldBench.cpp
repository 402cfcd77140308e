// The ground of the world map: what a frame costs while the player drags over it.
#include "bench/Ratio.h"
#include "core/Logger.h"
#include "core/MsgDef.h"
#include "core/flow/Login.h"
#include "data/ConfigLoader.h"
#include "engine/device/Display.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scenes.h"
#include "net/GameSocketClient.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Folders.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/territory/WorldMapAllianceTerritory.h"

namespace {

double Seconds(const std::function<void()>& run) {
  auto start = std::chrono::steady_clock::now();
  run();
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

// On a small screen, so that the work counted is ours and not the drawing of pixels.
void EnterWorld() {
  Display::Resize(128, 58);
  ConfigLoader::source = ConfigLoader::FromFolder(Folders::Tables());
  ConfigLoader::instance().Clear();
  ConfigLoader::instance().LoadAllConfig();
  ConfigLoader::instance().LoadConfigList();
  Login::instance().loginMsg().set_serverid(1);
  Login::instance().loginMsg().set_x(350);
  Login::instance().loginMsg().set_y(400);
  WorldMap::instance();
  WorldMapAllianceTerritory::instance();
  FrameLoop::Step(0);
  Dispatcher::Send(MsgDef::MSG_CONFIG_LOAD_COMPLETE);
  Layout::ReadFrom(Folders::Source() + "/src");
  Logger::displayLog = false;
  Scenes::LoadAsync("WorldMap");
  while (!WorldMapCamera::Instance) FrameLoop::Step(0.02f);
  for (int i = 0; i < 90; ++i) FrameLoop::Step(0.02f);
  WorldMapCamera::Instance->worldCamera->orthographicSize = 18;
  for (int i = 0; i < 10; ++i) FrameLoop::Step(0.02f);
}

// The longest frame, in milliseconds, of a fast drag over all kinds of land, zoomed out. Other programs may
// interrupt any single drag, so the best of several counts.
RATIO(FrameOfADragOverTheWorld, 4) {
  EnterWorld();
  double best = 1;
  for (int round = 0; round < 9; ++round) {
    double longest = 0;
    for (int i = 0; i < 120; ++i) {
      const float way = static_cast<float>(i) * 2.5f;
      WorldMapCamera::Instance->QuickLocate(300 + way, 350 + way * 0.6f);
      longest = std::max(longest, Seconds([] { FrameLoop::Step(0.016f); }));
    }
    best = std::min(best, longest);
  }
  return best * 1000;
}

// A frame over land without a touch, in milliseconds.
RATIO(FrameOverTheWorldInMilliseconds, 2) {
  EnterWorld();
  std::vector<double> frames;
  for (int i = 0; i < 200; ++i) frames.push_back(Seconds([] { FrameLoop::Step(0.016f); }));
  std::nth_element(frames.begin(), frames.begin() + 100, frames.end());
  return frames[100] * 1000;
}

// The longest frame, in milliseconds, while the land of 200 alliance buildings is worked out and drawn anew.
// Other programs may interrupt any single frame, so the best of several counts.
RATIO(FrameOfTracingAllianceLand, 4) {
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
