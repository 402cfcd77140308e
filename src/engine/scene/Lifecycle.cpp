/*
 * Drives the hooks of components as their objects enter the scene, switch on or off and go.
 * Refresh finds the components whose state changed and passes them through TurnOff, OnCreate and
 * TurnOn. A component that hasn't started is put in waitingForStart, and RunStarts then enters it
 * in the frame lists that the Run methods walk. Destruction has two steps: DestroyNow runs the
 * last hooks and retires the entities, and FreeMemory deletes them later, so raw pointers
 * collected before a hook still point to memory after it. The shared lists have no lock, so all of
 * this belongs to one thread.
 */
#include "engine/scene/Lifecycle.h"

#include <algorithm>
#include <set>

#include "engine/scene/ByOwner.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"

// Never destroyed: objects may still go while the program ends.
struct Lifecycle::Lists {
  // Each list keeps its index in a different member of the component, so one component can stand
  // in all three.
  HookList frames{&Component::frameIndex};
  HookList lateFrames{&Component::lateFrameIndex};
  HookList fixedFrames{&Component::fixedFrameIndex};
  std::vector<Ref<Component>> waitingForStart;
  std::vector<Ref<Entity>> destroys;
  // Entity's destructor is protected, so each entry carries a function that deletes it through its
  // derived class.
  std::vector<std::unique_ptr<Entity, void (*)(Entity*)>> graveyard;
  std::vector<SceneObject*> roots, templates;
  std::vector<std::shared_ptr<RepeatingCall>> repeatingCalls;
  ByOwner<RepeatingCall> repeatingCallsByHost;
};

Lifecycle::Lists& Lifecycle::The() {
  static auto* lists = new Lists;
  return *lists;
}

void HookList::Add(Component* component) {
  // A place of 0 or more means it is already listed. One added during a walk lands behind the
  // count that Run took, so its first call comes with the next walk.
  if (component->*place >= 0) return;
  component->*place = static_cast<int>(items.size());
  items.push_back(component);
}

void HookList::Remove(Component* component) {
  if (component->*place < 0) return;
  // Erasing here would shift the items under a running walk. The emptied entry is skipped, and Run
  // closes it up before a later walk.
  items[component->*place] = nullptr;
  component->*place = -1;
  hasGaps = true;
}

void HookList::CloseGaps() {
  std::erase(items, nullptr);
  // With the middle of three items gone, the last one moves from place 2 to 1. With its old place,
  // Remove would reach for the wrong entry.
  for (size_t i = 0; i < items.size(); ++i) items[i]->*place = static_cast<int>(i);
  hasGaps = false;
}

std::vector<SceneObject*>& Lifecycle::Roots() {
  return The().roots;
}

std::vector<SceneObject*>& Lifecycle::Templates() {
  return The().templates;
}

void Lifecycle::AddRepeatingCall(const std::shared_ptr<RepeatingCall>& call) {
  // The number is kept beside the reference because the host reads as none once destroyed, while
  // the index by owner still needs its key for removal.
  call->owner = call->host->InstanceId();
  The().repeatingCalls.push_back(call);
  The().repeatingCallsByHost.Add(call->owner, call);
}

std::vector<std::shared_ptr<Lifecycle::RepeatingCall>> Lifecycle::RepeatingCallsOf(const Component& host) {
  return The().repeatingCallsByHost.Of(host.InstanceId());
}

void Lifecycle::ReportFailure(const char* hook, const Component& component, const char* reason) {
  // What fails in every frame is told once.
  static auto* told = new std::set<std::pair<int, std::string_view>>;
  // The set keeps a view of the hook's name, not a copy, so callers must pass text that lives on,
  // such as a literal.
  if (!told->emplace(component.InstanceId(), hook).second) return;
  Log::Error(component.Class().name, '.', hook, " on ", component.object ? component.Name() : "",
             " failed: ", reason);
}

void Lifecycle::Refresh(SceneObject* root) {
  std::vector<Component*> on, off;
  auto visit = [&](auto& self, SceneObject* node, bool inScene, bool parentActive) -> void {
    bool isActive = inScene && parentActive && node->active && !node->isGoing;
    // A node whose flags stay the same leaves its subtree the same, so the walk stops there. The
    // root is exempt: without a parent its inScene is read from itself and can't show a change.
    if (node->inScene == inScene && node->activeInScene == isActive && node != root) return;
    node->inScene = inScene;
    node->activeInScene = isActive;
    for (Component* component : node->components) (isActive ? on : off).push_back(component);
    for (SceneObject* child : node->children) self(self, child, inScene, isActive);
  };
  bool inScene = root->parent ? root->parent->inScene : root->inScene;
  visit(visit, root, inScene, root->parent ? root->parent->activeInScene : inScene);

  for (Component* component : off) {
    // A disable hook may have switched the object on again.
    if (!component->object->activeInScene) TurnOff(component);
  }
  // Every OnCreate in the batch comes before the first OnEnable. The state is tested again for
  // each component, since an earlier hook may have destroyed it or switched its object off.
  for (Component* component : on) {
    if (component->created || component->IsDestroyed() || !component->object->activeInScene) continue;
    component->created = true;
    Guard("OnCreate", *component, [&] { component->OnCreate(); });
  }
  for (Component* component : on) TurnOn(component);
}

