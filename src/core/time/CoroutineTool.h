// Small timed jobs for code that has no component to host them.
#pragma once

#include <functional>

#include "engine/scene/Component.h"

class CoroutineTool {
 public:
  // Above 0: after so many seconds of game time. 0: inside the call. Below 0: after so many ends of frames.
  // It outlives its caller; an exception is logged and ends it.
  static void DoActionDelay(float delay, std::function<void()> action);
  static void DoIe(Routine routine);
  // Runs the action now, if a second is due, and then about once a second while the object is active. A new
  // action replaces the old one.
  static void SecDoAction(SceneObject* object, std::function<void()> action);
};

class SecupdateMono : public Component {
  COMPONENT(SecupdateMono, Component)
 public:
  void Init(std::function<void()> newAction);

 protected:
  void OnFrame() override;

 private:
  float secTime = 0;
  std::function<void()> action;
};
