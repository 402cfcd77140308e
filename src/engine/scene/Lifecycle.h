// When the hooks of scene objects run. For the engine's own use.
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"

// The components that have one of the per-frame hooks and are running.
class HookList {
 public:
  explicit HookList(int Component::*place) : place(place) {}
  void Add(Component* component);
  void Remove(Component* component);
  template<class Hook>
  void Run(Hook hook) {
    if (hasGaps && !isWalking) CloseGaps();
    isWalking = true;
    for (size_t i = 0, count = items.size(); i < count; ++i) {
      if (Component* component = items[i]) hook(component);
    }
    isWalking = false;
  }

 private:
  void CloseGaps();

  int Component::*place;
  std::vector<Component*> items;  // none where one was removed during a walk
  bool isWalking = false;
  bool hasGaps = false;
};

class Lifecycle {
 public:
  // Brings the hooks of everything below the object in line with its place and activity.
  static void Refresh(SceneObject* root);
  static void ComponentAdded(Component* component);
  static void EnabledChanged(Component* component);
  static void DestroyLater(Entity* entity);  // a scene object or a component
  static void DestroyNow(SceneObject* object);
  static void DestroyNow(Component* component);

  static std::vector<SceneObject*>& Roots();
  static std::vector<SceneObject*>& Templates();  // the outermost stored ones

  static void RunFixedStep();
  static void RunStarts();
  static void RunFrames();
  static void RunLateFrames();
  static void RunDestroys();
  static void FreeMemory();
  static void RunRepeatingCalls();
  static void Broadcast(const std::function<void(Component&)>& call);

  struct RepeatingCall {
    Ref<Component> host;
    MethodKey key;
    std::function<void()> call;
    double due;
    float interval;
    int owner = 0;  // the host's instance
    bool isOver = false;
  };
  static void AddRepeatingCall(const std::shared_ptr<RepeatingCall>& call);
  static std::vector<std::shared_ptr<RepeatingCall>> RepeatingCallsOf(const Component& host);

  // Runs a hook; an exception is logged and ends that hook only.
  template<class Hook>
  static void Guard(const char* name, const Component& component, Hook hook) {
    try {
      hook();
    } catch (const std::exception& error) {
      ReportFailure(name, component, error.what());
    } catch (...) {
      ReportFailure(name, component, "unknown failure");
    }
  }
  static void ReportFailure(const char* hook, const Component& component, const char* reason);

 private:
  struct Lists;
  static Lists& The();
  static void TurnOn(Component* component);
  static void TurnOff(Component* component);
  static void Bury(SceneObject* node);
};
