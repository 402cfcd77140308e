// How much affection a companion has, and the hearts on the way at which she gains a dress.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/lists/PooledLayouts.h"

// A mark on the bar; it shines once she has come that far.
class GirlHeart : public Component {
  COMPONENT(GirlHeart, Component, Label, Shadow)
 public:
  ::Label* Label = nullptr;
  SceneObject* Shadow = nullptr;
};

class GirlLoveBar : public Component {
  COMPONENT(GirlLoveBar, Component, Slider, LabSlider, EffectSlider, HeartNode, Heart, length)
 public:
  void Show(int girl);
  bool IsOptional(std::string_view field) const override { return field == "EffectSlider"; }

 private:
  ProgressBar* Slider = nullptr;
  Label* LabSlider = nullptr;
  SceneObject* EffectSlider = nullptr;  // a glow as long as the bar is filled
  SceneObject* HeartNode = nullptr;     // in the middle of the bar
  GirlHeart* Heart = nullptr;           // the template
  float length = 396;

  std::vector<Ref<GirlHeart>> hearts;
};
