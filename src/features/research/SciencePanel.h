// The research institute: what to research next, the branches of research, and the tree of each.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "features/research/UserScience.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/tree/TreeTiers.h"
#include "ui/widgets/BasePopup.h"

// A branch, with how much of it is done.
class ScienceHomeItem : public Component {
  // Init uses these widgets without null checks, so they have to be set before it runs.
  COMPONENT(ScienceHomeItem, Component, tagName, tagDes, processLabel, progressBar, effect, icon, Click)
 public:
  // The item doesn't listen for changes; ScienceHomePanel::Refresh calls this again for new
  // progress.
  void Init(int scienceTag);
  void Click();  // tells "MSG_SCIENCE_OPENTAG"
  // Static, so that SciencePanel can title a tree without having an item.
  static std::string NameOf(int scienceTag);

 private:
  Label *tagName = nullptr, *tagDes = nullptr, *processLabel = nullptr;
  ProgressBar* progressBar = nullptr;
  SceneObject* effect = nullptr;  // something of it is being researched
  Image* icon = nullptr;
  // Set by Init and sent by Click.
  int curScienceTAG = 0;
};

// The home page. SciencePanel refreshes it on messages, while the countdown moves by its own
// repeated ShowTime.
class ScienceHomePanel : public Component {
  COMPONENT(ScienceHomePanel, Component, homeScienceName, tip, scienceProcess, iconBtn, researchCurScience,
            searchingGa, slider, queueTime, costGold, BtnSpeed, scienceHomeItems, ReSearchCurScience,
            QueueSpeed, SpeedUp)
 public:
  void Refresh();

 protected:
  void OnEnable() override;

 private:
  // Updates just what changes while a research runs; does nothing when none does.
  void ShowTime();
  void ReSearchCurScience();
  void QueueSpeed();
  void SpeedUp();

  Label *homeScienceName = nullptr, *tip = nullptr, *scienceProcess = nullptr, *queueTime = nullptr,
        *costGold = nullptr;
  Image* iconBtn = nullptr;
  SceneObject *researchCurScience = nullptr, *searchingGa = nullptr, *BtnSpeed = nullptr;
  ProgressBar* slider = nullptr;
  // Their number limits how many branches can be shown.
  std::vector<ScienceHomeItem*> scienceHomeItems;
  // Row of the table, not owned. Null before the first Refresh or if the table is empty.
  UserScience::Row item_home = nullptr;
};

// A line of research in the tree.
class ScienceTagItem : public Component {
  COMPONENT(ScienceTagItem, Component, scienceName, scienceProcess, icon, researching, scienceLock, done,
            BtnClick)
 public:
  // Takes a line, not a row id.
  void Init(int type);
  void BtnClick();  // tells "MSG_SCIENCE_OPENRESEARCH"

 private:
  Label *scienceName = nullptr, *scienceProcess = nullptr;
  Image* icon = nullptr;
  SceneObject *researching = nullptr, *scienceLock = nullptr, *done = nullptr;
  // The line's next level, or its last when finished; null while the item is hidden.
  UserScience::Row curItem = nullptr;
};

// One tier of the tree, with the lines that lead to the next tier.
class ScienceTagGridItem : public LoopGridItem<TreeTier> {
  COMPONENT(ScienceTagGridItem, LoopGridItem<TreeTier>, nodes, lines)
 protected:
  void Show(const TreeTier& tier) override;

 private:
  std::vector<ScienceTagItem*> nodes;  // by lane
  TreeLines* lines = nullptr;
};

// Either home or treePage is active. ShowHome and OpenTag switch both together, and Refresh relies
// on it.
class SciencePanel : public BasePanel {
  COMPONENT(SciencePanel, BasePanel, title, home, treePage, tree)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void ShowHome();
  void OpenTag(const Message& message);
  void OpenResearch(const Message& message);
  void Refresh();

  BaseTitle* title = nullptr;
  ScienceHomePanel* home = nullptr;
  SceneObject* treePage = nullptr;
  UILoopGrid* tree = nullptr;
  // The tree holds its address, so it has to outlive the list's use of it. OpenTag replaces the
  // content for each branch.
  std::vector<TreeTier> tiers;
};
