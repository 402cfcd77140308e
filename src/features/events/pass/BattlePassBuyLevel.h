// Buys several levels of the battle pass at once, and shows what they bring on the tracks that are open.
#pragma once

#include "engine/widgets/Button.h"
#include "features/events/pass/BattlePassManager.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BaseBar.h"

class BattlePassBuyLevel : public BasePanel {
  COMPONENT(BattlePassBuyLevel, BasePanel, lblLevelDesc, lblSliderDesc, lblDiamond, btnGet, bar, grid,
            OnBuyLevel)
 public:
  void OnShow(const Args&) override;
  int Target() const { return buyLevel; }

  // What the levels from the one to the other bring, both included: by item, and how many rewards it is.
  struct Gain {
    sintint goods;
    int count = 0;
  };
  static Gain GainOf(const BattlePassVO& pass, int from, int to);

 protected:
  void OnCreate() override;

 private:
  void UpdateUI();
  void ShowLevels(int levels);
  void OnBuyLevel();

  Label *lblLevelDesc = nullptr, *lblSliderDesc = nullptr, *lblDiamond = nullptr;
  Button* btnGet = nullptr;
  BaseBar* bar = nullptr;
  UIGrid_SLG* grid = nullptr;
  int buyLevel = 0;
};
