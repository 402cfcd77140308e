// Objects that show or hide themselves.
#pragma once

#include <functional>

#include "engine/Component.h"

// Shown on some platforms only. A developer's build on a desktop shows everything.
class ActiveByPlatform : public Component {
  COMPONENT(ActiveByPlatform, Component, activePlatform)
 public:
  enum Platform { None, ANDROID, IOS, BOTH };  // bits
  friend std::span<const std::string_view> EnumNames(Platform);

 protected:
  void OnCreate() override;

 private:
  Platform activePlatform = None;
};

// Shown while a feature is switched on by the server.
class ActiveBySwitch : public Component {
  COMPONENT(ActiveBySwitch, Component, switchID)
 public:
  // Asks for a switch of the server; what it hasn't sent is off.
  static std::function<bool(int switchID)> isOn;

 protected:
  void OnCreate() override;

 private:
  int switchID = 0;  // 0: always
};

// Of several blurred backgrounds only the newest one shows.
class BlurBackScreen : public Component {
  COMPONENT(BlurBackScreen, Component)
 protected:
  void OnEnable() override;
  void OnDisable() override;
};
