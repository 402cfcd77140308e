// The lord's skills: those he has learnt to use, how long they rest, and which talents bring the others.
#pragma once

#include "data/tables/PlayerTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

class GeneralSkillItem : public Component {
  COMPONENT(GeneralSkillItem, Component, icon, lockGa, cding, cdLabel, selected, ShowDetail)
 public:
  void Init(const ConfPlayerSkill::Item& skill, bool isSelected);

 private:
  void ShowDetail();

  Image* icon = nullptr;
  SceneObject* lockGa = nullptr;
  Image* cding = nullptr;  // shrinks while the skill rests
  Label* cdLabel = nullptr;
  SceneObject* selected = nullptr;
  const ConfPlayerSkill::Item* mConfPlayerSkill = nullptr;
};

class GeneralSkillPanel : public BaseUI {
  COMPONENT(GeneralSkillPanel, BaseUI, skillGrid, curSkillIcon, curSkillName, curSkillDes, btn_Detail,
            btn_Talent, skillUseingCD, UseSkill)
 public:
  void OnShow(const Args& args) override;
  void Select(const ConfPlayerSkill::Item& skill);

 protected:
  void OnCreate() override;
  void SecUpdate() override { Refresh(); }

 private:
  void Refresh();
  void UseSkill();

  UIGrid_SLG* skillGrid = nullptr;
  Image* curSkillIcon = nullptr;
  Label *curSkillName = nullptr, *curSkillDes = nullptr;
  Button *btn_Detail = nullptr, *btn_Talent = nullptr;  // use it, or go where it is learnt
  Label* skillUseingCD = nullptr;
  const ConfPlayerSkill::Item* curSkill = nullptr;
};
