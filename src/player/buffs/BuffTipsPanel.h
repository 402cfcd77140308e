// Explains the buff that an event offers, and how long it is still to be had.
#pragma once

#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"

class BuffTipsPanel : public BasePanel {
  COMPONENT(BuffTipsPanel, BasePanel, itemCommon, buffNameLabel, desLabel, downLeftLabel, downRightLabel,
            timeLabel)
 public:
  enum BoxState { Over = 1, Open };
  // The buff as "id,value", the end of the event, and the state of its box.
  void OnShow(const Args& args) override;

 protected:
  void SecUpdate() override;

 private:
  void ShowBuff(int id, int value);

  ItemCommon* itemCommon = nullptr;
  Label *buffNameLabel = nullptr, *desLabel = nullptr;
  Label *downLeftLabel = nullptr, *downRightLabel = nullptr;  // what it has an effect on, and how much
  Label* timeLabel = nullptr;
  int endTime = 0;
  bool isOpen = false;
};
