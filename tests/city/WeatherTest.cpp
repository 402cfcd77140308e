/*
 * Walks the city clock through chosen minutes of one hour, with the scene set by hand, and
 * compares the weather and the number of change messages. A login reply then begins the tutorial,
 * which turns the weather back to Sun.
 */
#include "city/CityTimeManage.h"
#include "features/tutorial/NoviceGuid.h"
#include "proto/LoginMsg.pb.h"
#include "startup/SceneLoader.h"
#include "tests/player/PlayerFixture.h"

namespace {

using WeatherTest = PlayerTest;

TEST_F(WeatherTest, ItRainsForAMinuteNowAndThenWhereItCanBeSeen) {
  LoadTables({{"ConfNoviceGuid", "Id\tMotherGroup\tGroup\n1\t1\t1\n"}});
  Start<CityTimeManage, SceneLoader, NoviceGuid>();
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
    // kHour is cut down to a full hour, so minute 32 becomes 32 * 60 + 5 = 1925 seconds past it.
    SetTime(kHour + minute * 60 + 5);
    sky.MinUpdate();
    EXPECT_EQ(sky.CityWeather(), weather) << scene << " at " << minute;
  }
  // Rain at 32, Sun at 34 and Rain at 48 make three changes. Heard() empties its list when read,
  // so the count after the login is 1 and not 4.
  EXPECT_EQ(Heard().size(), 3u);

  pb::LoginResponseMsg login;
  login.set_guidestep(1);
  MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(login);  // the tutorial begins
  sky.MinUpdate();
  EXPECT_EQ(sky.CityWeather(), Enum_CityWeather::Sun);
  EXPECT_EQ(Heard().size(), 1u) << "the rain on the screen ends too";
  MsgDef::MSG_POSTLOAD_SCENE.Send(SceneLoader::LoginSceneName);
  EXPECT_EQ(sky.CityWeather(), Enum_CityWeather::Sun);
}

}  // namespace
