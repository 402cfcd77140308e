// A line of small soldiers on the world map, or a few carts: flat figures that always face the viewer.
//
//   line->SetSoldiers(places);
//   line->ChangeSprite("Army1_walk", direction, isMirrored);
//
// They walk while their object moves and stand while it stands. After Attack they run to their places around
// the target and fight there until Reset. What each of them does follows from the time alone, and a line is
// one thing to draw, so that those out of sight cost nothing.
#pragma once

#include <span>
#include <string>

#include "engine/drawing/Renderable.h"
#include "engine/values/Random.h"
#include "world/armies/SoldierSheet.h"

class WorldMapArmySprite : public Renderable {
  COMPONENT(WorldMapArmySprite, Renderable, figureSize, color)
 public:
  static constexpr int kSlots = 12;  // in a line, and places around its target

  struct Place {
    int slot;  // 1 to 12: the soldier's number, which decides where it fights
    Vector2 at;
  };
  void SetSoldiers(std::span<const Place> places);

  float figureSize = 1.15f;  // of a figure's units in the object's own
  Color color;               // tints them

  void SetSpeed(float playSpeed);
  // The sheet of a kind of soldier by its name, once it has been loaded; until then, and for an unknown name,
  // they look as before. Directions are 1 to 5, see MarchHeading.
  void ChangeSprite(const std::string& controllerName, int dirN, bool flipX);
  const std::string& ControllerName() const { return curControllerName; }
  int Direction() const { return dirN; }

  // To these places in the scene, one for each slot's point; at random: only near them.
  void Attack(std::span<const Vector3, kSlots> points, bool random);
  void FightInPlace();
  void Reset();
  // Where each soldier is now.
  std::vector<Vector3> SoldierPositions() const;

  void Draw(Painter& painter) override;

 protected:
  void OnCreate() override { SetSortingOrder(kOnTheWay); }
  void OnDestroy() override;

 private:
  static constexpr int kOnTheWay = 1;
  struct Soldier {
    int slot;
    Vector3 rest;    // in the object
    Vector3 target;  // in the scene, while it attacks
    float phase;     // it isn't in step with the others
  };
  float Way() const;  // 0 to 1 towards their targets
  int StepOf(const Soldier& soldier, float way, bool isMoving) const;
  double Clock() const;  // runs faster with the march
  bool IsMoving();

  std::vector<Soldier> soldiers;
  std::shared_ptr<const SoldierSheet> sheet;
  std::string curControllerName, wantedName;
  int dirN = 1;
  bool isMirrored = false;
  Random random{1000};

  float speed = 1;
  double clockBefore = 0, clockSince = 0;
  double attackSince = -1;
  uint32_t seenPlacement = 0;
  double movedAt = -1;
};