void Lifecycle::ComponentAdded(Component* component) {
  // On an inactive object it stays uncreated, and the Refresh that activates the object makes up
  // for it.
  if (!component->object->activeInScene) return;
  component->created = true;
  Guard("OnCreate", *component, [&] { component->OnCreate(); });
  TurnOn(component);
}

void Lifecycle::EnabledChanged(Component* component) {
  if (component->enabled) {
    TurnOn(component);
  } else {
    TurnOff(component);
  }
}

void Lifecycle::TurnOn(Component* component) {
  if (component->running || !component->created || !component->enabled || component->IsDestroyed() ||
      !component->object->activeInScene) {
    return;
  }
  // Set before the hook, so that a nested TurnOn from OnEnable returns at once and a nested
  // TurnOff takes effect.
  component->running = true;
  Lists& lists = The();
  if (component->started) {
    FrameHooks hooks = component->Class().hooks;
    if (hooks.frame) lists.frames.Add(component);
    if (hooks.lateFrame) lists.lateFrames.Add(component);
    if (hooks.fixedFrame) lists.fixedFrames.Add(component);
  } else {
    lists.waitingForStart.emplace_back(component);
  }
  Guard("OnEnable", *component, [&] { component->OnEnable(); });
}

void Lifecycle::TurnOff(Component* component) {
  // Routines outlast a disabled component and stop only with its object. This comes before the
  // running test because a disabled component may still have some.
  if (component->hasRoutines && !component->object->activeInScene) component->StopRoutines();
  if (!component->running) return;
  component->running = false;
  Lists& lists = The();
  lists.frames.Remove(component);
  lists.lateFrames.Remove(component);
  lists.fixedFrames.Remove(component);
  Guard("OnDisable", *component, [&] { component->OnDisable(); });
}

void Lifecycle::DestroyLater(Entity* entity) {
  The().destroys.emplace_back(entity);
}

void Lifecycle::DestroyNow(SceneObject* object) {
  if (object->IsDestroyed() || object->isGoing) return;
  std::vector<Component*> all;
  auto collect = [&](auto& self, SceneObject* node) -> void {
    // The mark stops a hook from destroying the same object again, and makes Refresh count the
    // node as inactive.
    node->isGoing = true;
    all.insert(all.end(), node->components.begin(), node->components.end());
    for (SceneObject* child : node->children) self(self, child);
  };
  collect(collect, object);

  if (object->inScene) {
    // Runs OnDisable for the whole subtree before the first OnDestroy. Objects outside the scene,
    // such as templates, go without hooks.
    Refresh(object);
    for (Component* component : all) {
      // What a hook has moved elsewhere, such as a row that returns to its pool, lives on.
      if (component->IsDestroyed() || !component->object->isGoing) continue;
      Guard("OnDestroy", *component, [&] { component->OnDestroy(); });
    }
  }
  object->Detach();
  Bury(object);
}

void Lifecycle::Bury(SceneObject* node) {
  auto& graveyard = The().graveyard;
  for (Component* component : node->components) {
    if (component->hasRoutines) component->StopRoutines();
    // From here on references read as none, but the memory stays until FreeMemory, because a
    // method of this component may still be on the call stack.
    component->Retire();
    graveyard.emplace_back(component, [](Entity* entity) { delete static_cast<Component*>(entity); });
  }
  node->Retire();
  graveyard.emplace_back(node, [](Entity* entity) { delete static_cast<SceneObject*>(entity); });
  for (SceneObject* child : node->children) Bury(child);
}

void Lifecycle::DestroyNow(Component* component) {
  // When the whole object is going, its own destruction takes care of this component.
  if (component->IsDestroyed() || component->object->isGoing) return;
  SceneObject* object = component->object;
  if (object->inScene) {
    TurnOff(component);
    Guard("OnDestroy", *component, [&] { component->OnDestroy(); });
  }
  // TurnOff leaves routines running while the object is active, so they are stopped here.
  if (component->hasRoutines) component->StopRoutines();
  std::erase(object->components, component);
  component->Retire();
  The().graveyard.emplace_back(component, [](Entity* entity) { delete static_cast<Component*>(entity); });
}

