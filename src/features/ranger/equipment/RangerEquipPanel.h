// All equipment that the ranger can have, by kind and set: what he has of it is worn and upgraded here, the
// rest is made. A second page melts pieces.
#pragma once

#include <deque>

#include "engine/widgets/Button.h"
#include "features/ranger/RangerManager.h"
#include "features/ranger/equipment/RangerEquipDetailTips.h"
#include "features/ranger/equipment/RangerEquipMeltingPage.h"
#include "player/widgets/CostResItem.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// A piece in the row of its levels.
struct RangerEquipLevelData {
  const ConfRangerEquipment::Item* confEquip = nullptr;
  bool isChosen = false;  // the card tells of it
  bool isReached = false;
};

class RangerEquipQualityItem : public LoopGridItem<RangerEquipLevelData> {
  COMPONENT(RangerEquipQualityItem, LoopGridItem<RangerEquipLevelData>, icon, select, same, Click)
 protected:
  void Show(const RangerEquipLevelData& level) override;

 private:
  void Click();

  ItemCommon* icon = nullptr;
  SceneObject *select = nullptr, *same = nullptr;
};

// A part of the body in a set.
class RangerEquipItemPart : public Component {
  COMPONENT(RangerEquipItemPart, Component, icon, select, worn, Click)
 public:
  void Init(const RangerEquipMsgData& data, int selectedPart);

 private:
  void Click();

  ItemCommon* icon = nullptr;
  SceneObject *select = nullptr, *worn = nullptr;
  const ConfRangerEquipment::Item* equipment = nullptr;
};

// A set, and the part of it that the player looks at.
struct RangerEquipSet {
  const ConfRangerEquipmentGroup::Item* group = nullptr;
  int selectedPart = 1;
};

class RangerEquipGrop : public Component {
  COMPONENT(RangerEquipGrop, Component, title, parts, levels, detail, upgradeGo, costs, tip, btnMake, btnOff,
            btnWear, btnChange, btnUpgrade, OnCreatClick, OnUpgradeClick, OnLineOrOutLineClick)
 public:
  void Init(RangerEquipSet& newSet);

 protected:
  void OnCreate() override;

 private:
  const ConfRangerEquipment::Item* Own(const ConfRangerEquipment::Item* row) const;
  void OnPart(const Message& message);
  void OnLevel(const Message& message);
  void RefreshParts();
  void RefreshPartItemDetail();
  void RefreshPartUpgradeDetail();
  void ShowCosts(const ConfRangerEquipment::Item* row);

  void OnCreatClick();
  void OnUpgradeClick();
  void OnLineOrOutLineClick();

  Label* title = nullptr;
  UIGrid_SLG* parts = nullptr;
  UILoopGrid* levels = nullptr;
  RangerEquipDetailTips* detail = nullptr;
  SceneObject* upgradeGo = nullptr;
  UIGrid_SLG* costs = nullptr;
  Label* tip = nullptr;
  Button *btnMake = nullptr, *btnOff = nullptr, *btnWear = nullptr, *btnChange = nullptr,
         *btnUpgrade = nullptr;

  RangerEquipSet* set = nullptr;
  RangerPiece shown;  // stands for the selected part
  const ConfRangerEquipment::Item* shownRow = nullptr;
  const ConfRangerEquipment::Item* chosen = nullptr;  // the level that the card tells of
  std::vector<RangerEquipLevelData> levelDatas;
};

// A line of the list: the title of a kind, or one of its sets.
struct RangerEquipGropsRow : ILoopGridItem {
  int type = 0;
  bool mOpen = true;
  RangerEquipSet* set = nullptr;  // none: the title
};

class RangerEquipGrops : public LoopGridItem<RangerEquipGropsRow> {
  COMPONENT(RangerEquipGrops, LoopGridItem<RangerEquipGropsRow>, root, title, arrow, card, Fold)
 protected:
  void Show(const RangerEquipGropsRow& row) override;

 private:
  void Fold();

  SceneObject* root = nullptr;
  Label* title = nullptr;
  SceneObject* arrow = nullptr;
  RangerEquipGrop* card = nullptr;
};

class RangerEquipDetailPage : public Component {
  COMPONENT(RangerEquipDetailPage, Component, grid)
 public:
  void ShowDetailPage();
  void Fold(int row);
  // How many parts the player has, and how many there are.
  std::string Count(int type) const;

 protected:
  void OnCreate() override;

 private:
  void AddSets(std::vector<RangerEquipGropsRow>& to, int type);
  void Refresh() { grid->RefreshData(); }

  UILoopGrid* grid = nullptr;
  std::deque<RangerEquipSet> sets;  // in the order in which they are shown
  std::vector<RangerEquipGropsRow> rows;
};

class RangerEquipPanel : public BasePanel {
  COMPONENT(RangerEquipPanel, BasePanel, baseTab, detailPage, meltingPage, RangerEquipDetailTips,
            OnClickRangerEffect)
 public:
  void OnShow(const Args& args) override;

 private:
  void RangerEquipDetailTips();
  void OnClickRangerEffect();

  BaseTabNew* baseTab = nullptr;
  RangerEquipDetailPage* detailPage = nullptr;
  RangerEquipMeltingPage* meltingPage = nullptr;
};
