#include "city/CityTimeManage.h"
#include "core/flow/SceneLoader.h"
#include "features/tutorial/Tutorial.h"
#include "tests/player/PlayerFixture.h"

namespace {

using WeatherTest = PlayerTest;

TEST_F(WeatherTest, ItRainsForAMinuteNowAndThenWhereItCanBeSeen) {
  Start<CityTimeManage, SceneLoader>();
  constexpr int kHour = kNow / 3600 * 3600;
  struct {
    const char* scene;
    int minute;
    Enum_CityWeather weather;
  } const ticks[] = {{SceneLoader::CitySceneName, 31, Enum_CityWeather::Sun},
                     {SceneLoader::CitySceneName, 32, Enum_CityWeather::Rain},
                     {SceneLoader::GirlSceneName, 33, Enum_CityWeather::Rain},
                     {SceneLoader::WorldMapSceneName, 34, Enum_CityWeather::Sun},
                     {SceneLoader::WorldMapSceneName, 48, Enum_CityWeather::Rain}};
  CityTimeManage& sky = CityTimeManage::instance();
  Hear({MsgDef::MSG_CITYWEATHER_CHANGE});
  for (auto [scene, minute, weather] : ticks) {
    SceneLoader::instance().CurSceneName = scene;
    SetTime(kHour + minute * 60 + 5);
    sky.MinUpdate();
    EXPECT_EQ(sky.CityWeather(), weather) << scene << " at " << minute;
  }
  EXPECT_EQ(Heard().size(), 3u);

  Tutorial::wantsSun = true;
  sky.MinUpdate();
  Tutorial::wantsSun = false;
  EXPECT_EQ(sky.CityWeather(), Enum_CityWeather::Sun);
  EXPECT_EQ(Heard().size(), 1u) << "the rain on the screen ends too";
  Dispatcher::Send(MsgDef::MSG_POSTLOAD_SCENE, SceneLoader::LoginSceneName);
  EXPECT_EQ(sky.CityWeather(), Enum_CityWeather::Sun);
}

}  // namespace
