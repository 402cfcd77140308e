// The railway at the edge of the city. Its train brings the gift for being online: it comes in time, waits at
// the station and leaves once the gift has been taken.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Label.h"
#include "ui/pinned/BaseItem_3D.h"

class TrainCar : public Component {
  COMPONENT(TrainCar, Component)
 public:
  void Arrive();
  void Wait();
  void Leave();
  bool IsAway() const { return isAway && !journey.IsPlaying(); }

 protected:
  void OnCreate() override;

 private:
  void GoTo(float from, float to);
  TweenHandle journey;
  bool isAway = true;
};

// Over the station: how long it takes until the next gift, and then the gift.
class RailwayTips : public BaseItem_3D {
  COMPONENT(RailwayTips, BaseItem_3D, TrTime, LabTime, BtnGet, BtnClick)
 public:
  void Init(SceneObject* target, const Value& data) override;
  void BtnClick();

 protected:
  void OnEnable() override;
  void SecUpdate() override;

 private:
  void OnRecvDayCountUpdate(const Message& message);
  void OnRecvOnlineRewardGet(const Message& message);

  SceneObject* TrTime = nullptr;
  Label* LabTime = nullptr;
  SceneObject* BtnGet = nullptr;
  Ref<TrainCar> carAnimation;
  int nextTime = 0;
  TweenHandle resSeq;  // the button's shaking
};

class Railway : public Component {
  COMPONENT(Railway, Component, CarAnimation)
 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;

 private:
  TrainCar* CarAnimation = nullptr;
};
