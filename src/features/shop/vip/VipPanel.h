// The player's VIP level with its points, time and daily chest, and what each of the levels brings.
#pragma once

#include "engine/drawing/Particles.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/ProgressBar.h"
#include "features/shop/vip/VipBox.h"
#include "ui/UIManager.h"
#include "ui/lists/UILoopGrid.h"

// Declares the VIP panel and the rows of its buff list. The panel fills a vector of buff pairs for
// the level in view, and the grid shows each pair through a VipPanelItem. Two levels are kept
// apart, the player's own and the one in view, so that he can leaf through the others without
// losing his place when his data changes. The box and arrow handlers work from the level in view.
struct VipBuff {  // of a level, and of the one above it
  int id = 0, now = 0, next = 0;
};

// Rows are drawn from the pair they are given and hold no buff data of their own, so a change has
// to go through the panel's vector.
class VipPanelItem : public LoopGridItem<VipBuff> {
  COMPONENT(VipPanelItem, LoopGridItem<VipBuff>, Bg, New, LabName, LabCur, LabNext)
 protected:
  void Show(const VipBuff& buff) override;

 private:
  SceneObject *Bg = nullptr, *New = nullptr;
  Label *LabName = nullptr, *LabCur = nullptr, *LabNext = nullptr;
};

class VipPanel : public BasePanel {
  COMPONENT(VipPanel, BasePanel, vipIcon, LabLevel, LabDays, SliderPoint, LabSlider, BtnPlus, PointBoxReady,
            LabPointBox, Effect, LabVipTime, BtnActivate, BtnRenew, freeBox, rechargeBox, LabCurBuff,
            LabNextBuff, buffGrid, LeftArrow, RightArrow, BtnPlusClick, BtnPointBoxClick,
            BtnActivateOrRenewClick, FreeBoxClick, RechargeBoxClick, LeftArrowClick, RightArrowClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  // Also called by ShowOwn, so it has to work before ShowLevel has set up the boxes.
  void SecUpdate() override;

 private:
  void RefreshUI();
  void ShowOwn();
  void ShowLevel(int level);
  void BtnPlusClick();
  void BtnPointBoxClick();
  void BtnActivateOrRenewClick();
  // The type of the argument picks the panel: VipLevelBox names VipBoxPanel as its own. The paid
  // box below opens the same panel with the other kind.
  void FreeBoxClick() { UIManager::Open(VipLevelBox{.level = curShowLevel, .isFree = true}); }
  void RechargeBoxClick() { UIManager::Open(VipLevelBox{.level = curShowLevel, .isFree = false}); }
  // No check of the range is needed here, as ShowLevel clamps to 1 at the lower end and to the
  // highest level at the upper one.
  void LeftArrowClick() { ShowLevel(curShowLevel - 1); }
  void RightArrowClick() { ShowLevel(curShowLevel + 1); }

  Image* vipIcon = nullptr;
  Label *LabLevel = nullptr, *LabDays = nullptr;
  ProgressBar* SliderPoint = nullptr;
  Label* LabSlider = nullptr;
  SceneObject *BtnPlus = nullptr, *PointBoxReady = nullptr;
  Label* LabPointBox = nullptr;
  Particles* Effect = nullptr;
  Label* LabVipTime = nullptr;
  SceneObject *BtnActivate = nullptr, *BtnRenew = nullptr;
  // Two of the same component. They differ by the isFree that ShowLevel passes to Init.
  VipBox *freeBox = nullptr, *rechargeBox = nullptr;
  Label *LabCurBuff = nullptr, *LabNextBuff = nullptr;
  UILoopGrid* buffGrid = nullptr;
  SceneObject *LeftArrow = nullptr, *RightArrow = nullptr;

  int curVipLevel = 0;   // the player's, as last drawn
  // 0 means that nothing has been shown yet, which makes RefreshUI start at the player's own
  // level. ShowLevel keeps it at 1 or more from then on.
  int curShowLevel = 0;  // the one he looks at
  // The grid holds its address, so it has to live as long as the grid uses it.
  std::vector<VipBuff> buffs;
};
