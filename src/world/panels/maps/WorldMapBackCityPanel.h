// A marker at the edge of the screen, on the side where the player's city lies. A tap flies home.
#pragma once

#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"

class WorldMapBackCityPanel : public BasePanel {
  COMPONENT(WorldMapBackCityPanel, BasePanel, marker, backCityBtn, distanceLabel, BtnBackCityClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnFrame() override;

 private:
  void UpdateSelfPosAndRot();
  void BtnBackCityClick();

  SceneObject* marker = nullptr;
  SceneObject* backCityBtn = nullptr;  // the arrow, which points to the right
  Label* distanceLabel = nullptr;
  Vector3 cacheFocusPoint;  // for which it stands where it does
};
