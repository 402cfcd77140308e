// An army that the player has dressed up: one large figure in place of its soldiers, by the model that the
// look names in ConfPlayerSkinGroup.
#pragma once

#include "world/armies/WorldMapArmySprite.h"
#include "world/armies/WorldMapMarchArmyBase.h"

// The shells that it fires. Each flies in a bow and bursts.
class WorldMapMarchArmySkinAttack : public Component {
  COMPONENT(WorldMapMarchArmySkinAttack, Component, bullet, exploer, orgPos, midPos, toPos)
 public:
  void ShowBullet();
  void AttackBullet();
  void Hide();

 private:
  SceneObject *bullet = nullptr, *exploer = nullptr;
  Vector3 orgPos, midPos, toPos;  // where it starts, flies through and strikes
};

class WorldMapMarchArmySkin : public WorldMapMarchArmyBase {
  COMPONENT(WorldMapMarchArmySkin, WorldMapMarchArmyBase, model, gun, sprite)
 public:
  void SpeedChange(float speed) override { model->SetSpeed(speed); }
  void ShowArmies(WorldMapMarchHero* badge) override;
  void StopAttack(std::function<void()> callback) override;
  float GetHeroPosZ(Vector3) const override { return sprite->LocalPosition().z; }
  float GetHeroPosY(Vector3) const override { return sprite->LocalPosition().y; }

 protected:
  void InitData() override { StopFire(); }
  void RotateArmy(Vector3 dir) override;
  void ArmyAttack() override;

 private:
  void Fire() { gun->AttackBullet(); }
  void StopFire();

  WorldMapArmySprite* model = nullptr;
  WorldMapMarchArmySkinAttack* gun = nullptr;
  SceneObject* sprite = nullptr;  // where the hero badge floats
};
