// The army of a march on the map: what stands under the troop object of the march's line (FootPrint.h).
//
// The line asks for it in this order: Init and SetData when the army has been put under the troop,
// SpeedChange whenever the pace changes, ShowArmies in each frame of the way, Attack at the target,
// StopAttack when the line goes. The pools of armies are WorldMapMarch::GetMarchArmy's.
#pragma once

#include <functional>

#include "engine/scene/Component.h"
#include "world/marches/WorldMapMarchVO.h"

class FootPrint;
class ObjectPool;
class WorldMapMarchHero;

class WorldMapMarchArmyBase : public Component {
  COMPONENT(WorldMapMarchArmyBase, Component)
 public:
  ObjectPool* pool = nullptr;  // it came from, and goes back into
  Ref<FootPrint> footprint;
  std::shared_ptr<const WorldMapMarchVO> res;

  void Init(FootPrint* line);
  void SetData(std::shared_ptr<const WorldMapMarchVO> march, Vector3 dir);

  virtual void SpeedChange(float /*speed*/) {}
  virtual void ShowArmies(WorldMapMarchHero* /*badge*/) {}
  virtual void Attack() {}
  // Calls back once the fight has been seen long enough.
  virtual void StopAttack(std::function<void()> callback) { callback(); }
  virtual void StopAudio() {}
};
