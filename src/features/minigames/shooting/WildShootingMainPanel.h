// The duel. The player holds a button while a mark runs along a bar, and lets go within the good zone; then
// he takes aim at the head and fires. A victory is told to the server; who leaves early tells it nothing.
#pragma once

#include "data/tables/MiniGameTables.h"
#include "engine/input/Physics.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"

class Particles;

// A duel with the monster on a cell of the city.
struct Duel {
  static constexpr UIDataInfo& panel = UIConst::wildShootingMainPanel;
  int x = 0, y = 0, monsterConfigId = 0;

  // Scripts give the monster itself.
  static Duel From(const Args& args);
  // In the duel's scene: both take their places. The game's scripts may do this in their own way, by a
  // function "AddMonsterData", and begin a lost duel anew by "WildShootingRestart".
  void Begin() const;
  static void Restart();
};

class WildShootingMainPanel : public PanelWith<Duel> {
  COMPONENT(WildShootingMainPanel, PanelWith<Duel>, paoPao, paoPaoText, monsterName, sliderRoot, thumb,
            fightEffect, good1, good2, prefect, perfectEffect, goodEffect, missEffect, prepareBtn,
            shootingBtn, sightBeadRoot, sightBead, sightBeadCircle, lastTimeLb, deathRed, thumbNovice,
            sightBeadNocice, InitData, OnPressPrepareBtn, OnReleasePrepareBtn, ShootingBtnClick)
 public:
  void InitData();  // both walk towards each other again
  void CloseSelf() override;

 protected:
  void Show(const Duel& duel) override;
  void OnCreate() override;
  void OnDisable() override;
  void OnFrame() override;
  void OnLateFrame() override;

 private:
  enum PrepareType { prepareWait, prepareSelect };  // the bar hasn't started yet, or it has

  // Holding the button
  void OnPressPrepareBtn();
  void OnReleasePrepareBtn();
  void OnTouchLost(Collider*) { isPressing = false; }
  void SetSliderSprite();
  void StartBar();
  void JudgeBar();
  Routine GuldChangeSliderValue();
  Routine PrepareSuccess();

  // Taking aim
  Routine ShowSightBead();
  void PlaceSight();
  void ChangeSightBead();
  Routine CircleChange();
  void SetRotate();
  void ShootingBtnClick();

  Routine ShowPaoPao();
  Routine ShowWhile(SceneObject* part, float seconds);
  void ShowFeedback(SceneObject* feedback);
  Routine ShowSuccessOrFailure();
  Routine ShowRed();

  SceneObject *paoPao = nullptr, *sliderRoot = nullptr, *thumb = nullptr, *perfectEffect = nullptr,
              *goodEffect = nullptr, *missEffect = nullptr, *prepareBtn = nullptr, *shootingBtn = nullptr,
              *sightBeadRoot = nullptr, *sightBead = nullptr, *deathRed = nullptr, *thumbNovice = nullptr,
              *sightBeadNocice = nullptr;
  Label *paoPaoText = nullptr, *monsterName = nullptr, *lastTimeLb = nullptr;
  Particles* fightEffect = nullptr;
  Image *good1 = nullptr, *good2 = nullptr, *prefect = nullptr, *sightBeadCircle = nullptr;

  Duel duel;
  const ConfCowboyShoot::Item* monsterData = nullptr;

  PrepareType prepareType = prepareWait;
  bool prepareSuccess = false, prepareIsPerfect = false, shootingSuccess = false, shootingPerfect = false;
  bool isPressing = false;
  double pressStartTime = 0;
  // The zones, in units of the bar.
  float allLong = 1;
  int goodStart1 = 0, goodEnd1 = 0, goodStart2 = 0, goodEnd2 = 0;
  // The sight
  bool up = false, canChangeSightBead = true;
  float range = 200, newPosY = 200;
  TweenHandle turning;
};
