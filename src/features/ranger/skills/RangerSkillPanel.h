// The ranger's ten skills as a tree around him. A tap on one tells what it gives and leads to its upgrades
// (RangerSkillUpgradePanel.h); a tap on him tells what his level gives.
#pragma once

#include "data/tables/Cells.h"
#include "engine/drawing/Particles.h"
#include "engine/widgets/Button.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

class RangerSkillItem : public Component {
  COMPONENT(RangerSkillItem, Component, skillType, levelLabel, starLevelLabel, icon, star, plate, levelPar,
            starPar)
 public:
  void Refresh();
  int SkillType() const { return skillType; }
  int RowId() const { return rowId; }  // of the level that the ranger has, or else of the first

 protected:
  void OnCreate() override;

 private:
  void OnUpgrade(const Message& message);
  void OnStar(const Message& message);

  int skillType = 0;
  int rowId = 0;
  Label *levelLabel = nullptr, *starLevelLabel = nullptr;
  Image* icon = nullptr;
  SceneObject *star = nullptr, *plate = nullptr;
  Particles *levelPar = nullptr, *starPar = nullptr;
};

// A row of a tip: what a buff is and what it gives.
class RangerSKillTipsItem : public Component {
  COMPONENT(RangerSKillTipsItem, Component, leftLabel, rightLabel)
 public:
  void Init(const std::string& left, const std::string& right);

 private:
  Label *leftLabel = nullptr, *rightLabel = nullptr;
};

class RangerSkillPanel : public BasePanel {
  COMPONENT(RangerSkillPanel, BasePanel, skills, lines, corners, outCenterIcon, centerSkillLevelLabel,
            centerSkillTips, centerSkillName, centerSkillLevel, centerIcon, centerGrid, otherSkillTips,
            otherSkillName, otherSkillLevel, otherDes, otherIcon, otherGrid, buttons, starBtn, OnClickSkill,
            CloseTips, OnClickUpgradeBtn, OnClickUpgradeStarBtn)
 public:
  void OnShow(const Args& args) override;

  // What a skill gives that has the stars: whole numbers, rounded up. Empty where they change nothing.
  static std::string ValueWithStars(int buff, int64_t value, int star);

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  void UpdateLines(int skillType);
  void OnClickSkill(const std::string& skillType);  // "0": the ranger himself
  void ShowCenterTip();
  void ShowSkillTip(const RangerSkillItem& skill);
  void Place(Widget* tip, Vector3 beside, size_t rows);
  void CloseTips();
  void OnClickUpgradeBtn();
  void OnClickUpgradeStarBtn();

  std::vector<RangerSkillItem*> skills;
  std::vector<SceneObject*> lines, corners;  // lit where the ranger has the skill
  Image* outCenterIcon = nullptr;
  Label* centerSkillLevelLabel = nullptr;

  Widget* centerSkillTips = nullptr;
  Label *centerSkillName = nullptr, *centerSkillLevel = nullptr;
  Image* centerIcon = nullptr;
  UIGrid_SLG* centerGrid = nullptr;

  Widget* otherSkillTips = nullptr;
  Label *otherSkillName = nullptr, *otherSkillLevel = nullptr, *otherDes = nullptr;
  Image* otherIcon = nullptr;
  UIGrid_SLG* otherGrid = nullptr;
  SceneObject* buttons = nullptr;
  Button* starBtn = nullptr;

  int curSelSkillId = 0;  // the row that the tip shows
  int rangerStarLimit = 0;
};
