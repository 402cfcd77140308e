// The effects that last for a time, such as a shield over the city, one after another: what it is and how
// long it lasts. A tap lists them all.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "player/UserState.h"

class MainPanelBuff : public Component {
  COMPONENT(MainPanelBuff, Component, Node, Icon, LabTime, BuffClick)
 public:
  void BuffClick();

 protected:
  void OnStart() override;

 private:
  void RefreshUI();
  void Show();
  void Hide();
  void SecUpdate();

  Widget* Node = nullptr;
  Image* Icon = nullptr;
  Label* LabTime = nullptr;

  std::vector<UserStateMsg> showList;
  size_t showIndex = 0;
  TweenHandle fade;
};
