// The companion behind a panel: it asks the garden for the dress to show, and plays what she says.
#pragma once

#include "engine/device/Audio.h"

class GirlImage : public Component {
  COMPONENT(GirlImage, Component, Info)
 public:
  void Init(int skinId, bool isGirlHaveSkin);
  void ShowText(const Message& message);
  void HideText();

  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override;

 private:
  SceneObject* Info = nullptr;
  Ref<AudioSource> tapPlaySource;  // of what she said last
};
