// The garden's gate. It closes behind the lord and a companion for as long as they walk and talk.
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
