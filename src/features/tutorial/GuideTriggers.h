// What layouts have of the tutorial:
//
//   <Widget also="PlayNoviceGuid" motherGroup="66601" activeOnShow="true"/>
#pragma once

#include "engine/drawing/Particles.h"

// Starts a guide with its panel, or when a control calls it.
class PlayNoviceGuid : public Component {
  COMPONENT(PlayNoviceGuid, Component, motherGroup, playOnce, activeOnShow, OnShow)
 public:
  int motherGroup = 0;
  bool playOnce = true;  // not for who has had it
  bool activeOnShow = false;
  void OnShow();

 protected:
  void OnStart() override;
};

// Its effect rests while the guide speaks.
class NoviceGuidDialogEffectPause : public Component {
  COMPONENT(NoviceGuidDialogEffectPause, Component)
 public:
  std::vector<const ClassInfo*> Companions() const override { return {&Particles::StaticClass()}; }

 protected:
  void OnStart() override;
};
