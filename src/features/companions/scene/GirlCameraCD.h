// Hides the companion for a moment, while she changes her dress: its animation makes both calls.
#pragma once

#include "engine/motion/Animator.h"

class GirlCameraCD : public Component {
  COMPONENT(GirlCameraCD, Component, animator, ChangeDress, Finish)
 public:
  Action ChangeDressHandler, CameraHandler;

  void Play();
  void ChangeDress();
  void Finish();

 private:
  Animator* animator = nullptr;
};
