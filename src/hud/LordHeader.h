// The lord on the main screen: his portrait, level, experience, energy, power and VIP level.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "player/widgets/GeneralPhoto.h"

class LordHeader : public Component {
  COMPONENT(LordHeader, Component, Photo, LabLevel, SliderExp, SliderEnergy, LabPower, PowerBg,
            powerUpdateEffect, VipNode, vipIcon, vipLable)
 protected:
  void OnEnable() override;
  void OnStart() override;

 private:
  void ShowLord();
  void ShowEnergy();
  void OnPowerChanged(const Message& message);
  void OnLanguage(const Message& message);
  void ShowPower(int64_t power);

  GeneralPhoto* Photo = nullptr;
  Label* LabLevel = nullptr;
  ProgressBar *SliderExp = nullptr, *SliderEnergy = nullptr;
  Label* LabPower = nullptr;
  Image* PowerBg = nullptr;  // as wide as the number needs
  Particles* powerUpdateEffect = nullptr;
  SceneObject* VipNode = nullptr;
  Image* vipIcon = nullptr;
  Label* vipLable = nullptr;

  TweenHandle tweener;
};
