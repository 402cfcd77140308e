// Visual effects by name, pooled: each comes back to its pool when it has played.
//
//   EffectManage::GetItem_worldPos(EffectManage::effect_build_land, building->Position());
//
// Who wants the object itself asks for it with a callback, places it, and gives it back with InPool.
#pragma once

#include "core/ObjectPool.h"
#include "core/Singleton.h"

class EffectManage : public CM_Singleton<EffectManage> {
  COMPONENT(EffectManage, CM_Singleton<EffectManage>)
 public:
  static constexpr const char* effect_build_ed = "effect_upgrade";
  static constexpr const char* effect_build_idle = "effect_not_in_work";
  static constexpr const char* effect_build_land = "effect_building_settle_1";
  static constexpr const char* effect_building_farm = "effect_speedup";
  static constexpr const char* effect_building_wood = "effect_speedup";
  static constexpr const char* effect_building_store = "effect_speedup";
  static constexpr const char* effect_building_iron = "effect_speedup";
  static constexpr const char* effect_build_researching = "effect_building_tech";
  static constexpr const char* effect_build_hospital = "effect_building_hospital";
  static constexpr const char* effect_build_blacksmith = "effect_building_blacksmith";
  static constexpr const char* effect_build_rock_del = "effect_remove_rock_1";
  static constexpr const char* effect_build_tree_del = "effect_remove_tree_1";

  // None when there is no such effect, or it isn't loaded yet.
  static SceneObject* GetItem_ScreePos(const std::string& itemKey, Vector3 screenPosition);
  static SceneObject* GetItem_worldPos(const std::string& itemKey, Vector3 worldPosition);
  // Calls back once, with none when there is no such effect.
  static void GetItem(const std::string& itemKey, std::function<void(SceneObject*)> callback);
  static void InPool(SceneObject* effect, const std::string& key);

 private:
  // Calls back with the pool of an effect, made when it is first asked for.
  static void FindPool(const std::string& itemKey, const std::function<void(ObjectPool*)>& done);
  static class EffectItem* Spawn(const std::string& itemKey);
};

// On an effect that plays its time and then goes back.
class EffectItem : public Component {
  COMPONENT(EffectItem, Component, effectDelay)
 public:
  float effectDelay = 2;  // seconds; particles tell their own

  void ShowSceenPos(const std::string& key, Vector3 screenPosition);
  void ShowWorldPos(const std::string& key, Vector3 worldPosition);
  void InPool(const std::string& key);

 protected:
  void OnCreate() override;

 private:
  int plays = 0;  // so that a timer of an earlier play doesn't end this one
};
