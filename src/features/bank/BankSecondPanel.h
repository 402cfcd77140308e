// One plan of the bank: choose an amount and put it in, watch the term, and take it out again.
#pragma once

#include "engine/widgets/ProgressBar.h"
#include "features/bank/BankManager.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"

struct BankPlan {
  static constexpr UIDataInfo& panel = UIConst::BankSecondPanel;
  int id = 0;  // row of ConfBuildingBank
};

class BankSecondPanel : public PanelWith<BankPlan> {
  COMPONENT(BankSecondPanel, PanelWith<BankPlan>, Popup, LabDay, LabInterest, Lab3, Lab4, LabMin, LabMax,
            Type1, Type2, Type3, Type4, Type1Bar, Type3Slider, Type3SliderLabel, Btn1Click, Btn2Click,
            Btn3Click, Btn4Click)
 protected:
  void Show(const BankPlan& plan) override;
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void RefreshUI();

  void Btn1Click();  // deposit
  void Btn2Click();  // another deposit runs
  void Btn3Click();  // withdraw early
  void Btn4Click();  // collect

  BasePopup* Popup = nullptr;
  Label *LabDay = nullptr, *LabInterest = nullptr;
  Label *Lab3 = nullptr, *Lab4 = nullptr;                // what the two amounts are
  Label *LabMin = nullptr, *LabMax = nullptr;            // of a deposit, or what it is and will be
  std::vector<SceneObject*> Type1, Type2, Type3, Type4;  // shown in that state
  BaseBar* Type1Bar = nullptr;
  ProgressBar* Type3Slider = nullptr;
  Label* Type3SliderLabel = nullptr;

  const ConfBuildingBank::Item* item = nullptr;
  BankManager::State state = BankManager::Locked;
  int64_t money = 0;  // on the slider
};
