// The lord's talents as a tree, on two pages of which one is in force. A tap on a talent opens the window in
// which it is learnt.
#pragma once

#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "engine/drawing/Particles.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/tree/TreeTiers.h"
#include "ui/widgets/TabBars.h"

class TalentTagItem : public Component {
  COMPONENT(TalentTagItem, Component, icon, scienceName, scienceProcess, scienceLock, BtnClick)
 public:
  void Init(int group);

 private:
  void BtnClick();

  Image* icon = nullptr;
  Label *scienceName = nullptr, *scienceProcess = nullptr;
  SceneObject* scienceLock = nullptr;
  const ConfPlayerTalent::Item* curItem = nullptr;
};

class GeneralTalentItem : public LoopGridItem<TreeTier> {
  COMPONENT(GeneralTalentItem, LoopGridItem<TreeTier>, nodes, lines)
 protected:
  void Show(const TreeTier& tier) override;

 private:
  std::vector<TalentTagItem*> nodes;  // by lane
  TreeLines* lines = nullptr;
};

struct TalentTree {
  static constexpr UIDataInfo& panel = UIConst::generalTalentPanel;
  int talent = 0;  // row of ConfPlayerTalent to begin with; 0: as it was last
  static TalentTree From(const Args&) { return {}; }
};

class GeneralTalentPanel : public PanelWith<TalentTree> {
  COMPONENT(GeneralTalentPanel, PanelWith<TalentTree>, baseTab, loopGrid, talentPoint, tap1, tap2, lockGa,
            btnFree, btngold, ressetIcon, resetPointGold, ExchangeTalent, ResetTalent)
 protected:
  void Show(const TalentTree& start) override;
  void OnCreate() override;

 private:
  void ShowItems(int tab);
  void RefreshData();
  void ExchangeTalent(const std::string& page);
  void ResetTalent();

  BaseTabNew* baseTab = nullptr;
  UILoopGrid* loopGrid = nullptr;
  Label* talentPoint = nullptr;
  SceneObject *tap1 = nullptr, *tap2 = nullptr;  // mark the page in force
  SceneObject* lockGa = nullptr;
  Button *btnFree = nullptr, *btngold = nullptr;
  Image* ressetIcon = nullptr;
  Label* resetPointGold = nullptr;

  inline static int curPageIndex = 0;  // the tab, kept until the game ends
  std::vector<TreeTier> types;
  const ConfItem::Item* resetItem = nullptr;
};

struct TalentToLearn {
  static constexpr UIDataInfo& panel = UIConst::generalTalentResarchPanel;
  int id = 0;  // any row of the talent
};

// Learns one talent, level by level or as far as the points go.
class GeneralTalentResarchPanel : public PanelWith<TalentToLearn> {
  COMPONENT(GeneralTalentResarchPanel, PanelWith<TalentToLearn>, basePopup, icon, process, des, notrearch,
            rearching, maxlevel, preItems, curLevel, NextLevel, processLevel, curSlider, maxLevelProcess,
            BtnOne, BtnMax, researchEffect, RearchOne, RearchMax)
 protected:
  void Show(const TalentToLearn& wanted) override;
  void OnCreate() override;

 private:
  void ShowData();
  void Refresh();
  void RearchOne() { Learn(1); }
  void RearchMax();
  void Learn(int levels);

  BasePopup* basePopup = nullptr;
  Image* icon = nullptr;
  Label *process = nullptr, *des = nullptr;
  SceneObject *notrearch = nullptr, *rearching = nullptr, *maxlevel = nullptr;
  UITable_SLG* preItems = nullptr;
  Label *curLevel = nullptr, *NextLevel = nullptr, *processLevel = nullptr;
  ProgressBar* curSlider = nullptr;
  Label* maxLevelProcess = nullptr;
  Button *BtnOne = nullptr, *BtnMax = nullptr;
  Particles* researchEffect = nullptr;
  const ConfPlayerTalent::Item* curTalent = nullptr;
};
