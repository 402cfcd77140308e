// How many roses or tokens the player has, and the way to get more.
#pragma once

#include "engine/widgets/Label.h"

class GirlResBar : public Component {
  COMPONENT(GirlResBar, Component, LabCount, BtnAdd, resource, BtnAddClick)
 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void BtnAddClick();

  Label* LabCount = nullptr;
  SceneObject* BtnAdd = nullptr;
  int resource = 0;
};
