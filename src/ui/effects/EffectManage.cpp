#include "ui/effects/EffectManage.h"

#include "core/CoroutineTool.h"
#include "core/Logger.h"
#include "data/bundles/AssetLoader.h"
#include "engine/Camera.h"
#include "engine/Effects.h"

REGISTER_COMPONENT(EffectManage)
REGISTER_COMPONENT(EffectItem)

namespace {
constexpr Vector3 kTowardsCamera{0, -135, 0};
}

void EffectManage::FindPool(const std::string& itemKey, const std::function<void(ObjectPool*)>& done) {
  if (ObjectPool* pool = ObjectPoolManager::Get(itemKey)) return done(pool);
  auto loaded = [itemKey, done](SceneObject* stored) {
    if (!stored) return done(nullptr);
    if (!ObjectPoolManager::Get(itemKey)) {
      ObjectPoolManager::AddObjectPool(itemKey, stored, instance().object);
    }
    done(ObjectPoolManager::Get(itemKey));
  };
  // Particles are known by name and need no asset.
  if (itemKey.starts_with("effect_")) return loaded(Effects::Template(itemKey));
  AssetLoader::LoadAsset<SceneObject>(itemKey, loaded, false);
}

void EffectManage::GetItem(const std::string& itemKey, std::function<void(SceneObject*)> callback) {
  FindPool(itemKey, [&](ObjectPool* pool) {
    if (!pool) Logger::LogError("#Effect#找不到对应资源！！", itemKey);
    callback(pool ? pool->Spawn() : nullptr);
  });
}

EffectItem* EffectManage::Spawn(const std::string& itemKey) {
  EffectItem* item = nullptr;
  GetItem(itemKey, [&](SceneObject* effect) { item = effect ? effect->GetOrAdd<EffectItem>() : nullptr; });
  return item;
}

SceneObject* EffectManage::GetItem_ScreePos(const std::string& itemKey, Vector3 screenPosition) {
  EffectItem* item = Spawn(itemKey);
  if (!item) return nullptr;
  item->ShowSceenPos(itemKey, screenPosition);
  return item->object;
}

SceneObject* EffectManage::GetItem_worldPos(const std::string& itemKey, Vector3 worldPosition) {
  EffectItem* item = Spawn(itemKey);
  if (!item) return nullptr;
  item->ShowWorldPos(itemKey, worldPosition);
  return item->object;
}

void EffectManage::InPool(SceneObject* effect, const std::string& key) {
  if (IsDestroyed()) return;
  effect->SetParent(instance().object);
  effect->SetActive(false);
  if (ObjectPool* pool = ObjectPoolManager::Get(key)) pool->Despawn(effect);
}

void EffectItem::OnCreate() {
  if (auto* particles = Get<Particles>()) effectDelay = particles->Duration();
}

void EffectItem::ShowSceenPos(const std::string& key, Vector3 screenPosition) {
  Camera* camera = Camera::Main();
  if (!camera) return ShowWorldPos(key, {});
  ShowWorldPos(key, camera->ScreenToWorld({screenPosition.x, screenPosition.y, camera->object->Position().z}));
}

void EffectItem::ShowWorldPos(const std::string& key, Vector3 worldPosition) {
  object->SetPosition(worldPosition);
  object->SetLocalEuler(kTowardsCamera);
  CoroutineTool::DoActionDelay(effectDelay, [item = Ref<EffectItem>(this), key, play = ++plays] {
    if (item && item->plays == play) item->InPool(key);
  });
}

void EffectItem::InPool(const std::string& key) {
  ++plays;
  EffectManage::InPool(object, key);
}
