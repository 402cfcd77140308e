// A hero's stars: the page that raises them where stars go by hero, the stars as a row, and the window that
// shows what a new level has brought.
#pragma once

#include "engine/widgets/Button.h"
#include "features/hero/HeroEffects.h"
#include "features/hero/UserHeroMsg.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

struct HeroStars {
  static void Show(UITable_SLG& table, int lit, int all);
  // Asks first. The hero's stars and levels are paid back.
  static void Reset(int heroId);
};

class HeroPanelPanel3 : public Component {
  COMPONENT(HeroPanelPanel3, Component, Star, Costs, effects, maxTip, BtnReset, BtnUpgrade, BtnResetClick,
            BtnUpgradeClick)
 public:
  void Init(const HeroRecord& newHero);

 private:
  void BtnResetClick() {
    if (hero) HeroStars::Reset(hero->heroId);
  }
  void BtnUpgradeClick();

  UITable_SLG *Star = nullptr, *Costs = nullptr;
  HeroEffects* effects = nullptr;
  SceneObject* maxTip = nullptr;
  Button *BtnReset = nullptr, *BtnUpgrade = nullptr;
  HeroRecord hero;
};

struct ReachedHeroLevel {
  static constexpr UIDataInfo& panel = UIConst::HeroUpdateSuccessPanel;
  int hero = 0;
  int levelBefore = 0, level = 0;
  int starsBefore = 0, stars = 0;
};

class HeroUpdateSuccessPanel : public PanelWith<ReachedHeroLevel> {
  COMPONENT(HeroUpdateSuccessPanel, PanelWith<ReachedHeroLevel>, popup, heroItem, levelcur, levelnext,
            powercur, powernext, capcur, capnext)
 protected:
  void Show(const ReachedHeroLevel& reached) override;

 private:
  BasePopup* popup = nullptr;
  WorldMapHeroItem* heroItem = nullptr;
  Label *levelcur = nullptr, *levelnext = nullptr, *powercur = nullptr, *powernext = nullptr,
        *capcur = nullptr, *capnext = nullptr;
};
