// A part of a scene object: a widget, a panel, a manager.
//
// Hooks come in this order: OnCreate, OnEnable, OnStart (before the first frame, in order of creation),
// OnFrame, OnLateFrame, OnDisable, OnDestroy.
// - Creating an object, switching it on or adding a component runs create and enable before the call
//   returns; in one such step all create hooks run first, parents before children, then all enable hooks.
// - On an inactive object both wait for its first activation.
// - OnDestroy still finds the children, and runs for objects that were never active too.
// An exception in a hook is logged and ends that hook only.
#pragma once

#include <functional>
#include <string>

#include "engine/motion/Routine.h"
#include "engine/scene/Dispatcher.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Registry.h"

class SceneObject;

class Component : public Entity {
 public:
  static const ClassInfo& StaticClass();
  virtual const ClassInfo& Class() const { return StaticClass(); }

  // The object that this is a part of; never none while the component lives.
  SceneObject* object = nullptr;

  bool IsEnabled() const { return enabled; }
  // Switches this component alone, with its hooks.
  void SetEnabled(bool value);
  // Enabled, and its object active in the scene.
  bool IsRunning() const { return running; }

  // Look-ups on the own object; see SceneObject.
  template<class T>
  T* Get() const;
  const std::string& Name() const;
  void SetActive(bool value);

  void Destroy();     // at the end of this frame
  void DestroyNow();  // inside the call

  // Starts a routine that ends when this object is destroyed or becomes inactive. Its first segment runs
  // inside the call.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutines();

  // Calls a method after `first` seconds and then every `interval` seconds (0: once), also while the object
  // is hidden. With a first delay of 0 the first call comes before this returns.
  template<class T>
  void Repeat(void (T::*method)(), float first, float interval) {
    RepeatCall(
        MethodKey::Of(method), [this, method] { (static_cast<T*>(this)->*method)(); }, first, interval);
  }
  template<class T>
  bool IsRepeating(void (T::*method)()) const {
    return IsRepeating(MethodKey::Of(method));
  }
  template<class T>
  void StopRepeating(void (T::*method)()) {
    StopRepeating(MethodKey::Of(method));
  }

  // Hears a message type until Unlisten or the end of this component. Adding the same method twice has no
  // effect.
  template<class T>
  void Listen(std::string_view type, void (T::*method)(const Message&)) {
    Dispatcher::Add(type, static_cast<T*>(this), method);
  }
  template<class T>
  void Unlisten(std::string_view type, void (T::*method)(const Message&)) {
    Dispatcher::Remove(type, static_cast<T*>(this), method);
  }

  // Whether a layout may leave this listed reference empty.
  virtual bool IsOptional(std::string_view /*field*/) const { return false; }
  // Classes that must stand on the same object; they are added before this one when they are missing.
  virtual std::vector<const ClassInfo*> Companions() const { return {}; }

  // Called after a layout, a script or a copy has written listed fields directly.
  virtual void OnFieldsChanged() {}

 protected:
  Component() = default;
  ~Component() override = default;

  virtual void OnCreate() {}
  virtual void OnEnable() {}
  virtual void OnStart() {}
  virtual void OnFrame() {}
  virtual void OnLateFrame() {}
  virtual void OnFixedFrame() {}
  virtual void OnDisable() {}
  virtual void OnDestroy() {}
  // The object, or one around it, has another parent or place among its siblings.
  virtual void TreeChanged() {}
  virtual void OnFocus(bool /*hasFocus*/) {}
  virtual void OnQuit() {}

 private:
  friend class Lifecycle;
  friend class SceneObject;
  friend class FrameLoop;
  friend class HookList;

  void RepeatCall(MethodKey key, std::function<void()> call, float first, float interval);
  bool IsRepeating(MethodKey key) const;
  void StopRepeating(MethodKey key);

  bool enabled = true;
  bool created = false;  // OnCreate has run
  bool running = false;  // OnEnable has run last
  bool started = false;  // OnStart has run
  bool hasRoutines = false;
  int frameIndex = -1;  // places in the frame loop's hook lists
  int lateFrameIndex = -1;
  int fixedFrameIndex = -1;
};

#include "engine/scene/SceneObject.h"  // IWYU pragma: export
