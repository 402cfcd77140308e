// The first page of the event centre: large banners that change by themselves, and the list of events.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/events/ActivityVO.h"
#include "ui/lists/KListView.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePage.h"
#include "ui/widgets/RedPoint.h"

// Holds at most one texture, which Fill exchanges when the picture's name changes and OnDestroy
// gives back.
class ActivityBanner : public ViewListItem {
  COMPONENT(ActivityBanner, ViewListItem, texBg, lblTitle, lblDesc, lblTime, OnTap)
 public:
  void Fill(const ActivityPointer& event);
  void OnTap();

 protected:
  void OnDestroy() override { Release(); }

 private:
  void Tick();
  void Release();

  Picture* texBg = nullptr;
  Label *lblTitle = nullptr, *lblDesc = nullptr, *lblTime = nullptr;
  ActivityPointer vo;
  // The picture that is wanted, set before its texture arrives. Late loads are checked against it,
  // and it is empty after Release.
  std::string banner;
};

class ActivityListRow : public LoopGridItem<ActivityPointer> {
  COMPONENT(ActivityListRow, LoopGridItem<ActivityPointer>, icoActivity, lblTitle, lblDesc, lblTime, redPoint,
            OnTap)
 public:
  static int64_t KeyOf(const ActivityPointer& event) { return event->id; }
  void OnTap();

 protected:
  void Show(const ActivityPointer& event) override;

 private:
  void Tick();

  Image* icoActivity = nullptr;
  Label *lblTitle = nullptr, *lblDesc = nullptr, *lblTime = nullptr;
  RedPoint* redPoint = nullptr;
  // Kept because Tick goes on writing the status after Show has returned.
  ActivityPointer vo;
};

class ActivityListPage : public Component {
  COMPONENT(ActivityListPage, Component, banners, bannerTemplate, dots, events, labNo)
 public:
  void Show();

 protected:
  void OnCreate() override;
  // Otherwise the banners would go on changing while the page is hidden.
  void OnDisable() override { StopRepeating(&ActivityListPage::Advance); }

 private:
  void Advance();
  void Wait();  // for the next change of banners
  void ShowDots();

  KListView* banners = nullptr;
  ActivityBanner* bannerTemplate = nullptr;
  BasePage* dots = nullptr;
  UILoopGrid* events = nullptr;
  SceneObject* labNo = nullptr;
  // A copy, with which the next Show compares the new events. The grid holds its address, and
  // banner indexes refer to it too.
  std::vector<ActivityPointer> list;
  int currentIndex = 0;
  // Set from the start of a drag until the movement ends. Advance does nothing meanwhile.
  bool isDraging = false;
};
