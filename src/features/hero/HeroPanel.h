// All heroes, the player's first, and what can be done for the chosen one: summon him from his shards, teach
// him, give him stars, or take it all back.
#pragma once

#include <set>

#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/hero/HeroStars.h"
#include "player/widgets/GeneralImage.h"
#include "player/widgets/WorldMapHeroItem.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// A line of heroes, or the title above a section.
struct HeroGridData : ILoopGridItem {
  HeroRecords heroes;
  bool haved = false;  // the section of those whom the player has
};

class HeroPanelItem : public LoopGridItem<HeroGridData> {
  COMPONENT(HeroPanelItem, LoopGridItem<HeroGridData>, title, label_title, tr_expend, cards, cancall, SelHero,
            Expend)
 protected:
  void Show(const HeroGridData& row) override;

 private:
  void SelHero(const std::string& place);
  void Expend();

  SceneObject* title = nullptr;
  Label* label_title = nullptr;
  SceneObject* tr_expend = nullptr;
  std::vector<WorldMapHeroItem*> cards;
  std::vector<SceneObject*> cancall;  // marks those who can be summoned
};

class HeroPanel : public BasePanel {
  COMPONENT(HeroPanel, BasePanel, heroGrid, tabs, attPanel, storyPanel, panel3, figure, label_heroName,
            label_heroLevel, label_selHeroPower, label_heroTroop, label_heroHurt, label_story, levelAddGa,
            starAddGa, starTable, effects, expSlider, expProcess, shardNode, shardSlider, shardProcess,
            btn_Shard, btn_reset, OpenShardShop, OpenHeroExpShop, OpenHeroStarShop, ResetHero)
 public:
  void OnShow(const Args& args) override;

  // For the list.
  void SelectHero(int heroId);
  int SelHeroID() const { return selHeroID; }
  void ToggleSection(bool haved);
  bool IsExpanded(bool haved) const { return haved ? havedExpend : nohaveExpend; }

 protected:
  void OnCreate() override;

 private:
  void InitDataList();
  void RefreshAll();
  void ShowSelHeroData();
  void ShowSkills();
  void ShowPage(int page);
  void OnNewHero(const Message& message);

  void OpenShardShop();
  void OpenHeroExpShop();
  void OpenHeroStarShop();
  void ResetHero();

  UILoopGrid* heroGrid = nullptr;
  BaseSimpleTab* tabs = nullptr;
  SceneObject *attPanel = nullptr, *storyPanel = nullptr;
  HeroPanelPanel3* panel3 = nullptr;
  GeneralImage* figure = nullptr;
  Label *label_heroName = nullptr, *label_heroLevel = nullptr, *label_selHeroPower = nullptr,
        *label_heroTroop = nullptr, *label_heroHurt = nullptr, *label_story = nullptr;
  SceneObject *levelAddGa = nullptr, *starAddGa = nullptr;
  UITable_SLG* starTable = nullptr;
  HeroEffects* effects = nullptr;
  ProgressBar* expSlider = nullptr;
  Label* expProcess = nullptr;
  SceneObject* shardNode = nullptr;
  ProgressBar* shardSlider = nullptr;
  Label* shardProcess = nullptr;
  Button *btn_Shard = nullptr, *btn_reset = nullptr;

  std::vector<HeroGridData> rows;
  std::set<int> owned;  // the player's heroes, as the list shows them
  HeroRecord shown;
  int selHeroID = 0;
  bool havedExpend = true, nohaveExpend = true;
};
