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
#include "ui/BaseUI.h"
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

class RangerSkillUpgradePanel : public BasePanel {
  COMPONENT(RangerSkillUpgradePanel, BasePanel, levelGo, starGo, nameLabel, levelLabel, titleLabel, buffName,
            buffValue, buffNextValue, barLabel, barLevelLabel, tipsLabel, starMaxDesLabel, icon, bar, grid,
            cost, starBtn, quickBtn, isCanUpgradeBg, resetGo, arrowsGo, desGo, starLabel, OnClickQuickUpgrade,
            OnClickStarBtn, OnClickResetBtn)
 public:
  void OnShow(const Args& args) override;

 protected:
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

// Finds the items for a level that the player chooses.
class RangerSkillQuickUpgradePanel : public BasePanel {
  COMPONENT(RangerSkillQuickUpgradePanel, BasePanel, bar, grid, OnClickUpgardeBtn)
 public:
  void OnShow(const Args& args) override;  // the row of the skill's level

 private:
  void UpdateItems(int64_t level);
  void OnClickUpgardeBtn();

  BaseBar* bar = nullptr;
  UIGrid_SLG* grid = nullptr;
  RangerSkill skillInfo;
  sintint itemsEffect;  // the experience that one of each gives
  sintint chooseDic;    // how many to use
};

// Takes a skill's levels or stars back, for an item or its price in gold, and returns what they have cost.
class RangerSkillRestPanel : public BasePanel {
  COMPONENT(RangerSkillRestPanel, BasePanel, grid, numLabel, desLabel, icon, OnClickRestBtn)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  int ResetItem() const;
  void ShowPrice();
  void OnClickRestBtn();

  UIGrid_SLG* grid = nullptr;
  Label *numLabel = nullptr, *desLabel = nullptr;
  Image* icon = nullptr;
  RangerSkillPage state = RangerSkillPage::Levels;
  RangerSkill skillInfo;
};
