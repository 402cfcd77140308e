// How the ranger gains levels: by items that the player holds, each bringing its experience at once; or by a
// level that he picks, for which the items are chosen.
#pragma once

#include "data/tables/Cells.h"
#include "engine/widgets/Button.h"
#include "features/ranger/HeldExpItem.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BaseBar.h"

// The page of the ranger's panel.
class RangerMainPanelPanel3 : public Component {
  COMPONENT(RangerMainPanelPanel3, Component, LabName, LabLevel, LabSliderExp, LabDes, LabNextSkillHave,
            LabNextSkillNo, LabNextStar, SliderExp, IconNextSkill, BtnUpgrade, GridBuff, Type1, Type2,
            GridItem, BtnUpgradeClick, BtnReturn)
 public:
  void Init();

 protected:
  void OnCreate() override;

 private:
  void RefreshWithOutItem();
  void RefreshItem();
  void ShowGains(int level);
  void ShowNext(int level);
  void OnHeld(const Message& message);
  void OnLevel();
  void BtnUpgradeClick();
  void BtnReturn();

  Label *LabName = nullptr, *LabLevel = nullptr, *LabSliderExp = nullptr, *LabDes = nullptr,
        *LabNextSkillHave = nullptr, *LabNextSkillNo = nullptr, *LabNextStar = nullptr;
  ProgressBar* SliderExp = nullptr;
  Image* IconNextSkill = nullptr;
  Button* BtnUpgrade = nullptr;
  UIGrid_SLG* GridBuff = nullptr;
  SceneObject *Type1 = nullptr, *Type2 = nullptr;  // below the highest level, and at it
  UIGrid_SLG* GridItem = nullptr;
  std::vector<Ref<HeldExpItem>> cells;
  int64_t addExp = 0;  // of the item that is held
};

class RangerMainPanelPanel3Item : public HeldExpItem {
  COMPONENT(RangerMainPanelPanel3Item, HeldExpItem, NoItem)
 protected:
  void ShowLeft(int count) override { NoItem->SetActive(count < 1); }
  void Preview(int64_t exp) override;
  void Use(int count) override;
  void ShowSource() override;

 private:
  SceneObject* NoItem = nullptr;
};

class RangerLevelUpgradePanel : public BasePanel {
  COMPONENT(RangerLevelUpgradePanel, BasePanel, LabDes, Bar, GridItem, BtnConfirmClick, BtnCancelClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void BarCallBack(int64_t targetLevel);
  void ShowChosen();
  void BtnConfirmClick();
  void BtnCancelClick() { CloseSelf(); }

  Label* LabDes = nullptr;
  BaseBar* Bar = nullptr;
  UIGrid_SLG* GridItem = nullptr;
  sintint itemsEffect;  // the experience that one of each gives
  sintint chooseDic;    // how many to use
  int level = 0;        // from which he rises
};
