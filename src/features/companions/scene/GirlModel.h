// A companion in her garden: a figure that moves by named states, and the petals that greet a rose.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Animator.h"
#include "features/companions/GirlRecords.h"

class GirlModel : public Component, public GirlGesture {
  COMPONENT(GirlModel, Component, SendRoseEffect, animator)
 public:
  // The figure of this asset, on an object of its name.
  static GirlModel* Create(const SceneObject& asset, const std::string& assetName, SceneObject* parent);

  // Her gestures wait for nothing and interrupt none: one that is asked for during another is dropped.
  void Play(AnimEvent gesture);
  void PlaySendRoseEffect(const Message& message);

  std::vector<Particles*> SendRoseEffect;
  Animator* animator = nullptr;
  bool IsOptional(std::string_view field) const override { return field == "animator"; }

 protected:
  void OnCreate() override;
};

// On the object that plays her states: now and then she rests in another way.
class GirlIdleStateBehavior : public Component {
  COMPONENT(GirlIdleStateBehavior, Component)
 protected:
  void OnCreate() override;

 private:
  void OnStateEntered(std::string state);
};
