// The world map with the tables and pictures of the game, zoomed out as far as it rests.
#pragma once

#include "bench/Ratio.h"
#include "core/Login.h"
#include "core/MsgDef.h"
#include "engine/device/Display.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scenes.h"
#include "engine/values/Log.h"
#include "net/GameSocketClient.h"
#include "net/ProtoDef.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"

// On a small screen, so that the work counted is ours and not the drawing of pixels.
inline void EnterWorld() {
  Display::Resize(128, 58);
  LoadGameTables();
  Login::instance();
  WorldMap::instance();
  FrameLoop::Step(0);
  pb::LoginResponseMsg reply;
  reply.set_serverid(1);
  reply.set_x(350);
  reply.set_y(400);
  GameBase::Packet packet;
  packet.PacketCmdID = ProtoDef::LOGINREQ;
  packet.data = GameBase::Bytes(reply.SerializeAsString());
  GameSocketClient::instance().RecieveData(packet);
  FrameLoop::Step(0);
  Dispatcher::Send(MsgDef::MSG_CONFIG_LOAD_COMPLETE);
  Layout::ReadFrom(Folders::Source() + "/src");
  Log::SetLevel(Log::Level::Warning);
  Scenes::LoadAsync("WorldMap");
  while (!WorldMapCamera::Instance) FrameLoop::Step(0.02f);
  for (int i = 0; i < 90; ++i) FrameLoop::Step(0.02f);
  WorldMapCamera::Instance->worldCamera->orthographicSize = 18;
  for (int i = 0; i < 10; ++i) FrameLoop::Step(0.02f);
}
