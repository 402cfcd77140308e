// Chooses the hero for one place, such as at the head of a march or on the wall, or takes away the one who
// has it.
#pragma once

#include <functional>

#include "engine/widgets/Button.h"
#include "features/hero/UserHeroMsg.h"
#include "player/widgets/SelectHeroAttItem.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

struct HeroChoice {
  static constexpr UIDataInfo& panel = UIConst::selectHeroPanel;
  // Gets the chosen hero, or none when the one in the place is to leave it. Not called when the player
  // closes the panel.
  std::function<void(const HeroRecord&)> choose;
  HeroRecords heroes;
  int current = -1;  // the one who has the place now, among the heroes; -1 while it is empty
  // What the buttons say, as texts' keys.
  const char *chooses = "hero_select_choose", *removes = "hero_select_remove";
};

class SelectHeroPanel : public PanelWith<HeroChoice> {
  COMPONENT(SelectHeroPanel, PanelWith<HeroChoice>, displayHero, attTable, loopGrid, btn_green, btn_red,
            SelBtn)
 public:
  void OnSelHero(const HeroRecord& hero);
  bool IsShown(const HeroRecord& hero) const { return hero == mCurHero; }
  bool HasPlace(const HeroRecord& hero) const { return hero == havedUpHero; }

 protected:
  void Show(const HeroChoice& choice) override;

 private:
  void ShowDetail();
  void SelBtn();

  WorldMapHeroItem* displayHero = nullptr;
  UITable_SLG* attTable = nullptr;
  UILoopGrid* loopGrid = nullptr;
  Button *btn_green = nullptr, *btn_red = nullptr;

  std::function<void(const HeroRecord&)> mCallBack;
  HeroRecords mHeroList;
  HeroRecord mCurHero, havedUpHero;
};

class SelectHeroItem : public LoopGridItem<HeroRecord> {
  COMPONENT(SelectHeroItem, LoopGridItem<HeroRecord>, heroItem, haveuping, Sel)
 protected:
  void Show(const HeroRecord& hero) override;

 private:
  void Sel();

  WorldMapHeroItem* heroItem = nullptr;
  SceneObject* haveuping = nullptr;  // marks the one who has the place
};
