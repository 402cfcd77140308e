// The bank's plans: their terms and interest, and how the deposit is doing.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/ProgressBar.h"
#include "features/bank/BankManager.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

class BankPanelItem : public Component {
  COMPONENT(BankPanelItem, Component, Icon, LabDay, LabInterest, Yellow, Types, Type3Slider, Type3SliderLabel,
            ItemClick)
 public:
  void Init(const ConfBuildingBank::Item& plan);
  void ItemClick();
  // Shows how far a deposit is.
  static void ShowTerm(const ConfBuildingBank::Item& plan, ProgressBar& bar, Label& time);

 private:
  void Refresh();

  Image* Icon = nullptr;
  Label *LabDay = nullptr, *LabInterest = nullptr;
  SceneObject* Yellow = nullptr;    // marks the one that holds the deposit
  std::vector<SceneObject*> Types;  // one for each BankManager::State
  ProgressBar* Type3Slider = nullptr;
  Label* Type3SliderLabel = nullptr;
  const ConfBuildingBank::Item* item = nullptr;
};

class BankPanel : public BasePanel {
  COMPONENT(BankPanel, BasePanel, Title, Plans)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void ShowPlans();

  BaseTitle* Title = nullptr;
  UIGrid_SLG* Plans = nullptr;
};
