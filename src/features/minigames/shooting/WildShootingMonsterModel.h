// A duellist's figure: he walks, draws, aims, fires and falls.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"

class WildShootingMonsterModel : public Component {
  COMPONENT(WildShootingMonsterModel, Component, animator, head, fireEffect, ShowFire)
 public:
  enum AnimEvent { dj__walk_L, dj__walk_R, dj_attack1, dj__idle, dj_attack, dj__death, dj__death1 };
  void Play(AnimEvent animEvent);  // from its beginning; a shot flashes
  void Rest() { animator->Play("idle"); }
  void ShowFire();
  bool IsWalking() const { return animator->CurrentState().starts_with("dj__walk"); }

  SceneObject* head = nullptr;  // what is aimed at
  SceneObject* Muzzle() const { return fireEffect->object; }

 protected:
  void OnCreate() override;

 private:
  Animator* animator = nullptr;
  Particles* fireEffect = nullptr;
};
