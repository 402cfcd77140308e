// The rules of the little war, what each chest holds, and what the alliances win.
#pragma once

#include "engine/widgets/Label.h"
#include "features/events/littlewar/LittleWarManager.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

class LittleWarRuleItem : public LoopGridItem<LittleWarManager::Tier> {
  COMPONENT(LittleWarRuleItem, LoopGridItem<LittleWarManager::Tier>, number, ground, grid)
 protected:
  void Show(const LittleWarManager::Tier& tier) override;

 private:
  Label* number = nullptr;
  SceneObject* ground = nullptr;  // every other row has one
  UIGrid_SLG* grid = nullptr;
};

class LittleWarRule : public BasePanel {
  COMPONENT(LittleWarRule, BasePanel, tabs, pages, description, tierGrid, grids, awardNums)
 public:
  void OnShow(const Args& args) override;

 private:
  void UpdateLabel(int tab);

  BaseSimpleTab* tabs = nullptr;
  std::vector<SceneObject*> pages;
  Label* description = nullptr;
  UILoopGrid* tierGrid = nullptr;
  std::vector<LittleWarManager::Tier> tiers;
  std::vector<UIGrid_SLG*> grids;  // of the alliance's chests
  std::vector<Label*> awardNums;
};