void Lifecycle::RunStarts() {
  auto& waiting = The().waitingForStart;
  while (!waiting.empty()) {
    std::vector<Ref<Component>> batch;
    // OnStart may add components to the waiting list. Swapping keeps the batch steady, and the
    // outer loop starts the newcomers in the same stage.
    batch.swap(waiting);
    // Must come before the sort, whose comparison follows each reference. Instance numbers rise,
    // so older components start first.
    std::erase(batch, nullptr);
    std::stable_sort(batch.begin(), batch.end(),
                     [](auto& a, auto& b) { return a->InstanceId() < b->InstanceId(); });
    for (const Ref<Component>& ref : batch) {
      Component* component = ref;
      // One that was switched off waits for its next activation, which enters it again.
      if (!component || component->started || !component->running) continue;
      // Set before the hook: if OnStart switches the component off and on again, TurnOn enters it
      // in the frame lists directly, and the Add calls below then change nothing.
      component->started = true;
      Guard("OnStart", *component, [&] { component->OnStart(); });
      if (component->IsDestroyed() || !component->running) continue;
      FrameHooks hooks = component->Class().hooks;
      if (hooks.frame) The().frames.Add(component);
      if (hooks.lateFrame) The().lateFrames.Add(component);
      if (hooks.fixedFrame) The().fixedFrames.Add(component);
    }
  }
}

void Lifecycle::RunFixedStep() {
  The().fixedFrames.Run([](Component* c) { Guard("OnFixedFrame", *c, [c] { c->OnFixedFrame(); }); });
}

void Lifecycle::RunFrames() {
  The().frames.Run([](Component* c) { Guard("OnFrame", *c, [c] { c->OnFrame(); }); });
}

void Lifecycle::RunLateFrames() {
  The().lateFrames.Run([](Component* c) { Guard("OnLateFrame", *c, [c] { c->OnLateFrame(); }); });
}

void Lifecycle::RunDestroys() {
  auto& destroys = The().destroys;
  // A destroy hook may ask for more; they go in the same stage.
  for (size_t i = 0; i < destroys.size(); ++i) {
    // An entity queued twice reads as none the second time, and both casts then fail.
    Entity* entity = destroys[i];
    if (auto* object = dynamic_cast<SceneObject*>(entity)) {
      DestroyNow(object);
    } else if (auto* component = dynamic_cast<Component*>(entity)) {
      DestroyNow(component);
    }
  }
  destroys.clear();
}

void Lifecycle::FreeMemory() {
  // Taken out first, so that a destructor which buries something more adds to a fresh list and not
  // to the one being emptied.
  auto graveyard = std::move(The().graveyard);
  The().graveyard.clear();
}

void Lifecycle::RunRepeatingCalls() {
  auto& calls = The().repeatingCalls;
  // Calls added during the walk wait for the next one. The copied pointer below keeps a call alive
  // if the list grows meanwhile.
  size_t count = calls.size();
  for (size_t i = 0; i < count; ++i) {
    std::shared_ptr<RepeatingCall> call = calls[i];
    Component* host = call->host;
    if (!host) call->isOver = true;
    if (call->isOver || Time::Now() < call->due) continue;
    // With an interval of 0.5 and a due time of 10, a run at 10.1 sets 10.5, but a run at 12 sets
    // 12, so the next comes in the following frame. An interval of 0 or less means a single run.
    if (call->interval > 0) {
      // Once a frame at most; what was missed is not made up for.
      call->due = std::max(call->due + call->interval, Time::Now());
    } else {
      call->isOver = true;
    }
    Guard("a repeated call", *host, call->call);
  }
  // Finished calls are removed only after the walk, which goes by index.
  std::erase_if(calls, [](auto& call) {
    if (call->isOver) The().repeatingCallsByHost.Remove(call->owner);
    return call->isOver;
  });
}

void Lifecycle::Broadcast(const std::function<void(Component&)>& call) {
  std::vector<Ref<Component>> all;
  for (SceneObject* root : Roots()) {
    root->Walk(true, [&](const SceneObject& node) {
      for (Component* component : node.components) {
        if (component->created) all.emplace_back(component);
      }
    });
  }
  // Gathered as references beforehand, because a call may change the tree. A component destroyed
  // by an earlier call is passed over.
  for (const Ref<Component>& component : all) {
    if (component) Guard("a notice", *component, [&] { call(*component); });
  }
}
