// Small things that come in numbers: tips over buildings, labels over the map. They are taken from a pool
// that is named after their layout, and go back into it.
//
//   BaseItem_3D::GetItem<BuildingTips>("BuildingTips", [=](BuildingTips* tips) { tips->Init(view, building);
//   });
#pragma once

#include "core/ObjectPool.h"
#include "data/bundles/AssetLoader.h"
#include "ui/pinned/Pin.h"

class BaseItemByPool : public Component {
  COMPONENT(BaseItemByPool, Component)
 public:
  // Calls back inside the call when the pool exists already. Never when there is no such layout.
  template<class T>
  static void GetItem(const std::string& itemKey, std::function<void(T*)> callback, bool async = true) {
    GetObject(itemKey, async, [itemKey, callback = std::move(callback)](SceneObject* object) {
      T* item = object->GetOrAdd<T>();
      item->_resKey = itemKey;
      callback(item);
    });
  }
  static void DestoryAll(const std::string& itemKey);  // with the pool
  virtual void InPool();

 private:
  static void GetObject(const std::string& itemKey, bool async, std::function<void(SceneObject*)> found);
  std::string _resKey;  // of its layout and its pool
};

// One that stays over a point of the scene. It goes back into its pool when its target goes.
class BaseItem_3D : public BaseItemByPool {
  COMPONENT(BaseItem_3D, BaseItemByPool)
 public:
  virtual void Init(SceneObject* target, const Value& data);
  void InPool() override;
  SceneObject* Target3D() const { return pin.Target(); }  // none in the pool

 protected:
  void OnFrame() override;
  void OnLateFrame() override;
  virtual void SecUpdate() {}  // once a second

 private:
  Pin pin;
  float dt = 0;
};
