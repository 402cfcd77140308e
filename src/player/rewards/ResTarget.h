// A counter of one resource: its icon and how much the player has. New amounts are counted up to, and what is
// gained flies here.
//
//   <ResTarget curType="1000001"/>
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"

class ResTarget : public Component {
  COMPONENT(ResTarget, Component, curType, ResIcon, ResLabel, FlyTarget, FlyTaget, CanClick, UseKMBT,
            FlyToPartSystem, ClickBtn)
 public:
  void ClickBtn();  // leads to where more of it can be had
  void PlayArrival();
  bool IsOptional(std::string_view field) const override { return field == "FlyToPartSystem"; }

 protected:
  void OnStart() override;
  void OnEnable() override;

 private:
  void ResUpdate(const Message& message);
  void ShowAmount(int64_t amount);
  void OnTapped(Collider*) { ClickBtn(); }

  int curType = 0;
  Image* ResIcon = nullptr;
  Label* ResLabel = nullptr;
  SceneObject* FlyTarget = nullptr;
  bool FlyTaget = true;  // whether gains fly here
  bool CanClick = true;
  bool UseKMBT = false;  // 12.3K instead of 12,345
  Particles* FlyToPartSystem = nullptr;

  TweenHandle tweener;
  int64_t oldPower = 0;  // shown now
};
