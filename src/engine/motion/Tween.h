// Changes over time, described first and then played:
//
//   Tween::MoveLocal(card, {0, 200}, 0.3f).Delay(0.1f).OnComplete([] { ... }).Play();
//   Sequence().Append(Tween::Scale(icon, 1.2f, 0.1f)).Append(Tween::Scale(icon, 1, 0.1f)).Play();
//
// - The start value is read when the delay is over. From then on the newest tween owns the axes it moves; an
//   older one keeps its other axes, its clock and its callbacks.
// - Length 0 without delay applies the end value and completes inside Play.
// - One whose target is gone ends silently. Killing is harmless at any time, also from its own callbacks.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/Component.h"

class Camera;
class Widget;

enum class Ease { Linear, OutQuad, InCubic, InOutQuad, OutBack };
float Apply(Ease ease, float t);

struct TweenState;

// A playing tween or sequence; harmless once it has ended.
class TweenHandle {
 public:
  void Kill();         // without completion
  void CompleteNow();  // applies the end values and calls back
  bool IsPlaying() const;
  void PlayForward();  // goes on after a pause
  void Pause();
  void Restart();

 private:
  friend class Tween;
  friend struct TweenState;
  std::weak_ptr<TweenState> state;
};

class [[nodiscard]] Tween {
 public:
  enum Axis : uint32_t {
    X = 1,
    Y = 2,
    Z = 4,
    Position = 7,
    Rotation = 8,
    ScaleAxes = 16,
    AlphaAxis = 32,
    SizeAxis = 64,
    ColorAxis = 128
  };

  static Tween Move(SceneObject* object, Vector3 to, float seconds);
  static Tween MoveLocal(SceneObject* object, Vector3 to, float seconds);
  static Tween MoveLocalAxis(SceneObject* object, Axis axis, float to, float seconds);
  static Tween Path(SceneObject* object, std::vector<Vector3> points, float seconds);  // world points
  static Tween Scale(SceneObject* object, Vector3 to, float seconds);
  static Tween Scale(SceneObject* object, float to, float seconds) {
    return Scale(object, {to, to, to}, seconds);
  }
  // The shortest way; RotateEuler takes the numbers as they are, so 270 to 360 turns a quarter.
  static Tween Rotate(SceneObject* object, Vector3 toDegrees, float seconds);
  static Tween RotateEuler(SceneObject* object, Vector3 fromDegrees, Vector3 toDegrees, float seconds);
  static Tween LookAt(SceneObject* object, Vector3 point, float seconds);
  static Tween Alpha(Widget* widget, float to, float seconds);
  static Tween CameraSize(Camera* camera, float to, float seconds);
  // Any number, through a setter; the last call gets exactly `to`. Ends with its owner, when there is one.
  template<class T>
  static Tween Number(Ref<Entity> owner, T from, T to, float seconds, std::function<void(T)> set) {
    Tween tween(owner, 0, seconds);
    tween.track.apply = [=](float t, uint32_t) {
      set(t >= 1 ? to : static_cast<T>(from + (static_cast<long double>(to) - from) * t));
    };
    return tween;
  }

  Tween Delay(float seconds) && { return track.start = seconds, std::move(*this); }
  Tween With(Ease value) && { return track.ease = value, std::move(*this); }
  Tween Loops(int count) && { return loops = count, std::move(*this); }  // -1: endless
  Tween Unscaled() && { return unscaled = true, std::move(*this); }
  Tween OnStep(std::function<void()> call) && { return track.onStep = std::move(call), std::move(*this); }
  Tween OnComplete(std::function<void()> call) && {
    return track.onComplete = std::move(call), std::move(*this);
  }
  TweenHandle Play() &&;

  // Completes every playing tween of this object and its components.
  static void CompleteAll(const SceneObject* object);
  static void KillAll(const SceneObject* object);

 private:
  friend class Sequence;
  friend struct TweenState;
  friend class TweenHandle;
  struct Track {
    Ref<Entity> target;
    int object = 0;     // the instance of the scene object that the target is or belongs to; 0 without one
    uint32_t axes = 0;  // those it moves now
    uint32_t allAxes = 0;
    uint32_t lostAxes = 0;  // for good, to newer tweens
    float start = 0, seconds = 0;
    Ease ease = Ease::OutQuad;
    std::function<void()> begin;  // reads the start value
    std::function<void(float, uint32_t axes)> apply;
    std::function<void()> onStep, onComplete;
    bool isRead = false;                    // its start value
    bool hasAxes = false;                   // it has moved, in this round or an earlier one
    bool hasBegun = false, isDone = false;  // in this round
  };
  Tween(Ref<Entity> target, uint32_t axes, float seconds);

  Track track;
  int loops = 1;
  bool unscaled = false;
};

class [[nodiscard]] Sequence {
 public:
  Sequence Append(Tween&& tween) &&;            // behind everything so far
  Sequence Join(Tween&& tween) &&;              // beside the last one appended
  Sequence Insert(float at, Tween&& tween) &&;  // at a time of the sequence
  Sequence Pause(float seconds) && { return length += seconds, std::move(*this); }
  Sequence Call(std::function<void()> call) &&;
  Sequence Loops(int count) && { return loops = count, std::move(*this); }
  Sequence OnComplete(std::function<void()> call) && {
    return onComplete = std::move(call), std::move(*this);
  }
  Sequence Unscaled() && { return unscaled = true, std::move(*this); }
  TweenHandle Play() &&;

 private:
  std::vector<Tween::Track> tracks;
  float length = 0, lastStart = 0;
  int loops = 1;
  bool unscaled = false;
  std::function<void()> onComplete;
};
