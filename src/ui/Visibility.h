// Objects that show or hide themselves.
#pragma once

#include "engine/scene/Component.h"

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

// Of several blurred backgrounds only the newest one shows.
class BlurBackScreen : public Component {
  COMPONENT(BlurBackScreen, Component)
 protected:
  void OnEnable() override;
  void OnDisable() override;
};
