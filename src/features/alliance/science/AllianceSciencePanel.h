// The alliance's sciences as three trees. A tap on a science opens the window in which members donate to it.
#pragma once

#include "engine/widgets/ProgressBar.h"
#include "features/alliance/science/AllianceScienceManage.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/tree/TreeTiers.h"
#include "ui/widgets/BaseInfoList.h"
#include "ui/widgets/TabBars.h"

// One science in a lane. It holds a row of the table rather than a record, and asks
// AllianceScienceManage for the rest each time it updates.
class AllianceScienceInfoItem : public Component {
  COMPONENT(AllianceScienceInfoItem, Component, nameLabel, processLabel, iconSprite, recommandTipGO,
            processedGa, lockedGa, researching, researchingProcessLabel, researchingProcessBar, Click)
 public:
  // Takes the line, not a row: which level to show follows from the research.
  void SetItemInfo(int scienceType);

 protected:
  void OnFrame() override;

 private:
  void UpdateData();
  void UpdateResearchRemainTime();
  void Click();

  Label *nameLabel = nullptr, *processLabel = nullptr, *researchingProcessLabel = nullptr;
  Image* iconSprite = nullptr;
  SceneObject *recommandTipGO = nullptr, *processedGa = nullptr, *lockedGa = nullptr, *researching = nullptr;
  ProgressBar* researchingProcessBar = nullptr;
  // The level shown. Stays null until SetItemInfo finds a row, and the other methods do nothing
  // until then.
  const ConfAllianceResearch::Item* ItemInfo = nullptr;
  // The second for which the countdown was last drawn; OnFrame compares it with the clock.
  int shownTime = 0;
};

// One tier of the tree, with the links from it to the next tier.
class AllianceScienceItem : public LoopGridItem<TreeTier> {
  COMPONENT(AllianceScienceItem, LoopGridItem<TreeTier>, infoItems, lines)
 protected:
  void Show(const TreeTier& tier) override;

 private:
  // Each index is also the index into the tier's types, where 0 stands for an empty lane.
  std::vector<AllianceScienceInfoItem*> infoItems;  // by lane
  TreeLines* lines = nullptr;
};

class AllianceSciencePanel : public BasePanel {
  COMPONENT(AllianceSciencePanel, BasePanel, baseTitle, loopGrid)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void ShowItems(int tab);
  // Redraws the items in place, so a message from the server doesn't throw the player back to the
  // top as a change of tab does.
  void Refresh() { loopGrid->RefreshData(); }

  BaseTabNew* baseTitle = nullptr;
  UILoopGrid* loopGrid = nullptr;
  // The tiers of the open tab, which the grid reads through a pointer.
  std::vector<TreeTier> types;
};

struct FinishedAllianceScience {
  // Ties these values to their window, so UIManager::Open needs nothing but the struct.
  static constexpr UIDataInfo& panel = UIConst::AllianceScienceLevelFullPanel;
  int id = 0;  // row of ConfAllianceResearch
};

// What the last level of a science has brought.
class AllianceScienceLevelFullPanel : public PanelWith<FinishedAllianceScience> {
  COMPONENT(AllianceScienceLevelFullPanel, PanelWith<FinishedAllianceScience>, titleLabel, iconSprite,
            descriptionLabel, buttonAddtionalLabel, stateLabel, detailInfoButton, OnDetailInfoButtonClick)
 protected:
  void Show(const FinishedAllianceScience& science) override;

 private:
  void OnDetailInfoButtonClick();

  BasePopup* titleLabel = nullptr;
  Image* iconSprite = nullptr;
  Label *descriptionLabel = nullptr, *buttonAddtionalLabel = nullptr, *stateLabel = nullptr;
  SceneObject* detailInfoButton = nullptr;
  // Kept from Show for the button, which passes on its line and level.
  const ConfAllianceResearch::Item* row = nullptr;
};

// Opened from both the finished window and the donation window.
struct AllianceScienceLevels {
  static constexpr UIDataInfo& panel = UIConst::AllianceScienceDetailPanel;
  int line = 0;  // type of the science
  // The level reached; 0 when none is researched yet.
  int level = 0;
};

// What each level brings.
class AllianceScienceDetailPanel : public PanelWith<AllianceScienceLevels> {
  COMPONENT(AllianceScienceDetailPanel, PanelWith<AllianceScienceLevels>, Popup, InfoList)
 protected:
  void Show(const AllianceScienceLevels& science) override;

 private:
  BasePopup* Popup = nullptr;
  BaseInfoList* InfoList = nullptr;
};
