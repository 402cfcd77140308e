// The bar below a building that shows what goes on there, and the bubbles that shorten it.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"

class TipCommonQueue : public Component {
  COMPONENT(TipCommonQueue, Component, queueGa, SliderBar, LabBarTime, LabBarDes, SliderIcon,
            iconBuildngQueue, freeTips, AllianceHelpRequest)
 public:
  SceneObject* queueGa = nullptr;  // all of it
  ProgressBar* SliderBar = nullptr;
  Label *LabBarTime = nullptr, *LabBarDes = nullptr;
  SceneObject* SliderIcon = nullptr;        // beside the bar; holds one picture at a time
  SceneObject* iconBuildngQueue = nullptr;  // a builder's
  SceneObject *freeTips = nullptr, *AllianceHelpRequest = nullptr;
};
