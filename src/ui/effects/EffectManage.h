// Visual effects by name, pooled: each comes back to its pool when it has played.
//
//   EffectManage::GetItem_worldPos(EffectManage::effect_build_land, building->Position());
//
// Who takes an object with GetItem places it and gives it back with InPool.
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

  // All give none, with a log line, when there is no such effect.
  static SceneObject* GetItem_ScreePos(const std::string& itemKey, Vector3 screenPosition);
  static SceneObject* GetItem_worldPos(const std::string& itemKey, Vector3 worldPosition);
  static SceneObject* GetItem(const std::string& itemKey);
  static void InPool(SceneObject* effect, const std::string& key);

  // A lasting effect on a widget: shows this one alone among the children of a node. Each is made once and
  // then only switched on and off. An empty name shows none.
  static void ShowAlone(SceneObject* node, const std::string& itemKey);

 private:
  // The template of an effect; none when there is none.
  static SceneObject* Load(const std::string& itemKey);
  static ObjectPool* Pool(const std::string& itemKey);  // made when it is first asked for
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
