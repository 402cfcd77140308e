// The scene of a duel: both figures, the camera, and how it looks when they meet, fire and fall.
//
//   WildShootingScene::instance->AddMonsterModel("duellist_2");
//   WildShootingScene::instance->MoveCamera();
//   WildShootingScene::instance->PlayWalk();
#pragma once

#include "engine/drawing/Camera.h"
#include "engine/motion/Tween.h"
#include "features/minigames/shooting/WildShootingMonsterModel.h"
#include "startup/SideScene.h"

class WildShootingScene : public SideScene {
  COMPONENT(WildShootingScene, SideScene, modelMonsterRoot, modelSelfRoot, modelMonsterAnimation,
            selfMonsterAnimation, cameraAnimator, MCamera, monsterprefectDeath, ziDanEffect, AddSelfModel,
            AddMonsterModel, MoveCamera, ChangeToFarCamera, ChangeToNearCamera, PlayWalk, PlayWalkEnd,
            PlayAttack, ShootingSuccess, ShootingFailure, Arrive)
 public:
  inline static Ref<WildShootingScene> instance;  // while the scene stands

  // By the names of their assets. The same one again changes nothing, another one takes its place.
  void AddSelfModel(const std::string& name) { LoadMondel(name, modelSelfRoot, modelSelf); }
  void AddMonsterModel(const std::string& name);
  bool HasBoth() const { return modelSelf && modelMonster; }

  void MoveCamera();          // follows them as they walk
  void ChangeToFarCamera();   // the gunman aims
  void ChangeToNearCamera();  // both fire

  // They walk towards each other, until they stand face to face or are stopped.
  void PlayWalk();
  void PlayWalkEnd();
  void PlayAttack();  // the gunman draws and aims
  Vector3 GetMonsterHeadPostion() const;

  // How it ends. The perfect shot is followed on its way.
  void ShootingSuccess(bool perfect, bool shootHead);
  void ShootingFailure();

 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void LoadMondel(const std::string& name, SceneObject* root, Ref<WildShootingMonsterModel>& model);
  void Arrive();  // where they stand and fire
  // A state of the camera, while its field of view changes to so many degrees.
  void Look(const char* shot, float wide, float seconds);
  Routine PlayAttrackAndIdel();
  Routine PrefectDeath();
  Routine CommonDeath(bool shootHead);
  Routine CommonSelfDeath();
  Routine PlayGunCircleAudio();
  Routine ExchangeFire();
  void FollowBullet(float seconds);
  void ShowHit(bool shootHead);

  SceneObject *modelMonsterRoot = nullptr, *modelSelfRoot = nullptr;
  Animator *modelMonsterAnimation = nullptr, *selfMonsterAnimation = nullptr, *cameraAnimator = nullptr;
  Camera* MCamera = nullptr;
  Animator* monsterprefectDeath = nullptr;  // the bullet with a camera of its own, hidden until it flies
  Particles* ziDanEffect = nullptr;
  Ref<WildShootingMonsterModel> modelMonster, modelSelf;
  Ref<Particles> deathEffect, commonDeathEffect;
  float fieldOfView = 0;  // on a wide screen
  TweenHandle zoom;
};
