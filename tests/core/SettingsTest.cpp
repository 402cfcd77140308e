/*
 * Checks how the phone's data decides the quality level and frame rate, and how lists and switches
 * pushed by the server end up in GameSetting. Phone data is written straight into SDKManager,
 * while server data goes through the dispatcher as packets, as it would from the network.
 */
#include "core/settings/Settings.h"

#include <gtest/gtest.h>

#include "core/MsgDef.h"
#include "core/Platform.h"
#include "core/settings/GameSetting.h"
#include "engine/device/Display.h"
#include "engine/scene/FrameLoop.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "sdk/SDKManager.h"
#include "sdk/nuvra/NuvraSettings.h"

namespace {

// Delivers a message in serialized form under the event name made from its opcode. The opcode is
// cut to 16 bits for the packet, so it has to fit.
void Receive(int opcode, const google::protobuf::Message& body) {
  GameBase::Packet packet;
  packet.PacketCmdID = static_cast<int16_t>(opcode);
  packet.data = GameBase::Bytes(body.SerializeAsString());
  Dispatcher::Send(Packet(opcode), packet);
}

}  // namespace

TEST(Settings, TheDeviceIsWhatThePhoneTellsOfIt) {
  using LOD = Settings::eLOD;
  // The limits themselves still belong to the lower level: 1800000 is Low and 1800001 is Mid with
  // 5 cores, and 2000000000 of memory is Low even with 8 fast cores. An empty core count means an
  // unknown phone, which gets High whatever the rest says.
  const struct {
    const char *cores, *frequency, *memory;
    LOD expected;
  } cases[] = {
      {"8", "2500000", "4000000000", LOD::High}, {"8", "2400000", "4000000000", LOD::Mid},
      {"6", "3000000", "4000000000", LOD::Mid},  {"4", "3000000", "4000000000", LOD::Low},
      {"5", "1800000", "4000000000", LOD::Low},  {"8", "2500000", "2000000000", LOD::Low},
      {"5", "1800001", "2000000001", LOD::Mid},  {"", "1000000", "1000000000", LOD::High},
  };
  EXPECT_EQ(Settings::DeviceLOD(), LOD::High);
  for (auto& phone : cases) {
    SDKManager::instance().phoneInfo = {"", phone.cores, phone.frequency, phone.memory};
    EXPECT_EQ(Settings::DeviceLOD(), phone.expected)
        << phone.cores << ' ' << phone.frequency << ' ' << phone.memory;
  }
  // A weak phone saves power unless its player wants otherwise.
  SDKManager::instance().phoneInfo = {"", "4", "1000000", "1000000000"};
  GameSetting::instance().SavePowerOptionChange();
  EXPECT_EQ(Display::FrameRate(), 30);

  EXPECT_FALSE(Platform::IsTrunk());
  // The app id is read again at the second call, so the change shows at once.
  NuvraSettings::vornAppId = "marchland-trunk";
  EXPECT_TRUE(Platform::IsTrunk());
}

TEST(GameSetting, KeepsTheListsAndSwitchesOfTheServer) {
  GameSetting& setting = GameSetting::instance();
  FrameLoop::Step(0.01f);

  pb::RoleChangeResp roles;
  roles.add_roles()->mutable_server()->set_serverid(4);  // without a player
  for (int server : {4, 4, 6}) {
    auto* role = roles.add_roles();
    role->mutable_server()->set_serverid(server);
    role->mutable_player();
  }
  Receive(ProtoDef::RoleList, roles);
  // Server 4 is listed three times, but the role without a player does not count, which leaves 2.
  EXPECT_EQ(setting.GetRoleCount(4), 2);
  EXPECT_EQ(setting.GetRoleCount(5), 0);

  pb::ServerListResp servers;
  servers.add_servers()->set_name("Dust Valley");
  Receive(ProtoDef::PUSH_SERVER_LIST, servers);
  // A list that comes again replaces the old one and is not added to it.
  Receive(ProtoDef::PUSH_SERVER_LIST, servers);
  ASSERT_EQ(setting.ServerList.size(), 1u);
  EXPECT_EQ(setting.ServerList[0].name(), "Dust Valley");

  pb::FBtokenOnOff silent;
  // The server's flags mean silence, so they are the reverse of the local ones: battle true gives
  // BattleMsg false, and an unset flag gives true. ToServer turns them back.
  silent.set_battle(true);
  silent.set_resource(true);
  Receive(ProtoDef::PUSH_FB_ON_OFF, silent);
  EXPECT_FALSE(setting.BattleMsg);
  EXPECT_FALSE(setting.DevelopmentMsg);
  EXPECT_TRUE(setting.MassMsg);
  EXPECT_EQ(setting.ToServer().SerializeAsString(), silent.SerializeAsString());
}
