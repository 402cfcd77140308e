// On a button of the main screen: the guide's finger shows it to a new player who does nothing for a while.
#pragma once

#include "engine/input/Gestures.h"
#include "engine/scene/Component.h"

class MainBtnCityGuid : public Component, public GestureListener {
  COMPONENT(MainBtnCityGuid, Component)
 protected:
  void OnEnable() override { Gestures::Add(this, this); }
  void OnFrame() override;

  void OnTap(const TapGesture&) override { Wait(); }
  void OnDrag(const DragGesture&) override { Wait(); }
  void OnPinch(const PinchGesture&) override { Wait(); }
  void OnFingerDown(Vector2) override { Wait(); }

 private:
  static constexpr float questFingerCD = 5;
  void Wait() { timeCD = questFingerCD; }
  float timeCD = questFingerCD;
};
