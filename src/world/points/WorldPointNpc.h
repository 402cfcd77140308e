// Monsters, bosses and visitors on the world map. They look around, turn to who attacks them, fight and die.
//
// Who fights them finds their object through the tile's point (GridClickInfo::showInfo) and calls them by
// name:
//
//   object->Call("Attack", {placeOfTheArmy});  object->Call("Idle");  object->Call("Dead");
#pragma once

#include "engine/motion/Animator.h"
#include "engine/motion/Tween.h"
#include "world/points/MapFigure.h"
#include "world/points/WorldPoint.h"

class WorldPointNpc : public WorldPointBase {
  COMPONENT(WorldPointNpc, WorldPointBase, Attack, Idle, Dead)
 public:
  static constexpr int LEFT_BOTTOM = 180, RIGHT_BOTTOM = 90;  // where it looks
  static constexpr float rotateTime = 0.5f, crossFadeTime = 0.2f;

  void SetData(std::shared_ptr<const pb::WorldPointMsg> res) override;
  void Show() override;
  void Hide() override;

  void Attack(Vector3 attackPos);
  void Idle();
  void Dead();

  static std::string GetModelNameByBossId(int bossId);

  int Facing() const { return currentDegree; }
  const std::string& Animation() const { return animator->CurrentState(); }

 protected:
  void OnCreate() override;

 private:
  void Fade(std::string_view state) { animator->CrossFade(state, crossFadeTime); }

  SceneObject* avatar = nullptr;  // turns
  Animator* animator = nullptr;   // below it, with the figure
  MapFigure* figure = nullptr;
  Ref<SceneObject> effect;  // of the blows that it takes
  TweenHandle turn;
  int currentDegree = LEFT_BOTTOM;
  int k = -1, x = -1, y = -1;
};
