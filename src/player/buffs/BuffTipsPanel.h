// Explains the buff that an event offers, and how long it is still to be had.
#pragma once

#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"

struct BuffOfEvent {
  static constexpr UIDataInfo& panel = UIConst::BuffTipsPanel;
  int buff = 0;
  int value = 0;
  int endTime = 0;      // of the event
  bool isOpen = false;  // else it is over
};

class BuffTipsPanel : public PanelWith<BuffOfEvent> {
  COMPONENT(BuffTipsPanel, PanelWith<BuffOfEvent>, itemCommon, buffNameLabel, desLabel, downLeftLabel,
            downRightLabel, timeLabel)

 protected:
  void Show(const BuffOfEvent& offer) override;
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
