// The world map's scene, in a kingdom at (5, 5) with an open neighbour to the right and a closed one above.
#pragma once

#include <fstream>

#include "engine/device/Display.h"
#include "engine/scene/Scenes.h"
#include "features/throne/KingBattleManager.h"
#include "player/SwitchServerData.h"
#include "standin/Folders.h"
#include "startup/SceneLoader.h"
#include "tests/player/PlayerFixture.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapTerrain.h"

class WorldSceneTest : public PlayerTest {
 protected:
  // These match the ids in the server table below: 8 lies to the right of 7, 9 above it, and 10
  // diagonally across.
  static constexpr int kOwn = 7, kRight = 8, kAbove = 9, kAcross = 10;

  WorldSceneTest() {
    LoadTables(
        {{"ConfServerList", "Id\tPos\n7\t5,5\n8\t6,5\n9\t5,6\n10\t6,6\n"},
         {"ConfMapResource", "Id\tResource\tSound\n1\t1000004\tU_001\n2\t1000001\tU_001\n"},
         {"ConfParameter",
          "Id\tValue\nFieldCastle\t0,0,10,15\nKingBattleTowerTimeMax\t600\nKingBattleTowerTimeMin\t60\n"},
         {"ConfMapMonster", "Id\tModel\n1\tmonster_1\n2\tmonster_2\n"}});
    Start<WorldMap, KingBattleManager, SwitchServerData, ::Login>();
    // Sent by hand once the managers run, because the tables were loaded before there was anybody
    // to hear of it.
    Dispatcher::Send(MsgDef::MSG_CONFIG_LOAD_COMPLETE);
    pb::LoginResponseMsg reply;
    reply.set_serverid(kOwn);
    reply.set_x(350);
    reply.set_y(400);
    OpenSwitch(reply, 17);  // the throne war
    Login(reply);
    pb::ServerListResp open;
    // Kingdoms above and across are in the table but not in this list, and that is what makes them
    // closed.
    for (int kingdom : {kOwn, kRight}) open.add_servers()->set_serverid(kingdom);
    Receive(ProtoDef::PUSH_SERVER_LIST, open);
    Layout::SetSource([](std::string_view name) -> std::optional<std::string> {
      // Any panel gets the same empty frame, so opening one works without its real layout. Other
      // names are searched in the folders in turn and the first file found wins; a name found
      // nowhere yields no layout.
      if (name.ends_with("Panel")) return "<OpenedPanel width='400' height='300'/>";
      for (const char* folder : {"/src/world/", "/src/world/points/", "/src/features/alliance/",
                                 "/src/features/throne/war/", "/src/features/events/boss/"}) {
        std::ifstream file(Folders::Source() + folder + std::string(name) + ".xml");
        if (file) return std::string(std::istreambuf_iterator<char>(file), {});
      }
      return std::nullopt;
    });
    EnterWorld();
  }
  ~WorldSceneTest() override {
    // Goes over a copy, since destroying a root changes the list of roots. Lasting objects are
    // left alone.
    for (SceneObject* root : std::vector<SceneObject*>(SceneObject::Roots())) {
      if (!root->isLasting) root->DestroyNow();
    }
  }

  // Loading moves on only while frames are stepped. The 80 frames make 1.6 seconds, after which
  // the camera has settled.
  void EnterWorld() {
    auto loading = Scenes::LoadAsync("WorldMap");
    while (!loading->isDone) FrameLoop::Step(0.02f);
    SceneLoader::instance().CurSceneName = SceneLoader::WorldMapSceneName;
    for (int i = 0; i < 80; ++i) FrameLoop::Step(0.02f);  // the camera comes down
  }
  // Camera and terrain exist only while the scene does, so these may be used after EnterWorld and
  // not before.
  static WorldMapCamera& TheCamera() { return *WorldMapCamera::Instance; }
  static WorldMapTerrain& Terrain() { return *WorldMapTerrain::Instance; }
  static WorldServerList& Kingdoms() { return WorldMap::instance().worldServerlist; }
};
