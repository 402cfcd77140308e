// Movements that layouts give to objects, without code in the panel.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Tweener.h"
#include "engine/widgets/Collider.h"

// Restarts the object's tweeners marked `isNewLoop` together, after the sum of their delays.
class TweenLoop : public Component {
  COMPONENT(TweenLoop, Component)
 protected:
  void OnEnable() override { StartRoutine(Run()); }

 private:
  Routine Run();
};

// Plays a tweener from its beginning each time the object appears.
class TweenOpen : public Component {
  COMPONENT(TweenOpen, Component, tween)
 public:
  void InitTween(Tweener* value);
  void e_PausePlayer(bool isPaused);
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnEnable() override;

 private:
  Tweener* tween = nullptr;
};

// An idle animation, with others now and then: "idle:5,wave:1" idles 5 seconds between two draws, in which a
// wave comes up one time in six.
class AutoPlayAnmatior : public Component {
  COMPONENT(AutoPlayAnmatior, Component, PlayAnmatiores)
 protected:
  void OnStart() override;

 private:
  struct PlayAnmatiorRandomNum {
    std::string animationName;
    int randomNum;
  };
  Routine Run(std::vector<PlayAnmatiorRandomNum> choices);
  std::string PlayAnmatiores;
};

// For the calls of animations: switches an effect on and off.
class PlayAnimatorEffect : public Component {
  COMPONENT(PlayAnimatorEffect, Component, particle, Play, Stop)
 public:
  void Play();
  void Stop() { particle->SetActive(false); }

 private:
  Particles* particle = nullptr;
};

// Always faces the same way, however its parents turn.
class KeepRotate : public Component {
  COMPONENT(KeepRotate, Component)
 protected:
  void OnFrame() override { object->SetEuler({0, 135, 0}); }
};

// Turns a model while the player drags over this object.
class UIDragRotationObj : public Component {
  COMPONENT(UIDragRotationObj, Component, target, rotatespeed)
 public:
  SceneObject* target = nullptr;
  float rotatespeed = 250;  // degrees a second
  bool IsOptional(std::string_view) const override { return true; }
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;

 private:
  void OnDragged(Collider*, Vector2 delta);

  int turnedFrame = -1;
};

// Slides an object along one axis to a place, from where it stood first.
class UIMoveXY : public Component {
  COMPONENT(UIMoveXY, Component, moveType, endValue, needTime, needAutoPlay)
 public:
  enum class MoveType { Horizontally, Vertically };
  friend std::span<const std::string_view> EnumNames(MoveType);

  void Move();
  void RePlay();

 protected:
  void OnCreate() override;
  void OnStart() override;

 private:
  MoveType moveType = MoveType::Horizontally;
  float endValue = 0, needTime = 0;
  bool needAutoPlay = true;
  float localValue = 0;
};
