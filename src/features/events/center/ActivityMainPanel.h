// The event centre: what runs and comes, as a list and as a calendar, and the page of the chosen event.
#pragma once

#include "features/events/center/ActivityCalendarPage.h"
#include "features/events/center/ActivityContent.h"
#include "features/events/center/ActivityListPage.h"
#include "ui/PanelWith.h"
#include "ui/widgets/TabBars.h"

struct ActivityCenter {
  static constexpr UIDataInfo& panel = UIConst::activityMainPanel;
  int eventId = 0;  // shown at once; 0: the list

  static ActivityCenter From(const Args& args) { return {static_cast<int>(args[0].ToInt())}; }
};

class ActivityMainPanel : public PanelWith<ActivityCenter> {
  COMPONENT(ActivityMainPanel, PanelWith<ActivityCenter>, Tab, listPage, calendarPage, frame, content,
            background)
 protected:
  void OnCreate() override;
  void Show(const ActivityCenter& center) override;
  void OnDestroy() override;

 private:
  void TabClick(int index);
  void RefreshFrame();
  void OnChosen(const Message& message);  // a row of either page
  void OpenEvent(const ActivityPointer& event);

  BaseTabNew* Tab = nullptr;
  ActivityListPage* listPage = nullptr;
  ActivityCalendarPage* calendarPage = nullptr;
  SceneObject* frame = nullptr;
  ActivityContent* content = nullptr;
  Picture* background = nullptr;
  int currentIndex = -1;
};
