// A curtain. It closes for as long as the lord and a companion walk and talk, which shows in front of it.
#pragma once

#include "engine/motion/Animator.h"

class GirlCurtain : public Component {
  COMPONENT(GirlCurtain, Component, FitChuangLian)
 public:
  std::vector<const ClassInfo*> Companions() const override { return {&Animator::StaticClass()}; }

 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  std::vector<SceneObject*> FitChuangLian;  // what is moved on screens that are nearly square
};
