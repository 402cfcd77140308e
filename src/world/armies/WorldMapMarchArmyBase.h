// The army of a march on the map: what stands under the troop object of the march's line (FootPrint.h).
//
// The line asks for it in this order: Init and SetData when the army has been put under the troop,
// SpeedChange whenever the pace changes, ShowArmies in each frame of the way, Attack at the target,
// StopAttack when the line goes. The pools of armies are WorldMapMarch::GetMarchArmy's.
//
// A fight is seen for at least 5 seconds. The monster that was beaten lives on until then: the terrain holds
// its removal back and tells it by "MSG_WORLD_MONSTER_NEED_REMOVE", and the army lets it die and hands it
// over.
#pragma once

#include <functional>
#include <memory>
#include <optional>

#include "engine/scene/Component.h"
#include "world/marches/WorldMapMarchVO.h"

namespace pb {
class WorldPointMsg;
}
class FootPrint;
class ObjectPool;
class WorldMapMarchHero;
class WorldPointBase;

class WorldMapMarchArmyBase : public Component {
  COMPONENT(WorldMapMarchArmyBase, Component, ArmyRootObject)
 public:
  static constexpr int TOTAL_ATTACK_TIME = 5;  // seconds

  ObjectPool* pool = nullptr;  // it came from, and goes back into
  Ref<FootPrint> footprint;
  std::shared_ptr<const WorldMapMarchVO> res;
  SceneObject* ArmyRootObject = nullptr;  // holds what is seen, and looks along the way

  void Init(FootPrint* line);
  void SetData(std::shared_ptr<const WorldMapMarchVO> march, Vector3 dir);
  bool IsAttacking() const { return isAttacking; }

  virtual void SpeedChange(float /*speed*/) {}
  virtual void ShowArmies(WorldMapMarchHero* /*badge*/) {}
  void Attack();
  // Calls back once the fight has been seen long enough.
  virtual void StopAttack(std::function<void()> callback);
  virtual void StopAudio() {}

  // Where the hero badge floats: how far along the way and how high, when it would be at `place` otherwise.
  virtual float GetHeroPosZ(Vector3 place) const { return place.z; }
  virtual float GetHeroPosY(Vector3 place) const { return place.y; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

  virtual void InitData() {}
  virtual void SetArmy() {}  // by `res`
  virtual void RotateArmy(Vector3 /*dir*/) {}
  virtual void PlayAttackAudio() {}
  virtual void ArmyAttack() {}

 private:
  static WorldPointBase* PointAt(std::optional<Vector2Int> tile, std::initializer_list<int> types);
  static WorldPointBase* NpcAt(std::optional<Vector2Int> tile);
  static WorldPointBase* CityAt(std::optional<Vector2Int> tile);

  void StopNpc();
  void StopCity();
  void BuryNpc();
  void StopCallback();
  void ApplyHeld();
  void MonsterDeadHandler(const Message& message);

  // Where it goes to fight; none on the way back. The march may have turned back before its fight is over.
  std::optional<Vector2Int> target;
  bool isAttacking = false;
  double attackSince = 0;
  std::function<void()> callback;
  bool isStopAttacking = false;  // a stop has been asked for, and the fight is still to be seen
  // What the terrain holds back, usually that the monster is gone, and the monster that it tells of.
  std::shared_ptr<const pb::WorldPointMsg> poingMsg, heldFor;
};
