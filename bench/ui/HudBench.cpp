/*
 * Compares frames of a city with the main screen active and inactive. The city comes from a login
 * message with 40 buildings, and nothing is measured until the map holds them all and the screen
 * has had 100 frames to settle. Both sides then step the same scene.
 */
#include "bench/Ratio.h"
#include "city/CityManager.h"
#include "city/view/HomeMap.h"
#include "core/MsgDef.h"
#include "engine/device/Display.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/scene/Scenes.h"
#include "engine/values/Log.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Folders.h"
#include "standin/GameTables.h"
#include "ui/UIManager.h"

namespace {

// Frames of a city with the main screen at rest over it, drawn as on a phone, against those without it.
RATIO(FramesWithTheMainScreen, 1.2) {
  constexpr int kBuildings = 40, kFrames = 10;
  Log::SetLevel(Log::Level::Warning);
  Layout::ReadFrom(Folders::Source() + "/src");
  LoadGameTables();
  CityManager::instance();
  FrameLoop::Step(0);
  pb::LoginResponseMsg login;
  for (int i = 0; i < kBuildings; ++i) {
    pb::UserBuildingMsg& building = *login.mutable_buildinglist()->add_buildinglist();
    building.set_id(i + 2);
    building.set_itemid(CityManager::GetBuildDataByType(1 + i % BuildingType::HOSPITAL)->Id);
    // Eight to a row, 6 apart: building 13 is at x = 2 + 5 * 6 = 32 and y = 2 + 1 * 6 = 8.
    building.set_x(2 + i % 8 * 6);
    building.set_y(2 + i / 8 * 6);
  }
  MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(login);
  UIManager& ui = UIManager::instance();
  ui.CreateBaseUI();
  Scenes::LoadAsync("City");
  // The instance is tested first, as it may be null until the scene has come up.
  while (!HomeMap::instance || HomeMap::instance->CurMapBuildings().size() < kBuildings)
    FrameLoop::Step(0.01f);
  ui.OpenUI(UIConst::mainPanel);
  for (int i = 0; i < 100; ++i) FrameLoop::Step(0.016f);
  SceneObject* main = ui.GetUI(UIConst::mainPanel)->object;
  auto frames = [main](bool isShown) {
    main->SetActive(isShown);
    for (int i = 0; i < kFrames; ++i) FrameLoop::Step(0.016f);
  };
  return MeasureRatio([&] { frames(true); }, [&] { frames(false); }, 11);
}

}  // namespace
