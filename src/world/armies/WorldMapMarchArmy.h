// The army of most marches: its troops as a column of small soldiers, with the lord's ranger in front.
//
// Leaving its start, the column comes into sight line by line.
#pragma once

#include "engine/input/Physics.h"
#include "world/armies/TroopColumn.h"
#include "world/armies/WorldMapMarchArmyBase.h"

// The ranger who rides ahead. A march without one has an empty place there.
class WorldMapArmyRanger : public WorldMapArmySprite {
  COMPONENT(WorldMapArmyRanger, WorldMapArmySprite)
 public:
  void SetData(int rangerStarId, bool display);
  bool HasRanger() const { return object->IsActiveSelf(); }
  void Turn(int sector);

 private:
  std::string model;
};

class WorldMapMarchArmy : public WorldMapMarchArmyBase {
  COMPONENT(WorldMapMarchArmy, WorldMapMarchArmyBase, column, ranger, body, armyIndex)
 public:
  void SpeedChange(float speed) override;
  void ShowArmies(WorldMapMarchHero* badge) override;
  void StopAttack(std::function<void()> callback) override;
  void StopAudio() override { column->StopAudio(); }
  // Over the middle of the column.
  float GetHeroPosZ(Vector3 place) const override;

  const TroopColumn& Column() const { return *column; }

 protected:
  void InitData() override { index = 0; }
  void SetArmy() override;
  void RotateArmy(Vector3 dir) override;
  void PlayAttackAudio() override { column->PlayAttackAudio(); }
  void ArmyAttack() override;

 private:
  int LookOfMarch() const;
  void FitBody();
  bool HasSetOut(const SceneObject& part) const;

  TroopColumn* column = nullptr;
  WorldMapArmyRanger* ranger = nullptr;
  SolidCollider* body = nullptr;  // takes taps
  int armyIndex = 0;              // the badge comes into sight with the line behind this one
  size_t index = 0;               // the next line to come into sight
};
