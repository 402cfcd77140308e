// How a duel has ended: with a reward, or with the choice between another try and the way home.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"

struct DuelResult {
  static constexpr UIDataInfo& panel = UIConst::wildShootingConfirmPanel;
  int monster = 0;  // row of ConfCowboyShoot
  bool isWon = false;

  static DuelResult From(const Args& args);
};

class WildShootingConfirmPanel : public PanelWith<DuelResult> {
  COMPONENT(WildShootingConfirmPanel, PanelWith<DuelResult>, effect, successOb, failOb, detail, rewards, grid,
            successBtn, restartBtn, returnBtn, GoToMainScene, ReStartClcik)
 public:
  void CloseSelf() override { GoToMainScene(); }

 protected:
  void Show(const DuelResult& result) override;

 private:
  void GoToMainScene();
  void ReStartClcik();

  Particles* effect = nullptr;
  SceneObject *successOb = nullptr, *failOb = nullptr, *rewards = nullptr, *successBtn = nullptr,
              *restartBtn = nullptr, *returnBtn = nullptr;
  Label* detail = nullptr;
  UIGrid_SLG* grid = nullptr;
  int nextNovice = 0;  // the tutorial's group that follows
};
