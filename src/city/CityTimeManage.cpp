/*
 * Keeps the weather in step with the server's clock. Frame time adds up until a minute is full,
 * then MinUpdate picks sun or rain, and SetWeather tells listeners only of a change. A scene
 * change looks at the clock at once, except that the login scene resets everything and announces
 * it.
 */
#include "city/CityTimeManage.h"

#include "core/MsgDef.h"
#include "core/settings/Settings.h"
#include "core/time/TimeUtils.h"
#include "engine/scene/Time.h"
#include "features/tutorial/NoviceGuid.h"
#include "startup/SceneLoader.h"

REGISTER_COMPONENT(CityTimeManage)

namespace {
constexpr int kMinute = 60, kBetweenShowers = 16;  // minutes
}

std::span<const std::string_view> EnumNames(Enum_CityWeather) {
  static constexpr std::string_view names[] = {"Sun", "Rain"};
  return names;
}

void CityTimeManage::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_POSTLOAD_SCENE, &CityTimeManage::OnChangeScene);
  MinUpdate();
}

void CityTimeManage::OnFrame() {
  dt += Time::Frame();
  if (dt < kMinute) return;
  // Keeps the remainder, so that the checks don't drift: 60.4 leaves 0.4 for the next minute.
  dt -= kMinute;
  MinUpdate();
}

void CityTimeManage::MinUpdate() {
  if (NoviceGuid::MainStep()) return SetWeather(Enum_CityWeather::Sun);
  const std::string& scene = SceneLoader::instance().CurSceneName;
  if (scene != SceneLoader::CitySceneName && scene != SceneLoader::WorldMapSceneName) return;
  // It rains in minutes 0, 16, 32 and 48; minute 50 gives 50 % 16 = 2, so sun.
  const bool isShower = TimeUtils::ServerTime() / kMinute % kMinute % kBetweenShowers == 0;
  if (!isShower) return SetWeather(Enum_CityWeather::Sun);
  if (Settings::DeviceLOD() != Settings::eLOD::Low) SetWeather(Enum_CityWeather::Rain);
}

void CityTimeManage::SetWeather(Enum_CityWeather value) {
  // The new value is stored before the message goes out, so a listener that asks CityWeather()
  // gets it.
  if (std::exchange(weather, value) != value) MsgDef::MSG_CITYWEATHER_CHANGE.Send(value);
}

void CityTimeManage::ResetTimeWeather() {
  time = Enum_CityTime::Day;
  weather = Enum_CityWeather::Sun;
}

void CityTimeManage::OnChangeScene(const Message& message) {
  if (MsgDef::MSG_POSTLOAD_SCENE.In(message) != SceneLoader::LoginSceneName) return MinUpdate();
  // The reset bypasses SetWeather, so both messages are sent by hand, even when nothing changed.
  ResetTimeWeather();
  MsgDef::MSG_CITYTIME_CHANGE.Send(time);
  MsgDef::MSG_CITYWEATHER_CHANGE.Send(weather);
}
