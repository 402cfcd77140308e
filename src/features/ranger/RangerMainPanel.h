// The ranger at his camp, with three pages that slide in beside him: what he is, his next star, and his
// experience (RangerExperience.h).
#pragma once

#include "engine/widgets/Button.h"
#include "features/ranger/RangerExperience.h"
#include "player/widgets/BuffCommon.h"
#include "ui/BaseUI.h"
#include "ui/motion/Motions.h"
#include "ui/widgets/BasePopup.h"

// Holds only widgets and reads the record anew in Init, so Init can be called as often as
// something changes.
class RangerMainPanelPanel1 : public Component {
  COMPONENT(RangerMainPanelPanel1, Component, LabName, LabLevel, LabSliderExp, LabPower, LabStar,
            LabSliderStar, LabDes, SliderExp, SliderStar, BtnSkill, BtnChangeNameClick, BtnExpPlusClick,
            BtnStarPlusClick, BtnSkillClick, BtnEquipmentClick, BtnBuffClick)
 public:
  void Init();

 protected:
  void OnCreate() override;

 private:
  void ShowStar();
  void BtnChangeNameClick();
  void BtnExpPlusClick();
  void BtnStarPlusClick();
  void BtnSkillClick();
  void BtnEquipmentClick();
  void BtnBuffClick();

  Label *LabName = nullptr, *LabLevel = nullptr, *LabSliderExp = nullptr, *LabPower = nullptr,
        *LabStar = nullptr, *LabSliderStar = nullptr, *LabDes = nullptr;
  ProgressBar *SliderExp = nullptr, *SliderStar = nullptr;
  // Hidden while the switch for skills is off.
  Button* BtnSkill = nullptr;
};

// Compares the present star with the next one and asks for the upgrade. It keeps no numbers
// between calls of Init.
class RangerMainPanelPanel2 : public Component {
  COMPONENT(RangerMainPanelPanel2, Component, LabStar, GridBuff, LabDes, ItemCommonCost, LabCost, LabLimit,
            BtnUpgrade, LabBtnUpgrade, BtnClick, BtnReturn)
 public:
  void Init();

 protected:
  void OnCreate() override;

 private:
  void BtnClick();
  void BtnReturn();

  Label* LabStar = nullptr;
  UIGrid_SLG* GridBuff = nullptr;
  Label* LabDes = nullptr;
  ItemCommon* ItemCommonCost = nullptr;
  Label *LabCost = nullptr, *LabLimit = nullptr;
  // Usable only while there is a next star, its level is reached and the items suffice.
  Button* BtnUpgrade = nullptr;
  Label* LabBtnUpgrade = nullptr;
};

// Holds the camp and the model, and decides which page is in view. The pages call it through
// instance, which they have to test for null first.
class RangerMainPanel : public BasePanel {
  COMPONENT(RangerMainPanel, BasePanel, Title1, Panel1, Panel2, Panel3, rangerBack, modelAnchor, uIDragObject)
 public:
  inline static Ref<RangerMainPanel> instance;  // while it is shown

  static void OpenUI();         // asks the server first
  static void OpenEquipment();  // tells the player when he is too young for any
  void OnShow(const Args& args) override;

  // Each of these slides its page in, sets the others aside and then refreshes the page.
  void ShowPanel1();
  void ShowPanel2();
  void ShowPanel3();

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  // The page has to be one of the three below; the title is a language key, not the text itself.
  void ShowPage(const Component& page, const char* title);
  void RefreshModel();

  BaseTitle* Title1 = nullptr;
  RangerMainPanelPanel1* Panel1 = nullptr;
  RangerMainPanelPanel2* Panel2 = nullptr;
  RangerMainPanelPanel3* Panel3 = nullptr;
  SceneObject* rangerBack = nullptr;  // his camp, with the place where he stands
  SceneObject* modelAnchor = nullptr;
  UIDragRotationObj* uIDragObject = nullptr;
  // Replaced by RefreshModel when the star brings another name; uIDragObject turns this object.
  Ref<SceneObject> rangerModel;
  // Names the model in rangerModel, so that the same one isn't built twice.
  std::string shownModel;
};
