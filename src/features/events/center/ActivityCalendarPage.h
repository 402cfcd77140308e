// The calendar of events: a row for each, with the fourteen days from today on. The arrow slides all rows to
// the later days and back.
#pragma once

#include "engine/motion/Tween.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/events/ActivityVO.h"
#include "ui/lists/UILoopGrid.h"

class ActivityCalendarDay : public Component {
  COMPONENT(ActivityCalendarDay, Component, bg, text)
 public:
  void SetDay(const std::string& shown, const char* sprite);
  // A new row of them.
  static std::vector<ActivityCalendarDay*> Make(SceneObject* parent);

 private:
  Image* bg = nullptr;
  Label* text = nullptr;
};

class ActivityCalendarItem : public LoopGridItem<ActivityPointer> {
  COMPONENT(ActivityCalendarItem, LoopGridItem<ActivityPointer>, ico, lblTitle, days, OnTap)
 public:
  static int64_t KeyOf(const ActivityPointer& event) { return event->id; }
  void OnTap();

 protected:
  void OnCreate() override;
  void OnFrame() override;
  void Show(const ActivityPointer& event) override;

 private:
  void Tick();

  Image* ico = nullptr;
  Label* lblTitle = nullptr;
  SceneObject* days = nullptr;
  std::vector<ActivityCalendarDay*> dayItemList;
  ActivityPointer vo;
  float slide = 0;
};

class ActivityCalendarPage : public Component {
  COMPONENT(ActivityCalendarPage, Component, header, arrow, rows, OnClickArrow)
 public:
  void Show();
  void OnClickArrow();
  float Slide() const { return slide; }  // how far all rows stand to the left

 protected:
  void OnCreate() override;

 private:
  SceneObject *header = nullptr, *arrow = nullptr;
  UILoopGrid* rows = nullptr;
  std::vector<ActivityCalendarDay*> dayList;
  std::vector<ActivityPointer> list;
  bool isLeft = false;
  float slide = 0;
};
