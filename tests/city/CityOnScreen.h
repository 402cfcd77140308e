// The played city with its scene and panels, touched as a player does.
#pragma once

#include "city/view/HomeMap.h"
#include "data/Language.h"
#include "engine/device/Display.h"
#include "engine/input/InputScript.h"
#include "engine/scene/Scenes.h"
#include "standin/DayCounts.h"
#include "standin/Folders.h"
#include "tests/city/PlayedCity.h"
#include "ui/UIManageMessager.h"

class CityOnScreenTest : public PlayedCityTest {
 protected:
  CityOnScreenTest() {
    // The bubble of the hall of fame would lie over what tests tap.
    server.WithPlayer([](Player& player) { DayCounts::Set(player, 4, (1 << 14) - 1); });
    Display::Open({.width = 334, .height = 188, .title = "", .isHeadless = true});
    Layout::ReadFrom(Folders::Source() + "/src");
    Language::instance().RefreshMyDict();
    UIManager::instance().CreateBaseUI();
    UIManageMessager::instance().showMainUIS = false;  // offers have been seen
    Scenes::LoadAsync("City");
    EXPECT_TRUE(Shows([&] { return HomeMap::instance && Views().size() == city.MyAllBuildings().size(); }));
  }

  static const OrderedMap<int64_t, Ref<BaseUIBuilding>>& Views() {
    return HomeMap::instance->CurMapBuildings();
  }
  BaseUIBuilding& View(BaseBuilding* building) { return *Views().at(building->id); }
  static std::string At(BaseBuilding* building) { return Concat("buildings/", building->id); }

  // Game time runs faster than the clock, but the server gets the real time that it needs.
  static bool Shows(const std::function<bool()>& condition) {
    for (int frame = 0; !condition(); ++frame) {
      if (frame > 1000) return false;
      FrameLoop::Step(0.05f);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
  }
  // The connection breaks, and comes back by itself.
  void LogInAnew() {
    Hear({MsgDef::LOGIN_RELOGIN_SUCCESS});
    Heard();
    server.DropConnections();
    EXPECT_TRUE(Shows([&] { return !Heard().empty(); }));
    for (int i = 0; i < 5; ++i) FrameLoop::Step(0.05f);  // all managers take their part
  }
  // Taps one after another, with time between for the camera to come to rest.
  static void Taps(std::initializer_list<std::string> names) {
    std::string script;
    for (const std::string& name : names) script += Concat("tap ", name, "\nwait 1.5\n");
    Play(script);
  }
  // So far over the ground.
  static void Drag(BaseBuilding* building, int cellsX, int cellsY) {
    auto screen = [](float x, float z) { return Vector2(Camera::Main()->WorldToScreen({x, 0, z})); };
    Vector2 way = screen(static_cast<float>(cellsX), static_cast<float>(cellsY)) - screen(0, 0);
    way = way / UiRoot::PixelsPerUnit();
    Play(Concat("drag ", At(building), ' ', way.x, ' ', way.y, "\nwait 1"));
  }
  static void Play(const std::string& text) {
    InputScript script;
    script.Start(text, "the player");
    EXPECT_TRUE(Shows([&] { return script.IsOver(); }));
    EXPECT_FALSE(script.HasFailed());
  }
};
