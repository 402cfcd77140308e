// A player's city on the world map: its castle by level or skin, and what befalls it. The player's own city
// lands from the air after a move.
#pragma once

#include "engine/drawing/SceneRenderers.h"
#include "engine/motion/Routine.h"
#include "world/points/WorldPoint.h"

class WorldPointBuilding : public WorldPointBase {
  COMPONENT(WorldPointBuilding, WorldPointBase, Attack, Dead)
 public:
  static WorldPointLook Look(const pb::WorldPointMsg& point);

  void Show() override;
  void Hide() override;
  void SecUpdate(int now) override;

  // An army storms it, until Dead.
  void Attack() { ShowEffect(impact, "effect_city_impact_1", true); }
  void Dead() { ShowEffect(impact, "effect_city_impact_1", false); }

  bool IsLanding() const { return cityMoving; }
  float ShieldWidth() const;

 private:
  void ShowPicture(bool isShown);
  void ShowScouted();
  void ShowOwn(bool isOwn);
  Routine MoveCity();

  WorldPointShield shield;
  Ref<SceneObject> fire, settle, cityMoveEffect, banMoveEffect, impact;
  Ref<SpriteRenderer> scout;
  Ref<LineRenderer> ownGround;
  bool cityMoving = false;
  std::shared_ptr<const pb::WorldPointMsg> landed;  // the record that has told of the move
};
