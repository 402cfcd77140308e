// The time of day and the weather over the city and the world map. It rains for about a minute when the
// hour's minute can be divided by 16, on devices that can show it.
//
// "MSG_CITYWEATHER_CHANGE" and "MSG_CITYTIME_CHANGE" carry the new one.
#pragma once

#include <span>
#include <string_view>

#include "core/Singleton.h"

enum class Enum_CityTime { Day, Night };
enum class Enum_CityWeather { Sun, Rain };
std::span<const std::string_view> EnumNames(Enum_CityWeather);

class CityTimeManage : public BaseGameSingleton<CityTimeManage> {
  COMPONENT(CityTimeManage, BaseGameSingleton<CityTimeManage>, MinUpdate, ResetTimeWeather)
 public:
  Enum_CityTime CityTime() const { return time; }
  Enum_CityWeather CityWeather() const { return weather; }
  void MinUpdate();
  void ResetTimeWeather();  // without telling anybody

 protected:
  void OnStart() override;
  void OnFrame() override;
  void ClearData() override {}

 private:
  void OnChangeScene(const Message& message);
  void SetWeather(Enum_CityWeather value);

  Enum_CityTime time = Enum_CityTime::Day;
  Enum_CityWeather weather = Enum_CityWeather::Sun;
  float dt = 0;  // since the last look at the clock
};
