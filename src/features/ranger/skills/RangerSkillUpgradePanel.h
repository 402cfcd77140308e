// Raises one of the ranger's skills: its level with items that the player holds, or its stars with their
// material. From here all levels or stars can be taken back, and a level be chosen for which the items are
// found.
#pragma once

#include "data/tables/Cells.h"
#include "data/tables/EquipmentTables.h"
#include "engine/widgets/Button.h"
#include "features/ranger/HeldExpItem.h"
#include "features/ranger/RangerManager.h"
#include "player/widgets/CostResItem.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BaseBar.h"

// What the panels about one skill are opened for: their first parameter. The second is the row of its level.
enum class RangerSkillPage { Levels = 0, Stars = 1 };

class RangerSkillUpgradeItem : public HeldExpItem {
  COMPONENT(RangerSkillUpgradeItem, HeldExpItem, addIcon)
 public:
  int skillType = 0;

 protected:
  void OnCreate() override;
  void ShowLeft(int count) override { addIcon->SetActive(count < 1); }
  void Preview(int64_t exp) override;
  void Use(int count) override;
  void ShowSource() override;

 private:
  void OnStop(const Message&) { EndHold(); }

  SceneObject* addIcon = nullptr;
};

struct RangerSkillToRaise {
  static constexpr UIDataInfo& panel = UIConst::rangerSkillUpgradePanel;
  RangerSkillPage page = RangerSkillPage::Levels;
  int id = 0;  // row of the skill's level
};

class RangerSkillUpgradePanel : public PanelWith<RangerSkillToRaise> {
  COMPONENT(RangerSkillUpgradePanel, PanelWith<RangerSkillToRaise>, levelGo, starGo, nameLabel, levelLabel,
            titleLabel, buffName, buffValue, buffNextValue, barLabel, barLevelLabel, tipsLabel,
            starMaxDesLabel, icon, bar, grid, cost, starBtn, quickBtn, isCanUpgradeBg, resetGo, arrowsGo,
            desGo, starLabel, OnClickQuickUpgrade, OnClickStarBtn, OnClickResetBtn)
 protected:
  void Show(const RangerSkillToRaise& wanted) override;
  void OnCreate() override;

 private:
  void Init();
  void Refresh();
  void OnUpgraded(const Message& message);
  void OnHeld(const Message& message);
  void RefreshLevelState();
  void RefreshItems();
  void RefreshStarState();
  void ShowGain(const std::string& name, const std::string& now, const std::string& next);
  void OnClickQuickUpgrade();
  void OnClickStarBtn();
  void OnClickResetBtn();

  SceneObject *levelGo = nullptr, *starGo = nullptr;
  Label *nameLabel = nullptr, *levelLabel = nullptr, *titleLabel = nullptr, *buffName = nullptr,
        *buffValue = nullptr, *buffNextValue = nullptr, *barLabel = nullptr, *barLevelLabel = nullptr,
        *tipsLabel = nullptr, *starMaxDesLabel = nullptr;
  Image* icon = nullptr;
  ProgressBar* bar = nullptr;
  UIGrid_SLG* grid = nullptr;
  CostResItemMore* cost = nullptr;  // of the next star
  Button *starBtn = nullptr, *quickBtn = nullptr;
  SceneObject* isCanUpgradeBg = nullptr;  // says over the items why none can be used now
  SceneObject *resetGo = nullptr, *arrowsGo = nullptr, *desGo = nullptr;
  Label* starLabel = nullptr;

  RangerSkillPage state = RangerSkillPage::Levels;
  RangerSkill skillInfo;
  // The level and the experience that the items held so far would bring.
  const ConfRangerSkillLevel::Item* conf = nullptr;
  int64_t exp = 0;
  std::vector<Ref<RangerSkillUpgradeItem>> cells;
};

struct RangerSkillLevels {
  static constexpr UIDataInfo& panel = UIConst::rangerSkillQuickUpgradePanel;
  int id = 0;  // row of the skill's level
};

// Finds the items for a level that the player chooses.
class RangerSkillQuickUpgradePanel : public PanelWith<RangerSkillLevels> {
  COMPONENT(RangerSkillQuickUpgradePanel, PanelWith<RangerSkillLevels>, bar, grid, OnClickUpgardeBtn)
 protected:
  void OnCreate() override;
  void Show(const RangerSkillLevels& wanted) override;

 private:
  void OnUpgraded(const Message& message);
  void UpdateItems(int64_t level);
  void OnClickUpgardeBtn();

  BaseBar* bar = nullptr;
  UIGrid_SLG* grid = nullptr;
  RangerSkill skillInfo;
  sintint itemsEffect;  // the experience that one of each gives
  sintint chooseDic;    // how many to use
};

struct RangerSkillToReset {
  static constexpr UIDataInfo& panel = UIConst::rangerSkillRestPanel;
  RangerSkillPage page = RangerSkillPage::Levels;
  int id = 0;  // row of the skill's level
};

// Takes a skill's levels or stars back, for an item or its price in gold, and returns what they have cost.
class RangerSkillRestPanel : public PanelWith<RangerSkillToReset> {
  COMPONENT(RangerSkillRestPanel, PanelWith<RangerSkillToReset>, grid, numLabel, desLabel, icon,
            OnClickRestBtn)
 protected:
  void Show(const RangerSkillToReset& wanted) override;
  void OnCreate() override;

 private:
  int ResetItem() const;
  void ShowPrice();
  void Follow();
  void OnClickRestBtn();

  UIGrid_SLG* grid = nullptr;
  Label *numLabel = nullptr, *desLabel = nullptr;
  Image* icon = nullptr;
  RangerSkillPage state = RangerSkillPage::Levels;
  RangerSkill skillInfo;
};
