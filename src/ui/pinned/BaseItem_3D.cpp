/*
 * Takes small interface items from a pool per layout and keeps each over its scene target.
 * GetObject spawns from the pool, loading the layout and making the pool first if needed; the item
 * keeps the key, by which InPool finds that pool again. Init sets the target, and from then on
 * OnLateFrame either moves the item or returns it.
 */
#include "ui/pinned/BaseItem_3D.h"

#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BaseItemByPool)
REGISTER_COMPONENT(BaseItem_3D)

void BaseItemByPool::GetObject(const std::string& itemKey, bool async,
                               std::function<void(SceneObject*)> found) {
  if (ObjectPool* pool = ObjectPoolManager::Get(itemKey)) return found(pool->Spawn());
  auto loaded = [itemKey, found = std::move(found)](SceneObject* stored) {
    if (!stored) return;
    ObjectPool* pool = ObjectPoolManager::Get(itemKey);
    if (pool) {
      AssetLoader::UnloadAsset(itemKey);  // another request was faster, and one pool is enough
    } else {
      pool = &ObjectPoolManager::AddObjectPool(itemKey, stored);
    }
    found(pool->Spawn());
  };
  AssetLoader::LoadAsset<SceneObject>(itemKey, std::move(loaded), async);
}

void BaseItemByPool::DestoryAll(const std::string& itemKey) {
  AssetLoader::UnloadAsset(itemKey);
  ObjectPool* pool = ObjectPoolManager::Get(itemKey);
  if (!pool) return;
  pool->DeAllocate(pool->CountInactive());
  ObjectPoolManager::RemoveObjectPool(itemKey, true);
}

void BaseItemByPool::InPool() {
  Log::Info("Item InPool:", _resKey);
  if (ObjectPool* pool = ObjectPoolManager::Get(_resKey)) pool->Despawn(object);
}

void BaseItem_3D::Init(SceneObject* target, const Value& /*data*/) {
  object->SetParent(UIManager::instance()._3DParent());
  object->SetLayer(Layer3DUI, true);
  object->SetLocalScale({1, 1, 1});
  pin.SetTarget(target);
  // Places the item at once, or returns it right here when the target is null or inactive.
  OnLateFrame();
}

void BaseItem_3D::InPool() {
  pin.SetTarget(nullptr);
  BaseItemByPool::InPool();
}

void BaseItem_3D::OnFrame() {
  dt += Time::Frame();
  if (dt < 1) return;
  // Keeps the remainder: 1.02 leaves 0.02 towards the next second. After a frame of 2.5 the calls
  // catch up, one a frame.
  dt -= 1;
  SecUpdate();
}

void BaseItem_3D::OnLateFrame() {
  // A missing camera also sends the item back, where BasePanel_3D would wait.
  pin.HasCameras() && pin.Holds() ? pin.Place(object) : InPool();
}
