// Copies of one template that are handed out and taken back for reuse.
//
// A pool never places a copy that it hands out; the caller does. Copies destroyed elsewhere are dropped.
#pragma once

#include <deque>
#include <functional>
#include <list>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/scene/Component.h"

class ObjectPool;

// Components on pooled copies may hear every spawn of their pool.
class ISpawnEvent {
 public:
  virtual ~ISpawnEvent() = default;
  virtual void OnSpawned(SceneObject* object, ObjectPool& pool) = 0;
};

class ObjectPool {
 public:
  using Callback = std::function<void(SceneObject*, ObjectPool&)>;

  explicit ObjectPool(SceneObject* templateObject, SceneObject* parent = nullptr, int preallocateAmount = 0);

  SceneObject* Spawn();
  // Deactivates and keeps the copy, or destroys it. False when it isn't one that was handed out.
  bool Despawn(SceneObject* object, bool destroyObject = false);
  // Keeps the copy active, parked far below.
  bool DespawnPosOut(SceneObject* object);
  bool DespawnForce(SceneObject* object);  // only forgets it
  bool DespawnAllActiveObjects(bool destroyObject = false);
  void Allocate(int amount);
  void DeAllocate(int amount);

  bool Contains(SceneObject* object) const { return ContainsActive(object) || ContainsInactive(object); }
  bool ContainsActive(SceneObject* object) const { return places.count(object) > 0; }
  bool ContainsInactive(SceneObject* object) const;
  int Count() const { return static_cast<int>(active.size()); }
  int CountInactive() const { return static_cast<int>(waiting.size()); }
  int CountAll() const { return Count() + CountInactive(); }

  std::vector<Callback> OnObjectSpawn, OnObjectDeSpawn;

 private:
  SceneObject* MakeCopy();
  bool Remove(SceneObject* object);
  void Purge();

  SceneObject* templateObject;
  Ref<SceneObject> parent;
  std::list<Ref<SceneObject>> active;  // in the order they were handed out
  std::unordered_map<const SceneObject*, std::list<Ref<SceneObject>>::iterator> places;
  std::deque<Ref<SceneObject>> waiting;  // oldest first
  std::vector<Ref<Component>> hearing;   // those with ISpawnEvent
};

// Pools that several places share, by name. The one registered first under a name is found.
class ObjectPoolManager : public Component {
  COMPONENT(ObjectPoolManager, Component)
 public:
  static ObjectPoolManager& instance();
  static ObjectPool* Get(const std::string& lookupName);
  static ObjectPool& AddObjectPool(std::string lookupName, SceneObject* templateObject,
                                   SceneObject* parent = nullptr, int preallocateAmount = 0);
  static bool RemoveObjectPool(const std::string& lookupName, bool destroyObject = false);

 private:
  struct Named {
    std::string name;
    std::unique_ptr<ObjectPool> pool;
  };
  std::vector<Named> pools;
};
