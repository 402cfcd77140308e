// What an event that hasn't begun will bring, and when.
#pragma once

#include "features/events/ActivityTemplate.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/TimeCompent.h"

class EventIntroUI : public ActivityIntroTemplate {
  COMPONENT(EventIntroUI, ActivityIntroTemplate, lblTitle, lblSubTitle, lblDesc, startTime, itemList)
 public:
  // Sets each widget anew, so nothing of an event shown before stays on the page.
  void Show(const ActivityPointer& event) override;

 private:
  Label *lblTitle = nullptr, *lblSubTitle = nullptr, *lblDesc = nullptr;
  // Gets the event's startTime through InitEndTime, so it runs towards the beginning, not the end.
  TimeCompent* startTime = nullptr;
  UIGrid_SLG* itemList = nullptr;
};
