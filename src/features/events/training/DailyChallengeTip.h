// The training ground beside the city, and the bubble over it that leads to the daily trainings.
#pragma once

#include "engine/motion/Tween.h"
#include "ui/pinned/BaseItem_3D.h"

class DailyChallenge : public Component {
  COMPONENT(DailyChallenge, Component)
 protected:
  void OnCreate() override;
  void OnStart() override;
  void OnDestroy() override;
};

class DailyChallengeTip : public BaseItem_3D {
  COMPONENT(DailyChallengeTip, BaseItem_3D, BtnGet, BtnClick)
 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void OnBuildUpdate();          // the castle has grown
  void OnRecvTrainInfoUpdate();  // it trembles while there is a chest to take
  void BtnClick();
  SceneObject* BtnGet = nullptr;
  TweenHandle resSeq;
};
