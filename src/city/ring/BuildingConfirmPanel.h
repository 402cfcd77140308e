// The two buttons over a building that the player is about to place: build it here, or not at all.
#pragma once

#include "city/BaseBuilding.h"
#include "ui/pinned/BasePanel_3D.h"

class BuildingConfirmPanel : public BasePanel_3D {
  COMPONENT(BuildingConfirmPanel, BasePanel_3D, Sure, Close)
 public:
  void OnShow(const Args& args) override;  // the building's view, and the building
  void CloseSelf() override;               // the building goes too, unless it has been ordered

 protected:
  void OnCreate() override;

 private:
  void LookForBuilt();
  void Sure();
  void Build();
  void Close() { CloseSelf(); }
  Ref<BaseBuilding> buildingTarget;
};
