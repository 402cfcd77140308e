// What the weather looks like: the sun's rays over the city, and the rain on the screen.
#pragma once

#include "city/CityTimeManage.h"
#include "engine/widgets/Widget.h"

// Shown by day while the sun shines; stands higher the further the hour is from its half.
class CityLight : public Component {
  COMPONENT(CityLight, Component)
 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  void ShowLight(const Message& message);
};

// On an object that is shown in one kind of weather only.
class UIWeather : public Component {
  COMPONENT(UIWeather, Component, DisplayWeather)
 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  void ShowLight(const Message& message);
  Enum_CityWeather DisplayWeather = Enum_CityWeather::Rain;
};

// Drops that fall over the whole screen, however small the interface that it lies on is drawn, rings where
// they hit the ground, and the dim light of a rainy day (its colour). All of it is one draw. Shadows are pale
// meanwhile.
class RainCurtain : public Widget {
  COMPONENT(RainCurtain, Widget, drops)
 public:
  void Draw(Painter& painter) override;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  int drops = 270;
};
