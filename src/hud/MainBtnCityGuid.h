// On a button of the main screen: the guide's finger shows it to a new player who does nothing for a while.
#pragma once

#include "engine/input/Gestures.h"
#include "engine/scene/Component.h"

class MainBtnCityGuid : public Component, public GestureListener {
  COMPONENT(MainBtnCityGuid, Component)
 public:
  void PointIfNeeded();
  static bool IsForNewcomer();

 protected:
  void OnEnable() override { Gestures::Add(this, this); }
  void OnFrame() override;
  virtual bool IsNeeded() const;
  virtual float Pause() const { return kFirstPause; }  // seconds since the last touch

  void OnTap(const TapGesture&) override { Wait(); }
  void OnDrag(const DragGesture&) override { Wait(); }
  void OnPinch(const PinchGesture&) override { Wait(); }
  void OnFingerDown(Vector2) override { Wait(); }

 private:
  static constexpr float kFirstPause = 5;
  void Wait() { timeCD = Pause(); }
  float timeCD = kFirstPause;
};

// On the quest line, while a builder is free for what it asks for.
class QuestGuid : public MainBtnCityGuid {
  COMPONENT(QuestGuid, MainBtnCityGuid)
 protected:
  bool IsNeeded() const override;
  float Pause() const override { return 2; }
};
