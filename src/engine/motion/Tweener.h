// Tweens that are laid out with an object and run whenever it appears:
//
//   <Sprite sprite="arrow" also="TweenPosition" from="0,0,0" to="0,12,0" duration="0.5" style="PingPong"/>
//
// - Enabled, a tweener runs from where it stands; once done it switches itself off.
// - The finish callback comes after that, so it may start the same tweener again.
// - A change of direction goes on from the present point.
#pragma once

#include <span>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/Event.h"

enum class TweenStyle { Once, Loop, PingPong };
std::span<const std::string_view> EnumNames(TweenStyle);
std::span<const std::string_view> EnumNames(Ease);

class Tweener : public Component {
  COMPONENT(Tweener, Component, delay, duration, style, ease, unscaled, isNewLoop, onFinished, PlayForward,
            PlayReverse, ResetToBeginning, Finish)
 public:
  float delay = 0;  // before each run from its beginning or end
  float duration = 1;
  TweenStyle style = TweenStyle::Once;
  Ease ease = Ease::Linear;
  bool unscaled = false;
  bool isNewLoop = false;  // restarted in common with the object's other tweeners; see TweenLoop
  Event<Tweener*> onFinished;

  void PlayForward() { Play(true); }
  void PlayReverse() { Play(false); }
  void Play(bool forward);
  void ResetToBeginning();  // of the present direction; doesn't start it
  void Finish();            // applies the last value and calls back
  float Progress() const { return progress; }

 protected:
  virtual void Apply(float t) = 0;
  void OnEnable() override;
  void OnFrame() override;

 private:
  void Complete();
  void Show(float at);

  float progress = 0;  // 0: from, 1: to
  bool isForward = true;
  float waited = 0;
};

class TweenPosition : public Tweener {
  COMPONENT(TweenPosition, Tweener, from, to)
 public:
  Vector3 from, to;  // local

 protected:
  void Apply(float t) override;
};

class TweenRotation : public Tweener {
  COMPONENT(TweenRotation, Tweener, from, to)
 public:
  Vector3 from, to;  // degrees as they are: 0 to 360 is one turn

 protected:
  void Apply(float t) override;
};

class TweenScale : public Tweener {
  COMPONENT(TweenScale, Tweener, from, to)
 public:
  Vector3 from{1, 1, 1}, to{1, 1, 1};

 protected:
  void Apply(float t) override;
};

class TweenAlpha : public Tweener {
  COMPONENT(TweenAlpha, Tweener, from, to)
 public:
  float from = 1, to = 1;

 protected:
  void Apply(float t) override;
};
