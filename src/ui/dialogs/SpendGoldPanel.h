// Asks whether to spend gold, until the player wants no more asking. GoldPrices::SpendGold opens it.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/dialogs/QuestionPanel.h"

class SpendGoldPanel : public QuestionPanel {
  COMPONENT(SpendGoldPanel, QuestionPanel, Toggle, LabGold, BtnConfirmClick, BtnCancelClick)
 public:
  static constexpr char kUnasked[] = "SpendGold";  // the player's preference; true: never ask

  // The action, the amount, an action for the cancel button, and what it is for.
  void OnShow(const Args& args) override;
  void BtnConfirmClick();
  void BtnCancelClick() { Answer(actionCancel); }

 private:
  class Toggle* Toggle = nullptr;
  Label* LabGold = nullptr;
  Action action, actionCancel;
};
