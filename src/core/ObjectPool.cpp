/*
 * Recycles copies of a template object: a copy moves from the waiting queue to the active list on
 * spawn, and usually back again on despawn. References to copies turn null when the object is
 * destroyed elsewhere, so the code tests them before use. A map from address to list position lets
 * a despawn find its entry without a search. The manager keeps named pools in one component, which
 * is found or created on first use.
 */
#include "core/ObjectPool.h"

#include <algorithm>
#include <stdexcept>

REGISTER_COMPONENT(ObjectPoolManager)

namespace {
constexpr float kParkedHeight = -10000;
}

ObjectPool::ObjectPool(SceneObject* templateObject, SceneObject* parent, int preallocateAmount)
    : templateObject(templateObject), parent(parent) {
  if (!templateObject) throw std::invalid_argument("an object pool needs a template");
  for (int i = 0; i < preallocateAmount; ++i) waiting.emplace_back(MakeCopy());
}

SceneObject* ObjectPool::MakeCopy() {
  SceneObject* copy = templateObject->Copy(parent);
  for (Component* component : copy->Components()) {
    if (dynamic_cast<ISpawnEvent*>(component)) hearing.emplace_back(component);
  }
  copy->SetActive(false);
  return copy;
}

SceneObject* ObjectPool::Spawn() {
  SceneObject* copy = nullptr;
  // Entries whose copy was destroyed while waiting are null and get skipped: with null, null, A
  // queued, three pops yield A.
  while (!copy && !waiting.empty()) {
    copy = waiting.front();
    waiting.pop_front();
  }
  if (!copy) copy = MakeCopy();
  Remove(copy);  // a destroyed one may have stood at the same address
  // List iterators stay valid while other entries come and go, so the map can hold them.
  places[copy] = active.insert(active.end(), copy);
  copy->SetActive(true);
  std::erase(hearing, nullptr);
  // Iterates over a snapshot because a handler may spawn again and grow the list; the null test
  // covers components destroyed by an earlier handler.
  for (const Ref<Component>& component : std::vector(hearing)) {
    if (component) dynamic_cast<ISpawnEvent&>(*component).OnSpawned(copy, *this);
  }
  for (const Callback& callback : std::vector(OnObjectSpawn)) callback(copy, *this);
  return copy;
}

// Tests the reference, not the map key, since the key may be the address of a destroyed object.
void ObjectPool::Purge() {
  for (auto entry = places.begin(); entry != places.end();) {
    if (*entry->second) {
      ++entry;
    } else {
      active.erase(entry->second);
      entry = places.erase(entry);
    }
  }
}

// Drops the entry even when the copy is already destroyed, but then returns false, so callers
// touch the object only after true.
bool ObjectPool::Remove(SceneObject* object) {
  auto place = places.find(object);
  if (place == places.end()) return false;
  bool isAlive = *place->second != nullptr;
  active.erase(place->second);
  places.erase(place);
  return isAlive;
}

bool ObjectPool::Despawn(SceneObject* object, bool destroyObject) {
  if (!Remove(object)) return false;
  // Callbacks run after the copy has left the active list but before it is destroyed or
  // deactivated.
  for (const Callback& callback : std::vector(OnObjectDeSpawn)) callback(object, *this);
  if (destroyObject) {
    object->Destroy();
  } else {
    object->SetActive(false);
    waiting.emplace_back(object);
  }
  return true;
}

bool ObjectPool::DespawnPosOut(SceneObject* object) {
  if (!Remove(object)) return false;
  for (const Callback& callback : std::vector(OnObjectDeSpawn)) callback(object, *this);
  Vector3 place = object->LocalPosition();
  object->SetLocalPosition({place.x, kParkedHeight, place.z});
  waiting.emplace_back(object);
  return true;
}

bool ObjectPool::DespawnForce(SceneObject* object) {
  return Remove(object);
}

bool ObjectPool::DespawnAllActiveObjects(bool destroyObject) {
  // A destroyed copy at the front would make Despawn return false and end the loop early.
  Purge();
  while (!active.empty()) {
    if (!Despawn(active.front(), destroyObject)) return false;
  }
  return true;
}

void ObjectPool::Allocate(int amount) {
  for (int i = 0; i < amount; ++i) {
    SceneObject* copy = templateObject->Copy(parent);
    copy->SetActive(false);
    waiting.emplace_back(copy);
  }
}

void ObjectPool::DeAllocate(int amount) {
  for (; amount > 0 && !waiting.empty(); --amount) {
    // Null entries count towards the amount: with null, A, B and an amount of 2, only A is
    // destroyed.
    if (SceneObject* oldest = waiting.front()) oldest->Destroy();
    waiting.pop_front();
  }
}

bool ObjectPool::ContainsInactive(SceneObject* object) const {
  return std::find(waiting.begin(), waiting.end(), object) != waiting.end();
}

ObjectPoolManager& ObjectPoolManager::instance() {
  static Ref<ObjectPoolManager> current;
  if (ObjectPoolManager* manager = current) return *manager;
  current = SceneObject::FindOfType<ObjectPoolManager>();
  if (!current) {
    SceneObject* object = SceneObject::Create("ObjectPoolManager");
    object->isLasting = true;
    current = object->Add<ObjectPoolManager>();
  }
  return *current;
}

ObjectPool* ObjectPoolManager::Get(const std::string& lookupName) {
  for (Named& entry : instance().pools) {
    if (entry.name == lookupName) return entry.pool.get();
  }
  return nullptr;
}

ObjectPool& ObjectPoolManager::AddObjectPool(std::string lookupName, SceneObject* templateObject,
                                             SceneObject* parent, int preallocateAmount) {
  auto pool = std::make_unique<ObjectPool>(templateObject, parent, preallocateAmount);
  // The pool lives on the heap, so the returned reference survives growth of the vector, until the
  // pool is removed.
  return *instance().pools.emplace_back(std::move(lookupName), std::move(pool)).pool;
}

bool ObjectPoolManager::RemoveObjectPool(const std::string& lookupName, bool destroyObject) {
  auto& pools = instance().pools;
  auto found =
      std::find_if(pools.begin(), pools.end(), [&](auto& entry) { return entry.name == lookupName; });
  if (found == pools.end()) return false;
  if (destroyObject) found->pool->DespawnAllActiveObjects(true);
  pools.erase(found);
  return true;
}
