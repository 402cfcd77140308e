// The pages of the panel of the companions. They lie side by side, and only one is in view.
#pragma once

#include "data/tables/BeautyTables.h"
#include "features/companions/UserGirl.h"
#include "features/companions/shared/GirlPages.h"
#include "player/widgets/BuffCommon.h"
#include "player/widgets/CostResItem.h"

// The top of each page: her name, which the player may change, and the way back.
class ThirdGirlPanelBase : public Component {
  COMPONENT(ThirdGirlPanelBase, Component, LabName, BtnChangeName, BtnReturn, LabBtnReturn, ChangeName,
            Return)
 public:
  // Pages call this at the start of their own Init, with their own number.
  void Init(int newPanel);

 protected:
  void OnCreate() override;

 private:
  void RefreshName();
  void ChangeName();
  void Return();

  Label* LabName = nullptr;
  Button *BtnChangeName = nullptr, *BtnReturn = nullptr;
  Label* LabBtnReturn = nullptr;
  // A ThirdGirlPanel::Page, or 0 before the first Init. It is an int because the panel's header
  // includes this one, so the enum isn't declared yet.
  int panel = 0;
};

// The overview: her level with what is held towards the next, her power, her love and the phase
// that comes next. Its buttons turn to the pages for level, gifts and dresses, or start a meeting.
class ThirdGirlPanelPanel1 : public Component {
  COMPONENT(ThirdGirlPanelPanel1, Component, Base, LabLevel, SliderExp, LabSliderExp, LabPower, Love,
            LabUnlock, BtnPaNormal, BtnPaGray, BtnExpPlusClick, BtnLovePlusClick, BtnSkinClick, BtnPaClick)
 public:
  void Init();

 protected:
  void OnCreate() override;

 private:
  void ShowLevel(int girl);
  void Refresh();
  void RefreshMeetings();
  void BtnExpPlusClick();
  void BtnLovePlusClick();
  void BtnSkinClick();
  void BtnPaClick();

  ThirdGirlPanelBase* Base = nullptr;
  Label* LabLevel = nullptr;
  ProgressBar* SliderExp = nullptr;
  Label *LabSliderExp = nullptr, *LabPower = nullptr;
  GirlLoveBar* Love = nullptr;
  Label* LabUnlock = nullptr;
  // Just one of the two shows at a time, the normal one while meetings are left.
  SceneObject *BtnPaNormal = nullptr, *BtnPaGray = nullptr;
};

// The profile, which is also the first page for a companion who hasn't joined. The base class
// shows the profile itself, and this adds the top and the button for winning her.
class ThirdGirlPanelPanel2 : public GirlProfilePage {
  COMPONENT(ThirdGirlPanelPanel2, GirlProfilePage, Base, BtnLock, BtnLockClick)
 public:
  void Init();

 private:
  void BtnLockClick();

  ThirdGirlPanelBase* Base = nullptr;
  SceneObject* BtnLock = nullptr;
};

// The level page. At the highest level it lists the buffs she gives, below it the change that the
// next level brings and its cost.
class ThirdGirlPanelPanel3 : public Component {
  COMPONENT(ThirdGirlPanelPanel3, Component, Base, LabDes, GridBuff, TypeMax, TypeNoMax, Cost, BtnUpgrade,
            LabBtnUpgrade, BtnClick)
 public:
  void Init();

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  // RefreshUI calls one of these two between clearing the grid and laying it out, so they just add
  // rows.
  void ShowHighest(const ConfBeautyLevel::Item& level);
  void ShowNext(const ConfBeautyLevel::Item& level);
  void BtnClick();

  ThirdGirlPanelBase* Base = nullptr;
  Label* LabDes = nullptr;
  UITable_SLG* GridBuff = nullptr;
  SceneObject *TypeMax = nullptr, *TypeNoMax = nullptr;
  CostResItemMore* Cost = nullptr;
  Button* BtnUpgrade = nullptr;
  Label* LabBtnUpgrade = nullptr;
  // Set by RefreshUI. BtnClick uses it, so the request is for the companion whose cost is on the
  // page.
  int girlId = 0;
};

// The gifts page: the base class does the work and asks IsInView, while this adds the top.
class ThirdGirlPanelPanel4 : public GirlGiftPage {
  COMPONENT(ThirdGirlPanelPanel4, GirlGiftPage, Base)
 public:
  void Init();

 protected:
  bool IsInView() const override;

 private:
  ThirdGirlPanelBase* Base = nullptr;
};

// The dresses page, built like the gifts page. It also supplies the base class with the text for a
// waiting time and with where GoToGifts leads.
class ThirdGirlPanelPanel5 : public GirlSkinPage {
  COMPONENT(ThirdGirlPanelPanel5, GirlSkinPage, Base)
 public:
  void Init();

 protected:
  bool IsInView() const override;
  std::string WaitText(const std::string& time) const override;
  void GoToGifts() override;

 private:
  ThirdGirlPanelBase* Base = nullptr;
};
