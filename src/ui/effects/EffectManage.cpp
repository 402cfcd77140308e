/*
 * Hands out pooled copies of visual effects by name and takes them back. A request finds the pool
 * of that name, made on first use from a template, and spawns an object from it. The two
 * positioned variants also put an EffectItem on the object, which places it and starts the timer
 * that returns it. ShowAlone works without the pools and keeps its copies as children of the given
 * node.
 */
#include "ui/effects/EffectManage.h"

#include "core/time/CoroutineTool.h"
#include "data/bundles/AssetComponents.h"
#include "data/bundles/AssetLoader.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Effects.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(EffectManage)
REGISTER_COMPONENT(EffectItem)

namespace {
constexpr Vector3 kTowardsCamera{0, -135, 0};
}

SceneObject* EffectManage::Load(const std::string& itemKey) {
  // Particles are known by name and need no asset.
  if (itemKey.starts_with("effect_")) return Effects::Template(itemKey);
  // The callback writes to this local by reference, so it has to run before the method returns.
  SceneObject* loaded = nullptr;
  AssetLoader::LoadAsset<SceneObject>(
      itemKey, [&](SceneObject* stored) { loaded = stored; }, false);
  return loaded;
}

ObjectPool* EffectManage::Pool(const std::string& itemKey) {
  if (ObjectPool* pool = ObjectPoolManager::Get(itemKey)) return pool;
  SceneObject* stored = Load(itemKey);
  return stored ? &ObjectPoolManager::AddObjectPool(itemKey, stored, instance().object) : nullptr;
}

SceneObject* EffectManage::GetItem(const std::string& itemKey) {
  ObjectPool* pool = Pool(itemKey);
  if (!pool) Log::Error("#Effect#找不到对应资源！！", itemKey);
  return pool ? pool->Spawn() : nullptr;
}

SceneObject* EffectManage::GetItem_ScreePos(const std::string& itemKey, Vector3 screenPosition) {
  SceneObject* effect = GetItem(itemKey);
  if (effect) effect->GetOrAdd<EffectItem>()->ShowSceenPos(itemKey, screenPosition);
  return effect;
}

SceneObject* EffectManage::GetItem_worldPos(const std::string& itemKey, Vector3 worldPosition) {
  SceneObject* effect = GetItem(itemKey);
  if (effect) effect->GetOrAdd<EffectItem>()->ShowWorldPos(itemKey, worldPosition);
  return effect;
}

void EffectManage::InPool(SceneObject* effect, const std::string& key) {
  // The idle objects hang below instance(), so nothing is put back once the manager is destroyed.
  if (IsDestroyed()) return;
  effect->SetParent(instance().object);
  effect->SetActive(false);
  if (ObjectPool* pool = ObjectPoolManager::Get(key)) pool->Despawn(effect);
}

void EffectManage::ShowAlone(SceneObject* node, const std::string& itemKey) {
  // An empty name counts as found from the start: the loop hides the children and nothing is
  // loaded.
  bool isThere = itemKey.empty();
  for (SceneObject* child : node->Children()) {
    bool isIt = !itemKey.empty() && child->Name() == itemKey;
    child->SetActive(isIt);
    isThere = isThere || isIt;
  }
  SceneObject* stored = isThere ? nullptr : Load(itemKey);
  if (!stored) return;
  SceneObject* effect = stored->Copy(node);
  effect->SetName(itemKey);
  if (!stored->Get<Particles>()) effect->GetOrAdd<BundleRequire>()->Init(itemKey);
}

void EffectItem::OnCreate() {
  if (auto* particles = Get<Particles>()) effectDelay = particles->Duration();
}

void EffectItem::ShowSceenPos(const std::string& key, Vector3 screenPosition) {
  Camera* camera = Camera::Main();
  // Without a main camera the effect still plays, at a default position, so that its timer runs
  // and returns it.
  if (!camera) return ShowWorldPos(key, {});
  ShowWorldPos(key,
               camera->ScreenToWorld({screenPosition.x, screenPosition.y, camera->object->Position().z}));
}

void EffectItem::ShowWorldPos(const std::string& key, Vector3 worldPosition) {
  object->SetPosition(worldPosition);
  object->SetLocalEuler(kTowardsCamera);
  // The timer remembers the number of its own play. A first play holds 1; an early InPool makes it
  // 2 and the next play 3, so the old timer finds 3 instead of 1 and leaves the object alone.
  CoroutineTool::DoActionDelay(effectDelay, [item = Ref<EffectItem>(this), key, play = ++plays] {
    if (item && item->plays == play) item->InPool(key);
  });
}

void EffectItem::InPool(const std::string& key) {
  ++plays;
  EffectManage::InPool(object, key);
}
